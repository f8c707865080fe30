/*
 * Registers the screens' types by calling each sub-folder's own list; a new sub-folder needs its
 * call added here.
 */
#include "screens/RegisterTypes.h"

void RegisterScreenTypes()
{
    RegisterArmoryScreenTypes();
    RegisterBootScreenTypes();
    RegisterDailyScreenTypes();
    RegisterEquipScreenTypes();
    RegisterEventScreenTypes();
    RegisterHubScreenTypes();
    RegisterMenuScreenTypes();
    RegisterRewardScreenTypes();
    RegisterRunScreenTypes();
    RegisterStoryScreenTypes();
}
