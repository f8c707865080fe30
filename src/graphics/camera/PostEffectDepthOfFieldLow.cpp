/*
 * Blurs a camera's picture by depth in three passes: shrink it, spread it, then mix the result
 * with the sharp source. The focus comes from a followed object or, without one, from a fixed
 * distance, and is handed to the shader anew for each picture. CameraDOFQuality switches the
 * effect by the device's setting, at once and after each change, while FocusPoint names the object
 * to follow and turns both components on or off with it.
 */
#include "graphics/camera/PostEffectDepthOfFieldLow.h"

#include "engine/picture/Camera.h"
#include "engine/picture/Picture.h"
#include "engine/picture/RenderTexture.h"
#include "engine/picture/Shader.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "graphics/quality/DeviceQualityManager.h"

#include <algorithm>

using engine::Picture;
using engine::Vector4;

namespace
{

constexpr float HeightOfBlurSize = 360.0f; // of the picture for which it is given, so that all screens look alike

} // namespace

void PostEffectDepthOfFieldLow::Describe(engine::TypeBuilder<PostEffectDepthOfFieldLow>& type)
{
    using Self = PostEffectDepthOfFieldLow;
    type.Field("m_visualizeFocus", &Self::m_visualizeFocus)
        .Field("m_focalLength", &Self::m_focalLength)
        .Field("m_focalSize", &Self::m_focalSize)
        .Field("m_aperture", &Self::m_aperture)
        .Field("m_focalTransform", &Self::m_focalTransform)
        .Field("m_maxBlurSize", &Self::m_maxBlurSize)
        .Field("m_highResolution", &Self::m_highResolution)
        .Field("m_quality", &Self::m_quality);
}

void PostEffectDepthOfFieldLow::OnCreate()
{
    m_camera = GetComponent<engine::Camera>();
}

void PostEffectDepthOfFieldLow::OnEnable()
{
    if (m_camera)
        m_camera->SetDepthTexture(true);
}

void PostEffectDepthOfFieldLow::OnDisable()
{
    // OnRenderImage makes a new one when the effect is next drawn.
    m_dofMaterial = nullptr;
}

float PostEffectDepthOfFieldLow::FocalDistance01(float worldDistance) const
{
    // The near plane gives 0 and the far plane 1, without a clamp: with planes at 1 and 101, 26
    // metres give 25 / 100 = 0.25.
    return (worldDistance - m_camera->NearPlane()) / (m_camera->FarPlane() - m_camera->NearPlane());
}

float PostEffectDepthOfFieldLow::FocusDepth() const
{
    // An object counts by its depth in the viewport over the far plane: 50 with a far plane at 200
    // gives 0.25.
    return m_focalTransform
               ? m_camera->WorldToViewport(m_focalTransform->Transform().Position()).z / m_camera->FarPlane()
               : FocalDistance01(m_focalLength);
}

void PostEffectDepthOfFieldLow::OnRenderImage(engine::RenderTexture& source, engine::RenderTexture& destination)
{
    enum Pass
    {
        Smaller,
        Spread,
        Compose,
        ShowFocus,
    };
    if (!m_camera)
        return;
    if (!m_dofMaterial)
        m_dofMaterial = std::make_unique<engine::Material>(engine::Shader::BuiltIn("Hidden/DepthOfField"));
    engine::ShaderValues& values = m_dofMaterial->Values();
    // The shader gets a tenth of the aperture, so the default 11.5 arrives as 1.15; negative ones
    // count as 0.
    values.Set("_CurveParams",
               Vector4(1.0f, std::clamp(m_focalSize, 0.0f, 2.0f), std::max(m_aperture, 0.0f) / 10.0f, FocusDepth()));
    values.Set("_DepthRange", Vector4(m_camera->NearPlane(), m_camera->FarPlane(), 0.0f, 0.0f));
    if (m_visualizeFocus)
        return Picture::Blit(source, destination, m_dofMaterial.get(), ShowFocus);

    // The values of the enum are the divisors: Medium turns 1920 × 1080 into 960 × 540.
    const int divisor = static_cast<int>(m_quality);
    const engine::RenderTexture::Settings size{source.Width() / divisor, source.Height() / divisor,
                                               source.GetSettings().format};
    engine::RenderTexture* small = Picture::TakeTemporary(size);
    engine::RenderTexture* blurred = Picture::TakeTemporary(size);
    if (!small || !blurred)
        return;
    // The default of 2 becomes 2 / 360 of the height, which is 6 pixels at 1080; m_highResolution
    // doubles that.
    const float width = std::max(m_maxBlurSize, 0.1f) * (m_highResolution ? 2.0f : 1.0f) / HeightOfBlurSize;
    const float shape = static_cast<float>(size.width) / static_cast<float>(size.height);
    Picture::Blit(source, *small, m_dofMaterial.get(), Smaller);
    // A share of the width covers more pixels than the same share of the height, so x is divided
    // by the aspect ratio to spread equally far both ways.
    values.Set("_Offsets", Vector4(width / shape, width, 0.0f, 0.0f));
    Picture::Blit(*small, *blurred, m_dofMaterial.get(), Spread);
    values.Set("_LowRez", blurred);
    Picture::Blit(source, destination, m_dofMaterial.get(), Compose);
    // The material outlives this picture, so it must let go of the texture before that is given
    // back.
    values.Remove("_LowRez");
    Picture::ReturnTemporary(blurred);
    Picture::ReturnTemporary(small);
}

void CameraDOFQuality::OnEnable()
{
    const auto game = GameContext::Instance();
    if (!game || !game->DeviceQualityManager)
        return;
    // The event tells only of later changes, so the present setting is applied by hand.
    HandleDOFSetting();
    game->DeviceQualityManager->DeviceQuality().OnQualitySettingChanged.Add(
        this, &CameraDOFQuality::OnDeviceQualitySettingChanged);
}

void CameraDOFQuality::OnDisable()
{
    const auto game = GameContext::Instance();
    if (game && game->DeviceQualityManager)
        game->DeviceQualityManager->DeviceQuality().OnQualitySettingChanged.Remove(
            this, &CameraDOFQuality::OnDeviceQualitySettingChanged);
}

void CameraDOFQuality::HandleDOFSetting()
{
    const DeviceQuality& quality = GameContext::Instance()->DeviceQualityManager->DeviceQuality();
    if (auto* depthOfField = GetComponent<PostEffectDepthOfFieldLow>())
        depthOfField->SetEnabled(quality.QualityDOFMode() == DeviceQuality::DOFMode::High);
}

void FocusPoint::Focus(engine::SceneObject* object)
{
    const engine::Camera* camera = engine::Camera::Main();
    auto* depthOfField = camera ? camera->GetComponent<PostEffectDepthOfFieldLow>() : nullptr;
    // Switching off may clear only a focus that is still its own: if another point has taken over
    // since, that one stays.
    if (!depthOfField || (!object && depthOfField->FocalTransform() != GetObject()))
        return;
    depthOfField->SetFocalTransform(object);
    auto* quality = camera->GetComponent<CameraDOFQuality>();
    // Without an object this goes off too, or the next change of settings could switch the blur on
    // again.
    quality->SetEnabled(object != nullptr);
    if (object)
        quality->HandleDOFSetting();
    else
        depthOfField->SetEnabled(false);
}
