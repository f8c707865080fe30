#include "player/running/GroundFallCounteractor.h"

#include "engine/objects/SceneObject.h"
#include "engine/physics/Terrain.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/world/Tags.h"
#include "online/RemoteSwitches.h"
#include "presentation/cutscenes/CutsceneManager.h"

void GroundFallCounteractor::OnCreate()
{
    m_isEnabled = Utils::GetConfigValueEnabled(ConfigKey);
    SetEnabled(m_isEnabled);
}

void GroundFallCounteractor::OnUpdate()
{
    const engine::Ref<GameContext> game = GameContext::Instance();
    if (!m_isEnabled || game->CutsceneManager->IsPlayingCutscene())
        return;
    const auto& tiles = game->WorldManager->m_groundTiles;
    const engine::Terrain* terrain = tiles.empty() || !tiles[0] ? nullptr : tiles[0]->m_terrain.get();
    if (terrain && terrain->GetObject()->HasTag(Constants::TagNoCollision))
        return;
    engine::Vector3 position = Transform().Position();
    const float ground = terrain ? terrain->HeightAt(position) : 0.0f;
    if (position.y >= ground)
        return;
    position.y = ground;
    Transform().SetPosition(position);
}
