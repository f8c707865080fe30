/*
 * Gathers the triangles of a canvas into shared corner and index arrays, cuts them to their clip
 * rectangle and groups them into runs of like paint. Add() drops what cannot show, copies what
 * lies wholly inside and leaves the rest to AddClipped(), which tries a quick cut for rectangles
 * before it cuts triangle by triangle. A run is a stretch of neighbouring indices, so new
 * triangles are only ever appended. Clearing, or adding triangles, takes a new number from a
 * counter shared by all pictures.
 */
#include "engine/picture/CanvasPicture.h"

#include <algorithm>
#include <array>

namespace engine
{

namespace
{

/// A triangle cut by four edges has at most seven corners.
struct Polygon
{
    // A cut adds at most one corner to a convex shape, so 3 + 4 = 7 fit with one to spare. Add()
    // does not check, so cutting by more edges needs more room here.
    std::array<CanvasVertex, 8> corners;
    size_t count = 0;

    void Add(const CanvasVertex& corner) { corners[count++] = corner; }
};

// Blends each byte on its own, so that no channel spills into the next. The 0.5 rounds to the
// nearest: from 0 to 255 at t = 0.5 gives 128. t has to stay within 0 and 1.
uint32_t BlendColour(uint32_t a, uint32_t b, float t)
{
    uint32_t result = 0;
    for (int shift = 0; shift < 32; shift += 8)
    {
        const float from = static_cast<float>(a >> shift & 255);
        const float to = static_cast<float>(b >> shift & 255);
        result |= static_cast<uint32_t>(from + (to - from) * t + 0.5f) << shift;
    }
    return result;
}

CanvasVertex Blend(const CanvasVertex& a, const CanvasVertex& b, float t)
{
    return {a.position + (b.position - a.position) * t, BlendColour(a.colour, b.colour, t),
            a.texture + (b.texture - a.texture) * t, a.extra + (b.extra - a.extra) * t};
}

/// Keeps the part of the polygon where `inside`, a signed distance from an edge, is not negative.
template <typename Distance>
Polygon Cut(const Polygon& polygon, Distance inside)
{
    Polygon result;
    for (size_t i = 0; i < polygon.count; ++i)
    {
        const CanvasVertex& from = polygon.corners[i];
        // The last corner joins up with the first. An empty polygon never gets here, so the
        // remainder by 0 does not arise.
        const CanvasVertex& to = polygon.corners[(i + 1) % polygon.count];
        const float fromDistance = inside(from.position);
        const float toDistance = inside(to.position);
        if (fromDistance >= 0.0f)
            result.Add(from);
        // The edge crosses the border, so the crossing becomes a corner: distances 3 and -1 give t
        // = 3 / 4. As only one of them is negative, the divisor cannot be 0.
        if ((fromDistance >= 0.0f) != (toDistance >= 0.0f))
            result.Add(Blend(from, to, fromDistance / (fromDistance - toDistance)));
    }
    return result;
}

Polygon CutToRect(Polygon polygon, const Rect& rect)
{
    // Each distance grows towards the inside of the rectangle. Once nothing is left, the later
    // cuts pass the empty polygon through.
    polygon = Cut(polygon, [&](const Vector3& p) { return p.x - rect.x; });
    polygon = Cut(polygon, [&](const Vector3& p) { return rect.MaxX() - p.x; });
    polygon = Cut(polygon, [&](const Vector3& p) { return p.y - rect.y; });
    return Cut(polygon, [&](const Vector3& p) { return rect.MaxY() - p.y; });
}

uint64_t NextVersion()
{
    // One counter for all pictures, so that two of them never share a number. It starts at 1, as 0
    // is a picture that was never changed. It has no lock, so pictures must change on one thread.
    static uint64_t version = 0;
    return ++version;
}

/// As most rows of a long list do.
bool LiesBeside(std::span<const CanvasVertex> corners, const Rect& rect)
{
    const auto all = [&](auto&& isBeyond) {
        return std::ranges::all_of(corners, [&](const CanvasVertex& corner) { return isBeyond(corner.position); });
    };
    // All corners have to be beyond the same edge; a shape that passes a corner of the rectangle
    // slantwise goes on to the real cut. Touching counts as beside, since no area would show.
    return all([&](const Vector3& p) { return p.y <= rect.y; }) ||
           all([&](const Vector3& p) { return p.y >= rect.MaxY(); }) ||
           all([&](const Vector3& p) { return p.x <= rect.x; }) ||
           all([&](const Vector3& p) { return p.x >= rect.MaxX(); });
}

/// An upright rectangle of one colour stays one, with two triangles.
bool CutRectangle(std::array<CanvasVertex, 4>& corners, const Rect& rect)
{
    // Copies, because the loop below moves the corners while it still measures against the old
    // ones. The corners must go round from the low one by way of (low x, high y).
    const CanvasVertex low = corners[0], high = corners[2];
    const auto isLike = [&](const CanvasVertex& corner, const CanvasVertex& ofX, const CanvasVertex& ofY) {
        return corner.position == Vector3(ofX.position.x, ofY.position.y, low.position.z) &&
               corner.texture == Vector2(ofX.texture.x, ofY.texture.y) && corner.colour == low.colour &&
               corner.extra == low.extra;
    };
    // Comparing the third corner with itself still checks its depth, colour and extra against the
    // first. Refusing empty or mirrored rectangles keeps the divisions by size from meeting 0.
    // Nothing has been changed yet when this returns false.
    if (!isLike(corners[1], low, high) || !isLike(corners[2], high, high) || !isLike(corners[3], high, low) ||
        low.position.x >= high.position.x || low.position.y >= high.position.y)
        return false;
    const Vector3 size = high.position - low.position;
    for (CanvasVertex& corner : corners)
    {
        corner.position.x = std::clamp(corner.position.x, rect.x, rect.MaxX());
        corner.position.y = std::clamp(corner.position.y, rect.y, rect.MaxY());
        const Vector3 way = corner.position - low.position;
        // The picture is cut along with the shape: with x from 0 to 10 and texture from 0 to 1, a
        // clip that begins at 4 gives the left corners 0.4.
        corner.texture = {low.texture.x + (high.texture.x - low.texture.x) * way.x / size.x,
                          low.texture.y + (high.texture.y - low.texture.y) * way.y / size.y};
    }
    return true;
}

bool LiesInside(std::span<const CanvasVertex> corners, const Rect& rect)
{
    return std::all_of(corners.begin(), corners.end(), [&](const CanvasVertex& corner) {
        const Vector3& p = corner.position;
        return p.x >= rect.x && p.x <= rect.MaxX() && p.y >= rect.y && p.y <= rect.MaxY();
    });
}

/// Touch areas and flashes that wait for their moment cover the whole screen. A material may show what has no colour.
bool IsInvisible(std::span<const CanvasVertex> corners, const CanvasPaint& paint)
{
    // The top byte is the opacity. One corner that has some is enough to show, as colours blend
    // across a triangle.
    return !paint.material &&
           std::ranges::all_of(corners, [](const CanvasVertex& corner) { return corner.colour >> 24 == 0; });
}

bool PaintedAlike(const CanvasPaint& a, const CanvasPaint& b)
{
    // The clip is left out because the triangles are already cut to it; a run's paint therefore
    // carries the clip of its first triangles only. The mask's area matters only where there is a
    // mask.
    return a.texture == b.texture && a.material == b.material && a.mask == b.mask &&
           (!a.mask || a.maskArea == b.maskArea);
}

} // namespace

void CanvasPicture::Clear()
{
    m_corners.clear();
    m_indices.clear();
    m_runs.clear();
    m_version = NextVersion();
}

void CanvasPicture::Add(std::span<const CanvasVertex> corners, std::span<const uint16_t> indices,
                        const CanvasPaint& paint)
{
    // Leaves the version alone too, so hidden controls cause no new upload.
    if (IsInvisible(corners, paint) || (paint.clip && LiesBeside(corners, *paint.clip)))
        return;
    const uint32_t firstIndex = static_cast<uint32_t>(m_indices.size());
    if (paint.clip && !LiesInside(corners, *paint.clip))
    {
        AddClipped(corners, indices, *paint.clip);
    }
    else
    {
        const uint32_t firstCorner = static_cast<uint32_t>(m_corners.size());
        m_corners.insert(m_corners.end(), corners.begin(), corners.end());
        // A control counts from its own first corner: with 8 corners already there, its index 2
        // becomes 10.
        for (const uint16_t index : indices)
            m_indices.push_back(firstCorner + index);
    }

    const uint32_t indexCount = static_cast<uint32_t>(m_indices.size()) - firstIndex;
    // The cut may have left no triangle, and an empty run would be of no use.
    if (indexCount == 0)
        return;
    m_version = NextVersion();
    // Only the last run is compared, since joining an earlier one would change the drawing order:
    // paints A, B, A make three runs.
    if (!m_runs.empty() && PaintedAlike(m_runs.back().paint, paint))
        m_runs.back().indexCount += indexCount;
    else
        m_runs.push_back({paint, firstIndex, indexCount});
}

void CanvasPicture::AddClipped(std::span<const CanvasVertex> corners, std::span<const uint16_t> indices,
                               const Rect& clip)
{
    if (std::array<CanvasVertex, 4> rectangle; corners.size() == rectangle.size())
    {
        std::ranges::copy(corners, rectangle.begin());
        if (CutRectangle(rectangle, clip))
        {
            // The indices go first, while the size of m_corners is still the number of the first
            // new corner.
            for (const uint16_t index : indices)
                m_indices.push_back(static_cast<uint32_t>(m_corners.size()) + index);
            m_corners.insert(m_corners.end(), rectangle.begin(), rectangle.end());
            return;
        }
    }
    for (size_t i = 0; i + 2 < indices.size(); i += 3)
    {
        Polygon polygon;
        for (size_t corner = 0; corner < 3; ++corner)
            polygon.Add(corners[indices[i + corner]]);
        polygon = CutToRect(polygon, clip);

        const uint32_t first = static_cast<uint32_t>(m_corners.size());
        for (size_t corner = 0; corner < polygon.count; ++corner)
            m_corners.push_back(polygon.corners[corner]);
        // A fan around the first corner, which works because the cut triangle stays convex: five
        // corners give (0, 1, 2), (0, 2, 3) and (0, 3, 4), fewer than three give nothing.
        for (uint32_t corner = 1; corner + 1 < polygon.count; ++corner)
            m_indices.insert(m_indices.end(), {first, first + corner, first + corner + 1});
    }
}

} // namespace engine
