#pragma once

#include "engine/objects/Component.h"
#include "graphics/lighting/LightingChanges.h"

/// On a weapon's model: puts the level into another light for a while.
class LLDOverrideComponent : public engine::Component
{
    ENGINE_TYPE(LLDOverrideComponent, engine::Component)

public:
    /// Once. Only the level's lights that shine now are switched later.
    void Setup();
    /// A gradual change is one of ambient light and fog alone.
    void OverrideLLD(bool tween = false);
    void RestoreLLD();
    /// None while the level is in its own light.
    static LevelLightingDefinition* LightOverLevel() { return s_shown ? s_shown->m_overrideLLD.get() : nullptr; }

private:
    static void SetLLD(const LevelLightingDefinition& lighting);
    engine::Routine Tween();

    static inline engine::Ref<LLDOverrideComponent> s_shown;

    engine::Ref<LevelLightingDefinition> m_overrideLLD; // none: it does nothing
    float m_tweenTime = 0.5f;                           // real seconds

    engine::Ref<LevelLightingDefinition> m_currentLLD; // the level's
    engine::RoutineHandle m_tweenRoutine;
    ShiningLights m_levelLights;
    engine::Ref<engine::SceneObject> m_overrideLLDLightingPrefab; // the other lights, as they go along with the player
};
