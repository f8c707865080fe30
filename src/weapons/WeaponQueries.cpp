/*
 * Combines the balance data's weapon definitions with what the player's profile stores about them,
 * such as levels, kills and slot contents. Lists begin with AllWeapons, pass through IsListed and
 * Sort, and are handed out as copies, so callers may reorder them. Levels come from
 * GetWeaponCurrentLevel, on which the counts, upgrade checks and level ordering rest. Nothing is
 * cached here: a change in the profile shows at the next call. Some functions accept that there is
 * no game yet, while those that dereference GameContext::Instance() directly need a running one.
 */
#include "weapons/WeaponQueries.h"

#include "base/Sort.h"
#include "content/GameBalancingManager.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "content/progression/NextLevel.h"
#include "content/sprites/WeaponSpriteDefinitions.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/log/Log.h"
#include "core/log/LogID.h"
#include "core/text/StringUtils.h"
#include "engine/controls/Sprite.h"
#include "engine/log/Log.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "game/WorldManager.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/SpecialAmmoHelpers.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "text/Localisation.h"
#include "text/TextKeys.h"
#include "utils/Constants.h"
#include "weapons/WeaponLevelDefinition.h"

#include <algorithm>
#include <cstdlib>

using Utils::WeaponFilter;
using Utils::WeaponList;
using Utils::WeaponOrder;

namespace
{

/// In the order of the balance data.
const WeaponList& AllWeapons()
{
    // The function returns a reference, so the empty fallback has to outlive the call. Until the
    // game and its balancing manager exist, callers simply loop over nothing.
    static const WeaponList none;
    const auto game = GameContext::Instance();
    return game && game->BalancingManager ? game->BalancingManager->WeaponDefinitions() : none;
}

// The player's own level from the current profile, without the one that the daily mode may lend.
int LevelOf(const WeaponDefinition& weapon)
{
    return Utils::GetWeaponCurrentLevel(weapon, false);
}

// A weapon must pass each criterion, and a default filter lets every weapon through. Availability
// needs a level of 0 or more, so one at −1, unlocked but not built, is left out. Without a profile
// that check is skipped. Exclusion compares addresses: the excluded entries must be the very
// definitions of the balance data, not equal copies.
bool IsListed(const WeaponDefinition& weapon, const WeaponFilter& filter, const PlayerProfile* profile)
{
    return !(filter.visibleInWeaponryOnly && !weapon.m_visibleInWeaponry) &&
           !(filter.equippableOnly && !weapon.m_equippable) &&
           (filter.classRestriction == WeaponClass::NONE || filter.classRestriction == weapon.m_class) &&
           (filter.weaponSet == -1 || filter.weaponSet == weapon.m_weaponSet) &&
           !(filter.availableOnly && profile &&
             Utils::GetWeaponCurrentLevel(weapon.m_weaponIndex, false, *profile) < 0) &&
           std::ranges::none_of(filter.excludedWeapons, [&](const auto& excluded) { return excluded == &weapon; }) &&
           !(filter.excludeNonLoanableWeapons && weapon.m_excludeFromZQ1ELoaning);
}

/// Each weapon's number is read once: reading the profile means building its key.
template <typename Number>
void SortBy(WeaponList& weapons, bool descending, Number number)
{
    std::vector<std::pair<int, engine::Ref<WeaponDefinition>>> numbered;
    for (const auto& weapon : weapons)
        numbered.emplace_back(number(*weapon), weapon);
    // Stable, so weapons with equal numbers keep the order they came in, in both directions.
    // Levels 2, 5, 2 of A, B, C give B, A, C when descending; reversing an ascending result would
    // give B, C, A instead.
    base::StableSort(numbered, [descending](const auto& a, const auto& b) {
        return descending ? a.first > b.first : a.first < b.first;
    });
    // There is one entry for each weapon, so the sorted references fit exactly over the old ones.
    std::ranges::transform(numbered, weapons.begin(), [](const auto& entry) { return entry.second; });
}

// Level and Kills need a profile; without one they fall through to the last branch and sort by
// index.
void Sort(WeaponList& weapons, WeaponOrder order, const PlayerProfile* profile)
{
    // False while the competitive endgame mode is on, which makes Level and Kills ascend: the
    // weakest weapons then come first.
    const auto isBestFirst = [] { return !CompetitiveEndgameModeManager::IsEnabled(); };
    if (order == WeaponOrder::UnlockChapter)
        base::StableSort(weapons, [](const auto& a, const auto& b) {
            // Different signs put the non-negative index first; equal signs compare by magnitude.
            // So 3, −1, 1, −2 becomes 1, 3, −1, −2.
            const int left = a->m_weaponIndex, right = b->m_weaponIndex;
            return (left < 0) != (right < 0) ? right < 0 : std::abs(left) < std::abs(right);
        });
    else if (order == WeaponOrder::Level && profile)
        SortBy(weapons, isBestFirst(), [profile](const WeaponDefinition& weapon) {
            return Utils::GetWeaponCurrentLevel(weapon.m_weaponIndex, false, *profile);
        });
    else if (order == WeaponOrder::Kills && profile)
        SortBy(weapons, isBestFirst(), [profile](const WeaponDefinition& weapon) {
            return Utils::GetWeaponCurrentKills(weapon.m_weaponIndex, *profile);
        });
    else
        SortBy(weapons, false, [](const WeaponDefinition& weapon) { return weapon.m_weaponIndex; });
}

// The condition for reaching the given level, not for leaving it. Callers ask for level + 1 to
// learn what the next upgrade needs.
const ProgressionCondition* UnlockCriteria(const WeaponDefinition& weapon, int level)
{
    return weapon.GetWeaponLevel(level).UnlockCriteria();
}

// The text as stored, which may also be one of the markers for an empty slot. Pass it through
// IsEmptyWeaponSlot before taking it for a weapon's name.
std::string SlotContent(int slot)
{
    return Game::Profile().GetValue(ProfileKeys::RunWeaponSlotContents(slot));
}

} // namespace

