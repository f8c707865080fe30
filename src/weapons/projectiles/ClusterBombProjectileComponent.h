#pragma once

#include "game/pools/GameObjectPool.h"
#include "weapons/projectiles/CarriedExplosion.h"
#include "weapons/projectiles/ProjectileComponent.h"

#include <optional>

/// Bursts without harm and scatters bomblets over a disc ahead of it: more and wider the better its weapon is.
class ClusterBombProjectileComponent : public ProjectileComponent
{
    ENGINE_TYPE(ClusterBombProjectileComponent, ProjectileComponent)

public:
    float RadiusOverride() const { return m_radiusOverride; }
    void SetRadiusOverride(float radius) { m_radiusOverride = radius; }

    void Init(ProjectileBehaviour& projectile) override;
    void ProjectileDetonated() override;
    void SetBonusRadius(float radius) override { m_radiusOverride = radius; }
    float PostExplosionDeallocationTime() const override { return m_bombletFiringExplosion.Duration(); }

protected:
    void OnStart() override { ChooseLoad(); }

private:
    /// Once for each object, by the weapon that fires it first.
    void ChooseLoad();
    void FireBomblet(const engine::Vector3& origin);

    // From the weapon's first level to beyond its last
    float m_minNumberBomblets = 0.0f;
    float m_maxNumberBomblets = 0.0f;
    float m_minBombletsSpawnSpread = 0.0f; // metres, the radius of the disc
    float m_maxBombletsSpawnSpread = 0.0f;

    float m_targetHeight = 0.0f; // metres that the disc lies below the burst
    int m_sizeOfBombletPrefabPool = 0;
    GameObjectPool m_bombletePool;
    engine::Ref<engine::SceneObject> m_bombletFiringExplosionPrefab;
    float m_radiusOverride = -1.0f; // of the burst; −1: its own

    std::optional<int> m_numberOfBombletsToFire;
    float m_bombletInitalSpawnRadius = 0.0f; // metres
    CarriedExplosion m_bombletFiringExplosion;
};
