/*
 * Walks a capsule: Move runs a CapsuleMove from where the collider stands, shifts the object by
 * the result and then tells its components of the touches. m_grounded links one move to the next,
 * since low steps are climbed only from ground. The shape stays upright however the object turns,
 * as CapsuleMove assumes.
 */
#include "engine/physics/CharacterCapsule.h"

#include "engine/maths/Numbers.h"
#include "engine/objects/ComponentCallbacks.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/CapsuleMove.h"
#include "engine/physics/Contact.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/PlacedCollider.h"
#include "engine/types/TypeBuilder.h"

#include <cmath>

namespace engine
{

void CharacterCapsule::Describe(TypeBuilder<CharacterCapsule>& type)
{
    type.Field("m_centre", &CharacterCapsule::m_centre)
        .Field("m_radius", &CharacterCapsule::m_radius)
        .Field("m_height", &CharacterCapsule::m_height)
        .Field("m_stepHeight", &CharacterCapsule::m_stepHeight)
        .Field("m_steepestSlope", &CharacterCapsule::m_steepestSlope);
}

void CharacterCapsule::SetCapsule(const Vector3& centre, float radius, float height)
{
    m_centre = centre;
    m_radius = radius;
    m_height = height;
    ShapeChanged();
}

void CharacterCapsule::Move(const Vector3& displacement)
{
    // Asked for before the placement is read, as it brings the colliders up to date.
    const ColliderTree& colliders = PhysicsWorld::Instance().Colliders();
    const PlacedCollider* capsule = PlacedCollider::Of(*this);
    if (!capsule)
        return;
    // The slope becomes the least height of a normal to stand on: 50 degrees give about 0.64.
    const CapsuleMove::Walker walker = {m_stepHeight, std::cos(m_steepestSlope * DegreesToRadians), m_grounded};
    const CapsuleMove move(*capsule, colliders, walker, ToBullet(displacement));

    // The capsule's origin need not be the object's, so the object takes the difference, not the
    // position.
    const btVector3 moved = move.Position() - capsule->Placement().getOrigin();
    engine::Transform& transform = Transform();
    transform.SetPosition(transform.Position() + FromBullet(moved));
    m_grounded = move.Grounded();

    // What one of them destroys stays in memory to the frame's end, but nobody hears of it any more.
    const std::vector<Component*> listeners(GetObject()->Components().begin(), GetObject()->Components().end());
    // Destruction is asked anew for each listener, as the one before may have destroyed the
    // collider.
    for (const CapsuleMove::Touch& touch : move.Touches())
        for (Component* listener : listeners)
            if (!touch.collider->IsDestroyed())
                ComponentCallbacks::CapsuleContact(
                    *listener, {*touch.collider, FromBullet(touch.normal), FromBullet(touch.direction)});
}

std::shared_ptr<ColliderShape> CharacterCapsule::MakeShape(const Vector3& scale) const
{
    const btVector3 scales = ToBullet(scale).absolute();
    const float radius = m_radius * btMax(scales.x(), scales.z());
    // At scale (2, 1, 1) the default size has radius 0.8 and a straight part of 0.4.
    const float length = btMax(m_height * scales.y() - 2.0f * radius, 0.0f);
    return std::make_shared<ColliderShape>(std::make_unique<btCapsuleShape>(radius, length),
                                           Shift(ToBullet(m_centre * scale)), ColliderShape::Turning::Never);
}

} // namespace engine
