/*
 * Reads moments from text, either in one of the usual orders or along an exact pattern. A Scanner
 * takes pieces off the front, the Read functions store them in Fields, and Fields::ToDateTime
 * finally checks the values together and builds the moment. What was taken before a failure is not
 * put back, so a Read function that fails ends the whole attempt. The caller's result is written
 * only on success.
 */
#include "base/DateTime.h"

#include "base/DateTimeNames.h"
#include "base/Errors.h"
#include "base/Text.h"

#include <algorithm>
#include <optional>

namespace base
{

namespace
{

/// What a text has told of a moment so far.
struct Fields
{
    // The defaults stand for what the text leaves out: "14:30" read with "HH:mm" is that time on
    // the first day of the year 1.
    int year = 1;
    int month = 1;
    int day = 1;
    int hour = 0;
    int minute = 0;
    int second = 0;
    int64_t fraction = 0; // ticks
    bool hasHalf = false; // AM or PM
    bool isAfternoon = false;
    // Empty if the text names no zone, which is not the same as an offset of zero.
    std::optional<TimeSpan> offset; // from UTC

    bool ToDateTime(DateTime& result) const;
};

bool Fields::ToDateTime(DateTime& result) const
{
    int fullHour = hour;
    if (hasHalf)
    {
        if (hour < 1 || hour > 12)
            return false;
        // 12 AM becomes 0, 12 PM stays 12 and 3 PM becomes 15.
        fullHour = hour % 12 + (isAfternoon ? 12 : 0);
    }
    try
    {
        // The constructor throws for a date such as 31 April or for an hour of 24, and the handler
        // below turns that into false.
        const DateTime moment = DateTime(year, month, day, fullHour, minute, second) + TimeSpan(fraction);
        // 12:00 with +02:00 is 10:00 UTC, which is then shown in the device's zone. Without an
        // offset the kind stays unspecified.
        result = offset ? (moment - *offset).WithKind(DateTimeKind::Utc).ToLocalTime() : moment;
        return true;
    }
    catch (const Error&)
    {
        return false;
    }
}

/// Takes pieces off the front of a text; each call tells whether the piece was there.
class Scanner
{
public:
    explicit Scanner(std::string_view text) : m_rest(text) {}

    bool IsAtEnd() const { return m_rest.empty(); }
    // The null character at the end is neither a digit nor a sign, so callers need no check for an
    // empty rest.
    char Next() const { return m_rest.empty() ? '\0' : m_rest[0]; }

    bool Take(char c)
    {
        if (!m_rest.starts_with(c))
            return false;
        m_rest.remove_prefix(1);
        return true;
    }

    bool TakeBlanks()
    {
        const size_t before = m_rest.size();
        while (Take(' '))
            ;
        return m_rest.size() != before;
    }

    void SkipDigits()
    {
        while (IsDigit(Next()))
            m_rest.remove_prefix(1);
    }

    bool TakeWord(std::string_view word)
    {
        if (!EqualsIgnoreCase(m_rest.substr(0, word.size()), word))
            return false;
        m_rest.remove_prefix(word.size());
        return true;
    }

    // Takes as many digits as it finds, up to `most`, and leaves further ones in the text. With
    // too few it changes nothing. Callers ask for seven digits at most, which keeps the int from
    // overflowing.
    bool TakeNumber(int& number, size_t fewest, size_t most, size_t* length = nullptr)
    {
        size_t count = 0;
        int value = 0;
        for (; count < most && count < m_rest.size() && IsDigit(m_rest[count]); ++count)
            value = value * 10 + (m_rest[count] - '0');
        if (count < fewest)
            return false;
        number = value;
        m_rest.remove_prefix(count);
        if (length)
            *length = count;
        return true;
    }

    /// Up to seven digits behind a point, as ticks.
    bool TakeFraction(int64_t& ticks, size_t fewest, size_t most)
    {
        int digits = 0;
        size_t length = 0;
        if (!TakeNumber(digits, fewest, std::min<size_t>(most, 7), &length))
            return false;
        ticks = digits;
        // "25" is scaled up by five more zeros to 2,500,000 ticks, a quarter of a second.
        for (; length < 7; ++length)
            ticks *= 10;
        return true;
    }

