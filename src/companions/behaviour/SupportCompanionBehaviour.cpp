/*
 * Moves a companion that keeps behind the player until it is sent out. SetTargetPosition and
 * SetAttackTarget put it at a starting place and store the order; UpdateVelocity then steers by
 * it, a target before a place, and round what stands in the way. On arrival, at the death of its
 * target or when it is held up, EnterIdleState makes it wait. OnAbilityRunOff clears the order and
 * the count of attacks; after a kill, CanPickNextTarget refuses until that has happened.
 */
#include "companions/behaviour/SupportCompanionBehaviour.h"

#include "content/companions/SupportCompanionDefinition.h"
#include "content/levels/LevelDefinition.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/props/DestructibleProp.h"
#include "game/world/Layers.h"
#include "game/world/Tags.h"
#include "utils/random/RNGUtils.h"
#include "zombies/ZombieBehaviour.h"

#include <cmath>

using engine::Physics;
using engine::SceneObject;
using engine::Time;
using engine::Vector3;

namespace
{

constexpr int MaxAttacks = 1; // each time that it is sent

// What can be jumped over is no obstacle, nor is anything on the layer without player collision,
// unless it is a zombie.
bool IsObstacle(const SceneObject& object)
{
    const bool letsPass = object.Layer() == Constants::LayerNoPlayerCollision && !object.HasTag(Constants::TagZombie);
    return !object.HasTag(Constants::TagJumpable) && !letsPass;
}

} // namespace

void SupportCompanionBehaviour::Describe(engine::TypeBuilder<SupportCompanionBehaviour>& type)
{
    type.Field("m_standbyAnimTrigger", &SupportCompanionBehaviour::m_standbyAnimTrigger)
        .Field("m_standbyAnimVariants", &SupportCompanionBehaviour::m_standbyAnimVariants);
}

float SupportCompanionBehaviour::MovementSpeed() const
{
    // The cast is unchecked, so the definition must be a SupportCompanionDefinition.
    return static_cast<const SupportCompanionDefinition&>(*Definition()).m_supportCompanionData.m_movementSpeed;
}

// Orders

void SupportCompanionBehaviour::SetTargetPosition(const Vector3& from, const Vector3& target)
{
    // Stays set after arrival, until OnAbilityRunOff. While there is an attack target,
    // UpdateVelocity passes over it.
    m_forcedTargetPosition = target;
    Transform().SetPosition(from);
    Transform().SetRotation(engine::Quaternion::LookRotation(target - from));
}

void SupportCompanionBehaviour::SetAttackTarget(const Vector3& from, SceneObject& target)
{
    // Whichever kind the target is not comes out null. Only a zombie lends its size to the
    // companion.
    m_zombieAttackTarget = target.GetComponentInChildren<ZombieBehaviour>();
    m_propAttackTarget = target.GetComponentInChildren<DestructibleProp>();
    if (m_zombieAttackTarget)
        Transform().SetLocalScale(m_zombieAttackTarget->ScaleFactor());
    Transform().SetPosition(from);
    Transform().SetRotation(engine::Quaternion::LookRotation(target.Transform().Position() - from));
}

void SupportCompanionBehaviour::OnAbilityRunOff()
{
    ClearTargets();
    m_forcedTargetPosition.reset();
    m_attacksCounter = 0;
}

// Saves

void SupportCompanionBehaviour::AddSkill(const CompanionSkill* skill)
{
    // The base version is not called: skills are stored here, and a missing or NONE skill is
    // dropped.
    if (!skill || skill->m_type == CompanionSkill::CompanionSkillType::NONE)
        return;
    m_skills.push_back(*skill);
    if (skill->m_type != CompanionSkill::CompanionSkillType::SAVE_PLAYER)
        return;
    SetCanSavePlayerFromDeath(false); // only while the leader's ability says so
    const CompanionSkill::Data* data = skill->GetData(m_currentLevel);
    // Exactly 1 allows several saves in a run. Any other value, or no data for this level, leaves
    // it at one.
    m_multipleSavesPerRunAvailable = data && data->Value2 == 1.0f;
}

bool SupportCompanionBehaviour::CanSavePlayerNow(bool hasSavedThisRun) const
{
    // The permission is needed in either case; an earlier save in this run matters only where
    // several are not allowed.
    return CanSavePlayerFromDeath() && (m_multipleSavesPerRunAvailable || !hasSavedThisRun);
}

