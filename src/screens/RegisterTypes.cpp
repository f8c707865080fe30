#include "screens/RegisterTypes.h"

void RegisterScreenTypes()
{
    RegisterArmoryScreenTypes();
    RegisterBootScreenTypes();
    RegisterEventScreenTypes();
    RegisterHubScreenTypes();
    RegisterMenuScreenTypes();
    RegisterRunScreenTypes();
    RegisterStoryScreenTypes();
}
