#include "game/world/PropSpawner.h"

#include "base/StandIn.h"
#include "utils/GameObjectPool.h"

PropSpawner::PropSpawner() = default;
PropSpawner::~PropSpawner() = default;

STAND_IN void PropSpawner::Initialise(const LevelDefinition&, const WeaponCrateSpawnDefinition*) {}
STAND_IN GameObjectPoolReference PropSpawner::SpawnProp(const engine::SceneObject&, const engine::Vector3&,
                                                        const engine::Quaternion&)
{
    return {};
}
STAND_IN void PropSpawner::Shutdown() {}
