#pragma once

#include "base/Enum.h"

#include <cstdint>

/// The sections of the menu, as the tab bar and links from outside name them.
enum class FrameButton : int32_t
{
    Hamburger = 0,
    Story = 1,
    Daily = 2,
    Event = 3,
    Armoury = 4,
    StoreLockboxes = 10,
    SideStories = 13,
    PlayerHub = 14,
    EventStageSelect = 15,
    Weapons = 16,
    Companions = 17,
    Boosts = 18,
};
ENUM_NAMES(FrameButton, Hamburger, Story, Daily, Event, Armoury, StoreLockboxes, SideStories, PlayerHub,
           EventStageSelect, Weapons, Companions, Boosts)
