#include "game/RegisterTypes.h"

#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/PreBoot.h"
#include "game/WorldManager.h"
#include "game/world/FootstepSurface.h"
#include "game/world/PropDespawnCondition.h"
#include "game/world/PropMover.h"
#include "game/world/PropSpawner.h"
#include "game/world/PropsTileDefinition.h"
#include "game/world/TileDefinition.h"

void RegisterRunTypes()
{
    engine::TypeRegistry::Add<DontDespawn, FootstepSurface, GameContext, GameModeManager, GroundTile,
                              GroundTileDefinition, MovingProp, PreBoot, PropDespawnCondition, PropMover, PropSpawner,
                              PropsTileDefinition, TileDefinition, WorldManager>();
}
