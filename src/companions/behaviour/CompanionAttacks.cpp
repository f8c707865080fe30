// Whom companions go for, how they bring it down, and how they save the player.

#include "companions/CompanionData.h"
#include "companions/CompanionLevelData.h"
#include "companions/behaviour/CompanionBehaviour.h"
#include "companions/behaviour/HumanCompanionBehaviour.h"
#include "content/companions/CompanionDefinition.h"
#include "core/log/Log.h"
#include "core/log/LogID.h"
#include "engine/animation/Animator.h"
#include "engine/maths/Random.h"
#include "engine/physics/CharacterCapsule.h"
#include "engine/physics/Physics.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/props/DestructibleProp.h"
#include "game/triggers/JumpAcross.h"
#include "game/world/Layers.h"
#include "game/world/Raycasts.h"
#include "game/world/Tags.h"
#include "player/running/PlayerMovement.h"
#include "presentation/sound/Audio.h"
#include "profile/prizes/ItemKinds.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieDamage.h"
#include "zombies/ZombieManager.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>
#include <span>

using Brenzo::Core::LogID;
using Brenzo::Core::Logging::Log;
using engine::Physics;
using engine::Quaternion;
using engine::SceneObject;
using engine::Time;
using engine::Vector3;

namespace
{

// For a definition without attack animations. OnStartAttackAnim then leaves the animator's index
// as it was, while the leap and the kill go on as usual.
constexpr int NoAttackAnim = -1;

/// The one for which this holds, when it holds for exactly one.
ZombieBehaviour* OnlyOne(ZombieBehaviour& a, ZombieBehaviour& b, bool (*isSo)(ZombieProxy))
{
    // Two equal answers, both yes or both no, settle nothing and give null, so the caller can go
    // on to its next criterion.
    const bool first = isSo(a.ZombieProxy);
    return first == isSo(b.ZombieProxy) ? nullptr : first ? &a : &b;
}

/// Who floats is jumped at, but nobody stays up there.
Vector3 GroundBelow(const Vector3& target)
{
    constexpr float Feet = 0.5f; // may be that deep in the ground
    bool hasGround = false;
    // The ray starts half a metre above the target, so a body sunk 0.3 into the ground is still
    // cast from 0.2 above it. Without any ground below, the target's own height is kept.
    const Vector3 ground = Utils::RaycastToGround(target + Feet * Vector3::Up(), true, hasGround);
    return hasGround ? ground : target;
}

} // namespace

// Whom

ZombieBehaviour* CompanionBehaviour::ZombieAttackTarget() const
{
    return m_zombieAttackTarget.get();
}

bool CompanionBehaviour::HasAttackTarget() const
{
    // BeginAttacking sets one of the two and empties the other, so a chase is after either a
    // zombie or a prop.
    return m_zombieAttackTarget || m_propAttackTarget;
}

bool CompanionBehaviour::IsAttackTargetAlive() const
{
    if (const ZombieBehaviour* zombie = ZombieAttackTarget()) // the struggle decides about whoever holds the player
        return zombie->IsActivated() && zombie->CanInteractWith() && !zombie->HoldsPlayer();
    // Reached only without a zombie. With no prop either the answer is false, so no target counts
    // as a dead one.
    return m_propAttackTarget && m_propAttackTarget->Health() > 0.0f;
}

SceneObject* CompanionBehaviour::AttackTargetObject() const
{
    // Null without a target. CheckIfKeepsTarget, CheckIfMustAttack and StartAttackAnim use the
    // result unchecked, so they may only be called while there is one.
    return m_zombieAttackTarget ? m_zombieAttackTarget->GetObject()
           : m_propAttackTarget ? m_propAttackTarget->GetObject()
                                : nullptr;
}

void CompanionBehaviour::ClearTargets()
{
    m_zombieAttackTarget = nullptr;
    m_propAttackTarget = nullptr;
}

