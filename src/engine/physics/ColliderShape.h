#pragma once

#include "engine/physics/RayShapes.h"

#include <BulletCollision/CollisionShapes/btConvexShape.h>

#include <functional>
#include <memory>

namespace engine
{

/// A convex shape, or one triangle of a mesh or terrain, where it stands in the world.
struct ConvexPiece
{
    const btConvexShape& shape;
    btTransform placement;
};

/// A collider's shape as Bullet takes it: already scaled, and with its place on the object.
class ColliderShape
{
public:
    enum class Turning
    {
        WithObject,
        Never,
    };

    /// `data` is what the shape reads and does not own.
    ColliderShape(std::unique_ptr<btCollisionShape> shape, const btTransform& place,
                  Turning turning = Turning::WithObject, std::shared_ptr<const void> data = nullptr);
    ~ColliderShape();

    btCollisionShape& Bullet() const { return *m_shape; }
    bool IsConvex() const { return m_shape->isConvex(); }
    btTransform PlacementOn(const Vector3& objectPosition, const Quaternion& objectRotation) const;
    Box BoxAt(const btTransform& placement) const;

    /// Calls for the shape, or for those of its triangles that may touch a box in the world.
    template <typename Visitor>
    void VisitPieces(const btTransform& placement, const Box& near, Visitor&& visit) const
    {
        if (IsConvex())
            visit(ConvexPiece{static_cast<const btConvexShape&>(*m_shape), placement});
        else
            VisitTriangles(placement, near, [&](const ConvexPiece& piece) { visit(piece); });
    }

    /// Where a ray first meets the surface, within a length. Solids that contain its start are not hit.
    RayEntry CastRay(const btTransform& placement, const Path& ray, float length) const;

private:
    void VisitTriangles(const btTransform& placement, const Box& near,
                        const std::function<void(const ConvexPiece&)>& visit) const;

    std::unique_ptr<btCollisionShape> m_shape;
    std::shared_ptr<const void> m_data;
    btTransform m_place; // on the object
    Turning m_turning;
};

} // namespace engine
