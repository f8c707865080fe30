/*
 * Turns typed values into text and fills composite format strings. FormatList copies plain
 * characters and gives each single opening brace to ItemReader, which consumes the item from the
 * same view; AppendItem then finds the argument and pads what AppendValue wrote. AppendValue picks
 * a writer by the variant's stored type, and the number writers use StandardFormat to tell a
 * letter format from a pattern. Everything is appended to one growing string, so a step that
 * reworks its own output first notes where that began. Malformed formats surface as FormatError,
 * which TryFormatList turns into false.
 */
#include "base/Format.h"

#include "base/Errors.h"
#include "base/NumberText.h"
#include "base/Text.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <type_traits>

namespace base
{

namespace
{

[[noreturn]] void RaiseFormatError()
{
    throw FormatError("Input string was not in a correct format.");
}

/// "D2" is the letter D with 2 digits. A format that is no letter with up to two digits is a pattern of places.
struct StandardFormat
{
    char letter = 'G';
    int digits = -1; // none given

    bool IsGeneral() const { return letter == 'G' || letter == 'g'; }

    // False means "treat the format as a pattern", not an error. An empty format succeeds with the
    // defaults, so it acts as G. After a false return the result may be half filled and must not
    // be used.
    static bool Read(std::string_view format, StandardFormat& result)
    {
        const auto isLetter = [](char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); };
        if (format.empty())
            return true;
        if (!isLetter(format[0]) || format.size() > 3)
            return false;
        result.letter = format[0];
        if (format.size() == 1)
            return true;
        // The end check rejects "D2x", and the sign check rejects "D-1", since from_chars accepts
        // a minus. Both then count as patterns.
        const auto read = std::from_chars(format.data() + 1, format.data() + format.size(), result.digits);
        return read.ptr == format.data() + format.size() && result.digits >= 0;
    }
};

// The precision matters to the general format alone, and only if the format gives no digits or 0;
// F and N fall back to 2 decimals instead.
void AppendFloating(std::string& text, const NumberDigits& digits, StandardFormat standard, int precision)
{
    if (standard.IsGeneral())
    {
        NumberDigits rounded = digits;
        if (standard.digits > 0)
            rounded.RoundToCount(standard.digits);
        return AppendGeneral(text, rounded, standard.digits > 0 ? standard.digits : precision);
    }
    const int decimals = standard.digits < 0 ? 2 : standard.digits;
    if (standard.letter == 'F' || standard.letter == 'f')
        return AppendFixed(text, digits, decimals, false);
    if (standard.letter == 'N' || standard.letter == 'n')
        return AppendFixed(text, digits, decimals, true);
    // A letter that reaches this point is an error rather than a pattern, so "X" on a double or
    // "Q2" on an integer raises.
    RaiseFormatError();
}

template <std::integral T>
void AppendInteger(std::string& text, T value, std::string_view format)
{
    // Room for the longest results: 20 characters in decimal for 64 bits, sign included, and 16 in
    // hexadecimal.
    std::array<char, 24> characters;
    // Pads with zeros up to the wanted digit count. A count of -1, for none given, is never above
    // the length and so adds nothing.
    const auto append = [&](auto number, int base, int digits) {
        const auto end = std::to_chars(characters.begin(), characters.end(), number, base).ptr;
        const auto length = static_cast<int>(end - characters.begin());
        if (digits > length)
            text.append(static_cast<size_t>(digits - length), '0');
        text.append(characters.begin(), end);
    };
    if (format.empty())
        return append(value, 10, 0);

    using Unsigned = std::make_unsigned_t<T>;
    const bool isNegative = value < 0;
    // Negating in the unsigned type keeps the lowest value defined: -2147483648 becomes
    // 2147483648, which the signed type cannot hold.
    const auto magnitude =
        isNegative ? static_cast<Unsigned>(0 - static_cast<Unsigned>(value)) : static_cast<Unsigned>(value);
    StandardFormat standard;
    if (!StandardFormat::Read(format, standard))
        return AppendByPattern(text, NumberDigits::FromInteger(magnitude, isNegative), format);
    switch (standard.letter)
    {
    case 'D':
    case 'd':
        // The sign goes in before the padding and does not count as a digit: -5 with "D3" gives
        // "-005".
        if (isNegative)
            text += '-';
        return append(magnitude, 10, standard.digits);
    case 'X':
    case 'x':
    {
        // Hexadecimal shows the two's complement bits, so a 32-bit -1 gives "FFFFFFFF". The start
        // keeps the upper-casing below away from text written earlier.
        const size_t start = text.size();
        append(static_cast<Unsigned>(value), 16, standard.digits);
        for (size_t i = start; standard.letter == 'X' && i < text.size(); ++i)
            text[i] = text[i] >= 'a' ? static_cast<char>(text[i] - 'a' + 'A') : text[i];
        return;
    }
    default:
        return AppendFloating(text, NumberDigits::FromInteger(magnitude, isNegative), standard, 20);
    }
}

template <std::floating_point T>
void AppendFloat(std::string& text, T value, std::string_view format)
{
    // NaN and the infinities have no digits to lay out, so they are written before the format is
    // looked at, and even an invalid one passes.
    if (std::isnan(value))
    {
        text += "NaN";
        return;
    }
    if (std::isinf(value))
    {
        text += value < 0 ? "-Infinity" : "Infinity";
        return;
    }
    StandardFormat standard;
    if (!StandardFormat::Read(format, standard))
        return AppendByPattern(text, NumberDigits::Significant(value), format);
    if (!standard.IsGeneral())
        return AppendFloating(text, NumberDigits::Significant(value), standard, 0);
    constexpr int MostWholeDigits = std::is_same_v<T, float> ? 7 : 15; // an exponent is written from there on
    const NumberDigits shortest = NumberDigits::Shortest(value);
    // Shortest digits may outnumber the usual limit; a double that needs 17 raises the precision
    // from 15 to 17, so none are lost.
    AppendFloating(text, shortest, standard, std::max(shortest.Count(), MostWholeDigits));
}

void AppendDecimal(std::string& text, const Decimal& value, std::string_view format)
{
    StandardFormat standard;
    // "G0" counts as plain G here. The 29 below is the most digits a 96-bit whole number can have.
    if (!StandardFormat::Read(format, standard))
        AppendByPattern(text, NumberDigits::FromDecimal(value), format);
    else if (standard.IsGeneral() && standard.digits <= 0)
        text += value.ToString(); // the zeros of its scale belong to a decimal
    else
        AppendFloating(text, NumberDigits::FromDecimal(value), standard, 29);
}

// Only the bare letters are accepted, so "D3" raises. X keeps the low 32 bits and always writes
// eight digits: 10 gives "0000000A".
void AppendEnum(std::string& text, const FormatArgument::EnumValue& value, std::string_view format)
{
    if (format.empty() || format == "G" || format == "g")
        value.name.empty() ? AppendInteger(text, value.number, {}) : void(text += value.name);
    else if (format == "D" || format == "d")
        AppendInteger(text, value.number, {});
    else if (format == "X" || format == "x")
        AppendInteger(text, static_cast<uint32_t>(value.number), "X8");
    else
        throw FormatError("Format String can be only \"G\", \"g\", \"X\", \"x\", \"D\" or \"d\".");
}

void AppendValue(std::string& text, const FormatArgument& argument, std::string_view format)
{
    const auto append = [&](const auto& value) {
        using T = std::decay_t<decltype(value)>;
        // bool and char16_t are integral types too, so they must be tested before the integral
        // branch or they would print as numbers. An empty argument matches no branch and writes
        // nothing.
        if constexpr (std::is_same_v<T, bool>)
            text += value ? "True" : "False";
        else if constexpr (std::is_same_v<T, char16_t>)
            AppendUtf8(text, value);
        else if constexpr (std::is_integral_v<T>)
            AppendInteger(text, value, format);
        else if constexpr (std::is_floating_point_v<T>)
            AppendFloat(text, value, format);
        else if constexpr (std::is_same_v<T, Decimal>)
            AppendDecimal(text, value, format);
        else if constexpr (std::is_same_v<T, DateTime>)
            text += value.ToString(format);
        else if constexpr (std::is_same_v<T, TimeSpan>)
            text += value.ToString();
        else if constexpr (std::is_same_v<T, FormatArgument::EnumValue>)
            AppendEnum(text, value, format);
        else if constexpr (!std::is_same_v<T, std::monostate>)
            text += value;
    };
    std::visit(append, argument.Value());
}

/// "{2, -8:0.0}" without its braces: the third argument, at least eight wide and aligned left, by the pattern "0.0".
struct FormatItem
{
    size_t index = 0;
    int width = 0; // negative aligns left
    std::string_view format;
};

/// Takes the characters of an item, up to and with its closing brace, off the front of what is left to read.
class ItemReader
{
public:
    // Holds a reference to the caller's view, so whatever is read here is already gone when
    // FormatList continues its loop.
    explicit ItemReader(std::string_view& rest) : m_rest(rest) {}

