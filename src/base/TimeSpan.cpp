/*
 * Builds spans of time from calendar parts or from fractional units, does arithmetic on them and
 * writes them as text. Everything ends up in one signed count of ticks. The From functions share
 * one helper that rounds to whole milliseconds, while the constructors and operators work on
 * integers throughout. A result that does not fit is thrown as an error and never wraps round.
 */
#include "base/DateTime.h"

#include "base/Errors.h"

#include <cmath>
#include <cstdio>

namespace base
{

namespace
{

TimeSpan FromUnits(double value, int64_t millisecondsPerUnit)
{
    // NaN fails both comparisons of the range check below, so without this test it would reach the
    // cast, which is undefined for it.
    if (std::isnan(value))
        throw ArgumentError("TimeSpan does not accept floating point Not-a-Number values.");
    const double milliseconds = value * static_cast<double>(millisecondsPerUnit) + (value >= 0 ? 0.5 : -0.5);
    constexpr double Most = static_cast<double>(INT64_MAX / TimeSpan::TicksPerMillisecond);
    if (milliseconds > Most || milliseconds < -Most)
        throw OverflowError("TimeSpan overflowed because the duration is too long.");
    return TimeSpan(static_cast<int64_t>(milliseconds) * TimeSpan::TicksPerMillisecond);
}

} // namespace

TimeSpan::TimeSpan(int hours, int minutes, int seconds) : TimeSpan(0, hours, minutes, seconds) {}

TimeSpan::TimeSpan(int days, int hours, int minutes, int seconds, int milliseconds)
{
    // The 64-bit factors keep the sum itself from overflowing: even the largest int of days is
    // only about 1.9e17 ms. Parts may exceed their usual range, so 90 minutes become 1:30:00.
    const int64_t total =
        (days * int64_t{86400} + hours * int64_t{3600} + minutes * int64_t{60} + seconds) * 1000 + milliseconds;
    if (__builtin_mul_overflow(total, TicksPerMillisecond, &m_ticks))
        throw OutOfRangeError("TimeSpan overflowed because the duration is too long.");
}

TimeSpan TimeSpan::FromDays(double days)
{
    return FromUnits(days, 86'400'000);
}

TimeSpan TimeSpan::FromHours(double hours)
{
    return FromUnits(hours, 3'600'000);
}

TimeSpan TimeSpan::FromMinutes(double minutes)
{
    return FromUnits(minutes, 60'000);
}

TimeSpan TimeSpan::FromSeconds(double seconds)
{
    return FromUnits(seconds, 1000);
}

TimeSpan TimeSpan::operator+(TimeSpan other) const
{
    int64_t sum = 0;
    if (__builtin_add_overflow(m_ticks, other.m_ticks, &sum))
        throw OverflowError("TimeSpan overflowed because the duration is too long.");
    return TimeSpan(sum);
}

TimeSpan TimeSpan::operator-(TimeSpan other) const
{
    int64_t difference = 0;
    if (__builtin_sub_overflow(m_ticks, other.m_ticks, &difference))
        throw OverflowError("TimeSpan overflowed because the duration is too long.");
    return TimeSpan(difference);
}

TimeSpan TimeSpan::operator-() const
{
    // Goes through the checked subtraction because the most negative count has no positive
    // counterpart; it throws there.
    return TimeSpan(0) - *this;
}

std::string TimeSpan::ToString() const
{
    // The remainders are negative for a negative span; only their sizes are written.
    const auto days = std::abs(m_ticks / TicksPerDay);
    const auto fraction = static_cast<int>(std::abs(m_ticks % TicksPerSecond));
    char text[48];
    // The sign is written once, up front, and days and fraction only when they are not zero: -90
    // seconds gives "-00:01:30".
    int length = std::snprintf(text, sizeof(text), "%s", m_ticks < 0 ? "-" : "");
    if (days != 0)
        length += std::snprintf(text + length, sizeof(text) - length, "%lld.", static_cast<long long>(days));
    length += std::snprintf(text + length, sizeof(text) - length, "%02d:%02d:%02d", std::abs(Hours()),
                            std::abs(Minutes()), std::abs(Seconds()));
    if (fraction != 0)
        length += std::snprintf(text + length, sizeof(text) - length, ".%07d", fraction);
    return {text, static_cast<size_t>(length)};
}

} // namespace base
