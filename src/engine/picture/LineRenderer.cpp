/*
 * Draws a line through a list of points as one ribbon. The points are kept as they were set, in
 * world or object space, and brought into the world anew for the bounds and for each update, so a
 * line in object space follows its object.
 */
#include "engine/picture/LineRenderer.h"

#include "engine/types/TypeBuilder.h"

#include <algorithm>

namespace engine
{

void LineRenderer::Describe(TypeBuilder<LineRenderer>& type)
{
    type.Field("m_points", &LineRenderer::m_points)
        .Field("m_inWorld", &LineRenderer::m_inWorld)
        .Field("m_firstWidth", &LineRenderer::m_firstWidth)
        .Field("m_lastWidth", &LineRenderer::m_lastWidth)
        .Field("m_firstColour", &LineRenderer::m_firstColour)
        .Field("m_lastColour", &LineRenderer::m_lastColour)
        .Field("m_strength", &LineRenderer::m_strength)
        .Field("m_fadePower", &LineRenderer::m_fadePower)
        .Field("m_glows", &LineRenderer::m_glows);
}

void LineRenderer::SetPointCount(int count)
{
    // A negative count empties the line; points below the new count stay as they are.
    m_points.resize(static_cast<size_t>(std::max(count, 0)));
}

void LineRenderer::SetColours(const Colour& first, const Colour& last)
{
    m_firstColour = first;
    m_lastColour = last;
}

Bounds LineRenderer::WorldBounds()
{
    if (m_points.empty())
        return {Transform().Position(), {}};
    const auto inWorld = [&](const Vector3& point) { return m_inWorld ? point : Transform().TransformPoint(point); };
    // Starts at the first point, since a box begun at the origin would stretch to there.
    Bounds bounds{inWorld(m_points[0]), {}};
    for (const Vector3& point : m_points)
        bounds.Encapsulate(inWorld(point));
    return bounds;
}

void LineRenderer::UpdateSprites(RenderSprites& sprites)
{
    sprites.ribbons.clear();
    sprites.glows = m_glows;
    sprites.fadePower = m_fadePower;
    // A copy, so that the stored points stay in object space and are not transformed again at the
    // next update.
    std::vector<Vector3> places = m_points;
    if (!m_inWorld)
        for (Vector3& place : places)
            place = Transform().TransformPoint(place);
    Ribbon{m_firstWidth, m_lastWidth, m_firstColour, m_lastColour, m_strength}.AddTo(sprites, places);
    sprites.Enclose();
}

} // namespace engine
