// What companions do besides: find ammunition, look back, jump, dodge, and sound.

#include "companions/CompanionData.h"
#include "companions/CompanionQueries.h"
#include "companions/abilities/SquadAbilityDecoy.h"
#include "companions/behaviour/CompanionBehaviour.h"
#include "content/companions/CompanionDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/animation/Animator.h"
#include "engine/maths/Random.h"
#include "engine/picture/Camera.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/WorldManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerLastChance.h"
#include "player/running/PlayerMovement.h"
#include "player/sight/PlayerCamera.h"
#include "presentation/sound/Audio.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/WeaponQueries.h"
#include "weapons/ammo/AmmoData.h"
#include "weapons/ammo/AmmoPickup.h"
#include "zombies/ZombieBehaviour.h"

#include <algorithm>
#include <array>
#include <cmath>

using engine::Random;
using engine::SceneObject;
using engine::Time;
using engine::Vector3;
using SkillType = CompanionSkill::CompanionSkillType;

namespace
{

// An empty reference and an ability of another kind both come out of the cast as null, so either
// one counts as no decoy.
bool IsDecoy(const engine::Ref<SquadAbilityData>& ability)
{
    return dynamic_cast<const SquadAbilityDataDecoy*>(ability.get()) != nullptr;
}

} // namespace

// Skills

void CompanionBehaviour::LoadSkills()
{
    // Emptied first, so that loading again does not pile up the same skill twice.
    m_skills.clear();
    // A negative index stands for a companion without a skill.
    if (m_companionDefinition->m_skillIndex >= 0)
        AddSkill(Utils::GetCompanionSkills()->GetSkill(m_companionDefinition->m_skillIndex));
}

/// Kinds that are only noted here mean something to other kinds of companions.
void CompanionBehaviour::AddSkill(const CompanionSkill* skill)
{
    if (!skill || skill->m_type == SkillType::NONE)
        return;
    // The copy is kept even if the skill has no data for the current level, which is why
    // UpdateSkills asks for the data again before it uses any.
    m_skills.push_back(*skill);
    const CompanionSkill::Data* data = skill->GetData(m_currentLevel);
    if (!data)
        return;
    // The bonuses are taken over only if the companion has a decoy ability that they can act upon.
    if (skill->m_type == SkillType::DECOY && std::ranges::any_of(Data().m_abilities, IsDecoy))
    {
        m_abilityCooldownReduction = data->Value3;
        m_abilityDurationIncrease = data->Value2;
    }
    else if (skill->m_type == SkillType::FIND_AMMO)
        m_skillFindAmmoTimer = Random::Range(data->Value, data->Value2);
    else if (skill->m_type == SkillType::SAVE_PLAYER)
        m_canSavePlayerFromDeath = Random::Value() <= data->Value;
}

// Runs down the wait for ammunition. It only starts the errand and sets its multiplier;
// UpdateSpawningAmmo carries it out.
void CompanionBehaviour::UpdateSkills()
{
    if (Utils::SupressStartWeapons())
        return; // ammunition would be of no use
    for (const CompanionSkill& skill : m_skills)
    {
        const CompanionSkill::Data* data = skill.GetData(m_currentLevel);
        // The timer stands last in the condition, so it moves on only for a FIND_AMMO skill that
        // has data at this level, and other skills leave it alone.
        if (skill.m_type != SkillType::FIND_AMMO || !data || !Utils::UpdateTimer(m_skillFindAmmoTimer, Time::Delta()))
            continue;
        SetState(CompanionState::SpawningAmmo);
        m_skillFindMultiplier = data->Value3;
        // A new wait is drawn as soon as the errand begins, between the same bounds as the first
        // one in AddSkill.
        m_skillFindAmmoTimer = Random::Range(data->Value, data->Value2);
    }
}

// Ammunition

void CompanionBehaviour::UpdateSpawningAmmo()
{
    constexpr float NearEnough = 2.0f;
    constexpr float LeftBehind = 1.0f;
    const float ahead = Data().SpawnAmmoZDistance;
    // With less road left than the crate is to lie ahead, it would land beyond the end of the run.
    // This also breaks off the wait beside a crate already dropped.
    if (m_gameModeManager->GetRemainingRunDistance() < ahead)
        return EndErrand();
    if (State() == CompanionState::SpawnedAmmo)
    {
        // It waits by the crate until the player is more than a metre past: with the player at z
        // 50 it still stands at 49.5 and leaves at 48.5.
        if (Position().z < PlayerPosition().z - LeftBehind)
            EndErrand();
        return;
    }
    // Set anew each time, since the player runs on while the companion hurries to get ahead.
    m_targetPos = PlayerPosition() + Vector3(0.0f, 0.0f, ahead);
    UpdateMoveToTargetPosition();
    if (m_playerMovement->OnVehicle())
        return RestartRunning();
    // Squared lengths are compared to spare a root, so the limit here is 4 for a distance of 2.
    if ((m_targetPos - Position()).LengthSquared() >= NearEnough * NearEnough)
        return;
    // The crate comes before the change of state: if none can be had, the companion goes back to
    // running without ever having alerted.
    if (!DropAmmo())
        return RestartRunning();
    SetState(CompanionState::SpawnedAmmo);
    m_animator->SetBool(PARAM_ALERTING, true);
}

