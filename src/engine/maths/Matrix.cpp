/*
 * Builds and combines 4×4 matrices stored column by column. Translation and Scale go through TRS,
 * and both projections start from the identity that a new matrix holds, writing only the cells
 * that differ. Points are multiplied from the right, so in a product the right-hand matrix acts
 * first. The results are new values; no operand is changed.
 */
#include "engine/maths/Matrix.h"

#include "base/Math.h"
#include "engine/maths/Numbers.h"

#include <cmath>

namespace engine
{

// The first three columns are where the rotated and scaled axes end up, the fourth is the
// position. Scale therefore acts first, then rotation, then translation. The bottom row stays 0,
// 0, 0, 1 from the identity.
Matrix4 Matrix4::TRS(const Vector3& position, const Quaternion& rotation, const Vector3& scale)
{
    const Vector3 columns[] = {rotation * Vector3::Right() * scale.x, rotation * Vector3::Up() * scale.y,
                               rotation * Vector3::Forward() * scale.z, position};
    Matrix4 result;
    for (int column = 0; column < 4; ++column)
    {
        result.At(0, column) = columns[column].x;
        result.At(1, column) = columns[column].y;
        result.At(2, column) = columns[column].z;
    }
    return result;
}

Matrix4 Matrix4::Translation(const Vector3& position)
{
    return TRS(position, Quaternion::Identity(), Vector3::One());
}

Matrix4 Matrix4::Scale(const Vector3& scale)
{
    return TRS(Vector3::Zero(), Quaternion::Identity(), scale);
}

// `verticalDegrees` is the full angle from bottom to top, hence the half. The planes must differ,
// and `aspect` is width over height.
Matrix4 Matrix4::Perspective(float verticalDegrees, float aspect, float nearPlane, float farPlane)
{
    const float zoom = 1.0f / base::Tan(verticalDegrees * DegreesToRadians / 2);
    Matrix4 result;
    result.At(0, 0) = zoom / aspect;
    result.At(1, 1) = zoom;
    // Together with the next line this maps the near plane to -1 and the far plane to 1 after
    // division by w. For planes 1 and 3 the cells are 2 and -3: z = 1 gives -1 / 1, z = 3 gives 3
    // / 3.
    result.At(2, 2) = (farPlane + nearPlane) / (farPlane - nearPlane);
    result.At(2, 3) = -2.0f * farPlane * nearPlane / (farPlane - nearPlane);
    // Copies z into w, so the later division shrinks what is further away. The 1 that the identity
    // has in the corner must go, or w would be z + 1.
    result.At(3, 2) = 1.0f;
    result.At(3, 3) = 0.0f;
    return result;
}

// Maps each pair of limits to -1 and 1, and w stays 1. The two limits of a pair must differ.
Matrix4 Matrix4::Orthographic(float left, float right, float bottom, float top, float nearPlane, float farPlane)
{
    Matrix4 result;
    result.At(0, 0) = 2.0f / (right - left);
    result.At(1, 1) = 2.0f / (top - bottom);
    result.At(2, 2) = 2.0f / (farPlane - nearPlane);
    result.At(0, 3) = -(right + left) / (right - left);
    result.At(1, 3) = -(top + bottom) / (top - bottom);
    result.At(2, 3) = -(farPlane + nearPlane) / (farPlane - nearPlane);
    return result;
}

Matrix4 Matrix4::operator*(const Matrix4& o) const
{
    Matrix4 result;
    for (int column = 0; column < 4; ++column)
        for (int row = 0; row < 4; ++row)
            result.At(row, column) = At(row, 0) * o.At(0, column) + At(row, 1) * o.At(1, column) +
                                     At(row, 2) * o.At(2, column) + At(row, 3) * o.At(3, column);
    return result;
}

Vector4 Matrix4::operator*(const Vector4& v) const
{
    return {m[0] * v.x + m[4] * v.y + m[8] * v.z + m[12] * v.w, m[1] * v.x + m[5] * v.y + m[9] * v.z + m[13] * v.w,
            m[2] * v.x + m[6] * v.y + m[10] * v.z + m[14] * v.w, m[3] * v.x + m[7] * v.y + m[11] * v.z + m[15] * v.w};
}

// The resulting w is dropped, so a perspective matrix gives clip coordinates before the division.
Vector3 Matrix4::TransformPoint(const Vector3& point) const
{
    return (*this * Vector4(point, 1.0f)).XYZ();
}

Vector3 Matrix4::TransformDirection(const Vector3& direction) const
{
    // With w = 0 the position column adds nothing. Scale still applies, so the length may change.
    return (*this * Vector4(direction, 0.0f)).XYZ();
}

Matrix4 Matrix4::Inverse() const
{
    // By 2×2 minors of the upper and the lower two rows, in double: scales of a thousandth occur in content.
    const auto a = [this](int row, int column) { return static_cast<double>(At(row, column)); };
    // The determinant of a 2×2 block in `row` and the row below it, from two chosen columns.
    const auto minor = [&a](int row, int left, int right) {
        return a(row, left) * a(row + 1, right) - a(row, right) * a(row + 1, left);
    };
    // The u values come from rows 0 and 1, the l values from rows 2 and 3; the digits name the
    // columns. Determinant and adjugate share them.
    const double u01 = minor(0, 0, 1), u02 = minor(0, 0, 2), u03 = minor(0, 0, 3);
    const double u12 = minor(0, 1, 2), u13 = minor(0, 1, 3), u23 = minor(0, 2, 3);
    const double l01 = minor(2, 0, 1), l02 = minor(2, 0, 2), l03 = minor(2, 0, 3);
    const double l12 = minor(2, 1, 2), l13 = minor(2, 1, 3), l23 = minor(2, 2, 3);

    const double determinant = u01 * l23 - u02 * l13 + u03 * l12 + u12 * l03 - u13 * l02 + u23 * l01;
    // The test is for exactly zero, with no margin: a scale of 0.001 on three axes has a
    // determinant of only 1e-9 and must still be inverted.
    if (determinant == 0.0 || !std::isfinite(determinant))
        return {};

    // Already transposed: indexed by row and column of the inverse, so it needs only the division.
    const double adjugate[4][4] = {
        {a(1, 1) * l23 - a(1, 2) * l13 + a(1, 3) * l12, -a(0, 1) * l23 + a(0, 2) * l13 - a(0, 3) * l12,
         a(3, 1) * u23 - a(3, 2) * u13 + a(3, 3) * u12, -a(2, 1) * u23 + a(2, 2) * u13 - a(2, 3) * u12},
        {-a(1, 0) * l23 + a(1, 2) * l03 - a(1, 3) * l02, a(0, 0) * l23 - a(0, 2) * l03 + a(0, 3) * l02,
         -a(3, 0) * u23 + a(3, 2) * u03 - a(3, 3) * u02, a(2, 0) * u23 - a(2, 2) * u03 + a(2, 3) * u02},
        {a(1, 0) * l13 - a(1, 1) * l03 + a(1, 3) * l01, -a(0, 0) * l13 + a(0, 1) * l03 - a(0, 3) * l01,
         a(3, 0) * u13 - a(3, 1) * u03 + a(3, 3) * u01, -a(2, 0) * u13 + a(2, 1) * u03 - a(2, 3) * u01},
        {-a(1, 0) * l12 + a(1, 1) * l02 - a(1, 2) * l01, a(0, 0) * l12 - a(0, 1) * l02 + a(0, 2) * l01,
         -a(3, 0) * u12 + a(3, 1) * u02 - a(3, 2) * u01, a(2, 0) * u12 - a(2, 1) * u02 + a(2, 2) * u01}};
    Matrix4 result;
    for (int column = 0; column < 4; ++column)
        for (int row = 0; row < 4; ++row)
            result.At(row, column) = static_cast<float>(adjugate[row][column] / determinant);
    return result;
}

} // namespace engine
