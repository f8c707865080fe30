#pragma once

#include "engine/maths/Vector.h"

/// Curves from p0 to p2 that p1 pulls aside: the flight of stars and gold. `t` runs from 0 to 1, and may run on.
class BezierHelper
{
public:
    using Vector3 = engine::Vector3;

    static Vector3 CalculateBezierPoint(const Vector3& p0, const Vector3& p1, const Vector3& p2, float t)
    {
        const float u = 1.0f - t;
        return u * u * p0 + 2.0f * u * t * p1 + t * t * p2;
    }
    static Vector3 GetFirstDerivative(const Vector3& p0, const Vector3& p1, const Vector3& p2, float t)
    {
        return 2.0f * (1.0f - t) * (p1 - p0) + 2.0f * t * (p2 - p1);
    }
    /// Of length 1; zero where the curve stands still.
    static Vector3 GetDirection(const Vector3& p0, const Vector3& p1, const Vector3& p2, float t)
    {
        return GetFirstDerivative(p0, p1, p2, t).Normalised();
    }
};