bool CompanionBehaviour::CanPickNextTarget()
{
    // The first timer is the rest after a streak of attacks, the second the pause between two
    // searches. Either one holds it back.
    if (Utils::IsTimerRunning(m_attackCooldown) || Utils::IsTimerRunning(m_findTargetsCooldown))
        return false;
    const CompanionLevelData& level = CurrentLevelData();
    const Vector3 offset = Position() - PlayerPosition();
    // Sideways both directions count alike, but along the road the offset is signed: positive is
    // ahead of the player. Whoever is out of this window would be drawn too far from them by a
    // hunt.
    return std::abs(offset.x) <= level.MaxAttackXDistanceFromPlayer && offset.z >= level.MinAttackZDistanceFromPlayer &&
           offset.z <= level.MaxAttackZDistanceFromPlayer;
}

void CompanionBehaviour::CheckForAttackTarget()
{
    if (m_playerDead || !CanPickNextTarget())
        return;
    // Set before the search and whatever it finds, so a fruitless one is not repeated every frame.
    // UpdateMoveToAttackTarget lifts it again when a target is lost.
    m_findTargetsCooldown = Data().AttackFindTargetsInterval;
    const Targets candidates = SelectPossibleTargets();
    // Props get their turn only when no zombie would do.
    if (!CheckForZombieTarget(candidates))
        CheckForPropTarget(candidates);
}

CompanionBehaviour::Targets CompanionBehaviour::SelectPossibleTargets()
{
    const CompanionData& data = Data();
    // The cone starts shifted along the road and is shortened by the same amount, so that ahead it
    // still ends at the greatest distance. With an offset of -2 and a maximum of 20 it starts 2
    // behind the companion, is 22 long and ends 20 before it.
    Targets targets = m_zombieManager->GetZombiesInCone(
        Position() + Vector3(0.0f, 0.0f, data.AttackConeZOffset), Transform().Forward(), data.AttackConeAngle,
        data.AttackMaxDistanceFromCompanion - data.AttackConeZOffset, false);
    ForgetThoseOutOfReach(targets); // whoever was just hit is found at any distance
    return targets;
}

/// It would let go of them at once, and again, and get nowhere.
void CompanionBehaviour::ForgetThoseOutOfReach(Targets& targets) const
{
    std::erase_if(targets, [this](const auto& target) {
        // The exact counterpart of the test in CheckIfKeepsTarget: at precisely the maximum a
        // target is neither taken nor kept. Change both together.
        return Distance(target->Transform().Position(), Position()) >= Data().AttackMaxDistanceFromCompanion;
    });
}

SceneObject* CompanionBehaviour::CheckForZombieTarget(const Targets& candidates)
{
    ZombieBehaviour* chosen = nullptr;
    float chosenAside = std::numeric_limits<float>::infinity(); // the nearest is never measured
    for (const auto& candidate : candidates)
    {
        // The list holds props as well, and references that may have gone empty; both are passed
        // over here.
        auto* zombie = candidate ? candidate->GetComponent<ZombieBehaviour>() : nullptr;
        // Behind or too close ahead it could not be reached in a natural run. The ray of HasWayTo
        // comes last, so it is cast only for those that passed the cheaper tests.
        if (!zombie || zombie->Transform().Position().z - Position().z < Data().AttackMinZDistanceFromCompanion ||
            !HasWayTo(*zombie))
            continue;
        if (!chosen)
        {
            chosen = zombie;
            continue;
        }
        // The definition's preference goes before distance. Only when it does not care for either
        // of the two does the place across the road decide.
        if (ZombieBehaviour* preferred = PreferredZombie(*chosen, *zombie))
        {
            chosen = preferred;
            continue;
        }
        // Measured from the player's line, not the companion's, and the smallest wins. The bias
        // makes runners seem nearer: with a bias of 1, a runner 2.5 aside counts as 1.5 and beats
        // a walker 2 aside.
        const float aside = std::abs(zombie->Transform().Position().x - PlayerPosition().x) -
                            (zombie->IsRunningZombie() ? Data().attackRunningZombieXDistanceBias : 0.0f);
        if (aside < chosenAside)
        {
            chosen = zombie;
            chosenAside = aside;
        }
    }
    if (!chosen)
        return nullptr;
    // The attack has begun by the time the object is returned; the caller needs it only to know
    // that props are out of the question.
    BeginAttackingZombie(*chosen);
    return chosen->GetObject();
}

