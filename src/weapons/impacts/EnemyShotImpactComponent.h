#pragma once

#include "engine/physics/Physics.h"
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
    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void TargetSelected(engine::SceneObject& target, int targetIndex) override;

protected:
    void OnDestroy() override { m_impact.m_impactEffects.Destroy(); }

private:
    void SpawnDirtImpact(const engine::Vector3& offset);
    const engine::PhysicsHit& ClosestRay(int numHits) const;

    ShotImpactComponent::Surface m_impact;
    float m_cooldown = Utils::NoTimerRunning; // between two shots, by which effects are counted; none: no effects
    float m_effectDuration = 2.0f;
    float m_lowestDirtImpactSize = 1.0f; // scale
    float m_highestDirtImpactSize = 3.0f;
    bool m_playOnHit = false;
    float m_YOffsetOnHit = 0.5f; // above the shooter, times the next, where the shot begins
    float m_minRange = 0.0f;
    uint32_t m_hitLayer = 0;
    uint32_t m_avoidLayer = 0; // stops the shot, and shows nothing
    std::array<engine::PhysicsHit, 2> m_hitResults;
};
