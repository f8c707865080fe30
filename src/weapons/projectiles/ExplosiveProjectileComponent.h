#pragma once

#include "weapons/projectiles/ProjectileComponent.h"

class Explosion;
class WeaponBehaviour;

/// Explodes where the projectile detonates.
class ExplosiveProjectileComponent : public ProjectileComponent
{
    ENGINE_TYPE(ExplosiveProjectileComponent, ProjectileComponent)

public:
    /// That gets the credit.
    void SetWeaponBehaviour(WeaponBehaviour* weapon);
    void SetDamageOverride(float damage) { m_damageOverride = damage; }

    void ProjectileDetonated() override;
    void SetBonusRadius(float radius) override { m_radiusOverride = radius; }
    float PostExplosionDeallocationTime() const override;

protected:
    void OnStart() override;
    void OnDestroy() override;

private:
    void MakeExplosion();

    engine::Ref<engine::SceneObject> m_explosionPrefab;
    float m_damageOverride = -1.0f; // −1: the explosion's own
    float m_radiusOverride = -1.0f;
    float m_defaultRadius = 1.0f;
    engine::Ref<Explosion> m_explosion; // serves again and again
    engine::Ref<engine::SceneObject> m_explosionObject;
    engine::Ref<WeaponBehaviour> m_weaponBehaviour;
};
