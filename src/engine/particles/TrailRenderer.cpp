/*
 * Draws a ribbon along the places its object has lately passed. UpdateSprites adds the present
 * position to the trail and rebuilds the ribbon from it, while WorldBounds covers the places kept
 * so far.
 */
#include "engine/particles/TrailRenderer.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

namespace engine
{

void TrailRenderer::Describe(TypeBuilder<TrailRenderer>& type)
{
    type.Field("m_lifetime", &TrailRenderer::m_lifetime)
        .Field("m_firstWidth", &TrailRenderer::m_firstWidth)
        .Field("m_lastWidth", &TrailRenderer::m_lastWidth)
        .Field("m_firstColour", &TrailRenderer::m_firstColour)
        .Field("m_lastColour", &TrailRenderer::m_lastColour)
        .Field("m_strength", &TrailRenderer::m_strength)
        .Field("m_glows", &TrailRenderer::m_glows)
        .Field("m_thinWithin", &TrailRenderer::m_thinWithin);
}

void TrailRenderer::OnEnable()
{
    Renderer::OnEnable();
    // Otherwise the ribbon could stretch from where the object was last switched off to where it
    // is now.
    m_trail.Clear();
}

Bounds TrailRenderer::WorldBounds()
{
    // Starts at the present position, which the trail may not have yet.
    Bounds bounds{Transform().Position(), {}};
    for (const Vector3& place : m_trail.Places())
        bounds.Encapsulate(place);
    return bounds;
}

void TrailRenderer::UpdateSprites(RenderSprites& sprites)
{
    // Must come before the ribbon is built, so that it reaches up to the object.
    m_trail.Advance(Transform().Position(), Time::Game(), m_lifetime);
    sprites.ribbons.clear();
    sprites.glows = m_glows;
    sprites.thinWithin = m_thinWithin;
    sprites.fadePower = 1.0f;
    Ribbon{m_firstWidth, m_lastWidth, m_firstColour, m_lastColour, m_strength}.AddTo(sprites, m_trail.Places());
    sprites.Enclose();
}

} // namespace engine
