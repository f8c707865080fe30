#pragma once

#include "game/triggers/EventTrigger.h"

namespace engine
{
class Rigidbody;
}

/// Makes something happen when a vehicle drives into it, whatever its chance, and is pushed out of the way.
class VehicleCollisionTrigger : public EventTrigger
{
    ENGINE_TYPE(VehicleCollisionTrigger, EventTrigger)

public:
    void OnHitByVehicle(const engine::SceneObject& bumper);

private:
    engine::Ref<engine::Rigidbody> m_rigidBody; // none: it stays where it is
    float m_pushPower = 0.0f;                   // impulse away from the bumper
    float m_verticalPower = 0.0f;               // and upwards
};
