#include "screens/RegisterTypes.h"

void RegisterScreenTypes()
{
    RegisterArmoryScreenTypes();
    RegisterBootScreenTypes();
    RegisterEventScreenTypes();
    RegisterMenuScreenTypes();
    RegisterRunScreenTypes();
    RegisterStoryScreenTypes();
}
