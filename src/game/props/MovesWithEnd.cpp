/*
 * Keeps an object beside the player until the ground tile under it is created, then fixes it
 * beside that tile's middle. It does nothing unless the level lays its final tiles in line with
 * the player. m_aside holds the distance to keep and, by being empty, tells that following is
 * over.
 */
#include "game/props/MovesWithEnd.h"

#include "engine/objects/SceneObject.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"

void MovesWithEnd::Describe(engine::TypeBuilder<MovesWithEnd>&) {}

void MovesWithEnd::OnEnable()
{
    const auto& world = GameContext::Instance()->WorldManager;
    if (!world || !world->m_levelDefinition || !world->m_levelDefinition->m_spawnFinalTilesInLineWithPlayerX)
        return;
    // Taken as the distance from x = 0, so the object has to be in its placed position when it is
    // enabled.
    m_aside = Transform().Position().x;
    world->OnGroundTileCreated.Add(this, &MovesWithEnd::OnGroundTileCreated);
}

void MovesWithEnd::OnLateUpdate()
{
    if (m_aside)
        StandAsideOf(GameContext::Instance()->WorldManager->m_playerPhysics->Transform().Position().x);
}

void MovesWithEnd::OnDisable()
{
    m_aside.reset();
    if (const auto game = GameContext::Instance(); game && game->WorldManager)
        game->WorldManager->OnGroundTileCreated.Remove(this, &MovesWithEnd::OnGroundTileCreated);
}

void MovesWithEnd::OnGroundTileCreated(GroundTile& tile)
{
    const float place = Transform().Position().z;
    // The tile's end belongs to the next tile, so a place on the seam matches just one of them.
    if (!m_aside || place < tile.Transform().Position().z || place >= tile.EndZPos())
        return;
    // Placed at x = 12, with a tile from 30 to 40, it ends up at 35 + 12 = 47. The reset has to
    // follow, because StandAsideOf reads m_aside.
    StandAsideOf((tile.Transform().Position().x + tile.EndXPos()) / 2);
    m_aside.reset();
}

void MovesWithEnd::StandAsideOf(float middle)
{
    engine::Vector3 place = Transform().Position();
    place.x = middle + *m_aside;
    Transform().SetPosition(place);
}
