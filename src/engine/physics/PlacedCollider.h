#pragma once

#include "engine/physics/ColliderShape.h"
#include "engine/physics/ConvexSweep.h"

#include <memory>

class btRigidBody;
struct btDbvtNode;

namespace engine
{

class Collider;
class PhysicsWorld;
class SimulatedBody;

/// A collider that is switched on, where it stands now. Its body makes it part of the simulation; without one it is an
/// obstacle of its own there.
class PlacedCollider
{
public:
    PlacedCollider(Collider& owner, PhysicsWorld& world);
    PlacedCollider(const PlacedCollider&) = delete;
    PlacedCollider& operator=(const PlacedCollider&) = delete;
    ~PlacedCollider();
    /// None while the collider is switched off.
    static PlacedCollider* Of(const Collider& collider);

    Collider& Owner() const { return m_owner; }
    /// Rises with each collider that is switched on, and is never used again.
    uint32_t Serial() const { return m_serial; }
    SimulatedBody* Body() const { return m_body; }
    /// Whether it may come to others, not only others to it.
    bool Moves() const { return m_body || m_isCapsule; }

    bool HasShape() const { return m_shape != nullptr; }
    const std::shared_ptr<ColliderShape>& Shape() const { return m_shape; }
    const btTransform& Placement() const { return m_placement; }
    const Box& BoxAround() const { return m_box; }

    /// To be brought up to date before the next question.
    void MarkChanged(bool shapeToo);
    void Update();
    void LeaveBody();

    bool Overlaps(const PlacedCollider& other) const;
    /// Where a shape that moves from the path's origin first touches this one.
    std::optional<SweepEntry> Sweep(const ConvexPiece& moving, const btVector3& halfSize, const Path& path,
                                    float length) const;

private:
    void MakeShape(const Vector3& scale);
    void JoinBody();
    void UpdateObstacle();
    void RemoveObstacle();

    Collider& m_owner;
    PhysicsWorld& m_world;
    const uint32_t m_serial;
    const bool m_isCapsule;
    bool m_changeNoted = false;
    bool m_shapeChanged = true;
    Vector3 m_scale;
    int m_layer = 0;
    std::shared_ptr<ColliderShape> m_shape; // none for a mesh collider without mesh
    btTransform m_placement;
    Box m_box;
    btDbvtNode* m_leaf = nullptr;
    SimulatedBody* m_body = nullptr;
    std::unique_ptr<btRigidBody> m_obstacle;
};

} // namespace engine
