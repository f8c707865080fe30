/*
 * Calculates with decimal numbers made of a 96-bit magnitude, a sign and a scale, which is the
 * count of digits after the point. The operators lift the magnitudes into a WideNumber, work on
 * whole numbers there and pass the result to Fit, which rounds it back into 96 bits and 28
 * decimals or reports an overflow. Division and parsing may have to stop early; they go one digit
 * further than fits and tell Fit whether anything but zeros was left out. Results keep trailing
 * zeros, so one value can have several forms, and comparison has to allow for that.
 */
#include "base/Decimal.h"

#include "base/Errors.h"
#include "base/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace base
{

namespace
{

constexpr int MostScale = 28;
constexpr char OverflowMessage[] = "Value was either too large or too small for a Decimal.";

/// Room for the exact product of two 96-bit numbers, and for a 96-bit number brought to another's scale.
class WideNumber
{
public:
    // The upper three words start at zero.
    explicit WideNumber(const std::array<uint32_t, 3>& words) : m_words{words[0], words[1], words[2]} {}

    bool Fits96Bits() const { return m_words[3] == 0 && m_words[4] == 0 && m_words[5] == 0; }
    uint32_t Word(int index) const { return m_words[index]; }
    bool IsZero() const { return *this == WideNumber({0, 0, 0}); }

    // With a factor of 10 this appends a decimal digit. A carry out of the highest word is lost,
    // so callers limit the number of steps or check Fits96Bits as they go.
    void MultiplyAndAdd(uint32_t factor, uint32_t summand)
    {
        uint64_t carry = summand;
        for (uint32_t& word : m_words)
        {
            // Even the largest word, factor and carry together stay below 2^64.
            carry += static_cast<uint64_t>(word) * factor;
            word = static_cast<uint32_t>(carry);
            carry >>= 32;
        }
    }

    uint32_t DivideByTen()
    {
        uint64_t remainder = 0;
        for (int i = WordCount - 1; i >= 0; --i)
        {
            // Long division from the highest word down. The remainder is below 10, so each partial
            // quotient fits into 32 bits.
            remainder = remainder << 32 | m_words[i];
            m_words[i] = static_cast<uint32_t>(remainder / 10);
            remainder %= 10;
        }
        return static_cast<uint32_t>(remainder);
    }

    WideNumber operator*(const WideNumber& other) const
    {
        WideNumber product({0, 0, 0});
        for (int i = 0; i < WordCount; ++i)
        {
            uint64_t carry = 0;
            // Places beyond the sixth word are left out; for two factors of 96 bits they would be
            // zero.
            for (int j = 0; i + j < WordCount; ++j)
            {
                // The largest product plus two full words is exactly 2^64 - 1, so the sum cannot
                // overflow.
                carry += static_cast<uint64_t>(m_words[i]) * other.m_words[j] + product.m_words[i + j];
                product.m_words[i + j] = static_cast<uint32_t>(carry);
                carry >>= 32;
            }
        }
        return product;
    }

    WideNumber operator+(const WideNumber& other) const
    {
        WideNumber sum = *this;
        uint64_t carry = 0;
        for (int i = 0; i < WordCount; ++i)
        {
            carry += static_cast<uint64_t>(m_words[i]) + other.m_words[i];
            sum.m_words[i] = static_cast<uint32_t>(carry);
            carry >>= 32;
        }
        return sum;
    }

    /// The other must not be larger.
    WideNumber operator-(const WideNumber& other) const
    {
        WideNumber difference = *this;
        int64_t borrow = 0;
        for (int i = 0; i < WordCount; ++i)
        {
            borrow += static_cast<int64_t>(m_words[i]) - other.m_words[i];
            difference.m_words[i] = static_cast<uint32_t>(borrow);
            // The shift keeps the sign: -1 goes on to the next word if this one had to borrow,
            // otherwise 0.
            borrow >>= 32;
        }
        return difference;
    }

    bool operator==(const WideNumber& other) const = default;
    std::strong_ordering operator<=>(const WideNumber& other) const
    {
        // The highest word weighs most but is stored last, hence the reverse order.
        return std::lexicographical_compare_three_way(m_words.rbegin(), m_words.rend(), other.m_words.rbegin(),
                                                      other.m_words.rend());
    }

private:
    static constexpr int WordCount = 6;
    std::array<uint32_t, WordCount> m_words; // lowest first
};

std::array<uint32_t, 3> WordsOf(const Decimal& value)
{
    const std::array<int32_t, 4> bits = value.Bits();
    return {static_cast<uint32_t>(bits[0]), static_cast<uint32_t>(bits[1]), static_cast<uint32_t>(bits[2])};
}

WideNumber AtScale(const Decimal& value, int scale)
{
    // 1.5 is 15 at scale 1 and becomes 1500 at scale 3. A number of 96 bits times 10^28 stays
    // below 2^190, which leaves room for a sum. A scale below the value's own changes nothing, so
    // callers pass the larger of two.
    WideNumber number(WordsOf(value));
    for (int i = value.Scale(); i < scale; ++i)
        number.MultiplyAndAdd(10, 0);
    return number;
}

/// Gives up digits after the point, half to even, until the number fits and has no more than `mostDecimals`. `hasMore`
/// tells that digits follow which the number does not hold.
Decimal Fit(WideNumber number, int scale, bool negative, bool hasMore = false, int mostDecimals = MostScale)
{
    while (scale > mostDecimals || !number.Fits96Bits())
    {
        // Holds the digit dropped last, which is the highest of those lost. The ones below it only
        // matter as being zero or not, and `hasMore` gathers that.
        uint32_t lastDigit = 0;
        while (scale > mostDecimals || !number.Fits96Bits())
        {
            // Digits before the point cannot be given up.
            if (scale == 0)
                throw OverflowError(OverflowMessage);
            hasMore = hasMore || lastDigit != 0;
            lastDigit = number.DivideByTen();
            --scale;
        }
        const bool isOdd = number.Word(0) & 1;
        // To two decimals, 2.345 leaves 234 and a 5: a tie with an even number, so it stays 2.34.
        // 2.355 leaves the odd 235 and becomes 2.36. Any digit behind the 5 breaks the tie
        // upwards.
        if (lastDigit > 5 || (lastDigit == 5 && (hasMore || isOdd)))
            number.MultiplyAndAdd(1, 1);
        hasMore = false; // rounding up can make one digit too many again
    }
    return Decimal(number.Word(0), number.Word(1), number.Word(2), negative, static_cast<uint8_t>(scale));
}

/// Reads "d.ddde±xx", which is how std::to_chars writes the significant digits of a float.
template <typename T>
Decimal FromFloat(T value, int significantDigits)
{
    // Refuses the infinities and NaN.
    if (!std::isfinite(value))
        throw OverflowError(OverflowMessage);
    std::array<char, 40> text;
    // The format puts one digit before the point, hence one less behind it. The sign is left off
    // and handed to Fit at the end.
    const auto written = std::to_chars(text.data(), text.data() + text.size(), std::abs(value),
                                       std::chars_format::scientific, significantDigits - 1);
    const std::string_view all(text.data(), written.ptr);
    const size_t exponentMark = all.find('e');
    int exponent = 0;
    const bool isNegativeExponent = all[exponentMark + 1] == '-';
    // Starts behind the sign, because std::from_chars does not accept a plus.
    std::from_chars(all.data() + exponentMark + 2, written.ptr, exponent);
    exponent = isNegativeExponent ? -exponent : exponent;

    // Takes off trailing zeros and a bare point, so that 150 is read as "1.5" with exponent 2.
    // Zero leaves nothing at all.
    const std::string_view digits = all.substr(0, all.find_last_not_of("0.", exponentMark - 1) + 1);
    // Anything below 10^-29 is less than half of the last decimal place and rounds to zero.
    if (digits.empty() || exponent < -MostScale - 1)
        return Decimal();
    WideNumber number({0, 0, 0});
    // For "1.5" with exponent 2 the scale starts at -2 and the digit behind the point makes it -1,
    // with 15 as the number. The loop below then brings it to 150 at scale 0.
    int scale = -exponent;
    for (size_t i = 0; i < digits.size(); ++i)
    {
        if (digits[i] == '.')
            continue;
        number.MultiplyAndAdd(10, static_cast<uint32_t>(digits[i] - '0'));
        scale += i == 0 ? 0 : 1;
    }
    for (; scale < 0; ++scale)
    {
        // A double's exponent goes up to 308, and without this check the multiplication would run
        // out of the six words.
        if (!number.Fits96Bits())
            throw OverflowError(OverflowMessage);
        number.MultiplyAndAdd(10, 0);
    }
    return Fit(number, scale, value < 0);
}

// Drops the decimals without rounding, so 12.99 gives 12, and leaves the sign to the caller.
uint64_t WholeMagnitude(const Decimal& value)
{
    WideNumber number(WordsOf(value));
    for (int i = 0; i < value.Scale(); ++i)
        number.DivideByTen();
    if (number.Word(2) != 0)
        throw OverflowError("Value was either too large or too small for a 64-bit integer.");
    return static_cast<uint64_t>(number.Word(1)) << 32 | number.Word(0);
}

} // namespace

Decimal::Decimal(int value) : Decimal(static_cast<int64_t>(value)) {}

Decimal::Decimal(unsigned value) : Decimal(static_cast<uint64_t>(value)) {}

// The subtraction is unsigned because the smallest int64_t has no positive counterpart in its own
// type.
Decimal::Decimal(int64_t value) : Decimal(value < 0 ? 0 - static_cast<uint64_t>(value) : static_cast<uint64_t>(value))
{
    m_negative = value < 0;
}

Decimal::Decimal(uint64_t value) : m_low(static_cast<uint32_t>(value)), m_middle(static_cast<uint32_t>(value >> 32)) {}

Decimal::Decimal(float value) : Decimal(FromFloat(value, 7)) {}

// Limited to 15 significant digits, the double nearest to 0.1 becomes exactly 0.1, without its
// binary remainder.
Decimal::Decimal(double value) : Decimal(FromFloat(value, 15)) {}

Decimal::Decimal(uint32_t low, uint32_t middle, uint32_t high, bool negative, uint8_t scale)
    : m_low(low), m_middle(middle), m_high(high), m_scale(scale), m_negative(negative)
{
    if (scale > MostScale)
        throw OutOfRangeError("Decimal's scale value must be between 0 and 28, inclusive.");
}

Decimal Decimal::FromBits(const std::array<int32_t, 4>& bits)
{
    const auto flags = static_cast<uint32_t>(bits[3]);
    constexpr uint32_t Sign = 0x80000000;
    constexpr uint32_t Scale = 0x00FF0000;
    // Bit 31 is the sign and bits 16 to 23 are the scale, as Bits() writes them; all other bits
    // must be zero. -1.5 has the flags 0x80010000.
    if ((flags & ~(Sign | Scale)) != 0 || (flags & Scale) >> 16 > MostScale)
        throw ArgumentError("Decimal byte array constructor requires an array of four valid decimal words.");
    return Decimal(static_cast<uint32_t>(bits[0]), static_cast<uint32_t>(bits[1]), static_cast<uint32_t>(bits[2]),
                   (flags & Sign) != 0, static_cast<uint8_t>((flags & Scale) >> 16));
}

std::array<int32_t, 4> Decimal::Bits() const
{
    const uint32_t flags = (m_negative ? 0x80000000 : 0) | static_cast<uint32_t>(m_scale) << 16;
    return {static_cast<int32_t>(m_low), static_cast<int32_t>(m_middle), static_cast<int32_t>(m_high),
            static_cast<int32_t>(flags)};
}

double Decimal::ToDouble() const
{
    // Going through the decimal text leaves a single rounding, the one std::from_chars does to the
    // nearest double.
    const std::string text = ToString();
    double value = 0;
    std::from_chars(text.data(), text.data() + text.size(), value);
    return value;
}

int64_t Decimal::ToInt64() const
{
    const uint64_t magnitude = WholeMagnitude(*this);
    // The negative range reaches one further, to 2^63.
    if (magnitude > static_cast<uint64_t>(INT64_MAX) + (m_negative ? 1 : 0))
        throw OverflowError("Value was either too large or too small for an Int64.");
    // Negated as unsigned, so that 2^63 becomes the smallest int64_t without a signed overflow.
    return static_cast<int64_t>(m_negative ? 0 - magnitude : magnitude);
}

uint64_t Decimal::ToUInt64() const
{
    const uint64_t magnitude = WholeMagnitude(*this);
    // -0.5 is cut to zero and passes.
    if (m_negative && magnitude != 0)
        throw OverflowError("Value was either too large or too small for a UInt64.");
    return magnitude;
}

Decimal Decimal::operator+(const Decimal& other) const
{
    const int scale = std::max(m_scale, other.m_scale);
    const WideNumber a = AtScale(*this, scale);
    const WideNumber b = AtScale(other, scale);
    if (m_negative == other.m_negative)
        return Fit(a + b, scale, m_negative);
    // With different signs the smaller magnitude is taken from the larger, as WideNumber's
    // subtraction demands, and the larger one gives the sign. 1.5 + -2.25 is 225 - 150 at scale 2,
    // which makes -0.75.
    return a >= b ? Fit(a - b, scale, m_negative) : Fit(b - a, scale, other.m_negative);
}

Decimal Decimal::operator-(const Decimal& other) const
{
    return *this + -other;
}

Decimal Decimal::operator*(const Decimal& other) const
{
    // The scales add up: 1.5 * 0.25 is 15 * 25 = 375 at scale 3. The sum can reach 56, which Fit
    // brings down.
    return Fit(WideNumber(WordsOf(*this)) * WideNumber(WordsOf(other)), m_scale + other.m_scale,
               m_negative != other.m_negative);
}

Decimal Decimal::operator/(const Decimal& other) const
{
    using Wide = unsigned __int128;
    // 128 bits hold a magnitude and also ten times a remainder, which the loop below needs.
    const auto toWide = [](const Decimal& value) {
        return static_cast<Wide>(value.m_high) << 64 | static_cast<Wide>(value.m_middle) << 32 | value.m_low;
    };
    const Wide divisor = toWide(other);
    if (divisor == 0)
        throw ArgumentError("Attempted to divide by zero.");

    // Long division in decimal digits, until nothing remains or one digit more than a decimal can hold is known.
    Wide remainder = toWide(*this) % divisor;
    const Wide whole = toWide(*this) / divisor;
    WideNumber quotient(
        {static_cast<uint32_t>(whole), static_cast<uint32_t>(whole >> 32), static_cast<uint32_t>(whole >> 64)});
    int scale = m_scale - other.m_scale;
    // A negative scale comes from a divisor with more decimals and must be worked off even when
    // nothing remains: 6 / 0.5 starts as 6 / 5 = 1 at scale -1, and the next digit makes it 12 at
    // scale 0. 1 / 8 ends by itself at 125 and scale 3, while 1 / 3 goes on to scale 29 and leaves
    // the last digit to Fit.
    while (scale < 0 || (remainder != 0 && scale <= MostScale && quotient.Fits96Bits()))
    {
        remainder *= 10;
        quotient.MultiplyAndAdd(10, static_cast<uint32_t>(remainder / divisor));
        remainder %= divisor;
        ++scale;
    }
    return Fit(quotient, scale, m_negative != other.m_negative, remainder != 0);
}

Decimal Decimal::operator-() const
{
    Decimal result = *this;
    // Zero gets a sign as well; comparison and ToString disregard it.
    result.m_negative = !m_negative;
    return result;
}

bool Decimal::operator==(const Decimal& other) const
{
    // Goes by value and not by form, so 1.0 equals 1.00.
    return (*this <=> other) == std::strong_ordering::equal;
}

std::strong_ordering Decimal::operator<=>(const Decimal& other) const
{
    const int scale = std::max(m_scale, other.m_scale);
    const WideNumber a = AtScale(*this, scale);
    const WideNumber b = AtScale(other, scale);
    // Comes before the signs are compared, or a negative zero would be less than zero.
    if (a.IsZero() && b.IsZero())
        return std::strong_ordering::equal;
    if (m_negative != other.m_negative)
        return m_negative ? std::strong_ordering::less : std::strong_ordering::greater;
    // Of two negative numbers the one with the larger magnitude is less.
    return m_negative ? b <=> a : a <=> b;
}

Decimal Decimal::Round(int decimals) const
{
    if (decimals < 0 || decimals > MostScale)
        throw OutOfRangeError("Decimal can only round to between 0 and 28 digits of precision.");
    // Ties go to the even neighbour: 2.5 becomes 2 and 3.5 becomes 4. A number with fewer decimals
    // than asked for is not padded.
    return Fit(WideNumber(WordsOf(*this)), m_scale, m_negative, false, decimals);
}

std::string Decimal::ToString() const
{
    WideNumber number(WordsOf(*this));
    const bool isZero = number.IsZero();
    std::string reversed;
    // Digits come out lowest first. The loop runs at least once more than the scale, which
    // supplies the zeros in front: 5 at scale 2 gives '5', '0', '.', '0', and turned round "0.05".
    for (int digits = 0; digits <= m_scale || !number.IsZero(); ++digits)
    {
        if (digits == m_scale && m_scale > 0)
            reversed += '.';
        reversed += static_cast<char>('0' + number.DivideByTen());
    }
    if (m_negative && !isZero)
        reversed += '-';
    return {reversed.rbegin(), reversed.rend()};
}

Decimal Decimal::Parse(std::string_view text)
{
    text = Trim(text);
    const bool isNegative = text.starts_with('-');
    if (isNegative || text.starts_with('+'))
        text.remove_prefix(1);

    WideNumber number({0, 0, 0});
    int scale = 0;
    bool hasDigits = false, hasPoint = false, hasMore = false;
    for (const char c : text)
    {
        if (c == '.' && !hasPoint)
        {
            hasPoint = true;
            continue;
        }
        // Group separators are skipped wherever they stand between the first digit and the point;
        // their distances are not checked.
        if (c == ',' && hasDigits && !hasPoint)
            continue;
        if (c < '0' || c > '9')
            throw FormatError("Input string was not in a correct format.");
        hasDigits = true;
        // One digit more than fits decides the rounding; those behind it only break a tie.
        if (hasPoint && (scale > MostScale || !number.Fits96Bits()))
        {
            hasMore = hasMore || c != '0';
            continue;
        }
        // A whole part beyond 96 bits is too large whatever follows. Stopping here also bounds the
        // number however long the text is.
        if (!number.Fits96Bits())
            throw OverflowError(OverflowMessage);
        number.MultiplyAndAdd(10, static_cast<uint32_t>(c - '0'));
        scale += hasPoint ? 1 : 0;
    }
    // Catches an empty text, a bare sign and a bare point.
    if (!hasDigits)
        throw FormatError("Input string was not in a correct format.");
    return Fit(number, scale, isNegative, hasMore);
}

bool Decimal::TryParse(std::string_view text, Decimal& result)
{
    try
    {
        // Parse throws before the assignment, so a failure leaves the caller's value as it was.
        result = Parse(text);
        return true;
    }
    catch (const Error&)
    {
        return false;
    }
}

} // namespace base
