/*
 * Gives the camera a night view while the scope is on. The component makes a scan at Init and
 * hands it to the camera's mixer, which it then runs or stops with the scope. The scan draws the
 * picture through its material and sets the height fog to zero, keeping the old density for Stop.
 */
#include "weapons/scopes/NightVisionScopeComponent.h"

#include "engine/picture/Camera.h"
#include "engine/picture/Material.h"
#include "engine/picture/Picture.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/sight/PlayerCamera.h"

#include <utility>

void NightVisionScan::Run()
{
    // A second Run changes nothing; otherwise it would store the zero set by the first, and the
    // fog would be lost.
    if (!std::exchange(m_active, true))
        m_fogDensity = std::exchange(engine::Picture::Look().heightFogDensity, 0.0f);
}

void NightVisionScan::Stop()
{
    float& density = engine::Picture::Look().heightFogDensity;
    if (std::exchange(m_active, false) && density == 0.0f) // else another light has come since
        density = m_fogDensity;
}

void NightVisionScan::OnRenderImage(engine::RenderTexture& source, engine::RenderTexture& destination)
{
    if (!m_active)
        return;
    m_material->SetKeyword("GRADED", source.GetSettings().format != engine::RenderTexture::Format::Light);
    engine::Picture::Blit(source, destination, m_material.get());
}

void NightVisionScopeComponent::Describe(engine::TypeBuilder<NightVisionScopeComponent>& type)
{
    type.Field("m_primaryMaterial", &NightVisionScopeComponent::m_primaryMaterial);
}

void NightVisionScopeComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    m_cameraMixer = GameContext::Instance()->PlayerCamera->Camera()->GetComponent<ScopeRenderingMixer>();
    m_cameraMixer->Init(std::make_shared<NightVisionScan>(m_primaryMaterial));
}

void NightVisionScopeComponent::SetScopeEnabled(bool enabled)
{
    Super::SetScopeEnabled(enabled);
    // Before Init there is no mixer, and the call just records the state.
    if (!m_cameraMixer)
        return;
    if (enabled)
        m_cameraMixer->Run();
    else
        m_cameraMixer->Stop();
}
