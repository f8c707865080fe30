#pragma once

#include "engine/maths/Geometry.h"
#include "engine/maths/Matrix.h"

#include <vector>

namespace engine
{

/// Where on a map something was drawn, square by square: all else can stay as it is when the map is used again.
class TouchedSquares
{
public:
    /// Pixels.
    struct Area
    {
        int x;
        int y;
        int width;
        int height;
    };

    /// Begins with all of them, as nobody knows what a new map holds.
    TouchedSquares(int width, int height);
    void TouchAll();
    void TouchNone();
    /// What a box in the world covers.
    void Touch(const Matrix4& worldToClip, const Bounds& bounds);

    /// All that was touched, and no pixel twice.
    std::vector<Area> Areas() const;

private:
    int m_width; // pixels
    int m_height;
    int m_across; // squares
    int m_upwards;
    std::vector<bool> m_touched; // row by row
};

} // namespace engine
