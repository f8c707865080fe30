/*
 * Turns numbers into text in two steps: a number first becomes a row of decimal digits with the
 * position of its point, then one of the Append functions rounds that row and writes it place by
 * place. Rounding happens on decimal digits and not on binary values, so a half is a half as a
 * reader sees it. Digits are kept without leading or trailing zeros, and the writers get missing
 * places as '0' from At.
 */
#include "base/NumberText.h"

#include "base/Decimal.h"
#include "base/Errors.h"
#include "base/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdlib>

namespace base
{

void NumberDigits::Append(char digit)
{
    // Leading zeros are skipped because m_point alone tells where the first digit stands. Digits
    // beyond the array's size are dropped.
    if (m_count < MostDigits && (m_count > 0 || digit != '0'))
        m_digits[m_count++] = digit;
}

void NumberDigits::DropTrailingZeros()
{
    while (m_count > 0 && m_digits[m_count - 1] == '0')
        --m_count;
    // Zero has one form only, without digits and with the point at 0, whatever exponent or scale
    // it came with.
    if (m_count == 0)
        m_point = 0;
}

NumberDigits NumberDigits::FromInteger(uint64_t magnitude, bool isNegative)
{
    NumberDigits result;
    result.m_isNegative = isNegative;
    if (magnitude == 0)
        return result;
    const auto written = std::to_chars(result.m_digits.begin(), result.m_digits.end(), magnitude);
    result.m_count = static_cast<int>(written.ptr - result.m_digits.begin());
    // The point is set before the zeros go, so 1200 keeps point 4 with the digits "12".
    result.m_point = result.m_count;
    result.DropTrailingZeros();
    return result;
}

NumberDigits NumberDigits::FromDecimal(const Decimal& value)
{
    NumberDigits result;
    result.m_isNegative = value.IsNegative();
    for (const char c : value.ToString())
        if (IsDigit(c))
            result.Append(c);
    // Skipped leading zeros are not in m_count, so 0.05 with scale 2 has one digit and point -1,
    // which is 0.5 × 10^-1.
    result.m_point = result.m_count - value.Scale();
    result.DropTrailingZeros();
    return result;
}

/// Reads "-d.ddde±xx".
NumberDigits NumberDigits::FromScientific(std::string_view text)
{
    NumberDigits result;
    result.m_isNegative = text.starts_with('-');
    const size_t exponent = text.find('e') + 1;
    for (const char c : text.substr(0, exponent))
        if (IsDigit(c))
            result.Append(c);
    // std::from_chars takes a minus sign but no plus.
    const size_t skippedSign = text[exponent] == '+' ? 1 : 0;
    std::from_chars(text.data() + exponent + skippedSign, text.data() + text.size(), result.m_point);
    // Scientific text has one digit before its point and this form has none: "1.25e+02" becomes
    // the digits 125 with point 3.
    ++result.m_point;
    result.DropTrailingZeros();
    return result;
}

template <typename T>
NumberDigits NumberDigits::ShortestOf(T value)
{
    std::array<char, MostDigits> text;
    const char* end = std::to_chars(text.begin(), text.end(), value, std::chars_format::scientific).ptr;
    return FromScientific({text.begin(), end});
}

template <typename T>
NumberDigits NumberDigits::SignificantOf(T value, int count)
{
    NumberDigits digits = ShortestOf(value);
    // With 15 digits 0.30000000000000004 becomes 0.3. The point wins where it is larger, so that
    // no digit before it is rounded away.
    digits.RoundToCount(std::max(count, digits.m_point));
    return digits;
}

template NumberDigits NumberDigits::ShortestOf(float);
template NumberDigits NumberDigits::ShortestOf(double);
template NumberDigits NumberDigits::SignificantOf(float, int);
template NumberDigits NumberDigits::SignificantOf(double, int);

char NumberDigits::At(int place) const
{
    // For 12.5, the digits 125 with point 2, place 0 is index 1 and place -1 is index 2. Places
    // outside the stored digits are zeros.
    const int index = m_point - 1 - place;
    return index >= 0 && index < m_count ? m_digits[index] : '0';
}

void NumberDigits::RoundToCount(int count)
{
    if (count >= m_count)
        return;
    // A negative count means that even the first digit lies below half of the last place kept, so
    // the number becomes zero. With count 0 the first digit decides: 0.6 without decimals becomes
    // 1.
    const bool isUp = count >= 0 && m_digits[count] >= '5';
    m_count = std::max(count, 0);
    if (isUp)
    {
        // Nines that overflow become zeros, which are not stored, so they are cut off and the
        // digit before them grows by one.
        while (m_count > 0 && m_digits[m_count - 1] == '9')
            --m_count;
        if (m_count > 0)
            ++m_digits[m_count - 1];
        else
        {
            // Nothing but nines was left, so the number gets one place longer: 9.96 with one
            // decimal becomes the digit 1 with point 2, which is 10.
            m_digits[m_count++] = '1';
            ++m_point;
        }
    }
    DropTrailingZeros();
}

void AppendGeneral(std::string& text, const NumberDigits& digits, int precision)
{
    const int exponent = digits.Point() - 1;
    const bool isScientific = !digits.IsZero() && (exponent >= precision || exponent < -4);
    // Scientific text moves all places by the exponent, so that the first digit lands on the ones.
    // Both forms then share the loop below.
    const int shift = isScientific ? exponent : 0;
    const int highest = std::max(exponent - shift, 0);
    // The last stored digit ends the text, but the ones are written even for a number such as 1200
    // or 0.
    const int lowest = std::min(digits.Point() - digits.Count() - shift, 0);
    if (digits.IsNegative())
        text += '-';
    for (int place = highest; place >= lowest; --place)
    {
        if (place == -1)
            text += '.';
        text += digits.At(place + shift);
    }
    if (!isScientific)
        return;
    text += exponent < 0 ? "E-" : "E+";
    // The exponent has at least two digits, as in "E-05".
    if (std::abs(exponent) < 10)
        text += '0';
    text += std::to_string(std::abs(exponent));
}

namespace
{

/// What a pattern like "#,##0.0#" asks for.
struct PlacePattern
{
    int fewestWhole = 0; // places before the point, padded with zeros
    int fewestDecimals = 0;
    int mostDecimals = 0;
    bool hasGroups = false;

