/*
 * Adds the boot folder's three component types to the engine's type registry in one call.
 */
#include "screens/RegisterTypes.h"

#include "screens/boot/BootScreen.h"
#include "screens/boot/CorvaneBootScreen.h"
#include "screens/boot/GRACRatingUI.h"

void RegisterBootScreenTypes()
{
    engine::TypeRegistry::Add<BootScreen>();
    engine::TypeRegistry::Add<CorvaneBootScreen>();
    engine::TypeRegistry::Add<GRACRatingUI>();
}
