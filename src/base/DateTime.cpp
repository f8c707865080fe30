/*
 * Does the calendar arithmetic and the time zone conversion for a count of ticks. Calendar fields
 * are worked out from the ticks on each call, by way of the day count of std::chrono, whose origin
 * is 1970. Offsets come from the C library's local zone: from UTC they are a plain look-up, while
 * a local time needs a search that can have two answers. ToLocalTime records which one is meant,
 * and Add carries that along.
 */
#include "base/DateTime.h"

#include "base/Errors.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <ctime>

namespace base
{

namespace
{

using std::chrono::days;
using std::chrono::sys_days;

constexpr int64_t UnixEpochTicks = 621'355'968'000'000'000;
// 719,162 days lie between the first day of the year 1 and that of 1970.
constexpr int UnixEpochDays = static_cast<int>(UnixEpochTicks / TimeSpan::TicksPerDay);

std::chrono::year_month_day CalendarDay(int64_t ticks)
{
    return sys_days(days(static_cast<int>(ticks / TimeSpan::TicksPerDay) - UnixEpochDays));
}

int64_t TicksOfDay(int year, int month, int day)
{
    const std::chrono::year_month_day date(std::chrono::year(year), std::chrono::month(static_cast<unsigned>(month)),
                                           std::chrono::day(static_cast<unsigned>(day)));
    // date.ok() knows the lengths of the months and the leap years, so 29 February 2023 is refused
    // here.
    if (year < 1 || year > 9999 || month < 1 || month > 12 || day < 1 || !date.ok())
        throw OutOfRangeError("Year, Month, and Day parameters describe an un-representable DateTime.");
    return (sys_days(date).time_since_epoch().count() + UnixEpochDays) * TimeSpan::TicksPerDay;
}

int64_t OffsetAtUtc(int64_t utcTicks)
{
    // Truncated to whole seconds; the zones change on them.
    const auto seconds = static_cast<time_t>((utcTicks - UnixEpochTicks) / TimeSpan::TicksPerSecond);
    std::tm fields{};
    localtime_r(&seconds, &fields);
    return fields.tm_gmtoff * TimeSpan::TicksPerSecond;
}

/// The hour that autumn repeats is standard time unless it is known to be the first pass, and so is the hour that
/// spring leaves out.
int64_t OffsetAtLocal(int64_t localTicks, bool isFirstPass)
{
    // The local ticks are looked up as if they were UTC. That is wrong by less than a day, so the
    // two probes still lie on either side of the moment and of a change close to it.
    const int64_t before = OffsetAtUtc(localTicks - TimeSpan::TicksPerDay);
    const int64_t after = OffsetAtUtc(localTicks + TimeSpan::TicksPerDay);
    if (before == after)
        return before;
    // An offset holds if it is in force at the UTC time it leads to. When +2 gives way to +1 at
    // 01:00 UTC, 02:30 local is 00:30 UTC by the one and 01:30 UTC by the other, and both hold.
    const bool beforeHolds = OffsetAtUtc(localTicks - before) == before;
    const bool afterHolds = OffsetAtUtc(localTicks - after) == after;
    if (beforeHolds != afterHolds)
        return beforeHolds ? before : after;
    // Both hold in a repeated hour and neither in a skipped one. The larger offset belongs to the
    // first pass.
    return isFirstPass && beforeHolds ? std::max(before, after) : std::min(before, after);
}

// Keeps a conversion close to either end of the range from throwing in the constructor, such as
// MinValue in a zone ahead of UTC.
int64_t ClampTicks(int64_t ticks)
{
    return std::clamp(ticks, int64_t{0}, DateTime::MaxTicks);
}

} // namespace

DateTime::DateTime(int64_t ticks, DateTimeKind kind) : m_ticks(ticks), m_kind(kind)
{
    if (ticks < 0 || ticks > MaxTicks)
        throw OutOfRangeError("Ticks must be between DateTime.MinValue.Ticks and DateTime.MaxValue.Ticks.");
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, int millisecond, DateTimeKind kind)
    : m_ticks(TicksOfDay(year, month, day)), m_kind(kind)
{
    const auto isBelow = [](int value, int limit) { return value >= 0 && value < limit; };
    if (!isBelow(hour, 24) || !isBelow(minute, 60) || !isBelow(second, 60) || !isBelow(millisecond, 1000))
        throw OutOfRangeError("Hour, Minute, and Second parameters describe an un-representable DateTime.");
    // The parts are within their limits by now, so even the last day of 9999 stays below MaxTicks.
    m_ticks += TimeSpan(0, hour, minute, second, millisecond).Ticks();
}

DateTime DateTime::MaxValue()
{
    return DateTime(MaxTicks);
}

DateTime DateTime::UnixEpoch()
{
    return DateTime(UnixEpochTicks, DateTimeKind::Utc);
}

DateTime DateTime::FromUnixSeconds(double seconds)
{
    return UnixEpoch().AddSeconds(seconds);
}

DateTime DateTime::UtcNow()
{
    const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    const auto hundredNanoseconds = std::chrono::duration_cast<std::chrono::nanoseconds>(sinceEpoch).count() / 100;
    return DateTime(UnixEpochTicks + hundredNanoseconds, DateTimeKind::Utc);
}

DateTime DateTime::Now()
{
    return UtcNow().ToLocalTime();
}

int DateTime::Year() const
{
    return static_cast<int>(CalendarDay(m_ticks).year());
}

int DateTime::Month() const
{
    return static_cast<int>(static_cast<unsigned>(CalendarDay(m_ticks).month()));
}

int DateTime::Day() const
{
    return static_cast<int>(static_cast<unsigned>(CalendarDay(m_ticks).day()));
}

int DateTime::DayOfYear() const
{
    // Whole days since the first of January, counted from 1.
    return static_cast<int>((m_ticks - TicksOfDay(Year(), 1, 1)) / TimeSpan::TicksPerDay) + 1;
}

int DateTime::DayOfWeek() const
{
    return static_cast<int>((m_ticks / TimeSpan::TicksPerDay + 1) % 7); // the first day was a Monday
}

int DateTime::Hour() const
{
    return TimeOfDay().Hours();
}

int DateTime::Minute() const
{
    return TimeOfDay().Minutes();
}

int DateTime::Second() const
{
    return TimeOfDay().Seconds();
}

DateTime DateTime::Date() const
{
    return DateTime(m_ticks - m_ticks % TimeSpan::TicksPerDay, m_kind);
}

TimeSpan DateTime::TimeOfDay() const
{
    return TimeSpan(m_ticks % TimeSpan::TicksPerDay);
}

DateTime DateTime::WithKind(DateTimeKind kind) const
{
    // Only the label changes. The ticks are not converted, and the mark of the first pass is not
    // taken along.
    return DateTime(m_ticks, kind);
}

TimeSpan DateTime::UtcOffset() const
{
    return TimeSpan(m_kind == DateTimeKind::Utc ? 0 : OffsetAtLocal(m_ticks, m_isFirstPass));
}

DateTime DateTime::ToUniversalTime() const
{
    return DateTime(ClampTicks(m_ticks - UtcOffset().Ticks()), DateTimeKind::Utc);
}

DateTime DateTime::ToLocalTime() const
{
    if (m_kind == DateTimeKind::Local)
        return *this;
    // An unspecified time counts as UTC here, although UtcOffset counts it as local.
    const int64_t offset = OffsetAtUtc(m_ticks);
    DateTime local(ClampTicks(m_ticks + offset), DateTimeKind::Local);
    // Compares the true offset with the one that the bare local time would give. In the example of
    // OffsetAtLocal, 00:30 UTC becomes 02:30 with +2, but 02:30 alone reads as +1, so the flag is
    // set.
    local.m_isFirstPass = offset > OffsetAtLocal(local.m_ticks, false);
    return local;
}

DateTime DateTime::Add(TimeSpan span) const
{
    DateTime sum((TimeSpan(m_ticks) + span).Ticks(), m_kind);
    // Keeps a sum inside the repeated hour in the same pass. Elsewhere OffsetAtLocal gives the
    // same answer with or without the flag.
    sum.m_isFirstPass = m_isFirstPass;
    return sum;
}

DateTime DateTime::AddDays(double days) const
{
    return Add(TimeSpan::FromDays(days));
}

DateTime DateTime::AddHours(double hours) const
{
    return Add(TimeSpan::FromHours(hours));
}

DateTime DateTime::AddMinutes(double minutes) const
{
    return Add(TimeSpan::FromMinutes(minutes));
}

DateTime DateTime::AddSeconds(double seconds) const
{
    return Add(TimeSpan::FromSeconds(seconds));
}

DateTime DateTime::AddMonths(int months) const
{
    // The limit also keeps the year within what std::chrono::year can hold. A year outside 1 to
    // 9999 is refused later, by TicksOfDay.
    constexpr int MostMonths = 120'000;
    if (months < -MostMonths || months > MostMonths)
        throw OutOfRangeError("Months value must be between +/-120000.");
    const std::chrono::year_month_day date = CalendarDay(m_ticks);
    const std::chrono::year_month month = date.year() / date.month() + std::chrono::months(months);
    // The 31st of a shorter month is its last day.
    const std::chrono::day last = (month / std::chrono::last).day();
    // 31 January and one month is 28 or 29 February.
    const std::chrono::day day = std::min(date.day(), last);
    const int64_t ticks =
        TicksOfDay(static_cast<int>(month.year()), static_cast<int>(static_cast<unsigned>(month.month())),
                   static_cast<int>(static_cast<unsigned>(day)));
    return DateTime(ticks + TimeOfDay().Ticks(), m_kind);
}

DateTime DateTime::AddYears(int years) const
{
    // Checked before the multiplication, which then cannot overflow and stays within the limit of
    // AddMonths.
    if (years < -10'000 || years > 10'000)
        throw OutOfRangeError("Years value must be between +/-10000.");
    return AddMonths(years * 12);
}

} // namespace base
