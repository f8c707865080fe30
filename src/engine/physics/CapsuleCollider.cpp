/*
 * Makes a Bullet capsule, which lies along Y, from a radius, full height and axis: the sizes are
 * scaled first, then the turn and centre go into the placement.
 */
#include "engine/physics/CapsuleCollider.h"

#include "engine/physics/ColliderShape.h"
#include "engine/types/TypeBuilder.h"

#include <BulletCollision/CollisionShapes/btCapsuleShape.h>

namespace engine
{

namespace
{

/// From the capsule's Y to its axis on the object.
btQuaternion TurnTo(CapsuleAxis axis)
{
    // A negative quarter turn about Z carries +Y to +X; a positive one about X carries +Y to +Z.
    switch (axis)
    {
    case CapsuleAxis::X:
        return {btVector3(0.0f, 0.0f, 1.0f), -SIMD_HALF_PI};
    case CapsuleAxis::Z:
        return {btVector3(1.0f, 0.0f, 0.0f), SIMD_HALF_PI};
    case CapsuleAxis::Y:
        break;
    }
    return btQuaternion::getIdentity();
}

} // namespace

void CapsuleCollider::Describe(TypeBuilder<CapsuleCollider>& type)
{
    type.Field("m_centre", &CapsuleCollider::m_centre)
        .Field("m_radius", &CapsuleCollider::m_radius)
        .Field("m_height", &CapsuleCollider::m_height)
        .Field("m_axis", &CapsuleCollider::m_axis);
}

void CapsuleCollider::SetCapsule(const Vector3& centre, float radius, float height, CapsuleAxis axis)
{
    m_centre = centre;
    m_radius = radius;
    m_height = height;
    m_axis = axis;
    ShapeChanged();
}

std::shared_ptr<ColliderShape> CapsuleCollider::MakeShape(const Vector3& scale) const
{
    btVector3 scales = ToBullet(scale).absolute();
    const int along = static_cast<int>(m_axis);
    const float height = m_height * scales[along];
    // Zeroed so that maxAxis picks the larger of the two scales across the axis. With the default
    // size and scale (2, 3, 1) the height is 6, the radius 1 and the straight part 4.
    scales[along] = 0.0f;
    const float radius = m_radius * scales[scales.maxAxis()];
    auto capsule = std::make_unique<btCapsuleShape>(radius, btMax(height - 2.0f * radius, 0.0f));
    return std::make_shared<ColliderShape>(std::move(capsule), btTransform(TurnTo(m_axis), ToBullet(m_centre * scale)));
}

} // namespace engine
