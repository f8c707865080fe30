#pragma once

#include "content/bundles/BundledObject.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "game/pools/GameObjectPool.h"
#include "utils/timing/Timers.h"

class PlayerAttack;
class UIHUD;
class WeaponBehaviour;

/// Throws the player's grenades, and counts them. A throw costs its grenade only when the hand lets go; the arms say
/// when.
class GrenadeAttack : public engine::Component
{
    ENGINE_TYPE(GrenadeAttack, engine::Component)

public:
    engine::Event<float> OnStartGrenadeThrowEvent; // seconds that it takes
    engine::Event<> OnGrenadeReleased;
    static inline engine::Event<> GrenadeUsed;

    /// Once for each run. A valid override is the level's own kind of grenade.
    void Init(const PrefabResource& overrideGrenade);
    void InitGrenadeCount();
    /// Whoever has none by the rules of the mode (−1) starts from 0 only when asked.
    void IncrementGrenadeCount(int increment, bool ignoreNegative);
    void RefreshHUDGrenades() const;

    void StartGrenadeThrow();
    void TriggerGrenadeCooldown(float durationOverride = -1.0f);
    /// Called by the arms, when they let go.
    void OnGrenadeThrowRelease();
    /// From any hand; the extra force only counts for this throw.
    void SpawnGrenadeThrow(engine::SceneObject& attachment, const engine::Vector3& extraForce);

    bool GrenadeOnCooldown() const { return Utils::IsTimerRunning(m_currentGrenadeCooldown); }
    bool ThrowingGrenade() const { return Utils::IsTimerRunning(m_currentThrowTime); }
    int Grenades() const { return m_grenades; }
    int NumBonusGrenades() const { return m_numBonusGrenades; }
    void SetNumBonusGrenades(int count);
    float BonusRadius() const { return m_bonusRadius; }
    void SetBonusRadius(float multiplier) { m_bonusRadius = multiplier; }
    float DefaultExplosionDistance() const { return m_defaultExplosionDistance; }
    bool IsAtMaxGrenades() const { return m_grenades >= GrenadeLimitPerRun + m_numBonusGrenades; }
    void ToggleUnlimitedGrenades() { m_debugUnlimitedGrenades = !m_debugUnlimitedGrenades; } // for trying out

protected:
    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    static constexpr int GrenadeLimitPerRun = 3;

    bool IsFree() const { return m_unlimitedGrenades || m_debugUnlimitedGrenades; }
    bool CanThrow() const;
    void OnWeaponEquipped(WeaponBehaviour*, engine::SceneObject*) { RefreshHUDGrenades(); }

    float m_grenadeThrowTime = -1.0f; // seconds
    float m_grenadeCooldown = -1.0f;  // seconds
    int m_poolCount = 2;
    GameObjectPool grenadePool;
    engine::Ref<UIHUD> m_hud;
    engine::Ref<PlayerAttack> m_playerAttack;
    float m_defaultExplosionDistance = 15.0f; // metres

    PrefabResource m_overrideGrenade;
    int m_grenades = -1;              // −1: the mode gives none
    bool m_unlimitedGrenades = false; // and the display says so
    bool m_debugUnlimitedGrenades = false;
    float m_currentThrowTime = Utils::NoTimerRunning;
    float m_currentGrenadeCooldown = Utils::NoTimerRunning;
    int m_numBonusGrenades = 0;
    float m_bonusRadius = -1.0f; // on the radius; −1: as it is
};
