#pragma once

#include "engine/physics/Physics.h"
#include "engine/time/Time.h"
#include "game/pools/GameObjectPool.h"
#include "utils/timing/Timers.h"
#include "weapons/WeaponComponent.h"
#include "weapons/impacts/ShotImpactComponent.h"

#include <array>
#include <cstdint>

/// Where the shot of an enemy strikes: dirt flies, metal rings, and a player who is hit flinches. Metres, seconds.
class EnemyShotImpactComponent : public WeaponComponent
{
    ENGINE_TYPE(EnemyShotImpactComponent, WeaponComponent)

public:
    using ImpactSound = ShotImpactComponent::ImpactSound;

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void TargetSelected(engine::SceneObject& target, int targetIndex) override;

protected:
    void OnUpdate() override { Utils::UpdateTimer(m_currentCooldown, engine::Time::Delta()); }
    void OnDestroy() override { m_impactEffects.Destroy(); }

private:
    void SpawnDirtImpact(const engine::Vector3& offset);
    const engine::PhysicsHit& ClosestRay(int numHits) const;
    void PlaceEffect(const engine::PhysicsHit& hit);
    void PlayAudioEffect() const;

    GameObjectPool m_impactEffects; // their up points away from what was struck
    ImpactSound m_impactSound = ImpactSound::Dirt;
    float m_cooldown = Utils::NoTimerRunning; // between two impacts; none: no effects
    float m_effectDuration = 2.0f;
    float m_lowestDirtImpactSize = 1.0f; // scale
    float m_highestDirtImpactSize = 3.0f;
    bool m_playOnHit = false;
    float m_YOffsetOnHit = 0.5f; // above the shooter, times the next, where the shot begins
    float m_minRange = 0.0f;
    uint32_t m_hitLayer = 0;
    uint32_t m_avoidLayer = 0; // stops the shot, and shows nothing
    float m_currentCooldown = Utils::NoTimerRunning;
    std::array<engine::PhysicsHit, 2> m_hitResults;
};