    FormatItem Read()
    {
        FormatItem item;
        item.index = static_cast<size_t>(ReadNumber());
        if (Take(','))
        {
            SkipBlanks();
            const bool isLeft = Take('-');
            item.width = isLeft ? -ReadNumber() : ReadNumber();
        }
        if (Take(':'))
        {
            // The format runs to the next brace of either kind, so it cannot contain one. If that
            // is an opening brace, or the text ends, the closing check below raises.
            item.format = m_rest.substr(0, m_rest.find_first_of("{}"));
            m_rest.remove_prefix(item.format.size());
        }
        if (!Take('}'))
            RaiseFormatError();
        return item;
    }

private:
    bool Take(char c)
    {
        if (!m_rest.starts_with(c))
            return false;
        m_rest.remove_prefix(1);
        return true;
    }

    void SkipBlanks()
    {
        while (Take(' '))
            ;
    }

    // Blanks are skipped after a number but not before it: "{0 }" is valid, "{ 0}" is not.
    // from_chars takes a minus itself, hence the test for negatives, which stops "{-1}" and
    // "{0,--5}".
    int ReadNumber()
    {
        constexpr int Limit = 1'000'000;
        int number = 0;
        const auto read = std::from_chars(m_rest.data(), m_rest.data() + m_rest.size(), number);
        if (read.ec != std::errc() || number < 0 || number >= Limit)
            RaiseFormatError();
        m_rest.remove_prefix(static_cast<size_t>(read.ptr - m_rest.data()));
        SkipBlanks();
        return number;
    }

