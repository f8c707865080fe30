#pragma once

#include "content/ProfilePreset.h"

#include <string>
#include <string_view>

/// For developers: changes the save past all rules of the game. Whoever holds values of it has to read them again.
namespace ProfileEditingDebug
{

/// A new player's save. The device's settings begin anew too.
void ClearProfile();
/// That, and what the preset has.
void LoadProfilePreset(const ProfilePreset& preset);
/// Stores the text as the kind of value that it stands for.
void ApplyValue(std::string_view key, std::string_view value, ProfileValueType valueType);
/// Leaves the tutorial and its hints behind, with the weapon and the dog that it gives.
void SkipNUF();
void MuteAudio();
/// Of each weapon: its index, its level, and the one that the device's settings keep under the same name, or "?".
std::string DescribeWeaponLevels();

// Nothing stands behind these.
inline void UnlockEverything() {}
inline void DisableBoostUnlocks() {}
inline void UnlockAndMaxWeapons() {}
inline void UnlockAndMaxCompanions() {}
inline void SetAllCurrency(int /*value*/) {}
inline void CompleteAllChapters() {}
inline void SetBoostsMax() {}
inline void UnlockAllWeaponSkins() {}
inline void SetAllWeaponsReadyToBuild() {}
inline void SetAllCompanionsReadyToAdopt() {}
inline void UnlockFirstFinale() {}

} // namespace ProfileEditingDebug
