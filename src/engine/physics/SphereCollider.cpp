/*
 * Stores a ball's centre and radius and builds its Bullet sphere from them and the object's scale.
 */
#include "engine/physics/SphereCollider.h"

#include "engine/physics/ColliderShape.h"
#include "engine/types/TypeBuilder.h"

#include <BulletCollision/CollisionShapes/btSphereShape.h>

namespace engine
{

void SphereCollider::Describe(TypeBuilder<SphereCollider>& type)
{
    type.Field("m_centre", &SphereCollider::m_centre).Field("m_radius", &SphereCollider::m_radius);
}

void SphereCollider::SetSphere(const Vector3& centre, float radius)
{
    m_centre = centre;
    m_radius = radius;
    ShapeChanged();
}

std::shared_ptr<ColliderShape> SphereCollider::MakeShape(const Vector3& scale) const
{
    // Mirrored scales are negative, so sizes are compared: (1, -3, 2) picks 3, and radius 0.5
    // becomes 1.5. The centre keeps each axis's own scale and sign.
    const btVector3 scales = ToBullet(scale).absolute();
    auto sphere = std::make_unique<btSphereShape>(m_radius * scales[scales.maxAxis()]);
    return std::make_shared<ColliderShape>(std::move(sphere), Shift(ToBullet(m_centre * scale)));
}

} // namespace engine
