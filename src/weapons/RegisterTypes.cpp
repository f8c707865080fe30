#include "weapons/RegisterTypes.h"

#include "weapons/BeamComponent.h"
#include "weapons/ConditionalComponentModifier.h"

void RegisterWeaponTypes()
{
    engine::TypeRegistry::Add<BeamComponent>();
    engine::TypeRegistry::Add<ConditionalComponentModifier>();

    RegisterWeaponAbilityTypes();
    RegisterWeaponAmmoTypes();
    RegisterWeaponCrateTypes();
    RegisterWeaponDamageTypes();
    RegisterWeaponExplosionTypes();
    RegisterWeaponFeelTypes();
    RegisterWeaponFiringTypes();
    RegisterWeaponFlashTypes();
    RegisterWeaponImpactTypes();
    RegisterWeaponModelTypes();
    RegisterWeaponProjectileTypes();
    RegisterWeaponSoundTypes();
    RegisterWeaponTargetingTypes();
}
