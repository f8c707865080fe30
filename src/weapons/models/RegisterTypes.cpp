#include "weapons/RegisterTypes.h"

#include "weapons/models/AnimationEventRegistor.h"
#include "weapons/models/CommonWeaponObjectsLocator.h"
#include "weapons/models/EnableNodeBasedOnMode.h"
#include "weapons/models/WeaponAnimations.h"
#include "weapons/models/WeaponBuildAnimEvents.h"
#include "weapons/models/WeaponLookat.h"
#include "weapons/models/WeaponModelReplacer.h"
#include "weapons/models/WeaponStateBehaviours.h"

void RegisterWeaponModelTypes()
{
    engine::TypeRegistry::Add<AnimationEventRegistor>();
    engine::TypeRegistry::Add<AnimatorStateLock>();
    engine::TypeRegistry::Add<AnimParameterToggle>();
    engine::TypeRegistry::Add<CommonWeaponObjectsLocator>();
    engine::TypeRegistry::Add<EnableNodeBasedOnMode>();
    engine::TypeRegistry::Add<IndividualBulletReloadBehaviour>();
    engine::TypeRegistry::Add<WeaponAnimations>();
    engine::TypeRegistry::Add<WeaponBuildAnimEvents>();
    engine::TypeRegistry::Add<WeaponLookat>();
    engine::TypeRegistry::Add<WeaponModelReplacer>();
}
