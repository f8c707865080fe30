#pragma once

#include "engine/events/Event.h"
#include "game/props/DestructibleProp.h"
#include "utils/timing/Timers.h"

#include <vector>

namespace engine
{
class Animator;
}
class Boss;
class WaitForRegisteredSystems;

/// What a boss can take. Weapons find it as they find any prop that can be destroyed; in some phases hits do nothing.
/// With its death the run is won.
class BossHealth : public DestructibleProp
{
    ENGINE_TYPE(BossHealth, DestructibleProp)

public:
    /// It squirms in a beam.
    engine::Event<> OnWritheStart;
    engine::Event<> OnWritheFinish;

    bool ApplyDamage(float damageAmount, bool fromExplosion, CompanionBehaviour* companionDamageSource,
                     WeaponBehaviour* weaponDamageSource) override;
    bool CanBeAttackedByCompanion() const override;
    /// How many bounds of `m_healthTierPercent` it has fallen below.
    int GetHealthTier() const;
    /// The boss leaves, and the squad that came for it.
    void DespawnBoss(bool bossKilled);
    /// The player's time was up.
    bool HasWon() const { return m_hasWon; }

    void OnActivated() override;

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    float Share() const { return Health() / StartHealth(); }
    float ScaledDamage(float damage, bool fromExplosion, const CompanionBehaviour* companion,
                       const WeaponBehaviour* weapon) const;
    void React(bool fromExplosion, const CompanionBehaviour* companion, const WeaponBehaviour* weapon);
    engine::Routine Writhe();
    // His last moment is worth a look, and nobody may spoil it.
    void SendZombiesAway();
    void OnOutro(WaitForRegisteredSystems& gate);
    static engine::Routine Leave(engine::Ref<engine::SceneObject> boss, float delay, bool killed);

    engine::Ref<Boss> m_boss;
    engine::Ref<engine::Animator> m_animator;
    std::vector<int> m_healthValues;        // for each difficulty of the event
    std::vector<float> m_healthTierPercent; // shares from 0 to 1, the highest first
    // Shares of the full health
    float m_grenadeDamagePercent = 0.1f;
    float m_damagePercentFromCompanion = 0.1f;
    float m_damagePercentFromCompanionFocusFire = 0.1f; // of the whole squad together
    float m_despawnDelay = 1.0f;                        // seconds
    float m_farewell = 0.0f;                            // seconds that the end of the run waits for
    float m_farewellTimer = Utils::NoTimerRunning;
    bool m_hasWon = false;

    bool m_writhing = false;
    float m_writhingTimer = Utils::NoTimerRunning; // seconds until it has shaken it off
};
