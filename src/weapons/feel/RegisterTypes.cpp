/*
 * Adds the components for how a weapon feels in hand, such as its shakes, arm animations and
 * running speed, to the engine's type registry, all in one call and separately from the explosion
 * components.
 */
#include "weapons/RegisterTypes.h"

#include "weapons/feel/OnEquipAnimTriggerComponent.h"
#include "weapons/feel/PlayerAnimParamLockComponent.h"
#include "weapons/feel/PlayerSpeedOverrideComponent.h"
#include "weapons/feel/ScreenShakeBombletExplosionComponent.h"
#include "weapons/feel/ScreenShakeComponent.h"
#include "weapons/feel/TriggerAnimOnFireComponent.h"

void RegisterWeaponFeelTypes()
{
    engine::TypeRegistry::Add<OnEquipAnimTriggerComponent>();
    engine::TypeRegistry::Add<PlayerAnimParamLockComponent>();
    engine::TypeRegistry::Add<PlayerSpeedOverrideComponent>();
    engine::TypeRegistry::Add<ScreenShakeBombletExplosionComponent>();
    engine::TypeRegistry::Add<ScreenShakeComponent>();
    engine::TypeRegistry::Add<TriggerAnimOnFireComponent>();
}
