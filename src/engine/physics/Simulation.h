#pragma once

#include "engine/objects/Ref.h"
#include "engine/physics/BulletMaths.h"
#include "engine/physics/Contact.h"

#include <array>
#include <cstdint>
#include <memory>
#include <unordered_set>
#include <vector>

class btRigidBody;

namespace engine
{

class Collider;

/// Two solid colliders that began to touch in the last step.
struct NewContact
{
    Ref<Collider> first;
    Ref<Collider> second;
    std::array<ContactPoint, 4> points; // normals lead from the second to the first
    int pointCount = 0;
    Vector3 relativeVelocity; // the first's less the second's, before the hit
};

/// Bullet's world of bodies that fall, push and rest on each other and on obstacles.
class Simulation
{
public:
    Simulation();
    ~Simulation();

    /// Static, kinematic or dynamic, as its flags say. One without a shape meets nothing.
    void Add(btRigidBody& body);
    void Remove(btRigidBody& body);
    void Move(btRigidBody& body, const btTransform& placement);
    /// After a change of who may touch whom.
    void ForgetContacts();

    /// Moves everything by one physics step and tells who met.
    std::vector<NewContact> Step(float seconds);
    /// For a step that is left out: the forces that were meant for it do not wait for another.
    void DropForces();

private:
    class World;
    struct Parts;

    void WakeNear(const btRigidBody& body);
    void CollectContacts(std::vector<NewContact>& contacts);

    std::unique_ptr<Parts> m_parts;
    std::unordered_set<uint64_t> m_touching; // pairs of collider serials
    std::vector<btVector3> m_velocities;     // of all bodies, before the present stretch
};

} // namespace engine
