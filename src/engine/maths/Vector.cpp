/*
 * Works out angles, projections, blends and limited steps for the vector types. The public
 * functions share a few private helpers: both Angle overloads end in AngleFrom, both MoveTowards
 * in StepTowards, and Slerp and RotateTowards treat direction and length apart, with Turn for the
 * direction. Vectors too short to have a direction are caught before any turning, and those two
 * functions then fall back to a straight blend or step.
 */
#include "engine/maths/Vector.h"

#include "base/Math.h"
#include "engine/maths/Numbers.h"

#include <algorithm>
#include <cmath>

namespace engine
{

namespace
{

/// Product of squared lengths below which two vectors have no angle between them.
constexpr float ShortestForAngle = 1e-15f;

// Takes the product of both squared lengths, so one root serves for two. The clamp matters because
// rounding can push the cosine of parallel vectors just past 1, where the arc cosine is undefined.
float AngleFrom(float dot, float squaredLengths)
{
    if (squaredLengths < ShortestForAngle)
        return 0.0f;
    return base::Acos(std::clamp(dot / std::sqrt(squaredLengths), -1.0f, 1.0f)) * RadiansToDegrees;
}

/// Any unit vector at a right angle to this unit vector.
Vector3 Perpendicular(const Vector3& unit)
{
    // The helper must not be nearly parallel to the unit vector, or the cross product would be too
    // short to normalise.
    const Vector3 helper = std::abs(unit.y) < 0.9f ? Vector3::Up() : Vector3::Right();
    return Cross(helper, unit).Normalised();
}

/// Turns one unit vector towards another by an angle in radians, which must not pass it.
Vector3 Turn(const Vector3& from, const Vector3& to, float radians)
{
    // What is left of `to` without its share along `from`; the two then span the plane of the
    // turn. Normalised yields either length 1 or exactly zero, so the test against 0.5 tells them
    // apart.
    Vector3 side = (to - from * Dot(from, to)).Normalised();
    if (side.LengthSquared() < 0.5f) // parallel or opposite: every way round is as good
        side = Perpendicular(from);
    return from * base::Cos(radians) + side * base::Sin(radians);
}

float RadiansBetween(const Vector3& unitA, const Vector3& unitB)
{
    return base::Acos(std::clamp(Dot(unitA, unitB), -1.0f, 1.0f));
}

template <typename Vector>
Vector StepTowards(const Vector& from, const Vector& to, float furthest)
{
    const Vector way = to - from;
    const float length = way.Length();
    // A step of 3 from 0 towards 10 gives 3, and a step of 12 gives exactly 10. A negative step
    // skips the second test and moves away without limit. Length 0 must return here, before the
    // division.
    if (length == 0.0f || (furthest >= 0.0f && length <= furthest))
        return to;
    return from + way / length * furthest;
}

} // namespace

float Angle(const Vector3& a, const Vector3& b)
{
    return AngleFrom(Dot(a, b), a.LengthSquared() * b.LengthSquared());
}

float Angle(Vector2 a, Vector2 b)
{
    return AngleFrom(Dot(a, b), a.LengthSquared() * b.LengthSquared());
}

Vector3 ProjectOnPlane(const Vector3& v, const Vector3& normal)
{
    return v - Project(v, normal);
}

Vector3 Project(const Vector3& v, const Vector3& onto)
{
    const float squared = onto.LengthSquared();
    // Dividing by the squared length spares `onto` from being a unit vector: (3, 4, 0) onto (2, 0,
    // 0) is 6 / 4 times it, (3, 0, 0). A vanishing `onto` gives zero, so ProjectOnPlane then
    // returns `v` unchanged.
    return squared < SmallestFloat ? Vector3() : onto * (Dot(v, onto) / squared);
}

Vector3 Reflect(const Vector3& v, const Vector3& normal)
{
    return v - normal * (2.0f * Dot(v, normal));
}

Vector3 Min(const Vector3& a, const Vector3& b)
{
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::min(a.z, b.z)};
}

Vector3 Max(const Vector3& a, const Vector3& b)
{
    return {std::max(a.x, b.x), std::max(a.y, b.y), std::max(a.z, b.z)};
}

Vector3 ClampLength(const Vector3& v, float longest)
{
    const float length = v.Length();
    return length > longest ? v / length * longest : v;
}

Vector2 Lerp(Vector2 a, Vector2 b, float t)
{
    return a + (b - a) * Clamp01(t);
}

Vector3 Lerp(const Vector3& a, const Vector3& b, float t)
{
    return a + (b - a) * Clamp01(t);
}

Vector3 LerpUnclamped(const Vector3& a, const Vector3& b, float t)
{
    return a + (b - a) * t;
}

Vector3 Slerp(const Vector3& a, const Vector3& b, float t)
{
    const Vector3 from = a.Normalised();
    const Vector3 to = b.Normalised();
    if (from == Vector3() || to == Vector3())
        return Lerp(a, b, t);
    const float part = Clamp01(t);
    // Halfway from (2, 0, 0) to (0, 4, 0) the direction has turned 45 degrees and the length is 3.
    return Turn(from, to, RadiansBetween(from, to) * part) * Lerp(a.Length(), b.Length(), part);
}

Vector2 MoveTowards(Vector2 from, Vector2 to, float furthest)
{
    return StepTowards(from, to, furthest);
}

Vector3 MoveTowards(const Vector3& from, const Vector3& to, float furthest)
{
    return StepTowards(from, to, furthest);
}

Vector3 RotateTowards(const Vector3& from, const Vector3& to, float radians, float lengthStep)
{
    const Vector3 fromDirection = from.Normalised();
    const Vector3 toDirection = to.Normalised();
    if (fromDirection == Vector3() || toDirection == Vector3())
        return MoveTowards(from, to, lengthStep);

    const float angle = RadiansBetween(fromDirection, toDirection);
    const float length = MoveTowards(from.Length(), to.Length(), lengthStep);
    // Returning the target direction itself avoids overshoot and the rounding of Turn. For a
    // negative step, 90 degrees between the directions leave 90 to turn back before the result
    // faces away from `to`.
    if (angle <= radians)
        return toDirection * length;
    // A negative step turns away, at most until the opposite direction.
    return Turn(fromDirection, toDirection, std::max(radians, angle - Pi)) * length;
}

} // namespace engine
