#include "screens/RegisterTypes.h"

#include "screens/armory/ArmoryWeaponSelectScreen.h"
#include "screens/armory/CompanionNameHelper.h"
#include "screens/armory/ItemIcons.h"
#include "screens/armory/SkinUI.h"
#include "screens/armory/SpecialAmmoCountUI.h"

void RegisterArmoryScreenTypes()
{
    engine::TypeRegistry::Add<ArmoryWeaponSelectScreen>();
    engine::TypeRegistry::Add<BlueprintIconUI>();
    engine::TypeRegistry::Add<CompanionNameHelper>();
    engine::TypeRegistry::Add<PerkIconUI>();
    engine::TypeRegistry::Add<SkinUI>();
    engine::TypeRegistry::Add<SpecialAmmoCountUI>();
}
