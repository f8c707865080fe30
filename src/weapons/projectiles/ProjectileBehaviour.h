#pragma once

#include "game/pools/GameObjectPoolReference.h"
#include "weapons/projectiles/ProjectileComponent.h"

#include <optional>
#include <string>
#include <vector>

class GameObjectPool;
class WeaponBehaviour;

/// A grenade, a rocket, a bolt. Passes everything that happens to it on to its components, and goes back to its pool
/// when it is done.
///
/// Whoever launches one takes it from a pool, places it, then launches it in one of the two ways.
class ProjectileBehaviour : public engine::Component
{
    ENGINE_TYPE(ProjectileBehaviour, engine::Component)

public:
    /// With its owner set, and reset. An empty pool gives none, and an error that names the launcher.
    static ProjectileBehaviour* TakeFrom(GameObjectPool& pool, WeaponBehaviour* owner, const std::string& launcher);

    void Reset(const GameObjectPoolReference& poolRef);
    void LaunchProjectile();
    void LaunchProjectileAtTarget(engine::SceneObject* target);
    void OverrideTarget(engine::SceneObject* target);
    void SetBonusRadius(float bonusRadius);
    /// Each call counts: what hits two things at once explodes twice.
    void Detonate();
    /// Without an explosion.
    void DestroyProjectile();
    /// Seconds until it goes back to its pool; −1: at once.
    float GetPostExplosionDeallocationTime() const;

    /// Whether what it hits is told to the player's attack, not to those who count explosions.
    bool NotifyOnDetonation() const { return m_notifyOnDetonation; }
    bool IsExplosive() const { return m_isExplosive; }
    void SetIsExplosive(bool explosive) { m_isExplosive = explosive; }
    WeaponBehaviour* Owner() const;
    void SetOwner(WeaponBehaviour* owner);
    engine::SceneObject* Target() const { return m_target.get(); }

protected:
    void OnCreate() override;

private:
    /// That can be in the middle of its launch, when the target is behind the muzzle already.
    bool HasEnded() const { return !GetObject()->ActiveSelf(); }

    bool m_notifyOnDetonation = false;
    bool m_isExplosive = false; // set by the weapon with each shot
    std::vector<engine::Ref<ProjectileComponent>> m_components;
    std::optional<GameObjectPoolReference> m_poolRef; // also when it has gone back since
    engine::Ref<WeaponBehaviour> m_owner;
    engine::Ref<engine::SceneObject> m_target;
};
