#pragma once

#include "zombies/spawning/ZombieSpawnZone.h"

/// A door, a wreck or a gap in the fence out of which zombies come one by one while the player runs towards it. Each
/// makes for some place in the zone.
class ZombieSpawnHose : public ZombieSpawnZone, public ZombieHoseSettings
{
    ENGINE_TYPE_PLAIN(ZombieSpawnHose, ZombieSpawnZone)

public:
    void OnActivated() override;

    int m_zombiesSpawned = 0; // asked for since it was put up, whether they came or not

protected:
    void OnPlayerAt(float playerZ) override;

private:
    void Release();
    float NextInterval() const;

    std::optional<engine::Vector3> m_worldSpaceSpawn; // once the ground there was found
};