bool CompanionBehaviour::HasWayTo(const ZombieBehaviour& zombie) const
{
    // The shift binds before the bar, so this is the prop layer together with layer 0.
    constexpr uint32_t Layers = 1u << Constants::LayerProp | 1u; // fences and low walls are on no layer of their own
    const Vector3 way = zombie.Transform().Position() - Position();
    std::array<engine::PhysicsHit, 16> hits;
    // Cast from one metre above its feet and parallel to the way, as long as the way itself, so
    // nothing behind the zombie counts.
    const int count = Physics::CastRay(hits, Position() + Vector3::Up(), way, way.Length(), Layers);
    // Only the first count entries were filled; the rest of the array must not be looked at.
    return std::ranges::none_of(std::span(hits).first(static_cast<size_t>(count)), [](const engine::PhysicsHit& hit) {
        // True means that the way is barred. On layer 0 only a JumpAcross bars it, so other things
        // hit there do not matter; a prop bars it unless it is tagged as jumpable.
        const SceneObject& object = *hit.Object();
        // What lies across the road is leapt over, but not what runs along it.
        return object.GetComponent<JumpAcross>() ||
               (object.Layer() == Constants::LayerProp && !object.HasTag(Constants::TagJumpable));
    });
}

/// None when it is all the same to it.
ZombieBehaviour* CompanionBehaviour::PreferredZombie(ZombieBehaviour& chosen, ZombieBehaviour& other) const
{
    using enum CompanionDefinition::CompanionAttackPreference;
    switch (m_companionDefinition->m_companionAttackPreference)
    {
    case All:
        // No preference at all, which leaves the choice to the sideways distance.
        return nullptr;
    case Fast:
        return OnlyOne(chosen, other, ExtensionMethods::IsFastType);
    case Strong:
        // The type goes before health: a strong one with 50 left is preferred to a common one with
        // 80. Health is compared only when both or neither are strong, and equal health again
        // settles nothing.
        if (ZombieBehaviour* strong = OnlyOne(chosen, other, ExtensionMethods::IsStrongType))
            return strong;
        return chosen.CurrentHealth() > other.CurrentHealth()   ? &chosen
               : other.CurrentHealth() > chosen.CurrentHealth() ? &other
                                                                : nullptr;
    }
    return nullptr;
}

void CompanionBehaviour::CheckForPropTarget(const Targets& candidates)
{
    // The prop furthest back along the road wins, and of equals the last listed: of 12, 9 and 9 it
    // is the second 9. Unlike zombies, props need no free way.
    DestructibleProp* chosen = nullptr;
    for (const auto& candidate : candidates)
        if (auto* prop = candidate ? candidate->GetComponent<DestructibleProp>() : nullptr;
            prop && prop->CanBeAttackedByCompanion() &&
            (!chosen || prop->Transform().Position().z <= chosen->Transform().Position().z))
            chosen = prop;
    if (chosen)
        BeginAttackingProp(*chosen);
}

// The attack

void CompanionBehaviour::BeginAttackingZombie(ZombieBehaviour& zombie)
{
    BeginAttacking(&zombie, nullptr);
}

void CompanionBehaviour::BeginAttackingProp(DestructibleProp& prop)
{
    BeginAttacking(nullptr, &prop);
}

void CompanionBehaviour::BeginAttacking(ZombieBehaviour* zombie, DestructibleProp* prop)
{
    const CompanionLevelData& level = CurrentLevelData();
    // A new streak is drawn only when the last one is used up. A target that got away costs
    // nothing, as StartAttackAnim does the counting.
    if (m_numZombiesToEatInARow < 1)
        m_numZombiesToEatInARow = engine::Random::Range(level.MinZombiesToEatInARow, level.MaxZombiesToEatInARow);
    SetState(CompanionState::AttackingZombieMoving);
    // One of the two arguments is null, so writing both also drops the former target of the other
    // kind.
    m_zombieAttackTarget = zombie;
    m_propAttackTarget = prop;
    // The chase goes on from the speed it has now, whatever its direction: 3 sideways and 4 ahead
    // make 5.
    m_attackCurrentVelocity = engine::Vector2(m_currentXVel, m_currentZVel).Length();
    // Last, so that kinds which override it find the state and the target already in place.
    OnBeginAttacking();
}

