/*
 * Sorts what enters the bumper's volume and hands it on. An object with a VehicleCollisionTrigger
 * is told of the hit in whatever state the vehicle is, while zombies and barrels count only during
 * the drive. One object can take both paths, as the first does not end the method.
 */
#include "player/vehicles/VehicleZombieCollider.h"

#include "engine/physics/Collider.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/props/DestructibleProp.h"
#include "game/triggers/VehicleCollisionTrigger.h"
#include "game/world/Tags.h"
#include "player/vehicles/Vehicle.h"
#include "utils/random/RNGUtils.h"
#include "zombies/ZombieDamage.h"

void VehicleZombieCollider::Describe(engine::TypeBuilder<VehicleZombieCollider>& type)
{
    type.Field("m_vehicle", &VehicleZombieCollider::m_vehicle)
        .Field("m_knockbackAmount", &VehicleZombieCollider::m_knockbackAmount)
        .Field("m_knockbackVariation", &VehicleZombieCollider::m_knockbackVariation);
}

void VehicleZombieCollider::OnTriggerEnter(engine::Collider& other)
{
    engine::SceneObject& object = *other.GetObject();
    if (auto* struck = object.GetComponent<VehicleCollisionTrigger>())
    {
        struck->OnHitByVehicle(*GetObject());
        KeepFromWheels(other);
    }
    if (!IsDriving())
        return;
    // A zombie's own trigger volumes are passed over, so that only its solid colliders get it run
    // over.
    if (!other.IsTrigger() && object.HasTag(Constants::TagZombie))
        RunOver(object);
    else if (object.Name() == "Barrel")
        Burst(object);
}

/// What was thrown out of the way would lift the vehicle off the road where it comes down.
void VehicleZombieCollider::KeepFromWheels(engine::Collider& thrown) const
{
    if (!m_vehicle)
        return;
    // Triggers push nothing, so only the vehicle's solid colliders need to ignore the thrown one.
    for (auto* own : m_vehicle->GetObject()->GetComponentsInChildren<engine::Collider>())
        if (!own->IsTrigger())
            own->IgnoreContacts(thrown);
}

bool VehicleZombieCollider::IsDriving() const
{
    return !m_vehicle || m_vehicle->CurrentState() == Vehicle::VEHICLE_STATE::ACTIVE;
}

void VehicleZombieCollider::RunOver(engine::SceneObject& zombie) const
{
    // An amount of 10 with a variation of 2 gives something from 8 to 12, drawn separately for
    // each axis.
    const auto vary = [](float amount, float variation) { return amount + RNGUtils::Range(-variation, variation); };
    const float x = vary(m_knockbackAmount.x, m_knockbackVariation.x);
    const float y = vary(m_knockbackAmount.y, m_knockbackVariation.y);
    const float z = vary(m_knockbackAmount.z, m_knockbackVariation.z);
    GameContext::Instance()->ZombieDamage->RunOverZombie(zombie, {x, y, z});
}

void VehicleZombieCollider::Burst(engine::SceneObject& barrel) const
{
    // The damage equals the health that is left, so one blow uses it up. The prop may sit on a
    // parent of the part that was hit.
    if (auto* prop = barrel.GetComponentInParents<DestructibleProp>())
        GameContext::Instance()->WorldManager->DamageProp(*prop->GetObject(), prop->Health(), false, nullptr, nullptr);
}
