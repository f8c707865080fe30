/*
 * Adds the modifier component to the type registry, then runs the registration function of one
 * weapon sub-folder after another.
 */
#include "weapons/RegisterTypes.h"

#include "weapons/ConditionalComponentModifier.h"

void RegisterWeaponTypes()
{
    // Added directly, as its class lies in this folder. A new sub-folder needs its own call below.
    engine::TypeRegistry::Add<ConditionalComponentModifier>();

    RegisterWeaponAbilityTypes();
    RegisterWeaponAmmoTypes();
    RegisterWeaponBeamTypes();
    RegisterWeaponCrateTypes();
    RegisterWeaponDamageTypes();
    RegisterWeaponExplosionTypes();
    RegisterWeaponFeelTypes();
    RegisterWeaponFiringTypes();
    RegisterWeaponFlashTypes();
    RegisterWeaponGlowTypes();
    RegisterWeaponImpactTypes();
    RegisterWeaponModelTypes();
    RegisterWeaponProjectileTypes();
    RegisterWeaponRoundTypes();
    RegisterWeaponSlicingTypes();
    RegisterWeaponScopeTypes();
    RegisterWeaponSoundTypes();
    RegisterWeaponTargetingTypes();
}