WeaponList Utils::GetWeaponList(const WeaponFilter& filter)
{
    const auto game = GameContext::Instance();
    // May be null. Filtering by availability is then skipped, and the orders that read the profile
    // become the order by index.
    const PlayerProfile* profile = game ? game->PlayerProfile.get() : nullptr;
    WeaponList weapons;
    for (const auto& weapon : AllWeapons())
        if (IsListed(*weapon, filter, profile))
            weapons.push_back(weapon);
    Sort(weapons, filter.order, profile);
    return weapons;
}

WeaponList Utils::GetWeaponListForSelection()
{
    return GetWeaponList({.visibleInWeaponryOnly = true});
}

WeaponList Utils::GetMeleeWeaponList()
{
    // Two conditions have to hold: the class is MOTORIZED, and IsWeaponMelee finds a special
    // class. A motorized weapon without a special class is dropped below.
    WeaponList weapons = GetWeaponList({.visibleInWeaponryOnly = true, .classRestriction = WeaponClass::MOTORIZED});
    std::erase_if(weapons, [](const auto& weapon) { return !IsWeaponMelee(*weapon); });
    return weapons;
}

WeaponList Utils::GetWeaponListOrderedByLevel()
{
    // A copy, because SortBy reorders in place and AllWeapons returns the shared list. Unlike
    // WeaponOrder::Level, this order does not turn around in the competitive endgame mode, and
    // weapons hidden from the weaponry are included.
    WeaponList weapons = AllWeapons();
    SortBy(weapons, true, LevelOf);
    return weapons;
}

WeaponDefinition* Utils::GetWeaponDefinition(int weaponIndex)
{
    for (const auto& weapon : AllWeapons())
        if (weapon->m_weaponIndex == weaponIndex)
            return weapon.get();
    return nullptr;
}

