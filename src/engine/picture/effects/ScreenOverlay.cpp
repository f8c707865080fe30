/*
 * Offers one texture to the frame's effects, which have a single overlay slot: of several
 * overlays, the last to add itself is shown.
 */
#include "engine/picture/effects/ScreenOverlay.h"

#include "engine/picture/Texture.h"
#include "engine/types/TypeBuilder.h"

namespace engine
{

void ScreenOverlay::Describe(TypeBuilder<ScreenOverlay>& type)
{
    type.Field("m_blend", &ScreenOverlay::m_blend)
        .Field("m_intensity", &ScreenOverlay::m_intensity)
        .Field("m_texture", &ScreenOverlay::m_texture);
}

void ScreenOverlay::AddTo(ScreenEffects& effects) const
{
    // Leaves the slot untouched, so an overlay with nothing to show doesn't displace one added
    // before it.
    if (m_blend == OverlayBlend::None || !m_texture || m_intensity <= 0.0f)
        return;
    effects.overlay = m_texture.get();
    effects.overlayBlend = m_blend;
    effects.overlayIntensity = m_intensity;
}

} // namespace engine
