#pragma once

#include "engine/objects/Component.h"
#include "engine/picture/Material.h"
#include "graphics/weather/FogPreset.h"

#include <memory>

namespace engine
{
class Camera;
}

/// On the player's camera: swathes of mist that drift over the ground where the fog there has a noise. What fog does
/// everywhere alike is in the shaders of things; see HeightFog. Devices that can only afford that do without.
class PostEffectsFog : public engine::Component
{
    ENGINE_TYPE_PLAIN(PostEffectsFog, engine::Component)

public:
    void SetFromFogPreset(const FogPreset& preset);
    const FogPreset& GenerateFogPreset() const { return m_preset; }

protected:
    void OnStart() override;
    void OnEnable() override;
    void OnAfterRender(engine::Camera& camera) override;

private:
    bool HasSwathes() const { return m_preset.m_fogNoiseTexture && m_preset.m_fogMode != FogPreset::FogMode::None; }

    FogPreset m_preset;
    engine::Ref<engine::Camera> m_cameraCache;
    std::unique_ptr<engine::Material> m_fogMaterial;
    float m_levelStartTime = 0.0f; // level time
};
