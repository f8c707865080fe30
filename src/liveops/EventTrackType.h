#pragma once

#include "base/Enum.h"

#include <cstdint>

/// The lines of live events that run side by side. What the player did in each is stored under the track's number.
enum class EventTrackType : int32_t
{
    Common,
    VIP,
    SideStory,
    Easy,
    Medium,
    Hard,
    EasyMedium,
    MAX,
};
ENUM_NAMES(EventTrackType, Common, VIP, SideStory, Easy, Medium, Hard, EasyMedium, MAX)