    /// The index of the name that comes next, in full or by its first three letters; -1 for none.
    template <size_t Count>
    int TakeName(const std::array<std::string_view, Count>& names)
    {
        // The full name has to be tried first, or "March" would leave "ch" behind.
        for (size_t i = 0; i < Count; ++i)
            if (TakeWord(names[i]) || TakeWord(names[i].substr(0, 3)))
                return static_cast<int>(i);
        return -1;
    }

    /// "Z", "+2", "+02:00".
    bool TakeOffset(std::optional<TimeSpan>& offset)
    {
        if (TakeWord("Z") || TakeWord("GMT"))
        {
            offset = TimeSpan();
            return true;
        }
        const bool isNegative = Next() == '-';
        if (!Take('-') && !Take('+'))
            return false;
        int hours = 0, minutes = 0;
        // Minutes may be missing, but a colon must have two digits behind it.
        if (!TakeNumber(hours, 1, 2) || (Take(':') && !TakeNumber(minutes, 2, 2)) || hours > 14 || minutes > 59)
            return false;
        const TimeSpan span(hours, minutes, 0);
        // The sign covers hours and minutes alike: "-03:30" is 210 minutes behind.
        offset = isNegative ? -span : span;
        return true;
    }

private:
    std::string_view m_rest;
};

/// A date in any of the orders in use: year first, month first, or with the month's name.
bool ReadDate(Scanner& text, Fields& fields)
{
    const auto takeSeparator = [&] {
        const bool hasBlanks = text.TakeBlanks();
        const bool hasMark = text.Take('-') || text.Take('/') || text.Take('.') || text.Take(',');
        // This TakeBlanks has to come first. Behind the || it would be skipped once something was
        // found, and the blank of ", " would stay in the text.
        return text.TakeBlanks() || hasBlanks || hasMark;
    };
    // The weekday is read over and not compared with the date.
    if (text.TakeName(DayNames) >= 0)
        takeSeparator();
    int month = text.TakeName(MonthNames);
    if (month >= 0)
    {
        fields.month = month + 1;
        return takeSeparator() && text.TakeNumber(fields.day, 1, 2) && takeSeparator() &&
               text.TakeNumber(fields.year, 4, 4);
    }
    int first = 0;
    size_t length = 0;
    // Whether this number is a year, a day or a month shows only from its length and from what
    // follows it.
    if (!text.TakeNumber(first, 1, 4, &length) || !takeSeparator())
        return false;
    month = text.TakeName(MonthNames);
    if (month >= 0)
    {
        fields.day = first;
        fields.month = month + 1;
        return takeSeparator() && text.TakeNumber(fields.year, 4, 4);
    }
    // The count of digits decides, not the value: "2024-03-05" starts with a year, while
    // "03/05/2024" falls through to month first and is 5 March.
    if (length == 4)
    {
        fields.year = first;
        return text.TakeNumber(fields.month, 1, 2) && takeSeparator() && text.TakeNumber(fields.day, 1, 2);
    }
    fields.month = first;
    return text.TakeNumber(fields.day, 1, 2) && takeSeparator() && text.TakeNumber(fields.year, 4, 4);
}

bool ReadTime(Scanner& text, Fields& fields)
{
    if (!text.TakeNumber(fields.hour, 1, 2) || !text.Take(':') || !text.TakeNumber(fields.minute, 1, 2))
        return false;
    if (text.Take(':') && !text.TakeNumber(fields.second, 1, 2))
        return false;
    if (text.Take('.') && !text.TakeFraction(fields.fraction, 1, 7))
        return false;
    text.SkipDigits(); // finer than a tick
    text.TakeBlanks();
    fields.isAfternoon = text.TakeWord("PM");
    fields.hasHalf = fields.isAfternoon || text.TakeWord("AM");
    text.TakeBlanks();
    // What is left must be a zone. TryParse checks that nothing follows it.
    return text.IsAtEnd() || text.TakeOffset(fields.offset);
}

/// One run of the same letter of an exact pattern.
bool ReadField(Scanner& text, char letter, size_t count, Fields& fields)
{
    // A single letter takes one digit or two, a longer run insists on two: "H" reads "7", "HH"
    // needs "07".
    const size_t fewest = count == 1 ? 1 : 2;
    switch (letter)
    {
    case 'y':
        return count == 4 && text.TakeNumber(fields.year, 4, 4);
    case 'M':
        if (count <= 2)
            return text.TakeNumber(fields.month, fewest, 2);
        // TakeName's -1 for no match becomes 0, which the next line refuses.
        fields.month = text.TakeName(MonthNames) + 1;
        return fields.month > 0;
    case 'd':
        return count <= 2 ? text.TakeNumber(fields.day, fewest, 2) : text.TakeName(DayNames) >= 0;
    case 'H':
        return text.TakeNumber(fields.hour, fewest, 2);
    case 'h':
        // Makes ToDateTime insist on 1 to 12. Unless a 't' field finds PM, the hour counts as
        // morning.
        fields.hasHalf = true;
        return text.TakeNumber(fields.hour, fewest, 2);
    case 'm':
        return text.TakeNumber(fields.minute, fewest, 2);
    case 's':
        return text.TakeNumber(fields.second, fewest, 2);
    case 'f':
        return text.TakeFraction(fields.fraction, count, count);
    case 'F':
        return text.TakeFraction(fields.fraction, 0, count);
    case 't':
        fields.isAfternoon = text.TakeWord("PM");
        return fields.isAfternoon || text.TakeWord("AM");
    case 'z':
        return text.TakeOffset(fields.offset);
    case 'K':
        // An unspecified moment is written without a zone, so the end of the text will do as well.
        return text.IsAtEnd() || text.TakeOffset(fields.offset);
    default:
        // Separators and letters without a meaning must stand in the text as often as in the
        // pattern.
        for (size_t i = 0; i < count; ++i)
            if (!text.Take(letter))
                return false;
        return true;
    }
}

} // namespace

DateTime DateTime::Parse(std::string_view text)
{
    DateTime result;
    if (!TryParse(text, result))
        throw FormatError("String was not recognized as a valid DateTime.");
    return result;
}

bool DateTime::TryParse(std::string_view text, DateTime& result)
{
    Scanner scanner(Trim(text));
    Fields fields;
    if (!ReadDate(scanner, fields))
        return false;
    // A date alone is midnight.
    if (!scanner.IsAtEnd())
    {
        if (!scanner.TakeBlanks() && !scanner.Take('T'))
            return false;
        if (!ReadTime(scanner, fields) || !scanner.IsAtEnd())
            return false;
    }
    return fields.ToDateTime(result);
}

bool DateTime::TryParseExact(std::string_view text, std::string_view pattern, DateTime& result)
{
    if (pattern.size() == 1)
        pattern = StandardDatePattern(pattern[0]);
    // Catches an empty pattern as well as a letter that has no standard one.
    if (pattern.empty())
        return false;
    Scanner scanner(text);
    Fields fields;
    while (!pattern.empty())
    {
        const char letter = pattern[0];
        if (letter == '\'')
        {
            const size_t end = std::min(pattern.find('\'', 1), pattern.size() - 1);
            // For 'T' the closing quote is at index 2, so one letter is compared and three
            // characters leave the pattern.
            if (!scanner.TakeWord(pattern.substr(1, end - 1)))
                return false;
            pattern.remove_prefix(end + 1);
            continue;
        }
        // The search finds no end for the last run and gives npos, which the minimum turns into
        // the pattern's length.
        const size_t count = std::min(pattern.find_first_not_of(letter), pattern.size());
        if (!ReadField(scanner, letter, count, fields))
            return false;
        pattern.remove_prefix(count);
    }
    return scanner.IsAtEnd() && fields.ToDateTime(result);
}

} // namespace base
