#pragma once

#include "weapons/WeaponComponent.h"

#include <string>

class WeaponDefinition;
class WeaponSkinData;

/// Gives the weapon what comes with its skin: events on the model, sounds, flash and projectile. It stands before the
/// component that fires projectiles.
class SkinLoaderComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(SkinLoaderComponent, WeaponComponent)

public:
    /// The one that the player chose. None in modes in which all play with the same weapons.
    static WeaponSkinData* SkinInRun(const WeaponDefinition& definition);

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;

private:
    void ApplyMuzzleFlash(bool move) const;

    const WeaponSkinData* m_skin = nullptr; // kept by the weapon's definition
};

/// A model that fires a skin's projectile whatever skin it wears.
class ProjectileReplacerComponent : public WeaponComponent
{
    ENGINE_TYPE(ProjectileReplacerComponent, WeaponComponent)

public:
    void PreInit(WeaponBehaviour& weapon) override;

private:
    std::string m_projectileOverride; // in Skins/Projectiles
};