// Takes back the alert that UpdateSpawningAmmo switched on; restarting the run alone would leave
// this to chance.
void CompanionBehaviour::EndErrand()
{
    m_animator->SetBool(PARAM_ALERTING, false);
    RestartRunning();
}

// Breaks off waiting at a crate or attacking, each with its own tidying up. In other states, even
// on the way to drop a crate, it changes nothing.
void CompanionBehaviour::LeaveOff()
{
    if (State() == CompanionState::SpawnedAmmo)
        return EndErrand();
    if (State() != CompanionState::AttackingZombie && State() != CompanionState::AttackingZombieMoving)
        return;
    StopAttacking();
    RestartRunning();
}

/// Tells whether there was a crate left, and a weapon to fill it for.
bool CompanionBehaviour::DropAmmo()
{
    constexpr float FarAbove = 200.0f;
    constexpr float Room = 0.8f; // metres to the edge of the road
    const WeaponBehaviour* weapon = m_playerAttack->LastEquippedStartingWeapon();
    if (!weapon)
        return false;
    // A target beyond the edge is drawn in: with the edge at x 3 and the target at 5 the crate
    // goes to 2.2. If no edge lies between, x stays as it is.
    m_targetPos.x = BeforeEdge(m_targetPos, Room).value_or(m_targetPos.x);
    SceneObject* crate = GameContext::Instance()->WorldManager->SpawnProp(
        *m_playerAttack->AmmoCratePrefab(), m_targetPos + Vector3(0.0f, FarAbove, 0.0f), {}, true);
    if (!crate)
        return false;
    auto* pickup = crate->GetComponent<AmmoPickup>();
    pickup->m_sound.clear();
    pickup->m_weapon = const_cast<WeaponDefinition*>(&weapon->Definition());
    pickup->m_allowBonusPickup = true;
    // Rounded down to whole rounds: a multiplier of 1.5 on a medium crate of 25 gives 37.
    pickup->m_amount = static_cast<int>(
        std::floor(m_skillFindMultiplier *
                   static_cast<float>(weapon->LevelDefinition().m_componentLoader.m_ammoData.m_crateAmountMedium)));
    return true;
}

// Looks back at the player

void CompanionBehaviour::UpdateHeadLook()
{
    if (Utils::IsTimerRunning(m_headLookCooldown))
        return;
    // The cooldown starts together with the look, not after it, so its length has to cover the
    // turn, the hold and the turn back.
    m_headLookCooldown = Data().HeadLookCooldownLength;
    StartRoutine(LookAtPlayer(PlayerPosition().x >= Position().x ? 1.0f : -1.0f));
}

// Blends the head towards the given side in 0.3 seconds, holds it for one and blends it back. The
// sign of the side picks the direction.
engine::Routine CompanionBehaviour::LookAtPlayer(float side)
{
    constexpr float TurnTime = 0.3f;
    constexpr float HoldTime = 1.0f;
    for (float passed = 0.0f; passed < TurnTime;)
    {
        passed += Time::Delta();
        // Halfway, at 0.15 seconds, this gives 0.5 times the side. The limit makes the last step
        // end at exactly 1, however long the frame was.
        m_animator->SetFloat(PARAM_HEAD_LOOK, std::min(passed / TurnTime, 1.0f) * side);
        co_await engine::NextFrame();
    }
    co_await engine::Seconds(HoldTime);
    for (float left = TurnTime; left > 0.0f;)
    {
        left -= Time::Delta();
        // The lower limit brings the head back to exactly 0 instead of a little past it.
        m_animator->SetFloat(PARAM_HEAD_LOOK, std::max(left / TurnTime, 0.0f) * side);
        co_await engine::NextFrame();
    }
}

// What it runs into

void CompanionBehaviour::OnJumpableCollision()
{
    using enum CompanionState;
    constexpr std::array OnItsFeet = {Running, StayBack, AttackingZombieMoving, SpawningAmmo};
    // Only these states may be cut short by a jump. LeapWallOrTurn calls this too, so the same
    // rule holds for walls that it leaps.
    if (m_pauseUpdate || std::ranges::find(OnItsFeet, State()) == OnItsFeet.end())
        return;
    PlayEvent(Audio::CompanionJump);
    SetAnimationTrigger(TRIGGER_JUMP);
}

