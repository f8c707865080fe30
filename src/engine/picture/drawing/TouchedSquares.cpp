/*
 * Keeps one flag for each square of a map and turns the flags into rectangles. Touch projects a
 * box and sets the flags it may cover, Areas reads them without clearing them, and TouchNone
 * begins a new round. The flags lie row by row, so the square at x and y has the index y *
 * m_across + x.
 */
#include "engine/picture/drawing/TouchedSquares.h"

#include "engine/picture/drawing/RenderWorld.h"

#include <algorithm>

namespace engine
{

namespace
{

constexpr int SquareSize = 64; // pixels: software drivers work on such squares as a whole

// Rounds up, so a partly filled square counts: 64 pixels need 1 square, 65 need 2.
int SquaresIn(int pixels)
{
    return (pixels + SquareSize - 1) / SquareSize;
}

} // namespace

TouchedSquares::TouchedSquares(int width, int height)
    : m_width(width), m_height(height), m_across(SquaresIn(width)), m_upwards(SquaresIn(height)),
      m_touched(static_cast<size_t>(m_across) * static_cast<size_t>(m_upwards), true)
{}

void TouchedSquares::TouchAll()
{
    m_touched.assign(m_touched.size(), true);
}

void TouchedSquares::TouchNone()
{
    m_touched.assign(m_touched.size(), false);
}

void TouchedSquares::Touch(const Matrix4& worldToClip, const Bounds& bounds)
{
    const Bounds seen = BoundsOf(worldToClip, bounds);
    // Goes from clip space to a square, one pixel further out for safety at the borders. With 1024
    // pixels, place 0 is pixel 512: with -1 aside it falls into square 7, with 1 into square 8.
    // Places beyond the map end up in its outermost squares.
    const auto squareAt = [](float place, int pixels, int pixelsAside, int squares) {
        const float pixel = (std::clamp(place, -1.0f, 1.0f) + 1.0f) / 2.0f * static_cast<float>(pixels);
        return std::clamp((static_cast<int>(pixel) + pixelsAside) / SquareSize, 0, squares - 1);
    };
    const int left = squareAt(seen.Min().x, m_width, -1, m_across);
    const int right = squareAt(seen.Max().x, m_width, 1, m_across);
    const int top = squareAt(seen.Max().y, m_height, 1, m_upwards);
    for (int y = squareAt(seen.Min().y, m_height, -1, m_upwards); y <= top; ++y)
        std::fill(m_touched.begin() + y * m_across + left, m_touched.begin() + y * m_across + right + 1, true);
}

std::vector<TouchedSquares::Area> TouchedSquares::Areas() const
{
    std::vector<Area> areas;
    for (int y = 0; y < m_upwards; ++y)
    {
        const auto row = m_touched.begin() + y * m_across;
        for (auto from = std::find(row, row + m_across, true); from != row + m_across;)
        {
            const auto to = std::find(from, row + m_across, false);
            // Made of whole squares, so it reaches past the map's edge where the size is no
            // multiple of SquareSize.
            const Area area{static_cast<int>(from - row) * SquareSize, y * SquareSize,
                            static_cast<int>(to - from) * SquareSize, SquareSize};
            // What lies over the same squares of the row below becomes part of it.
            const auto below = std::ranges::find_if(areas, [&](const Area& other) {
                // Rows come in rising order, so only an area that ends exactly where this row
                // starts can grow; a gap or another width begins a new one.
                return other.y + other.height == area.y && other.x == area.x && other.width == area.width;
            });
            if (below != areas.end())
                below->height += SquareSize;
            else
                areas.push_back(area);
            from = std::find(to, row + m_across, true);
        }
    }
    return areas;
}

} // namespace engine
