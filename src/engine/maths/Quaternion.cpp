/*
 * Builds rotations from angles, axes and directions, reads angles back, and blends between
 * rotations. Input without a usable direction or length gives the identity instead of a division
 * by zero. A quaternion and its negative mean the same rotation, so comparing and blending look at
 * the sign of their dot product and take the shorter way. Angle and the blends expect unit length;
 * the builders supply it.
 */
#include "engine/maths/Quaternion.h"

#include "base/Math.h"
#include "engine/maths/Numbers.h"

#include <algorithm>
#include <cmath>

namespace engine
{

namespace
{

/// The rotation whose matrix has these columns, which stand at right angles to each other.
Quaternion FromAxes(const Vector3& right, const Vector3& up, const Vector3& forward)
{
    // For a unit quaternion the trace is 4w² - 1, so a positive one means w is large enough to
    // divide by. `s` is then 4w: the identity has trace 3, s = 4 and w = 1.
    const float trace = right.x + up.y + forward.z;
    if (trace > 0.0f)
    {
        const float s = std::sqrt(trace + 1.0f) * 2.0f;
        return Quaternion((up.z - forward.y) / s, (forward.x - right.z) / s, (right.y - up.x) / s, s / 4).Normalised();
    }
    // With w small, the largest diagonal entry tells which of x, y and z is largest. Dividing by
    // that one keeps the divisor well away from zero.
    if (right.x >= up.y && right.x >= forward.z)
    {
        const float s = std::sqrt(1.0f + right.x - up.y - forward.z) * 2.0f;
        return Quaternion(s / 4, (right.y + up.x) / s, (forward.x + right.z) / s, (up.z - forward.y) / s).Normalised();
    }
    if (up.y >= forward.z)
    {
        const float s = std::sqrt(1.0f + up.y - right.x - forward.z) * 2.0f;
        return Quaternion((right.y + up.x) / s, s / 4, (up.z + forward.y) / s, (forward.x - right.z) / s).Normalised();
    }
    const float s = std::sqrt(1.0f + forward.z - right.x - up.y) * 2.0f;
    return Quaternion((forward.x + right.z) / s, (up.z + forward.y) / s, s / 4, (right.y - up.x) / s).Normalised();
}

Quaternion Scaled(const Quaternion& q, float f)
{
    return {q.x * f, q.y * f, q.z * f, q.w * f};
}

Quaternion Sum(const Quaternion& a, const Quaternion& b)
{
    return {a.x + b.x, a.y + b.y, a.z + b.z, a.w + b.w};
}

/// Degrees in [0, 360).
float FullCircle(double radians)
{
    const double degrees = radians * (180.0 / 3.14159265358979323846);
    const float result = static_cast<float>(degrees < 0.0 ? degrees + 360.0 : degrees);
    // A tiny negative angle plus 360 can round to 360 as a float, which is outside the range.
    return result < 360.0f ? result : 0.0f;
}

} // namespace

// Roll about Z acts first, then pitch about X, then yaw about Y. EulerAngles takes the same order
// apart, so the two must change together.
Quaternion Quaternion::Euler(const Vector3& degrees)
{
    const Vector3 half = degrees * (DegreesToRadians / 2);
    const Quaternion pitch(base::Sin(half.x), 0, 0, base::Cos(half.x));
    const Quaternion yaw(0, base::Sin(half.y), 0, base::Cos(half.y));
    const Quaternion roll(0, 0, base::Sin(half.z), base::Cos(half.z));
    return yaw * pitch * roll;
}

Quaternion Quaternion::AngleAxis(float degrees, const Vector3& axis)
{
    // The axis may have any length; one without direction gives the identity.
    const Vector3 unit = axis.Normalised();
    if (unit == Vector3())
        return {};
    const float half = degrees * (DegreesToRadians / 2);
    const Vector3 part = unit * base::Sin(half);
    return {part.x, part.y, part.z, base::Cos(half)};
}

Quaternion Quaternion::LookRotation(const Vector3& forward, const Vector3& up)
{
    const Vector3 ahead = forward.Normalised();
    if (ahead == Vector3())
        return {};
    // `up` is only a hint and needn't stand at right angles to `forward`: the true up is worked
    // out again from the other two axes.
    const Vector3 right = Cross(up.Normalised(), ahead).Normalised();
    if (right == Vector3()) // no way to tell which side is up
        return FromTo(Vector3::Forward(), ahead);
    return FromAxes(right, Cross(ahead, right), ahead);
}

Quaternion Quaternion::FromTo(const Vector3& from, const Vector3& to)
{
    const Vector3 a = from.Normalised();
    const Vector3 b = to.Normalised();
    if (a == Vector3() || b == Vector3())
        return {};
    const float dot = engine::Dot(a, b);
    // For opposite directions the cross product and 1 + dot both vanish, leaving nothing to
    // normalise. Half a turn about any axis at right angles to `a` does it.
    if (dot < -0.999999f)
    {
        // Picks a helper axis that isn't nearly parallel to `a`, or this cross product would
        // vanish as well.
        const Vector3 axis = Cross(a, std::abs(a.x) < 0.9f ? Vector3::Right() : Vector3::Up());
        return AngleAxis(180.0f, axis);
    }
    const Vector3 axis = Cross(a, b);
    // Adding 1 to the cosine halves the angle once normalised: at 90 degrees the axis has length 1
    // and w is 1, so both become 0.707, the sine and cosine of 45.
    return Quaternion(axis.x, axis.y, axis.z, 1.0f + dot).Normalised();
}

Quaternion Quaternion::Inverse() const
{
    const float squared = Dot(*this);
    // Dividing by the squared length makes this right for quaternions that aren't of unit length.
    return squared > 0.0f ? Scaled(Conjugate(), 1.0f / squared) : Quaternion();
}

Quaternion Quaternion::Normalised() const
{
    const float length = std::sqrt(Dot(*this));
    return length > SmallestFloat ? Scaled(*this, 1.0f / length) : Quaternion();
}

Vector3 Quaternion::EulerAngles() const
{
    // In double precision: close to straight up and down, single steps of a float would show as whole degrees.
    const double length = std::sqrt(double(x) * x + double(y) * y + double(z) * z + double(w) * w);
    if (length == 0.0)
        return {};
    const double qx = x / length, qy = y / length, qz = z / length, qw = w / length;
    // The forward axis after rotation. Roll leaves it alone, so pitch and yaw can be read from it.
    const double forwardX = 2 * (qx * qz + qw * qy);
    const double forwardY = 2 * (qy * qz - qw * qx);
    const double forwardZ = 1 - 2 * (qx * qx + qy * qy);
    const double level = std::hypot(forwardX, forwardZ);
    // `level` is never negative, so pitch lies within -90 to 90 before FullCircle; looking up by
    // 30 degrees comes out as 330.
    const double pitch = std::atan2(-forwardY, level);

    constexpr double StraightUpOrDown = 1e-4;
    if (level < StraightUpOrDown) // yaw and roll turn about the same axis: all of it counts as yaw
    {
        const double rightX = 1 - 2 * (qy * qy + qz * qz);
        const double rightZ = 2 * (qx * qz - qw * qy);
        return {FullCircle(pitch), FullCircle(std::atan2(-rightZ, rightX)), 0.0f};
    }
    const double rightY = 2 * (qx * qy + qw * qz);
    const double upY = 1 - 2 * (qx * qx + qz * qz);
    // `rightY` and `upY` both carry the cosine of the pitch as a factor. It is positive here and
    // cancels within atan2, leaving the roll.
    return {FullCircle(pitch), FullCircle(std::atan2(forwardX, forwardZ)), FullCircle(std::atan2(rightY, upY))};
}

float Angle(const Quaternion& a, const Quaternion& b)
{
    // Rounding can push the dot product just over 1, where the arc cosine is undefined.
    const float dot = std::min(std::abs(a.Dot(b)), 1.0f);
    // Angles below about 0.16 degrees count as 0, which RotateTowards takes as having arrived.
    return dot > 0.999999f ? 0.0f : base::Acos(dot) * 2.0f * RadiansToDegrees;
}

Quaternion Lerp(const Quaternion& a, const Quaternion& b, float t)
{
    const float part = Clamp01(t);
    // Turning `b` to the same side as `a` avoids the long way round, and a sum that nearly cancels
    // out.
    const float sign = a.Dot(b) < 0.0f ? -1.0f : 1.0f;
    return Sum(Scaled(a, 1.0f - part), Scaled(b, part * sign)).Normalised();
}

Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t)
{
    return SlerpUnclamped(a, b, Clamp01(t));
}

// `t` outside 0 to 1 carries on along the same arc, beyond `b` or back behind `a`.
Quaternion SlerpUnclamped(const Quaternion& a, const Quaternion& b, float t)
{
    const float dot = a.Dot(b);
    const float sign = dot < 0.0f ? -1.0f : 1.0f;
    const float cosine = std::min(std::abs(dot), 1.0f);
    if (cosine > 0.9995f) // so close that the sines below would lose their digits
        return Sum(Scaled(a, 1.0f - t), Scaled(b, t * sign)).Normalised();
    const float angle = base::Acos(cosine);
    const float sine = base::Sin(angle);
    return Sum(Scaled(a, base::Sin((1.0f - t) * angle) / sine), Scaled(b, base::Sin(t * angle) / sine * sign))
        .Normalised();
}

Quaternion RotateTowards(const Quaternion& from, const Quaternion& to, float degrees)
{
    const float angle = Angle(from, to);
    // The test for 0 also guards the division. At 90 degrees apart, a step of 30 gives t = 1/3;
    // the limit of 1 stops at `to`, while negative degrees turn away from it.
    return angle == 0.0f ? to : SlerpUnclamped(from, to, std::min(1.0f, degrees / angle));
}

} // namespace engine
