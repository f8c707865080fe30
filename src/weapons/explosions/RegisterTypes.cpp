/*
 * Adds the explosion components to the engine's type registry in one call, with
 * GibbingByDistanceExplosion after Explosion, the class that it derives from.
 */
#include "weapons/RegisterTypes.h"

#include "weapons/explosions/DetonationTimerOverrideComponent.h"
#include "weapons/explosions/Explosion.h"
#include "weapons/explosions/ExplosionRecycler.h"
#include "weapons/explosions/ExplosionTimerScale.h"
#include "weapons/explosions/GibbingByDistanceExplosion.h"

void RegisterWeaponExplosionTypes()
{
    engine::TypeRegistry::Add<DetonationTimerOverrideComponent>();
    engine::TypeRegistry::Add<Explosion>();
    engine::TypeRegistry::Add<ExplosionRecycler>();
    engine::TypeRegistry::Add<ExplosionTimerScale>();
    engine::TypeRegistry::Add<GibbingByDistanceExplosion>();
}
