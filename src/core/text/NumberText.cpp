/*
 * Turns numbers into text at the end of a builder and reads text back into the nearest double. For
 * floating-point values FindShortestDigits supplies the digits, which are then laid out plainly or
 * with an exponent; where it leaves the digits open, std::to_chars writes 17 of them. Reading
 * collects the digits and the exponent in a NumberParts, tries a single exact operation on them
 * and otherwise passes the number's own text to std::from_chars.
 */
#include "core/text/NumberText.h"

#include "base/Text.h"
#include "core/text/ShortestDigits.h"
#include "core/text/UTF8StringBuilder.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

namespace Brenzo::Core::Internal::DoubleConversion
{

namespace
{

constexpr int32_t LongestNumber = 32; // -1.7976931348623157E+308 and all integers are shorter

// Numbers from 0.0001 up to below 10^15 are written without an exponent.
constexpr int32_t FirstPlainExponent = -4;
constexpr int32_t EndOfPlainExponents = 15;

char* WriteText(char* out, std::string_view text)
{
    return std::copy(text.begin(), text.end(), out);
}

char* WritePlain(char* out, const DecimalDigits& number)
{
    const char* const digits = number.digits.data();
    if (number.exponent < 0)
    {
        // Digits 12 with exponent -3 need two zeros after the point: 0.0012.
        out = WriteText(out, "0.");
        out = std::fill_n(out, -number.exponent - 1, '0');
        return std::copy_n(digits, number.count, out);
    }
    const int32_t wholeDigits = number.exponent + 1;
    // Digits 15 with exponent 3 have four whole places, two of them filled with zeros: 1500.
    if (number.count <= wholeDigits)
        return std::fill_n(std::copy_n(digits, number.count, out), wholeDigits - number.count, '0');
    out = std::copy_n(digits, wholeDigits, out);
    *out++ = '.';
    return std::copy(digits + wholeDigits, digits + number.count, out);
}

char* WriteWithExponent(char* out, const DecimalDigits& number)
{
    *out++ = number.digits[0];
    if (number.count > 1)
    {
        *out++ = '.';
        out = std::copy_n(number.digits.data() + 1, number.count - 1, out);
    }
    *out++ = 'E';
    *out++ = number.exponent < 0 ? '-' : '+';
    // std::to_chars writes no plus sign and no leading zeros, hence the sign by hand and 1E-5. An
    // exponent has at most three digits.
    return std::to_chars(out, out + 4, std::abs(number.exponent)).ptr;
}

/// For the few values whose shortest digits stay open: 17 digits, with an exponent of at least two digits from 10^17
/// on.
char* WriteWithAllDigits(char* out, double value)
{
    // 17 digits are enough to tell any two doubles apart, and a float widens to double without
    // loss. The sign is already written.
    char* const end = std::to_chars(out, out + LongestNumber, value, std::chars_format::general, 17).ptr;
    std::replace(out, end, 'e', 'E');
    return end;
}

template <typename Float>
char* WriteFloat(char* out, Float value)
{
    if (std::isnan(value))
        return WriteText(out, "NaN");
    // Negative zero also equals 0 and so loses its sign here. Zero must not get further, because
    // FindShortestDigits takes positive values only.
    if (value == 0)
        return WriteText(out, "0");
    if (value < 0)
        *out++ = '-';
    value = std::abs(value);
    if (std::isinf(value))
        return WriteText(out, "Infinity");

    DecimalDigits number;
    if (!FindShortestDigits(value, number))
        return WriteWithAllDigits(out, value);
    // 0.0001 has exponent -4 and stays plain, 0.00001 becomes 1E-5; 999999999999999 has exponent
    // 14 and stays plain, 10^15 becomes 1E+15.
    const bool plain = number.exponent >= FirstPlainExponent && number.exponent < EndOfPlainExponents;
    return plain ? WritePlain(out, number) : WriteWithExponent(out, number);
}

template <typename Write>
int32_t AddWritten(UTF8StringBuilder& builder, Write write)
{
    if (!builder.autoResizeBuffer) // there may be room for this number, if not for the longest
    {
        // Written aside first, so that the builder is asked only for the number's real length.
        char text[LongestNumber];
        const auto length = static_cast<int32_t>(write(text) - text);
        builder.AddString({text, static_cast<size_t>(length)});
        return length;
    }
    builder.MakeRoom(LongestNumber);
    // Taken after MakeRoom, in case that moves the buffer.
    char* const start = reinterpret_cast<char*>(builder.buffer.data()) + builder.offset;
    const auto length = static_cast<int32_t>(write(start) - start);
    builder.offset += length;
    return length;
}

/// A number text taken apart: significand × 10^exponent, where digits past the nineteenth are left out.
struct NumberParts
{
    uint64_t significand = 0;
    int32_t digits = 0; // without leading zeros
    int64_t exponent = 0;
};

constexpr int32_t MostDigits = 19; // any so many fit into 64 bits

bool IsDigit(const char* at, const char* end)
{
    return at != end && base::IsDigit(*at);
}

const char* ReadDigits(const char* at, const char* end, NumberParts& parts, bool afterPoint)
{
    for (; IsDigit(at, end); ++at)
    {
        // Leading zeros do not count as digits: 0.0012 has two.
        if (*at != '0' || parts.digits > 0)
            ++parts.digits;
        const bool kept = parts.digits <= MostDigits;
        if (kept)
            parts.significand = 10 * parts.significand + static_cast<uint64_t>(*at - '0');
        // A digit left out before the point raises the exponent by one, a kept one after the point
        // lowers it, and one left out after the point does neither. So 12.5 becomes 125 × 10^-1.
        parts.exponent += int32_t(!kept) - int32_t(afterPoint);
    }
    return at;
}

/// An exponent without digits belongs to what follows the number.
const char* ReadExponent(const char* const start, const char* end, NumberParts& parts)
{
    constexpr int64_t Enough = 1'000'000'000;

    const char* at = start;
    if (at == end || (*at != 'e' && *at != 'E'))
        return start;
    ++at;
    const bool negative = at != end && *at == '-';
    if (at != end && (*at == '-' || *at == '+'))
        ++at;
    // In "12e+" the number ends after 12, and the "e+" is left to the caller.
    if (!IsDigit(at, end))
        return start;
    int64_t exponent = 0;
    // The cap keeps a long row of exponent digits from overflowing, and is itself far outside the
    // range of a double.
    for (; IsDigit(at, end); ++at)
        exponent = std::min(10 * exponent + (*at - '0'), Enough);
    parts.exponent += negative ? -exponent : exponent;
    return at;
}

/// Whole numbers below 2^53 and powers of ten up to 10^22 are exact, and so one operation on them rounds once.
bool TryExactly(const NumberParts& parts, double& result)
{
    static constexpr double Powers[] = {1e0,  1e1,  1e2,  1e3,  1e4,  1e5,  1e6,  1e7,  1e8,  1e9,  1e10, 1e11,
                                        1e12, 1e13, 1e14, 1e15, 1e16, 1e17, 1e18, 1e19, 1e20, 1e21, 1e22};
    if (parts.significand >> 53 != 0 || parts.digits > MostDigits || std::abs(parts.exponent) > 22)
        return false;
    const auto whole = static_cast<double>(parts.significand);
    // 12.5e3 arrives as 125 × 10^2 and gives 125 * 100; 0.1 gives 1 / 10. Negative powers divide,
    // because 0.1 itself has no exact double.
    result = parts.exponent < 0 ? whole / Powers[-parts.exponent] : whole * Powers[parts.exponent];
    return true;
}

double ReadNearest(const char* start, const char* end, const NumberParts& parts)
{
    double value = 0;
    // The text is read anew, so digits past the nineteenth still count in the rounding. Zero is
    // settled first, whatever its exponent.
    if (parts.significand == 0 || std::from_chars(start, end, value).ec != std::errc::result_out_of_range)
        return value;
    // Out of range means too large or too small, and the sign of the exponent tells which: 1e400
    // gives infinity, 1e-400 gives 0.
    return parts.exponent > 0 ? std::numeric_limits<double>::infinity() : 0.0;
}

} // namespace

int32_t AddNumber(UTF8StringBuilder& builder, int64_t value)
{
    return AddWritten(builder, [value](char* out) { return std::to_chars(out, out + LongestNumber, value).ptr; });
}

int32_t AddNumber(UTF8StringBuilder& builder, uint64_t value)
{
    return AddWritten(builder, [value](char* out) { return std::to_chars(out, out + LongestNumber, value).ptr; });
}

int32_t AddNumber(UTF8StringBuilder& builder, float value)
{
    // Stays a float, since its shortest digits are fewer than those of the same value as a double:
    // 0.1 and not 0.10000000149011612.
    return AddWritten(builder, [value](char* out) { return WriteFloat(out, value); });
}

int32_t AddNumber(UTF8StringBuilder& builder, double value)
{
    return AddWritten(builder, [value](char* out) { return WriteFloat(out, value); });
}

double ReadDouble(std::string_view text, size_t& used)
{
    const char* const end = text.data() + text.size();
    const bool negative = text.starts_with('-');
    const char* const start = text.data() + negative;

    NumberParts parts;
    const char* at = ReadDigits(start, end, parts, false);
    // A point needs a digit on at least one side: "5." and ".5" are numbers, "." is not.
    if (at != end && *at == '.' && (at != start || IsDigit(at + 1, end)))
        at = ReadDigits(at + 1, end, parts, true);
    used = 0;
    if (at == start)
        return 0;
    at = ReadExponent(at, end, parts);
    // Counted from the start of the text, so a minus sign is included.
    used = static_cast<size_t>(at - text.data());

    double value = 0;
    if (!TryExactly(parts, value))
        value = ReadNearest(start, at, parts);
    // The sign comes last, so "-0" gives negative zero.
    return negative ? -value : value;
}

} // namespace Brenzo::Core::Internal::DoubleConversion
