/*
 * Makes a Bullet box from a centre and size in the object's space, afresh for each scale; SetBox
 * only announces that the old shape is outdated.
 */
#include "engine/physics/BoxCollider.h"

#include "engine/physics/ColliderShape.h"
#include "engine/types/TypeBuilder.h"

#include <BulletCollision/CollisionShapes/btBoxShape.h>

namespace engine
{

void BoxCollider::Describe(TypeBuilder<BoxCollider>& type)
{
    type.Field("m_centre", &BoxCollider::m_centre).Field("m_size", &BoxCollider::m_size);
}

void BoxCollider::SetBox(const Vector3& centre, const Vector3& size)
{
    m_centre = centre;
    m_size = size;
    ShapeChanged();
}

std::shared_ptr<ColliderShape> BoxCollider::MakeShape(const Vector3& scale) const
{
    constexpr float rounding = 0.01f; // of the edges, which steadies what rests on them
    // Bullet takes half sizes, and mirroring must not make them negative: size 2 at scale -3 gives
    // 3.
    auto box = std::make_unique<btBoxShape>(ToBullet(m_size * scale * 0.5f).absolute());
    box->setMargin(btMin(box->getMargin(), rounding));
    return std::make_shared<ColliderShape>(std::move(box), Shift(ToBullet(m_centre * scale)));
}

} // namespace engine
