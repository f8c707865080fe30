/*
 * Answers ray, sphere and box queries against the placed colliders, and passes on the layer rules
 * and the simulation switch. Each query makes a short-lived Cast, which walks the collider tree
 * along its path, leaves out what the targets exclude and tests the rest by ray or by sweep. Its
 * m_length is both the reach and the means to stop: the tree reads it by reference, so a visitor
 * that shortens it cuts off the rest of the walk.
 */
#include "engine/physics/Physics.h"

#include "engine/objects/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/ContactRules.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/PlacedCollider.h"

#include <BulletCollision/CollisionShapes/btBoxShape.h>
#include <BulletCollision/CollisionShapes/btSphereShape.h>

#include <algorithm>

namespace engine
{

namespace
{

// Unlimited queries pass infinity, which Cast cuts to this, so that the path is worked out with
// finite numbers.
constexpr float Furthest = 1e6f; // digits end long before

/// A ray, or a shape on its way, that is asked to find what it hits.
class Cast
{
public:
    // The direction is brought to length 1 so that distances along the path are world units: (0,
    // 0, 5) with length 10 reaches 10 units, not 50.
    Cast(const Vector3& origin, const Vector3& direction, float length, const QueryTargets& targets)
        : m_path(ToBullet(origin), ToBullet(direction.Normalised())), m_length(std::min(length, Furthest)),
          m_targets(targets)
    {
        // Without a direction there is no path; a negative length stands for a query that finds
        // nothing more.
        if (m_path.direction.fuzzyZero())
            m_length = -1.0f;
    }
    Cast(const btConvexShape& shape, const Vector3& origin, const Quaternion& rotation, const Vector3& direction,
         float length, const QueryTargets& targets)
        : Cast(origin, direction, length, targets)
    {
        m_moving.emplace(ConvexPiece{shape, btTransform(ToBullet(rotation), ToBullet(origin))});
        Box box;
        shape.getAabb(m_moving->placement, box.min, box.max);
        // Taken from the box around the turned shape: a cube of half size 1, turned 45 degrees
        // about y, needs about 1.41 on x and z. Growing the tree's boxes by it suits shapes
        // centred on their origin, as spheres and boxes are.
        m_halfSize = box.HalfSize();
    }

    std::optional<PhysicsHit> Nearest()
    {
        std::optional<PhysicsHit> nearest;
        // Needs no comparison: after a hit at 5 only hits within 5 are reported, so the last one
        // is the nearest.
        VisitHits([&](const PhysicsHit& hit) {
            nearest = hit;
            m_length = hit.distance;
        });
        return nearest;
    }

    int All(std::span<PhysicsHit> hits)
    {
        // An empty buffer skips the walk, as the first hit would already be written past its end.
        // The reach stays whole until the buffer is full, so hits come in the tree's order and not
        // by distance.
        size_t count = 0;
        if (!hits.empty())
            VisitHits([&](const PhysicsHit& hit) {
                hits[count++] = hit;
                if (count == hits.size())
                    m_length = -1.0f; // there is no room for more
            });
        return static_cast<int>(count);
    }

private:
    template <typename Visitor>
    void VisitHits(Visitor&& visit)
    {
        const auto test = [&](const PlacedCollider& collider) {
            if (!m_targets.Include(collider.Owner()))
                return;
            if (const auto hit = m_moving ? HitBySweep(collider) : HitByRay(collider))
                visit(*hit);
        };
        const ColliderTree& colliders = PhysicsWorld::Instance().Colliders();
        // A single target is tested directly, without the tree, so its shape and the length have
        // to be checked here.
        const PlacedCollider* only = m_targets.Only() ? PlacedCollider::Of(*m_targets.Only()) : nullptr;
        // Asks for the target itself, not for `only`: a target that is not placed must find
        // nothing instead of opening the search to all colliders.
        if (!m_targets.Only())
            colliders.VisitAlong(m_path, m_halfSize, m_length, test);
        else if (only && only->HasShape() && m_length >= 0.0f)
            test(*only);
    }

    std::optional<PhysicsHit> HitByRay(const PlacedCollider& collider) const
    {
        const RayEntry entry = collider.Shape()->CastRay(collider.Placement(), m_path, m_length);
        if (!entry.Found())
            return std::nullopt;
        return PhysicsHit{FromBullet(m_path.At(entry.distance)), FromBullet(entry.normal), entry.distance,
                          &collider.Owner()};
    }

