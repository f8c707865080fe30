#pragma once

#include "liveops/EventTrackType.h"

#include <string>
#include <string_view>

namespace ExtensionMethods
{

/// What a track stores under its own name: "EventCurrentId_5".
std::string GetModeBasedProfileValue(EventTrackType track, std::string_view value);

/// A name in the profile for each track of live events: EventCurrentIDKey(EventTrackType::Hard) is "EventCurrentId_5".
class EventTrackKey
{
public:
    enum class SideStories
    {
        Count,
        DoNotCount, // what they write ends under a name that nobody reads
    };
    constexpr explicit EventTrackKey(std::string_view value, SideStories sideStories = SideStories::Count)
        : m_value(value), m_sideStories(sideStories)
    {}

    std::string operator()(EventTrackType track) const;
    std::string_view Value() const { return m_value; }

private:
    std::string_view m_value;
    SideStories m_sideStories;
};

inline constexpr EventTrackKey EventCurrentIDKey("EventCurrentId");
inline constexpr EventTrackKey EventDifficultyTierKey("EventDifficultyTier");
inline constexpr EventTrackKey EventJourneyPointsKey("EventJourneyPoints");
inline constexpr EventTrackKey EventCurrentLevelIndexKey("EventCurrentLevel");
inline constexpr EventTrackKey EventJourneyKillsKey("EventJourneyKillsKey", EventTrackKey::SideStories::DoNotCount);
inline constexpr EventTrackKey EventSquadSavesThisJourneyKey("EventSquadSavesThisJourney");
inline constexpr EventTrackKey EventTotalPointsKey("EventTotalJourneyPoints");
inline constexpr EventTrackKey EventLastPointsProcessedForRewardsKey("EventTotalJourneyPointsProcessed");
inline constexpr EventTrackKey EventLastBestPointsProcessedForRewardsKey("EventBestJourneyPointsProcessed");
inline constexpr EventTrackKey EventBestJourneyPointsKey("EventBestJourneyPoints",
                                                         EventTrackKey::SideStories::DoNotCount);
inline constexpr EventTrackKey EventMilestoneCratesOpenedKey("EventMilestoneCratesOpened");
inline constexpr EventTrackKey EventDifficultyRewardsCollected("EventDifficultyRewardsCollected"); // JSON
inline constexpr EventTrackKey EventHasPlayedCurrentKey("EventHasPlayedCurrent");
inline constexpr EventTrackKey EventLastGoodSubmittedIDKey("EventLastGoodSubmittedID");
inline constexpr EventTrackKey EventCompletedJourneyPointsKey("EventCompletedJourneyPoints");
inline constexpr EventTrackKey EventLastRunResultKey("EventLastRunResult");
inline constexpr EventTrackKey EventHasSeenCurrentKey("EventHasSeenCurrent");
inline constexpr EventTrackKey EventScoreUnsentKey("EventScoreUnsent"); // the best journey is not on the board yet

/// How the cloud save tells the tracks apart.
std::string EventTrackCloudKeyPostfix(EventTrackType track);

} // namespace ExtensionMethods

namespace Utils
{

/// How analytics call the running event, by its title's text key: "EVENTS_MAJOR_TITLE_TIGER" is "TIGER_31102023", with
/// the day it began.
std::string ConvertEventNameFormat(std::string eventName);

} // namespace Utils