void CompanionBehaviour::OnBeginAttacking()
{
    SetAnimationTrigger(TRIGGER_TAIL_TWITCH);
    // The sprint, 13.4. The gait shown catches up with it by and by.
    m_targetAnimSpeed = SpeedParameterValues.back();
}

bool CompanionBehaviour::CheckIfKeepsTarget() const
{
    // A zombie is also given up when something comes between. For a prop the distance alone
    // decides.
    return Distance(AttackTargetObject()->Transform().Position(), Position()) < Data().AttackMaxDistanceFromCompanion &&
           (!m_zombieAttackTarget || HasWayTo(*m_zombieAttackTarget));
}

void CompanionBehaviour::UpdateMoveToAttackTarget()
{
    constexpr float Foresight = 0.5f; // seconds
    // The order matters: CheckIfKeepsTarget looks at the target's object and must not be reached
    // without one.
    if (!HasAttackTarget() || !IsAttackTargetAlive() || !CheckIfKeepsTarget())
    {
        // Both waits are lifted, so it may look for another as soon as it runs again, instead of
        // paying for an attack that never took place.
        m_attackCooldown = Utils::NoTimerRunning;
        m_findTargetsCooldown = Utils::NoTimerRunning;
        return RestartRunning();
    }
    m_targetPos = AttackTargetObject()->Transform().Position();
    // It heads for where the zombie will be in half a second: one that comes on at 4 metres per
    // second is met 2 metres nearer. Props stay where they are.
    if (m_zombieAttackTarget)
        m_targetPos += Foresight * m_zombieAttackTarget->Velocity();
    // After the foresight, or a zombie moving sideways could lure it across to the player's side.
    m_targetPos.x = TrimHorizontalMovement(m_targetPos.x);
    // The limit also works downwards: whoever began the chase faster than AttackVelocity is slowed
    // to it at once.
    m_attackCurrentVelocity =
        std::min(m_attackCurrentVelocity + Data().ZAcceleration * Time::Delta(), CurrentLevelData().AttackVelocity);
    RunAtTargetPosition();
}

void CompanionBehaviour::RunAtTargetPosition()
{
    const Vector3 way = m_targetPos - Position();
    // With 0.1 metres left and a frame of 0.02 seconds it runs at 5 metres per second at most, and
    // arrives exactly.
    const float speed = std::min(m_attackCurrentVelocity, way.Length() / Time::Delta()); // or it would run to and fro
    const Vector3 velocity = way.Normalised() * speed;
    m_currentXVel = velocity.x;
    m_currentZVel = velocity.z;
    ApplyVelocityAndGravity();
    // An attack has already turned it towards its landing place; UpdateRotation would spoil that.
    if (!CheckIfMustAttack(m_targetPos))
        UpdateRotation();
}

bool CompanionBehaviour::CheckIfMustAttack(const Vector3& targetPosition)
{
    const float radius = AttackRadius();
    // Squares are compared, which spares the root: with a radius of 2 it attacks below 4. The
    // position passed in may be the foreseen one, not where the target is now.
    if ((targetPosition - Position()).LengthSquared() >= radius * radius)
        return false;
    // Without the glide of UpdateAttackingZombie it is set down at once, one radius short of the
    // target's true place and on the side it came from. For a target at z 10, a radius of 2 and a
    // companion at z 7, that is z 8.
    if (!Data().LerpAttackingPosition)
    {
        const Vector3 target = AttackTargetObject()->Transform().Position();
        Transform().SetPosition(target + radius * (Position() - target).Normalised());
    }
    StartAttackAnim();
    return true;
}

void CompanionBehaviour::LeapTo(const Vector3& place)
{
    SetState(CompanionState::AttackingZombie);
    // Both ends of the leap are fixed here, so a target that moves on afterwards does not bend it.
    m_zombieAttackStartPos = Position();
    m_zombieAttackTargetPos = GroundBelow(place);
    Transform().SetRotation(Quaternion::LookRotation(m_zombieAttackTargetPos - m_zombieAttackStartPos));
    m_zombieAttackPounceTimer = PounceLength;
}

