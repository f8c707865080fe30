#include "base/NumberText.h"

#include "base/Decimal.h"
#include "base/Errors.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdlib>

namespace base
{

void NumberDigits::Append(char digit)
{
    if (m_count < MostDigits && (m_count > 0 || digit != '0'))
        m_digits[m_count++] = digit;
}

void NumberDigits::DropTrailingZeros()
{
    while (m_count > 0 && m_digits[m_count - 1] == '0')
        --m_count;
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
    result.m_point = result.m_count;
    result.DropTrailingZeros();
    return result;
}

NumberDigits NumberDigits::FromDecimal(const Decimal& value)
{
    NumberDigits result;
    result.m_isNegative = value.IsNegative();
    for (const char c : value.ToString())
        if (c >= '0' && c <= '9')
            result.Append(c);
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
        if (c >= '0' && c <= '9')
            result.Append(c);
    const size_t skippedSign = text[exponent] == '+' ? 1 : 0;
    std::from_chars(text.data() + exponent + skippedSign, text.data() + text.size(), result.m_point);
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
    digits.RoundToCount(std::max(count, digits.m_point));
    return digits;
}

template NumberDigits NumberDigits::ShortestOf(float);
template NumberDigits NumberDigits::ShortestOf(double);
template NumberDigits NumberDigits::SignificantOf(float, int);
template NumberDigits NumberDigits::SignificantOf(double, int);

char NumberDigits::At(int place) const
{
    const int index = m_point - 1 - place;
    return index >= 0 && index < m_count ? m_digits[index] : '0';
}

void NumberDigits::RoundToCount(int count)
{
    if (count >= m_count)
        return;
    const bool isUp = count >= 0 && m_digits[count] >= '5';
    m_count = std::max(count, 0);
    if (isUp)
    {
        while (m_count > 0 && m_digits[m_count - 1] == '9')
            --m_count;
        if (m_count > 0)
            ++m_digits[m_count - 1];
        else
        {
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
    const int shift = isScientific ? exponent : 0;
    const int highest = std::max(exponent - shift, 0);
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
    if (std::abs(exponent) < 10)
        text += '0';
    text += std::to_string(std::abs(exponent));
}

void AppendFixed(std::string& text, NumberDigits digits, int decimals, bool hasGroups)
{
    digits.RoundToDecimals(decimals);
    if (digits.IsNegative())
        text += '-';
    for (int place = std::max(digits.Point() - 1, 0); place >= -decimals; --place)
    {
        if (place == -1)
            text += '.';
        text += digits.At(place);
        if (hasGroups && place > 0 && place % 3 == 0)
            text += ',';
    }
}

namespace
{

/// What a pattern says about the number as a whole, read before its first character is written.
struct PatternShape
{
    int wholePlaces = 0;   // places before the point
    int decimalPlaces = 0; // places after it
    int firstZero = 0;     // the highest place that is always written; counted like NumberDigits::At, plus one
    int lastZero = 0;      // the lowest one after the point, as a count of decimals
    bool hasGroups = false;
    int pointShift = 0; // two for each percent sign, minus three for each comma before the point
};

/// Where the literal that begins at `i` ends: a quoted run, an escaped character. The same place if none begins.
size_t SkipLiteral(std::string_view pattern, size_t i)
{
    if (pattern[i] == '\\')
        return std::min(i + 2, pattern.size());
    if (pattern[i] != '\'' && pattern[i] != '"')
        return i;
    const size_t end = pattern.find(pattern[i], i + 1);
    return end == std::string_view::npos ? pattern.size() : end + 1;
}

std::string_view TakeSection(std::string_view& pattern)
{
    size_t i = 0;
    while (i < pattern.size() && pattern[i] != ';')
        i = std::max(SkipLiteral(pattern, i), i + 1);
    const std::string_view section = pattern.substr(0, i);
    pattern.remove_prefix(std::min(i + 1, pattern.size()));
    return section;
}

PatternShape ReadShape(std::string_view section)
{
    PatternShape shape;
    bool isAfterPoint = false;
    int commas = 0; // met since the last digit place
    int zerosFrom = -1;
    for (size_t i = 0; i < section.size();)
    {
        const size_t literalEnd = SkipLiteral(section, i);
        if (literalEnd != i)
        {
            i = literalEnd;
            continue;
        }
        const char c = section[i++];
        if (c == '%')
            shape.pointShift += 2;
        else if (c == '.' && !isAfterPoint)
        {
            isAfterPoint = true;
            shape.pointShift -= 3 * commas;
            commas = 0;
        }
        else if (c == ',' && !isAfterPoint && shape.wholePlaces > 0)
            ++commas;
        else if ((c == '0' || c == '#') && isAfterPoint)
        {
            ++shape.decimalPlaces;
            if (c == '0')
                shape.lastZero = shape.decimalPlaces;
        }
        else if (c == '0' || c == '#')
        {
            shape.hasGroups = shape.hasGroups || commas > 0;
            commas = 0;
            if (c == '0' && zerosFrom < 0)
                zerosFrom = shape.wholePlaces;
            ++shape.wholePlaces;
        }
    }
    shape.pointShift -= 3 * commas;
    shape.firstZero = zerosFrom < 0 ? 0 : shape.wholePlaces - zerosFrom;
    return shape;
}

/// Writes the places from `highest` down to `lowest`, leaving out what the pattern leaves open and the number lacks.
void AppendPlaces(std::string& text, const NumberDigits& digits, const PatternShape& shape, int highest, int lowest)
{
    for (int place = highest; place >= lowest; --place)
    {
        if (place >= std::max(digits.Point(), shape.firstZero))
            continue;
        text += digits.At(place);
        if (shape.hasGroups && place > 0 && place % 3 == 0)
            text += ',';
    }
}

void AppendSection(std::string& text, const NumberDigits& digits, std::string_view section, const PatternShape& shape)
{
    const int lastDecimal = std::max(shape.lastZero, digits.Count() - digits.Point());
    int place = shape.wholePlaces;
    bool isAfterPoint = false;
    for (size_t i = 0; i < section.size();)
    {
        const size_t literalEnd = SkipLiteral(section, i);
        if (literalEnd != i)
        {
            const bool isQuoted = section[i] != '\\' && literalEnd > i + 1 && section[literalEnd - 1] == section[i];
            text += section.substr(i + 1, literalEnd - i - 1 - (isQuoted ? 1 : 0));
            i = literalEnd;
            continue;
        }
        const char c = section[i++];
        if ((c == '0' || c == '#') && !isAfterPoint)
        {
            --place;
            // Digits beyond the pattern's places go in front of its first one.
            const int highest = place == shape.wholePlaces - 1 ? std::max(digits.Point() - 1, place) : place;
            AppendPlaces(text, digits, shape, highest, place);
        }
        else if (c == '0' || c == '#')
        {
            --place;
            if (-place <= lastDecimal)
                text += digits.At(place);
        }
        else if (c == '.' && !isAfterPoint)
        {
            isAfterPoint = true;
            place = 0;
            if (lastDecimal > 0 && shape.decimalPlaces > 0)
                text += '.';
        }
        else if (c != ',' && c != '.')
            text += c;
    }
}

} // namespace

void AppendByPattern(std::string& text, NumberDigits digits, std::string_view pattern)
{
    const std::string_view positive = TakeSection(pattern);
    const std::string_view negative = TakeSection(pattern);
    const std::string_view zero = TakeSection(pattern);

    const bool hasOwnNegative = digits.IsNegative() && !negative.empty();
    std::string_view section = hasOwnNegative ? negative : digits.IsZero() && !zero.empty() ? zero : positive;
    PatternShape shape = ReadShape(section);
    digits.MovePoint(shape.pointShift);
    digits.RoundToDecimals(shape.decimalPlaces);
    if (digits.IsZero() && !zero.empty() && section != zero)
    {
        section = zero;
        shape = ReadShape(section);
    }
    if (digits.IsNegative() && !hasOwnNegative)
        text += '-';
    AppendSection(text, digits, section, shape);
}

} // namespace base
