/*
 * Holds blend, strength and texture, which can be changed at any time and take effect when AddTo
 * is next called.
 */
#pragma once

#include "engine/picture/Texture.h"
#include "engine/picture/effects/ScreenEffect.h"

namespace engine
{

/// Lays a texture over the whole picture: frost, dirt, blood.
class ScreenOverlay final : public ScreenEffect
{
    ENGINE_TYPE(ScreenOverlay, ScreenEffect)

public:
    void SetBlend(OverlayBlend blend) { m_blend = blend; }
    float Intensity() const { return m_intensity; }
    void SetIntensity(float intensity) { m_intensity = intensity; }
    void SetOverlayTexture(Texture* texture) { m_texture = texture; }

    void AddTo(ScreenEffects& effects) const override;

private:
    OverlayBlend m_blend = OverlayBlend::AlphaBlend;
    // At 0 or below, AddTo leaves the overlay out.
    float m_intensity = 1.0f;
    Ref<Texture> m_texture;
};

} // namespace engine