// The comparison is exact, including case. A miss is logged, so test for an empty slot before
// searching for its content.
WeaponDefinition* Utils::GetWeaponDefinitionFromName(std::string_view name)
{
    for (const auto& weapon : AllWeapons())
        if (weapon->Name() == name)
            return weapon.get();
    Brenzo::Core::Logging::Log::Verbose(Brenzo::Core::LogID::CORE(), "Couldn't find definition for weapon {0}", name);
    return nullptr;
}

std::string Utils::GetWeaponTitle(int weaponIndex)
{
    return Localisation::Translate(StringUtils::Format(Constants::WeaponNameKeyFormat, weaponIndex));
}

int Utils::GetWeaponCurrentLevel(int weaponIndex, bool useDailyModeLevel, const PlayerProfile& profile)
{
    // The lent level is stored one higher than it is, which leaves 0 free to mean that nothing is
    // lent: a stored 1 gives level 0, a stored 5 gives level 4. With 0 the player's own level
    // below applies.
    if (useDailyModeLevel && weaponIndex != Constants::UnarmedWeaponIndex)
        if (const int lent = profile.GetValue(ProfileKeys::RunDailyModeWeaponLevel); lent > 0)
            return lent - 1;
    // Kept as a Value so that a missing entry can be told from a stored 0, which is a built weapon
    // at its first level.
    const PlayerProfile::Value level = profile.GetValue(ProfileKeys::WeaponLevel(weaponIndex));
    // A weapon that came with new balance data has no level before the next start.
    return level.GetTypeCode() == Brenzo::Core::Storage::TypeCode::Empty ? Constants::WeaponLevelUndiscovered
                                                                         : level.ToInt32();
}

int Utils::GetWeaponCurrentLevel(const WeaponDefinition& weapon, bool useDailyModeLevel)
{
    return GetWeaponCurrentLevel(weapon.m_weaponIndex, useDailyModeLevel, Game::Profile());
}

const WeaponLevelDefinition& Utils::GetWeaponAtCurrentLevel(const WeaponDefinition& weapon, bool useDailyModeLevel)
{
    return weapon.GetWeaponLevel(GetWeaponCurrentLevel(weapon, useDailyModeLevel));
}

int Utils::GetWeaponCurrentPower(const WeaponDefinition& weapon, bool useDailyModeLevel)
{
    // Negative levels count as 0, so a weapon that is not built shows the power of its first
    // level. With an offset of 10, level −2 gives 10 and level 3 gives 13.
    return weapon.m_weaponPowerLevelOffset + std::max(GetWeaponCurrentLevel(weapon, useDailyModeLevel), 0);
}

// Levels count from 0, so the last of five is 4. A level beyond the balance data also counts as
// the maximum.
bool Utils::IsWeaponLevelMax(const WeaponDefinition& weapon, bool useDailyModeLevel)
{
    return GetWeaponCurrentLevel(weapon, useDailyModeLevel) >= weapon.NumWeaponLevels() - 1;
}

int Utils::GetWeaponCurrentKills(int weaponIndex, const PlayerProfile& profile)
{
    return profile.GetValue(ProfileKeys::StatZombiesKilledBy(weaponIndex));
}

// Counts built weapons, from level 0 up. One at −1, whose blueprint the player has but which is
// not built, does not count.
int Utils::GetNumWeaponsUnlocked()
{
    return static_cast<int>(
        std::ranges::count_if(AllWeapons(), [](const auto& weapon) { return LevelOf(*weapon) >= 0; }));
}

