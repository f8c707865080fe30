#include "screens/RegisterTypes.h"

#include "screens/boot/BootScreen.h"
#include "screens/boot/GRACRatingUI.h"

void RegisterScreenTypes()
{
    engine::TypeRegistry::Add<BootScreen, GRACRatingUI>();
}
