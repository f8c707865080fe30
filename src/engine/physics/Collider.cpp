/*
 * Keeps a shape in the physics world while its component is switched on. OnEnable creates the
 * PlacedCollider and OnDisable drops it; in between, a change of shape or trigger state only marks
 * it as changed. Bounds brings the world up to date before it reads, so that a change made just
 * before is seen.
 */
#include "engine/physics/Collider.h"

#include "engine/objects/SceneObject.h"
#include "engine/physics/CharacterCapsule.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/PlacedCollider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/physics/SimulatedBody.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

namespace engine
{

Collider::Collider() = default;
Collider::~Collider() = default;

void Collider::Describe(TypeBuilder<Collider>& type)
{
    type.Field("m_isTrigger", &Collider::m_isTrigger)
        .Field("m_friction", &Collider::m_friction)
        .Field("m_frictionCombine", &Collider::m_frictionCombine);
}

void Collider::OnEnable()
{
    m_placed = std::make_unique<PlacedCollider>(*this, PhysicsWorld::Instance());
    GetObject()->WatchMoves(true);
}

void Collider::OnDisable()
{
    m_placed.reset();
}

void Collider::SetTrigger(bool trigger)
{
    m_isTrigger = trigger;
    ShapeChanged();
}

void Collider::SetFriction(float friction, engine::FrictionCombine combine)
{
    m_friction = friction;
    m_frictionCombine = combine;
}

void Collider::ShapeChanged()
{
    // Switched off there is nothing to mark: OnEnable makes a new PlacedCollider.
    if (m_placed)
        m_placed->MarkChanged(true);
}

Rigidbody* Collider::Body() const
{
    if (GetType() == CharacterCapsule::StaticType())
        return nullptr; // it walks by itself
    // A Rigidbody without a SimulatedBody is passed over, and the search goes on above it.
    for (const SceneObject* object = GetObject(); object; object = object->Parent())
        if (auto* body = object->GetComponent<Rigidbody>(); body && SimulatedBody::Of(*body))
            return body;
    return nullptr;
}

engine::Bounds Collider::Bounds() const
{
    if (m_placed)
        PhysicsWorld::Instance().Colliders(); // brings it up to date
    const engine::Transform& transform = Transform();
    // Switched off, it has no placed shape, so one is made just for this answer.
    const std::shared_ptr<ColliderShape> shape = m_placed ? m_placed->Shape() : MakeShape(transform.WorldScale());
    if (!shape)
        return {transform.Position(), {}};
    const Box box = shape->BoxAt(shape->PlacementOn(transform.Position(), transform.Rotation()));
    return engine::Bounds::FromMinMax(FromBullet(box.min), FromBullet(box.max));
}

void Collider::IgnoreContacts(Collider& other, bool ignore)
{
    const auto set = [ignore](std::vector<Ref<Collider>>& ignored, Collider& one) {
        // The other is erased even when it is to be added, which rules out duplicates; those that
        // no longer exist go along with it.
        std::erase_if(ignored, [&](const Ref<Collider>& present) { return !present || present == &one; });
        if (ignore)
            ignored.emplace_back(&one);
    };
    // Both lists are changed together, so asking one side is enough.
    if (IgnoresContacts(other) == ignore)
        return;
    set(m_ignored, other);
    set(other.m_ignored, *this);
    if (m_placed && other.m_placed)
        PhysicsWorld::Instance().Bodies().ForgetContacts();
}

bool Collider::IgnoresContacts(const Collider& other) const
{
    return std::ranges::any_of(m_ignored, [&](const Ref<Collider>& ignored) { return ignored == &other; });
}

} // namespace engine