    std::string_view& m_rest;
};

void AppendItem(std::string& text, const FormatItem& item, std::span<const FormatArgument> arguments)
{
    if (item.index >= arguments.size())
        throw FormatError("Index (zero based) must be greater than or equal to zero and less than the size of the "
                          "argument list.");
    const size_t start = text.size();
    AppendValue(text, arguments[item.index], item.format);
    if (item.width == 0)
        return;
    // Width is measured in UTF-16 units, not bytes, so a two-byte "é" counts as one. With
    // "{0,5:D2}" and 7, "07" has length 2 and three spaces go in at the start; a width of -5 puts
    // them at the end. Longer text is never cut.
    const size_t length = Utf16Length(std::string_view(text).substr(start));
    const auto width = static_cast<size_t>(std::abs(item.width));
    if (length < width)
        text.insert(item.width < 0 ? text.size() : start, width - length, ' ');
}

} // namespace

std::string FormatList(std::string_view format, std::span<const FormatArgument> arguments)
{
    std::string text;
    text.reserve(format.size() + 8 * arguments.size());
    while (!format.empty())
    {
        // Without a further brace the search gives npos, which the minimum turns into the whole
        // remainder.
        const size_t plain = std::min(format.find_first_of("{}"), format.size());
        text += format.substr(0, plain);
        format.remove_prefix(plain);
        if (format.empty())
            break;
        const char brace = format[0];
        format.remove_prefix(1);
        // Doubling is tested before an item is read, so "{{0}" writes "{0" and then raises at the
        // lone closing brace.
        if (format.starts_with(brace))
        {
            text += brace;
            format.remove_prefix(1);
        }
        else if (brace == '{')
            AppendItem(text, ItemReader(format).Read(), arguments);
        else
            RaiseFormatError();
    }
    return text;
}

// Only format errors become false; other exceptions, such as failed allocation, still reach the
// caller.
bool TryFormatList(std::string& result, std::string_view format, std::span<const FormatArgument> arguments)
{
    try
    {
        result = FormatList(format, arguments);
        return true;
    }
    catch (const FormatError&)
    {
        return false;
    }
}

// The format goes straight to the value's writer with no item parsing, so braces have no special
// role here. An unsuitable format still raises FormatError.
std::string ToText(const FormatArgument& value, std::string_view format)
{
    std::string text;
    AppendValue(text, value, format);
    return text;
}

} // namespace base
