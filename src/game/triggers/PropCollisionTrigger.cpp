/*
 * Sorts contacts into full hits and grazes and reports them to the event hub. Engine contacts and
 * capsule contacts both end in the HandleCollision that takes a type, where an impact material can
 * hold the report back.
 */
#include "game/triggers/PropCollisionTrigger.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "game/StaticGameEventHub.h"
#include "game/props/ImpactMaterial.h"

using engine::SceneObject;
using engine::Vector3;

PropCollisionType PropCollisionTrigger::GetCollisionType(const Vector3& normal, const Vector3& direction)
{
    // The normal is turned round so that meeting a face head-on gives 0 degrees and sliding along
    // it gives 90. Exactly 60 is a graze already.
    const float angle = engine::Angle(-normal.Normalised(), direction.Normalised());
    return angle >= MinHitAngle ? PropCollisionType::Graze : PropCollisionType::Full;
}

PropCollisionType PropCollisionTrigger::GetCollisionType(const engine::Contact& contact)
{
    // The first point speaks for the whole contact, so there has to be one.
    return GetCollisionType(contact.points.front().normal, contact.relativeVelocity);
}

PropCollisionType PropCollisionTrigger::GetCollisionType(const engine::CapsuleContact* contact)
{
    return contact ? GetCollisionType(contact->normal, contact->moveDirection) : PropCollisionType::Full;
}

void PropCollisionTrigger::OnContact(const engine::Contact& contact)
{
    HandleCollision(*contact.OtherObject(), *contact.own.GetObject(), GetCollisionType(contact));
}

void PropCollisionTrigger::HandleCollision(SceneObject& collidedWith, SceneObject& part,
                                           const engine::CapsuleContact* contact)
{
    HandleCollision(collidedWith, part, GetCollisionType(contact));
}

void PropCollisionTrigger::HandleCollision(SceneObject& collidedWith, SceneObject& part, PropCollisionType type)
{
    auto* material = GetComponentInParents<ImpactMaterial>();
    // Without a material there is nothing to ask, and the hub is given null for it.
    if (!material || material->ShouldTriggerImpact(part))
        StaticGameEventHub::InvokePropCollision(*GetObject(), collidedWith, material, type);
}
