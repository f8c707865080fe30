#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

class ZombieAnimationManager;

/// Keeps the zombies of a run. There are none yet.
STAND_IN class ZombieManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(ZombieManager, engine::Component)

public:
    ZombieAnimationManager* ZombieAnimations() const { return m_zombieAnimations.get(); }

    bool ZombiesPaused() const { return m_zombiesPaused; }
    void StopAllZombies() { m_zombiesPaused = true; }
    /// One that may kill the player, who is there; none when there is none left.
    engine::SceneObject* SpawnDeathZombie(const engine::Vector3& playerPosition);

    void SetIgnoreVoidZones(bool ignore) { m_ignoreVoidZones = ignore; }
    /// Whether zombies walk to where the player will be.
    void SetPlayerLeading(bool leading) { m_playerLeading = leading; }

    engine::Ref<ZombieAnimationManager> m_zombieAnimations;

protected:
    void OnCreate() override;

private:
    bool m_zombiesPaused = false;
    bool m_ignoreVoidZones = false;
    bool m_playerLeading = true;
};
