#pragma once

#include "engine/objects/Component.h"
#include "utils/maths/SpringValue.h"
#include "utils/timing/Timers.h"

#include <optional>

class PlayerAttack;
class PlayerMovement;
class WeaponBehaviour;
class ZombieBehaviour;

/// Points the weapon in hand at what it would hit, on a spring and within limits, and has the player aim down the
/// sights meanwhile. It turns the node of the weapon's model that is tagged "WeaponLookatNode".
///
/// Heights here are those of directions of length 1: 0 is level.
class WeaponLookat : public engine::Component
{
    ENGINE_TYPE(WeaponLookat, engine::Component)

public:
    static constexpr float NoOverride = -1.0f;

    engine::SceneObject* CurrentLookAtNode() const { return m_weaponLookatNode.get(); }
    engine::SceneObject* LastTarget() const { return m_foundTarget.get(); } // of this frame
    bool LookAtDisabled() const { return m_lookAtDisabled; }
    void SetLookAtDisabled(bool disabled) { m_lookAtDisabled = disabled; }
    /// Holds the weapon at rest while nothing is aimed at.
    void SetAimRestricted(bool restricted) { m_restrictAiming = restricted; }

    // The rig's own, unless the weapon in hand has set others

    SpringValue& LookAtSpring() { return m_lookAtSpringOverride ? *m_lookAtSpringOverride : m_lookAtSpring; }
    void SetLookAtSpring(std::optional<SpringValue> spring) { m_lookAtSpringOverride = spring; }
    float MinYMovement() const { return Either(m_minYMovementOverride, m_minYMovement); }
    void SetMinYMovement(float height) { m_minYMovementOverride = height; }
    float MaxYMovement() const { return Either(m_maxYMovementOverride, m_maxYMovement); }
    void SetMaxYMovement(float height) { m_maxYMovementOverride = height; }
    float MaxHorizontalMovementDegrees() const;
    void SetMaxHorizontalMovementDegrees(float degrees) { m_maxHorizontalMovementDegreesOverride = degrees; }

    /// The way from the node to the target, less what it lies above or below the line of sight.
    engine::Vector3 AimAtClosestPointOnPlane(const engine::SceneObject& target) const;

protected:
    void OnCreate() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    static float Either(float override, float own) { return override != NoOverride ? override : own; }

    void OnWeaponEquip(WeaponBehaviour* weapon, engine::SceneObject* model);
    void OnPlayerStumble(float side, ZombieBehaviour* zombie, int force);
    bool IsSwapping() const;
    /// Also turns the wanted direction there.
    engine::SceneObject* FindTarget();
    void LookAt(engine::SceneObject& target);
    engine::Vector3 LimitSideways(const engine::Vector3& direction) const;
    void GoOnAfterSwap();
    void UpdateAiming();
    void StopAiming();

    // Wired by the rig
    engine::Ref<engine::SceneObject> m_playerModels; // ahead is where it points
    engine::Ref<PlayerAttack> m_playerAttack;
    engine::Ref<PlayerMovement> m_playerMove;

    SpringValue m_lookAtSpring;
    float m_defaultY = 0.0f;           // while reloading
    float m_noTargetLookatY = -0.085f; // lowered, when nothing was there for a while
    float m_minYMovement = -0.1f;
    float m_maxYMovement = 0.0f;
    float m_maxHorizotnalMovementDegrees = -1.0f; // from straight ahead; −1: any
    float m_noTargetLookatDelay = 1.0f;           // seconds that the aim stays after the last target
    float m_equipLookatDelay = 2.0f;              // seconds before a new weapon is lowered
    float m_stumbleAimingDelay = 0.5f;            // seconds without aim
    float m_pickUpAimingDelay = 0.5f;

    std::optional<SpringValue> m_lookAtSpringOverride;
    float m_minYMovementOverride = NoOverride;
    float m_maxYMovementOverride = NoOverride;
    float m_maxHorizontalMovementDegreesOverride = NoOverride;

    engine::Ref<WeaponBehaviour> m_weapon;
    engine::Ref<engine::SceneObject> m_weaponLookatNode;
    engine::Ref<engine::SceneObject> m_foundTarget;
    engine::Ref<engine::SceneObject> m_lastTarget; // for which aiming began
    engine::Vector3 m_targetLookat = engine::Vector3::Forward();
    float m_noTargetTimer = Utils::NoTimerRunning;
    float m_preventAimTimer = Utils::NoTimerRunning;
    bool m_aiming = false;
    bool m_restrictAiming = false;
    bool m_lookAtDisabled = false;
    bool m_previousilySwapping = false;
};
