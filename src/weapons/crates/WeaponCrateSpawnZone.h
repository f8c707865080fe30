#pragma once

#include "content/spawning/CrateContentsOverride.h"
#include "engine/events/Event.h"
#include "game/pools/PoolGameObjectBehaviour.h"

namespace engine
{
class BoxCollider;
}
class PendingWeaponCrateZoneData;

/// Somewhere in this part of the road a crate appears when the player comes near. Metres.
class WeaponCrateSpawnZone : public PoolGameObjectBehaviour
{
    ENGINE_TYPE(WeaponCrateSpawnZone, PoolGameObjectBehaviour)

public:
    static inline engine::Event<> WeaponCrateSpawned;

    /// What the level says of this one. It is ready for the player from then on.
    void CopyDataFrom(const PendingWeaponCrateZoneData& zone);
    float MinXDistanceFromPlayer() const { return m_minXDistanceFromPlayer; }
    float MaxXDistanceFromPlayer() const { return m_maxXDistanceFromPlayer; }
    const CrateContentsOverride& ContentsOverride() const { return m_crateContentsOverride; }

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void SpawnCrate() const;
    float ChooseX() const;

    engine::Ref<engine::BoxCollider> m_spawnZone;
    engine::Ref<engine::SceneObject> m_playerPhysics; // stands where the player is
    float m_minXDistanceFromPlayer = 0.0f;            // to either side; negative: anywhere
    float m_maxXDistanceFromPlayer = -1.0f;           // −1: exactly the least distance
    CrateContentsOverride m_crateContentsOverride;
    bool m_hasTriggered = false;
    float m_spawnAheadDistance = 100.0f;
};
