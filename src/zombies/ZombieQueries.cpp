// Who is where: what weapons, companions and squads ask before they choose their targets.

#include "base/Sort.h"
#include "game/WorldManager.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

#include <algorithm>

using engine::Quaternion;
using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;

namespace
{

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
    offset.z = std::max(offset.z - by, 0.0f);
    return offset;
}

bool PointIsRightSideOfLine(Vector2 point, Vector2 start, Vector2 end)
{
    return (point.y - start.y) * (end.x - start.x) - (point.x - start.x) * (end.y - start.y) < 0.0f;
}

/// On the ground, between two edges across the aim; points on its border count.
struct Trapezoid
{
    Vector2 startL, startR, endL, endR;

    bool Contains(Vector2 point) const
    {
        return !PointIsRightSideOfLine(point, endL, startL) && !PointIsRightSideOfLine(point, startL, startR) &&
               !PointIsRightSideOfLine(point, startR, endR) && !PointIsRightSideOfLine(point, endR, endL);
    }
};

} // namespace

const ZombieManager::Handles& ZombieManager::DestructibleProps() const
{
    static const Handles none;
    return m_worldManager ? m_worldManager->DestructibleProps() : none;
}

/// The nearest first.
void ZombieManager::TakeCandidates(Targets& results) const
{
    base::StableSort(m_cachedHelpers,
                     [](const Candidate& a, const Candidate& b) { return a.distanceSq < b.distanceSq; });
    for (const Candidate& candidate : m_cachedHelpers)
        results.push_back(candidate.object);
    m_cachedHelpers.clear();
}

// Box

void ZombieManager::FindInBox(Targets& results, const Vector3& position, const Quaternion& rotation,
                              const TargetBox& box, bool zombiesOnly) const
{
    std::vector<WeaponTargetHelper>& found = m_tempWeaponTargetHelpers;
    found.clear();
    const Quaternion intoBox = rotation.Inverse();
    const auto look = [&](bool isProp) {
        return [&, isProp](SceneObject& object) {
            const Vector3 local = intoBox * (PlaceOf(object) - position);
            bool innerBox = false;
            if (WeaponTargetHelper::CheckPosition(local, box, innerBox))
                found.emplace_back(object, isProp ? Nearer(local, m_barrelZBiasDistance) : local, innerBox);
        };
    };
    ForEachValid(m_zombies, look(false));
    if (!zombiesOnly)
        ForEachValid(DestructibleProps(), look(true));
    base::StableSort(found, [this](const WeaponTargetHelper& a, const WeaponTargetHelper& b) {
        return a.SortCompare(b, m_useDoubleBoxTargeting);
    });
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
    const auto look = [&](SceneObject& object) {
        const Vector3 offset = PlaceOf(object) - origin;
        if (liesInAngle(offset) && (offset.Length() <= range || WasHitRecently(object)))
            m_cachedHelpers.push_back({&object, offset.LengthSquared()});
    };
    ForEachValid(m_zombies, look);
    if (!zombiesOnly)
        ForEachValid(DestructibleProps(), look);
    TakeCandidates(results);
}

void ZombieManager::GetZombiesInWedgeNonAlloc(Targets& results, const Vector3& origin, const Vector3& forward,
                                              float wedgeAngle, float wedgeRange, float wedgeHeight) const
{
    results.clear();
    const Vector3 ahead = forward.Normalised();
    FindInRange(results, origin, wedgeRange, false, [&](const Vector3& offset) {
        const Vector3 onGround = Vector3(offset.x, 0.0f, offset.z).Normalised();
        return offset.y <= wedgeHeight && engine::Angle(ahead, onGround) <= wedgeAngle / 2.0f;
    });
}

ZombieManager::Targets ZombieManager::GetZombiesInCone(const Vector3& origin, const Vector3& forward, float coneAngle,
                                                       float coneRange, bool zombiesOnly) const
{
    Targets results;
    const Vector3 ahead = forward.Normalised();
    FindInRange(results, origin, coneRange, zombiesOnly,
                [&](const Vector3& offset) { return engine::Angle(ahead, offset.Normalised()) < coneAngle / 2.0f; });
    return results;
}

// Sphere

void ZombieManager::GetZombiesInSphereNonAlloc(Targets& results, const Vector3& origin, float radius,
                                               bool includeDestructibles) const
{
    results.clear();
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
    const auto firstOwn = std::ssize(results);
    const auto look = [&](const Trapezoid& trapezoid, bool isProp) {
        return [&, isProp](SceneObject& object) {
            const Vector3 place = PlaceOf(object), offset = place - startPosition;
            if (!trapezoid.Contains(place.XZ()) ||
                std::find(results.begin() + firstOwn, results.end(), &object) != results.end())
                return;
            const Vector3 counted = isProp && offset.z > 0.0f ? Nearer(offset, m_barrelZBiasDistance) : offset;
            m_cachedHelpers.push_back({&object, counted.LengthSquared()});
        };
    };
    const Vector2 start = startPosition.XZ();
    const Vector2 forward = (rotation * Vector3::Forward()).XZ();
    for (const auto& shape : shapes)
    {
        float length = 0.0f;
        for (size_t edge = 1; edge < shape.Data.size(); ++edge)
        {
            // The edges lie across the road, however the aim is turned.
            const Vector2 near = {shape.Data[edge - 1].x / 2.0f, 0.0f}, far = {shape.Data[edge].x / 2.0f, 0.0f};
            length += shape.Data[edge - 1].y;
            const Vector2 from = start + forward * length, to = from + forward * shape.Data[edge].y;
            const Trapezoid trapezoid{.startL = from - near, .startR = from + near, .endL = to - far, .endR = to + far};
            ForEachValid(m_zombies, look(trapezoid, false));
            ForEachValid(DestructibleProps(), look(trapezoid, true));
            TakeCandidates(results);
        }
    }
}
