#include "screens/RegisterTypes.h"

#include "screens/boot/BootScreen.h"
#include "screens/boot/GRACRatingUI.h"
#include "screens/menu/SettingsOverlay.h"
#include "screens/menu/options/AudioControlUI.h"
#include "screens/menu/options/ControlsOptionUI.h"
#include "screens/menu/options/MenuControlUI.h"
#include "screens/menu/results/ResultsChallengeItemUI.h"
#include "screens/story/RoundScreen.h"

void RegisterScreenTypes()
{
    engine::TypeRegistry::Add<BootScreen, GRACRatingUI>();
    engine::TypeRegistry::Add<AudioControlUI, ControlsOptionUI, ResultsChallengeItemUI, SettingsMenuControlUI,
                              SettingsOverlay>();
    engine::TypeRegistry::Add<RoundScreen>();
}