void SupportCompanionBehaviour::TriggerTakeDownAnims(engine::Animator* unarmedAnimator,
                                                     engine::Animator* cameraAnimator, int animIndex)
{
    CompanionBehaviour::TriggerTakeDownAnims(unarmedAnimator, cameraAnimator, animIndex);
    // SetAttackTarget may have given it a zombie's size, which must not carry over into the
    // take-down.
    Transform().SetLocalScale(Vector3::One());
}

// Movement

bool SupportCompanionBehaviour::ShouldRespawn() const
{
    // Positive z is ahead of the player. With an order, or ahead, it is left where it is, however
    // far away.
    const Vector3 offset = Position() - PlayerPosition();
    if (m_forcedTargetPosition || HasAttackTarget() || offset.z > 0.0f)
        return false;
    return offset.z >= TargetDistanceAhead() || std::abs(offset.y) > Data().MaxDistanceFromPlayer.y;
}

void SupportCompanionBehaviour::UpdateRunningTargetPosition(float)
{
    constexpr float Arrived = 1.0f;       // metres
    constexpr float BehindPlayer = 10.0f; // metres
    if (HasAttackTarget() && !IsAttackTargetAlive())
        return EnterIdleState();
    // Without an order the goal lies 10 metres behind the player: for a player at z 50, at z 40.
    // Arrival below is judged without height, so a slope or step does not keep it running.
    m_targetPos = m_forcedTargetPosition.value_or(PlayerPosition() - Vector3::Forward() * BehindPlayer);
    if (m_forcedTargetPosition && State() != CompanionState::StandBy &&
        Distance(Position().XZ(), m_targetPos.XZ()) <= Arrived)
        EnterIdleState();
}

void SupportCompanionBehaviour::EnterIdleState()
{
    // Starts at 1, because 0 stands for no way of waiting.
    Animator()->SetInt(m_standbyAnimTrigger, RNGUtils::Range(1, m_standbyAnimVariants + 1));
    SetState(CompanionState::StandBy);
    TakeGait(0.0f); // or it would gallop on the spot for as long as the gait takes to sink
}

void SupportCompanionBehaviour::UpdateStandby()
{
    CompanionBehaviour::UpdateStandby();
    // Takes back the number that EnterIdleState chose, so that the choice is not left standing in
    // the animator.
    Animator()->SetInt(m_standbyAnimTrigger, 0);
    // The base update may have ended the wait. EnterIdleState had set the gait to 0, so it has to
    // be given back here.
    if (State() != CompanionState::StandBy)
        TakeGait(m_targetAnimSpeed);
}

void SupportCompanionBehaviour::UpdateVelocity()
{
    // Read anew at each update, since a target can move. With neither target nor place,
    // m_targetPos keeps what UpdateRunningTargetPosition chose.
    if (const SceneObject* target = AttackTargetObject())
        m_targetPos = target->Transform().Position();
    else if (m_forcedTargetPosition)
        m_targetPos = *m_forcedTargetPosition;
    UpdateLocalAvoidance();
    if (State() != CompanionState::StandBy) // it may have arrived in this frame
        m_targetAnimSpeed = MovementSpeed();
    // Kept to measure the ground really covered; the velocity alone would not show that something
    // held it.
    const Vector3 before = Position();
    ApplyVelocityAndGravity();
    WaitWhereNoWayLeadsOn(Distance(Position().XZ(), before.XZ()));
}

/// Nobody gallops against a wall.
void SupportCompanionBehaviour::WaitWhereNoWayLeadsOn(float step)
{
    constexpr float Headway = 0.4f;  // of its steps; less is none
    constexpr float Patience = 0.4f; // seconds
    // At 10 metres per second and a frame of 0.02 s a full step is 0.2 metres, so less than 0.08
    // counts as held. Only a run to an ordered place is watched, not an attack or the run behind
    // the player.
    const bool isHeld = m_forcedTargetPosition && !HasAttackTarget() && State() == CompanionState::Running &&
                        step < Headway * MovementSpeed() * Time::Delta();
    // One frame with enough headway starts the count again, so only an unbroken hold of more than
    // 0.4 s makes it wait.
    m_timeHeld = isHeld ? m_timeHeld + Time::Delta() : 0.0f;
    if (m_timeHeld > Patience)
        EnterIdleState();
}

