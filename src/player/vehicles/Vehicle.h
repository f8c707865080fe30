#pragma once

#include "base/Enum.h"
#include "engine/objects/Component.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine
{
class Animator;
}
class VehicleEnterCheckerBase;
class VehicleMovementBase;
class VehicleStopChecker;
class VehicleZombieCollider;

/// Takes the player along for a stretch of the road, at a gun that is mounted on it. It drives by itself.
class Vehicle : public engine::Component
{
    ENGINE_TYPE(Vehicle, engine::Component)

public:
    enum class VEHICLE_STATE : int32_t
    {
        IDLE,
        MOVING_TO, // the player gets in
        ACTIVE,
        STOPPED,
    };
    ENUM_NAMES_IN_CLASS(VEHICLE_STATE, IDLE, MOVING_TO, ACTIVE, STOPPED)

    VEHICLE_STATE CurrentState() const { return m_currentState; }
    void SetState(VEHICLE_STATE state);
    /// Shows it as it stands by the road.
    void SetVehicleIdle() { SetStaticObjectsState(true); }
    /// Lets the player's hands and the gun know that they ride.
    void SetAnimationToDriving() { SetDriving(m_characterAnimatorDrivingBlend); }

    float AimAngle() const { return m_aimAngle; } // degrees
    VehicleMovementBase* VehicleMovement() const { return m_vehicleMovement.get(); }
    VehicleEnterCheckerBase* CollisionEnter() const { return m_collisonEnter.get(); }
    VehicleStopChecker* StopChecker() const { return m_stopChecker.get(); }
    VehicleZombieCollider* VehicleHealthCollider() const { return m_vehicleZombieCollider.get(); }

protected:
    void OnCreate() override { SetState(VEHICLE_STATE::IDLE); }
    void OnStart() override;

private:
    void SetVehicleApproached();
    void SetIgnoreCollisions();
    void SetupPlayerOnVehicle();
    void SetupPlayerLeavingVehicle();
    void SetStaticObjectsState(bool active) const;
    void SetDriving(float blend) const;

    std::vector<engine::Ref<engine::SceneObject>> m_staticOnlyObjects;  // shown while it stands by the road
    std::vector<engine::Ref<engine::SceneObject>> m_dynamicOnlyObjects; // shown afterwards
    std::string m_weaponToEquip = "MountedGun02";
    float m_characterAnimatorDrivingBlend = 1.0f;
    float m_aimAngle = 200.0f; // degrees, from side to side
    bool m_cleanupWhenFinished = true;
    engine::Ref<VehicleMovementBase> m_vehicleMovement;
    engine::Ref<VehicleEnterCheckerBase> m_collisonEnter;
    engine::Ref<VehicleStopChecker> m_stopChecker;
    engine::Ref<VehicleZombieCollider> m_vehicleZombieCollider;

    VEHICLE_STATE m_currentState = VEHICLE_STATE::IDLE;
    engine::Ref<engine::Animator> m_weaponAnimator; // of the gun
    bool m_collisionIgnoreSet = false;
};
