/*
 * Draws the silhouettes of living zombies into a half-size texture and lays them over the player's
 * picture while a scan line sweeps across it. The component owns a second camera, hung on the
 * player's, and refills its command buffer on late update; ThermalVisionScan keeps the timing and
 * blends the texture in. Both hold that texture, so a resize has to reach the scan too. Init must
 * come before the scope is switched, since Switch uses camera and mixer unchecked.
 */
#include "weapons/scopes/ThermalHighlightScopeComponent.h"

#include "engine/device/Screen.h"
#include "engine/maths/Numbers.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Camera.h"
#include "engine/picture/LodGroup.h"
#include "engine/picture/Picture.h"
#include "engine/picture/Renderer.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "graphics/camera/PostEffects.h"
#include "player/sight/PlayerCamera.h"
#include "zombies/ZombieBehaviour.h"

namespace
{

constexpr std::string_view Silhouettes = "Silhouettes";

/// The form that casts its shadow, which is good enough for a silhouette too.
engine::Renderer& CoarsestForm(engine::Renderer& shown)
{
    const auto* group = shown.GetComponentInParents<engine::LodGroup>();
    if (!group || group->CurrentLevel() < 0 || group->Levels().empty())
        return shown;
    const auto& current = group->Levels()[static_cast<size_t>(group->CurrentLevel())].m_renderers;
    const auto& coarsest = group->Levels().back().m_renderers;
    // Counterparts are matched by index. If the current level holds a body and hair but the
    // coarsest just a body, the hair at index 1 finds no partner and is drawn as it is.
    for (size_t i = 0; i < current.size() && i < coarsest.size(); ++i)
        if (current[i].get() == &shown && coarsest[i] && coarsest[i]->ActiveAndEnabled())
            return *coarsest[i];
    return shown;
}

} // namespace

// The height is read from the material handed in, before OnRenderImage starts to overwrite that
// value in the copy, so each fade is reckoned from the full height.
ThermalVisionScan::ThermalVisionScan(engine::Ref<engine::RenderTexture> silhouettes, float duration,
                                     const engine::Material& silhouetteMaterial, float scanlineDuration,
                                     const engine::Material& scanlineMaterial)
    : m_rt(silhouettes), m_scanlineMaterial(scanlineMaterial), m_silhouetteMaterial(silhouetteMaterial),
      m_duration(duration), m_scanlineDuration(scanlineDuration),
      m_height(silhouetteMaterial.Values().GetFloat(SCANLINE_HEIGHT))
{}

void ThermalVisionScan::Run()
{
    m_startTime = engine::Time::Level();
}

bool ThermalVisionScan::IsShowing() const
{
    // With the default 1.5 s and the 0.5 s falloff, a sweep begun at 10 s shows until 12 s.
    return m_rt && m_startTime && engine::Time::Level() <= *m_startTime + m_duration + FALLOFF_TIME;
}

void ThermalVisionScan::OnRenderImage(engine::RenderTexture& source, engine::RenderTexture&)
{
    constexpr int ScanlinePass = 0;
    constexpr int SilhouettePass = 1;
    if (!IsShowing())
        return;
    // Negative while the line still moves. With a 0.75 s sweep, 0.3 s after the start gives -0.45,
    // so position is 0.6 and fade 0; 1 s after the start gives 0.25, so position is 0, fade 0.5
    // and the height is halved.
    const float sinceSweep = engine::Time::Level() - (*m_startTime + m_scanlineDuration);
    const float position = engine::Clamp01(-sinceSweep / m_scanlineDuration);
    const float fade = engine::Clamp01(sinceSweep / FALLOFF_TIME);
    m_scanlineMaterial.Values().Set(SCANLINE_POSITION, position);
    m_silhouetteMaterial.Values().Set(SCANLINE_POSITION, position);
    m_silhouetteMaterial.Values().Set(SCANLINE_HEIGHT, m_height * (1.0f - fade));
    if (position > 0.0f)
        engine::Picture::Blit(engine::Texture::White(), source, &m_scanlineMaterial, ScanlinePass);
    engine::Picture::Blit(*m_rt, source, &m_silhouetteMaterial, SilhouettePass);
}

