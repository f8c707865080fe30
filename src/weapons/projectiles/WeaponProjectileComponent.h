#pragma once

#include "game/pools/GameObjectPool.h"
#include "weapons/WeaponComponent.h"
#include "weapons/projectiles/ExplosiveProjectileData.h"

#include <string>

class ExplosiveProjectileComponent;
class ProjectileBehaviour;

/// Fires projectiles in place of hitting at once. A shot only asks for one; it leaves with the next physics step, at
/// the last target that was named.
class WeaponProjectileComponent : public WeaponComponent
{
    ENGINE_TYPE(WeaponProjectileComponent, WeaponComponent)

public:
    const ExplosiveProjectileData& Data() const;
    /// Only when something else asks for it, not with each shot.
    bool ManualFiring() const { return Data().m_manualFiring; }
    /// Before Init: another projectile than the record's, by its whole path in the bundle.
    void SetShellPrefabOverride(std::string path) { ShellPrefabPathOverride = std::move(path); }
    bool HasShellPrefabOverride() const { return !ShellPrefabPathOverride.empty(); }

    virtual void FireAt(engine::SceneObject* target);
    void FireWithoutTarget();
    /// At what the weapon aims at. Only for those that fire on request.
    void ManualLaunch();
    /// Ready to be placed and launched; none when all are under way.
    ProjectileBehaviour* GetNextProjectile();

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void OnEquip() override;
    void TargetSelected(engine::SceneObject& target, int targetIndex) override;
    void ActionMissed() override;

protected:
    void OnPhysicsStep() override;

    engine::Ref<engine::SceneObject> launchLocation; // none: the model itself
    engine::Ref<engine::SceneObject> m_target;

private:
    void MakeProjectiles();
    void ConfigurePayload(ExplosiveProjectileComponent& payload) const;

    std::string ShellPrefabPathOverride;
    ExplosiveProjectileData m_defaultData; // when the weapon's level has none
    bool m_needOffset = false;
    engine::Vector3 m_lauchOffset; // in the world
    bool m_resetRotation = true;
    GameObjectPool grenadePool;
    bool m_launchProjectile = false; // one is due
};
