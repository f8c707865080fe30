/*
 * Holds what an explosion needs from its projectile: prefab, weapon, damage and radius. The
 * setters merely store values, which are read at the detonation.
 */
#pragma once

#include "weapons/projectiles/CarriedExplosion.h"
#include "weapons/projectiles/ProjectileComponent.h"

class WeaponBehaviour;

/// Explodes where the projectile detonates.
class ExplosiveProjectileComponent : public ProjectileComponent
{
    ENGINE_TYPE(ExplosiveProjectileComponent, ProjectileComponent)

public:
    /// That gets the credit.
    ::WeaponBehaviour* WeaponBehaviour() const;
    // The leading :: is needed, as inside this class the plain name means the getter.
    void SetWeaponBehaviour(::WeaponBehaviour* weapon);
    float DamageOverride() const { return m_damageOverride; }
    void SetDamageOverride(float damage) { m_damageOverride = damage; }
    float RadiusOverride() const { return m_radiusOverride; }
    void SetRadiusOverride(float radius) { m_radiusOverride = radius; }

    void ProjectileDetonated() override;
    // Shares its field with SetRadiusOverride, so the later call wins. It takes metres, not a
    // factor.
    void SetBonusRadius(float radius) override { m_radiusOverride = radius; }
    float PostExplosionDeallocationTime() const override { return m_explosion.Duration(); }

protected:
    // Made ahead, so that the detonation usually finds it ready.
    void OnStart() override { MakeExplosion(); }

private:
    void MakeExplosion();

    engine::Ref<engine::SceneObject> m_explosionPrefab;
    float m_damageOverride = -1.0f; // −1: the explosion's own
    float m_radiusOverride = -1.0f; // metres; the same
    CarriedExplosion m_explosion;
    engine::Ref<::WeaponBehaviour> m_weaponBehaviour;
};
