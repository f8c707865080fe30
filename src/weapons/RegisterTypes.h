#pragma once

/// Makes what weapons are made of known to content.
void RegisterWeaponTypes();

// Each sub-folder has a list of its own; the function above calls them all.
void RegisterWeaponAbilityTypes();
void RegisterWeaponAmmoTypes();
void RegisterWeaponBeamTypes();
void RegisterWeaponCrateTypes();
void RegisterWeaponDamageTypes();
void RegisterWeaponExplosionTypes();
void RegisterWeaponFeelTypes();
void RegisterWeaponFiringTypes();
void RegisterWeaponFlashTypes();
void RegisterWeaponGlowTypes();
void RegisterWeaponImpactTypes();
void RegisterWeaponModelTypes();
void RegisterWeaponProjectileTypes();
void RegisterWeaponRoundTypes();
void RegisterWeaponSlicingTypes();
void RegisterWeaponScopeTypes();
void RegisterWeaponSoundTypes();
void RegisterWeaponTargetingTypes();
