#pragma once

#include "engine/objects/Component.h"
#include "graphics/lighting/LightingChanges.h"

namespace engine
{
class NightVision;
}

/// On the player's camera: switches its night vision, and with it the level's light for one that suits it. What is
/// asked for happens when the frame is over, and the last request counts.
class NightVisionControl : public engine::Component
{
    ENGINE_TYPE(NightVisionControl, engine::Component)

public:
    bool NightVisionOn() const;
    void SetNightVisionOn(bool on);
    /// After somebody else has changed the level's light.
    void CoverLight();
    /// Those that shine without it.
    ShiningLights LevelLights() const;

    engine::NightVision* NightVisionEffect() const { return m_nightVisionEffect.get(); }
    LevelLightingDefinition* NightVisionLLDOverride() const { return m_nightVisionLLD.get(); }
    static LevelLightingDefinition* CurrentLLD(); // what is seen without it
    engine::SceneObject* NightVisionLightsInstance() const { return m_nightVisionLightsInstance.get(); }
    /// Made at the first call, switched off.
    engine::SceneObject* GetNightVisionsLightsInstance();

private:
    engine::Routine ApplyAtEndOfFrame();
    void SwapLights(bool on);
    void SwitchLevelLightsOff();
    void ApplyOverrides(const LevelLightingDefinition& lighting) const;
    static engine::Routine FadeIn(engine::Ref<engine::SceneObject> lights);

    engine::Ref<engine::NightVision> m_nightVisionEffect;
    engine::Ref<LevelLightingDefinition> m_nightVisionLLD; // needed by any of the overrides
    bool m_overrideAmbientLight = false;
    bool m_overrideFogColour = false;
    bool m_overrideFogDistance = false;
    bool m_overrideColourGrading = false;
    bool m_overrideHeightFog = false;
    bool m_overrideBloom = false;

    engine::Ref<engine::SceneObject> m_nightVisionLightsInstance;
    ShiningLights m_disabledLights;
    bool m_setToAtEndOfFrame = false;
    engine::RoutineHandle m_endOfFrameRoutine;
    engine::RoutineHandle m_fadeInRoutine;
};
