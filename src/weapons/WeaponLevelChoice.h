#pragma once

class WeaponDefinition;

/// The level at which the player has a weapon in this run. Levels lend some weapons, at one that is worth using; slots
/// are those of the profile, −1 for none.
int ChooseWeaponLevel(const WeaponDefinition& weapon, int slot);
