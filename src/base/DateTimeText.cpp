/*
 * Writes moments as text along a pattern. ToString replaces a single letter by its standard
 * pattern, and ByPattern then walks through it, copying quoted and escaped text and passing each
 * run of one letter to AppendField. The helpers append to one shared string, which lets
 * AppendFraction take back a point written before it.
 */
#include "base/DateTime.h"

#include "base/DateTimeNames.h"
#include "base/Errors.h"

#include <algorithm>
#include <array>
#include <cstdlib>

namespace base
{

namespace
{

void AppendNumber(std::string& text, int64_t number, size_t digits)
{
    const std::string plain = std::to_string(number);
    // `digits` is the least width, not the greatest: 7 in two digits is "07", but 2024 stays
    // whole. The minimum keeps the unsigned difference from wrapping.
    text.append(digits - std::min(digits, plain.size()), '0');
    text += plain;
}

/// The first digits of the second's fraction. 'F' leaves out trailing zeros, and the point if nothing follows it.
void AppendFraction(std::string& text, int64_t ticks, char letter, size_t digits)
{
    std::string fraction;
    AppendNumber(fraction, ticks % TimeSpan::TicksPerSecond, 7);
    // Cuts off and does not round. A quarter of a second is "2500000", so "fff" writes "250" and
    // "FFF" writes "25". More than seven digits must not get here; AppendField sees to that.
    fraction.resize(digits);
    if (letter == 'F')
    {
        // With nothing but zeros the search gives npos, and the new size is 0.
        fraction.resize(fraction.find_last_not_of('0') + 1);
        if (fraction.empty() && text.ends_with('.'))
            text.pop_back();
    }
    text += fraction;
}

/// "+2", "+02" or "+02:00".
void AppendOffset(std::string& text, TimeSpan offset, size_t letters)
{
    text += offset < TimeSpan() ? '-' : '+';
    // The sign is already written, and in a negative span the hours and the minutes are both
    // negative, hence the absolute values.
    AppendNumber(text, std::abs(offset.Hours()), std::min<size_t>(letters, 2));
    if (letters < 3)
        return;
    text += ':';
    AppendNumber(text, std::abs(offset.Minutes()), 2);
}

void AppendZone(std::string& text, const DateTime& moment)
{
    if (moment.Kind() == DateTimeKind::Utc)
        text += 'Z';
    else if (moment.Kind() == DateTimeKind::Local)
        AppendOffset(text, moment.UtcOffset(), 3);
}

/// One run of the same letter ("yyyy").
void AppendField(std::string& text, const DateTime& moment, char letter, size_t count)
{
    const int hour = moment.Hour();
    switch (letter)
    {
    case 'y':
        return AppendNumber(text, count <= 2 ? moment.Year() % 100 : moment.Year(), count);
    case 'M':
        if (count <= 2)
            return AppendNumber(text, moment.Month(), count);
        // Three letters give the short name, four or more the full one.
        text += MonthNames[moment.Month() - 1].substr(0, count == 3 ? 3 : std::string_view::npos);
        return;
    case 'd':
        if (count <= 2)
            return AppendNumber(text, moment.Day(), count);
        text += DayNames[moment.DayOfWeek()].substr(0, count == 3 ? 3 : std::string_view::npos);
        return;
    case 'H':
        return AppendNumber(text, hour, std::min<size_t>(count, 2));
    case 'h':
        // Midnight and noon are both 12, and 15 is 3.
        return AppendNumber(text, hour % 12 == 0 ? 12 : hour % 12, std::min<size_t>(count, 2));
    case 'm':
        return AppendNumber(text, moment.Minute(), std::min<size_t>(count, 2));
    case 's':
        return AppendNumber(text, moment.Second(), std::min<size_t>(count, 2));
    case 'f':
    case 'F':
        if (count > 7)
            throw FormatError("Input string was not in a correct format.");
        return AppendFraction(text, moment.Ticks(), letter, count);
    case 't':
        // A single 't' writes just "A" or "P".
        text += std::string_view(hour < 12 ? "AM" : "PM").substr(0, count);
        return;
    case 'z':
        return AppendOffset(text, moment.UtcOffset(), count);
    case 'K':
        return AppendZone(text, moment);
    default:
        // Separators such as '-' and ':' arrive here too and are copied.
        text.append(count, letter);
    }
}

std::string ByPattern(const DateTime& moment, std::string_view pattern)
{
    std::string text;
    while (!pattern.empty())
    {
        const char letter = pattern[0];
        if (letter == '\'' || letter == '"')
        {
            const size_t end = pattern.find(letter, 1);
            if (end == std::string_view::npos)
                throw FormatError("Cannot find a matching quote character for the character '" +
                                  std::string(1, letter) + "'.");
            text += pattern.substr(1, end - 1);
            pattern.remove_prefix(end + 1);
        }
        else if (letter == '\\' && pattern.size() > 1)
        {
            // The escaped character loses its meaning as a field. A backslash at the very end has
            // nothing to escape and is written by the branch below.
            text += pattern[1];
            pattern.remove_prefix(2);
        }
        else
        {
            const size_t count = std::min(pattern.find_first_not_of(letter), pattern.size());
            AppendField(text, moment, letter, count);
            pattern.remove_prefix(count);
        }
    }
    return text;
}

} // namespace

std::string DateTime::ToString() const
{
    return ToString("G");
}

std::string DateTime::ToString(std::string_view pattern) const
{
    if (pattern.empty())
        pattern = "G";
    // The percent sign makes a custom pattern of a single letter: "%d" writes only the day, while
    // "d" stands for a whole date.
    if (pattern.size() > 1)
        return ByPattern(*this, pattern[0] == '%' ? pattern.substr(1) : pattern);
    const std::string_view custom = StandardDatePattern(pattern[0]);
    if (custom.empty())
        throw FormatError("Input string was not in a correct format.");
    return ByPattern(*this, custom);
}

} // namespace base