    std::optional<PhysicsHit> HitBySweep(const PlacedCollider& collider) const
    {
        const auto entry = collider.Sweep(*m_moving, m_halfSize, m_path, m_length);
        if (!entry)
            return std::nullopt;
        // At distance 0 the shapes may overlap, and the gap's normal then tells the shortest way
        // out, which need not face the sweep. A sweep along (0, -1, 0) reports (0, 1, 0) instead.
        const btVector3 normal = entry->distance > 0.0f ? entry->gap.normal : -m_path.direction;
        return PhysicsHit{FromBullet(entry->gap.point), FromBullet(normal), entry->distance, &collider.Owner()};
    }

    Path m_path;
    float m_length;
    // Refers to the caller's targets, often a temporary, so a Cast must not outlive the query that
    // makes it.
    const QueryTargets& m_targets;
    std::optional<ConvexPiece> m_moving; // none for a ray
    btVector3 m_halfSize = {0.0f, 0.0f, 0.0f};
};

btBoxShape BoxOfHalfSize(const Vector3& halfSize)
{
    btBoxShape box(ToBullet(halfSize));
    // Bullet stores the half size less the margin and works it out anew here, so the outer size
    // stays as asked, even 0 on a flat axis.
    box.setMargin(0.0f); // sharp corners
    return box;
}

} // namespace

SceneObject* PhysicsHit::Object() const
{
    return collider ? collider->GetObject() : nullptr;
}

bool QueryTargets::Include(const Collider& collider) const
{
    // A single target is matched whatever its layer. Otherwise the layer's bit decides: with
    // DefaultLayers, bit 2 is 0, so a collider on layer 2 is left out.
    return m_only ? &collider == m_only : (m_layers >> collider.GetObject()->Layer() & 1u) != 0;
}

std::optional<PhysicsHit> Physics::CastRay(const Vector3& origin, const Vector3& direction, float length,
                                           const QueryTargets& targets)
{
    return Cast(origin, direction, length, targets).Nearest();
}

std::optional<PhysicsHit> Physics::CastLine(const Vector3& from, const Vector3& to, const QueryTargets& targets)
{
    // The length ends the ray exactly at `to`. Two equal points give a zero direction and so no
    // hit.
    return Cast(from, to - from, Distance(from, to), targets).Nearest();
}

std::optional<PhysicsHit> Physics::CastSphere(const Vector3& origin, float radius, const Vector3& direction,
                                              float length, const QueryTargets& targets)
{
    // Named here because the Cast keeps a reference to the shape. The rotation can stay at its
    // default, since a turned sphere is the same sphere.
    const btSphereShape sphere(radius);
    return Cast(sphere, origin, {}, direction, length, targets).Nearest();
}

std::optional<PhysicsHit> Physics::CastBox(const Vector3& centre, const Vector3& halfSize, const Vector3& direction,
                                           const Quaternion& rotation, float length, const QueryTargets& targets)
{
    const btBoxShape box = BoxOfHalfSize(halfSize);
    return Cast(box, centre, rotation, direction, length, targets).Nearest();
}

int Physics::CastRay(std::span<PhysicsHit> hits, const Vector3& origin, const Vector3& direction, float length,
                     const QueryTargets& targets)
{
    return Cast(origin, direction, length, targets).All(hits);
}

int Physics::CastSphere(std::span<PhysicsHit> hits, const Vector3& origin, float radius, const Vector3& direction,
                        float length, const QueryTargets& targets)
{
    const btSphereShape sphere(radius);
    return Cast(sphere, origin, {}, direction, length, targets).All(hits);
}

int Physics::CastBox(std::span<PhysicsHit> hits, const Vector3& centre, const Vector3& halfSize,
                     const Vector3& direction, const Quaternion& rotation, float length, const QueryTargets& targets)
{
    const btBoxShape box = BoxOfHalfSize(halfSize);
    return Cast(box, centre, rotation, direction, length, targets).All(hits);
}

void Physics::SetLayersMeet(int a, int b, bool meet)
{
    ContactRules::SetLayersMeet(a, b, meet);
    // Comes after the table has changed, so that contacts made under the old rule do not outlast
    // it.
    PhysicsWorld::Instance().Bodies().ForgetContacts();
}

Vector3 Physics::Gravity()
{
    // Down the y axis: a free fall of 2 seconds from rest covers 9.81 * 2 * 2 / 2 = 19.62 units.
    return {0.0f, -9.81f, 0.0f};
}

bool Physics::Simulating()
{
    return PhysicsWorld::Instance().Simulating();
}

void Physics::SetSimulating(bool simulating)
{
    PhysicsWorld::Instance().SetSimulating(simulating);
}

} // namespace engine
