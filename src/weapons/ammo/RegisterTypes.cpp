/*
 * Adds the ammunition classes of the weapons to the engine's type registry in a single call.
 */
#include "weapons/RegisterTypes.h"

#include "weapons/ammo/Ammo.h"
#include "weapons/ammo/AmmoComponentContinuous.h"
#include "weapons/ammo/AmmoComponentDiscrete.h"
#include "weapons/ammo/AmmoComponentInterruptableReload.h"
#include "weapons/ammo/AmmoDisplayComponent.h"
#include "weapons/ammo/AmmoPickup.h"
#include "weapons/ammo/AmmoRechargeComponent.h"
#include "weapons/ammo/AmmoRecoveryComponent.h"
#include "weapons/ammo/AmmoVisualOverrideComponent.h"

void RegisterWeaponAmmoTypes()
{
    // The records AmmoRechargeData and AmmoRecoverData are not added here. Each names its
    // component through GetComponentType, and both of those components are in this list, so a new
    // component of that kind needs its own line.
    engine::TypeRegistry::Add<Ammo>();
    engine::TypeRegistry::Add<AmmoComponentContinuous>();
    engine::TypeRegistry::Add<AmmoComponentDiscrete>();
    engine::TypeRegistry::Add<AmmoComponentInterruptableReload>();
    engine::TypeRegistry::Add<AmmoDisplayComponent>();
    engine::TypeRegistry::Add<AmmoPickup>();
    engine::TypeRegistry::Add<AmmoRechargeComponent>();
    engine::TypeRegistry::Add<AmmoRecoveryComponent>();
    engine::TypeRegistry::Add<AmmoVisualOverrideComponent>();
}
