/*
 * Gathers short keys as compile-time constants: plain strings for single values, and IndexedKey
 * patterns where there is one value per weapon, companion, stage or the like. Code that reads a
 * save calls a pattern with its indices and looks up the resulting text. A changed key no longer
 * finds what existing saves hold, and readers then fall back to their defaults.
 */
#pragma once

#include "profile/ProfileKeys.h"

#include <string_view>

/// The names under which a cloud save keeps what more than one place reads. They stand in every save.
namespace CloudSaveKeys
{

inline constexpr std::string_view PremiumCurrency = "pc";
inline constexpr std::string_view PremiumCurrencyMax = "pcm";
inline constexpr std::string_view StatTotalRuns = "str";
inline constexpr std::string_view NUFStep = "ns";
inline constexpr ProfileKeys::IndexedKey ContextualNUFStepDoneFormat("cnsdf_{0,2:00}");
inline constexpr std::string_view InboxMessageData = "ibx";
inline constexpr std::string_view DisableCheatDetection = "dcd";
inline constexpr std::string_view SaveTime = "svt";
inline constexpr std::string_view Starts = "sog";
inline constexpr std::string_view VersionNumber = "vsn";
inline constexpr std::string_view DeviceID = "did";
inline constexpr std::string_view ShowConflictPopupForSameDevice = "fscp";

// Not all patterns pad their index: weapon 3 has its level under wl_03, but its kills under skw_3.
inline constexpr ProfileKeys::IndexedKey WeaponLevelFormat("wl_{0,2:00}");
inline constexpr ProfileKeys::IndexedKey StatKillsByWeaponFormat("skw_{0}");
inline constexpr ProfileKeys::IndexedKey WeaponSkinsOwnedFormat("wso_{0,2:00}");
inline constexpr ProfileKeys::IndexedKey WeaponSkinUnlockProgressFormat("wsu_{0,2:00}_{1,2:00}");
// The merge looks only for the presence of this key, through Contains; the value stored with it
// goes unread there.
inline constexpr ProfileKeys::IndexedKey AmmoUnlockSeenKey("ab_{0, 2:00}");
inline constexpr std::string_view CompanionsUnlockedKey = "cnu";
inline constexpr ProfileKeys::IndexedKey CompanionlevelFormat("cl_{0,2:00}");
inline constexpr ProfileKeys::IndexedKey CompanionNameFormat("cn_{0}");
inline constexpr ProfileKeys::IndexedKey StatKillsByCompanionFormat("skc_{0}");
inline constexpr ProfileKeys::IndexedKey StageCompletedFormat("sc_{0,2:00}");
inline constexpr ProfileKeys::IndexedKey StageChallengesFormat("snc_{0,2:00}_{1,2:00}");
inline constexpr ProfileKeys::IndexedKey StageEliteChallengesFormat("sec_{0,2:00}_{1,2:00}");

// Absent counters are taken as 0 by the merge, not left as they were on the device.
inline constexpr std::string_view TrackingPurchaseCount = "tpc";
inline constexpr std::string_view TrackingCohort = "tc";
inline constexpr std::string_view TrackingLevelEnds = "tle";
inline constexpr std::string_view TrackingSessions = "ts";
inline constexpr std::string_view TrackingActiveDays = "ta";

} // namespace CloudSaveKeys
