/*
 * Checks countdown timers, the splitting of times into units, and the days and weeks that the game
 * derives from the server's time. The ServerTime tests set the engine's clock through Trust and
 * then change the reliability or the offset of the shared TimeService to see which source the date
 * comes from. That service outlives a test, so the fixture resets it at the end.
 */
#include "support/GameFixture.h"

#include "engine/device/Device.h"
#include "engine/time/Time.h"
#include "online/GameClock.h"
#include "profile/ProfileKeys.h"
#include "utils/timing/Timers.h"

using base::DateTime;

namespace
{

TEST(Timers, RunOutOnce)
{
    float timer = 0.5f;
    EXPECT_FALSE(Utils::UpdateTimer(timer, 0.2f));
    EXPECT_FALSE(Utils::UpdateTimer(timer, 0.2f));
    // After two steps 0.1 is left, so the third step of 0.2 passes zero and reports it. Later
    // steps report nothing.
    EXPECT_TRUE(Utils::UpdateTimer(timer, 0.2f));
    EXPECT_FALSE(Utils::IsTimerRunning(timer));
    EXPECT_FALSE(Utils::UpdateTimer(timer, 0.2f));
    // A timer set to exactly zero still has its one report to give, even if no time passes.
    timer = 0.0f;
    EXPECT_TRUE(Utils::UpdateTimer(timer, 0.0f));
}

class GameClock : public engine::test::EngineTest
{};

TEST_F(GameClock, SplitsTimesWithFullUnitsInTheSmallerOne)
{
    const struct
    {
        // A unit that is just full stays in the smaller one: 90000 is a day and 3600 seconds, told
        // as 60 minutes, and 691200 is a week and 24 hours.
        float time;
        int weeks, days, hours, minutes, seconds;
    } cases[] = {
        {60, 0, 0, 0, 0, 60},    {61, 0, 0, 0, 1, 1},      {3600, 0, 0, 0, 60, 0},
        {90000, 0, 1, 0, 60, 0}, {691200, 1, 0, 24, 0, 0}, {691201, 1, 1, 0, 0, 1},
    };
    for (const auto& test : cases)
    {
        const Utils::TimeComponents time = Utils::SplitTimeIntoComponents(test.time);
        EXPECT_EQ(std::tie(time.weeks, time.days, time.hours, time.minutes, time.seconds),
                  std::tie(test.weeks, test.days, test.hours, test.minutes, test.seconds))
            << test.time;
    }
    EXPECT_EQ(Utils::GetTimeString(-5.0f), "#TIME_FORMATTED_SECONDS_SHORT");
    // One second more than a week is still told in days and hours.
    EXPECT_EQ(Utils::GetTimeString(604801.0f), "#TIME_FORMATTED_DAYS_HOURS_SHORT");
}

TEST_F(GameClock, BeginsWeeksOnMonday)
{
    // Day 0 was a Thursday and day 4 the first Monday. The four days before it share week 0 with
    // days 4 to 10, and week 1 begins on day 11.
    for (const auto& [day, week] : {std::pair(0, 0), {3, 0}, {4, 0}, {10, 0}, {11, 1}})
        EXPECT_EQ(Utils::GetWeekFromDay(day), week) << day;
}

class ServerTime : public GameTest
{
protected:
    ~ServerTime() override
    {
        TimeService::Current().ServerTimeReliability = TimeService::Reliability::NoTime;
        TimeService::Current().LocalToServerOffsetRaw = 0;
    }
    static void Trust(DateTime now)
    {
        engine::Time::SetUtcNow(now);
        TimeService::Current().ServerTimeReliability = TimeService::Reliability::TimeReliable;
    }
};

TEST_F(ServerTime, CountsTheDaysAndWeeksOfTheGame)
{
    Trust(DateTime(2023, 10, 30)); // a Monday
    // A week has 604800 seconds, but the countdown reaches zero in the last second of Sunday, so
    // it starts at one less.
    EXPECT_EQ(Utils::GetTimeUntilNextWeek(), 604799.0f);
    EXPECT_EQ(Utils::GetCurrentDate(), DateTime(2023, 10, 30));
    const int week = Utils::GetCurrentWeek();
    Trust(DateTime(2023, 11, 5, 23, 59, 59));
    EXPECT_EQ(Utils::GetTimeUntilNextWeek(), 0.0f);
    EXPECT_EQ(Utils::GetCurrentWeek(), week);
    // One second of offset turns Sunday 23:59:59 into Monday midnight, without a change of the
    // engine's clock.
    TimeService::Current().LocalToServerOffsetRaw = 1;
    EXPECT_EQ(Utils::GetCurrentWeek(), week + 1);
    EXPECT_EQ(Utils::UTCTimeToEpochTime(Utils::GetServerTime()) % 86400, 0);
}

TEST_F(ServerTime, GivesWayToTheStoredDayWhenItIsNotReliable)
{
    PlayerProfile& profile = MakeProfile();
    Trust(DateTime(2023, 10, 31, 12));
    // From here the day comes from the profile: 0 while nothing is stored there, then 19000, which
    // is 8 January 2022.
    TimeService::Current().ServerTimeReliability = TimeService::Reliability::TimeUnreliableLostFocus;
    EXPECT_EQ(Utils::GetCurrentDay(), 0);
    EXPECT_EQ(Utils::GetCurrentDate(), DateTime::UnixEpoch());
    profile.SetValue(ProfileKeys::DailyModeEpochDay, 19000);
    EXPECT_EQ(Utils::GetCurrentDay(), 19000);
    EXPECT_EQ(Utils::GetCurrentDate(), DateTime(2022, 1, 8));

    engine::Device::SetInternet(engine::Reachability::Local);
    // A connection alone is not enough to be online; the time has to be reliable too, and reliable
    // time without a connection does not suffice either.
    EXPECT_TRUE(Utils::IsOffline());
    TimeService::Current().ServerTimeReliability = TimeService::Reliability::TimeReliable;
    EXPECT_FALSE(Utils::IsOffline());
    engine::Device::SetInternet(engine::Reachability::None);
    EXPECT_TRUE(Utils::IsOffline());
    engine::Device::SetInternet(std::nullopt);

    Utils::s_debugUnreliableServerTime = true;
    EXPECT_FALSE(Utils::GetServerTimeReliable());
    // The flag is static and would reach into later tests.
    Utils::s_debugUnreliableServerTime = false;
}

TEST_F(ServerTime, RenewsCountdownsOnceASecond)
{
    Trust(DateTime(2023, 10, 31, 12, 0, 7));
    // No second of a minute is -1, so the first call renews and stores the 7.
    int second = -1;
    EXPECT_TRUE(Utils::CanUpdateTimers(second));
    EXPECT_EQ(second, 7);
    EXPECT_FALSE(Utils::CanUpdateTimers(second));
}

} // namespace
