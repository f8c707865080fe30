/*
 * Joins a Bullet shape with its place on the object and answers where it lies, what box it fills,
 * which triangles are near and where a ray enters. Questions are carried into the shape's own
 * space through its placement, and ray normals are turned back at the end. Convex shapes are
 * solved whole by formula; terrain and meshes go triangle by triangle through Bullet's callbacks.
 */
#include "engine/physics/ColliderShape.h"

#include <BulletCollision/CollisionShapes/btBoxShape.h>
#include <BulletCollision/CollisionShapes/btCapsuleShape.h>
#include <BulletCollision/CollisionShapes/btHeightfieldTerrainShape.h>
#include <BulletCollision/CollisionShapes/btScaledBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btSphereShape.h>
#include <BulletCollision/CollisionShapes/btTriangleShape.h>

namespace engine
{

namespace
{

/// Bullet's visits of triangles, by a lambda.
template <typename Visitor>
class TriangleVisit final : public btTriangleCallback
{
public:
    explicit TriangleVisit(Visitor visit) : m_visit(std::move(visit)) {}
    void processTriangle(btVector3* corners, int, int) override { m_visit(corners); }

private:
    Visitor m_visit;
};

// Visits candidates, not hits: the caller tests each. What is not terrain must be a scaled mesh,
// as the cast is unchecked.
template <typename Visitor>
void VisitTrianglesOnRay(const btCollisionShape& shape, const btVector3& from, const btVector3& to, Visitor visit)
{
    if (shape.getShapeType() == TERRAIN_SHAPE_PROXYTYPE)
    {
        TriangleVisit callback(visit);
        static_cast<const btHeightfieldTerrainShape&>(shape).performRaycast(&callback, from, to);
        return;
    }
    const auto& scaled = static_cast<const btScaledBvhTriangleMeshShape&>(shape);
    // The child mesh is unscaled, so the ray is divided by the scale and the corners multiplied:
    // at scale 2 a ray to x = 6 asks for 3, and a corner at 3 comes back as 6.
    const btVector3 scale = scaled.getLocalScaling();
    TriangleVisit callback([&](btVector3* corners) {
        btVector3 scaledCorners[] = {corners[0] * scale, corners[1] * scale, corners[2] * scale};
        visit(scaledCorners);
    });
    const_cast<btBvhTriangleMeshShape*>(scaled.getChildShape())->performRaycast(&callback, from / scale, to / scale);
}

// Origin and direction are in the shape's space. What is neither box nor sphere is taken for a
// capsule, so a further convex kind needs its own case.
RayEntry EnterConvex(const btCollisionShape& shape, const btVector3& origin, const btVector3& direction)
{
    switch (shape.getShapeType())
    {
    case BOX_SHAPE_PROXYTYPE:
        return EnterBox(origin, direction, static_cast<const btBoxShape&>(shape).getHalfExtentsWithMargin());
    case SPHERE_SHAPE_PROXYTYPE:
        return EnterSphere(origin, direction, static_cast<const btSphereShape&>(shape).getRadius());
    default:
    {
        const auto& capsule = static_cast<const btCapsuleShape&>(shape);
        return EnterCapsule(origin, direction, capsule.getHalfHeight(), capsule.getRadius());
    }
    }
}

} // namespace

// The data is only held: a pointer to void can do no more than keep alive what the shape may refer
// to.
ColliderShape::ColliderShape(std::unique_ptr<btCollisionShape> shape, const btTransform& place, Turning turning,
                             std::shared_ptr<const void> data)
    : m_shape(std::move(shape)), m_data(std::move(data)), m_place(place), m_turning(turning)
{}

ColliderShape::~ColliderShape() = default;

btTransform ColliderShape::PlacementOn(const Vector3& objectPosition, const Quaternion& objectRotation) const
{
    // Without turning, the shift in m_place also stays along the world's axes.
    const btQuaternion turn = m_turning == Turning::Never ? btQuaternion::getIdentity() : ToBullet(objectRotation);
    return btTransform(turn, ToBullet(objectPosition)) * m_place;
}

Box ColliderShape::BoxAt(const btTransform& placement) const
{
    Box box;
    m_shape->getAabb(placement, box.min, box.max);
    return box;
}

void ColliderShape::VisitTriangles(const btTransform& placement, const Box& near,
                                   const std::function<void(const ConvexPiece&)>& visit) const
{
    // The box around the near box, as the shape's own axes see it.
    const btVector3 centre = placement.invXform(near.Centre());
    // Absolute values give the reach on each axis whichever way it is turned: half sizes of 1
    // turned 45 degrees about Y reach 1.41 along X and Z.
    const btMatrix3x3 turn = placement.getBasis().transpose().absolute();
    const btVector3 half = near.HalfSize();
    const btVector3 extents(turn[0].dot(half), turn[1].dot(half), turn[2].dot(half));
    const Box local = {centre - extents, centre + extents};

    TriangleVisit callback([&](btVector3* corners) {
        if (!Box{corners[0], corners[0]}.With(corners[1]).With(corners[2]).Touches(local))
            return;
        // It lives only for the visit, so a visitor must copy what it keeps. A margin would
        // thicken the triangle, hence none.
        btTriangleShape triangle(corners[0], corners[1], corners[2]);
        triangle.setMargin(0.0f);
        visit({triangle, placement});
    });
    static_cast<const btConcaveShape&>(*m_shape).processAllTriangles(&callback, local.min, local.max);
}

RayEntry ColliderShape::CastRay(const btTransform& placement, const Path& ray, float length) const
{
    // The transpose undoes the turn and keeps the length at 1, so distances are the same in both
    // spaces.
    const btVector3 direction = placement.getBasis().transpose() * ray.direction;
    RayEntry first;
    if (IsConvex())
        first = EnterConvex(*m_shape, placement.invXform(ray.origin), direction);
    else
    {
        // Only the stretch inside the box around it: rays may be endless, and digits are few.
        float enter, leave;
        const btVector3 slack(0.01f, 0.01f, 0.01f); // flat ground has a flat box
        if (!ray.Crosses(BoxAt(placement).Grown(slack), length, enter, leave))
            return {};
        const btVector3 origin = placement.invXform(ray.At(enter));
        const float stretch = leave - enter;
        VisitTrianglesOnRay(*m_shape, origin, origin + direction * stretch, [&](const btVector3* corners) {
            const RayEntry entry = MeetTriangle(origin, direction, corners);
            if (entry.distance < first.distance)
                first = entry;
        });
        // Back to the distance from the ray's own start: entered at 1000 and met 2.5 later is
        // 1002.5.
        first.distance += enter;
        // Bullet winds one of a terrain cell's two triangles the other way.
        if (m_shape->getShapeType() == TERRAIN_SHAPE_PROXYTYPE && first.normal.y() < 0.0f)
            first.normal = -first.normal;
    }
    if (!first.Found() || first.distance > length)
        return {};
    // Turned to the world only now, as the terrain check above needs the shape's own up.
    first.normal = placement.getBasis() * first.normal;
    return first;
}

} // namespace engine
