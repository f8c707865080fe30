/*
 * Draws drifting mist over a camera's picture in two passes, first into a small texture and then
 * from there over the camera. OnStart destroys the component where the device has basic fog, else
 * it finds the camera and applies the stored preset once more. Until then a preset is only kept,
 * and nothing is drawn.
 */
#include "graphics/camera/PostEffectsFog.h"

#include "engine/device/Screen.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Camera.h"
#include "engine/picture/CommandBuffer.h"
#include "engine/picture/Picture.h"
#include "engine/picture/RenderTexture.h"
#include "engine/picture/Shader.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "graphics/quality/DeviceQualityManager.h"

using engine::Picture;
using engine::Vector4;

void PostEffectsFog::OnStart()
{
    const auto game = GameContext::Instance();
    if (!game || !game->DeviceQualityManager)
        return;
    if (game->DeviceQualityManager->DeviceQuality().QualityFogMode() == DeviceQuality::FogMode::Basic)
        return engine::Destroy(this);
    m_cameraCache = GetComponent<engine::Camera>();
    SetFromFogPreset(m_preset);
}

void PostEffectsFog::OnEnable()
{
    // The noise is timed from here, so its clock starts at zero whenever the component is switched
    // on.
    m_levelStartTime = engine::Time::Level();
}

void PostEffectsFog::SetFromFogPreset(const FogPreset& preset)
{
    // Kept even without a camera, since OnStart passes m_preset in again; it is then assigned to
    // itself.
    m_preset = preset;
    if (!m_cameraCache || !HasSwathes())
        return;
    m_cameraCache->SetDepthTexture(true); // others may need it too, so it stays
}

void PostEffectsFog::OnAfterRender(engine::Camera&)
{
    // HasSwathes also makes sure of the noise texture, which is dereferenced below.
    if (!m_cameraCache || !HasSwathes() || !Picture::Quality().finishing)
        return;
    if (!m_fogMaterial)
        m_fogMaterial = std::make_unique<engine::Material>(engine::Shader::BuiltIn("Hidden/Swathes"));
    const engine::Vector2 tile = m_preset.m_fogNoiseTile;
    engine::ShaderValues& values = m_fogMaterial->Values();
    values.Set("_HeightFogParams",
               Vector4(m_preset.m_fogStart, m_preset.m_fogHeight, m_preset.m_fogDensity, m_preset.m_fogHeightFalloff));
    values.Set("_HeightFogNoiseParams",
               Vector4(m_preset.m_fogNoiseTimeScale, m_preset.m_fogNoiseHeightScale, tile.x, tile.y));
    values.Set("_NoiseTex", m_preset.m_fogNoiseTexture.get());
    values.Set("_RelativeTime", engine::Time::Level() - m_levelStartTime);

    // Half of each side leaves a quarter of the pixels to fill: 960 × 540 for a screen of 1920 ×
    // 1080.
    engine::RenderTexture* mist = Picture::TakeTemporary(
        {engine::Screen::Width() / 2, engine::Screen::Height() / 2, engine::RenderTexture::Format::Light});
    if (!mist)
        return;
    Picture::Blit(*m_preset.m_fogNoiseTexture, *mist, m_fogMaterial.get(), 0);
    engine::CommandBuffer laying;
    laying.BlitOverCamera(*mist, m_fogMaterial.get(), 1);
    // Must run before the texture is given back, as the commands read from it.
    Picture::Execute(laying);
    Picture::ReturnTemporary(mist);
}
