#include "game/RegisterTypes.h"

#include "game/GameContext.h"
#include "game/PreBoot.h"
#include "game/world/FootstepSurface.h"
#include "game/world/PropsTileDefinition.h"
#include "game/world/TileDefinition.h"

void RegisterRunTypes()
{
    engine::TypeRegistry::Add<FootstepSurface, GameContext, GroundTileDefinition, PreBoot, PropsTileDefinition,
                              TileDefinition>();
}
