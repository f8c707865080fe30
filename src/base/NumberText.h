#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace base
{

class Decimal;

/// The decimal digits of a number on its way to a text: 0.d₁d₂d₃… × 10^point. Zero has no digits.
class NumberDigits
{
public:
    static NumberDigits FromInteger(uint64_t magnitude, bool isNegative);
    static NumberDigits FromDecimal(const Decimal& value);
    /// The fewest digits that read back as the same number, which must be finite.
    static NumberDigits Shortest(float value) { return ShortestOf(value); }
    static NumberDigits Shortest(double value) { return ShortestOf(value); }
    /// What is shown with a set number of decimals: seven digits of a float and 15 of a double, for the rest is noise
    /// that would tip a half to the wrong side. Longer whole numbers keep all their digits.
    static NumberDigits Significant(float value) { return SignificantOf(value, 7); }
    static NumberDigits Significant(double value) { return SignificantOf(value, 15); }

    bool IsNegative() const { return m_isNegative && m_count > 0; }
    bool IsZero() const { return m_count == 0; }
    int Count() const { return m_count; }
    int Point() const { return m_point; }
    /// The digit at a place counted from the point: 0 is the ones, -1 the tenths.
    char At(int place) const;

    /// Half goes away from zero, on these digits.
    void RoundToCount(int count);
    void RoundToDecimals(int decimals) { RoundToCount(m_point + decimals); }

private:
    static constexpr int MostDigits = 32; // a decimal has up to 29
    void Append(char digit);
    void DropTrailingZeros();
    static NumberDigits FromScientific(std::string_view text);
    template <typename T>
    static NumberDigits ShortestOf(T value);
    template <typename T>
    static NumberDigits SignificantOf(T value, int count);

    std::array<char, MostDigits> m_digits{};
    int m_count = 0;
    int m_point = 0;
    bool m_isNegative = false;
};

/// "1234.5", or "1.2345E+15" below 0.0001 and where the whole digits outnumber `precision`.
void AppendGeneral(std::string& text, const NumberDigits& digits, int precision);
/// "1234.50"; with groups "1,234.50".
void AppendFixed(std::string& text, NumberDigits digits, int decimals, bool hasGroups);
/// A pattern of digit places: "0.0", "#,0", "000", "#.##". Other characters are a FormatError.
void AppendByPattern(std::string& text, NumberDigits digits, std::string_view pattern);

} // namespace base
