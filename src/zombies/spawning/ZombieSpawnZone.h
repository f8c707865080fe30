#pragma once

#include "game/pools/PoolGameObjectBehaviour.h"
#include "game/world/PropSpawnDistanceByQuality.h"
#include "zombies/spawning/ZombieZoneSettings.h"

#include <optional>

namespace engine
{
class Collider;
}
class ZombieManager;

/// A part of the level that fills with zombies when the player comes near, once each time it is put up. The level's
/// record of it gives all its settings.
class ZombieSpawnZone : public PoolGameObjectBehaviour, public ZombieZoneSettings
{
    ENGINE_TYPE(ZombieSpawnZone, PoolGameObjectBehaviour)

public:
    void OnActivated() override { m_hasTriggered = false; }
    /// The settings are those of the level now.
    void OnDataInitialised();
    void SpawnZombies();

    engine::Ref<engine::Collider> m_spawnZone; // a box or a sphere; only its size counts
    float m_spawnDistanceOverride = 0.0f;      // metres ahead of the player; 0: as for all zombies
    PropSpawnDistanceByQuality m_spawnDistanceByQualityOverride;

protected:
    void OnUpdate() override;
    /// Each frame of the run in which zombies may come.
    virtual void OnPlayerAt(float playerZ);

    static ZombieManager& Manager();
    /// Below the point or, where that lies under it, above.
    static std::optional<engine::Vector3> GroundAt(const engine::Vector3& point);
    float NearEdgeZ() const;
    engine::Vector3 RandomOffset() const;
    float RandomSpeed() const; // −1: the zombie's own

private:
    /// Outside the houses and wrecks that stand in the zone, if it has room. None where there is no ground.
    std::optional<engine::Vector3> RandomPlace() const;
    float TriggerDistance() const;
    float Area() const;
    float Radius() const; // of a round one
    int NumZombies() const;
    engine::Quaternion RandomRotation() const;

    bool m_hasTriggered = false;
};
