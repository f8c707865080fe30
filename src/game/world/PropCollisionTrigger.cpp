/*
 * Turns hits on a prop into prop collision events, graded as Graze or Full by the angle at which
 * they strike. Capsule contacts come in through HandleCollision() and physics contacts through
 * OnContact(); both end in Report(), where an ImpactMaterial may hold the event back.
 */
#include "game/world/PropCollisionTrigger.h"

#include "engine/maths/Numbers.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "game/StaticGameEventHub.h"
#include "game/world/ImpactMaterial.h"

#include <algorithm>
#include <cmath>

using engine::SceneObject;
using engine::Vector3;

PropCollisionType PropCollisionTrigger::GetCollisionType(const Vector3& normal, const Vector3& direction)
{
    const Vector3 inwards = -normal.Normalised();
    const Vector3 way = direction.Normalised();
    // Without a normal or a movement there is no angle to measure.
    if (inwards == Vector3() || way == Vector3())
        return PropCollisionType::Full;
    // 0 degrees is head-on, 90 along the surface. Rounding can push the product just past 1, where
    // acos gives NaN, hence the clamp.
    const float angle = std::acos(std::clamp(Dot(inwards, way), -1.0f, 1.0f)) * engine::RadiansToDegrees;
    return angle >= MinHitAngle ? PropCollisionType::Graze : PropCollisionType::Full;
}

void PropCollisionTrigger::HandleCollision(SceneObject& collidedWith, SceneObject& part,
                                           const engine::CapsuleContact* contact)
{
    Report(collidedWith, part,
           contact ? GetCollisionType(contact->normal, contact->moveDirection) : PropCollisionType::Full);
}

void PropCollisionTrigger::OnContact(const engine::Contact& contact)
{
    Report(*contact.OtherObject(), *contact.own.GetObject(),
           GetCollisionType(contact.points.front().normal, contact.relativeVelocity));
}

void PropCollisionTrigger::Report(SceneObject& collidedWith, const SceneObject& part, PropCollisionType type)
{
    // A prop without a material reports each hit, with null as the material.
    auto* material = GetComponentInParents<ImpactMaterial>();
    if (!material || material->ShouldTriggerImpact(part))
        StaticGameEventHub::InvokePropCollision(*GetObject(), collidedWith, material, type);
}
