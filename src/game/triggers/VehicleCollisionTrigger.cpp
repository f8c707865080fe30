/*
 * Raises the event on a hit, then pushes the rigid body, if there is one, and plays a scraping
 * sound.
 */
#include "game/triggers/VehicleCollisionTrigger.h"

#include "engine/physics/Rigidbody.h"
#include "engine/types/TypeBuilder.h"
#include "presentation/sound/Audio.h"

using engine::Vector3;

void VehicleCollisionTrigger::Describe(engine::TypeBuilder<VehicleCollisionTrigger>& type)
{
    type.Field("m_rigidBody", &VehicleCollisionTrigger::m_rigidBody)
        .Field("m_pushPower", &VehicleCollisionTrigger::m_pushPower)
        .Field("m_verticalPower", &VehicleCollisionTrigger::m_verticalPower);
}

void VehicleCollisionTrigger::OnHitByVehicle(const engine::SceneObject& bumper)
{
    Trigger();
    if (!m_rigidBody)
        return;
    Vector3 away = Transform().Position() - bumper.Transform().Position();
    // Height is dropped before normalising, so that a high or low bumper takes nothing from the
    // push along the ground; the lift comes from m_verticalPower alone.
    away.y = 0.0f;
    m_rigidBody->AddImpulse(away.Normalised() * m_pushPower + Vector3::Up() * m_verticalPower);
    Audio::PlaySoundEvent(Audio::APCMetalScrape, GetObject());
}
