/*
 * Turns the backend's clock into game days, game weeks and countdown texts. TimeService supplies
 * the time and says how reliable it is. GetCurrentDay chooses between that clock and the stored
 * day, and the current date, the current week and the time until next week build on its choice.
 * Countdowns are split into units, largest first, before they are translated.
 */
#include "online/GameClock.h"

#include "engine/device/Device.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "text/Localisation.h"

#include <algorithm>
#include <cmath>
#include <utility>

using base::DateTime;
using base::TimeSpan;

namespace
{

constexpr int SecondsPerMinute = 60;
constexpr int SecondsPerHour = 60 * SecondsPerMinute;
constexpr int SecondsPerDay = 24 * SecondsPerHour;
constexpr int SecondsPerWeek = 7 * SecondsPerDay;

// The first of January 1970 was a Thursday, so Monday the fifth is day 4 and begins week 0.
constexpr int WeekOffset = 4; // days from the first of January 1970 to the first Monday

/// −1 when the daily modes never stored one.
int StoredDay()
{
    return GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::DailyModeEpochDay);
}

/// Takes the whole units out of the time. Exactly one unit stays where it is.
int TakeUnits(float& time, int secondsPerUnit)
{
    const auto length = static_cast<float>(secondsPerUnit);
    // Strictly greater: 60 seconds yield no minute and stay 60, 61 yield one and leave 1, 120
    // yield two and leave 0.
    if (!(time > length))
        return 0;
    const float units = std::floor(time / length);
    time -= units * length;
    return static_cast<int>(units);
}

} // namespace

DateTime Utils::EpochTimeToUTCTime(int64_t secondsSinceEpoch)
{
    return DateTime::FromUnixSeconds(static_cast<double>(secondsSinceEpoch));
}

int64_t Utils::UTCTimeToEpochTime(DateTime time)
{
    return (time - DateTime::UnixEpoch()).Ticks() / TimeSpan::TicksPerSecond;
}

DateTime Utils::GetServerTime()
{
    return TimeService::Current().ComputedCurrentServerTime();
}

TimeSpan Utils::GetServerTimeSinceEpoch()
{
    return GetServerTime() - DateTime::UnixEpoch();
}

int Utils::GetServerDaysSinceEpoch()
{
    return GetServerTimeSinceEpoch().Days();
}

TimeService::Reliability Utils::GetServerTimeReliablityState()
{
    return TimeService::Current().ServerTimeReliability;
}

bool Utils::GetServerTimeReliable()
{
    return !s_debugUnreliableServerTime && GetServerTimeReliablityState() == TimeService::Reliability::TimeReliable;
}

bool Utils::IsOffline()
{
    return engine::Device::Internet() == engine::Reachability::None || !GetServerTimeReliable();
}

int Utils::GetCurrentDay()
{
    // The stored −1 becomes 0, so the day is not negative when nothing was stored.
    return GetServerTimeReliable() ? GetServerDaysSinceEpoch() : std::max(StoredDay(), 0);
}

DateTime Utils::GetCurrentDate()
{
    return EpochTimeToUTCTime(int64_t(GetCurrentDay()) * SecondsPerDay);
}

int Utils::GetWeekFromDay(int day)
{
    // Days 4 to 10 are week 0 and day 11 begins week 1. Division rounds towards zero, so days 0 to
    // 3 also fall into week 0.
    return (day - WeekOffset) / 7;
}

int Utils::GetCurrentWeek()
{
    return GetWeekFromDay(GetCurrentDay());
}

int Utils::GetTimeUntilNextDay()
{
    return GetTimeUntilNextDay(GetServerTime());
}

int Utils::GetTimeUntilNextDay(DateTime time)
{
    // Midnight gives 86399 and 23:59:59 gives 0.
    return SecondsPerDay - 1 - (time.Hour() * SecondsPerHour + time.Minute() * SecondsPerMinute + time.Second());
}

float Utils::GetTimeUntilNextWeek()
{
    return GetTimeUntilNextWeek(GetServerTime());
}

float Utils::GetTimeUntilNextWeek(DateTime time)
{
    const int64_t day = GetCurrentDay();
    // The Sunday that ends the current week: for week 0 it is day 10. The parameter supplies only
    // the time of day, so it must belong to the current day.
    const int64_t lastDay = int64_t(GetCurrentWeek()) * 7 + WeekOffset + 6;
    return static_cast<float>((lastDay - day) * SecondsPerDay + GetTimeUntilNextDay(time));
}

Utils::TimeComponents Utils::SplitTimeIntoComponents(float seconds)
{
    TimeComponents parts;
    // The order matters, as each call leaves only the remainder to the next.
    parts.weeks = TakeUnits(seconds, SecondsPerWeek);
    parts.days = TakeUnits(seconds, SecondsPerDay);
    parts.hours = TakeUnits(seconds, SecondsPerHour);
    parts.minutes = TakeUnits(seconds, SecondsPerMinute);
    parts.seconds = static_cast<int>(std::floor(seconds));
    return parts;
}

std::string Utils::GetTimeString(float timeInSeconds)
{
    const TimeComponents time = SplitTimeIntoComponents(std::max(timeInSeconds, 0.0f));
    // Weeks are folded into days: 777600 seconds are a week and two days, shown as 9 days and 0
    // hours.
    if (const int days = time.days + 7 * time.weeks; days > 0)
        return Localisation::TranslateWithParameter("TIME_FORMATTED_DAYS_HOURS_SHORT", days, time.hours);
    if (time.hours > 0)
        return Localisation::TranslateWithParameter("TIME_FORMATTED_HOURS_MINUTES_SHORT", time.hours, time.minutes);
    if (time.minutes > 0)
        return Localisation::TranslateWithParameter("TIME_FORMATTED_MINUTES_SECONDS_SHORT", time.minutes, time.seconds);
    return Localisation::TranslateWithParameter("TIME_FORMATTED_SECONDS_SHORT", time.seconds);
}

bool Utils::CanUpdateTimers(int& lastCheckedSecond)
{
    const int second = GetServerTime().Second();
    // Stores the new second while comparing the old one. Each countdown needs its own variable, or
    // the first to ask would use up the change for the others.
    return std::exchange(lastCheckedSecond, second) != second;
}
