/*
 * Pins down the arithmetic, rounding, parsing, conversion and stored form of Decimal. Tables of
 * operands go through Parse, one operator and ToString, and the results are compared as texts,
 * because equality ignores trailing zeros and would hide a wrong number of decimals. The limits
 * are probed from both sides, and each kind of failure has its own error: OverflowError for range,
 * ArgumentError for a zero divisor or bad words, FormatError for unreadable text.
 */
#include "base/Decimal.h"
#include "base/Errors.h"

#include <gtest/gtest.h>

#include <cmath>
#include <cstdint>
#include <limits>

using namespace base;

namespace
{

// This is 2^96 - 1, the greatest whole number that Parse accepts; one more overflows.
constexpr char Largest[] = "79228162514264337593543950335";

struct Operation
{
    const char* a;
    char operation;
    const char* b;
    const char* expected;
};

Decimal Calculate(const Operation& operation)
{
    const Decimal a = Decimal::Parse(operation.a);
    const Decimal b = Decimal::Parse(operation.b);
    switch (operation.operation)
    {
    case '+':
        return a + b;
    case '-':
        return a - b;
    case '*':
        return a * b;
    // Whatever is not +, - or * divides, so a new kind of operation needs a case of its own here.
    default:
        return a / b;
    }
}

TEST(Decimal, CalculatesExactly)
{
    // Products add up their decimals: 1.50 * -2.0 has 2 + 1 of them, hence -3.000. The sum ending
    // in 033.55 has too many digits for two decimals; with one it would become 033.6, whose digits
    // are Largest + 1, so it ends as a whole number, 034.
    const Operation cases[] = {
        {"0.1", '+', "0.20", "0.30"},
        {"1", '-', "1.00", "0.00"},
        {"-5.5", '+', "2", "-3.5"},
        {Largest, '-', "0.5", "79228162514264337593543950334"}, // half to the even one
        {"7922816251426433759354395033.5", '+', "0.05", "7922816251426433759354395034"},
        {"1.50", '*', "-2.0", "-3.000"},
        {"0.0000000000000000000000000001", '*', "0.5", "0.0000000000000000000000000000"},
        {"0.0000000000000000000000000003", '*', "0.5", "0.0000000000000000000000000002"},
        {"10.00", '/', "2", "5.00"},
        {"1", '/', "8", "0.125"},
        {"1", '/', "3", "0.3333333333333333333333333333"},
        {"-2", '/', "3", "-0.6666666666666666666666666667"},
        {"1", '/', "0.0001", "10000"},
        {Largest, '/', "7", "11318308930609191084791992905"},
    };
    for (const Operation& c : cases)
        EXPECT_EQ(Calculate(c).ToString(), c.expected) << c.a << c.operation << c.b;

    // Rounding cannot rescue the first one: the half lies between 335 and 336, and the even 336 is
    // out of range.
    for (const Operation& c :
         {Operation{Largest, '+', "0.5", ""}, Operation{Largest, '*', "2", ""}, Operation{Largest, '/', "0.1", ""}})
        EXPECT_THROW(Calculate(c), OverflowError) << c.a << c.operation << c.b;
    EXPECT_THROW(Decimal(1) / Decimal(), ArgumentError);
}

TEST(Decimal, ComparesByValue)
{
    EXPECT_EQ(Decimal::Parse("1.0"), Decimal::Parse("1.00"));
    EXPECT_EQ(-Decimal(), Decimal());
    EXPECT_LT(Decimal::Parse("-1.1"), Decimal(-1));
    EXPECT_LT(Decimal(-1), Decimal(1));
    // Both have the same digits and differ only in where the point stands, so comparing digits
    // without aligning them would call these equal.
    EXPECT_GT(Decimal::Parse(Largest), Decimal::Parse("7.9228162514264337593543950335"));
}

TEST(Decimal, ConvertsFromAndToOtherNumbers)
{
    // A float brings seven significant digits and a double fifteen, which removes the binary
    // noise: 0.30000000000000004 becomes 0.3.
    EXPECT_EQ(Decimal(0.1f).ToString(), "0.1");
    EXPECT_EQ(Decimal(1234567.89f).ToString(), "1234568");
    EXPECT_EQ(Decimal(0.1 + 0.2).ToString(), "0.3");
    EXPECT_EQ(Decimal(-1.5e20).ToString(), "-150000000000000000000");
    EXPECT_EQ(Decimal(100.0).ToString(), "100");
    EXPECT_EQ(Decimal(1e-300).ToString(), "0");
    for (const double tooLarge : {8e28, 1e300, -1e29, static_cast<double>(INFINITY), static_cast<double>(NAN)})
        EXPECT_THROW(Decimal{tooLarge}, OverflowError) << tooLarge;

    EXPECT_EQ(Decimal(std::numeric_limits<int64_t>::min()).ToInt64(), std::numeric_limits<int64_t>::min());
    EXPECT_THROW(Decimal::Parse("9223372036854775808").ToInt64(), OverflowError);
    EXPECT_THROW(Decimal(-1).ToUInt64(), OverflowError);
    // The fraction is cut off before the range is checked, so -0.9 fits as 0 while -1 does not.
    EXPECT_EQ(Decimal::Parse("-0.9").ToUInt64(), 0u);
    EXPECT_EQ(Decimal::Parse("-2.9").ToInt64(), -2);
    EXPECT_EQ(Decimal::Parse("-12.345").ToDouble(), -12.345);
}

TEST(Decimal, RoundsHalfToEven)
{
    EXPECT_EQ(Decimal::Parse("2.5").Round().ToString(), "2");
    EXPECT_EQ(Decimal::Parse("-3.5").Round().ToString(), "-4");
    EXPECT_EQ(Decimal::Parse("2.5000001").Round().ToString(), "3");
    EXPECT_EQ(Decimal::Parse("1.005").Round(2).ToString(), "1.00");
    EXPECT_EQ(Decimal::Parse("1.5").Round(2).ToString(), "1.5");
}

TEST(Decimal, ReadsTexts)
{
    EXPECT_EQ(Decimal::Parse(" -1,234.50 ").ToString(), "-1234.50");
    EXPECT_EQ(Decimal::Parse(".5").ToString(), "0.5");
    // Only 28 decimals fit. What is left over here is 5001, more than half, so the last digit goes
    // up to 9; in the next text it is exactly 5, and the even 8 stays.
    EXPECT_EQ(Decimal::Parse("0.12345678901234567890123456785001").ToString(), "0.1234567890123456789012345679");
    EXPECT_EQ(Decimal::Parse("0.12345678901234567890123456785").ToString(), "0.1234567890123456789012345678");
    for (const char* text : {"", "-", ".", "1.2.3", "1e5", "x", "1 2"})
        EXPECT_THROW(Decimal::Parse(text), FormatError) << text;
    EXPECT_THROW(Decimal::Parse("79228162514264337593543950336"), OverflowError);
    Decimal kept(5);
    EXPECT_FALSE(Decimal::TryParse("x", kept));
    EXPECT_EQ(kept, Decimal(5));
}

TEST(Decimal, KeepsItsStoredWords)
{
    const Decimal value = Decimal::Parse("-1234567890123456789012345.678");
    EXPECT_EQ(Decimal::FromBits(value.Bits()).ToString(), "-1234567890123456789012345.678");
    // The last word holds the sign in its top bit and the number of decimals from bit 16 on: two
    // decimals and a minus give 0x80020000. More than 28 decimals, or a bit set below bit 16, is
    // refused.
    EXPECT_EQ(Decimal::Parse("-0.01").Bits(), (std::array<int32_t, 4>{1, 0, 0, static_cast<int32_t>(0x80020000)}));
    EXPECT_THROW(Decimal::FromBits({1, 0, 0, 29 << 16}), ArgumentError);
    EXPECT_THROW(Decimal::FromBits({1, 0, 0, 1}), ArgumentError);
}

} // namespace
