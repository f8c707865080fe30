#include "core/text/ShortestDigits.h"

#include <bit>

// The algorithm is Florian Loitsch's, "Printing Floating-Point Numbers Quickly and Accurately with Integers" (2010).

namespace Brenzo::Core::Internal::DoubleConversion
{

namespace
{

/// significand × 2^exponent
struct Scaled
{
    uint64_t significand;
    int32_t exponent;
};

/// A value and the ends of the interval of numbers that round to it, all with the value's exponent.
struct Interval
{
    Scaled value;
    uint64_t low;
    uint64_t high;
};

constexpr int32_t FirstPower = -348;
constexpr int32_t PowerStep = 8;

// The leading 64 bits of 10^-348, 10^-340, …, 10^340, rounded to the nearest.
constexpr std::array<uint64_t, 87> PowersOfTen = {
    0xfa8fd5a0081c0288, 0xbaaee17fa23ebf76, 0x8b16fb203055ac76, 0xcf42894a5dce35ea, 0x9a6bb0aa55653b2d,
    0xe61acf033d1a45df, 0xab70fe17c79ac6ca, 0xff77b1fcbebcdc4f, 0xbe5691ef416bd60c, 0x8dd01fad907ffc3c,
    0xd3515c2831559a83, 0x9d71ac8fada6c9b5, 0xea9c227723ee8bcb, 0xaecc49914078536d, 0x823c12795db6ce57,
    0xc21094364dfb5637, 0x9096ea6f3848984f, 0xd77485cb25823ac7, 0xa086cfcd97bf97f4, 0xef340a98172aace5,
    0xb23867fb2a35b28e, 0x84c8d4dfd2c63f3b, 0xc5dd44271ad3cdba, 0x936b9fcebb25c996, 0xdbac6c247d62a584,
    0xa3ab66580d5fdaf6, 0xf3e2f893dec3f126, 0xb5b5ada8aaff80b8, 0x87625f056c7c4a8b, 0xc9bcff6034c13053,
    0x964e858c91ba2655, 0xdff9772470297ebd, 0xa6dfbd9fb8e5b88f, 0xf8a95fcf88747d94, 0xb94470938fa89bcf,
    0x8a08f0f8bf0f156b, 0xcdb02555653131b6, 0x993fe2c6d07b7fac, 0xe45c10c42a2b3b06, 0xaa242499697392d3,
    0xfd87b5f28300ca0e, 0xbce5086492111aeb, 0x8cbccc096f5088cc, 0xd1b71758e219652c, 0x9c40000000000000,
    0xe8d4a51000000000, 0xad78ebc5ac620000, 0x813f3978f8940984, 0xc097ce7bc90715b3, 0x8f7e32ce7bea5c70,
    0xd5d238a4abe98068, 0x9f4f2726179a2245, 0xed63a231d4c4fb27, 0xb0de65388cc8ada8, 0x83c7088e1aab65db,
    0xc45d1df942711d9a, 0x924d692ca61be758, 0xda01ee641a708dea, 0xa26da3999aef774a, 0xf209787bb47d6b85,
    0xb454e4a179dd1877, 0x865b86925b9bc5c2, 0xc83553c5c8965d3d, 0x952ab45cfa97a0b3, 0xde469fbd99a05fe3,
    0xa59bc234db398c25, 0xf6c69a72a3989f5c, 0xb7dcbf5354e9bece, 0x88fcf317f22241e2, 0xcc20ce9bd35c78a5,
    0x98165af37b2153df, 0xe2a0b5dc971f303a, 0xa8d9d1535ce3b396, 0xfb9b7cd9a4a7443c, 0xbb764c4ca7a44410,
    0x8bab8eefb6409c1a, 0xd01fef10a657842c, 0x9b10a4e5e9913129, 0xe7109bfba19c0c9d, 0xac2820d9623bf429,
    0x80444b5e7aa7cf85, 0xbf21e44003acdd2d, 0x8e679c2f5e44ff8f, 0xd433179d9c8cb841, 0x9e19db92b4e31ba9,
    0xeb96bf6ebadf77d9, 0xaf87023b9bf0ee6b,
};

/// The binary exponent of a power's leading 64 bits: floor(log2(10^power)) - 63.
int32_t BinaryExponent(int32_t power)
{
    return ((power * 217706) >> 16) - 63;
}

/// The smallest listed power of ten that brings a number with this exponent to one between -60 and -32, so that its
/// whole part fits into 32 bits.
int32_t IndexOfPowerFor(int32_t exponent)
{
    const int32_t smallest = -60 - (exponent + 64) + 63;
    const int32_t power = -((-smallest * 315653) >> 20); // × log10(2), rounded up
    return (power - FirstPower - 1) / PowerStep + 1;
}

uint64_t MultiplyRounded(uint64_t a, uint64_t b)
{
    __extension__ using Wide = unsigned __int128;
    return static_cast<uint64_t>((static_cast<Wide>(a) * b + (Wide(1) << 63)) >> 64);
}

template <typename Float, typename Bits, int32_t FractionBits>
Interval IntervalOf(Float value)
{
    constexpr Bits HiddenBit = Bits(1) << FractionBits;
    constexpr int32_t SmallestExponent = 2 - (1 << (8 * sizeof(Bits) - FractionBits - 2)) - FractionBits;

    const Bits bits = std::bit_cast<Bits>(value);
    const Bits fraction = bits & (HiddenBit - 1);
    const auto biased = static_cast<int32_t>(bits >> FractionBits);
    const uint64_t significand = biased == 0 ? fraction : fraction | HiddenBit;
    const int32_t exponent = SmallestExponent + (biased == 0 ? 0 : biased - 1);

    // Below a power of two the numbers lie twice as close.
    const bool lowerIsCloser = fraction == 0 && biased > 1;
    const int32_t shift = std::countl_zero(significand);
    const uint64_t low = lowerIsCloser ? (4 * significand - 1) << (shift - 2) : (2 * significand - 1) << (shift - 1);
    return {{significand << shift, exponent - shift}, low, (2 * significand + 1) << (shift - 1)};
}

/// Lowers the last digit while that brings the digits closer to the value, then tells whether they are the closest for
/// certain. All distances count from the upper end of the interval, in a unit that is the largest possible error.
bool RoundLastDigit(DecimalDigits& result, uint64_t distanceToValue, uint64_t interval, uint64_t rest,
                    uint64_t oneDigit, uint64_t unit)
{
    const uint64_t near = distanceToValue - unit;
    const uint64_t far = distanceToValue + unit;
    while (rest < near && interval - rest >= oneDigit &&
           (rest + oneDigit < near || near - rest >= rest + oneDigit - near))
    {
        --result.digits[result.count - 1];
        rest += oneDigit;
    }
    const bool nextMayBeCloser =
        rest < far && interval - rest >= oneDigit && (rest + oneDigit < far || far - rest > rest + oneDigit - far);
    return !nextMayBeCloser && 2 * unit <= rest && rest <= interval - 4 * unit;
}

void AddDigit(DecimalDigits& result, uint64_t digit)
{
    result.digits[result.count++] = static_cast<char>('0' + digit);
}

/// Makes digits of the upper end of the interval until what is left over lies inside the interval. `power` is the power
/// of ten by which the interval was multiplied.
bool MakeDigits(const Interval& scaled, int32_t power, DecimalDigits& result)
{
    uint64_t unit = 1;
    const uint64_t high = scaled.high + unit;
    uint64_t interval = high - (scaled.low - unit);
    const uint64_t distanceToValue = high - scaled.value.significand;
    const int32_t fractionBits = -scaled.value.exponent;
    const uint64_t one = uint64_t(1) << fractionBits;
    auto whole = static_cast<uint32_t>(high >> fractionBits);
    uint64_t fraction = high & (one - 1);

    uint32_t divisor = 1;
    int32_t wholeDigits = 1;
    for (; whole / divisor >= 10; ++wholeDigits)
        divisor *= 10;
    result.count = 0;
    result.exponent = wholeDigits - 1 - power;

    for (; divisor > 0; divisor /= 10)
    {
        AddDigit(result, whole / divisor);
        whole %= divisor;
        const uint64_t rest = (uint64_t(whole) << fractionBits) + fraction;
        if (rest < interval)
            return RoundLastDigit(result, distanceToValue, interval, rest, uint64_t(divisor) << fractionBits, unit);
    }
    for (;;)
    {
        fraction *= 10;
        unit *= 10;
        interval *= 10;
        AddDigit(result, fraction >> fractionBits);
        fraction &= one - 1;
        if (fraction < interval)
            return RoundLastDigit(result, distanceToValue * unit, interval, fraction, one, unit);
    }
}

bool FindShortestDigits(const Interval& interval, DecimalDigits& result)
{
    const int32_t index = IndexOfPowerFor(interval.value.exponent);
    const int32_t power = FirstPower + index * PowerStep;
    const uint64_t factor = PowersOfTen[index];
    const Interval scaled = {
        {MultiplyRounded(interval.value.significand, factor), interval.value.exponent + BinaryExponent(power) + 64},
        MultiplyRounded(interval.low, factor),
        MultiplyRounded(interval.high, factor)};
    return MakeDigits(scaled, power, result);
}

} // namespace

bool FindShortestDigits(double value, DecimalDigits& result)
{
    return FindShortestDigits(IntervalOf<double, uint64_t, 52>(value), result);
}

bool FindShortestDigits(float value, DecimalDigits& result)
{
    return FindShortestDigits(IntervalOf<float, uint32_t, 23>(value), result);
}

} // namespace Brenzo::Core::Internal::DoubleConversion
