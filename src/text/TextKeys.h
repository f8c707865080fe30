/*
 * Gathers the spelling of text-table keys as constants, so that screens share one place for each.
 * The first group holds patterns that have to be filled with numbers before a lookup, the second
 * holds finished keys. StringTableData::GetEntryAtKey compares whole keys, so a key changed here
 * has to change in the tables of all languages too. The constants are pointers: comparing two with
 * == compares addresses, not letters.
 */
#pragma once

/// Keys of the text table that several screens share.
namespace Constants
{

// Formats of text-table keys, filled with an index
inline constexpr const char* SpecialAmmoNameKeyFormat = "SPECIAL_AMMO_TITLE_{0, 2:00}";
// In composite format notation, the 2 after the comma is the least width and 00 asks for at least
// two digits, so index 7 gives "SPECIAL_AMMO_DESC_07".
inline constexpr const char* SpecialAmmoDescKeyFormat = "SPECIAL_AMMO_DESC_{0, 2:00}";
inline constexpr const char* WeaponNameKeyFormat = "WEAPON_TITLE_{0, 2:00}";
inline constexpr const char* WeaponDescKeyFormat = "WEAPON_DESC_{0, 2:00}";
inline constexpr const char* CompanionShareStringKeyFormat = "COMPANION_SHARE_{0,2:00}";
inline constexpr const char* WeaponShareBuildStringKeyFormat = "WEAPON_SHARE_BUILD_{0,2:00}";
inline constexpr const char* WeaponShareDetailsStringKeyFormat = "WEAPON_SHARE_DETAILS_{0,2:00}";
inline constexpr const char* EventDifficultyNameKeyFormat = "EVENT_DIFF_TITLE_{0,2:00}";
inline constexpr const char* CompanionNameStringFormat = "COMPANION_NAME_{0, 2:00}";
inline constexpr const char* CompanionSkillTitleStringFormat = "COMPANION_FLAVOUR_{0, 2:00}";
// Takes two values and pads neither: 3 and 12 give "SKIN_NAME_3_12".
inline constexpr const char* WeaponSkinNameKey = "SKIN_NAME_{0}_{1}";

// Text-table keys
inline constexpr const char* GeneralParts = "GENERAL_PARTS";
// The constant's name does not always follow its key, so look at the string before adding or
// searching for one.
inline constexpr const char* GeneralTreats = "COMPANION_TREATS";
inline constexpr const char* GeneralUIStartsIn = "GENERAL_STARTS_IN";
inline constexpr const char* GeneralUIEndsIn = "UI_ENDS_IN";
inline constexpr const char* GeneralGold = "GENERAL_GOLD";
inline constexpr const char* GeneralGoOnlineKey = "GENERAL_GO_ONLINE";
inline constexpr const char* ModPointsGeneralKey = "GENERAL_MOD_POINTS";
inline constexpr const char* EventPrizeContentParts = "EVENT_CRATE_CONTENTS_PARTS";
inline constexpr const char* EventPrizeContentItems = "EVENT_CRATE_CONTENTS_ITEMS";
inline constexpr const char* EventPrizeContentTreats = "EVENT_CRATE_CONTENTS_TREATS";
// These two keys begin with "EVENTS", unlike their neighbours with "EVENT".
inline constexpr const char* EventRewardContentParts = "EVENTS_REWARD_CRATE_CONTENTS_PARTS";
inline constexpr const char* EventRewardContentTreats = "EVENTS_REWARD_CRATE_CONTENTS_TREATS";
inline constexpr const char* EventCrateRewardsItems = "EVENT_CRATE_REWARDS_ITEMS";
inline constexpr const char* EventCrateRewardsParts = "EVENT_CRATE_REWARDS_PARTS";
inline constexpr const char* EventCrateRewardsTreats = "EVENT_CRATE_REWARDS_TREATS";
// Finished keys, apart from the numbered "EVENT_DIFF_TITLE_" pattern above.
inline constexpr const char* EventDifficultyEasy = "EVENT_DIFFICULTY_EASY";
inline constexpr const char* EventDifficultyMedium = "EVENT_DIFFICULTY_MEDIUM";
inline constexpr const char* EventDifficultyHard = "EVENT_DIFFICULTY_HARD";
// The first two rarities are spelled differently in the table: common is "BASIC" and rare is
// "ADVANCED".
inline constexpr const char* SkinRarityCommonKey = "SKIN_QUALITY_BASIC";
inline constexpr const char* SkinRarityRareKey = "SKIN_QUALITY_ADVANCED";
inline constexpr const char* SkinRarityEpicKey = "SKIN_QUALITY_EPIC";
inline constexpr const char* SkinRarityLegendaryKey = "SKIN_QUALITY_LEGENDARY";

} // namespace Constants
