#pragma once

#include "base/StandIn.h"
#include "engine/events/Event.h"
#include "ui/FrameButton.h"
#include "ui/UIScreen.h"

/// The tab bar beside the screens of the menu. It has no tabs yet.
STAND_IN class FrameScreen : public UIScreen
{
    ENGINE_TYPE_PLAIN(FrameScreen, UIScreen)

public:
    /// The new tab, and the one before.
    static inline engine::Event<FrameButton, FrameButton> OnFrameSwitched;

    void RefreshUI() {}
    void SetCoveredState([[maybe_unused]] bool covered) {}
};
