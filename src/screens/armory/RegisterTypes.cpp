#include "screens/RegisterTypes.h"

#include "engine/types/Type.h"
#include "screens/armory/SkinUI.h"
#include "screens/armory/CompanionNameHelper.h"

void RegisterArmoryScreenTypes()
{
    engine::TypeRegistry::Add<CompanionNameHelper>();
    engine::TypeRegistry::Add<SkinUI>();
}
