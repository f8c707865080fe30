/*
 * Fills a sprite list with one billboard made from the object's placement and its own settings,
 * and gives the bounds for it.
 */
#include "engine/picture/BillboardRenderer.h"

#include "engine/types/TypeBuilder.h"

#include <algorithm>

namespace engine
{

void BillboardRenderer::Describe(TypeBuilder<BillboardRenderer>& type)
{
    type.Field("m_size", &BillboardRenderer::m_size)
        .Field("m_colour", &BillboardRenderer::m_colour)
        .Field("m_strength", &BillboardRenderer::m_strength)
        .Field("m_upright", &BillboardRenderer::m_upright)
        .Field("m_glows", &BillboardRenderer::m_glows)
        .Field("m_fadePower", &BillboardRenderer::m_fadePower);
}

Bounds BillboardRenderer::WorldBounds()
{
    const Vector3 scale = Transform().WorldScale();
    // Half the longer side on all three axes, so the bounds do not depend on which way the
    // billboard faces: 2 by 4 gives 2.
    const float reach = std::max(m_size.x * scale.x, m_size.y * scale.y) / 2;
    return {Transform().Position(), Vector3(reach, reach, reach)};
}

void BillboardRenderer::UpdateSprites(RenderSprites& sprites)
{
    const Vector3 scale = Transform().WorldScale();
    Billboard sprite;
    sprite.position = Transform().Position();
    sprite.width = m_size.x * scale.x;
    sprite.height = m_size.y * scale.y;
    if (m_upright)
        sprite.along = Transform().Up() * sprite.height;
    sprite.colour = m_colour.Packed();
    sprite.strength = m_strength;
    // Replaces what the list held, so repeated updates do not pile up sprites.
    sprites.sprites.assign(1, sprite);
    sprites.glows = m_glows;
    sprites.fadePower = m_fadePower;
    sprites.bounds = WorldBounds();
}

} // namespace engine