// One pass keeps the two highest levels. Levels 3, 5, 4 give best 3, then best 5 with second 3,
// then second 4, so the result is 4.5. Both start at 0, so a single weapon at level 4 gives 2, and
// no weapons give 0.
float Utils::GetAverageOfTopTwoWeaponLevels()
{
    int best = 0;
    int second = 0;
    for (const auto& weapon : AllWeapons())
    {
        const int level = LevelOf(*weapon);
        // A new best pushes the old one down to second. An equal level takes the other branch, so
        // 5 and 5 average to 5.
        if (level > best)
            second = std::exchange(best, level);
        else
            second = std::max(second, level);
    }
    return static_cast<float>(best + second) * 0.5f;
}

// The minimum is inclusive. Without weapons in the balance data the answer is false.
bool Utils::IsAnyWeaponOfClassAtLevel(WeaponClass weaponClass, int minLevel, const PlayerProfile& profile)
{
    return std::ranges::any_of(AllWeapons(), [&](const auto& weapon) {
        return (weaponClass == WeaponClass::NONE || weapon->m_class == weaponClass) &&
               GetWeaponCurrentLevel(weapon->m_weaponIndex, false, profile) >= minLevel;
    });
}

bool Utils::IsAnyWeaponOfClassBuilt(WeaponClass weaponClass, const PlayerProfile& profile)
{
    return IsAnyWeaponOfClassAtLevel(weaponClass, Constants::WeaponLevelUnlocked, profile);
}

int Utils::GetWeaponProgression(const WeaponDefinition& weapon, bool fromLevelBefore)
{
    const int level = LevelOf(weapon);
    const ProgressionCondition* next = UnlockCriteria(weapon, level + 1);
    // Nothing to count: the weapon is still locked, or no condition leads further.
    if (level < Constants::WeaponLevelUnlocked || !next)
        return 0;
    // The condition of the current level is passed only for a built weapon. At −1 there is no
    // earlier level to count from.
    return FromLevelBefore(next->Progression(), *next,
                           fromLevelBefore && level >= 0 ? UnlockCriteria(weapon, level) : nullptr);
}

int Utils::GetWeaponTarget(const WeaponDefinition& weapon, bool fromLevelBefore)
{
    const int level = LevelOf(weapon);
    // Together with the progression of 0 for such a weapon this reads as 0 of 1, not begun. A
    // target of 0 is kept for weapons with no further condition.
    if (level < Constants::WeaponLevelUnlocked)
        return 1;
    const ProgressionCondition* next = UnlockCriteria(weapon, level + 1);
    if (!next)
        return 0;
    return FromLevelBefore(next->Target, *next,
                           fromLevelBefore && level >= 0 ? UnlockCriteria(weapon, level) : nullptr);
}

// Also true for the first build: at −1 the next level is 0. The last level is ruled out before
// level + 1 is looked up. A next level without a condition gives false, and the price plays no
// part here.
bool Utils::CanUpgradeWeapon(const WeaponDefinition& weapon)
{
    const int level = LevelOf(weapon);
    if (level < Constants::WeaponLevelUnlocked || level >= weapon.NumWeaponLevels() - 1)
        return false;
    const ProgressionCondition* next = UnlockCriteria(weapon, level + 1);
    return next && next->IsComplete();
}

bool Utils::CanUpgradeWeapon()
{
    return std::ranges::any_of(AllWeapons(), [](const auto& weapon) { return CanUpgradeWeapon(*weapon); });
}

void Utils::EnsurePlayerHasBlueprint(int weaponIndex)
{
    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    // Only raises the level: −3 and −2 become −1, while a weapon that is unlocked or built keeps
    // its level.
    if (GetWeaponCurrentLevel(weaponIndex, false, profile) < Constants::WeaponLevelUnlocked)
        profile.SetValue(ProfileKeys::WeaponLevel(weaponIndex), Constants::WeaponLevelUnlocked);
}

void Utils::EnsurePlayerHasBlueprints(std::span<const int> weaponIndices)
{
    for (const int weaponIndex : weaponIndices)
        EnsurePlayerHasBlueprint(weaponIndex);
}

