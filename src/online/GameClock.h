#pragma once

#include "base/DateTime.h"
#include "online/orbalt/services/TimeService.h"

#include <cstdint>
#include <string>

using Brenzo::Orbalt::Services::TimeService;

/// The time that events, daily modes and leaderboards go by: that of the backend. Game days begin at midnight UTC, game
/// weeks on Monday.
namespace Utils
{

/// For the developer menu: behaves as if the server's time was not to be trusted.
inline bool s_debugUnreliableServerTime = false;

base::DateTime EpochTimeToUTCTime(int64_t secondsSinceEpoch);
int64_t UTCTimeToEpochTime(base::DateTime time); // whole seconds

base::DateTime GetServerTime();
base::TimeSpan GetServerTimeSinceEpoch();
int GetServerDaysSinceEpoch();
TimeService::Reliability GetServerTimeReliablityState();
bool GetServerTimeReliable();
/// Also when the server's time is not to be trusted.
bool IsOffline();

// While the server's time is not to be trusted, the last day that the daily modes stored stands in for today. Day 0
// means that there is none.
int GetCurrentDay();
base::DateTime GetCurrentDate();

int GetWeekFromDay(int day);
int GetCurrentWeek();
/// Seconds until 23:59:59.
int GetTimeUntilNextDay();
int GetTimeUntilNextDay(base::DateTime time);
/// Seconds until Sunday 23:59:59.
float GetTimeUntilNextWeek();
float GetTimeUntilNextWeek(base::DateTime time);

struct TimeComponents
{
    int weeks = 0;
    int days = 0;
    int hours = 0;
    int minutes = 0;
    int seconds = 0;
};
/// A full unit stays in the smaller one: 60 seconds are 60 seconds, 61 are a minute and a second.
TimeComponents SplitTimeIntoComponents(float seconds);
/// Typefaces show it as a clock. It stands before countdowns.
inline constexpr const char* ClockSign = "†";
/// A countdown in the player's language, by its two largest units.
std::string GetTimeString(float timeInSeconds);

/// True once for each second of the server's clock, so that countdowns write their text no more often.
bool CanUpdateTimers(int& lastCheckedSecond);

} // namespace Utils
