#pragma once

#include "base/Enum.h"
#include "ui/tabbar/FrameButton.h"

#include <cstdint>

/// The play modes that the hub can advertise. They have the numbers of their tabs.
enum class SpotlightModes : int32_t
{
    Story = 1,
    Daily = 2,
    Event = 3,
    SideStories = 13,
    None = 14,
};
ENUM_NAMES(SpotlightModes, Story, Daily, Event, SideStories, None)

constexpr FrameButton TabOf(SpotlightModes mode)
{
    return static_cast<FrameButton>(mode);
}
