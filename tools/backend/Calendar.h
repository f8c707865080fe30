#pragma once

#include <cstdint>
#include <string>
#include <vector>

// When things run. Times are seconds, and days are days, since 1970 in UTC.
namespace Backend
{

constexpr int64_t DaySeconds = 86400;
constexpr int64_t WeekDays = 7;

constexpr int DailyTrack = 1;
constexpr int NewPlayerDailyTrack = 2;
constexpr int FirstWeeklyTrack = 3;
constexpr int LastWeeklyTrack = 6;

/// One run of a track: a day of a daily, a week of the others.
struct Slot
{
    static Slot RunningAt(int64_t time, int track);
    static Slot OfId(int64_t id);

    int64_t Id() const { return firstDay * 8 + track; }
    bool IsDaily() const { return track < FirstWeeklyTrack; }
    int64_t Days() const { return IsDaily() ? 1 : WeekDays; }
    int64_t Start() const { return firstDay * DaySeconds; }
    int64_t End() const { return (firstDay + Days()) * DaySeconds; }
    bool Runs(int64_t time) const { return time >= Start() && time < End(); }
    Slot Next() const { return {firstDay + Days(), track}; }
    /// Its place in a list that is gone round for ever, one entry a week.
    size_t Turn(size_t listLength) const { return firstDay / WeekDays % listLength; }

    int64_t firstDay = 0;
    int track = 0;
};

/// The running slot and the next two of every track.
std::vector<Slot> AnnouncedSlots(int64_t time);

/// As "2027-01-04T00:00:00Z".
std::string TimeText(int64_t time);

} // namespace Backend
