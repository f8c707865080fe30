#include "engine/picture/LineRenderer.h"

#include "engine/maths/Numbers.h"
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
        .Field("m_glows", &LineRenderer::m_glows);
}

void LineRenderer::SetPointCount(int count)
{
    m_points.resize(static_cast<size_t>(std::max(count, 0)));
}

void LineRenderer::SetWidth(float first, float last)
{
    m_firstWidth = first;
    m_lastWidth = last;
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
    Bounds bounds{inWorld(m_points[0]), {}};
    for (const Vector3& point : m_points)
        bounds.Encapsulate(inWorld(point));
    return bounds;
}

void LineRenderer::UpdateSprites(RenderSprites& sprites)
{
    sprites.sprites.clear();
    sprites.glows = m_glows;
    sprites.fadePower = 0.0f;
    const size_t pieces = m_points.empty() ? 0 : m_points.size() - 1;
    for (size_t i = 0; i < pieces; ++i)
    {
        const float share = (static_cast<float>(i) + 0.5f) / static_cast<float>(pieces);
        const Vector3 from = m_inWorld ? m_points[i] : Transform().TransformPoint(m_points[i]);
        const Vector3 to = m_inWorld ? m_points[i + 1] : Transform().TransformPoint(m_points[i + 1]);
        Sprite piece;
        piece.position = (from + to) / 2;
        piece.along = to - from;
        piece.width = Lerp(m_firstWidth, m_lastWidth, share);
        piece.colour = Lerp(m_firstColour, m_lastColour, share).Packed();
        piece.strength = m_strength;
        piece.picture = {0, static_cast<float>(i) / static_cast<float>(pieces), 1, 1.0f / static_cast<float>(pieces)};
        if (piece.along.LengthSquared() > 0.0f)
            sprites.sprites.push_back(piece);
    }
    sprites.Enclose();
}

} // namespace engine
