#pragma once

#include "engine/maths/Vector.h"

namespace engine
{

/// A rotation. Positive yaw turns +Z towards +X.
struct Quaternion
{
    float x = 0.0f;
    float y = 0.0f;
    float z = 0.0f;
    float w = 1.0f;

    constexpr Quaternion() = default;
    constexpr Quaternion(float x_, float y_, float z_, float w_) : x(x_), y(y_), z(z_), w(w_) {}

    static constexpr Quaternion Identity() { return {}; }
    /// Degrees; applied roll (z), pitch (x), yaw (y).
    static Quaternion Euler(const Vector3& degrees);
    static Quaternion Euler(float x, float y, float z) { return Euler(Vector3(x, y, z)); }
    static Quaternion AngleAxis(float degrees, const Vector3& axis);
    /// Turns +Z to `forward`, with +Y as near to `up` as can be. A zero direction gives the identity.
    static Quaternion LookRotation(const Vector3& forward, const Vector3& up = Vector3::Up());
    static Quaternion FromTo(const Vector3& from, const Vector3& to);

    /// First `o`, then this.
    constexpr Quaternion operator*(const Quaternion& o) const
    {
        return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z,
                w * o.z + z * o.w + x * o.y - y * o.x, w * o.w - x * o.x - y * o.y - z * o.z};
    }
    constexpr Vector3 operator*(const Vector3& v) const
    {
        const Vector3 u(x, y, z);
        const Vector3 t = Cross(u, v) * 2.0f;
        return v + t * w + Cross(u, t);
    }
    constexpr float Dot(const Quaternion& o) const { return x * o.x + y * o.y + z * o.z + w * o.w; }
    constexpr bool operator==(const Quaternion& o) const { return Dot(o) > 0.999999f; }

    constexpr Quaternion Conjugate() const { return {-x, -y, -z, w}; }
    Quaternion Inverse() const;
    Quaternion Normalised() const;
    /// Degrees from 0 to 360.
    Vector3 EulerAngles() const;
};

/// The angle between two rotations in degrees.
float Angle(const Quaternion& a, const Quaternion& b);
/// Normalised linear blend; `t` is held within 0 and 1.
Quaternion Lerp(const Quaternion& a, const Quaternion& b, float t);
Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t);
Quaternion SlerpUnclamped(const Quaternion& a, const Quaternion& b, float t);
Quaternion RotateTowards(const Quaternion& from, const Quaternion& to, float degrees);

} // namespace engine
