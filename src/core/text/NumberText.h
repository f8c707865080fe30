#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <string_view>

namespace Brenzo::Core::Internal::DoubleConversion
{

struct UTF8StringBuilder;

// The number texts of stored and signed JSON. Each function tells how many bytes it wrote.

int32_t AddNumber(UTF8StringBuilder& builder, int64_t value);
int32_t AddNumber(UTF8StringBuilder& builder, uint64_t value);
/// The shortest text that reads back as the same value: 0.1, 1E+15, -Infinity, NaN; negative zero is 0.
int32_t AddNumber(UTF8StringBuilder& builder, float value);
int32_t AddNumber(UTF8StringBuilder& builder, double value);
template <std::signed_integral T>
int32_t AddNumber(UTF8StringBuilder& builder, T value)
{
    return AddNumber(builder, static_cast<int64_t>(value));
}
template <std::unsigned_integral T>
int32_t AddNumber(UTF8StringBuilder& builder, T value)
{
    return AddNumber(builder, static_cast<uint64_t>(value));
}

/// Reads as far as the text forms a number ("-12.5e3") and gives the nearest value; `used` is the count of bytes read,
/// 0 when there is no number.
double ReadDouble(std::string_view text, size_t& used);

} // namespace Brenzo::Core::Internal::DoubleConversion
