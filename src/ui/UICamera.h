#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

#include <string_view>

/// Moves the camera of the menu from screen to screen. It stands still yet.
STAND_IN class UICamera : public engine::Component
{
    ENGINE_TYPE_PLAIN(UICamera, engine::Component)

public:
    void PlayTransitionAnim([[maybe_unused]] std::string_view previousScreen,
                            [[maybe_unused]] std::string_view newScreen, [[maybe_unused]] bool newScreenIsPopup,
                            [[maybe_unused]] bool closingPopup, [[maybe_unused]] int newPopupStackDepth)
    {}
};
