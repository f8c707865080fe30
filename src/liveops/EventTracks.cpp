/*
 * Builds the names under which event tracks are stored and events are reported. The track's number
 * is part of its profile keys, so renumbering EventTrackType would part players from what they
 * have stored.
 */
#include "liveops/EventTracks.h"

#include "core/text/StringUtils.h"
#include "game/GameContext.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/ProfileKeys.h"

std::string ExtensionMethods::GetModeBasedProfileValue(EventTrackType track, std::string_view value)
{
    return std::string(value) + '_' + std::to_string(static_cast<int>(track));
}

std::string ExtensionMethods::EventTrackKey::operator()(EventTrackType track) const
{
    // EventJourneyKillsKey gives the blank name here, not "EventJourneyKillsKey_2".
    if (track == EventTrackType::SideStory && m_sideStories == SideStories::DoNotCount)
        return std::string(ProfileKeys::BlankValue);
    return GetModeBasedProfileValue(track, m_value);
}

std::string ExtensionMethods::EventTrackCloudKeyPostfix(EventTrackType track)
{
    return base::EnumToText(track);
}

std::string Utils::ConvertEventNameFormat(std::string eventName)
{
    constexpr std::string_view titlePrefix = "EVENTS_MAJOR_TITLE_";
    const auto game = GameContext::Instance();
    // Without a manager the title key comes back whole, prefix included.
    if (!game || !game->SurvivalEventManager)
        return eventName;
    // Erasing moves the rest up to this place, so the search goes on from there.
    for (size_t at = eventName.find(titlePrefix); at != std::string::npos; at = eventName.find(titlePrefix, at))
        eventName.erase(at, titlePrefix.size());
    const EventDefinition* event = game->SurvivalEventManager->CurrentEvent();
    // Eight zeros stand in for the date: "TIGER_00000000".
    if (!event)
        return eventName + "_00000000";
    const base::DateTime start = event->StartTime();
    return eventName + StringUtils::Format("_{0:00}{1:00}{2}", start.Day(), start.Month(), start.Year());
}
