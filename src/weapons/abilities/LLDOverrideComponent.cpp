/*
 * Puts the level into a second lighting definition and back again. Setup comes first and notes the
 * level's own definition and lights, which OverrideLLD and RestoreLLD then switch between. The
 * static s_shown names the component whose light is showing, and a restore by another one is
 * ignored.
 */
#include "weapons/abilities/LLDOverrideComponent.h"

#include "content/levels/LevelLightingDefinition.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "player/sight/NightVisionControl.h"
#include "player/sight/PlayerCamera.h"

namespace
{

NightVisionControl* Sight()
{
    // Null without a camera, so callers test the result.
    const auto& eyes = GameContext::Instance()->PlayerCamera;
    return eyes ? eyes->NightVisionControl() : nullptr;
}

/// Who looks through night vision sees nothing of the change.
void KeepNightVision()
{
    if (NightVisionControl* sight = Sight())
        sight->CoverLight();
}

} // namespace

void LLDOverrideComponent::Describe(engine::TypeBuilder<LLDOverrideComponent>& type)
{
    type.Field("m_overrideLLD", &LLDOverrideComponent::m_overrideLLD)
        .Field("m_tweenTime", &LLDOverrideComponent::m_tweenTime)
        .Method("OverrideLLD", &LLDOverrideComponent::OverrideLLD)
        .Method("RestoreLLD", &LLDOverrideComponent::RestoreLLD);
}

void LLDOverrideComponent::Setup()
{
    if (!m_overrideLLD)
        return;
    const NightVisionControl* sight = Sight(); // the weapon may come out of a crate
    // The night vision control's own record of the level's lights is preferred;
    // ShiningLights::OfLevel() serves where there is no such control.
    m_levelLights = sight ? sight->LevelLights() : ShiningLights::OfLevel();
    m_overrideLLDLightingPrefab = LightingChanges::MakeLights(*m_overrideLLD);
    m_currentLLD = GameContext::Instance()->WorldManager->m_levelLightingDefinition;
}

void LLDOverrideComponent::OverrideLLD(bool tween)
{
    if (!m_overrideLLD)
        return;
    if (tween && m_currentLLD)
    {
        // A tween still under way would go on blending alongside the new one.
        StopRoutine(m_tweenRoutine);
        m_tweenRoutine = StartRoutine(Tween());
    }
    else
        SetLLD(*m_overrideLLD);
    if (m_overrideLLDLightingPrefab)
        m_overrideLLDLightingPrefab->SetActive(true);
    m_levelLights.Switch(false);
    s_shown = this;
    // Comes last, as it has to cover the light set above.
    KeepNightVision();
}

void LLDOverrideComponent::RestoreLLD()
{
    if (s_shown.get() != this)
        return; // what else has changed the light since is to stay
    // Cleared at once, so a second call returns early instead of putting the light back again.
    s_shown = nullptr;
    if (m_currentLLD)
        SetLLD(*m_currentLLD);
    if (m_overrideLLDLightingPrefab)
        m_overrideLLDLightingPrefab->SetActive(false);
    m_levelLights.Switch(true);
    KeepNightVision();
}

void LLDOverrideComponent::SetLLD(const LevelLightingDefinition& lighting)
{
    LightingChanges::ApplyLook(lighting);
    LightingChanges::ApplyColourGrading(lighting);
    LightingChanges::ApplyBloom(lighting);
}

engine::Routine LLDOverrideComponent::Tween()
{
    LightingChanges::ApplyBloom(*m_currentLLD);
    LightingChanges::ApplyHeightFog(*m_currentLLD);
    LightingChanges::ApplyColourGrading(*m_currentLLD);
    // Unscaled time keeps slow motion from drawing the change out. With m_tweenTime at 0.5 and
    // frames of 0.125 s, the third pass blends at 0.25 / 0.5 = 0.5.
    for (float timer = 0.0f; timer < m_tweenTime;)
    {
        LightingChanges::BlendAir(*m_currentLLD, *m_overrideLLD, timer / m_tweenTime);
        timer += engine::Time::UnscaledDelta();
        co_await engine::NextFrame();
    }
}
