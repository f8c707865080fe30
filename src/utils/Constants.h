#pragma once

/// Numbers and words that content, stored values and several parts of the game share. A new constant goes beside its
/// user instead, and a name beside its subject.
namespace Constants
{

// Levels of weapons and companions as the profile stores them; from 0 on, the level they are built to
inline constexpr int WeaponLevelUndiscovered = -3;
inline constexpr int WeaponLevelLocked = -2;
inline constexpr int WeaponLevelUnlocked = -1;
inline constexpr int CompanionLevelLocked = -2;
inline constexpr int CompanionLevelUnlocked = -1;

// Weapons and companions by index
inline constexpr int UnarmedWeaponIndex = 0;
inline constexpr int BruteDoubleWeaponIndex = 13;
inline constexpr int CrossBreedCompanionIndex = 0;

// What a run and the story hold
inline constexpr int NumWeaponSlots = 2;
inline constexpr int ChallengesPerStage = 5;
inline constexpr int NumEndGameCutscenes = 3;

// Story stages that open a part of the game
inline constexpr int CompanionsUnlockStage = 3;
inline constexpr int WeaponSkinsUnlockStage = 5;
inline constexpr int DailyModeUnlockStage = 8;

// Limits
inline constexpr int GrenadeLimit = 20;
inline constexpr int MaxSpecialAmmo = 20;
inline constexpr int CompanionNameCharacterLimit = 18;

// Events, daily mode and inbox
inline constexpr int NumClaimedRewardsToStore = 4;
inline constexpr int DailyModePrizesPerDay = 3;
inline constexpr int SecondsPerMinute = 60;

// Words that stand in weapon slots, options and filters
inline constexpr const char* WeaponSlotNone = "None";
inline constexpr const char* WeaponSlotAny = "Any";
inline constexpr const char* WeaponSlotEmpty = "Empty";
inline constexpr const char* ChallengeWeaponAny = "Any";
inline constexpr const char* EventOverrideNone = "None";
inline constexpr const char* EmptyCrate = "EmptyCrate";

// The colour of plain weapon skins
inline constexpr const char* SkinCommonColorId = "Common";

// Weapons that the game asks for by name
inline constexpr const char* UnarmedWeaponName = "Unarmed";
inline constexpr const char* RadioWeaponName = "UnarmedRadio";
inline constexpr const char* MountedGunName = "MountedGun02";

} // namespace Constants
