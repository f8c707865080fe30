/*
 * Turns a time into the run of a track that covers it, and a run's id back into the run.
 */
#include "backend/Calendar.h"

#include <ctime>

namespace Backend
{

Slot Slot::RunningAt(int64_t time, int track)
{
    const int64_t day = time / DaySeconds;
    if (track < FirstWeeklyTrack)
        return {day, track};
    // Day 0 was a Thursday; the tracks change on Monday, Wednesday, Friday and Saturday.
    constexpr int64_t changeDays[] = {4, 6, 1, 2};
    // The remainder is the days since the last change; the added week keeps it from going negative
    // near day 0. For track 3 on day 10, (10 + 7 - 4) % 7 is 6, so the run began on day 4, a
    // Monday.
    return {day - (day + WeekDays - changeDays[track - FirstWeeklyTrack]) % WeekDays, track};
}

Slot Slot::OfId(int64_t id)
{
    // Undoes Id(): 35 is track 3 from day 4.
    return {id / 8, static_cast<int>(id % 8)};
}

std::vector<Slot> AnnouncedSlots(int64_t time)
{
    std::vector<Slot> slots;
    for (int track = DailyTrack; track <= LastWeeklyTrack; ++track)
    {
        const Slot running = Slot::RunningAt(time, track);
        slots.insert(slots.end(), {running, running.Next(), running.Next().Next()});
    }
    return slots;
}

std::string TimeText(int64_t time)
{
    const std::time_t seconds = time;
    std::tm parts{};
    gmtime_r(&seconds, &parts);
    char text[32];
    return {text, std::strftime(text, sizeof text, "%Y-%m-%dT%H:%M:%SZ", &parts)};
}

} // namespace Backend
