/*
 * Lets the maths tests compare vectors and rotations with a tolerance and print both values when
 * they differ. The printers have to stay in the namespace of the types they print, because
 * GoogleTest finds them by argument-dependent lookup.
 */
#pragma once

#include "engine/maths/Quaternion.h"
#include "engine/maths/Vector.h"

#include <gtest/gtest.h>

#include <ostream>

namespace engine
{

inline void PrintTo(const Vector3& v, std::ostream* out)
{
    *out << "(" << v.x << ", " << v.y << ", " << v.z << ")";
}

inline void PrintTo(const Quaternion& q, std::ostream* out)
{
    *out << "(" << q.x << ", " << q.y << ", " << q.z << ", " << q.w << ")";
}

/// For results that went through several float steps.
inline ::testing::AssertionResult IsNear(const Vector3& a, const Vector3& b, float tolerance = 1e-4f)
{
    if (Distance(a, b) <= tolerance)
        return ::testing::AssertionSuccess();
    return ::testing::AssertionFailure() << ::testing::PrintToString(a) << " is not near "
                                         << ::testing::PrintToString(b);
}

/// The same rotation, whatever its sign.
inline ::testing::AssertionResult IsNear(const Quaternion& a, const Quaternion& b, float tolerance = 1e-5f)
{
    // For unit quaternions the dot product is the cosine of half the angle between them, so 1e-5
    // lets through about half a degree. A NaN fails the comparison and is reported as not near.
    if (1.0f - std::abs(a.Dot(b)) <= tolerance)
        return ::testing::AssertionSuccess();
    return ::testing::AssertionFailure() << ::testing::PrintToString(a) << " is not near "
                                         << ::testing::PrintToString(b);
}

} // namespace engine
