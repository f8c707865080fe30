// What prize crates can give, and how likely.

#include "base/Math.h"
#include "companions/CompanionQueries.h"
#include "content/companions/CompanionDefinition.h"
#include "content/economy/GachaDefinitions.h"
#include "content/weapons/WeaponDefinition.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "profile/prizes/GachaManager.h"
#include "profile/prizes/ItemKinds.h"
#include "utils/Constants.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <iterator>

namespace
{

bool Holds(const std::vector<int>& list, int index)
{
    return std::ranges::find(list, index) != list.end();
}

/// The same option for one weapon, companion or ammunition.
GachaOption OptionFor(const GachaOption& option, int data, float weight)
{
    // The copy keeps the item and its quantities. From here on m_data01 is the index of one
    // concrete thing, so m_data02, which for special ammunition served as a filter on the type, is
    // cleared.
    GachaOption one = option;
    one.m_data01 = data;
    one.m_data02 = -1;
    one.m_selectionWeight = weight;
    return one;
}

/// To the player: parts are parts, however rare.
bool AreGachaOptionsTheSame(const GachaOption& o1, const GachaOption& o2)
{
    // Weapon parts match by weapon alone: a rare and a common part for weapon 3 count as one
    // entry.
    if (ExtensionMethods::IsWeaponPart(o1.m_item))
        return ExtensionMethods::IsWeaponPart(o2.m_item) && o1.m_data01 == o2.m_data01;
    if (ExtensionMethods::IsCompanionTreat(o1.m_item))
        return ExtensionMethods::IsCompanionTreat(o2.m_item) && o1.m_data01 == o2.m_data01;
    // Special ammunition has to agree in both item and index. For what is left, such as currency,
    // the item is enough and m_data01 is ignored.
    return o1.m_item == o2.m_item && (!ExtensionMethods::IsSpecialAmmo(o1.m_item) || o1.m_data01 == o2.m_data01);
}

std::vector<GachaOption>::iterator FindSame(std::vector<GachaOption>& options, const GachaOption& wanted)
{
    return std::ranges::find_if(options,
                                [&](const GachaOption& option) { return AreGachaOptionsTheSame(option, wanted); });
}

} // namespace

std::vector<GachaOption> GachaManager::GetGachaDefinitionIndividualOptions(const GachaDefinition& gacha) const
{
    std::vector<GachaOption> options;
    for (const GachaOption& option : gacha.m_options)
    {
        if (!IsAvailable(option))
            continue;
        // An option that expands to nothing drops out here together with its weight, which leaves
        // the others a larger share of the crate.
        std::vector<GachaOption> expanded = Expand(option);
        float total = 0.0f;
        for (const GachaOption& one : expanded)
            total += one.m_selectionWeight;
        // Shares out the option's own weight, so that having many weapons or companions behind it
        // does not make it likelier. With weight 8 and two companions weighing 1 and 3, the total
        // is 4 and they get 2 and 6.
        for (GachaOption& one : expanded)
            one.m_selectionWeight *= option.m_selectionWeight / total;
        std::ranges::move(expanded, std::back_inserter(options));
    }
    return options;
}

/// Crates for certain weapons hold nothing for companions, and the other way round.
bool GachaManager::IsAvailable(const GachaOption& option) const
{
    // With both lists empty, or both filled, neither side shuts out the other.
    const bool forWeapons = !m_rules.m_availableWeapons.empty();
    const bool forCompanions = !m_rules.m_availableCompanions.empty();
    if (option.IsWeapon())
        return forWeapons || !forCompanions;
    if (ExtensionMethods::IsCompanionTreat(option.m_item) || option.m_item == GachaItem::COMPANION_FOOD)
        return (forCompanions || !forWeapons) && GameContext::Instance()->PlayerProfile->CompanionsUnlocked();
    // Relies on the order of GachaItem: what comes after COMPANION_PART_RARE is left out.
    return option.m_item != GachaItem::NOTHING && option.m_item <= GachaItem::COMPANION_PART_RARE;
}

std::vector<GachaOption> GachaManager::Expand(const GachaOption& option) const
{
    if (option.IsWeapon())
        return GetWeaponPartOptions(option);
    if (ExtensionMethods::IsSpecialAmmo(option.m_item))
        return GetSpecialAmmoOptions(option);
    if (ExtensionMethods::IsCompanionTreat(option.m_item))
        return GetCompanionPartsOptions(option);
    // As the only entry its total is 1 too, so the option gets back exactly its own weight.
    return {OptionFor(option, option.m_data01, 1.0f)};
}

std::vector<GachaOption> GachaManager::GetWeaponPartOptions(const GachaOption& option) const
{
    // A weapon that the option names is taken as it is, without a look at the rules or at the
    // player's level.
    if (option.m_data01 >= 0)
        return {OptionFor(option, option.m_data01, 1.0f)};
    const std::vector<int>& available = m_rules.m_availableWeapons;
    std::vector<GachaOption> options;
    // A list in the rules replaces the check of the level, so it can bring in weapons that are
    // still locked. Equal weights give each weapon the same share.
    for (const auto& weapon : m_weapons)
        if (available.empty() ? Utils::GetWeaponCurrentLevel(*weapon, false) >= Constants::WeaponLevelUnlocked
                              : Holds(available, weapon->m_weaponIndex))
            options.push_back(OptionFor(option, weapon->m_weaponIndex, 1.0f));
    return options;
}

