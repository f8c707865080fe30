#pragma once

#include "content/weapons/AmmoType.h"
#include "content/weapons/WeaponKinds.h"
#include "engine/controls/TextLabel.h"
#include "utils/Constants.h"

#include <array>
#include <vector>

/// Which special rounds the weapons can load: 1 for a class that can, and for all classes how many of them can.
class AmmoBoostPageDebug : public engine::Component
{
    ENGINE_TYPE(AmmoBoostPageDebug, engine::Component)

public:
    /// 0: all of them.
    void OnWeaponClassChange(int newClass);
    void RefreshUI();
    // The game keeps no stock of rounds, so neither changes a count.
    void SetSpecialAmmoMax(int ammoIndex) { FillUpTo(Constants::MaxSpecialAmmo, static_cast<AmmoType>(ammoIndex)); }
    void SetSpecialAmmoZero(int ammoIndex) { FillUpTo(0, static_cast<AmmoType>(ammoIndex)); }

    // Nothing stands behind these.
    void PlusSpecialAmmo(int /*ammoIndex*/) {}
    void MinusSpecialAmmo(int /*ammoIndex*/) {}
    void IncrementSpecialAmmo(int /*ammoIndex*/) {}

protected:
    void OnEnable() override { RefreshUI(); }

private:
    static bool Takes(WeaponClass weaponClass, AmmoType ammo);
    int CountOf(AmmoType ammo) const;
    /// Only while all classes are chosen.
    void FillUpTo(int count, AmmoType ammo);

    std::vector<engine::Ref<engine::TextLabel>> m_currentCountTextFields; // in the order of the types
    static constexpr std::array m_correspondingAmmoTypes = {
        AmmoType::EXPLOSIVE,     AmmoType::EXPLOSIVE_SHOTGUN,  AmmoType::INCENDIARY,      AmmoType::PIERCING,
        AmmoType::FASTER_FIRING, AmmoType::MORE_STARTING_AMMO, AmmoType::MORE_CRATE_AMMO, AmmoType::FASTER_RELOAD};
    WeaponClass m_currentSpecialAmmoWeaponClass = WeaponClass::NONE;
};

/// Marks such a page.
class DebugAmmoBoosts : public engine::Component
{
    ENGINE_TYPE_PLAIN(DebugAmmoBoosts, engine::Component)
};
