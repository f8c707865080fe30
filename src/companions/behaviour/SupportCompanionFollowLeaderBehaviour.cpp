/*
 * Keeps a companion in formation with its leader and sends it after the zombie that the leader
 * attacks. SetLeader has to come first; without a leader it takes no place and finds no victim. In
 * the run, TakePlace renews the goal at intervals and UpdateVelocity accelerates towards it. In an
 * attack, LeadersVictim is asked again and again, and as soon as the leader has another victim or
 * none, the follower returns to running. The base class's limit of one attack does not apply,
 * since CanPickNextTarget asks only for the leader's victim.
 */
#include "companions/behaviour/SupportCompanionFollowLeaderBehaviour.h"

#include "companions/CompanionData.h"
#include "companions/CompanionLevelData.h"
#include "engine/animation/Animator.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/dying/PlayerLastChance.h"
#include "presentation/sound/Audio.h"
#include "utils/random/RNGUtils.h"
#include "zombies/ZombieBehaviour.h"

#include <algorithm>

using engine::SceneObject;
using engine::Time;
using engine::Vector3;

void SupportCompanionFollowLeaderBehaviour::Describe(engine::TypeBuilder<SupportCompanionFollowLeaderBehaviour>& type)
{
    type.Field("m_positionUpdateFrequency", &SupportCompanionFollowLeaderBehaviour::m_positionUpdateFrequency);
}

void SupportCompanionFollowLeaderBehaviour::OnInit()
{
    constexpr float FarBehind = -50.0f; // metres, while the opening cutscene plays
    SupportCompanionBehaviour::OnInit();
    // Not every companion need have squad data, so the offset is set only where there is some.
    if (SquadMemberData)
        SquadMemberData->m_initialPositionOffset = FarBehind;
    GameContext::Instance()->PlayerLastChance->OnLastChanceResumeRunning.Add(
        this, &SupportCompanionFollowLeaderBehaviour::Respawn);
}

void SupportCompanionFollowLeaderBehaviour::SetLeader(CompanionBehaviour& leader)
{
    m_leader = &leader;
    // The timer starts at its full length, so the first place by timer comes one interval later;
    // OnRestartRunning takes one at once.
    m_targetPosUpdateTimer = m_positionUpdateFrequency;
}

ZombieBehaviour* SupportCompanionFollowLeaderBehaviour::LeadersVictim() const
{
    // Also null while the leader attacks something other than a zombie.
    return m_leader ? m_leader->ZombieAttackTarget() : nullptr;
}

// Formation

bool SupportCompanionFollowLeaderBehaviour::ShouldRespawn() const
{
    constexpr float LostBelow = 5.0f;   // metres
    constexpr float LostBehind = 20.0f; // metres
    if (!m_leader)
        return false;
    // A leader more than 5 metres higher is enough by itself; a lead of more than 20 metres counts
    // only while the leader is enabled. Once TakePlace has set a forced position, the base check
    // adds nothing until that is cleared.
    const Vector3 toLeader = m_leader->Transform().Position() - Position();
    return toLeader.y > LostBelow || (toLeader.z > LostBehind && m_leader->Enabled()) ||
           SupportCompanionBehaviour::ShouldRespawn();
}

void SupportCompanionFollowLeaderBehaviour::TakePlace()
{
    // Needs a leader; both callers check. With the leader at x 1, z 50 and allowances of 2 and 3,
    // the place is x 3, z 47.
    m_targetPos =
        m_leader->Transform().Position() + Vector3(Data().XDistanceAllowance, 0.0f, -Data().ZDistanceAllowance);
    m_forcedTargetPosition = m_targetPos;
    m_targetPosUpdateTimer = m_positionUpdateFrequency;
}

void SupportCompanionFollowLeaderBehaviour::UpdateVelocity()
{
    if (IsInCutscene())
        return;
    // The timer is counted before the leader is looked at, so it runs without one too.
    if (Utils::UpdateTimer(m_targetPosUpdateTimer, Time::Delta()) && m_leader)
        TakePlace();
    const float side = m_targetPos.z >= Position().z ? 1.0f : -1.0f;
    // Speeds up or brakes instead of jumping to a speed: from 10, with an acceleration of 20 and a
    // frame of 0.02 s, it goes to 10.4, or to 9.6 if its place lies behind. The lower limit lets
    // it run backwards.
    m_currentZVel =
        std::clamp(m_currentZVel + side * Data().ZAcceleration * Time::Delta(), -MovementSpeed(), MovementSpeed());
    AccelerateTowardsTargetXVelocity(CorrectXVelocity());
    ApplyVelocityAndGravity();
}

