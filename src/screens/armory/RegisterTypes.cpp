#include "screens/RegisterTypes.h"

#include "screens/armory/ArmoryWeaponSelectScreen.h"
#include "screens/armory/CompanionNameHelper.h"
#include "screens/armory/SkinUI.h"

void RegisterArmoryScreenTypes()
{
    engine::TypeRegistry::Add<ArmoryWeaponSelectScreen>();
    engine::TypeRegistry::Add<CompanionNameHelper>();
    engine::TypeRegistry::Add<SkinUI>();
}