void CompanionBehaviour::StartAttackAnim()
{
    const CompanionLevelData& level = CurrentLevelData();
    LeapTo(AttackTargetObject()->Transform().Position());
    const int attackIndex = ChooseAttackAnim();
    OnStartAttackAnim(attackIndex);
    // Each attack uses up one of the streak, on props too. Drawn as 3, the cooldown starts with
    // the third attack, and the next target then draws a new streak.
    if (--m_numZombiesToEatInARow <= 0)
        m_attackCooldown = engine::Random::Range(level.MinAttackCooldown, level.MaxAttackCooldown);
    // Attack animations count from 1, those of the dying from 0, so attack 3 goes with death 2.
    // With random deaths -1 is passed instead. For a prop the zombie is null.
    KillZombie(m_zombieAttackTarget.get(), m_companionDefinition->m_randomZombieDeathAnim ? -1 : attackIndex - 1);
}

int CompanionBehaviour::ChooseAttackAnim() const
{
    if (m_companionDefinition->m_attackAnimWeights.empty())
        return NoAttackAnim;
    std::vector<WeightedIntOption> options = ValidWeightedAttackAnims();
    // Nothing is chosen when the filter has left no option. The attack must still go on, hence the
    // fixed index below.
    if (const WeightedIntOption* chosen = GetRandomWeightedItem(options))
        return chosen->Value();
    Log::Error(LogID::CORE(), "No valid attack animation indices found! Using index = 1");
    return 1;
}

/// Those that do not carry it into the player's way.
std::vector<WeightedIntOption> CompanionBehaviour::ValidWeightedAttackAnims() const
{
    // A copy, since the options are struck out below and the definition's own list must stay whole
    // for later attacks.
    std::vector<WeightedIntOption> options = m_companionDefinition->m_attackAnimWeights;
    const DirectionalIndices& sides = m_companionDefinition->m_attackIndexDirections;
    if (!sides.IsEmpty())
    {
        const std::vector<int>& towardsPlayer = sides.GetAdjacentList(Position(), PlayerPosition());
        // If the list for the player's side holds 2, then of the options 1, 2 and 3 only 1 and 3
        // remain.
        std::erase_if(options, [&](const WeightedIntOption& option) {
            return std::ranges::find(towardsPlayer, option.Value()) != towardsPlayer.end();
        });
    }
    return options;
}

void CompanionBehaviour::OnStartAttackAnim(int attackIndex)
{
    if (attackIndex != NoAttackAnim)
        m_animator->SetInt(PARAM_ATTACK_INDEX, attackIndex);
    m_animator->ResetTrigger(TRIGGER_JUMP); // or it would leap away from its prey
    SetAnimationTrigger(TRIGGER_ATTACK);
    m_animator->SetFloat(PARAM_AIMING, 0.0f);
    // Stays set until StopAttacking takes it back; whoever ends an attack some other way must see
    // to it.
    m_animator->SetBool(PARAM_MAULING, true);
    m_targetAnimSpeed = 0.0f;
    PlayAttackAudio(attackIndex);
}

void CompanionBehaviour::PlayAttackAudio(int attackIndex) const
{
    // Without attack animations the index asked for here is -1, so the mapping has to answer for
    // that too.
    const AnimIndexAudioMapping& sound = m_companionDefinition->m_attackAudioMappings.GetStringForIndex(attackIndex);
    const std::string event = GetAudioEventString(sound.m_audioStringFormat);
    if (sound.m_isIndexed)
        Audio::PlaySoundEventWithIndex(Audio::AudioEventString{event},
                                       engine::Random::Range(0, Data().AttackAudioNumber), GetObject());
    else
        Audio::PlaySoundEvent(event, GetObject());
}

void CompanionBehaviour::KillZombie(ZombieBehaviour* zombie, int animIndex)
{
    // Null when the target was a prop; then nothing happens here.
    if (zombie)
        GameContext::Instance()->ZombieDamage->BeginEatenByCompanion(zombie, *this, animIndex);
}

