#pragma once

#include "engine/Engine.h"
#include "engine/objects/Ref.h"
#include "engine/physics/ColliderTree.h"
#include "engine/physics/Simulation.h"
#include "engine/physics/TriggerPairs.h"

#include <vector>

namespace engine
{

class PlacedCollider;
class SimulatedBody;

/// Everything that physics knows: brought up to date from the scene whenever somebody asks, and moved on by each
/// physics step.
class PhysicsWorld final : public EngineModule
{
public:
    PhysicsWorld();
    ~PhysicsWorld() override;
    static PhysicsWorld& Instance();

    void PrepareStep() override;
    void Simulate(float seconds) override;
    void SendInput() override; // the first to come after the frame's physics steps

    /// The colliders as they stand now.
    const ColliderTree& Colliders()
    {
        Refresh();
        return m_tree;
    }

    bool Simulating() const { return m_simulating; }
    void SetSimulating(bool simulating) { m_simulating = simulating; }

    // For colliders and bodies that are switched on, off or changed.
    uint32_t NextSerial() { return ++m_serials; }
    void NoteChange(Collider& collider);
    void AddBody(SimulatedBody& body) { m_bodies.push_back(&body); }
    void RemoveBody(SimulatedBody& body) { std::erase(m_bodies, &body); }
    void AddCapsule(PlacedCollider& capsule) { m_capsules.push_back(&capsule); }
    void RemoveCapsule(PlacedCollider& capsule) { std::erase(m_capsules, &capsule); }
    ColliderTree& Tree() { return m_tree; }
    Simulation& Bodies() { return m_simulation; }

private:
    void Refresh();
    std::vector<PlacedCollider*> MovingColliders() const;

    Simulation m_simulation;
    ColliderTree m_tree;
    TriggerPairs m_triggers;
    std::vector<SimulatedBody*> m_bodies;
    std::vector<PlacedCollider*> m_capsules;
    std::vector<Ref<Collider>> m_changed; // to be placed anew before the next question
    uint32_t m_serials = 0;
    bool m_simulating = true;
};

} // namespace engine