bool Utils::DebugIncrementWeaponLevel(const WeaponDefinition& weapon, int increment, PlayerProfile& profile)
{
    const int before = GetWeaponCurrentLevel(weapon.m_weaponIndex, false, profile);
    // The lower bound is locked, not undiscovered. With five levels, 3 + 4 stops at 4.
    const int level = std::clamp(before + increment, Constants::WeaponLevelLocked, weapon.NumWeaponLevels() - 1);
    if (level == before)
        return false;
    profile.SetValue(ProfileKeys::WeaponLevel(weapon.m_weaponIndex), level, true);
    // Completes the condition of each level gained, so that the conditions agree with the new
    // level: going from 1 to 3 completes those of 2 and 3. When the level falls the loop does not
    // run, and completed conditions stay as they are.
    for (int reached = before + 1; reached <= level; ++reached)
        if (ProgressionCondition* criteria = weapon.GetWeaponLevel(reached).UnlockCriteria())
            criteria->ForceCompletion();
    return true;
}

int Utils::GetNumPerkTypesAvailableExcluding(const WeaponDefinition& weapon, AmmoType excluded, bool includeStandard)
{
    int count = 0;
    // Type 0 is the standard ammunition, so starting at 1 leaves it out. The loop relies on the
    // enumerators running from 0 to NUM_AMMO without gaps.
    for (int type = includeStandard ? 0 : 1; type < static_cast<int>(AmmoType::NUM_AMMO); ++type)
        if (const auto ammo = static_cast<AmmoType>(type); ammo != excluded)
            count += SpecialAmmoHelpers::GetAmmoCount(weapon.m_class, ammo) > 0 ? 1 : 0;
    return count;
}

bool Utils::IsWeaponSkinUnlocked(const WeaponDefinition& weapon, int skinId)
{
    const std::vector<int> owned = GameContext::Instance()->WeaponSkinsManager->GetOwnedSkinsForWeapon(weapon);
    return std::ranges::find(owned, skinId) != owned.end();
}

engine::Sprite* Utils::GetWeaponDetailsSprite(const WeaponDefinition& weapon, const WeaponSpriteDefinitions& sprites,
                                              int skinOverride)
{
    const WeaponSprites* found = sprites.FindByName(weapon.Name());
    if (!found)
    {
        engine::Log::Error("WeaponLoadoutItem: unable to find sprite definition for " + weapon.Name());
        // The first definition stands in for an unknown name, so there must be at least one: at()
        // throws on an empty list.
        found = &sprites.m_definitions.at(0);
    }
    // Only EquippedSkin is replaced by the player's choice. WithoutSkin stays negative and so
    // leads to the plain picture below, while 0 is a skin like the others.
    const int skin = skinOverride == EquippedSkin
                         ? GameContext::Instance()->WeaponSkinsManager->GetEquippedWeaponSkin(weapon)
                         : skinOverride;
    return skin >= 0 ? found->GetSkinSprite(skin) : found->DetailsSprite();
}

engine::Sprite* Utils::GetWeaponSkinBoxSprite(const WeaponDefinition& weapon, int skinId)
{
    for (const auto* skin : GameContext::Instance()->WeaponSkinsManager->GetSkinsForWeapon(weapon))
        if (skin->m_id == skinId)
            return skin->m_skinIcon.get();
    return nullptr;
}

// Decided by the special class alone; the weapon class does not matter here.
bool Utils::IsWeaponMelee(const WeaponDefinition& weapon)
{
    return weapon.m_specialClass != WeaponSpecialClass::NOT_APPLICABLE;
}

bool Utils::IsHiddenWeaponClass(WeaponClass weaponClass)
{
    return weaponClass == WeaponClass::WRAITHBANE;
}

