/*
 * Adds the pause menu's component types to the engine's type registry, all in one function; a new
 * component for these screens needs its own line here.
 */
#include "screens/RegisterTypes.h"

#include "screens/run/PauseMenu.h"
#include "screens/run/PauseMenuChallengeUI.h"
#include "screens/run/PauseMenuControlUI.h"
#include "screens/run/PauseMenuDailyModeUI.h"
#include "screens/run/PauseMenuEventUI.h"

void RegisterRunScreenTypes()
{
    engine::TypeRegistry::Add<PauseMenu>();
    engine::TypeRegistry::Add<PauseMenuChallengeUI>();
    engine::TypeRegistry::Add<PauseMenuControlUI>();
    engine::TypeRegistry::Add<PauseMenuDailyModeUI>();
    engine::TypeRegistry::Add<PauseMenuEventUI>();
}
