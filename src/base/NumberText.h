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
    /// The value must be finite. Seven digits of a float and 15 of a double are taken: the rest is noise of binary
    /// arithmetic that no label should show. Whole numbers longer than that keep all their digits if asked to.
    static NumberDigits FromFloat(float value, bool keepWholeDigits);
    static NumberDigits FromDouble(double value, bool keepWholeDigits);

    bool IsNegative() const { return m_isNegative && m_count > 0; }
    bool IsZero() const { return m_count == 0; }
    int Count() const { return m_count; }
    int Point() const { return m_point; }
    /// The digit at a place counted from the point: 0 is the ones, -1 the tenths.
    char At(int place) const;

    /// Half goes away from zero, on these digits.
    void RoundToCount(int count);
    void RoundToDecimals(int decimals) { RoundToCount(m_point + decimals); }
    void MovePoint(int places) { m_point += m_count > 0 ? places : 0; }

private:
    static constexpr int MostDigits = 32; // a decimal has up to 29
    void Append(char digit);
    void DropTrailingZeros();
    template <typename T>
    static NumberDigits FromBinary(T value, int significantDigits, bool keepWholeDigits);

    std::array<char, MostDigits> m_digits{};
    int m_count = 0;
    int m_point = 0;
    bool m_isNegative = false;
};

/// "1234.5", or "1.2345E+15" outside the span of 0.0001 to what `precision` digits can hold.
void AppendGeneral(std::string& text, const NumberDigits& digits, int precision);
/// "1234.50"; with groups "1,234.50".
void AppendFixed(std::string& text, NumberDigits digits, int decimals, bool hasGroups);
/// A pattern of digit places: "0.0", "#,0", "000", "0.##%", "+0;-0;none".
void AppendByPattern(std::string& text, NumberDigits digits, std::string_view pattern);

} // namespace base
