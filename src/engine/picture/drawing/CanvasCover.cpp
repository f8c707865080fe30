/*
 * Finds large opaque rectangles among a canvas's triangles and tells what they hide, so that
 * drawing can leave it out. Find() collects them from the top down; Hides() then tests a run
 * against one of them, and FillsTheView() tests one against the screen. All of this rests on index
 * order being drawing order: what has lower indices lies below.
 */
#include "engine/picture/drawing/CanvasCover.h"

#include "engine/picture/Texture.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <ranges>

namespace engine
{

namespace
{

constexpr float LeastArea = 32768; // square units; smaller ones hide too little to be drawn by themselves

/// The upright rectangle that these two triangles make, without holes.
std::optional<Rect> SolidRectangle(const CanvasPicture& picture, uint32_t firstIndex)
{
    const uint32_t* indices = &picture.Indices()[firstIndex];
    // The pattern makes corners 0 and 2 opposite ends of the diagonal that both triangles share.
    // Other index orders are passed over, even if they form a rectangle.
    const uint32_t first = indices[0];
    constexpr uint32_t Quad[] = {0, 1, 2, 2, 3, 0}; // as ControlMesh adds them
    for (uint32_t i = 0; i < CanvasCover::IndexCount; ++i)
        if (indices[i] != first + Quad[i])
            return std::nullopt;
    const std::span corners = picture.Corners().subspan(first, 4);
    // The top byte holds the opacity. When it is full at all four corners, it is full everywhere
    // between them.
    if (!std::ranges::all_of(corners, [](const CanvasVertex& corner) { return corner.colour >> 24 == 255; }))
        return std::nullopt;
    const Vector3& low = corners[0].position;
    const Vector3& high = corners[2].position;
    const auto isAt = [](const Vector3& corner, float x, float y) {
        return std::abs(corner.x - x) < 0.01f && std::abs(corner.y - y) < 0.01f;
    };
    // Rejects turned or slanted quads, with a little room for rounding.
    if (!isAt(corners[1].position, low.x, high.y) || !isAt(corners[3].position, high.x, low.y))
        return std::nullopt;
    const Rect area{low.x, low.y, high.x - low.x, high.y - low.y};
    // A positive width and a positive product imply a positive height, so a quad flipped on both
    // axes fails as well.
    return area.width > 0.0f && area.width * area.height >= LeastArea ? std::optional(area) : std::nullopt;
}

bool Contains(const Rect& outer, const Rect& inner)
{
    return inner.x >= outer.x && inner.MaxX() <= outer.MaxX() && inner.y >= outer.y && inner.MaxY() <= outer.MaxY();
}

} // namespace

bool CanvasCover::FillsTheView(const Matrix4& canvasToClip) const
{
    constexpr float Edge = 0.9995f; // a third of a pixel
    const auto inView = [&](float x, float y) {
        const Vector4 corner = canvasToClip * Vector4(x, y, 0.0f, 1.0f);
        return Vector2(corner.x, corner.y) / corner.w;
    };
    // Lower left, upper left, upper right, lower right: each must reach its own corner of the
    // view, from -1 to 1. A canvas that is turned or mirrored fails even if it covers everything,
    // which only loses a saving.
    const Vector2 corners[] = {inView(area.x, area.y), inView(area.x, area.MaxY()), inView(area.MaxX(), area.MaxY()),
                               inView(area.MaxX(), area.y)};
    return corners[0].x <= -Edge && corners[0].y <= -Edge && corners[1].x <= -Edge && corners[1].y >= Edge &&
           corners[2].x >= Edge && corners[2].y >= Edge && corners[3].x >= Edge && corners[3].y <= -Edge;
}

bool CanvasCover::Hides(const CanvasPicture& picture, const CanvasPicture::Run& run) const
{
    // The run must end before this rectangle starts. Testing corners is enough, since a triangle
    // with all corners inside a rectangle lies inside it.
    return run.firstIndex + run.indexCount <= firstIndex &&
           std::ranges::all_of(picture.Indices().subspan(run.firstIndex, run.indexCount), [&](uint32_t index) {
               const Vector3& corner = picture.Corners()[index].position;
               return corner.x >= area.x && corner.x <= area.MaxX() && corner.y >= area.y && corner.y <= area.MaxY();
           });
}

std::vector<CanvasCover> CanvasCover::Find(const CanvasPicture& picture)
{
    std::vector<CanvasCover> covers;
    const auto isHidden = [&](const Rect& area) {
        return std::ranges::any_of(covers, [&](const CanvasCover& cover) { return Contains(cover.area, area); });
    };
    // From the top: a picture that is hidden itself need not be read.
    for (const CanvasPicture::Run& run : picture.Runs() | std::views::reverse)
    {
        // A material or a mask may let through what lies below, whatever the corners say.
        if (run.paint.material || run.paint.mask)
            continue;
        // Steps back by one triangle after a miss and by two after a find. For 9 indices from 12
        // on, it tries 15 to 20, then 12 to 17, and stops with too few left.
        for (uint32_t end = run.firstIndex + run.indexCount; end >= run.firstIndex + IndexCount;)
            if (const auto area = SolidRectangle(picture, end - IndexCount);
                area && !isHidden(*area) && (!run.paint.texture || run.paint.texture->IsSolid()))
            {
                end -= IndexCount;
                covers.push_back({end, *area});
            }
            else
                end -= 3;
    }
    // CanvasPainter::DrawRun() moves forward through them and needs rising indices.
    std::ranges::reverse(covers);
    return covers;
}

} // namespace engine
