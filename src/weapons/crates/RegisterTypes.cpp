/*
 * Adds the crate, its manager and the two spawn components to the engine's type registry, all in
 * one call.
 */
#include "weapons/RegisterTypes.h"

#include "weapons/crates/WeaponCrate.h"
#include "weapons/crates/WeaponCrateManager.h"
#include "weapons/crates/WeaponCrateSpawnVoid.h"
#include "weapons/crates/WeaponCrateSpawnZone.h"

void RegisterWeaponCrateTypes()
{
    engine::TypeRegistry::Add<WeaponCrate>();
    engine::TypeRegistry::Add<WeaponCrateManager>();
    engine::TypeRegistry::Add<WeaponCrateSpawnVoid>();
    engine::TypeRegistry::Add<WeaponCrateSpawnZone>();
}
