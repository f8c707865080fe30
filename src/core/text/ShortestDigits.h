#pragma once

#include <array>
#include <cstdint>

namespace Brenzo::Core::Internal::DoubleConversion
{

/// The number d1.d2d3… × 10^exponent.
struct DecimalDigits
{
    std::array<char, 17> digits;
    int32_t count = 0;
    int32_t exponent = 0;
};

/// Finds the shortest digits that read back as exactly this positive, finite value, by the Grisu3 algorithm: 64-bit
/// whole numbers with a known error. Where that error leaves two answers open (one value in two hundred), it says so
/// with false. Which values those are is part of the wire format, because their text is then a longer one.
bool FindShortestDigits(double value, DecimalDigits& result);
bool FindShortestDigits(float value, DecimalDigits& result);

} // namespace Brenzo::Core::Internal::DoubleConversion