/// Looks ahead now and then, and keeps to the way round until the next look.
void SupportCompanionBehaviour::UpdateLocalAvoidance()
{
    constexpr float Interval = 0.15f; // seconds
    // Behind the player it runs straight at its goal.
    const bool mayAvoid = !GameContext::Instance()->WorldManager->m_levelDefinition->m_disableCompanionLocalAvoidance &&
                          Position().z >= PlayerPosition().z && State() != CompanionState::EndOfLevelMoving &&
                          !IsInCutscene();
    if (!mayAvoid)
        m_wayRound.reset();
    else if (Time::Level() - m_lastLocalAvoidancePassTime >= Interval)
    {
        // Dropped before the new look, so that a clear view ends the detour. The clock restarts
        // only on a sighting: after one, the answer stands for 0.15 s, even if no way was found;
        // with nothing in sight it looks again at the next update.
        m_wayRound.reset();
        if (SeesObstacle())
        {
            m_lastLocalAvoidancePassTime = Time::Level();
            m_wayRound = FindWayRound();
        }
    }
    // With no way round it heads straight for the goal. Normalising keeps the speed the same on a
    // detour, whose direction is longer than 1.
    const Vector3 direction = m_wayRound.value_or(m_targetPos - Position()).Normalised();
    m_currentXVel = direction.x * MovementSpeed();
    m_currentZVel = direction.z * MovementSpeed();
}

bool SupportCompanionBehaviour::SeesObstacle() const
{
    constexpr float Sight = 6.0f; // metres
    const Vector3 ahead = Transform().Forward();
    // The ray starts a metre up and half a metre ahead, so it reaches 6.5 metres from where the
    // companion stands. Only the one hit that comes back is judged.
    const auto hit = Physics::CastRay(Position() + Vector3::Up() + ahead * 0.5f, ahead, Sight, GetCollisionLayers());
    return hit && IsObstacle(*hit->Object());
}

std::optional<Vector3> SupportCompanionBehaviour::FindWayRound() const
{
    constexpr int Lanes = 3; // on each side, a metre apart
    constexpr float Sight = 15.0f;
    const Vector3 ahead = Transform().Forward();
    const Vector3 right = Transform().Right();
    // Sweeps a box along the lane. Whatever the collision layers let it hit blocks the lane, even
    // things that IsObstacle would let pass.
    const auto isFree = [&](const Vector3& lane, float halfLength) {
        return !Physics::CastBox(lane + ahead, Vector3(0.3f, 0.3f, halfLength), ahead, Transform().Rotation(), Sight,
                                 GetCollisionLayers());
    };
    // Nearer lanes come first, and left before right: if one metre left is blocked and one metre
    // right is free, it goes right without trying two metres left. The result is a diagonal
    // direction, not the position of the lane.
    for (int lane = 1; lane <= Lanes; ++lane)
    {
        const Vector3 aside = right * static_cast<float>(lane);
        if (isFree(Position() - aside, 1.3f))
            return ahead - right;
        if (isFree(Position() + aside, 0.3f))
            return ahead + right;
    }
    // All six lanes are blocked; UpdateLocalAvoidance then keeps to the direct line.
    return std::nullopt;
}

// Attacks

float SupportCompanionBehaviour::AttackRadius() const
{
    const ZombieBehaviour* zombie = ZombieAttackTarget();
    // Grows with the height of the zombie: a radius of 2 metres becomes 3 at a scale of 1.5. A
    // prop leaves it unchanged.
    return CompanionBehaviour::AttackRadius() * (zombie ? zombie->ScaleFactor().y : 1.0f);
}

bool SupportCompanionBehaviour::CanPickNextTarget()
{
    // KillZombie raises the counter, so one kill uses up the order.
    return HasAttackTarget() && m_attacksCounter < MaxAttacks;
}

CompanionBehaviour::Targets SupportCompanionBehaviour::SelectPossibleTargets()
{
    return {AttackTargetObject()};
}

void SupportCompanionBehaviour::UpdateMoveToAttackTarget()
{
    if (!HasAttackTarget() || !IsAttackTargetAlive())
        return EnterIdleState();
    // Must come first: it copies the target's current position into m_targetPos, which the check
    // below measures against.
    UpdateVelocity();
    if (!CheckIfMustAttack(m_targetPos))
        UpdateRotation();
}

void SupportCompanionBehaviour::OnStartAttackAnim(int attackIndex)
{
    CompanionBehaviour::OnStartAttackAnim(attackIndex);
    // The zombie is made to look along the line from the companion to itself, so it turns its back
    // to the companion. Passing its own up vector keeps its tilt.
    if (ZombieBehaviour* zombie = ZombieAttackTarget())
        zombie->SetRotation(engine::Quaternion::LookRotation(zombie->Transform().Position() - Position(),
                                                             zombie->Rotation() * Vector3::Up()));
}

void SupportCompanionBehaviour::KillZombie(ZombieBehaviour* zombie, int animIndex)
{
    CompanionBehaviour::KillZombie(zombie, animIndex);
    ++m_attacksCounter;
}
