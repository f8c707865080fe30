#include "game/GameContext.h"

#include "engine/objects/Objects.h"
#include "utils/Constants.h"

engine::Ref<GameContext> GameContext::s_instance;

engine::Ref<GameContext> GameContext::Instance()
{
    if (s_instance)
        return s_instance;
    if (engine::SceneObject* object = engine::FindByTag(Constants::TagGameContext))
    {
        GameContext* context = object->GetComponent<GameContext>();
        s_instance = context ? context : object->AddComponent<GameContext>();
    }
    return s_instance;
}

void GameContext::OnStart()
{
    engine::SurviveSceneLoads(GetObject());
}
