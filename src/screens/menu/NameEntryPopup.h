#pragma once

#include "base/StandIn.h"
#include "ui/UIPopup.h"

/// Asks for the name under which others see the player. It takes none yet.
STAND_IN class NameEntryPopup : public UIPopup
{
    ENGINE_TYPE_PLAIN(NameEntryPopup, UIPopup)

public:
    /// Since it was last opened.
    static inline bool NameEntered = false;
};
