/*
 * Keeps the collider tree, the bodies and the simulation in line with the scene. Moved objects and
 * noted colliders wait in lists until Refresh works them off, which comes before a question, a
 * step or interpolation. A step runs from the scene to the bodies, through the simulation and back
 * to the objects; triggers and contacts are reported last, when places and tree are up to date
 * again.
 */
#include "engine/physics/PhysicsWorld.h"

#include "base/Errors.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/ContactNotices.h"
#include "engine/physics/ContactRules.h"
#include "engine/physics/PlacedCollider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/physics/SimulatedBody.h"
#include "engine/time/Clock.h"

#include <utility>

namespace engine
{

namespace
{

PhysicsWorld* g_world = nullptr;

} // namespace

PhysicsWorld::PhysicsWorld()
{
    g_world = this;
    ContactRules::Reset();
}

PhysicsWorld::~PhysicsWorld()
{
    g_world = nullptr;
}

PhysicsWorld& PhysicsWorld::Instance()
{
    if (!g_world)
        throw base::InvalidOperationError("Without an engine there is no physics.");
    return *g_world;
}

void PhysicsWorld::NoteChange(Collider& collider)
{
    m_changed.emplace_back(&collider);
}

void PhysicsWorld::Refresh()
{
    for (const Ref<SceneObject>& reference : TakeMovedObjects())
    {
        const SceneObject* object = reference.get();
        if (!object)
            continue;
        object->Transform().LocalToWorld(); // its next move is told only after its place was read
        // Marking a collider puts it on m_changed, so this has to run before the loop below that
        // empties the list.
        for (Component* component : object->Components())
            if (auto* collider = ComponentAs<Collider>(component))
            {
                if (PlacedCollider* placed = PlacedCollider::Of(*collider))
                    placed->MarkChanged(false);
            }
            else if (auto* body = ComponentAs<Rigidbody>(component))
            {
                if (SimulatedBody* simulated = SimulatedBody::Of(*body))
                    simulated->FollowObject();
            }
    }
    // The list is taken out first, so that a collider noted during an update waits for the next
    // refresh and does not grow the list being walked.
    for (const Ref<Collider>& collider : std::exchange(m_changed, {}))
        if (PlacedCollider* placed = collider ? PlacedCollider::Of(*collider) : nullptr)
            placed->Update();
}

void PhysicsWorld::PrepareStep()
{
    Refresh();
    // Comes after Refresh: a move made from outside is then already part of the body's pose and is
    // not overwritten here.
    for (SimulatedBody* body : m_bodies)
        body->EndInterpolation();
}

void PhysicsWorld::Simulate(float seconds)
{
    if (!m_simulating)
    {
        m_simulation.DropForces();
        return;
    }
    Refresh();
    for (SimulatedBody* body : m_bodies)
        body->BeforeStep();
    const std::vector<NewContact> contacts = m_simulation.Step(seconds);
    for (SimulatedBody* body : m_bodies)
        body->AfterStep();

    // AfterStep has moved the objects, and the tree must know that before triggers are looked for.
    Refresh();
    m_tree.Tidy();
    const std::vector<TriggerPairs::Notice> notices = m_triggers.Update(MovingColliders(), m_tree);
    SendNotices(notices);
    SendContacts(contacts);
}

void PhysicsWorld::SendInput()
{
    Refresh();
    const Clock::Values& clock = Clock::State();
    // With physics at 1.00, the game at 1.01 and steps of 0.02, progress is 0.5.
    const auto progress = static_cast<float>((clock.game - clock.physics) / clock.physicsStep);
    for (SimulatedBody* body : m_bodies)
        body->Interpolate(progress);
}

std::vector<PlacedCollider*> PhysicsWorld::MovingColliders() const
{
    std::vector<PlacedCollider*> moving = m_capsules;
    for (const SimulatedBody* body : m_bodies)
        moving.insert(moving.end(), body->Colliders().begin(), body->Colliders().end());
    // PlacedCollider::Overlaps uses the shape without asking whether there is one.
    std::erase_if(moving, [](const PlacedCollider* collider) { return !collider->HasShape(); });
    return moving;
}

} // namespace engine
