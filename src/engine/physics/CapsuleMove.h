#pragma once

#include "engine/physics/ColliderShape.h"

#include <BulletCollision/CollisionShapes/btCapsuleShape.h>
#include <BulletCollision/CollisionShapes/btTriangleShape.h>

#include <optional>
#include <vector>

namespace engine
{

class Collider;
class ColliderTree;
class PlacedCollider;

/// One move of an upright capsule: first up, then sideways, then down, sliding along what it meets.
class CapsuleMove
{
public:
    struct Walker
    {
        float stepHeight;   // obstacles up to this are stepped on, from the ground
        float flattestWall; // height of the normal from which on a slope can be walked on
        bool grounded;
    };
    struct Touch
    {
        Collider* collider;
        btVector3 normal;    // towards the capsule
        btVector3 direction; // of the capsule
    };

    CapsuleMove(const PlacedCollider& capsule, const ColliderTree& tree, const Walker& walker,
                const btVector3& displacement);

    const btVector3& Position() const { return m_position; }
    bool Grounded() const { return m_grounded; }
    /// The first with each collider.
    const std::vector<Touch>& Touches() const { return m_touches; }

private:
    struct Obstacle
    {
        Collider* collider;
        const btConvexShape* shape; // none: the triangle
        btTriangleShape triangle;
        btTransform placement;
        Box box;
        ConvexPiece Piece() const { return {shape ? *shape : triangle, placement}; }
    };
    struct Hit
    {
        float distance;
        const Obstacle* obstacle;
        btVector3 normal;
    };

    void CollectObstacles(const PlacedCollider& capsule, const ColliderTree& tree, float reach);
    void LeaveObstacles();
    void Walk(const btVector3& way);
    /// Whether a wall stood in the way.
    bool Glide(btVector3 way);
    void Sink(float depth);

    std::optional<Hit> Sweep(const btVector3& direction, float length) const;
    std::optional<Hit> Advance(const btVector3& way);
    void NoteTouch(const Hit& hit, const btVector3& direction);
    bool CanStandOn(const btVector3& normal) const { return normal.y() >= m_walker.flattestWall; }
    ConvexPiece Capsule() const { return {m_shape, btTransform(btQuaternion::getIdentity(), m_position)}; }

    const btCapsuleShape& m_shape;
    btVector3 m_halfSize;
    Walker m_walker;
    std::vector<Obstacle> m_obstacles;
    btVector3 m_position;
    bool m_grounded = false;
    std::vector<Touch> m_touches;
};

} // namespace engine
