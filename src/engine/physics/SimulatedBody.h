#pragma once

#include "engine/physics/BulletMaths.h"

#include <memory>
#include <vector>

class btCollisionShape;
class btRigidBody;

namespace engine
{

class ColliderShape;
class PhysicsWorld;
class PlacedCollider;
class Rigidbody;

/// The body behind a Rigidbody that is switched on: one shape made of its solid colliders, and the way between Bullet's
/// placement and the object's.
class SimulatedBody
{
public:
    SimulatedBody(Rigidbody& owner, PhysicsWorld& world);
    SimulatedBody(const SimulatedBody&) = delete;
    SimulatedBody& operator=(const SimulatedBody&) = delete;
    ~SimulatedBody();
    /// None while the body is switched off.
    static SimulatedBody* Of(const Rigidbody& body);

    const Rigidbody& Owner() const { return m_owner; }
    btRigidBody& Bullet() { return *m_body; }

    void Add(PlacedCollider& collider);
    void Remove(PlacedCollider& collider);
    /// Triggers too.
    const std::vector<PlacedCollider*>& Colliders() const { return m_colliders; }
    /// A shape or one of the owner's settings changed: the body is made anew before the next step.
    void MarkChanged() { m_changed = true; }

    /// Takes the body along when somebody else moved the object.
    void FollowObject();
    void BeforeStep();
    void AfterStep();
    /// Shows the object on its way from the last step but one to the last: progress 0 to 1.
    void Interpolate(float progress);
    void EndInterpolation();

private:
    struct Pose
    {
        Vector3 position;
        Quaternion rotation;
    };
    struct Part
    {
        const PlacedCollider* collider;
        std::shared_ptr<ColliderShape> shape; // kept for as long as Bullet may look at it
        btTransform place;                    // on the object
    };

    void Rebuild();
    std::vector<Part> CollectParts() const;
    btCollisionShape& JoinParts();
    void ApplySettings();
    void FollowLimbs();
    void PutBody();

    Pose ObjectPose() const;
    void ShowObject(const Pose& pose);
    btTransform PlaceOnObject(const PlacedCollider& collider) const;

    Rigidbody& m_owner;
    PhysicsWorld& m_world;
    std::vector<PlacedCollider*> m_colliders;
    std::vector<Part> m_parts;                  // the solid ones, as they are in the body's shape
    std::unique_ptr<btCollisionShape> m_joined; // for any number of parts but one
    std::unique_ptr<btRigidBody> m_body;
    btTransform m_centre = btTransform::getIdentity(); // Bullet's origin on the object: the centre of mass
    bool m_changed = true;
    bool m_interpolated = false;

    Pose m_pose;     // of the object, after the last step
    Pose m_previous; // one step earlier
    Pose m_shown;    // as physics left the object: what differs from it is somebody else's wish
};

} // namespace engine