void ThermalHighlightScopeComponent::Describe(engine::TypeBuilder<ThermalHighlightScopeComponent>& type)
{
    using Self = ThermalHighlightScopeComponent;
    type.Field("m_scanlineMaterial", &Self::m_scanlineMaterial)
        .Field("m_silhouetteMaterial", &Self::m_silhouetteMaterial)
        .Field("m_bodyMaterial", &Self::m_bodyMaterial)
        .Field("m_duration", &Self::m_duration)
        .Field("m_scanlineDuration", &Self::m_scanlineDuration)
        .Field("m_cooldown", &Self::m_cooldown)
        .Method("OnPropVolumeEnter", &Self::OnPropVolumeEnter);
}

void ThermalHighlightScopeComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    m_eyes = GameContext::Instance()->PlayerCamera->Camera();
    if (!m_camera)
        MakeCamera();
    // Has to follow MakeCamera, which sets m_rt. A repeated Init keeps the camera but builds a new
    // scan and hands it to the mixer.
    m_scanComponent = std::make_shared<ThermalVisionScan>(m_rt, m_duration, *m_silhouetteMaterial, m_scanlineDuration,
                                                          *m_scanlineMaterial);
    m_cameraMixer = m_eyes->GetComponent<ScopeRenderingMixer>();
    m_cameraMixer->Init(m_scanComponent);
}

void ThermalHighlightScopeComponent::MakeCamera()
{
    engine::SceneObject* holder = engine::SceneObject::Create("Silhouettes", m_eyes->GetObject());
    m_camera = holder->AddComponent<engine::Camera>();
    m_camera->SetEnabled(false);
    m_camera->SetDepth(m_eyes->Depth() - 1.0f);
    m_camera->SetClear(engine::CameraClear::Colour);
    // An empty mask keeps the scene itself out of the texture; the shapes come from the command
    // buffer.
    m_camera->SetCullingMask(0);
    m_bodies = std::make_shared<engine::CommandBuffer>();
    m_camera->AddCommandBuffer(engine::CameraMoment::AfterDrawing, m_bodies);
    m_targets = holder->AddComponent<PostEffects>();
    FitToScreen();
}

void ThermalHighlightScopeComponent::FitToScreen()
{
    const engine::RenderTexture::Settings half{engine::Screen::Width() / 2, engine::Screen::Height() / 2};
    if (m_rt && m_rt->GetSettings() == half)
        return;
    m_targets->ReleaseRenderTexture(Silhouettes);
    m_rt = m_targets->GetRenderTexture(Silhouettes, half);
    m_camera->SetTargetTexture(m_rt.get());
    // There is no scan yet when MakeCamera calls this. After a resize, the scan would otherwise
    // keep the texture that was just released.
    if (m_scanComponent)
        m_scanComponent->SetSilhouettes(m_rt);
}

void ThermalHighlightScopeComponent::OnDestroy()
{
    if (m_camera)
    {
        m_camera->SetEnabled(false);
        // The holder hangs under the player's camera, so it would not go away with the weapon.
        engine::Destroy(m_camera->GetObject());
    }
}

void ThermalHighlightScopeComponent::SetScopeEnabled(bool enabled)
{
    Super::SetScopeEnabled(enabled);
    Switch(enabled);
}

void ThermalHighlightScopeComponent::Switch(bool on) const
{
    m_camera->SetEnabled(on);
    if (on)
        m_cameraMixer->Run();
    else
        m_cameraMixer->Stop();
}

void ThermalHighlightScopeComponent::OnPropVolumeEnter()
{
    const float now = engine::Time::Level();
    // The last activation starts at minus infinity, so the first call passes. With a 3 s cooldown,
    // a sweep at 10 s blocks the next until 13 s; a refused call does not prolong the wait, and
    // neither does the sweep that Switch starts.
    if (now - m_lastActivation < m_cooldown || !m_camera || !m_camera->Enabled())
        return;
    m_lastActivation = now;
    m_cameraMixer->Run();
}

void ThermalHighlightScopeComponent::OnLateUpdate()
{
    if (!m_camera || !m_camera->Enabled())
        return;
    FitToScreen();
    m_camera->SetFieldOfView(m_eyes->FieldOfView());
    // Emptied before the check below, or the shapes of the last sweep would stay in the buffer
    // after it ends.
    m_bodies->Reset();
    if (!m_scanComponent->IsShowing())
        return;
    for (engine::Renderer* renderer : engine::Renderer::All())
    {
        const auto* zombie = renderer->ChangesShape() ? renderer->GetComponentInParents<ZombieBehaviour>() : nullptr;
        if (zombie && !zombie->IsDead() && renderer->IsVisible())
            m_bodies->Draw(CoarsestForm(*renderer), *m_bodyMaterial);
    }
}
