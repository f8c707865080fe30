#pragma once

#include "liveops/EventTrackType.h"
#include "ui/tabbar/FrameButton.h"

#include <string>

class EventDefinition;

/// What both the cards and the spotlight of the hub ask.
namespace HubQueries
{

/// None while nothing runs there.
const EventDefinition* EventOn(EventTrackType track);
/// Whether the track has an event that this version of the game cannot play.
bool NeedsNewerGame(EventTrackType track);
/// "Daily_Thresher"; the story is known by the stage that comes next: "Story_3".
std::string AnalyticsName(FrameButton mode, const std::string& assetID);

} // namespace HubQueries
