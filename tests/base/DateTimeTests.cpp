#include "base/DateTime.h"
#include "base/Errors.h"

#include <gtest/gtest.h>

#include <cmath>
#include <cstdlib>
#include <ctime>
#include <string>

using namespace base;

namespace
{

/// Sets the device's clocks to the time of a place.
class InZone
{
public:
    explicit InZone(const char* zone)
    {
        if (const char* before = std::getenv("TZ"))
            m_before = before;
        Set(zone);
    }
    ~InZone() { Set(m_before.empty() ? nullptr : m_before.c_str()); }
    InZone(const InZone&) = delete;
    InZone& operator=(const InZone&) = delete;

private:
    static void Set(const char* zone)
    {
        zone ? setenv("TZ", zone, 1) : unsetenv("TZ");
        tzset();
    }
    std::string m_before;
};

DateTime Utc(int year, int month, int day, int hour = 0, int minute = 0)
{
    return DateTime(year, month, day, hour, minute, 0, 0, DateTimeKind::Utc);
}

TEST(TimeSpan, TruncatesItsComponents)
{
    const TimeSpan span = TimeSpan::FromSeconds(-90061.5);
    EXPECT_EQ(span.Days(), -1);
    EXPECT_EQ(span.Hours(), -1);
    EXPECT_EQ(span.Minutes(), -1);
    EXPECT_EQ(span.Seconds(), -1);
    EXPECT_EQ(span.Milliseconds(), -500);
    EXPECT_EQ(span.ToString(), "-1.01:01:01.5000000");
    EXPECT_EQ(TimeSpan(25, 0, 5).ToString(), "1.01:00:05");
    EXPECT_EQ(TimeSpan(INT64_MIN).ToString(), "-10675199.02:48:05.4775808");
}

TEST(TimeSpan, RoundsToMillisecondsAndRefusesOverflow)
{
    EXPECT_EQ(TimeSpan::FromSeconds(0.0015).Ticks(), 2 * TimeSpan::TicksPerMillisecond);
    EXPECT_THROW(TimeSpan::FromDays(1e9), OverflowError);
    EXPECT_THROW(TimeSpan::FromHours(NAN), ArgumentError);
    EXPECT_THROW(TimeSpan::MaxValue() + TimeSpan(1), OverflowError);
    EXPECT_THROW(-TimeSpan(INT64_MIN), OverflowError);
}

TEST(DateTime, KnowsTheCalendar)
{
    const DateTime leapDay(2024, 2, 29, 23, 59, 58, 7);
    EXPECT_EQ(leapDay.Ticks(), 638'448'479'980'070'000);
    EXPECT_EQ(leapDay.DayOfYear(), 60);
    EXPECT_EQ(leapDay.DayOfWeek(), 4);
    EXPECT_EQ(leapDay.Date(), DateTime(2024, 2, 29));
    EXPECT_EQ(leapDay.AddYears(1).ToString(), "02/28/2025 23:59:58");
    EXPECT_EQ(leapDay.AddMonths(-14).ToString("yyyy-MM-dd"), "2022-12-29");
    EXPECT_EQ(DateTime::MaxValue().ToString("o"), "9999-12-31T23:59:59.9999999");
    EXPECT_EQ(DateTime::MinValue().DayOfWeek(), 1);
    EXPECT_EQ(DateTime::UnixEpoch().ToString(), "01/01/1970 00:00:00");
}

TEST(DateTime, RefusesWhatNoCalendarHas)
{
    EXPECT_THROW(DateTime(2023, 2, 29), OutOfRangeError);
    EXPECT_THROW(DateTime(0, 1, 1), OutOfRangeError);
    EXPECT_THROW(DateTime(2023, 257, 1), OutOfRangeError);
    EXPECT_THROW(DateTime(2023, 1, 1, 24), OutOfRangeError);
    EXPECT_THROW(DateTime(int64_t{-1}), OutOfRangeError);
    EXPECT_THROW(DateTime::MaxValue().AddDays(1), OutOfRangeError);
    EXPECT_THROW(DateTime::MinValue().AddMonths(-1), OutOfRangeError);
}

TEST(DateTime, FollowsTheZoneOfTheDevice)
{
    const InZone zone("Europe/Paris");
    const DateTime summer = Utc(2024, 7, 1, 12).ToLocalTime();
    EXPECT_EQ(summer.ToString("yyyy-MM-dd HH:mm zzz"), "2024-07-01 14:00 +02:00");
    EXPECT_EQ(summer.ToUniversalTime(), Utc(2024, 7, 1, 12));
    EXPECT_EQ(DateTime(2024, 1, 1).ToUniversalTime(), Utc(2023, 12, 31, 23));
    EXPECT_EQ(Utc(2024, 1, 1).ToString("MMMM dd, yyyy H:mm:ss zzz"), "January 01, 2024 0:00:00 +00:00");

    // In spring the clocks leave out 2:30. In autumn they show it twice; both moments keep apart.
    EXPECT_EQ(DateTime(2024, 3, 31, 2, 30).ToUniversalTime(), Utc(2024, 3, 31, 1, 30));
    EXPECT_EQ(DateTime(2024, 10, 27, 2, 30).ToUniversalTime(), Utc(2024, 10, 27, 1, 30));
    for (const DateTime moment : {Utc(2024, 10, 27, 0, 30), Utc(2024, 10, 27, 1, 30)})
    {
        EXPECT_EQ(moment.ToLocalTime().Hour(), 2);
        EXPECT_EQ(moment.ToLocalTime().ToUniversalTime(), moment);
    }
}

TEST(DateTime, WritesPatterns)
{
    const DateTime moment = DateTime(2023, 10, 5, 15, 4, 9, 80) + TimeSpan(1234);
    const std::pair<const char*, const char*> cases[] = {
        {"", "10/05/2023 15:04:09"},
        {"HH:mm:ss.fff", "15:04:09.080"},
        {"dd-MM-yyyy HH:mm", "05-10-2023 15:04"},
        {"yyyy_MM_dd-HH_mm_ss", "2023_10_05-15_04_09"},
        {"yyyyMMdd_HHmmssffff", "20231005_1504090801"},
        {"dd-MMM-yy hh:mm tt", "05-Oct-23 03:04 PM"},
        {"dddd, d MMMM y", "Thursday, 5 October 23"},
        {"s", "2023-10-05T15:04:09"},
        {"u", "2023-10-05 15:04:09Z"},
        {"R", "Thu, 05 Oct 2023 15:04:09 GMT"},
        {"ss.FFF", "09.08"},
        {"%d", "5"},
        {"'d'\\d\"'\"", "dd'"},
    };
    for (const auto& [pattern, expected] : cases)
        EXPECT_EQ(moment.ToString(pattern), expected) << pattern;
    EXPECT_EQ(DateTime(2023, 1, 1, 0, 5).ToString("h:mm tt|s.FF"), "12:05 AM|0");
    EXPECT_THROW(moment.ToString("q"), FormatError);
    EXPECT_THROW(moment.ToString("yyyy 'open"), FormatError);
}

TEST(DateTime, ReadsTheUsualForms)
{
    const InZone zone("America/New_York");
    const DateTime expected(2023, 10, 5, 15, 4, 9);
    for (const char* text :
         {"10/05/2023 15:04:09", "2023-10-05 15:04:09", " 2023-10-05T15:04:09 ", "2023-10-05T19:04:09Z",
          "2023-10-05T21:04:09.0000000001+02:00", "Thu, 05 Oct 2023 19:04:09 GMT", "October 05, 2023 15:04:09 -04:00",
          "5 Oct 2023 3:04:09 pm", "2023/10/5 15:4:9"})
    {
        DateTime read;
        EXPECT_TRUE(DateTime::TryParse(text, read)) << text;
        EXPECT_EQ(read.ToString(), expected.ToString()) << text;
    }
    EXPECT_EQ(DateTime::Parse("2023-10-05"), DateTime(2023, 10, 5));
    EXPECT_EQ(DateTime::Parse("2023-10-05").Kind(), DateTimeKind::Unspecified);
    EXPECT_EQ(DateTime::Parse("2023-10-05T19:04:09Z").Kind(), DateTimeKind::Local);

    DateTime kept = expected;
    for (const char* text : {"", "abc", "5", "5.5", "12", "2023-13-05", "2023-02-29", "2023-10-05 25:00", "2023-10-05x",
                             "2023-10-05 15:04:09 +99:00", "0001-01-01T00:00:00+0x", "2023-10-05 13:00 PM"})
    {
        EXPECT_FALSE(DateTime::TryParse(text, kept)) << text;
        EXPECT_THROW(DateTime::Parse(text), FormatError) << text;
    }
    EXPECT_EQ(kept, expected);
}

TEST(DateTime, ReadsExactPatterns)
{
    DateTime read;
    EXPECT_TRUE(DateTime::TryParseExact("05-10-2023", "dd-MM-yyyy", read));
    EXPECT_EQ(read, DateTime(2023, 10, 5));
    EXPECT_TRUE(DateTime::TryParseExact("2023-10-05T15:04:09.5000000", "o", read));
    EXPECT_EQ(read, DateTime(2023, 10, 5, 15, 4, 9, 500));
    for (const char* text : {"5-10-2023", "05-10-23", "05/10/2023", "05-10-2023 ", "31-02-2023", ""})
        EXPECT_FALSE(DateTime::TryParseExact(text, "dd-MM-yyyy", read)) << text;
}

} // namespace
