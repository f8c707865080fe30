// Which weapon a prize of weapon parts is for.

#include "content/weapons/WeaponDefinition.h"
#include "profile/PlayerProfile.h"
#include "profile/prizes/Prize.h"
#include "utils/Constants.h"
#include "utils/collections/ListUtils.h"
#include "weapons/WeaponQueries.h"

namespace
{

/// Parts are of use for weapons that the player has unlocked, and for secret ones once they are built.
bool IsChoice(const WeaponDefinition& weapon, const PlayerProfile& profile)
{
    const bool isSecret = weapon.m_initialOwnState == WeaponInitialOwnState::UNDISCOVERED;
    return Utils::GetWeaponCurrentLevel(weapon.m_weaponIndex, false, profile) >=
           (isSecret ? 0 : Constants::WeaponLevelUnlocked);
}

Utils::WeaponList Choices(WeaponClass weaponClass, const PlayerProfile& profile)
{
    Utils::WeaponList weapons = Utils::GetWeaponList({.equippableOnly = true, .classRestriction = weaponClass});
    std::erase_if(weapons, [&](const auto& weapon) { return !IsChoice(*weapon, profile); });
    return weapons;
}

void Remove(Utils::WeaponList& weapons, int weaponIndex)
{
    std::erase_if(weapons, [weaponIndex](const auto& weapon) { return weapon->m_weaponIndex == weaponIndex; });
}

} // namespace

int Prize::ChooseWeaponPartIndex(const PlayerProfile& profile, int excludedID,
                                 std::span<const int> lowPriorityRemovals) const
{
    Utils::WeaponList weapons = Choices(m_weaponClass, profile);
    if (weapons.empty())
        weapons = Choices(WeaponClass::NONE, profile);
    else if (m_minimumWeaponRarity > GachaItem::WEAPON_PART_ANY && m_minimumWeaponRarity <= GachaItem::WEAPON_PART_RARE)
    {
        // Weapons stand in the list once for each rarity, which makes the choice count as larger below.
        const Utils::WeaponList ofOneRarity = weapons;
        for (int rarity = static_cast<int>(m_minimumWeaponRarity);
             rarity < static_cast<int>(GachaItem::WEAPON_PART_RARE); ++rarity)
            weapons.insert(weapons.end(), ofOneRarity.begin(), ofOneRarity.end());
    }

    if (weapons.size() >= 2)
        if (Utils::WeaponList others = weapons; Remove(others, excludedID), !others.empty())
            weapons = std::move(others);
    for (size_t i = 0; weapons.size() >= 4 && i < lowPriorityRemovals.size(); ++i)
        Remove(weapons, lowPriorityRemovals[i]);

    const engine::Ref<WeaponDefinition> chosen = ListUtils::RandomItem(weapons);
    return chosen ? chosen->m_weaponIndex : -1;
}
