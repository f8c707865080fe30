#include "screens/RegisterTypes.h"

#include "screens/menu/CreditsPopup.h"
#include "screens/menu/SettingsOverlay.h"
#include "screens/menu/options/AudioControlUI.h"
#include "screens/menu/options/ControlsOptionUI.h"
#include "screens/menu/options/MenuControlUI.h"
#include "screens/menu/results/ResultsChallengeItemUI.h"

void RegisterMenuScreenTypes()
{
    engine::TypeRegistry::Add<AudioControlUI>();
    engine::TypeRegistry::Add<ControlsOptionUI>();
    engine::TypeRegistry::Add<CreditsPopup>();
    engine::TypeRegistry::Add<ResultsChallengeItemUI>();
    engine::TypeRegistry::Add<SettingsMenuControlUI>();
    engine::TypeRegistry::Add<SettingsOverlay>();
}
