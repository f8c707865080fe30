#pragma once

#include <array>
#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace base
{

/// A decimal number: a 96-bit whole number, a sign, and how many of its digits (0 to 28) follow the point.
class Decimal
{
public:
    constexpr Decimal() = default;
    Decimal(int value);
    Decimal(unsigned value);
    Decimal(int64_t value);
    Decimal(uint64_t value);
    /// Rounded to 7 (float) or 15 (double) significant digits; out of range is an overflow error.
    explicit Decimal(float value);
    explicit Decimal(double value);
    Decimal(uint32_t low, uint32_t middle, uint32_t high, bool negative, uint8_t scale);

    /// The four words in which decimals are stored: low, middle, high, flags (scale in bits 16-23, sign in bit 31).
    static Decimal FromBits(const std::array<int32_t, 4>& bits);
    std::array<int32_t, 4> Bits() const;

    bool IsNegative() const { return m_negative; }
    int Scale() const { return m_scale; }

    double ToDouble() const;
    /// Truncated towards zero; out of range is an overflow error.
    int64_t ToInt64() const;
    uint64_t ToUInt64() const;

    Decimal operator+(const Decimal& other) const;
    Decimal operator-(const Decimal& other) const;
    Decimal operator*(const Decimal& other) const;
    Decimal operator/(const Decimal& other) const;
    Decimal operator-() const;
    bool operator==(const Decimal& other) const;
    std::strong_ordering operator<=>(const Decimal& other) const;

    /// Half goes to the even neighbour.
    Decimal Round(int decimals = 0) const;

    /// All digits, the trailing zeros of its scale included.
    std::string ToString() const;
    static Decimal Parse(std::string_view text);
    static bool TryParse(std::string_view text, Decimal& result);

private:
    uint32_t m_low = 0;
    uint32_t m_middle = 0;
    uint32_t m_high = 0;
    uint8_t m_scale = 0;
    bool m_negative = false;
};

} // namespace base
