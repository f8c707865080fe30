#pragma once

#include "base/StandIn.h"

#include <functional>
#include <string>
#include <vector>

/// Asks the player to choose. It cannot be opened yet.
STAND_IN class PopupMessageWithOptions
{
public:
    struct PopupButton
    {
        std::string Text; // or its key
        std::function<void()> OnClickCallback;
        bool ButtonClosesPopup = true;
    };

    static void SetContents(const std::string&, std::vector<PopupButton>) {}
};
