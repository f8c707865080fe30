#pragma once

#include "engine/physics/Collider.h"

namespace engine
{

/// The object's own axis along which a capsule lies.
enum class CapsuleAxis
{
    X,
    Y,
    Z,
};
ENUM_NAMES(CapsuleAxis, X, Y, Z)

/// A cylinder with round ends: limbs and bodies.
class CapsuleCollider final : public Collider
{
    ENGINE_TYPE(CapsuleCollider, Collider)

public:
    void SetCapsule(const Vector3& centre, float radius, float height, CapsuleAxis axis = CapsuleAxis::Y);

protected:
    std::shared_ptr<ColliderShape> MakeShape(const Vector3& scale) const override;

private:
    Vector3 m_centre;
    float m_radius = 0.5f;
    float m_height = 2.0f; // with both ends; a ball when it is less than twice the radius
    CapsuleAxis m_axis = CapsuleAxis::Y;
};

} // namespace engine
