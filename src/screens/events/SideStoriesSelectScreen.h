#pragma once

#include "base/StandIn.h"
#include "ui/UIScreen.h"

/// The side stories to choose from. There are none yet.
STAND_IN class SideStoriesSelectScreen : public UIScreen
{
    ENGINE_TYPE_PLAIN(SideStoriesSelectScreen, UIScreen)

public:
    void OnBackButtonHit() override { Trigger("FramePlayerHubOnClick"); }
};
