#include "weapons/RegisterTypes.h"

#include "weapons/damage/BalancedDamageComponent.h"
#include "weapons/damage/CriticalHitComponent.h"
#include "weapons/damage/DOTDamageComponent.h"
#include "weapons/damage/DamageTargetComponent.h"
#include "weapons/damage/DismemberComponent.h"
#include "weapons/damage/FocusingCriticalHitComponent.h"
#include "weapons/damage/KnockBackComponent.h"
#include "weapons/damage/PointBlankDamageComponent.h"
#include "weapons/damage/ProximityDismemberComponent.h"
#include "weapons/damage/ProximityGibbingComponent.h"
#include "weapons/damage/ZombieDeathAnimComponent.h"

void RegisterWeaponDamageTypes()
{
    engine::TypeRegistry::Add<BalancedDamageComponent>();
    engine::TypeRegistry::Add<CriticalHitComponent>();
    engine::TypeRegistry::Add<DamageTargetComponent>();
    engine::TypeRegistry::Add<DismemberComponent>();
    engine::TypeRegistry::Add<DOTDamageComponent>();
    engine::TypeRegistry::Add<FocusingCriticalHitComponent>();
    engine::TypeRegistry::Add<KnockBackComponent>();
    engine::TypeRegistry::Add<PointBlankDamageComponent>();
    engine::TypeRegistry::Add<ProximityDismemberComponent>();
    engine::TypeRegistry::Add<ProximityGibbingComponent>();
    engine::TypeRegistry::Add<ZombieDeathAnimComponent>();
}
