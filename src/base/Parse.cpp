/*
 * Trims a text, hands it to the Read for its kind of type and turns the outcome into an exception
 * or a false. All number reading ends in ReadWhole, which insists that the whole text is used up.
 * What std::from_chars does not know, such as plus signs and groups, is removed before that, and
 * what it takes too generously is refused.
 */
#include "base/Parse.h"

#include "base/Errors.h"
#include "base/Text.h"

#include <algorithm>
#include <charconv>
#include <concepts>
#include <string>
#include <system_error>

namespace base
{

namespace
{

/// std::from_chars knows no plus sign.
bool DropPlus(std::string_view& text)
{
    if (!text.starts_with('+'))
        return true;
    text.remove_prefix(1);
    // A second sign makes the text broken. Without this check "+-5" would be read as -5.
    return !text.starts_with('-') && !text.starts_with('+');
}

std::errc ReadWhole(std::string_view text, auto& result)
{
    const auto read = std::from_chars(text.data(), text.data() + text.size(), result);
    // The end is checked before the error code, so for an unsigned char "300" is out of range but
    // "300x" is a broken text.
    return read.ptr == text.data() + text.size() ? read.ec : std::errc::invalid_argument;
}

std::errc Read(std::string_view text, bool& result)
{
    result = EqualsIgnoreCase(text, "true");
    return result || EqualsIgnoreCase(text, "false") ? std::errc() : std::errc::invalid_argument;
}

template <std::integral T>
std::errc Read(std::string_view text, T& result)
{
    if (!DropPlus(text))
        return std::errc::invalid_argument;
    if constexpr (std::unsigned_integral<T>)
    {
        // A number below zero is one that does not fit, not a broken text.
        int64_t negative = 0;
        // std::from_chars refuses a minus sign for unsigned types, so the text is read as a signed
        // number to see what it is: "-5" does not fit, "-0" is 0 and "-x" is broken.
        if (text.starts_with('-'))
        {
            const std::errc outcome = ReadWhole(text, negative);
            result = 0;
            return outcome == std::errc() && negative < 0 ? std::errc::result_out_of_range : outcome;
        }
    }
    return ReadWhole(text, result);
}

template <std::floating_point T>
std::errc Read(std::string_view text, T& result)
{
    if (!DropPlus(text))
        return std::errc::invalid_argument;
    const std::string_view unsignedText = text.substr(text.starts_with('-') ? 1 : 0);
    // std::from_chars would also take "inf" and "nan" in any letter case. Only the exact spellings
    // "NaN", "Infinity" and "-Infinity" get past this check.
    const bool isNumber = !unsignedText.empty() && (IsDigit(unsignedText[0]) || unsignedText[0] == '.');
    if (!isNumber && text != "NaN" && unsignedText != "Infinity")
        return std::errc::invalid_argument;
    const size_t wholeEnd = std::min(text.find_first_of(".eE"), text.size());
    // Commas count only before the point or exponent. In "1.5,0" the comma stays, so ReadWhole
    // stops at it and fails.
    if (text.substr(0, wholeEnd).find(',') == std::string_view::npos)
        return ReadWhole(text, result);
    std::string withoutGroups(text.substr(0, wholeEnd));
    // Groups are not counted: "1,234.5" becomes "1234.5", and "1,2" becomes "12".
    std::erase(withoutGroups, ',');
    withoutGroups += text.substr(wholeEnd);
    return ReadWhole(withoutGroups, result);
}

} // namespace

template <typename T>
T Parse(std::string_view text)
{
    T result{};
    const std::errc outcome = Read(Trim(text), result);
    if (outcome == std::errc::result_out_of_range)
        throw OverflowError("Value was either too large or too small.");
    if (outcome != std::errc())
        throw FormatError("Input string was not in a correct format.");
    return result;
}

template <typename T>
bool TryParse(std::string_view text, T& result)
{
    // Read may write to its result even when it fails, as the one for bool does, so the caller's
    // variable is set only after success.
    T read{};
    if (Read(Trim(text), read) != std::errc())
        return false;
    result = read;
    return true;
}

// The templates are defined here and not in the header, so a type can be used elsewhere only if it
// is listed below.
#define PARSE_TO(T)                                                                                                    \
    template T Parse<T>(std::string_view);                                                                             \
    template bool TryParse<T>(std::string_view, T&);
PARSE_TO(bool)
PARSE_TO(signed char)
PARSE_TO(unsigned char)
PARSE_TO(short)
PARSE_TO(unsigned short)
PARSE_TO(int)
PARSE_TO(unsigned)
PARSE_TO(long)
PARSE_TO(unsigned long)
PARSE_TO(long long)
PARSE_TO(unsigned long long)
PARSE_TO(float)
PARSE_TO(double)
#undef PARSE_TO

} // namespace base
