#pragma once

#include "engine/objects/Component.h"
#include "utils/maths/SpringValue.h"
#include "utils/timing/Timers.h"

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
    engine::SceneObject* CurrentLookAtNode() const { return m_weaponLookatNode.get(); }
    engine::SceneObject* LastTarget() const { return m_foundTarget.get(); } // of this frame
    bool LookAtDisabled() const { return m_lookAtDisabled; }
    void SetLookAtDisabled(bool disabled) { m_lookAtDisabled = disabled; }
    /// Holds the weapon at rest while nothing is aimed at.
    void SetAimRestricted(bool restricted) { m_restrictAiming = restricted; }

protected:
    void OnCreate() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

private:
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
