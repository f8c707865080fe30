#pragma once

class CompanionNameHelper;

/// Gives what the player has reached on a ladder. The popup that shows it is the caller's to open.
namespace LadderRewards
{

/// For the popup that trigger "WeaponBuild" opens.
void BuildWeapon(int weaponIndex);
/// For the one of "LaunchCompanionUnlock".
void AdoptCompanion(int companionIndex, CompanionNameHelper& nameHelper);
/// Opens its popup itself.
void ShowAmmo(int ammoIndex);

} // namespace LadderRewards