void CompanionBehaviour::UpdateAttackingZombie()
{
    if (Data().LerpAttackingPosition)
    {
        // Landed means that the timer had stopped before or runs out in this frame. A stopped one
        // is not counted any further.
        const bool landed = !Utils::IsTimerRunning(m_zombieAttackPounceTimer) ||
                            Utils::UpdateTimer(m_zombieAttackPounceTimer, Time::Delta());
        // With 0.2 of the 0.5 seconds left it has covered 0.6 of the way. After landing the share
        // is exactly 1, which holds it on the spot while it feeds.
        const float share = landed ? 1.0f : 1.0f - m_zombieAttackPounceTimer / PounceLength;
        Transform().SetPosition(Lerp(m_zombieAttackStartPos, m_zombieAttackTargetPos, share));
    }
    // It stays with its prey until the player has left it behind: with a distance of 3 and the
    // player at z 50, it gets up once it is below 47.
    if (Position().z >= PlayerPosition().z - Data().RestartAfterAttackZDistance)
        return;
    StopAttacking();
    RestartRunning();
}

void CompanionBehaviour::StopAttacking()
{
    // Leaves the state alone, so a caller that wants it to run must call RestartRunning as well.
    m_animator->SetBool(PARAM_MAULING, false);
    m_animator->SetTrigger(TRIGGER_START_RUNNING);
    TakeGait(CurrentLevelData().MaxVelocity.z);
    m_currentXVel = 0.0f; // it has come to rest, and would run on into the fields
    // Undoes the turn that LeapTo gave it.
    FaceAhead();
}

// To the player's help

bool CompanionBehaviour::CanSavePlayerNow(bool hasSavedThisRun) const
{
    return m_canSavePlayerFromDeath && !hasSavedThisRun;
}

void CompanionBehaviour::StartLastChanceAttacking()
{
    // Its capsule stays off and UpdateState does nothing in this state, so it is moved from
    // outside until EndLastChanceAttacking.
    m_characterController->SetEnabled(false);
    SetState(CompanionState::LastChanceAttacking);
}

int CompanionBehaviour::NextTakeDownAnimIndex() const
{
    const int index = engine::Random::Range(1, m_companionDefinition->m_numTakeDownAnims + 1);
    // Only humans have animations that differ by side; any other kind keeps what was drawn.
    if (!dynamic_cast<const HumanCompanionBehaviour*>(this))
        return index;
    const bool fromTheRight = Position().x >= PlayerPosition().x; // those are the odd ones
    // A draw of the wrong parity moves to its neighbour, downwards where there is one: from the
    // right 4 becomes 3, from the left 3 becomes 2 and 1 becomes 2. Humans therefore need at least
    // two animations.
    return fromTheRight == (index % 2 != 0) ? index : index >= 2 ? index - 1 : index + 1;
}

void CompanionBehaviour::TriggerTakeDownAnims(engine::Animator* unarmedAnimator, engine::Animator* cameraAnimator,
                                              int animIndex)
{
    // Whatever it was hunting is dropped, as the zombie that holds the player is now its concern.
    ClearTargets();
    const std::string& trigger = m_companionDefinition->m_takeDownAnimTrigger;
    // Either may be missing. Those present get the same index as the companion, so that the
    // animations belong together.
    for (engine::Animator* animator : {unarmedAnimator, cameraAnimator})
        if (animator)
        {
            animator->SetTrigger(trigger);
            // The index parameter must bear the trigger's name with "Index" behind it.
            animator->SetInt(trigger + "Index", animIndex);
        }
    m_animator->SetInt(PARAM_TAKE_DOWN_INDEX, animIndex);
    // Past the lock, since this must not wait for another animation to end.
    SetAnimationTrigger(TRIGGER_TAKE_DOWN, true);
}

void CompanionBehaviour::EndLastChanceAttacking()
{
    m_animator->SetBool(PARAM_ALERTING, false);
    SetAnimationTrigger(TRIGGER_START_RUNNING);
    // Everything StartLastChanceAttacking did is undone: the capsule comes back, then it is put
    // beside the player, and RestartRunning ends the state in which it was not updated.
    m_characterController->SetEnabled(true);
    Respawn();
    RestartRunning();
}
