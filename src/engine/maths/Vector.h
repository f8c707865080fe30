/*
 * Defines the vectors of two, three and four floats that the engine calculates with, and declares
 * the longer functions on them. Vectors are plain values: operators return new ones, and the
 * compound assignments are written through the binary operators, so both forms agree. Equality is
 * approximate throughout. What needs a square root is not constexpr; the remaining inline
 * arithmetic is.
 */
#pragma once

#include <cmath>

namespace engine
{

/// Squared distance below which two vectors count as equal, and length up to which one cannot be normalised.
inline constexpr float VectorEqualitySquared = 1e-10f;
// Its square is VectorEqualitySquared, so apart from the very border a vector too short to
// normalise is also one that equals zero.
inline constexpr float ShortestNormalisable = 1e-5f;

struct Vector2
{
    float x = 0.0f;
    float y = 0.0f;

    constexpr Vector2() = default;
    constexpr Vector2(float x_, float y_) : x(x_), y(y_) {}

    constexpr Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
    // Component by component, as for scaling; the scalar product is Dot.
    constexpr Vector2 operator*(Vector2 o) const { return {x * o.x, y * o.y}; }
    constexpr Vector2 operator*(float f) const { return {x * f, y * f}; }
    // Zero is not checked for: dividing by it gives infinities or NaN, so callers test the length
    // first, as Normalised does.
    constexpr Vector2 operator/(float f) const { return {x / f, y / f}; }
    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2& operator+=(Vector2 o) { return *this = *this + o; }
    constexpr Vector2& operator-=(Vector2 o) { return *this = *this - o; }
    constexpr Vector2& operator*=(float f) { return *this = *this * f; }
    constexpr Vector2& operator/=(float f) { return *this = *this / f; }
    // (0, 0) equals (0.000009, 0), since 8.1e-11 is below the limit. Such equality does not carry
    // over: a == b and b == c do not prove a == c, so it is no basis for hashing or sorting. A
    // vector holding NaN does not even equal itself.
    constexpr bool operator==(Vector2 o) const { return (*this - o).LengthSquared() < VectorEqualitySquared; }

    constexpr float LengthSquared() const { return x * x + y * y; }
    float Length() const { return std::sqrt(LengthSquared()); }
    // Gives the zero vector when there is no usable direction, so callers can compare the result
    // with Vector2() instead of measuring first.
    Vector2 Normalised() const
    {
        const float length = Length();
        return length > ShortestNormalisable ? *this / length : Vector2();
    }
};

constexpr Vector2 operator*(float f, Vector2 v)
{
    return v * f;
}
constexpr float Dot(Vector2 a, Vector2 b)
{
    return a.x * b.x + a.y * b.y;
}
// Takes a square root; to compare distances with each other, LengthSquared of the difference is
// enough.
inline float Distance(Vector2 a, Vector2 b)
{
    return (a - b).Length();
}

/// Left-handed space: +X right, +Y up, +Z ahead.
struct Vector3
{
    float x = 0.0f;
    float y = 0.0f;
    float z = 0.0f;

    constexpr Vector3() = default;
    constexpr Vector3(float x_, float y_, float z_) : x(x_), y(y_), z(z_) {}
    // Not explicit, so a Vector2 turns into a Vector3 with z = 0 wherever one is expected. A call
    // that mixes both kinds, such as Dot(Vector2, Vector3), therefore compiles as the
    // three-dimensional one.
    constexpr Vector3(Vector2 v, float z_ = 0.0f) : x(v.x), y(v.y), z(z_) {}

    static constexpr Vector3 Zero() { return {}; }
    static constexpr Vector3 One() { return {1.0f, 1.0f, 1.0f}; }
    static constexpr Vector3 Right() { return {1.0f, 0.0f, 0.0f}; }
    static constexpr Vector3 Up() { return {0.0f, 1.0f, 0.0f}; }
    static constexpr Vector3 Forward() { return {0.0f, 0.0f, 1.0f}; }

