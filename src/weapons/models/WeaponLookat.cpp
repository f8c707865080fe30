/*
 * Turns a node on the weapon's model towards a target and starts or stops the player's aiming.
 * OnUpdate writes the wanted direction to m_targetLookat, from the weapon's targets or else
 * straight ahead; OnLateUpdate lets a spring follow it and turns the node. One timer holds the aim
 * for a while after the last target, another bars targets after a pick-up or a stumble. During a
 * swap OnUpdate rests, and OnLateUpdate leaves a flag by which the next full update brings the
 * animation into line.
 */
#include "weapons/models/WeaponLookat.h"

#include "engine/maths/Quaternion.h"
#include "engine/picture/Camera.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/RunState.h"
#include "game/props/DestructibleProp.h"
#include "game/world/Tags.h"
#include "player/attacking/FreeAimingModeNoSnapping.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerAnimation.h"
#include "player/running/PlayerMovement.h"
#include "weapons/WeaponBehaviour.h"
#include "zombies/ZombieBehaviour.h"

#include <algorithm>
#include <numbers>

using engine::SceneObject;
using engine::Vector3;

namespace
{

bool CanAimAt(const SceneObject& target)
{
    const ZombieBehaviour* zombie = target.GetComponent<ZombieBehaviour>();
    if (!zombie)
        return true;
    // A zombie that lies down is out unless the stand-up override is Thawing; even then
    // CanInteractWith has the last word.
    const bool lies = zombie->State() == ZombieState::LYING_DOWN &&
                      Utils::GetZombieStandUpOverride() != ZombieAnimationOverrides::Thawing;
    return !lies && zombie->CanInteractWith();
}

SceneObject& AimPoint(SceneObject& target)
{
    const ZombieBehaviour* zombie = target.GetComponent<ZombieBehaviour>();
    const DestructibleProp* prop = target.GetComponent<DestructibleProp>();
    // Anything without a chest or target spot is aimed at by its own position, so there is a point
    // for every target.
    SceneObject* spot = zombie ? zombie->Chest() : prop ? prop->TargetSpot() : nullptr;
    return spot ? *spot : target;
}

} // namespace

void WeaponLookat::Describe(engine::TypeBuilder<WeaponLookat>& type)
{
    type.Field("m_playerModels", &WeaponLookat::m_playerModels)
        .Field("m_playerAttack", &WeaponLookat::m_playerAttack)
        .Field("m_playerMove", &WeaponLookat::m_playerMove)
        .Field("m_lookAtSpring", &WeaponLookat::m_lookAtSpring)
        .Field("m_defaultY", &WeaponLookat::m_defaultY)
        .Field("m_noTargetLookatY", &WeaponLookat::m_noTargetLookatY)
        .Field("m_minYMovement", &WeaponLookat::m_minYMovement)
        .Field("m_maxYMovement", &WeaponLookat::m_maxYMovement)
        .Field("m_maxHorizotnalMovementDegrees", &WeaponLookat::m_maxHorizotnalMovementDegrees)
        .Field("m_noTargetLookatDelay", &WeaponLookat::m_noTargetLookatDelay)
        .Field("m_equipLookatDelay", &WeaponLookat::m_equipLookatDelay)
        .Field("m_stumbleAimingDelay", &WeaponLookat::m_stumbleAimingDelay)
        .Field("m_pickUpAimingDelay", &WeaponLookat::m_pickUpAimingDelay);
}

void WeaponLookat::OnCreate()
{
    if (m_playerAttack)
        m_playerAttack->OnWeaponEquipEvent.Add(this, &WeaponLookat::OnWeaponEquip);
    if (m_playerMove)
        m_playerMove->OnPlayerStumble.Add(this, &WeaponLookat::OnPlayerStumble);
}

void WeaponLookat::OnWeaponEquip(WeaponBehaviour* weapon, SceneObject* model)
{
    // Stored even when null: both updates check it and stand still until a weapon comes.
    m_weapon = weapon;
    if (!weapon)
        return;
    m_weaponLookatNode = model ? model->FindBelowByTag(Constants::TagWeaponLookatNode) : nullptr;
    m_aiming = false;
    // During a swap neither the delay nor the pose is touched, as GoOnAfterSwap settles the
    // animation later.
    if (!m_previousilySwapping)
    {
        m_preventAimTimer = m_pickUpAimingDelay;
        GameContext::Instance()->PlayerAnimation->SetCurrentAim(0.0f);
    }
    m_noTargetTimer = m_equipLookatDelay;
}

void WeaponLookat::OnPlayerStumble(float, ZombieBehaviour*, int)
{
    // Shares the timer with the pick-up delay and overwrites what is left of it.
    m_preventAimTimer = m_stumbleAimingDelay;
}

bool WeaponLookat::IsSwapping() const
{
    return m_playerAttack->IsSwapping() || m_playerAttack->IsWeaponBeingPutAway();
}

// Where it should point

void WeaponLookat::OnUpdate()
{
    if (!m_weapon || !m_weaponLookatNode || IsSwapping())
        return;
    const Vector3 ahead = m_playerModels->Transform().Forward();
    // The level part starts from straight ahead in each update, while the height carries over
    // until FindTarget or UpdateAiming changes it.
    m_targetLookat = Vector3(ahead.x, m_targetLookat.y, ahead.z);
    Utils::UpdateTimer(m_noTargetTimer, engine::Time::Delta());
    Utils::UpdateTimer(m_preventAimTimer, engine::Time::Delta());
    m_foundTarget = FindTarget();
    GoOnAfterSwap();
    // StartAiming is asked again in later updates until it agrees, because the target is noted
    // only then. Once aiming, a change of target needs no new start, as FindTarget has already set
    // the direction.
    if (m_foundTarget && m_foundTarget != m_lastTarget && !m_aiming && m_playerAttack->StartAiming())
    {
        m_aiming = true;
        m_lastTarget = m_foundTarget;
    }
    UpdateAiming();
}

