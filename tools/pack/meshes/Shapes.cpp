/*
 * Builds faces for simple solids and sheets, and cuts faces into triangles. Lathe, Box and Tube
 * lay out rows of equally many points, AddRows spans the skin between them and AddFace closes the
 * ends; Capsule goes through Lathe and Wedge through Outline. Each face passes through AddFace,
 * which turns it to its outer side and drops it when fewer than three distinct corners are left,
 * so the builders may hand over collapsed ones.
 */
#include "pack/meshes/Shapes.h"

#include "base/Math.h"
#include "engine/maths/Numbers.h"
#include "engine/maths/Quaternion.h"

#include <algorithm>
#include <cmath>

namespace pack
{

using engine::Quaternion;
using engine::Vector2;
using engine::Vector3;

// Adds up the cross products of a fan around the first corner; parts covered the wrong way round
// cancel, so concave faces work too. The result points to the side from which the corners run
// anticlockwise, and is zero for a face without area.
Vector3 FaceNormal(const std::vector<Vector3>& corners)
{
    Vector3 sum;
    for (size_t i = 0; i < corners.size(); ++i)
        sum += Cross(corners[i] - corners[0], corners[(i + 1) % corners.size()] - corners[0]);
    const float length = sum.Length();
    return length > 1e-12f ? sum / length : Vector3();
}

namespace
{

/// Turns a face so that it is seen from the side `outward` points to, and drops corners that coincide.
void AddFace(Shape& shape, std::vector<Vector3> corners, const Vector3& outward, int band = 0)
{
    const auto close = [](const Vector3& a, const Vector3& b) { return (a - b).LengthSquared() < 1e-11f; };
    corners.erase(std::unique(corners.begin(), corners.end(), close), corners.end());
    // std::unique compares neighbours only and does not see that the last corner meets the first.
    while (corners.size() > 1 && close(corners.front(), corners.back()))
        corners.pop_back();
    if (corners.size() < 3)
        return;
    if (Dot(FaceNormal(corners), outward) < 0)
        std::reverse(corners.begin(), corners.end());
    shape.push_back({std::move(corners), band});
}

/// Points of an ellipse, or of a rectangle with cut corners, anticlockwise as (x, z).
std::vector<Vector2> CrossSection(const Ring& ring, const LatheStyle& style)
{
    const bool isRound = ring.depth < 0.0f;
    const float a = ring.width / 2;
    const float b = (isRound ? ring.width : ring.depth) / 2;
    if (style.sides == 4 && !isRound)
        return {{a, b}, {-a, b}, {-a, -b}, {a, -b}};
    if (style.sides == 8 && !isRound)
    {
        // A width of 2, a depth of 1 and a corner of 0.25 give k = 0.25: the first points are (1,
        // 0.25) and (0.75, 0.5). At a corner of 0.5 the shorter sides vanish.
        const float k = style.corner * 2 * std::min(a, b);
        return {{a, b - k}, {a - k, b}, {-a + k, b}, {-a, b - k}, {-a, -b + k}, {-a + k, -b}, {a - k, -b}, {a, -b + k}};
    }
    std::vector<Vector2> points;
    // Half a step turns a flat side towards +x; an oval of six begins with a corner there and so
    // reaches its full width.
    const float offset = style.sides == 6 && !isRound ? 0.0f : 0.5f;
    for (int i = 0; i < style.sides; ++i)
    {
        const float angle = (static_cast<float>(i) + offset) / static_cast<float>(style.sides) * 2 * engine::Pi;
        points.emplace_back(base::Cos(angle) * a, base::Sin(angle) * b);
    }
    return points;
}

float Zigzag(size_t point, float height)
{
    // Factors from 0.6 to about 1.27, taken from the index alone, so each build gives the same
    // edge: a height of 0.1 gives -0.06, 0.093, -0.127, 0.077 and so on.
    const float uneven = 0.6f + static_cast<float>((point * 7) % 5) / 6.0f;
    return (point % 2 ? height : -height) * uneven;
}

/// Skin between neighbouring rows of equally many points, which run from +x towards +z when seen along their axis.
/// In front, so many rows as `openFront` says are left out.
void AddRows(Shape& shape, const std::vector<std::vector<Vector3>>& rows, size_t openFront = 0)
{
    for (size_t row = 0; row + 1 < rows.size(); ++row)
    {
        // Of four sides, side 0 faces +z; of eight, sides 0 to 2 are the front with both its cut
        // corners.
        const size_t frontSides = rows[row].size() > 4 ? 3 : 1;
        const std::vector<Vector3>& lower = rows[row];
        const std::vector<Vector3>& upper = rows[row + 1];
        for (size_t i = row < openFront ? frontSides : 0; i < lower.size(); ++i)
        {
            const size_t next = (i + 1) % lower.size();
            // Summed over both edges, so that a direction is left when one of them has shrunk to a
            // point, as at the tip of a cone.
            const Vector3 up = (upper[i] + upper[next]) - (lower[i] + lower[next]);
            const Vector3 along = (lower[next] - lower[i]) + (upper[next] - upper[i]);
            AddFace(shape, {lower[i], lower[next], upper[next], upper[i]}, Cross(up, along), static_cast<int>(row));
        }
    }
}

} // namespace

Shape Lathe(const std::vector<Ring>& rings, const LatheStyle& style)
{
    // Rings from the top down would turn the skin inside out.
    std::vector<Ring> ordered = rings;
    // Bottom and top in the style belong to the first and the last ring given, so they change
    // places with the rings.
    LatheStyle ends = style;
    const bool downwards = rings.front().y > rings.back().y;
    if (downwards)
    {
        std::reverse(ordered.begin(), ordered.end());
        std::swap(ends.raggedBottom, ends.raggedTop);
        std::swap(ends.closedBottom, ends.closedTop);
    }

    std::vector<std::vector<Vector3>> rows;
    for (size_t row = 0; row < ordered.size(); ++row)
    {
        const Ring& ring = ordered[row];
        std::vector<Vector3> points;
        for (const Vector2& p : CrossSection(ring, style))
        {
            float y = ring.y;
            if (row == 0 && ends.raggedBottom > 0)
                y += Zigzag(points.size(), ends.raggedBottom);
            if (row + 1 == ordered.size() && ends.raggedTop > 0)
                y += Zigzag(points.size(), ends.raggedTop);
            points.emplace_back(p.x + ring.aside, y, p.y + ring.forward);
        }
        rows.push_back(std::move(points));
    }

    Shape shape;
    AddRows(shape, rows, static_cast<size_t>(style.openFront));
    const int lastBand = static_cast<int>(rows.size()) - 2;
    if (ends.closedBottom)
        AddFace(shape, rows.front(), -Vector3::Up(), 0);
    if (ends.closedTop)
        AddFace(shape, rows.back(), Vector3::Up(), lastBand);
    // Back to the caller's order, by which ReadLathe looks bands up.
    if (downwards)
        for (Face& face : shape)
            face.band = lastBand - face.band;
    return shape;
}

Shape Box(const Vector3& size, float bevel, Vector2 taper)
{
    // Eight points in each row, even with a cut of 0, where they coincide in pairs and AddFace
    // drops the empty sides. On a box of size 1, a bevel of 0.1 gives half-width 0.4 at y = -0.5
    // and 0.5 at y = -0.4, there with corners cut by 0.1.
    const auto row = [&](float y, float inset, float cut) {
        const float part = size.y > 0 ? (y + size.y / 2) / size.y : 0;
        const float a = size.x / 2 * engine::LerpUnclamped(1, taper.x, part) - inset;
        const float b = size.z / 2 * engine::LerpUnclamped(1, taper.y, part) - inset;
        return std::vector<Vector3>{{a, y, b - cut},   {a - cut, y, b},   {-a + cut, y, b}, {-a, y, b - cut},
                                    {-a, y, -b + cut}, {-a + cut, y, -b}, {a - cut, y, -b}, {a, y, -b + cut}};
    };
    const float top = size.y / 2;
    std::vector<std::vector<Vector3>> rows;
    if (bevel > 0)
        rows = {row(-top, bevel, 0), row(-top + bevel, 0, bevel), row(top - bevel, 0, bevel), row(top, bevel, 0)};
    else
        rows = {row(-top, 0, 0), row(top, 0, 0)};

    Shape shape;
    AddRows(shape, rows);
    AddFace(shape, rows.front(), -Vector3::Up());
    AddFace(shape, rows.back(), Vector3::Up());
    for (Face& face : shape)
        face.band = 0;
    return shape;
}

// The profile stands on y = 0, while Box is centred. `top` is the share of the depth that remains
// above: size.z 2 and top 0.25 leave z from -1 to -0.5, and 0 makes the last two points one.
Shape Wedge(const Vector3& size, float top)
{
    const float b = size.z / 2;
    return Outline({{-b, 0}, {b, 0}, {-b + size.z * top, size.y}, {-b, size.y}}, size.x, 0);
}

// Radius 0.5 and height 2 give rings at y = -1, -0.7, 0.7 and 1. They stay in order while the
// height is at least 1.2 radii.
Shape Capsule(float radius, float height, int sides)
{
    LatheStyle style;
    style.sides = sides;
    const float end = height / 2;
    const float slant = radius * 0.6f;
    Shape shape = Lathe({{-end, radius}, {-end + slant, radius * 2}, {end - slant, radius * 2}, {end, radius}}, style);
    for (Face& face : shape)
        face.band = 0;
    return shape;
}

Shape Outline(std::vector<Vector2> points, float width, float bevel)
{
    // Twice the signed area; below zero the points run clockwise, and both `inward` and `outward`
    // below would point the wrong way.
    float area = 0;
    for (size_t i = 0; i < points.size(); ++i)
    {
        const Vector2& p = points[i];
        const Vector2& q = points[(i + 1) % points.size()];
        area += p.x * q.y - q.x * p.y;
    }
    if (area < 0)
        std::reverse(points.begin(), points.end());

    const size_t count = points.size();
    const auto edge = [&](size_t i) { return (points[(i + 1) % count] - points[i]).Normalised(); };
    const float side = width / 2;
    Shape shape;
    std::vector<Vector3> ends[2];
    for (size_t i = 0; i < count; ++i)
    {
        // Moved inward by the bevel; at sharp corners no further than twice that.
        const Vector2 before = edge((i + count - 1) % count);
        const Vector2 after = edge(i);
        const Vector2 inward = Vector2(-before.y - after.y, before.x + after.x);
        const float squared = std::max(inward.LengthSquared(), 1e-6f);
        // `inward` is the sum of two unit normals. At a right angle its square is 2, so it is
        // scaled by the bevel and each edge moves in by just that; on a straight run it is 4 and
        // the scale half the bevel, with the same outcome.
        const Vector2 step = inward * std::min(2 * bevel / squared, 2 * bevel / std::sqrt(squared));
        const Vector2 inner = points[i] + step;
        ends[0].emplace_back(side, inner.y, inner.x);
        ends[1].emplace_back(-side, inner.y, inner.x);
    }
    for (size_t i = 0; i < count; ++i)
    {
        const size_t next = (i + 1) % count;
        const Vector2& p = points[i];
        const Vector2& q = points[next];
        const Vector3 outward(0, p.x - q.x, q.y - p.y);
        const float edgeSide = side - bevel;
        AddFace(shape, {{edgeSide, p.y, p.x}, {edgeSide, q.y, q.x}, {-edgeSide, q.y, q.x}, {-edgeSide, p.y, p.x}},
                outward);
        if (bevel <= 0)
            continue;
        const Vector3 slant = outward.Normalised();
        AddFace(shape, {{edgeSide, p.y, p.x}, {edgeSide, q.y, q.x}, ends[0][next], ends[0][i]},
                slant + Vector3::Right());
        AddFace(shape, {{-edgeSide, p.y, p.x}, {-edgeSide, q.y, q.x}, ends[1][next], ends[1][i]},
                slant - Vector3::Right());
    }
    AddFace(shape, ends[0], Vector3::Right());
    AddFace(shape, ends[1], -Vector3::Right());
    return shape;
}

Shape Tube(const std::vector<TubePoint>& points, int sides)
{
    std::vector<std::vector<Vector3>> rows;
    const auto direction = [&](size_t i) { return (points[i + 1].at - points[i].at).Normalised(); };
    const Vector3 first = direction(0);
    // Width lies level where the line allows it.
    Vector3 across = Cross(Vector3::Up(), first).Normalised();
    if (across == Vector3())
        across = Vector3::Right();
    for (size_t i = 0; i < points.size(); ++i)
    {
        const Vector3 before = direction(i ? i - 1 : 0);
        const Vector3 after = direction(i + 1 < points.size() ? i : i - 1);
        // `across` is carried from point to point and turned just as the line bends, so the tube
        // does not twist; the points must be taken in order. At the first two points nothing turns
        // yet.
        across = Quaternion::FromTo(i > 1 ? direction(i - 2) : first, before) * across;
        // The joint lies in the plane between both directions; there the section is longer than it is wide.
        const Vector3 middle = (before + after).Normalised();
        const Vector3 up = Cross(before, across);
        std::vector<Vector3> row;
        for (int side = 0; side < sides; ++side)
        {
            const float angle = (static_cast<float>(side) + 0.5f) / static_cast<float>(sides) * 2 * engine::Pi;
            // Minus `up`, so that the points run the way AddRows expects, with the line as their
            // axis.
            const Vector3 spoke =
                across * (base::Cos(angle) * points[i].width / 2) - up * (base::Sin(angle) * points[i].depth / 2);
            // Slides each corner along the incoming stretch into the joint's plane: at a right
            // angle, a spoke in the plane of the bend moves by its own length. The 0.5 and the
            // clamp keep sharp bends from growing long spikes.
            const float along =
                std::clamp(Dot(spoke, middle) / std::max(Dot(before, middle), 0.5f), -points[i].width, points[i].width);
            row.push_back(points[i].at + spoke - before * along);
        }
        rows.push_back(std::move(row));
    }
    Shape shape;
    AddRows(shape, rows);
    AddFace(shape, rows.front(), -first, 0);
    AddFace(shape, rows.back(), direction(points.size() - 2), static_cast<int>(rows.size()) - 2);
    return shape;
}

Shape Strip(const std::vector<Vector3>& points, float width, const Vector3& facing)
{
    Shape shape;
    std::vector<Vector3> sides;
    for (size_t i = 0; i < points.size(); ++i)
    {
        // Taken across both neighbours, so that two stretches share their side points at a bend;
        // the ends use their one neighbour.
        const Vector3 along = points[std::min(i + 1, points.size() - 1)] - points[i ? i - 1 : 0];
        sides.push_back(Cross(along, facing).Normalised() * (width / 2));
    }
    for (size_t i = 0; i + 1 < points.size(); ++i)
        AddFace(
            shape,
            {points[i] - sides[i], points[i] + sides[i], points[i + 1] + sides[i + 1], points[i + 1] - sides[i + 1]},
            facing, static_cast<int>(i));
    return shape;
}

// Empty if fewer than three distinct corners are left, which ReadGround checks for.
Shape Sheet(std::vector<Vector3> corners, const Vector3& facing)
{
    Shape shape;
    AddFace(shape, std::move(corners), facing);
    return shape;
}

// Cuts off ears, one corner after another. Gives indices into `corners`, three for each triangle
// and turned like the face: n corners give n - 2 triangles. Needs at least three corners.
std::vector<int> Triangulate(const std::vector<Vector3>& corners)
{
    const Vector3 normal = FaceNormal(corners);
    std::vector<int> left(corners.size());
    for (size_t i = 0; i < left.size(); ++i)
        left[i] = static_cast<int>(i);

    const auto turn = [&](int a, int b, int c) {
        return Dot(Cross(corners[b] - corners[a], corners[c] - corners[a]), normal);
    };
    const auto isEar = [&](size_t i) {
        const int a = left[(i + left.size() - 1) % left.size()];
        const int b = left[i];
        const int c = left[(i + 1) % left.size()];
        if (turn(a, b, c) <= 0)
            return false;
        // Corners on the triangle's edge count as inside too and forbid the cut.
        return std::none_of(left.begin(), left.end(), [&](int p) {
            return p != a && p != b && p != c && turn(a, b, p) >= 0 && turn(b, c, p) >= 0 && turn(c, a, p) >= 0;
        });
    };

    std::vector<int> triangles;
    while (left.size() > 3)
    {
        size_t ear = 1; // of a face folded onto itself, any corner
        for (size_t i = 0; i < left.size(); ++i)
        {
            // The search starts at corner 1: a convex face of four gives 0, 1, 2 and then 0, 2, 3.
            const size_t candidate = (i + 1) % left.size();
            if (isEar(candidate))
            {
                ear = candidate;
                break;
            }
        }
        triangles.insert(triangles.end(),
                         {left[(ear + left.size() - 1) % left.size()], left[ear], left[(ear + 1) % left.size()]});
        left.erase(left.begin() + static_cast<std::ptrdiff_t>(ear));
    }
    triangles.insert(triangles.end(), left.begin(), left.end());
    return triangles;
}

} // namespace pack