std::string_view Utils::GetWeaponClassNameFromEnum(WeaponClass weaponClass)
{
    switch (weaponClass)
    {
    case WeaponClass::ASSAULT_RIFLE:
        return "AssaultRifle";
    case WeaponClass::PISTOL:
        return "Pistol";
    case WeaponClass::SHOTGUN:
        return "Shotgun";
    case WeaponClass::SMG:
        return "SMG";
    case WeaponClass::SPECIAL:
        return "Special";
    // Classes without a case, such as MOTORIZED and WRAITHBANE, give an empty name, which callers
    // have to expect.
    default:
        return "";
    }
}

bool Utils::IsWeaponAllowedInLevel(const WeaponDefinition& weapon, const PlayerProfile& profile,
                                   const LevelDefinitionHeader& level)
{
    if (!weapon.m_equippable || GetWeaponCurrentLevel(weapon.m_weaponIndex, false, profile) < 0)
        return false;
    // One fitting slot is enough. A slot takes either any weapon or a class; text that is no class
    // name, such as that of one particular weapon, matches nothing here.
    return std::ranges::any_of(level.m_weaponSlots, [&](const std::string& slot) {
        return slot == Constants::WeaponSlotAny || base::EnumFromName<WeaponClass>(slot) == weapon.m_class;
    });
}

bool Utils::SupressStartWeapons()
{
    return GameContext::Instance()->WorldManager->m_levelDefinitionHeader->m_disableWeapons;
}

bool Utils::IsEmptyWeaponSlot(std::string_view content)
{
    return content.empty() || content == Constants::WeaponSlotNone || content == base::EnumToText(WeaponClass::NONE);
}

std::string Utils::GetWeaponNameInSlot(const LevelDefinitionHeader& level, int slot)
{
    const auto index = static_cast<size_t>(slot);
    // The level settles for each slot whether the player's choice or its own entry counts. The
    // slot must be a valid index into both of its lists, as neither access checks it.
    std::string name = level.m_weaponSlotsPlayersChoice[index] ? SlotContent(slot) : level.m_weaponSlots[index];
    // Has to come before the class check: the name of WeaponClass::NONE means an empty slot, and
    // would otherwise be logged as an unsupported class.
    if (IsEmptyWeaponSlot(name))
        return {};
    if (!base::EnumFromName<WeaponClass>(name))
        return name;
    engine::Log::Error("Weapon classes are no longer supported in weapon slots: " + name);
    return {};
}

std::vector<std::string> Utils::GetWeaponsUsedByLevel()
{
    std::vector<std::string> names;
    if (SupressStartWeapons())
        return names;
    // The weapons selected for the mode come first, and those of the slots follow.
    if (CompetitiveEndgameModeManager::IsEnabled())
        for (const auto& weapon : CompetitiveEndgameModeManager::Instance()->m_selectedWeapons)
            names.push_back(weapon->Name());

    const LevelDefinitionHeader& level = *GameContext::Instance()->WorldManager->m_levelDefinitionHeader;
    // Empty slots leave no gap, so a position in the result is not a slot number.
    for (int slot = 0; slot < Constants::NumWeaponSlots; ++slot)
        if (std::string name = GetWeaponNameInSlot(level, slot); !name.empty())
            names.push_back(std::move(name));
    return names;
}

// Reads only the player's choice from the profile, not what the level itself puts into a slot.
// Null also when the stored name is not in the balance data.
WeaponDefinition* Utils::GetWeaponsUsedByLevel(int slot)
{
    const std::string name = SlotContent(slot);
    return IsEmptyWeaponSlot(name) ? nullptr : GetWeaponDefinitionFromName(name);
}

int Utils::GetWeaponEquippedSlot(const WeaponDefinition& weapon)
{
    int slot = 0;
    // Compares addresses, so the weapon must be the balance data's own definition. With two slots,
    // a weapon in the second gives 1 and one in neither gives 2; check the result before using it
    // as an index.
    while (slot < Constants::NumWeaponSlots && GetWeaponsUsedByLevel(slot) != &weapon)
        ++slot;
    return slot;
}
