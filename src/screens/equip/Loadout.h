#pragma once

#include "content/weapons/AmmoType.h"

#include <string>

class WeaponDefinition;
struct EventWeaponLoadout;

/// What the parts of the equipment screen all ask about the coming run and the player's weapons.
namespace Loadout
{

/// Side stories too.
bool IsEventRun();
/// None where the stage leaves the player all their own weapons.
const EventWeaponLoadout* EventWeapons();

bool Owns(const WeaponDefinition& weapon);
/// Of a class that a player may carry only one of.
bool ExcludeEachOther(const WeaponDefinition& weapon, const WeaponDefinition& other);
/// Markup to put behind a name; empty for standard ammunition.
std::string BoostIcon(AmmoType ammo);
void OpenDetails(const WeaponDefinition& weapon);

/// How full a bar is, from 0 to 1. What asks for nothing is reached.
float ShareOf(int progress, int target);

} // namespace Loadout
