#include "screens/RegisterTypes.h"

#include "screens/boot/BootScreen.h"
#include "screens/boot/GRACRatingUI.h"
#include "screens/menu/CreditsPopup.h"
#include "screens/menu/SettingsOverlay.h"
#include "screens/menu/options/AudioControlUI.h"
#include "screens/menu/options/ControlsOptionUI.h"
#include "screens/menu/options/MenuControlUI.h"
#include "screens/menu/results/ResultsChallengeItemUI.h"
#include "screens/run/PauseMenu.h"
#include "screens/run/PauseMenuChallengeUI.h"
#include "screens/run/PauseMenuControlUI.h"
#include "screens/run/PauseMenuDailyModeUI.h"
#include "screens/run/PauseMenuEventUI.h"
#include "screens/story/RoundScreen.h"

void RegisterScreenTypes()
{
    engine::TypeRegistry::Add<BootScreen, GRACRatingUI>();
    engine::TypeRegistry::Add<AudioControlUI, ControlsOptionUI, CreditsPopup, ResultsChallengeItemUI,
                              SettingsMenuControlUI, SettingsOverlay>();
    engine::TypeRegistry::Add<PauseMenu, PauseMenuChallengeUI, PauseMenuControlUI, PauseMenuDailyModeUI,
                              PauseMenuEventUI>();
    engine::TypeRegistry::Add<RoundScreen>();
}