SceneObject* WeaponLookat::FindTarget()
{
    // These cases do not renew m_noTargetTimer, so if they last, it runs out and the aim ends.
    if (m_weapon->Reloading() || m_playerAttack->AmmoCount() == 0 || Utils::IsTimerRunning(m_preventAimTimer) ||
        m_playerMove->IsJumping())
        return nullptr;
    const WeaponTargets& targets = m_weapon->CurrentTargets();
    // The first usable entry wins, so the order of the weapon's list decides between targets.
    const auto found = std::ranges::find_if(targets, [](const auto& target) { return target && CanAimAt(*target); });
    if (found == targets.end())
        return nullptr;
    m_noTargetTimer = m_noTargetLookatDelay;
    LookAt(**found);
    return found->get();
}

void WeaponLookat::LookAt(SceneObject& target)
{
    const Vector3 point = AimPoint(target).Transform().Position();
    Vector3 direction = point - m_weaponLookatNode->Transform().Position();
    // The height of the aim point does not count here. A target 3 ahead and 4 higher gives (0, 4,
    // 3), and so a y of 0.8 once normalised.
    direction.y = target.Transform().Position().y - m_playerModels->Transform().Position().y; // from feet to feet
    direction = direction.Normalised();
    if (!m_weapon->Definition().IsMounted())
    {
        direction = LimitSideways(direction);
        // The limits apply to y as part of a unit vector, not to degrees: 0.5 stands for a rise of
        // 30.
        direction.y = direction.y < MinYMovement() ? MinYMovement() : std::min(direction.y, MaxYMovement());
    }
    m_targetLookat = direction;
}

Vector3 WeaponLookat::AimAtClosestPointOnPlane(const SceneObject& target) const
{
    const Vector3 up = engine::Camera::Main()->Transform().Up();
    const Vector3 way = target.Transform().Position() - m_weaponLookatNode->Transform().Position();
    // Takes out the part along the camera's up: with up at (0, 1, 0), (2, 3, 4) becomes (2, 0, 4).
    return way - up * Dot(way, up);
}

float WeaponLookat::MaxHorizontalMovementDegrees() const
{
    return Either(m_maxHorizontalMovementDegreesOverride, m_maxHorizotnalMovementDegrees);
}

Vector3 WeaponLookat::LimitSideways(const Vector3& direction) const
{
    const FreeAimingModeNoSnapping* freeAim = m_playerAttack->FreeAim();
    if (freeAim && freeAim->IsActive())
        return direction;
    const Vector3 level(direction.x, 0.0f, direction.z);
    // Measured from the world's forward, not from where the player faces. With a limit of 30, a
    // target 50 degrees aside is 20 beyond and is turned back by that much.
    const float beyond = engine::Angle(level, Vector3::Forward()) - MaxHorizontalMovementDegrees();
    // A limit of -1 means none. It needs its own test, since subtracting it would make even an
    // angle of 0 count as 1 beyond.
    if (MaxHorizontalMovementDegrees() == -1.0f || beyond <= 0.0f)
        return direction;
    const Vector3 limited =
        engine::RotateTowards(level, Vector3::Forward(), beyond * std::numbers::pi_v<float> / 180.0f, 0.0f);
    return {limited.x, direction.y, limited.z};
}

// Whether the player aims

void WeaponLookat::GoOnAfterSwap()
{
    if (!m_previousilySwapping)
        return;
    m_previousilySwapping = false;
    PlayerAnimation& animation = *GameContext::Instance()->PlayerAnimation;
    if (m_foundTarget)
        animation.OnStartAiming();
    else
        animation.OnStopAiming();
}

void WeaponLookat::UpdateAiming()
{
    // A restriction holds the height only while no aim is under way; one already begun goes on
    // until a branch below ends it.
    if (!m_aiming && m_restrictAiming)
        m_targetLookat.y = m_defaultY;
    else if (m_weapon->Reloading())
    {
        GameContext::Instance()->PlayerAnimation->OnStopAiming();
        m_targetLookat.y = m_defaultY;
        StopAiming();
    }
    else if (!Utils::IsTimerRunning(m_noTargetTimer) || Utils::IsTimerRunning(m_preventAimTimer))
    {
        if (!m_weapon->Definition().IsMounted())
            m_targetLookat.y = m_noTargetLookatY;
        // Unlike a reload, which ends the aim at once, this waits for StopAiming to agree and asks
        // again with the next update.
        if (m_aiming && m_playerAttack->StopAiming())
            StopAiming();
    }
}

void WeaponLookat::StopAiming()
{
    m_aiming = false;
    // Forgotten so that the same target counts as new and can start the aim again.
    m_lastTarget = nullptr;
}

// Where it does point

void WeaponLookat::OnLateUpdate()
{
    if (!m_weapon || !m_weaponLookatNode || m_lookAtDisabled ||
        (m_weapon->Definition().IsMounted() && Utils::IsTimerRunning(m_preventAimTimer)))
        return;
    engine::Transform& node = m_weaponLookatNode->Transform();
    SpringValue& spring = LookAtSpring();
    if (IsSwapping())
    {
        // Holds the spring at the node's own direction during the swap, so that it sets out from
        // there afterwards and not from where the last weapon pointed.
        spring.Reset();
        spring.SetCurrentValue(node.Forward());
        m_previousilySwapping = true;
        return;
    }
    spring.MoveTowards(m_targetLookat);
    node.SetRotation(engine::Quaternion::LookRotation(spring.CurrentValue()));
}
