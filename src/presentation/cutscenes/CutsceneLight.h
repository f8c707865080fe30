#pragma once

#include "engine/objects/Component.h"

class LevelLightingDefinition;

/// Shows the level in another light from when it appears, for scenes that are far from the level's own hour.
class CutsceneLight : public engine::Component
{
    ENGINE_TYPE(CutsceneLight, engine::Component)

protected:
    void OnStart() override;

private:
    engine::Ref<LevelLightingDefinition> m_lighting;
};
