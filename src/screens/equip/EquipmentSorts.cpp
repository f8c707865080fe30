/*
 * Sorts the cards of the weapon list in place. Each order is a row of keys, functions that give a
 * number for a card, and SortHighestFirst joins them into one rank to compare. The weapon index
 * settles what the keys leave equal. The orders by the event's multiplier check first that the run
 * belongs to an event.
 */
#include "screens/equip/EquipmentSorts.h"

#include "base/Sort.h"
#include "content/sprites/UIOrdering.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/log/Log2.h"
#include "game/GameParts.h"
#include "liveops/events/SurvivalEventManager.h"
#include "screens/equip/EquipWeaponItemUI.h"
#include "screens/equip/Loadout.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <tuple>

namespace
{

// A weapon that the player lacks has a level below zero, as Loadout::Owns reads it, so it sorts
// behind those they own.
int LevelOfWeapon(const EquipWeaponItemUI& item)
{
    return item.IsTrialWeapon ? EventWeaponLoadout::GetWeaponLevel()
                              : Utils::GetWeaponCurrentLevel(*item.WeaponDefinition(), false);
}

int PowerOf(const EquipWeaponItemUI& item)
{
    return item.IsTrialWeapon ? LevelOfWeapon(item) : Utils::GetWeaponCurrentPower(*item.WeaponDefinition(), false);
}

// Read from the definition, so a lent card and the player's own of the same weapon tie here and
// the next key decides.
int StartingPowerOf(const EquipWeaponItemUI& item)
{
    return item.WeaponDefinition()->m_weaponPowerLevelOffset;
}

auto MultiplierIn(const Utils::EquipmentList& items)
{
    // The multipliers are fetched once for all cards before the sort, since the key is asked again
    // in every comparison.
    std::vector<const WeaponDefinition*> weapons;
    for (const auto& item : items)
        weapons.push_back(item->WeaponDefinition());
    return [multipliers = Game::Events().EventProgress().GetWeaponMultiplierDictionary(weapons)](
               const EquipWeaponItemUI& item) { return multipliers.at(item.WeaponDefinition()->m_weaponIndex); };
}

/// Stable, so that a lent weapon and the player's own don't change places with every tap.
template <typename... Keys>
void SortHighestFirst(Utils::EquipmentList& items, Keys... keys)
{
    // Tuples compare from left to right and the smaller one leads, hence the minus: levels 7 and 4
    // become −7 and −4, and 7 comes first. The index keeps its sign, so the lower one leads.
    const auto rank = [&](const engine::Ref<EquipWeaponItemUI>& item) {
        return std::tuple(-keys(*item)..., item->WeaponDefinition()->m_weaponIndex);
    };
    base::StableSort(items, [&](const auto& one, const auto& other) { return rank(one) < rank(other); });
}

bool CanSortByMultiplier()
{
    if (Loadout::IsEventRun())
        return true;
    Log2::Log(LogLevel::Warning, Log2::Core,
              "Attempting to sort by Event multiplier when not in event mode. Aborting.");
    return false;
}

} // namespace

void Utils::SortEquipmentDefault(EquipmentList& items)
{
    SortHighestFirst(items, LevelOfWeapon);
}

void Utils::SortEquipmentByCurrentPower(EquipmentList& items)
{
    SortHighestFirst(items, PowerOf);
}

void Utils::SortEquipmentByStartingPower(EquipmentList& items)
{
    SortHighestFirst(items, StartingPowerOf, LevelOfWeapon);
}

void Utils::SortEquipmentByClass(EquipmentList& items, const UIOrdering& ordering)
{
    // The first class gives 0, the second −1, the third −2, so earlier classes rank higher. A
    // class that isn't found gives 1, above them all.
    const auto earliness = [&order = ordering.m_weaponClassOrder](const EquipWeaponItemUI& item) {
        const auto found = std::ranges::find(order, item.WeaponDefinition()->m_class);
        return found == order.end() ? 1 : -static_cast<int>(found - order.begin());
    };
    SortHighestFirst(items, earliness, LevelOfWeapon);
}

void Utils::SortEquipmentByEventMultiplierThenStartingPower(EquipmentList& items)
{
    if (CanSortByMultiplier())
        SortHighestFirst(items, MultiplierIn(items), StartingPowerOf, LevelOfWeapon);
}

void Utils::SortEquipmentByEventMultiplierThenCurrentPower(EquipmentList& items)
{
    if (CanSortByMultiplier())
        SortHighestFirst(items, MultiplierIn(items), LevelOfWeapon);
}
