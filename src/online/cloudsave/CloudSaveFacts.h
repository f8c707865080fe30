#pragma once

#include "core/json/JsonValue.h"
#include "liveops/EventTrackType.h"

#include <array>
#include <functional>
#include <span>
#include <string>
#include <string_view>

class PlayerProfile;
class WeaponDefinition;

/// Facts that go to the cloud save and back as they are, each under a name there and one in the profile.
namespace CloudSaveFacts
{

struct Fact
{
    std::string_view cloudKey;
    std::string_view profileKey;
};

inline constexpr std::array EventTracks = {EventTrackType::Common, EventTrackType::SideStory,
                                           EventTrackType::Easy,   EventTrackType::Medium,
                                           EventTrackType::Hard,   EventTrackType::EasyMedium};

extern const std::span<const Fact> DailyMode;
extern const std::span<const Fact> Events; // of all tracks together
extern const std::span<const Fact> Statistics;

using Visitor = std::function<void(const std::string& cloudKey, const std::string& profileKey)>;
void ForEachOfStory(const PlayerProfile& profile, const Visitor& visit);
/// Some are sent, but not taken back.
enum class Direction
{
    ToCloud,
    FromCloud,
};
void ForEachOfTrack(EventTrackType track, Direction direction, const Visitor& visit);
void ForEachClaimedReward(const Visitor& visit);
void ForEachOfSkins(const WeaponDefinition& weapon, const Visitor& visit);
void ForEachTutorialHint(const Visitor& visit);

/// Writes the fact as the kind that its default has.
void Add(Brenzo::Core::JsonMap& data, const PlayerProfile& profile, std::string_view cloudKey,
         std::string_view profileKey);
void AddIfNotDefault(Brenzo::Core::JsonMap& data, const PlayerProfile& profile, std::string_view cloudKey,
                     std::string_view profileKey);
/// What the save lacks takes its default; what is of another kind leaves the profile alone.
void SetValueFromCloud(const Brenzo::Core::JsonMap& data, PlayerProfile& profile, std::string_view cloudKey,
                       std::string_view profileKey);

} // namespace CloudSaveFacts
