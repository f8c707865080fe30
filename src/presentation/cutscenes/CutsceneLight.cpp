#include "presentation/cutscenes/CutsceneLight.h"

#include "content/levels/LevelLightingDefinition.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"

void CutsceneLight::Describe(engine::TypeBuilder<CutsceneLight>& type)
{
    type.Field("m_lighting", &CutsceneLight::m_lighting);
}

void CutsceneLight::OnStart()
{
    GameContext::Instance()->WorldManager->RefreshLighting(m_lighting.get());
}