    explicit PlacePattern(std::string_view pattern)
    {
        const size_t point = std::min(pattern.find('.'), pattern.size());
        for (const char c : pattern.substr(0, point))
        {
            // A '#' before the first '0' asks for nothing, but one after it counts as a '0', so
            // "0#" pads to two places.
            if (c == ',')
                hasGroups = true;
            else if (c == '0' || (c == '#' && fewestWhole > 0))
                ++fewestWhole;
            else if (c != '#')
                RaiseError();
        }
        // Without a point, `point` is the pattern's size, and the limit keeps substr from starting
        // beyond the end. A second point ends up here and is an error.
        for (const char c : pattern.substr(std::min(point + 1, pattern.size())))
        {
            ++mostDecimals;
            if (c == '0')
                fewestDecimals = mostDecimals;
            else if (c != '#')
                RaiseError();
        }
    }

private:
    [[noreturn]] static void RaiseError() { throw FormatError("A number's pattern has the characters 0 # , . only."); }
};

void AppendPlaces(std::string& text, const NumberDigits& digits, int whole, int decimals, bool hasGroups)
{
    if (digits.IsNegative())
        text += '-';
    // With `whole` at 0 a number below one starts right at the point, so "#.##" writes 0.5 as ".5"
    // and zero as nothing at all.
    for (int place = std::max(digits.Point(), whole) - 1; place >= -decimals; --place)
    {
        if (place == -1)
            text += '.';
        text += digits.At(place);
        if (hasGroups && place > 0 && place % 3 == 0)
            text += ',';
    }
}

} // namespace

void AppendFixed(std::string& text, NumberDigits digits, int decimals, bool hasGroups)
{
    // Rounding comes before the sign is asked for: -0.004 with two decimals has no digits left and
    // is written "0.00" without a minus.
    digits.RoundToDecimals(decimals);
    AppendPlaces(text, digits, 1, decimals, hasGroups);
}

void AppendByPattern(std::string& text, NumberDigits digits, std::string_view pattern)
{
    const PlacePattern places(pattern);
    digits.RoundToDecimals(places.mostDecimals);
    // Trailing zeros are gone after rounding, so Count() - Point() is the number of decimals in
    // use, negative for 1200. "#,##0.0#" writes 1234.5 as "1,234.5" and 2 as "2.0".
    const int decimals = std::max(places.fewestDecimals, digits.Count() - digits.Point());
    AppendPlaces(text, digits, places.fewestWhole, decimals, places.hasGroups);
}

} // namespace base
