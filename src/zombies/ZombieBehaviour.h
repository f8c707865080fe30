#pragma once

#include "base/StandIn.h"
#include "content/zombies/ZombieDefinition.h"
#include "player/PlayerCollisionHandler.h"
#include "utils/PoolGameObjectBehaviour.h"

#include <string>

/// A zombie. This one stands where it is put, and knows what its touch does to the player.
STAND_IN class ZombieBehaviour : public PoolGameObjectBehaviour
{
    ENGINE_TYPE(ZombieBehaviour, PoolGameObjectBehaviour)

public:
    using CollisionResult = PlayerCollisionHandler::COLLISION_RESULT;

    const ::ZombieDefinition* ZombieDefinition() const { return m_zombieDefinition.get(); }
    void SetZombieDefinition(const ::ZombieDefinition* definition) { m_zombieDefinition = definition; }
    bool IsRunningZombie() const;
    /// Away from where it walks and looks: its model faces backwards.
    engine::Vector3 Forward() const { return Transform().Forward(); }

    /// What happens to a player who is so far to its side.
    CollisionResult GetCollisionResult(float xOffset) const;
    void OnPlayerEnterAttackRadius() {}

    // Its part in the player's death; directions as in PlayerDeath.
    virtual void PrePlayerInteraction() {}
    void KillPlayer([[maybe_unused]] int direction, [[maybe_unused]] int deathIndex, [[maybe_unused]] bool flatDeath) {}
    static std::string GetKillAnimation(int direction, int deathIndex, bool flatDeath);
    void ScaleToOne([[maybe_unused]] float duration) {}

private:
    engine::Ref<const ::ZombieDefinition> m_zombieDefinition;
};
