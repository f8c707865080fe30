#pragma once

#include "engine/maths/Quaternion.h"
#include "engine/objects/Ref.h"

#include <cstdint>
#include <limits>
#include <optional>
#include <span>

namespace engine
{

class Collider;
class SceneObject;

struct PhysicsHit
{
    Vector3 point;
    Vector3 normal; // the surface's own, so ground hit from below still has it up; against the sweep at distance 0
    float distance = 0.0f;
    Ref<engine::Collider> collider;

    SceneObject* Object() const; // the collider's; none once that is gone
};

/// What a query may hit: layers, one bit each, or a single collider.
class QueryTargets
{
public:
    QueryTargets(uint32_t layers) : m_layers(layers) {}
    QueryTargets(const Collider& only) : m_only(&only) {}

    bool Include(const Collider& collider) const;
    const Collider* Only() const { return m_only; }

private:
    uint32_t m_layers = ~0u;
    const Collider* m_only = nullptr;
};

/// Questions to the physical world, and its rules. Queries see every change at once, also while the simulation is off:
/// what was made or moved a moment ago, triggers, ground from below. A ray ignores a shape that contains its start; a
/// sweep reports what it touches at its start, at distance 0.
class Physics
{
public:
    static constexpr float Unlimited = std::numeric_limits<float>::infinity();
    static constexpr uint32_t AllLayers = ~0u;
    static constexpr uint32_t DefaultLayers = ~(1u << 2); // layer 2 is for what only wants to be found on purpose

    // The nearest hit. Directions may have any length; a zero one hits nothing.
    static std::optional<PhysicsHit> CastRay(const Vector3& origin, const Vector3& direction, float length = Unlimited,
                                             const QueryTargets& targets = DefaultLayers);
    static std::optional<PhysicsHit> CastLine(const Vector3& from, const Vector3& to,
                                              const QueryTargets& targets = DefaultLayers);
    static std::optional<PhysicsHit> CastSphere(const Vector3& origin, float radius, const Vector3& direction,
                                                float length = Unlimited, const QueryTargets& targets = DefaultLayers);
    /// The box may be flat.
    static std::optional<PhysicsHit> CastBox(const Vector3& centre, const Vector3& halfSize, const Vector3& direction,
                                             const Quaternion& rotation = {}, float length = Unlimited,
                                             const QueryTargets& targets = DefaultLayers);

    // All hits, one for each collider, into the caller's buffer: in no order, never more than fit. They return how
    // many there are.
    static int CastRay(std::span<PhysicsHit> hits, const Vector3& origin, const Vector3& direction,
                       float length = Unlimited, const QueryTargets& targets = DefaultLayers);
    static int CastSphere(std::span<PhysicsHit> hits, const Vector3& origin, float radius, const Vector3& direction,
                          float length = Unlimited, const QueryTargets& targets = DefaultLayers);
    static int CastBox(std::span<PhysicsHit> hits, const Vector3& centre, const Vector3& halfSize,
                       const Vector3& direction, const Quaternion& rotation = {}, float length = Unlimited,
                       const QueryTargets& targets = DefaultLayers);

    /// Whether colliders of these two layers touch and notice each other. All do at first.
    static void SetLayersMeet(int a, int b, bool meet);

    static Vector3 Gravity(); // units per second²

    /// Switched off, nothing falls, pushes or triggers; queries and capsules go on.
    static bool Simulating();
    static void SetSimulating(bool simulating);
};

} // namespace engine
