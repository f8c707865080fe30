// Who is where: what weapons, companions and squads ask before they choose their targets.

#include "game/WorldManager.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

#include <algorithm>
#include <optional>
#include <utility>

using engine::Quaternion;
using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;

namespace
{

// Skips handles that are no longer valid. It walks the list itself, not a copy, so the visitor
// must not add to it or remove from it.
template <typename Visitor>
void ForEachValid(const ZombieManager::Handles& handles, const Visitor& visit)
{
    for (const GameObjectPoolReference& handle : handles)
        if (handle.IsValid())
            visit(*handle.Instance());
}

Vector3 PlaceOf(const SceneObject& object)
{
    return object.Transform().Position();
}

bool WasHitRecently(const SceneObject& object)
{
    const auto* zombie = object.GetComponent<ZombieBehaviour>();
    return zombie && zombie->RecentlyDamaged();
}

/// Props are taken as a little nearer than they are.
Vector3 Nearer(Vector3 offset, float by)
{
    // Held at zero, so that a close prop does not end up behind the origin: moved by 1.5, one at 4
    // comes to 2.5 and one at 1 to 0.
    offset.z = std::max(offset.z - by, 0.0f);
    return offset;
}

/// Behind its equals. Unlike a sort, this needs no second list.
template <typename T, typename Less>
void InsertInOrder(std::vector<T>& sorted, const T& item, const Less& less)
{
    // This needs the list to be in the same order already. As zombies are looked at before props,
    // a zombie stays ahead of a prop that ranks equal.
    sorted.insert(std::upper_bound(sorted.begin(), sorted.end(), item, less), item);
}

// The sign of the cross product tells the side; a point on the line itself is not to its right.
// From (0, 0) to (0, 1), the point (1, 0) gives -1 and so lies right.
bool PointIsRightSideOfLine(Vector2 point, Vector2 start, Vector2 end)
{
    return (point.y - start.y) * (end.x - start.x) - (point.x - start.x) * (end.y - start.y) < 0.0f;
}

/// On the ground, across the road, however the aim is turned.
struct Edge
{
    Vector2 left;
    Vector2 right;
};

Edge EdgeAround(Vector2 centre, float width)
{
    const Vector2 half = {width / 2.0f, 0.0f};
    return {.left = centre - half, .right = centre + half};
}

/// Whether the point lies between the two edges; the border counts.
bool CheckTrapezoid(Vector2 point, const Edge& start, const Edge& end)
{
    // Goes round the corners with the inside on the left, so a point to the right of one side is
    // out. This needs the end edge to have the greater y; the other way round, no point between
    // the edges would pass.
    return !PointIsRightSideOfLine(point, end.left, start.left) &&
           !PointIsRightSideOfLine(point, start.left, start.right) &&
           !PointIsRightSideOfLine(point, start.right, end.right) &&
           !PointIsRightSideOfLine(point, end.right, end.left);
}

} // namespace

const ZombieManager::Handles& ZombieManager::DestructibleProps() const
{
    // Gives the reference something lasting to point at while there is no world manager.
    static const Handles none;
    return m_worldManager ? m_worldManager->DestructibleProps() : none;
}

/// The nearest stay first.
void ZombieManager::AddCandidate(SceneObject& object, const Vector3& offset) const
{
    // Squares give the same order as distances. The list is not emptied here; whoever starts a
    // query does that first.
    InsertInOrder(m_cachedHelpers, {.object = &object, .distanceSq = offset.LengthSquared()},
                  [](const Candidate& a, const Candidate& b) { return a.distanceSq < b.distanceSq; });
}

// Box

void ZombieManager::FindInBox(Targets& results, const Vector3& position, const Quaternion& rotation,
                              const TargetBox& box, bool zombiesOnly) const
{
    // A member list that keeps its contents until the next query clears it, so two queries must
    // not use it at the same time.
    std::vector<WeaponTargetHelper>& found = m_tempWeaponTargetHelpers;
    found.clear();
    const Quaternion intoBox = rotation.Inverse();
    const auto comesFirst = [this](const WeaponTargetHelper& a, const WeaponTargetHelper& b) {
        return a.SortCompare(b, m_useDoubleBoxTargeting);
    };
    const auto look = [&](SceneObject& object, bool isProp) {
        const Vector3 local = intoBox * (PlaceOf(object) - position);
        bool innerBox = false;
        // The true place decides whether a prop is in the box; the shortened one goes into the
        // entry that is sorted. With a bias of 1, a prop at 5 is tested at 5 and ranked at 4.
        if (WeaponTargetHelper::CheckPosition(local, box, innerBox))
            InsertInOrder(found, {object, isProp ? Nearer(local, m_barrelZBiasDistance) : local, innerBox}, comesFirst);
    };
    ForEachValid(m_zombies, [&](SceneObject& zombie) { look(zombie, false); });
    if (!zombiesOnly)
        ForEachValid(DestructibleProps(), [&](SceneObject& prop) { look(prop, true); });
    for (const WeaponTargetHelper& target : found)
        results.push_back(target.GetZombie());
}

void ZombieManager::GetZombiesInBoxNonAlloc(Targets& results, const Vector3& boxPosition, const Quaternion& boxRotation,
                                            float boxWidth, float boxEnd, float boxStart, float boxHeight,
                                            float innerBoxWidth) const
{
    results.clear();
    FindInBox(results, boxPosition, boxRotation,
              {.width = boxWidth, .innerWidth = innerBoxWidth, .start = boxStart, .end = boxEnd, .height = boxHeight},
              false);
}