/// Ammunition that the player has not unlocked yet, unless the option asks for one in particular.
std::vector<GachaOption> GachaManager::GetSpecialAmmoOptions(const GachaOption& option) const
{
    // Here both data fields are filters, and a value below 1 lets everything through.
    const int weaponClass = option.m_data01;
    const int ammoType = option.m_data02;
    std::vector<GachaOption> options;
    const std::vector<GachaAmmoDefinition>& ammunition = GetGachaAmmoDefinitions();
    for (size_t i = 0; i < ammunition.size(); ++i)
    {
        const GachaAmmoDefinition& ammo = ammunition[i];
        const bool fits = (weaponClass < 1 || weaponClass == static_cast<int>(ammo.m_weaponClass)) &&
                          (ammoType < 1 || ammoType == static_cast<int>(ammo.m_ammoType)) &&
                          (option.m_item == GachaItem::SPECIAL_AMMO || option.m_item == ammo.m_rarity);
        // Ammunition without criteria counts as locked, so it stays on offer.
        const auto isUnlocked = [&ammo] { return ammo.UnlockCriteria() && ammo.UnlockCriteria()->IsComplete(); };
        // The place in the list becomes m_data01, by which ConvertGachaTypeToPrizeType finds the
        // ammunition again.
        if (fits && ((weaponClass >= 1 && ammoType >= 1) || !isUnlocked()))
            options.push_back(OptionFor(option, static_cast<int>(i), ammo.m_selectionWeight));
    }
    return options;
}

/// Where no companion is as rare as asked for, a more common one will do.
std::vector<GachaOption> GachaManager::GetCompanionPartsOptions(const GachaOption& option) const
{
    if (option.m_data01 >= 0)
        return {OptionFor(option, option.m_data01, 1.0f)};
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    const std::vector<int>& available = m_rules.m_availableCompanions;
    const auto fits = [&](const CompanionDefinition& companion, GachaItem rarity) {
        // A list in the rules decides alone: neither level nor rarity counts then.
        if (!available.empty())
            return Holds(available, companion.m_companionIndex);
        return profile.GetCompanionLevel(companion.m_companionIndex) >= Constants::CompanionLevelUnlocked &&
               (rarity == GachaItem::COMPANION_PART_ANY || rarity == companion.m_rarity);
    };
    std::vector<GachaOption> options;
    // Steps down from the rarity asked for and stops at the first that yields a companion. At
    // COMPANION_PART_ANY rarity no longer matters, so whatever is unlocked will fit. The options
    // keep the item asked for, whichever step found them.
    for (auto rarity = static_cast<int>(option.m_item);
         options.empty() && rarity >= static_cast<int>(GachaItem::COMPANION_PART_ANY); --rarity)
        for (const auto& companion : Utils::GetCompanionList())
            if (fits(*companion, static_cast<GachaItem>(rarity)))
                options.push_back(OptionFor(option, companion->m_companionIndex, companion->m_partSelectionWeight));
    return options;
}

std::vector<GachaOption> GachaManager::GetUniqueGachaOptions(const GachaDefinition& gacha) const
{
    std::vector<GachaOption> unique;
    for (const GachaOption& option : GetGachaDefinitionIndividualOptions(gacha))
    {
        const auto same = FindSame(unique, option);
        if (same == unique.end())
        {
            unique.push_back(option);
            continue;
        }
        // The first of its kind stays and takes in the rest. Weights 2 and 3 with quantities 1 to
        // 5 and 3 to 10 become weight 5 with 1 to 10.
        same->m_selectionWeight += option.m_selectionWeight;
        same->m_minQuantity = std::min(same->m_minQuantity, option.m_minQuantity);
        same->m_maxQuantity = std::max(same->m_maxQuantity, option.m_maxQuantity);
    }
    // Negated so that NaN goes as well, which a total of zero in the expansion can produce.
    std::erase_if(unique, [](const GachaOption& option) { return !(option.m_selectionWeight > 0.0f); });
    return unique;
}

std::vector<GachaOption> GachaManager::GetUniqueGachaOptionChances(std::string_view boxName) const
{
    const GachaBox* box = FindGachaBox(boxName);
    return box ? GetUniqueGachaOptionChances(*box) : std::vector<GachaOption>();
}

std::vector<GachaOption> GachaManager::GetUniqueGachaOptionChances(const GachaBox& box) const
{
    std::vector<GachaOption> chances; // to go without, until the end
    for (size_t slot = 0; slot < box.m_slots.size(); ++slot)
    {
        const int draws = box.m_slots[slot].quantity;
        // Slots and their gachas are matched by index, so both are skipped together.
        if (!box.Gachas()[slot] || draws <= 0)
            continue;
        const std::vector<GachaOption> options = GetUniqueGachaOptions(*box.Gachas()[slot]);
        float total = 0.0f;
        for (const GachaOption& option : options)
            total += option.m_selectionWeight;
        for (const GachaOption& option : options)
        {
            // The chance that none of the slot's draws gives the option, each draw having the same
            // odds. Weight 1 of 4 in two draws leaves 0.75 * 0.75 = 0.5625.
            const float without = base::Pow(1.0f - option.m_selectionWeight / total, static_cast<float>(draws));
            if (const auto same = FindSame(chances, option); same != chances.end())
                same->m_selectionWeight *= without;
            else
                chances.push_back(OptionFor(option, option.m_data01, without));
        }
    }
    // Can only be turned round after the last slot, since the chances to go without are what
    // multiplies. If a second slot leaves 0.5, then 0.5625 * 0.5 = 0.28125, and the option turns
    // up with 0.71875. These chances need not add up to 1.
    for (GachaOption& option : chances)
        option.m_selectionWeight = 1.0f - option.m_selectionWeight;
    return chances;
}
