#pragma once

#include "engine/objects/Component.h"
#include "utils/timing/Timers.h"

namespace engine
{
class Rigidbody;
}
class Vehicle;

/// The volume in which a vehicle waits for the player.
class VehicleEnterCheckerBase : public engine::Component
{
    ENGINE_TYPE(VehicleEnterCheckerBase, engine::Component)

protected:
    void OnTriggerEnter(engine::Collider& other) override;
    /// The player has come, and the vehicle stands there unused.
    virtual void OnVehicleEnterTriggered() {}

    // On the way to the gun
    static void DisablePlayer();
    static void Holster();
    void Mount();
    void LetVehicleFall() const;

    engine::Ref<Vehicle> m_vehiclebase;
    engine::Ref<engine::SceneObject> m_targetNode;   // beside the seat
    engine::Ref<engine::Rigidbody> m_vehiclePhysics; // may be missing
};

/// The player walks up to the seat and climbs in.
class VehicleEnterChecker final : public VehicleEnterCheckerBase
{
    ENGINE_TYPE_PLAIN(VehicleEnterChecker, VehicleEnterCheckerBase)

protected:
    void OnVehicleEnterTriggered() override { StartRoutine(Enter()); }

private:
    engine::Routine Enter();
    engine::Routine WalkToSeat();
    engine::Routine ClimbIn();
};

/// The player rides from the start of the run.
class VehicleEnterCheckerInstant final : public VehicleEnterCheckerBase
{
    ENGINE_TYPE_PLAIN(VehicleEnterCheckerInstant, VehicleEnterCheckerBase)

protected:
    void OnLateUpdate() override;
};

/// The player is on it as soon as they come near, or a moment later.
class VehicleEnterCheckerInstantDivided final : public VehicleEnterCheckerBase
{
    ENGINE_TYPE(VehicleEnterCheckerInstantDivided, VehicleEnterCheckerBase)

protected:
    void OnVehicleEnterTriggered() override;
    void OnLateUpdate() override;

private:
    bool m_startInVehicle = false;
    bool m_waitingToGetInVehicle = false;
    float m_waitDelay = Utils::NoTimerRunning; // seconds
};