ZombieManager::Targets ZombieManager::GetZombiesInBox(const Vector3& boxPosition, const Quaternion& boxRotation,
                                                      float boxWidth, float boxEnd, float boxStart, float boxHeight,
                                                      float innerBoxWidth, bool zombiesOnly) const
{
    Targets results;
    FindInBox(results, boxPosition, boxRotation,
              {.width = boxWidth, .innerWidth = innerBoxWidth, .start = boxStart, .end = boxEnd, .height = boxHeight},
              zombiesOnly);
    return results;
}

// Wedge and cone

template <typename Test>
void ZombieManager::FindInRange(Targets& results, const Vector3& origin, float range, bool zombiesOnly,
                                const Test& liesInAngle) const
{
    m_cachedHelpers.clear();
    const auto look = [&](SceneObject& object) {
        const Vector3 offset = PlaceOf(object) - origin;
        // A recent hit lifts the limit of range but not that of angle: with a range of 10, a
        // zombie at 12 that was just shot is found if it stands in the right direction.
        if (liesInAngle(offset) && (offset.Length() <= range || WasHitRecently(object)))
            AddCandidate(object, offset);
    };
    ForEachValid(m_zombies, look);
    if (!zombiesOnly)
        ForEachValid(DestructibleProps(), look);
    for (const Candidate& candidate : m_cachedHelpers)
        results.push_back(candidate.object);
}

void ZombieManager::GetZombiesInWedgeNonAlloc(Targets& results, const Vector3& origin, const Vector3& forward,
                                              float wedgeAngle, float wedgeRange, float wedgeHeight) const
{
    results.clear();
    const Vector3 ahead = forward.Normalised();
    FindInRange(results, origin, wedgeRange, false, [&](const Vector3& offset) {
        // Flattened, so that standing higher or lower does not widen the angle; height has its own
        // limit, upwards only. An angle of 60 reaches 30 to each side.
        const Vector3 onGround = Vector3(offset.x, 0.0f, offset.z).Normalised();
        return offset.y <= wedgeHeight && engine::Angle(ahead, onGround) <= wedgeAngle / 2.0f;
    });
}

ZombieManager::Targets ZombieManager::GetZombiesInCone(const Vector3& origin, const Vector3& forward, float coneAngle,
                                                       float coneRange, bool zombiesOnly) const
{
    Targets results;
    const Vector3 ahead = forward.Normalised();
    // Measured in three dimensions, so height counts as angle here, and a target exactly on the
    // border is out.
    FindInRange(results, origin, coneRange, zombiesOnly,
                [&](const Vector3& offset) { return engine::Angle(ahead, offset.Normalised()) < coneAngle / 2.0f; });
    return results;
}

// Sphere

void ZombieManager::GetZombiesInSphereNonAlloc(Targets& results, const Vector3& origin, float radius,
                                               bool includeDestructibles) const
{
    results.clear();
    // The border counts. What is found keeps the order of the lists and is not sorted by distance.
    const auto look = [&](SceneObject& object) {
        if ((PlaceOf(object) - origin).LengthSquared() <= radius * radius)
            results.push_back(&object);
    };
    ForEachValid(m_zombies, look);
    if (includeDestructibles)
        ForEachValid(DestructibleProps(), look);
}

ZombieManager::Targets ZombieManager::GetZombiesInSphere(const Vector3& origin, float radius,
                                                         bool includeDestructibles) const
{
    Targets results;
    GetZombiesInSphereNonAlloc(results, origin, radius, includeDestructibles);
    return results;
}

// Trapezoids

void ZombieManager::GetZombiesInMultipleTrapezoidsNonAlloc(
    Targets& results, const Vector3& startPosition, const Quaternion& rotation,
    const std::vector<MultiTrapezoidAimingData::ShapeDefinition>& shapes) const
{
    // Sorted once by distance from the start, before the shapes are looked at, so each trapezoid
    // yields its nearest first.
    m_cachedHelpers.clear();
    ForEachValid(m_zombies, [&](SceneObject& zombie) { AddCandidate(zombie, PlaceOf(zombie) - startPosition); });
    ForEachValid(DestructibleProps(), [&](SceneObject& prop) {
        const Vector3 offset = PlaceOf(prop) - startPosition;
        // Behind the start the offset stays as it is: Nearer would lift a z of -2 to 0 and rank
        // the prop too near.
        AddCandidate(prop, offset.z > 0.0f ? Nearer(offset, m_barrelZBiasDistance) : offset);
    });
    // Taking a candidate empties its entry, so one that lies in two trapezoids, or on the edge
    // they share, is returned once.
    const auto takeBetween = [&](const Edge& start, const Edge& end) {
        for (Candidate& candidate : m_cachedHelpers)
            if (candidate.object && CheckTrapezoid(PlaceOf(*candidate.object).XZ(), start, end))
                results.push_back(std::exchange(candidate.object, nullptr));
    };
    const Vector2 forward = (rotation * Vector3::Forward()).XZ();
    for (const auto& shape : shapes)
    {
        // Each shape begins anew at the start position, and each entry adds its length to those
        // before. Entries of (2, 0), (4, 5) and (6, 5) put edges 2, 4 and 6 wide at 0, 5 and 10,
        // which makes two trapezoids; a single entry makes none.
        float length = 0.0f;
        std::optional<Edge> previous;
        for (const Vector2& widthAndLength : shape.Data)
        {
            length += widthAndLength.y;
            const Edge edge = EdgeAround(startPosition.XZ() + forward * length, widthAndLength.x);
            if (previous)
                takeBetween(*previous, edge);
            previous = edge;
        }
    }
}
