#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class Animator;
class Rigidbody;
} // namespace engine
class Vehicle;

/// Drives a vehicle, with the player on its seat.
class VehicleMovementBase : public engine::Component
{
    ENGINE_TYPE(VehicleMovementBase, engine::Component)

public:
    virtual void ActivateMovement() = 0;
    virtual void ExitVehicle() = 0;
    virtual void StartAudio() {}
    virtual void StopAudio() {}

    engine::SceneObject* Seat() const { return m_seat.get(); }

protected:
    /// Until the ride is over, the player is where the seat is.
    void UpdatePlayersPosition() const;

    engine::Ref<engine::SceneObject> m_seat;
    bool m_ridden = false;  // the ride is over
    bool m_enabled = false; // it moves
};

/// By physics: straight ahead, over whatever lies there.
class VehicleMovement final : public VehicleMovementBase
{
    ENGINE_TYPE(VehicleMovement, VehicleMovementBase)

public:
    void ActivateMovement() override;
    void ExitVehicle() override;
    void StartAudio() override;
    void StopAudio() override;

    float ZSpeed() const { return m_zSpeed; }
    engine::SceneObject* ExitVehicleButton() const { return m_exitVehicleButton.get(); }
    engine::Rigidbody* RigidBody() const { return rb.get(); }

protected:
    void OnCreate() override;
    void OnPhysicsStep() override;
    void OnLateUpdate() override;

private:
    void KeepUpright();
    float BackToLane() const;

    float m_zSpeed = 20.0f;                               // metres per second
    float m_currentHorizontalSpeed = 5.0f;                // to the right
    engine::Ref<engine::SceneObject> m_exitVehicleButton; // may be missing
    engine::Ref<engine::Rigidbody> rb;
    float m_lane = 0.0f; // where it would be if nothing had pushed it
};

/// By a clip, which begins with the trigger "Go".
class VehicleMovementAnimated final : public VehicleMovementBase
{
    ENGINE_TYPE(VehicleMovementAnimated, VehicleMovementBase)

public:
    void ActivateMovement() override;
    void ExitVehicle() override;
    void StartAudio() override;
    void StopAudio() override;

protected:
    void OnLateUpdate() override;

private:
    void StandWhereRideEnded();

    engine::Ref<engine::Animator> m_animator;
    engine::Ref<Vehicle> m_vehicle;
    engine::Ref<engine::SceneObject> m_body; // aiming goes by it
};
