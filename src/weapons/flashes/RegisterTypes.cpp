/*
 * Adds the flash, tracer and firing particle components to the engine's type registry in a single
 * call.
 */
#include "weapons/RegisterTypes.h"

#include "weapons/flashes/AlternatingMuzzleFlashComponent.h"
#include "weapons/flashes/DualMuzzleFlashComponent.h"
#include "weapons/flashes/MuzzleFlashComponent.h"
#include "weapons/flashes/TracerComponent.h"
#include "weapons/flashes/WeaponParicleEffects.h"

void RegisterWeaponFlashTypes()
{
    engine::TypeRegistry::Add<AlternatingMuzzleFlashComponent>();
    engine::TypeRegistry::Add<DualMuzzleFlashComponent>();
    engine::TypeRegistry::Add<DualMuzzleFlashDataSwapComponent>();
    engine::TypeRegistry::Add<MuzzleFlashComponent>();
    engine::TypeRegistry::Add<OnFireParticleComponent>();
    // OnModeFireParticleComponent has a pure virtual method and cannot be created itself, so its
    // two concrete kinds are added here.
    engine::TypeRegistry::Add<OnPrimaryFireParticleComponent>();
    engine::TypeRegistry::Add<OnSecondaryFireParticleComponent>();
    engine::TypeRegistry::Add<OnWindUpParticleComponent>();
    engine::TypeRegistry::Add<TracerComponent>();
}
