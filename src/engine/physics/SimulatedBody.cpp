/*
 * Ties a Rigidbody's object to a Bullet body. Colliders join and leave by Add and Remove, which
 * mark the body; BeforeStep then rebuilds its shape, or else moves the parts that animation has
 * shifted. Three poses are kept: the newest from physics, the one before it, and the one the
 * object was last given or seen at. FollowObject takes moves from the scene into the body,
 * AfterStep brings results back, and Interpolate shows places between the last two poses. The
 * body's origin is not the object's but lies at m_centre, so each passage between the two has to
 * apply that offset or its inverse.
 */
#include "engine/physics/SimulatedBody.h"

#include "engine/objects/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/PlacedCollider.h"
#include "engine/physics/Rigidbody.h"

#include <BulletCollision/CollisionShapes/btCompoundShape.h>
#include <BulletCollision/CollisionShapes/btEmptyShape.h>
#include <BulletDynamics/Dynamics/btRigidBody.h>

#include <utility>

namespace engine
{

namespace
{

constexpr float AngularDamping = 0.05f;

// Compared exactly, with no tolerance: even the smallest move made from outside has to reach the
// body.
bool Same(const Vector3& a, const Vector3& b)
{
    return a.x == b.x && a.y == b.y && a.z == b.z;
}

bool Same(const Quaternion& a, const Quaternion& b)
{
    return a.x == b.x && a.y == b.y && a.z == b.z && a.w == b.w;
}

btVector3 HalfSizeOf(const btCollisionShape& shape)
{
    Box box;
    shape.getAabb(btTransform::getIdentity(), box.min, box.max);
    return box.HalfSize();
}

} // namespace

SimulatedBody::SimulatedBody(Rigidbody& owner, PhysicsWorld& world)
    : m_owner(owner), m_world(world), m_pose(ObjectPose()), m_previous(m_pose), m_shown(m_pose)
{
    // No collider has joined yet, so JoinParts gives an empty shape. It also sets m_centre, which
    // PutBody needs.
    m_body = std::make_unique<btRigidBody>(owner.Kinematic() ? 0.0f : owner.Mass(), nullptr, &JoinParts());
    ApplySettings();
    PutBody();
    m_world.Bodies().Add(*m_body);
    m_world.AddBody(*this);
}

SimulatedBody::~SimulatedBody()
{
    m_world.RemoveBody(*this);
    // LeaveBody calls Remove, which takes the collider off this list, so the loop asks for the
    // last one anew and keeps no iterator.
    while (!m_colliders.empty())
    {
        PlacedCollider& collider = *m_colliders.back();
        collider.LeaveBody();
        // At its next update the collider looks for another body or becomes an obstacle of its
        // own.
        collider.MarkChanged(false);
    }
    m_world.Bodies().Remove(*m_body);
}

SimulatedBody* SimulatedBody::Of(const Rigidbody& body)
{
    return body.m_simulated.get();
}

void SimulatedBody::Add(PlacedCollider& collider)
{
    m_colliders.push_back(&collider);
    // The shape is not joined here, so several colliders that come together cost one rebuild.
    MarkChanged();
}

void SimulatedBody::Remove(PlacedCollider& collider)
{
    std::erase(m_colliders, &collider);
    MarkChanged();
}

void SimulatedBody::Rebuild()
{
    m_changed = false;
    m_world.Bodies().Remove(*m_body);
    // The old shapes go only when the body has its new one.
    const std::vector<Part> oldParts = std::exchange(m_parts, CollectParts());
    const std::unique_ptr<btCollisionShape> oldJoined = std::move(m_joined);
    // The order matters: ApplySettings reads the new shape from the body, and PutBody uses the
    // centre that JoinParts has just set.
    m_body->setCollisionShape(&JoinParts());
    ApplySettings();
    PutBody();
    m_world.Bodies().Add(*m_body);
}

std::vector<SimulatedBody::Part> SimulatedBody::CollectParts() const
{
    // Triggers do not push and stay out of the shape. Shapes that are not convex, such as meshes,
    // are taken for a kinematic body alone.
    std::vector<Part> parts;
    for (const PlacedCollider* collider : m_colliders)
        if (collider->HasShape() && !collider->Owner().IsTrigger() &&
            (m_owner.Kinematic() || collider->Shape()->IsConvex()))
            parts.push_back({collider, collider->Shape(), PlaceOnObject(*collider)});
    return parts;
}

btCollisionShape& SimulatedBody::JoinParts()
{
    if (m_parts.empty())
    {
        m_centre.setIdentity();
        m_joined = std::make_unique<btEmptyShape>();
        return *m_joined;
    }
    if (m_parts.size() == 1)
    {
        // A single shape is used as it is, without a compound around it; the body's origin then
        // lies where the part does.
        m_centre = m_parts.front().place;
        return m_parts.front().shape->Bullet();
    }

    btVector3 centre(0.0f, 0.0f, 0.0f);
    float volume = 0.0f;
    for (const Part& part : m_parts)
    {
        const btVector3 size = HalfSizeOf(part.shape->Bullet());
        // Weights go by the volume of the box around a part, and the lower limit keeps flat parts
        // from making the sum 0. Half sizes (1, 1, 1) at x = 0 and (1, 1, 3) at x = 4 weigh 1 and
        // 3, so the centre is at x = 3.
        const float weight = btMax(size.x() * size.y() * size.z(), 1e-6f);
        centre += part.place.getOrigin() * weight;
        volume += weight;
    }
    m_centre = btTransform(btQuaternion::getIdentity(), centre / volume);

    auto joined = std::make_unique<btCompoundShape>(true, static_cast<int>(m_parts.size()));
    // Parts are placed from the common centre: those of the example end up at x = -3 and x = 1.
    for (const Part& part : m_parts)
        joined->addChildShape(m_centre.inverse() * part.place, &part.shape->Bullet());
    m_joined = std::move(joined);
    return *m_joined;
}

void SimulatedBody::ApplySettings()
{
    const btCollisionShape& shape = *m_body->getCollisionShape();
    const bool kinematic = m_owner.Kinematic();
    const float mass = kinematic ? 0.0f : m_owner.Mass();
    // Bullet takes an inertia of 0 as one that cannot be turned, which is how a body without Turns
    // stays upright.
    btVector3 inertia(0.0f, 0.0f, 0.0f);
    // An empty shape has no inertia to offer, so the mass stands in on each axis and the body can
    // still turn.
    if (m_owner.Turns() && m_parts.empty())
        inertia.setValue(mass, mass, mass);
    else if (m_owner.Turns() && !kinematic)
        shape.calculateLocalInertia(mass, inertia);
    m_body->setMassProps(mass, inertia);
    m_body->updateInertiaTensor();

    const int kinds = btCollisionObject::CF_STATIC_OBJECT | btCollisionObject::CF_KINEMATIC_OBJECT;
    // Has to follow setMassProps, which marks a body of mass 0 as static; a kinematic one must
    // carry its own flag instead.
    m_body->setCollisionFlags((m_body->getCollisionFlags() & ~kinds) |
                              (kinematic ? btCollisionObject::CF_KINEMATIC_OBJECT : 0));
    m_body->setDamping(0.0f, AngularDamping);
    // Otherwise Bullet would put the world's gravity in place of the body's own when it is added.
    m_body->setFlags(BT_DISABLE_WORLD_GRAVITY);
    m_body->setGravity(m_owner.UsesGravity() ? ToBullet(Physics::Gravity()) : btVector3(0.0f, 0.0f, 0.0f));

    // Small and fast things must not pass through the ground within a step.
    const btVector3 half = HalfSizeOf(shape);
    // For a box with half sizes (0.5, 0.1, 0.5), the sweep begins at moves above 0.1 per step,
    // with a ball of radius 0.05. A threshold of 0, as for compounds, switches it off.
    const float thinnest = shape.isConvex() ? half[half.minAxis()] : 0.0f;
    m_body->setCcdMotionThreshold(thinnest);
    m_body->setCcdSweptSphereRadius(thinnest * 0.5f);
}

void SimulatedBody::BeforeStep()
{
    // A rebuild reads the places of the parts afresh, so following them as well is not needed.
    if (m_changed)
        Rebuild();
    else
        FollowLimbs();
}

/// Animation moves colliders against the body: those of a walker's arms, for example.
void SimulatedBody::FollowLimbs()
{
    bool moved = false;
    for (size_t i = 0; i < m_parts.size(); ++i)
    {
        Part& part = m_parts[i];
        const btTransform place = PlaceOnObject(*part.collider);
        // Ignores shifts under 0.001 units together with turns under 0.01 radians. The stored
        // place stays as it was, so slow drift adds up until it counts.
        if ((place.getOrigin() - part.place.getOrigin()).length2() < 1e-6f &&
            place.getRotation().angleShortestPath(part.place.getRotation()) < 1e-2f)
            continue;
        part.place = place;
        moved = true;
        if (m_parts.size() > 1)
            static_cast<btCompoundShape&>(*m_joined).updateChildTransform(static_cast<int>(i),
                                                                          m_centre.inverse() * place, false);
    }
    if (!moved)
        return;
    if (m_parts.size() > 1)
        static_cast<btCompoundShape&>(*m_joined).recalculateLocalAabb();
    else
    {
        // There is no compound to shift a single part in, so the body itself is put where the part
        // now is.
        m_centre = m_parts.front().place;
        PutBody();
    }
}

void SimulatedBody::PutBody()
{
    // The object's pose times the centre: an unturned object at y = 2 with its centre at y = 1 has
    // its body at y = 3.
    const btTransform placement = btTransform(ToBullet(m_pose.rotation), ToBullet(m_pose.position)) * m_centre;
    if (m_body->isInWorld())
        m_world.Bodies().Move(*m_body, placement);
    else
    {
        m_body->setWorldTransform(placement);
        m_body->setInterpolationWorldTransform(placement);
    }
}

void SimulatedBody::FollowObject()
{
    const Pose now = ObjectPose();
    // Moves made by ShowObject are reported like others, but they equal m_shown and end here.
    const bool moved = !Same(now.position, m_shown.position);
    const bool turned = !Same(now.rotation, m_shown.rotation);
    if (!moved && !turned)
        return;
    m_shown = now;
    // Place and turn are taken over separately. If an object shown halfway is merely turned, its
    // pose keeps the newest position and not the one in between. Setting the previous pose too
    // stops it from gliding over from its old place.
    if (moved)
        m_pose.position = m_previous.position = now.position;
    if (turned)
        m_pose.rotation = m_previous.rotation = now.rotation;
    PutBody();
}

void SimulatedBody::AfterStep()
{
    // Done for resting bodies as well, so that both poses become equal and Interpolate can tell
    // that nothing moves.
    m_previous = m_pose;
    if (m_owner.Kinematic() || !m_body->isActive())
        return;
    // Undoes what PutBody does: from the body's origin back to the object's.
    const btTransform object = m_body->getWorldTransform() * m_centre.inverse();
    m_pose = {FromBullet(object.getOrigin()), FromBullet(object.getRotation())};
    ShowObject(m_pose);
}

void SimulatedBody::Interpolate(float progress)
{
    const bool still = Same(m_pose.position, m_previous.position) && Same(m_pose.rotation, m_previous.rotation);
    // A body that has just come to rest is shown once more, since the object may still stand
    // between two poses.
    if (!m_owner.Interpolates() || m_owner.Kinematic() || (still && !m_interpolated))
        return;
    ShowObject(
        {Lerp(m_previous.position, m_pose.position, progress), Lerp(m_previous.rotation, m_pose.rotation, progress)});
    m_interpolated = !still;
}

void SimulatedBody::EndInterpolation()
{
    // Puts the object back on its true pose, so that the step does not start from a place that was
    // merely shown.
    if (m_interpolated)
        ShowObject(m_pose);
    m_interpolated = false;
}

SimulatedBody::Pose SimulatedBody::ObjectPose() const
{
    const Transform& transform = m_owner.Transform();
    return {transform.Position(), transform.Rotation()};
}

void SimulatedBody::ShowObject(const Pose& pose)
{
    m_owner.Transform().SetPositionAndRotation(pose.position, pose.rotation);
    // Read back, not copied: the transform may return slightly other numbers than it was given,
    // and FollowObject would take the difference for a move.
    m_shown = ObjectPose();
}

btTransform SimulatedBody::PlaceOnObject(const PlacedCollider& collider) const
{
    // Goes by the shown pose, because the collider's placement was read from the object as it
    // stands there. It holds once the colliders are refreshed, as Simulate does before BeforeStep.
    return btTransform(ToBullet(m_shown.rotation), ToBullet(m_shown.position)).inverse() * collider.Placement();
}

} // namespace engine
