#pragma once

#include "engine/maths/Quaternion.h"
#include "engine/maths/Vector.h"

namespace engine
{

/// Four columns, as OpenGL takes them. Points are columns on the right: `m * p`.
struct Matrix4
{
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    static Matrix4 Identity() { return {}; }
    static Matrix4 TRS(const Vector3& position, const Quaternion& rotation, const Vector3& scale);
    static Matrix4 Translation(const Vector3& position);
    static Matrix4 Scale(const Vector3& scale);
    /// View space looks along +Z; clip space is OpenGL's. This is the graphics boundary.
    static Matrix4 Perspective(float verticalDegrees, float aspect, float nearPlane, float farPlane);
    static Matrix4 Orthographic(float left, float right, float bottom, float top, float nearPlane, float farPlane);

    float At(int row, int column) const { return m[column * 4 + row]; }
    float& At(int row, int column) { return m[column * 4 + row]; }

    Matrix4 operator*(const Matrix4& o) const;
    Vector4 operator*(const Vector4& v) const;
    Vector3 TransformPoint(const Vector3& point) const; // w taken as 1, no division
    Vector3 TransformDirection(const Vector3& direction) const;
    /// The general inverse; the identity for a matrix that has none.
    Matrix4 Inverse() const;
};

} // namespace engine
