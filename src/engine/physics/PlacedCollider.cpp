/*
 * Holds a collider's shape, place and box for its owner and keeps them current in the tree and the
 * simulation. MarkChanged only notes that something is out of date; Update then does the work in a
 * fixed order: shape, placement, tree, body, obstacle. A collider with a body leaves the
 * simulation to it, while one without enters as an obstacle of its own unless it is a trigger.
 * Overlaps and Sweep answer from the state of the last update.
 */
#include "engine/physics/PlacedCollider.h"

#include "engine/objects/SceneObject.h"
#include "engine/physics/CharacterCapsule.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Rigidbody.h"
#include "engine/physics/SimulatedBody.h"

#include <BulletDynamics/Dynamics/btRigidBody.h>

namespace engine
{

PlacedCollider::PlacedCollider(Collider& owner, PhysicsWorld& world)
    : m_owner(owner), m_world(world), m_serial(world.NextSerial()),
      m_isCapsule(owner.GetType() == CharacterCapsule::StaticType())
{
    if (m_isCapsule)
        world.AddCapsule(*this);
    // Nothing is built yet: shape, leaf and obstacle come with the first Update.
    MarkChanged(true);
}

PlacedCollider::~PlacedCollider()
{
    if (m_isCapsule)
        m_world.RemoveCapsule(*this);
    LeaveBody();
    RemoveObstacle();
    if (m_leaf)
        m_world.Tree().Remove(*m_leaf);
}

PlacedCollider* PlacedCollider::Of(const Collider& collider)
{
    return collider.m_placed.get();
}

void PlacedCollider::MarkChanged(bool shapeToo)
{
    // A request for a new shape stays until MakeShape has met it; a later call with false does not
    // take it back.
    m_shapeChanged |= shapeToo;
    // However often it is marked, the collider is noted once between two updates.
    if (!m_changeNoted)
        m_world.NoteChange(m_owner);
    m_changeNoted = true;
}

void PlacedCollider::Update()
{
    m_changeNoted = false;
    const Transform& transform = m_owner.Transform();
    const Vector3 scale = transform.WorldScale();
    // On another layer it meets others: a new shape ends the touches it has.
    const int layer = m_owner.GetObject()->Layer();
    // The shape is made for one scale, so another scale needs another shape, while a mere move
    // keeps it.
    if (m_shapeChanged || !(scale == m_scale) || layer != m_layer)
        MakeShape(scale);
    m_layer = layer;
    if (m_shape)
    {
        m_placement = m_shape->PlacementOn(transform.Position(), transform.Rotation());
        m_box = m_shape->BoxAt(m_placement);
        if (m_leaf)
            m_world.Tree().Move(*m_leaf, m_box);
        else
            m_leaf = m_world.Tree().Insert(*this, m_box);
    }
    // Must come before UpdateObstacle, which decides by m_body whether an obstacle is wanted.
    JoinBody();
    UpdateObstacle();
}

void PlacedCollider::MakeShape(const Vector3& scale)
{
    m_scale = scale;
    m_shapeChanged = false;
    // The obstacle points to the old shape and has to go before that is replaced. A body holds a
    // share of it in its parts and can wait for its rebuild.
    RemoveObstacle();
    if (m_body)
        m_body->MarkChanged();
    m_shape = m_owner.MakeShape(scale);
    if (m_shape)
        m_shape->Bullet().setUserPointer(this);
    else if (m_leaf)
    {
        m_world.Tree().Remove(*m_leaf);
        m_leaf = nullptr;
    }
}

void PlacedCollider::JoinBody()
{
    const Rigidbody* carrier = m_owner.Body();
    SimulatedBody* body = carrier ? SimulatedBody::Of(*carrier) : nullptr;
    if (body == m_body)
        return;
    LeaveBody();
    m_body = body;
    if (m_body)
        m_body->Add(*this);
}

void PlacedCollider::LeaveBody()
{
    if (m_body)
        m_body->Remove(*this);
    m_body = nullptr;
}

void PlacedCollider::UpdateObstacle()
{
    if (!m_shape || m_body || m_owner.IsTrigger())
    {
        RemoveObstacle();
        return;
    }
    Simulation& simulation = m_world.Bodies();
    if (m_obstacle)
    {
        simulation.Move(*m_obstacle, m_placement);
        return;
    }
    // Bullet treats mass 0 as a thing that forces do not move. The obstacle borrows the shape, so
    // it must not outlive it.
    m_obstacle = std::make_unique<btRigidBody>(0.0f, nullptr, &m_shape->Bullet());
    m_obstacle->setWorldTransform(m_placement);
    m_obstacle->setInterpolationWorldTransform(m_placement);
    if (m_isCapsule)
        m_obstacle->setCollisionFlags(btCollisionObject::CF_KINEMATIC_OBJECT);
    simulation.Add(*m_obstacle);
}

void PlacedCollider::RemoveObstacle()
{
    if (m_obstacle)
        m_world.Bodies().Remove(*m_obstacle);
    m_obstacle.reset();
}

bool PlacedCollider::Overlaps(const PlacedCollider& other) const
{
    if (!m_box.Touches(other.m_box))
        return false;
    // Gaps are measured from a single convex piece, so the convex one of the two takes the lead.
    // Two shapes that are both not convex count as not overlapping.
    if (!m_shape->IsConvex())
        return other.m_shape->IsConvex() && other.Overlaps(*this);
    const ConvexPiece own = {static_cast<const btConvexShape&>(m_shape->Bullet()), m_placement};
    bool overlaps = false;
    other.m_shape->VisitPieces(other.m_placement, m_box, [&](const ConvexPiece& piece) {
        overlaps = overlaps || MeasureGap(own, piece).distance <= 0.0f;
    });
    return overlaps;
}

std::optional<SweepEntry> PlacedCollider::Sweep(const ConvexPiece& moving, const btVector3& halfSize, const Path& path,
                                                float length) const
{
    std::optional<SweepEntry> first;
    const Box start = Box{path.origin, path.origin}.Grown(halfSize);
    m_shape->VisitPieces(m_placement, start.Swept(path.direction * length), [&](const ConvexPiece& piece) {
        Box box;
        piece.shape.getAabb(piece.placement, box.min, box.max);
        const btVector3 slack(0.01f, 0.01f, 0.01f);
        float enter, leave;
        // The moving shape is treated as a point and the piece's box is grown by its half size
        // instead, with a little slack so that a bare touch is not lost.
        if (!path.Crosses(box.Grown(halfSize + slack), length, enter, leave))
            return;
        if (const auto entry = SweepConvex(moving, path.direction, enter, length, piece))
        {
            first = entry;
            // Later pieces must now be nearer to count: after a touch at 4 on a path of 10, the
            // rest are searched up to 4.
            length = entry->distance;
        }
    });
    return first;
}

} // namespace engine
