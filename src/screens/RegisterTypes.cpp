#include "screens/RegisterTypes.h"

void RegisterScreenTypes()
{
    RegisterArmoryScreenTypes();
    RegisterBootScreenTypes();
    RegisterEquipScreenTypes();
    RegisterEventScreenTypes();
    RegisterHubScreenTypes();
    RegisterMenuScreenTypes();
    RegisterRewardScreenTypes();
    RegisterRunScreenTypes();
    RegisterStoryScreenTypes();
}
