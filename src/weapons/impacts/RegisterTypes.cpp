/*
 * Adds the weapon impact components to the engine's type registry, one call for each, in
 * alphabetical order. A new component of this kind needs its header above and its own line in the
 * function.
 */
#include "weapons/RegisterTypes.h"

#include "weapons/impacts/AmmoImpactEffectComponent.h"
#include "weapons/impacts/BloodCameraEffectComponent.h"
#include "weapons/impacts/BloodImpactEffectComponent.h"
#include "weapons/impacts/EnemyFakeWeaponBehaviour.h"
#include "weapons/impacts/EnemyShotImpactComponent.h"
#include "weapons/impacts/ImpactEffectComponent.h"
#include "weapons/impacts/LuckyBulletBloodCameraEffectComponent.h"
#include "weapons/impacts/MultiImpactEffectComponent.h"
#include "weapons/impacts/ShotImpactComponent.h"
#include "weapons/impacts/WeaponKillEffectComponent.h"

void RegisterWeaponImpactTypes()
{
    engine::TypeRegistry::Add<AmmoImpactEffectComponent>();
    engine::TypeRegistry::Add<BloodCameraEffectComponent>();
    engine::TypeRegistry::Add<BloodImpactEffectComponent>();
    // No header of this name is included above, so the type comes in through one of the others;
    // keep that in mind when thinning out the includes.
    engine::TypeRegistry::Add<CompanionBloodImpactEffectComponent>();
    engine::TypeRegistry::Add<EnemyFakeWeaponBehaviour>();
    engine::TypeRegistry::Add<EnemyShotImpactComponent>();
    engine::TypeRegistry::Add<ImpactEffectComponent>();
    engine::TypeRegistry::Add<LuckyBulletBloodCameraEffectComponent>();
    engine::TypeRegistry::Add<MultiImpactEffectComponent>();
    engine::TypeRegistry::Add<ShotImpactComponent>();
    engine::TypeRegistry::Add<WeaponKillEffectComponent>();
}
