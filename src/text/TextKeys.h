#pragma once

#include <string_view>

/// Keys of the text table that several screens share.
namespace Constants
{

// Formats of text-table keys, filled with an index
inline constexpr std::string_view SpecialAmmoNameKeyFormat = "SPECIAL_AMMO_TITLE_{0, 2:00}";
inline constexpr std::string_view SpecialAmmoDescKeyFormat = "SPECIAL_AMMO_DESC_{0, 2:00}";
inline constexpr std::string_view WeaponNameKeyFormat = "WEAPON_TITLE_{0, 2:00}";
inline constexpr std::string_view WeaponDescKeyFormat = "WEAPON_DESC_{0, 2:00}";
inline constexpr std::string_view CompanionShareStringKeyFormat = "COMPANION_SHARE_{0,2:00}";
inline constexpr std::string_view WeaponShareBuildStringKeyFormat = "WEAPON_SHARE_BUILD_{0,2:00}";
inline constexpr std::string_view WeaponShareDetailsStringKeyFormat = "WEAPON_SHARE_DETAILS_{0,2:00}";
inline constexpr std::string_view EventDifficultyNameKeyFormat = "EVENT_DIFF_TITLE_{0,2:00}";
inline constexpr std::string_view CompanionNameStringFormat = "COMPANION_NAME_{0, 2:00}";
inline constexpr std::string_view CompanionSkillDescStringFormat = "COMPANION_SKILL_DESC_{0, 2:00}";
inline constexpr std::string_view CompanionSkillTitleStringFormat = "COMPANION_FLAVOUR_{0, 2:00}";
inline constexpr std::string_view WeaponSkinNameKey = "SKIN_NAME_{0}_{1}";

// Text-table keys
inline constexpr std::string_view GeneralParts = "GENERAL_PARTS";
inline constexpr std::string_view GeneralTreats = "COMPANION_TREATS";
inline constexpr std::string_view GeneralUIStartsIn = "GENERAL_STARTS_IN";
inline constexpr std::string_view GeneralUIEndsIn = "UI_ENDS_IN";
inline constexpr std::string_view GeneralGold = "GENERAL_GOLD";
inline constexpr std::string_view GeneralGoOnlineKey = "GENERAL_GO_ONLINE";
inline constexpr std::string_view ModPointsGeneralKey = "GENERAL_MOD_POINTS";
inline constexpr std::string_view EventPrizeContentParts = "EVENT_CRATE_CONTENTS_PARTS";
inline constexpr std::string_view EventPrizeContentItems = "EVENT_CRATE_CONTENTS_ITEMS";
inline constexpr std::string_view EventPrizeContentTreats = "EVENT_CRATE_CONTENTS_TREATS";
inline constexpr std::string_view EventRewardContentParts = "EVENTS_REWARD_CRATE_CONTENTS_PARTS";
inline constexpr std::string_view EventRewardContentTreats = "EVENTS_REWARD_CRATE_CONTENTS_TREATS";
inline constexpr std::string_view EventCrateRewardsItems = "EVENT_CRATE_REWARDS_ITEMS";
inline constexpr std::string_view EventCrateRewardsParts = "EVENT_CRATE_REWARDS_PARTS";
inline constexpr std::string_view EventCrateRewardsTreats = "EVENT_CRATE_REWARDS_TREATS";
inline constexpr std::string_view EventDifficultyEasy = "EVENT_DIFFICULTY_EASY";
inline constexpr std::string_view EventDifficultyMedium = "EVENT_DIFFICULTY_MEDIUM";
inline constexpr std::string_view EventDifficultyHard = "EVENT_DIFFICULTY_HARD";
inline constexpr std::string_view SkinRarityCommonKey = "SKIN_QUALITY_BASIC";
inline constexpr std::string_view SkinRarityRareKey = "SKIN_QUALITY_ADVANCED";
inline constexpr std::string_view SkinRarityEpicKey = "SKIN_QUALITY_EPIC";
inline constexpr std::string_view SkinRarityLegendaryKey = "SKIN_QUALITY_LEGENDARY";

} // namespace Constants
