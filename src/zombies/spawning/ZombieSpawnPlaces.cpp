// What the level's hoses and voids ask of the zombie manager.

#include "content/spawning/ZombieSpawnSection.h"
#include "zombies/ZombieManager.h"

#include <algorithm>
#include <cmath>

using engine::Vector3;

bool ZombieManager::SpawnHoseZombie(ZombieSpawnData zombie, const std::vector<ZombieChoice>& options)
{
    // The false tells the hose not to count this zombie against its maximum.
    if (!HasRoom())
        return false;
    // Without a choice the zombie is still queued, with the kind it was given by the caller.
    if (const ZombieChoice* choice = GetRandomWeightedItem(options))
        TakeChoice(zombie, *choice);
    PushZombieForSpawn(zombie);
    return true;
}

bool ZombieManager::IsPositionInZombieSpawnVoid(const Vector3& position)
{
    if (m_ignoreVoidZones)
        return false;
    // Dead references go first, because the test below uses the instance of each one left.
    std::erase_if(m_zombieSpawnVoids, [](const GameObjectPoolReference& prop) { return !prop.IsValid(); });
    return std::ranges::any_of(m_zombieSpawnVoids, [&position](const GameObjectPoolReference& prop) {
        const engine::Transform& box = prop.Instance()->Transform();
        const Vector3 within = box.InverseTransformDirection(position - box.Position());
        // A box scaled to 4 along x reaches 2 to either side of its centre, and a point on its
        // face counts as within.
        const Vector3 half = box.LocalScale() / 2.0f;
        return std::abs(within.x) <= half.x && std::abs(within.y) <= half.y && std::abs(within.z) <= half.z;
    });
}
