#pragma once

#include "base/Enum.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "game/props/ImpactMaterial.h"

#include <cstdint>
#include <optional>

class ZombieAnimationSet;
class ZombieBehaviour;
class ZombieManager;

/// Ends the player's life, and with it the run: the body drops out of the world, up to three zombies are shown at their
/// meal, and after a while the display says that it is over.
class PlayerDeath : public engine::Component
{
    ENGINE_TYPE(PlayerDeath, engine::Component)

public:
    enum class PlayerDeathType : int32_t
    {
        ZombieCollision,
        LastChance,
        FlatWall,
        TimeOut, // ends the run, not the player
        Bullets,
    };
    ENUM_NAMES_IN_CLASS(PlayerDeathType, ZombieCollision, LastChance, FlatWall, TimeOut, Bullets)

    /// Where the last player died, and of what. Outlives the level.
    struct DeathResult
    {
        float deathX = 0.0f;
        float deathZ = 0.0f;
        PlayerDeathType deathType = PlayerDeathType::ZombieCollision;
        std::optional<ImpactMaterial::MaterialType> obstacle{}; // into which one ran who was stopped by it
    };

    /// The killer, if a zombie did it, and the number of the animation, from 1.
    engine::Event<ZombieBehaviour*, int, PlayerDeathType> OnPlayerBeginDeath;
    /// Also when time ran out.
    engine::Event<PlayerDeathType, ZombieBehaviour*> OnPlayerDeath;

    bool IsAlive() const { return m_alive; }
    void SetAlive(bool alive) { m_alive = alive; }
    /// Seconds until the end is shown. Some characters have their own.
    float DeathFadeDelay() const;
    ZombieBehaviour* KillerZombie() const { return m_killerZombie.get(); }
    static const DeathResult& LastDeathResult() { return s_lastDeathResult; }

    // Ways to die. Animations count from 0.

    void BeginPlayerDeath(PlayerDeathType deathType, ZombieBehaviour* zombie, int deathAnimIndex);
    void BeginTriggeredDeath(PlayerDeathType deathType) { BeginPlayerDeath(deathType, nullptr, 0); }
    void BeginZombieDeath(ZombieBehaviour* killer, bool lastChance = false, int deathIndex = 0);
    void BeginFlatWallDeath();

    // Further killers: to the left (−1), in the middle (0) or to the right (1). None when there is no zombie for it, or
    // none that knows how.

    ZombieBehaviour* SpawnDeathZombie(int direction, int deathIndex, bool flatDeath = false);
    /// Where the other one is.
    ZombieBehaviour* SpawnDeathZombie(const ZombieBehaviour& leadZombie, int direction, int deathIndex);
    bool KillAnimExists(const ZombieBehaviour& zombie, const ZombieManager& zombieManager, int direction,
                        int deathIndex, bool flatDeath) const;

    /// Shows the end at once. The skip button calls it.
    void SkipDeathOnClick();
    void OnTimeout();

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    engine::Routine EndRun(const ZombieAnimationSet* animations, int deathAnimIndex);
    engine::Routine OfferSkip();

    float m_deathFadeDelay = 2.0f;  // seconds
    float m_skipButtonDelay = 2.5f; // seconds
    bool m_alive = true;
    bool m_skipRequested = false;
    engine::Ref<ZombieBehaviour> m_killerZombie;

    static DeathResult s_lastDeathResult;
};
