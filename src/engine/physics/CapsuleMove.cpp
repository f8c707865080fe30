/*
 * Moves an upright capsule among the colliders near it and finds where it ends, whether it stands
 * and what it met. The constructor does the whole move: it gathers obstacles, pushes the capsule
 * out of overlaps, then goes up, sideways and down. Each leg goes through Advance, which asks
 * Sweep for the nearest obstacle, shifts m_position and notes the touch. Obstacles must be
 * gathered first, since sweeps look nowhere else and hits point into their list.
 */
#include "engine/physics/CapsuleMove.h"

#include "engine/objects/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/ColliderTree.h"
#include "engine/physics/ContactRules.h"
#include "engine/physics/ConvexSweep.h"
#include "engine/physics/PlacedCollider.h"

#include <algorithm>
#include <utility>

namespace engine
{

namespace
{

constexpr float Clearance = 0.002f;  // kept from everything, so that gliding along it is free
constexpr float GroundReach = 0.02f; // ground this far below still carries
constexpr float ShortestWay = 1e-5f;
constexpr int MostTurns = 5; // surfaces met in one pass

} // namespace

// The collider's shape must be a btCapsuleShape, as the cast is unchecked, and must outlive this
// object, which only refers to it.
CapsuleMove::CapsuleMove(const PlacedCollider& capsule, const ColliderTree& tree, const Walker& walker,
                         const btVector3& displacement)
    : m_shape(static_cast<const btCapsuleShape&>(capsule.Shape()->Bullet())),
      m_halfSize(capsule.BoxAround().HalfSize()), m_walker(walker), m_position(capsule.Placement().getOrigin())
{
    CollectObstacles(capsule, tree, displacement.length() + walker.stepHeight + GroundReach);
    LeaveObstacles();

    const float rise = displacement.y();
    const btVector3 sideways(displacement.x(), 0.0f, displacement.z());
    if (rise > 0.0f)
        Advance({0.0f, rise, 0.0f});
    if (sideways.length2() > ShortestWay * ShortestWay)
        Walk(sideways);
    if (rise < 0.0f)
        Sink(-rise);
    // Going up leaves it ungrounded, or a jump would end as it begins. Otherwise ground just below
    // still counts, as after a level walk, which runs no Sink.
    if (!m_grounded && rise <= 0.0f)
    {
        const auto ground = Sweep({0.0f, -1.0f, 0.0f}, GroundReach);
        m_grounded = ground && CanStandOn(ground->normal);
    }
}

void CapsuleMove::CollectObstacles(const PlacedCollider& capsule, const ColliderTree& tree, float reach)
{
    const Box near = capsule.BoxAround().Grown(btVector3(reach, reach, reach));
    const SceneObject* own = capsule.Owner().GetObject();
    tree.VisitNear(near, [&](PlacedCollider& other) {
        if (other.Owner().IsTrigger() || other.Owner().GetObject()->IsBelow(own) ||
            !ContactRules::MayMeet(capsule, other))
            return;
        other.Shape()->VisitPieces(other.Placement(), near, [&](const ConvexPiece& piece) {
            // Triangle pieces live only for the visit, so they are copied. The null shape tells
            // Piece() to use that copy; a pointer to it would dangle once the vector grows.
            const bool isTriangle = !other.Shape()->IsConvex();
            Obstacle& obstacle = m_obstacles.emplace_back();
            obstacle.collider = &other.Owner();
            obstacle.shape = isTriangle ? nullptr : &piece.shape;
            if (isTriangle)
                obstacle.triangle = static_cast<const btTriangleShape&>(piece.shape);
            obstacle.placement = piece.placement;
            piece.shape.getAabb(piece.placement, obstacle.box.min, obstacle.box.max);
        });
    });
}

/// Somebody may have put the capsule into something, or something into it.
void CapsuleMove::LeaveObstacles()
{
    constexpr int mostPushes = 4;
    for (int push = 0; push < mostPushes; ++push)
    {
        bool free = true;
        for (const Obstacle& obstacle : m_obstacles)
        {
            if (!obstacle.box.Touches(Box{m_position, m_position}.Grown(m_halfSize)))
                continue;
            const Gap gap = MeasureGap(Capsule(), obstacle.Piece());
            if (gap.distance >= 0.0f)
                continue;
            // An overlap is a negative distance: 0.05 deep moves it 0.052 along the normal, out
            // and clear by Clearance. This may push it into something else, hence the rounds.
            m_position += gap.normal * (Clearance - gap.distance);
            free = false;
        }
        if (free)
            return;
    }
}

void CapsuleMove::Walk(const btVector3& way)
{
    const btVector3 start = m_position;
    const std::vector<Touch> touchesAtStart = m_touches;
    if (!Glide(way) || !m_walker.grounded)
        return;

    // A wall, but perhaps a low one: then it is stepped on, and no obstacle at all.
    const btVector3 stopped = m_position;
    // The step is tried from the start with the old touches, so that the wall is not reported if
    // the step succeeds.
    const std::vector<Touch> touchesAtWall = std::exchange(m_touches, touchesAtStart);
    m_position = start;
    Advance({0.0f, m_walker.stepHeight, 0.0f});
    const float climbed = m_position.y() - start.y();
    Glide(way);
    const auto ground = Advance({0.0f, -climbed, 0.0f});
    // The step must bring it further along the way than the wall let it, and not end on a steep
    // slope; else the stop at the wall stands, with its touches.
    const bool further = (m_position - stopped).dot(way) > ShortestWay * way.length();
    if (further && (!ground || CanStandOn(ground->normal)))
        return;
    m_position = stopped;
    m_touches = touchesAtWall;
}

bool CapsuleMove::Glide(btVector3 way)
{
    bool wall = false;
    btVector3 lastWall(0.0f, 0.0f, 0.0f);
    for (int turn = 0; turn < MostTurns && way.length2() > ShortestWay * ShortestWay; ++turn)
    {
        const btVector3 from = m_position;
        const auto hit = Advance(way);
        if (!hit)
            return wall;
        way -= m_position - from;
        // On ground the way keeps x and z and gets the y that makes it run along the surface: with
        // normal (-0.6, 0.8, 0) and x = 1, y is 0.75.
        if (CanStandOn(hit->normal))
        {
            // Uphill it gets as far as on the flat.
            way.setY(-(way.x() * hit->normal.x() + way.z() * hit->normal.z()) / hit->normal.y());
            continue;
        }
        // The normal is laid flat, so that a steep slope stops it like an upright wall and is not
        // glided up.
        btVector3 across(hit->normal.x(), 0.0f, hit->normal.z());
        if (across.length2() < SIMD_EPSILON)
            return true; // a ceiling that comes down
        across.normalize();
        way.setY(0.0f);
        // Only the part into the wall goes: (3, 0, 4) against a wall facing (-1, 0, 0) leaves (0,
        // 0, 4).
        way -= across * btMin(way.dot(across), 0.0f);
        if (wall && way.dot(lastWall) < 0.0f)
            return true; // a corner
        lastWall = across;
        wall = true;
    }
    return wall;
}

void CapsuleMove::Sink(float depth)
{
    btVector3 way(0.0f, -depth, 0.0f);
    for (int turn = 0; turn < MostTurns && way.length2() > ShortestWay * ShortestWay; ++turn)
    {
        const btVector3 from = m_position;
        const auto hit = Advance(way);
        if (!hit)
            return;
        if (CanStandOn(hit->normal))
        {
            m_grounded = true;
            return;
        }
        way -= m_position - from;
        // What is left slides down the slope: (0, -1, 0) on normal (0.8, 0.6, 0) becomes (0.48,
        // -0.64, 0).
        way -= hit->normal * way.dot(hit->normal);
    }
    m_grounded = true; // wedged between slopes
}

std::optional<CapsuleMove::Hit> CapsuleMove::Sweep(const btVector3& direction, float length) const
{
    std::optional<Hit> first;
    const Path path(m_position, direction);
    for (const Obstacle& obstacle : m_obstacles)
    {
        const btVector3 slack(Clearance, Clearance, Clearance);
        float enter, leave;
        // Growing the box by the capsule's half size lets the capsule count as a point: a cheap
        // test before the exact one.
        if (!path.Crosses(obstacle.box.Grown(m_halfSize + slack), length, enter, leave))
            continue;
        const auto entry = SweepConvex(Capsule(), direction, enter, length, obstacle.Piece());
        // Surfaces it moves along or away from do not stop it, or it could not leave a wall it
        // touches. Advance relies on this to divide by a positive approach.
        if (!entry || entry->gap.normal.dot(direction) >= 0.0f)
            continue;
        // Shortened, so that later obstacles count only if met sooner.
        length = entry->distance;
        first = Hit{entry->distance, &obstacle, entry->gap.normal};
    }
    return first;
}

std::optional<CapsuleMove::Hit> CapsuleMove::Advance(const btVector3& way)
{
    const float length = way.length();
    if (length < ShortestWay)
        return std::nullopt;
    const btVector3 direction = way / length;
    // Looks a little further, to stop in time.
    auto hit = Sweep(direction, length + Clearance);
    float distance = length;
    if (hit)
    {
        // The gap shrinks by approach for each unit of way, so a slanted hit stops earlier: at 0.5
        // it takes 0.004 of way to keep 0.002 of gap. The clamp forbids moving back.
        const float approach = -hit->normal.dot(direction);
        distance = btClamped(hit->distance - Clearance / approach, 0.0f, length);
        NoteTouch(*hit, direction);
    }
    m_position += direction * distance;
    return hit;
}

void CapsuleMove::NoteTouch(const Hit& hit, const btVector3& direction)
{
    Collider* collider = hit.obstacle->collider;
    if (std::ranges::find(m_touches, collider, &Touch::collider) == m_touches.end())
        m_touches.push_back({collider, hit.normal, direction});
}

} // namespace engine
