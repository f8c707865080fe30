// Which day it is.

#include "content/GameBalancingManager.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "core/log/Log2.h"
#include "game/GameContext.h"
#include "liveops/daily/DailyModeManager.h"
#include "online/GameClock.h"
#include "online/RemoteDailyCarnageOverride.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"

#include <cstdlib>

using Days = DailyModeDefinitions::Days;

namespace
{

constexpr int NotYet = -1; // in the place of a day

template <typename... Arguments>
void Note(std::string_view message, const Arguments&... arguments)
{
    Log2::Log(LogLevel::Info, DailyModeManager::DodozererevUzuviruLogCategory, message, arguments...);
}

/// Configurations from outside may leave a rotation without a known day; then another one serves.
const DailyModeDefinition* DayOf(const Days& rotation, const Days& otherRotation, const DailyModeDefinitions& all,
                                 int day)
{
    // The first rotation that has entries serves, and the remainder keeps the place inside it: day
    // 10 in a rotation of 4 gives entry 2, the third.
    for (const Days* days : {&rotation, &otherRotation})
        if (!days->empty())
            return (*days)[static_cast<size_t>(day) % days->size()];
    // With both rotations empty the first of all definitions serves, and null comes back only when
    // there are none at all.
    return all.m_definitions.empty() ? nullptr : &all.m_definitions.front();
}

} // namespace

// Stores today as the player's first day, from which DefinitionForNewDay counts the days for new
// players. It may be called again, since a first day already stored is kept.
void DailyModeDefinitions::BeginFirstDay()
{
    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    if (const int today = Utils::GetCurrentDay();
        today > 0 && profile.IsValueDefault(ProfileKeys::DailyModeFirstDayEpoch))
        profile.SetValue(ProfileKeys::DailyModeFirstDayEpoch, today);
}

// A choice stored in the profile holds for its date only, and only while its index still finds a
// definition; otherwise DefinitionForNewDay chooses. The new choice is not stored by either
// method, so until something else stores it, each call chooses again.
const DailyModeDefinition* DailyModeDefinitions::DayOfToday()
{
    const auto game = GameContext::Instance();
    const DailyModeDefinitions& days = *game->BalancingManager->DailyModeDefinitions();
    const base::DateTime today = Utils::GetCurrentDate();
    if (const auto chosen = DailyModeDefinition::DayProfileValue::Deserialize(
            game->PlayerProfile->GetValue(ProfileKeys::DailyModePrevDefinition));
        chosen && chosen->Date == today)
        if (const DailyModeDefinition* day = days.GetDay(chosen->Index))
        {
            Note("Already have definition for today, returning");
            return day;
        }
    Note("New day, getting def for new day");
    return days.DefinitionForNewDay(today);
}

/// New players get days of their own first; after these the backend may choose, and else everybody's take turns.
const DailyModeDefinition* DailyModeDefinitions::DefinitionForNewDay(base::DateTime date) const
{
    const auto game = GameContext::Instance();
    PlayerProfile& profile = *game->PlayerProfile;
    const Days& newPlayers = NewUserActiveDailyMissions();
    const Days& everybody = ActiveDailyMissions();
    const int today = Utils::GetCurrentDay();
    const int first = profile.GetValue(ProfileKeys::DailyModeFirstDayEpoch);
    Note("Current day = {0}", today);
    Note("newUserEpoch = {0}", first);
    // Returns before BeginFirstDay, so the count of days does not start here, and the player gets
    // the first day for new players.
    if ((today == 0 && first == NotYet) || profile.GetValue(ProfileKeys::DailyModeScreenNotVisited).ToBoolean())
    {
        Note("offline, never been online, returning");
        return DayOf(newPlayers, everybody, *this, 0);
    }
    BeginFirstDay(); // whoever has been here without a connection has no first day yet
    // `first` was read before BeginFirstDay, so a first day stored just now still shows as NotYet
    // and counts as 0. With first day 97, day 100 gives 3, the fourth entry; a rotation of three
    // is over by then. An empty one is passed over at once.
    if (const int since = first == NotYet ? 0 : std::abs(today - first); since < static_cast<int>(newPlayers.size()))
    {
        Note("retuning, newUserEpoch != -1");
        return newPlayers[static_cast<size_t>(since)];
    }
    // Without an override, or without a day in it for this date, the common rotation decides.
    if (const auto chosen = game->RemoteDailyCarnageOverride)
        if (const DailyModeDefinition* day = chosen->GetOverride(date))
        {
            Note("Returning, override service");
            return day;
        }
    Note("Setting DailyModeFirstDayActiveKey false");
    Note("Dailymode is no longer in NUF state");
    profile.SetValue(ProfileKeys::DailyModeFirstDayActive, false);
    // The place depends on the date and not on the player, so players with the same rotation get
    // the same entry on the same day.
    return DayOf(everybody, newPlayers, *this, today);
}
