#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"
#include "ui/FrameButton.h"

/// Leads the player from a notification to a place in the menus. No links arrive yet.
STAND_IN class DeepLinkHelper : public engine::Component
{
    ENGINE_TYPE_PLAIN(DeepLinkHelper, engine::Component)

public:
    /// The tab that the section will open with; −1 for none.
    void SetScreenTab(FrameButton, int, int) {}
};
