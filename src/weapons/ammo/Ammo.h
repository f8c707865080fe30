#pragma once

#include "content/bundles/BundledObject.h"
#include "content/weapons/AmmoDefinition.h"

#include <array>
#include <vector>

/// What the weapon in hand is loaded with. Special ammunition comes from the weapon itself, from its skin and from the
/// player's choice; all three count together.
///
/// One for all weapons of the player: PlayerAttack fills it anew for each weapon that is taken in hand.
class Ammo : public engine::Component
{
    ENGINE_TYPE_PLAIN(Ammo, engine::Component)

public:
    AmmoDefinition* WeaponPermanentAmmo() const { return Of(Layer::Permanent); }
    AmmoDefinition* WeaponSkinAmmo() const { return Of(Layer::Skin); }
    AmmoDefinition* WeaponBoostAmmo() const { return Of(Layer::Boost); }
    void SetWeaponPermanentAmmo(AmmoDefinition* ammo) { Of(Layer::Permanent) = ammo; }
    void SetWeaponSkinAmmo(AmmoDefinition* ammo) { Of(Layer::Skin) = ammo; }
    void SetWeaponBoostAmmo(AmmoDefinition* ammo) { Of(Layer::Boost) = ammo; }

    // What no definition fits leaves everything as it was.

    void SetPermanentAmmoType(AmmoType ammoType, WeaponClass weaponClass);
    void SetSkinAmmoType(AmmoType ammoType, WeaponClass weaponClass);
    /// The player's choice. Tells what is loaded now, STANDARD when nothing fits.
    AmmoType SetAmmoType(AmmoType ammoType, WeaponClass weaponClass, int weaponIndex);
    /// What the player chose for this weapon and run.
    static AmmoType SelectedAmmo(int weaponIndex);
    AmmoType EquipWeaponSpecificAmmo(WeaponClass weaponClass, int weaponIndex);

    /// None when no definition fits.
    AmmoDefinition* GetAmmoDefinition(AmmoType ammoType, WeaponClass weaponClass, int weaponIndex);
    /// Whichever single weapon the definition is for.
    AmmoDefinition* GetAmmoDefinition(AmmoType ammoType, WeaponClass weaponClass);

    /// On request all explosive kinds are the same.
    bool AmmoHasType(AmmoType ammoType, bool homogenizeExplosive = false) const
    {
        return GetAmmoOfType(ammoType, homogenizeExplosive) != nullptr;
    }
    AmmoDefinition* GetAmmoOfType(AmmoType ammoType, bool homogenizeExplosive = false) const;

    /// What players and statistics call the ammunition: the first special kind.
    AmmoDefinition* PrimaryAmmo() const;
    AmmoType PrimaryAmmoType() const;
    std::string AmmoDefinitionName() const;

    // The first kind that has its own

    DismemberType DismembermentOverride() const;
    engine::SceneObject* MuzzleEffect() const;
    engine::SceneObject* TracerEffect() const;
    std::string FireSound() const;
    std::string ImpactSound() const;

    // All kinds together

    float DismembermentMultiplier() const { return Product(&AmmoDefinition::m_dismembermentMultiplier); }
    float FireCooldownMultiplier() const { return Product(&AmmoDefinition::m_fireCooldownMultiplier); }
    float ReloadTimeMultiplier() const { return Product(&AmmoDefinition::m_reloadTimeMultiplier); }
    float AmmoCapacityMultiplier() const { return Product(&AmmoDefinition::m_ammoCapacityMultiplier); }
    float CritChanceMultiplier() const { return Product(&AmmoDefinition::m_critChanceMultiplier); }
    float ArmouredDamageMultiplier() const { return Product(&AmmoDefinition::m_armouredDamageMultiplier); }
    float SplashRadiusMultiplier() const { return Product(&AmmoDefinition::m_splashRadiusMultiplier); }
    /// Bonuses add up. A bullet that pierces loses strength with each target behind the first.
    float GetDamageMultiplier(int targetIndex) const;

    /// Kinds whose impact a component of the weapon shows in its own way; the usual impact then stays away.
    std::vector<AmmoType> AmmoEffectOverrides;

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    enum class Layer
    {
        Permanent, // built into the weapon
        Skin,
        Boost, // chosen by the player
        Count,
    };
    using Definition = engine::Ref<AmmoDefinition>;

    Definition& Of(Layer layer) { return m_activeAmmoDefinitions[static_cast<size_t>(layer)]; }
    AmmoDefinition* Of(Layer layer) const { return m_activeAmmoDefinitions[static_cast<size_t>(layer)].get(); }
    template <typename Value>
    Value FirstOwn(Value AmmoDefinition::* field) const;
    float Product(float AmmoDefinition::* multiplier) const;

    BundledObjectOf<AmmoDefinitionList> m_definitions;
    std::array<Definition, static_cast<size_t>(Layer::Count)> m_activeAmmoDefinitions;
};
