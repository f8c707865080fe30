#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace base
{

/// A length of time in ticks of 100 ns. Its components are truncated towards zero.
class TimeSpan
{
public:
    static constexpr int64_t TicksPerMillisecond = 10'000;
    static constexpr int64_t TicksPerSecond = 10'000'000;
    static constexpr int64_t TicksPerMinute = 60 * TicksPerSecond;
    static constexpr int64_t TicksPerHour = 60 * TicksPerMinute;
    static constexpr int64_t TicksPerDay = 24 * TicksPerHour;

    constexpr TimeSpan() = default;
    constexpr explicit TimeSpan(int64_t ticks) : m_ticks(ticks) {}
    static constexpr TimeSpan MaxValue() { return TimeSpan(INT64_MAX); }
    TimeSpan(int hours, int minutes, int seconds);
    TimeSpan(int days, int hours, int minutes, int seconds, int milliseconds = 0);

    /// Rounded to the nearest millisecond; overflow and NaN are errors.
    static TimeSpan FromDays(double days);
    static TimeSpan FromHours(double hours);
    static TimeSpan FromMinutes(double minutes);
    static TimeSpan FromSeconds(double seconds);

    constexpr int64_t Ticks() const { return m_ticks; }
    constexpr int Days() const { return static_cast<int>(m_ticks / TicksPerDay); }
    constexpr int Hours() const { return static_cast<int>(m_ticks / TicksPerHour % 24); }
    constexpr int Minutes() const { return static_cast<int>(m_ticks / TicksPerMinute % 60); }
    constexpr int Seconds() const { return static_cast<int>(m_ticks / TicksPerSecond % 60); }
    constexpr int Milliseconds() const { return static_cast<int>(m_ticks / TicksPerMillisecond % 1000); }
    constexpr double TotalHours() const { return static_cast<double>(m_ticks) / TicksPerHour; }
    constexpr double TotalMinutes() const { return static_cast<double>(m_ticks) / TicksPerMinute; }
    constexpr double TotalSeconds() const { return static_cast<double>(m_ticks) / TicksPerSecond; }
    constexpr double TotalMilliseconds() const { return static_cast<double>(m_ticks) / TicksPerMillisecond; }

    TimeSpan operator+(TimeSpan other) const;
    TimeSpan operator-(TimeSpan other) const;
    TimeSpan operator-() const;
    constexpr auto operator<=>(const TimeSpan&) const = default;

    /// "[-][d.]hh:mm:ss[.fffffff]"
    std::string ToString() const;

private:
    int64_t m_ticks = 0;
};

enum class DateTimeKind : uint8_t
{
    Unspecified,
    Utc,
    Local,
};

/// A moment in ticks of 100 ns since the first of January of the year 1, with the clock it was read from.
/// Comparison and difference look at the ticks alone.
class DateTime
{
public:
    static constexpr int64_t MaxTicks = 3'155'378'975'999'999'999;

    constexpr DateTime() = default;
    explicit DateTime(int64_t ticks, DateTimeKind kind = DateTimeKind::Unspecified);
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, int millisecond = 0,
             DateTimeKind kind = DateTimeKind::Unspecified);

    static constexpr DateTime MinValue() { return DateTime(); }
    static DateTime MaxValue();
    static DateTime UnixEpoch();
    static DateTime FromUnixSeconds(double seconds);

    /// The device's clocks. The engine's clock replaces them in tests: game code asks `engine::Time`.
    static DateTime UtcNow();
    static DateTime Now();

    constexpr int64_t Ticks() const { return m_ticks; }
    constexpr DateTimeKind Kind() const { return m_kind; }
    int Year() const;
    int Month() const;
    int Day() const;
    int DayOfYear() const;
    int DayOfWeek() const; // 0 is Sunday
    int Hour() const;
    int Minute() const;
    int Second() const;
    DateTime Date() const;
    TimeSpan TimeOfDay() const;

    DateTime WithKind(DateTimeKind kind) const;
    /// What the local clocks are ahead of UTC at this moment; none for a UTC time. An unspecified one counts as local.
    TimeSpan UtcOffset() const;
    DateTime ToUniversalTime() const;
    DateTime ToLocalTime() const;

    DateTime Add(TimeSpan span) const;
    DateTime AddDays(double days) const;
    DateTime AddHours(double hours) const;
    DateTime AddMinutes(double minutes) const;
    DateTime AddSeconds(double seconds) const;
    DateTime AddMonths(int months) const;
    DateTime AddYears(int years) const;

    DateTime operator+(TimeSpan span) const { return Add(span); }
    DateTime operator-(TimeSpan span) const { return Add(-span); }
    TimeSpan operator-(DateTime other) const { return TimeSpan(m_ticks - other.m_ticks); }
    constexpr bool operator==(const DateTime& other) const { return m_ticks == other.m_ticks; }
    constexpr auto operator<=>(const DateTime& other) const { return m_ticks <=> other.m_ticks; }

    /// Invariant culture: "MM/dd/yyyy HH:mm:ss", or a custom or standard pattern ("yyyy-MM-dd", "HH:mm:ss.fff", "o",
    /// …).
    std::string ToString() const;
    std::string ToString(std::string_view pattern) const;

    /// Reads the texts that invariant formatting writes, ISO 8601 and the usual date-and-time orders: a date with four
    /// digits of the year, then a time if there is one. A text that names its zone gives the local time.
    static DateTime Parse(std::string_view text);
    static bool TryParse(std::string_view text, DateTime& result);
    static bool TryParseExact(std::string_view text, std::string_view pattern, DateTime& result);

private:
    int64_t m_ticks = 0;
    DateTimeKind m_kind = DateTimeKind::Unspecified;
    bool m_isFirstPass = false; // of an hour that the local clocks show twice, when summer time ends
};

} // namespace base
