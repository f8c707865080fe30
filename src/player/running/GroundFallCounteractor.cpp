/*
 * Lifts the player back up whenever an update finds them below the ground, unless the config
 * switch is off or a cutscene plays. The height comes from the terrain of the first ground tile,
 * or without one from rays cast downwards. The player is only raised here, never lowered.
 */
#include "player/running/GroundFallCounteractor.h"

#include "engine/objects/SceneObject.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Terrain.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/world/Layers.h"
#include "game/world/Tags.h"
#include "online/RemoteSwitches.h"
#include "presentation/cutscenes/CutsceneManager.h"

namespace
{

/// The ground on which the player stands, or under which they have come.
float GroundHeight(const engine::Terrain* terrain, const engine::Vector3& player)
{
    constexpr float Head = 2.0f; // metres above the feet: what is higher is a roof
    constexpr float AboveAll = 1000.0f;
    constexpr uint32_t Ground = 1u << Constants::LayerGround;
    if (terrain)
        return terrain->HeightAt(player);
    // The near ray goes first, so that a roof is not taken for the ground. If it hits nothing, as
    // when the player is already more than 2 metres below, the far one looks from high above.
    for (const float above : {Head, AboveAll})
        if (const auto hit = engine::Physics::CastRay(player + above * engine::Vector3::Up(), -engine::Vector3::Up(),
                                                      engine::Physics::Unlimited, Ground))
            return hit->point.y;
    // The player's own height makes the caller's comparison leave them where they are.
    return player.y; // there is none
}

} // namespace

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
    // No tiles, an empty first one or one without terrain all give null, and GroundHeight then
    // falls back to the rays.
    const engine::Terrain* terrain = tiles.empty() || !tiles[0] ? nullptr : tiles[0]->m_terrain.get();
    if (terrain && terrain->GetObject()->HasTag(Constants::TagNoCollision))
        return;
    engine::Vector3 position = Transform().Position();
    const float ground = GroundHeight(terrain, position);
    if (position.y >= ground)
        return;
    position.y = ground;
    Transform().SetPosition(position);
}
