/*
 * Switches the night vision effect and exchanges the level's lighting along with it. A request is
 * stored, and one routine carries it out at the end of the frame: first the effect, then the
 * lights, then the chosen overrides of ambient light, fog, grading and bloom. The level's lights
 * that were put out are kept in m_disabledLights until night vision goes off, and LevelLights
 * answers from there in the meantime.
 */
#include "player/sight/NightVisionControl.h"

#include "content/levels/LevelLightingDefinition.h"
#include "engine/picture/Light.h"
#include "engine/picture/effects/NightVision.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "weapons/abilities/LLDOverrideComponent.h"

#include <utility>

void NightVisionControl::Describe(engine::TypeBuilder<NightVisionControl>& type)
{
    type.Field("m_nightVisionEffect", &NightVisionControl::m_nightVisionEffect)
        .Field("m_nightVisionLLD", &NightVisionControl::m_nightVisionLLD)
        .Field("m_overrideAmbientLight", &NightVisionControl::m_overrideAmbientLight)
        .Field("m_overrideFogColour", &NightVisionControl::m_overrideFogColour)
        .Field("m_overrideFogDistance", &NightVisionControl::m_overrideFogDistance)
        .Field("m_overrideColourGrading", &NightVisionControl::m_overrideColourGrading)
        .Field("m_overrideHeightFog", &NightVisionControl::m_overrideHeightFog)
        .Field("m_overrideBloom", &NightVisionControl::m_overrideBloom);
}

bool NightVisionControl::NightVisionOn() const
{
    return m_nightVisionEffect->IsOn();
}

void NightVisionControl::SetNightVisionOn(bool on)
{
    m_setToAtEndOfFrame = on;
    // One waiting routine is enough, since it reads the stored wish when it wakes. On and then off
    // within a frame ends as off.
    if (!m_endOfFrameRoutine.Running() && GetObject()->ActiveInHierarchy())
        m_endOfFrameRoutine = StartRoutine(ApplyAtEndOfFrame());
}

LevelLightingDefinition* NightVisionControl::CurrentLLD()
{
    // A light laid over the level comes before the level's own definition.
    LevelLightingDefinition* other = LLDOverrideComponent::LightOverLevel();
    return other ? other : GameContext::Instance()->WorldManager->m_levelLightingDefinition.get();
}

engine::SceneObject* NightVisionControl::GetNightVisionsLightsInstance()
{
    if (!m_nightVisionLightsInstance && m_nightVisionLLD)
        m_nightVisionLightsInstance = LightingChanges::MakeLights(*m_nightVisionLLD);
    return m_nightVisionLightsInstance.get();
}

engine::Routine NightVisionControl::ApplyAtEndOfFrame()
{
    co_await engine::EndOfFrame();
    const bool on = m_setToAtEndOfFrame;
    // Nothing to do if requests cancelled each other out; a disabled effect is left as it is.
    if (on == NightVisionOn() || !m_nightVisionEffect->Enabled())
        co_return;
    m_nightVisionEffect->SetOn(on);
    if (m_nightVisionLLD)
        SwapLights(on);
    // The same flags serve both ways, so what night vision replaced is set again from the lighting
    // that holds without it.
    if (const LevelLightingDefinition* lighting = on ? m_nightVisionLLD.get() : CurrentLLD())
        ApplyOverrides(*lighting);
}

void NightVisionControl::CoverLight()
{
    if (!NightVisionOn() || !m_nightVisionLLD)
        return;
    // The level may have new lights now. They go out too, and take the place of those remembered
    // before.
    SwitchLevelLightsOff();
    ApplyOverrides(*m_nightVisionLLD);
}

// While night vision is on with its own lighting, the level's lights are out, so the remembered
// ones are given.
ShiningLights NightVisionControl::LevelLights() const
{
    return NightVisionOn() && m_nightVisionLLD ? m_disabledLights : ShiningLights::OfLevel();
}

void NightVisionControl::SwitchLevelLightsOff()
{
    m_disabledLights = ShiningLights::OfLevel();
    m_disabledLights.Switch(false);
}

void NightVisionControl::SwapLights(bool on)
{
    if (on)
        SwitchLevelLightsOff();
    else
        std::exchange(m_disabledLights, {}).Switch(true);

    engine::SceneObject* own = GetNightVisionsLightsInstance();
    if (!own)
        return;
    own->SetActive(on);
    // FadeIn takes the intensities it finds as its goal. A second one, started halfway through the
    // first, would take the dimmed values for the full ones.
    if (on && !m_fadeInRoutine.Running())
        m_fadeInRoutine = StartRoutine(FadeIn(own));
}

void NightVisionControl::ApplyOverrides(const LevelLightingDefinition& lighting) const
{
    if (m_overrideAmbientLight)
        LightingChanges::ApplyAmbientLight(lighting);
    if (m_overrideFogColour)
        LightingChanges::ApplyFogColour(lighting);
    if (m_overrideFogDistance)
        LightingChanges::ApplyFogDistance(lighting);
    if (m_overrideColourGrading)
        LightingChanges::ApplyColourGrading(lighting);
    if (m_overrideHeightFog)
        LightingChanges::ApplyHeightFog(lighting);
    if (m_overrideBloom)
        LightingChanges::ApplyBloom(lighting);
}

engine::Routine NightVisionControl::FadeIn(engine::Ref<engine::SceneObject> lights)
{
    constexpr float FadeSeconds = 2.0f;
    std::vector<std::pair<engine::Ref<engine::Light>, float>> targets;
    for (engine::Light* light : lights->GetComponentsInChildren<engine::Light>())
        targets.emplace_back(light, light->Intensity());
    // A light of intensity 1.5 stands at 0.375 after half a second, a quarter of the way.
    const auto shine = [&targets](float share) {
        for (const auto& [light, intensity] : targets)
            light->SetIntensity(share * intensity);
    };
    for (float passed = 0.0f; passed < FadeSeconds; passed += engine::Time::Delta())
    {
        shine(passed / FadeSeconds);
        co_await engine::NextFrame();
    }
    // The loop ends without having reached a share of 1, so the full intensity is set here.
    shine(1.0f);
}
