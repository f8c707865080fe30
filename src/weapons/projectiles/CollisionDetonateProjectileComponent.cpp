/*
 * Detonates a projectile along two paths that meet in ProcessCollision: the contacts that physics
 * reports, and a ray cast in a physics step from the last position to a little beyond the present
 * one. ProcessCollision applies the layer mask and the target rule for both. m_lastUpdatePosition
 * links one step to the next; reset and launch empty it, or a reused projectile would look back to
 * where its former flight ended.
 */
#include "weapons/projectiles/CollisionDetonateProjectileComponent.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Physics.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/props/DestructibleProp.h"
#include "player/running/PlayerMovement.h"
#include "utils/scene/SceneExtensions.h"
#include "weapons/projectiles/ProjectileBehaviour.h"
#include "zombies/ZombieBehaviour.h"

#include <array>
#include <utility>

using engine::SceneObject;
using engine::Vector3;

void CollisionDetonateProjectileComponent::Describe(engine::TypeBuilder<CollisionDetonateProjectileComponent>& type)
{
    type.Field("m_detonateLayers", &CollisionDetonateProjectileComponent::m_detonateLayers)
        .Field("m_ignoreOwnTag", &CollisionDetonateProjectileComponent::m_ignoreOwnTag)
        .Field("m_collisonType", &CollisionDetonateProjectileComponent::m_collisonType)
        .Field("m_targetOnly", &CollisionDetonateProjectileComponent::m_targetOnly);
}

void CollisionDetonateProjectileComponent::OnContact(const engine::Contact& contact)
{
    if (m_collisonType != CollisonType::Trigger)
        ProcessCollision(*contact.OtherObject());
}

void CollisionDetonateProjectileComponent::OnPhysicsStep()
{
    if (m_collisonType == CollisonType::Trigger)
        return;
    constexpr float Ahead = 1.0f; // metres
    constexpr float Abyss = 8.0f; // metres below the player; beside a bridge nothing would ever stop it
    const Vector3 here = Transform().Position();
    // With the player at a height of 10, what sinks below 2 is taken away without detonating.
    if (here.y < GameContext::Instance()->PlayerMovement->Transform().Position().y - Abyss)
        return m_projectile->DestroyProjectile();
    // Stored before the early return, so the first step after a launch just records where the ray
    // of the second one starts.
    const std::optional<Vector3> before = std::exchange(m_lastUpdatePosition, here);
    if (!before)
        return;
    // A step of 2 metres gives a ray of 3: the way flown and one metre ahead.
    const Vector3 way = here - *before;
    std::array<engine::PhysicsHit, 5> hits;
    // Only these, or what surrounds a crowd would leave no room for its bodies.
    const int count = engine::Physics::CastRay(hits, *before, way, way.Length() + Ahead, m_detonateLayers);
    for (int i = 0; i < count; ++i)
    {
        const engine::Collider* collider = hits[static_cast<size_t>(i)].collider.get();
        if (!collider || collider->IsTrigger())
            continue;
        SceneObject& object = *collider->GetObject();
        // With the flag off, things that share this object's tag are passed over here; contacts
        // skip this test.
        if (m_ignoreOwnTag || !object.HasTag(GetObject()->Tag()))
            ProcessCollision(object);
    }
}

void CollisionDetonateProjectileComponent::ProcessCollision(SceneObject& object)
{
    constexpr float Near = 1.0f; // metres
    if (!ExtensionMethods::ContainsLayer(m_detonateLayers, object.Layer()))
        return;
    // What was hit becomes the target if it can take damage. Otherwise the present target stays if
    // it is within a metre, so a shot into the ground 0.6 metres from a zombie still counts for
    // that zombie.
    SceneObject* target = nullptr;
    SceneObject* current = m_projectile->Target();
    if (object.GetComponent<ZombieBehaviour>() || object.GetComponent<DestructibleProp>())
        target = &object;
    else if (current && (current->Transform().Position() - Transform().Position()).Length() < Near)
        target = current;
    if (m_targetOnly && !target)
        return;
    // Replaced before Detonate, which then runs with the new target, even when that is null.
    m_projectile->OverrideTarget(target);
    m_projectile->Detonate();
}
