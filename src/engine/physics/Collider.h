#pragma once

#include "base/Enum.h"
#include "engine/maths/Geometry.h"
#include "engine/objects/Component.h"

#include <memory>
#include <vector>

namespace engine
{

class ColliderShape;
class PlacedCollider;
class Rigidbody;

/// How the frictions of two touching colliders become one. Of two different wishes the later in this list wins.
enum class FrictionCombine
{
    Average,
    Minimum,
    Multiply,
    Maximum,
};
ENUM_NAMES(FrictionCombine, Average, Minimum, Multiply, Maximum)

/// A shape in the world. A solid one stops capsules and bodies; a trigger only notices what enters it. Queries see
/// both. An object may have several, and those below a Rigidbody move with it. Switched off, it is not there.
class Collider : public Component
{
    ENGINE_TYPE(Collider, Component)

public:
    ~Collider() override;

    bool IsTrigger() const { return m_isTrigger; }
    void SetTrigger(bool trigger);

    float Friction() const { return m_friction; }
    engine::FrictionCombine FrictionCombine() const { return m_frictionCombine; }
    void SetFriction(float friction, engine::FrictionCombine combine = engine::FrictionCombine::Average);

    /// The body that carries it: on its object or the nearest above. None for what only the scene moves.
    Rigidbody* Body() const;
    /// The box around it in the world.
    engine::Bounds Bounds() const;

    /// Whether these two never touch or notice each other, whatever their layers say. Lasts as long as both do.
    void IgnoreContacts(Collider& other, bool ignore = true);
    bool IgnoresContacts(const Collider& other) const;

protected:
    Collider();

    /// The shape below a scale; none when there is nothing to make it of.
    virtual std::shared_ptr<ColliderShape> MakeShape(const Vector3& scale) const = 0;
    /// To be called when the next MakeShape would differ.
    void ShapeChanged();

    void OnEnable() override;
    void OnDisable() override;

private:
    friend class PlacedCollider;

    bool m_isTrigger = false;
    float m_friction = 0.6f;
    engine::FrictionCombine m_frictionCombine = engine::FrictionCombine::Average;
    std::vector<Ref<Collider>> m_ignored;     // on both sides
    std::unique_ptr<PlacedCollider> m_placed; // while it is switched on
};

} // namespace engine
