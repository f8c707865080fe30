#pragma once

#include "base/StandIn.h"
#include "ui/UIScreen.h"

#include <string_view>

/// What lies behind the screens of the menu. It does not move yet.
STAND_IN class UIBackground : public UIScreen
{
    ENGINE_TYPE_PLAIN(UIBackground, UIScreen)

public:
    void PlayTransitionAnim([[maybe_unused]] std::string_view previousScreen,
                            [[maybe_unused]] std::string_view newScreen, [[maybe_unused]] bool newScreenIsPopup,
                            [[maybe_unused]] bool closingPopup, [[maybe_unused]] int newPopupStackDepth)
    {}
};
