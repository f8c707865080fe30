#include "screens/RegisterTypes.h"

#include "engine/types/Type.h"
#include "screens/armory/CompanionNameHelper.h"
#include "screens/armory/SkinUI.h"

void RegisterArmoryScreenTypes()
{
    engine::TypeRegistry::Add<CompanionNameHelper>();
    engine::TypeRegistry::Add<SkinUI>();
#include "screens/armory/ArmoryWeaponSelectScreen.h"

void RegisterArmoryScreenTypes()
{
    engine::TypeRegistry::Add<ArmoryWeaponSelectScreen>();
}