    constexpr Vector3 operator+(const Vector3& o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vector3 operator-(const Vector3& o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vector3 operator*(const Vector3& o) const { return {x * o.x, y * o.y, z * o.z}; }
    constexpr Vector3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr Vector3 operator/(float f) const { return {x / f, y / f, z / f}; }
    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3& operator+=(const Vector3& o) { return *this = *this + o; }
    constexpr Vector3& operator-=(const Vector3& o) { return *this = *this - o; }
    constexpr Vector3& operator*=(float f) { return *this = *this * f; }
    constexpr Vector3& operator/=(float f) { return *this = *this / f; }
    constexpr bool operator==(const Vector3& o) const { return (*this - o).LengthSquared() < VectorEqualitySquared; }

    constexpr float LengthSquared() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(LengthSquared()); }
    Vector3 Normalised() const
    {
        const float length = Length();
        return length > ShortestNormalisable ? *this / length : Vector3();
    }
    constexpr Vector2 XY() const { return {x, y}; }
    // The result's y holds this vector's z. Passing it to the Vector3 constructor does not undo
    // this: the value would end up in y, with z at 0.
    constexpr Vector2 XZ() const { return {x, z}; }
};

constexpr Vector3 operator*(float f, const Vector3& v)
{
    return v * f;
}
constexpr float Dot(const Vector3& a, const Vector3& b)
{
    return a.x * b.x + a.y * b.y + a.z * b.z;
}
// Cross(Right, Up) is Forward: x and y vanish and z is 1 * 1 - 0 * 0. Swapping the arguments flips
// the sign, and parallel vectors give zero.
constexpr Vector3 Cross(const Vector3& a, const Vector3& b)
{
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float Distance(const Vector3& a, const Vector3& b)
{
    return (a - b).Length();
}

// Four floats with the same approximate equality, in which w counts like the others.
struct Vector4
{
    float x = 0.0f;
    float y = 0.0f;
    float z = 0.0f;
    float w = 0.0f;

    constexpr Vector4() = default;
    constexpr Vector4(float x_, float y_, float z_, float w_) : x(x_), y(y_), z(z_), w(w_) {}
    constexpr Vector4(const Vector3& v, float w_) : x(v.x), y(v.y), z(v.z), w(w_) {}

    constexpr Vector4 operator+(const Vector4& o) const { return {x + o.x, y + o.y, z + o.z, w + o.w}; }
    constexpr Vector4 operator-(const Vector4& o) const { return {x - o.x, y - o.y, z - o.z, w - o.w}; }
    constexpr Vector4 operator*(float f) const { return {x * f, y * f, z * f, w * f}; }
    constexpr bool operator==(const Vector4& o) const
    {
        const Vector4 d = *this - o;
        return d.x * d.x + d.y * d.y + d.z * d.z + d.w * d.w < VectorEqualitySquared;
    }
    // Drops w without dividing by it.
    constexpr Vector3 XYZ() const { return {x, y, z}; }
};

/// The angle in degrees, 0 to 180; 0 when either vector is too short to have a direction.
float Angle(const Vector3& a, const Vector3& b);
// Has no sign: it does not tell whether `b` lies clockwise or anticlockwise from `a`.
float Angle(Vector2 a, Vector2 b);
/// The part of `v` that lies in the plane with this normal.
Vector3 ProjectOnPlane(const Vector3& v, const Vector3& normal);
Vector3 Project(const Vector3& v, const Vector3& onto);
// `normal` must have length 1; one of length 2 would take away four times the right amount. (1,
// -1, 0) off (0, 1, 0) gives (1, 1, 0).
Vector3 Reflect(const Vector3& v, const Vector3& normal);
// Each component on its own, so the result may be neither argument: (1, 5, 2) and (3, 4, 2) give
// (1, 4, 2).
Vector3 Min(const Vector3& a, const Vector3& b);
Vector3 Max(const Vector3& a, const Vector3& b);
// `longest` must not be negative: a zero vector would then reach the division by its own length.
Vector3 ClampLength(const Vector3& v, float longest);

/// `t` is held within 0 and 1; LerpUnclamped lets it run on.
Vector2 Lerp(Vector2 a, Vector2 b, float t);
Vector3 Lerp(const Vector3& a, const Vector3& b, float t);
Vector3 LerpUnclamped(const Vector3& a, const Vector3& b, float t);
// Blends direction along the arc and length in a straight line, with `t` held within 0 and 1. If
// either vector has no direction, it is Lerp.
Vector3 Slerp(const Vector3& a, const Vector3& b, float t);
Vector2 MoveTowards(Vector2 from, Vector2 to, float furthest);
Vector3 MoveTowards(const Vector3& from, const Vector3& to, float furthest);
/// Turns by at most `radians` and changes the length by at most `lengthStep`.
Vector3 RotateTowards(const Vector3& from, const Vector3& to, float radians, float lengthStep);

} // namespace engine
