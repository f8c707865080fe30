/*
 * Computes each function in double and narrows the result to float once at the end, while the
 * rounding functions go through nearbyint, which sends halves to the even neighbour. RoundToInt
 * builds on RoundHalfEven, so 2.5 gives 2 and 3.5 gives 4.
 */
#include "base/Math.h"

#include "base/Errors.h"

#include <cmath>
#include <cstdint>

namespace base
{

float Sin(float radians)
{
    return static_cast<float>(std::sin(static_cast<double>(radians)));
}

float Cos(float radians)
{
    return static_cast<float>(std::cos(static_cast<double>(radians)));
}

float Tan(float radians)
{
    return static_cast<float>(std::tan(static_cast<double>(radians)));
}

float Acos(float value)
{
    return static_cast<float>(std::acos(static_cast<double>(value)));
}

float Pow(float value, float exponent)
{
    return static_cast<float>(std::pow(static_cast<double>(value), static_cast<double>(exponent)));
}

float Exp(float value)
{
    return static_cast<float>(std::exp(static_cast<double>(value)));
}

float Log(float value)
{
    return static_cast<float>(std::log(static_cast<double>(value)));
}

double RoundHalfEven(double value)
{
    return std::nearbyint(value); // nobody changes the processor's rounding mode
}

float RoundHalfEven(float value)
{
    return std::nearbyint(value);
}

double RoundHalfEven(double value, int digits)
{
    constexpr int MostDigits = 15;
    if (digits < 0 || digits > MostDigits)
        throw OutOfRangeError("Rounding digits must be between 0 and 15, inclusive.");
    if (std::abs(value) >= 1e16) // no digits after the point
        return value;
    // The wanted digits are moved before the point, rounded there and moved back: 0.125 with 2
    // digits becomes 12.5, then 12, then 0.12.
    const double power = std::pow(10.0, digits);
    return RoundHalfEven(value * power) / power;
}

int RoundToInt(float value)
{
    return RoundToInt(static_cast<double>(value));
}

int RoundToInt(double value)
{
    // Rounding comes before the range check, since it can leave the range: 2147483647.5 becomes
    // 2147483648 and so gives INT32_MIN.
    const double rounded = RoundHalfEven(value);
    // What does not fit, NaN included, gives the smallest number, as processors do it.
    return rounded >= INT32_MIN && rounded <= INT32_MAX ? static_cast<int>(rounded) : INT32_MIN;
}

} // namespace base
