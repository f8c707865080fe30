/*
 * Makes the damage components known to the engine's type registry, one call for each type. The
 * calls stand in one function, so nothing is registered until it is called. A new component needs
 * both its header above and a line below.
 */
#include "weapons/RegisterTypes.h"

#include "weapons/damage/ArrowAttachingComponent.h"
#include "weapons/damage/BalancedDamageComponent.h"
#include "weapons/damage/CompanionBeamDamageComponent.h"
#include "weapons/damage/CompanionDamageComponent.h"
#include "weapons/damage/CriticalHitComponent.h"
#include "weapons/damage/DOTDamageComponent.h"
#include "weapons/damage/DamageTargetComponent.h"
#include "weapons/damage/DisableZombieObjPostDmgComponent.h"
#include "weapons/damage/DismemberComponent.h"
#include "weapons/damage/ElectricArcChainedComponent.h"
#include "weapons/damage/FatalGibbingComponent.h"
#include "weapons/damage/FlamethrowerConeComponent.h"
#include "weapons/damage/FocusingCriticalHitComponent.h"
#include "weapons/damage/KnockBackComponent.h"
#include "weapons/damage/KnockbackCollateralComponent.h"
#include "weapons/damage/PerforatorComponent.h"
#include "weapons/damage/PointBlankDamageComponent.h"
#include "weapons/damage/ProximityDismemberComponent.h"
#include "weapons/damage/ProximityGibbingComponent.h"
#include "weapons/damage/SkinEffects.h"
#include "weapons/damage/ZombieDeathAnimComponent.h"

// The list is sorted by character code, capitals before small letters, which is why
// DOTDamageComponent stands before DamageTargetComponent. It does not follow derivation:
// ZombieBombletEffectComponent is added before ZombieDeathAnimComponent, from which it derives.
void RegisterWeaponDamageTypes()
{
    engine::TypeRegistry::Add<ArrowAttachingComponent>();
    engine::TypeRegistry::Add<BalancedDamageComponent>();
    engine::TypeRegistry::Add<CompanionBeamDamageComponent>();
    engine::TypeRegistry::Add<CompanionDamageComponent>();
    engine::TypeRegistry::Add<CriticalHitComponent>();
    engine::TypeRegistry::Add<DOTDamageComponent>();
    engine::TypeRegistry::Add<DamageTargetComponent>();
    engine::TypeRegistry::Add<DisableZombieObjPostDmgComponent>();
    engine::TypeRegistry::Add<DismemberComponent>();
    engine::TypeRegistry::Add<ElectricArcChainedComponent>();
    engine::TypeRegistry::Add<FatalGibbingComponent>();
    engine::TypeRegistry::Add<FlamethrowerConeComponent>();
    engine::TypeRegistry::Add<FocusingCriticalHitComponent>();
    engine::TypeRegistry::Add<KnockBackComponent>();
    engine::TypeRegistry::Add<KnockbackCollateralComponent>();
    engine::TypeRegistry::Add<PerforatorComponent>();
    engine::TypeRegistry::Add<PointBlankDamageComponent>();
    engine::TypeRegistry::Add<ProximityDismemberComponent>();
    engine::TypeRegistry::Add<ProximityGibbingComponent>();
    // This type, the burn and the disrupt effect all come from SkinEffects.h, so there are fewer
    // headers than calls. ZombieSkinEffectComponent, the base of the latter two, is not added
    // here; its own Apply does nothing.
    engine::TypeRegistry::Add<ZombieBombletEffectComponent>();
    engine::TypeRegistry::Add<ZombieBurnEffectComponent>();
    engine::TypeRegistry::Add<ZombieDeathAnimComponent>();
    engine::TypeRegistry::Add<ZombieDisruptEffectComponent>();
}