void SupportCompanionFollowLeaderBehaviour::OnRestartRunning()
{
    if (!m_leader)
        return;
    // Starts at a quarter of its speed, 3 for a speed of 12, and UpdateVelocity builds up the
    // rest.
    m_currentXVel = 0.0f;
    m_currentZVel = MovementSpeed() / 4.0f;
    TakePlace();
}

// Attacks

bool SupportCompanionFollowLeaderBehaviour::CanPickNextTarget()
{
    return LeadersVictim() != nullptr;
}

CompanionBehaviour::Targets SupportCompanionFollowLeaderBehaviour::SelectPossibleTargets()
{
    // Relies on CanPickNextTarget having found a victim just before; there is no null check here.
    return {LeadersVictim()->GetObject()};
}

SceneObject* SupportCompanionFollowLeaderBehaviour::CheckForZombieTarget(const Targets& candidates)
{
    SceneObject* victim = candidates.empty() ? nullptr : candidates.front().get();
    if (!victim)
        return nullptr;
    SetState(CompanionState::AttackingZombieMoving);
    m_zombieAttackTarget = victim->GetComponent<ZombieBehaviour>();
    // Picks a side, then a distance of up to the attack radius. Draws of 0.3 and 0.5 with a radius
    // of 4 give side -1 and an offset of -2, so that followers do not all aim at one spot.
    const float side = RNGUtils::RandomValue() - 0.5f >= 0.0f ? 1.0f : -1.0f;
    m_attackOffset = Vector3(side * RNGUtils::RandomValue() * Data().AttackRadius, 0.0f, 0.0f);
    m_attackCurrentVelocity = engine::Vector2(m_currentXVel, m_currentZVel).Length();
    return victim;
}

void SupportCompanionFollowLeaderBehaviour::UpdateMoveToAttackTarget()
{
    constexpr float FromVictim = 4.0f; // metres
    if (!m_zombieAttackTarget || m_zombieAttackTarget != LeadersVictim())
        return RestartRunning();
    const Vector3 victim = m_zombieAttackTarget->Transform().Position();
    // Aims 4 metres short of the victim, on the follower's own side: with the victim at z 50 and
    // itself at z 40, at z 46, plus the sideways offset.
    m_targetPos = victim + (Position() - victim).Normalised() * FromVictim + m_attackOffset;
    // Rises to AttackVelocity but never drops: with a limit of 12, 11.9 goes to 12, while one that
    // came in at 14 keeps 14.
    m_attackCurrentVelocity =
        std::max(m_attackCurrentVelocity, std::min(m_attackCurrentVelocity + Data().ZAcceleration * Time::Delta(),
                                                   CurrentLevelData().AttackVelocity));
    RunAtTargetPosition();
}

bool SupportCompanionFollowLeaderBehaviour::CheckIfMustAttack(const Vector3& targetPosition)
{
    // Too far behind the player no attack begins, even within reach of the victim.
    const bool wouldLetGoAtOnce = Position().z < PlayerPosition().z - Data().RestartAfterAttackZDistance;
    if (!m_zombieAttackTarget || m_zombieAttackTarget != LeadersVictim() || wouldLetGoAtOnce ||
        Distance(Position(), targetPosition) >= AttackRadius())
        return false;
    StartAttack();
    return true;
}

void SupportCompanionFollowLeaderBehaviour::StartAttack()
{
    constexpr float FromLeader = 0.8f; // metres; that one bites in the middle
    const Vector3 victim = m_zombieAttackTarget->Transform().Position();
    // Lands 0.8 metres from the victim, on the side it came from. CheckIfMustAttack has made sure
    // that there is one.
    LeapTo(victim + FromLeader * (Position() - victim).Normalised());
    SetAnimationTrigger(TRIGGER_ATTACK);
    Animator()->SetBool(PARAM_MAULING, true);
    Audio::PlaySoundEvent(GetAudioEventString(Audio::CompanionMaul), GetObject());
}