// Only a companion that runs or stays back dodges, and it leans away from the zombie. One exactly
// in line counts as being on the right.
void CompanionBehaviour::OnZombieCollision(const SceneObject& zombie)
{
    if (!Enabled() || (!IsRunning() && State() != CompanionState::StayBack))
        return;
    const bool onTheRight = zombie.Transform().Position().x >= Position().x;
    SetAnimationTrigger(onTheRight ? TRIGGER_DODGE_LEFT : TRIGGER_DODGE_RIGHT);
    m_dodgeCooldown = Data().DodgeCooldown;
}

// Sounds

std::string CompanionBehaviour::GetAudioEventString(std::string_view format) const
{
    // Puts the companion's own suffix into a shared format, so one constant serves all companions
    // with different sounds.
    return StringUtils::Format(format, m_companionDefinition->m_audioFormatStringSuffix);
}

void CompanionBehaviour::PlayEvent(std::string_view format) const
{
    Audio::PlaySoundEvent(GetAudioEventString(format), GetObject());
}

void CompanionBehaviour::PlayStartAudio()
{
    PlayEvent(Audio::CompanionStart);
}

void CompanionBehaviour::PlaySpecialAudio()
{
    PlayEvent(Audio::CompanionSpecial);
}

// Keeps up one of two kinds of panting: a lasting sound that is started and stopped with the
// running, or single pants at random intervals.
void CompanionBehaviour::UpdatePanting()
{
    if (m_companionDefinition->m_continuousPant)
    {
        const std::string pant = GetAudioEventString(Audio::CompanionPant);
        const bool runs = !m_playerDead && (IsRunning() || State() == CompanionState::AttackingZombieMoving);
        // The sound is touched only when what is wanted and what is playing differ, or it would
        // start afresh at each update.
        if (runs == Audio::IsEventActive(pant, GetObject()))
            return;
        runs ? Audio::PlaySoundEvent(pant, GetObject()) : Audio::StopSoundEvent(pant, GetObject());
        return;
    }
    if (m_playerDead)
        return;
    if (Utils::UpdateTimer(m_pantSFXTimer, Time::Delta()))
        PlayEvent(Audio::CompanionPant);
    // A timer that has run out is set again only after its pant was played. The same line starts
    // the very first wait.
    if (!Utils::IsTimerRunning(m_pantSFXTimer))
        m_pantSFXTimer = Random::Range(m_minPantSFXDelay, m_maxPantSFXDelay);
}

void CompanionBehaviour::OnPlayerDeath()
{
    const std::string whimper = GetAudioEventString(Audio::CompanionWhimper);
    // The whimper is played on the player's object, not on the companion's own.
    Audio::PlaySoundEventWithIndex(Audio::AudioEventString{whimper},
                                   Random::Range(0, m_companionDefinition->m_numWhimperAudioClips),
                                   m_playerMovement->GetObject());
    // From here on UpdatePanting stops a lasting pant and starts no single ones.
    m_playerDead = true;
}

// Told by its animations

void CompanionBehaviour::OnAlertStateEntered()
{
    const std::string alert = GetAudioEventString(Audio::CompanionWeaponCrateAlert);
    Audio::PlaySoundEventWithIndex(Audio::AudioEventString{alert}, Random::Range(0, 2), GetObject());
    // The longest delay is taken, so that a single pant does not soon break into the alert.
    m_pantSFXTimer = m_maxPantSFXDelay;
}

void CompanionBehaviour::PlayScreenEffect()
{
    if (m_screenEffectPool.Initialised())
        m_screenEffectPool.PlayEffect(*GameContext::Instance()->PlayerCamera->Camera()->GetObject(),
                                      ParticleEffectPool::AttachmentType::PARENTED);
}

void CompanionBehaviour::PlayBloodEffect()
{
    const PlayerLastChance& struggle = *GameContext::Instance()->PlayerLastChance;
    SceneObject* victim = AttackTargetObject();
    // In a last chance struggle there may be no attack target, so the attacker is taken from
    // there, but only if this very companion is the one helping.
    if (!victim && struggle.Companion() == this)
        victim = struggle.ZombieAttackerGameobject();
    auto* zombie = victim ? victim->GetComponent<ZombieBehaviour>() : nullptr;
    if (zombie && m_bloodpool.Initialised())
        m_bloodpool.PlayEffect(*zombie->BloodSplatterLocator(),
                               ParticleEffectPool::AttachmentType::MATCH_TRANSFORM_ON_FIRST_FRAME_ONLY);
}
