/*
 * Checks how numbers become text, how text is read back as a double, and how the byte builder that
 * takes the text encodes and grows. TextOf writes a number into a growing builder, and Written
 * turns the filled part into a string; the round-trip test hands that string to ReadDouble. The
 * expected texts are exact, so a different exponent form or one digit more fails even where the
 * value would be the same.
 */
#include "base/Errors.h"
#include "core/text/NumberText.h"
#include "core/text/UTF8StringBuilder.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <bit>
#include <charconv>
#include <cmath>
#include <limits>
#include <random>

using namespace Brenzo::Core;
using namespace Brenzo::Core::Internal::DoubleConversion;

namespace
{

std::string Written(const UTF8StringBuilder& builder)
{
    // Only the bytes up to offset have been written; the buffer behind them may be longer.
    return std::string(reinterpret_cast<const char*>(builder.buffer.data()), static_cast<size_t>(builder.offset));
}

std::string TextOf(auto number)
{
    UTF8StringBuilder builder(ByteArray(), 0, true);
    // AddNumber returns how many bytes it wrote. That equals the offset here because the builder
    // starts at 0.
    EXPECT_EQ(AddNumber(builder, number), builder.offset);
    return Written(builder);
}

} // namespace

TEST(NumberText, WritesTheShortestText)
{
    constexpr double Infinity = std::numeric_limits<double>::infinity();
    // Plain digits are used from 0.0001 up to just below 1e15, and an exponent outside that range.
    // Minus zero and a negative NaN lose their sign. 9007199254740993 is 2^53 + 1, which no double
    // can hold, so the literal itself is already the number ending in 2.
    const std::pair<double, const char*> cases[] = {
        {0.1, "0.1"},
        {1.0, "1"},
        {-0.0, "0"},
        {1e14, "100000000000000"},
        {1e15, "1E+15"},
        {-1.5e15, "-1.5E+15"},
        {0.0001, "0.0001"},
        {0.00001, "1E-5"},
        {123456.789, "123456.789"},
        {999999999999999.9, "999999999999999.9"},
        {1.7976931348623157e308, "1.7976931348623157E+308"},
        {5e-324, "5E-324"},
        {2.2250738585072009e-308, "2.225073858507201E-308"},
        {9007199254740993.0, "9.007199254740992E+15"},
        {Infinity, "Infinity"},
        {-Infinity, "-Infinity"},
        {-std::numeric_limits<double>::quiet_NaN(), "NaN"},
    };
    for (const auto& [value, text] : cases)
        EXPECT_EQ(TextOf(value), text);

    // A float is shortened by its own precision. Widened to a double first, 0.1f would show digits
    // such as 0.10000000149.
    EXPECT_EQ(TextOf(0.1f), "0.1");
    EXPECT_EQ(TextOf(16777216.0f), "16777216");
    EXPECT_EQ(TextOf(3.4028235e38f), "3.4028235E+38");
    EXPECT_EQ(TextOf(INT64_MIN), "-9223372036854775808");
    EXPECT_EQ(TextOf(UINT64_MAX), "18446744073709551615");
    // The uint8_t has to come out as the number 200 and not as a character; the three texts 200,
    // -7 and 0 are joined without a gap.
    EXPECT_EQ(TextOf(uint8_t(200)) + TextOf(int16_t(-7)) + TextOf(0), "200-70");
}

// Signed messages hold such numbers in this longer form, with its own rules for the exponent.
TEST(NumberText, WritesSeventeenDigitsWhereTheShortestStayOpen)
{
    // The doubles here keep 17 significant digits and the floats nine, which is enough to identify
    // a value of either type.
    EXPECT_EQ(TextOf(3.5844466002796428e+298), "3.5844466002796428E+298");
    EXPECT_EQ(TextOf(8.4816206987030405e+18), "8.4816206987030405E+18");
    EXPECT_EQ(TextOf(397605984.0f), "397605984");
    EXPECT_EQ(TextOf(1999318.25f), "1999318.25");
}

TEST(NumberText, ReadsWhatItWrites)
{
    std::mt19937_64 random(11);
    int32_t longer = 0;
    constexpr int32_t Count = 200'000;
    for (int32_t i = 0; i < Count; ++i)
    {
        // Random bits, unlike random numbers from a range, reach the very large, very small and
        // subnormal values too. They also produce NaN and infinities, which are skipped.
        const auto value = std::bit_cast<double>(random());
        if (!std::isfinite(value))
            continue;
        const std::string text = TextOf(value);
        size_t used = 0;
        ASSERT_EQ(ReadDouble(text, used), value) << text;
        ASSERT_EQ(used, text.size());

        char shortest[32];
        // Without a precision, to_chars gives the shortest digits that read back as the same
        // double, and so serves as the measure.
        const auto end = std::to_chars(shortest, shortest + 32, value, std::chars_format::scientific).ptr;
        const auto digits = [](std::string_view number) {
            number = number.substr(0, number.find_first_of("eE"));
            return std::ranges::count_if(number, [](char c) { return c >= '0' && c <= '9'; });
        };
        // Digits are compared only where TextOf uses an exponent. Plain notation has zeros that
        // are no significant digits: 0.5 would count as two digits against the one of 5e-01.
        if (std::abs(value) >= 1e15 || std::abs(value) < 1e-4)
            longer += digits(text) > digits({shortest, end});
    }
    EXPECT_LT(longer, Count / 200); // the rare ones that stay open
}

TEST(NumberText, ReadsAsFarAsANumberGoes)
{
    // The last column is the number of characters that belong to the number. An exponent without
    // digits is given back, so "1.5e+" uses 3, and a text without any digit uses 0. Exponents too
    // large for 32 bits still have to end in infinity or zero, and a zero stays zero whatever its
    // exponent.
    struct
    {
        const char* text;
        double value;
        size_t used;
    } const cases[] = {
        {"1.5e3,", 1500, 5},
        {"-0.25x", -0.25, 5},
        {"1.e2", 100, 4},
        {"1.5e", 1.5, 3},
        {"1.5e+", 1.5, 3},
        {"1.2.3", 1.2, 3},
        {"-.5", -0.5, 3},
        {"-.", 0, 0},
        {"-inf.", 0, 0},
        {"0.1000000000000000055511151231257827021181583404541015625", 0.1, 57},
        {"123456789012345678901234567890.0", 123456789012345678901234567890.0, 32},
        {"0.000000000000000000000000000000000000000000001e45", 1, 50},
        {"9007199254740993.0", 9007199254740992.0, 18},
        {"1.0e99999999999", std::numeric_limits<double>::infinity(), 15},
        {"1.0e-99999999999", 0, 16},
        {"0.0e99999999999", 0, 15},
    };
    for (const auto& test : cases)
    {
        // Starts at a value that no case expects, so a ReadDouble that leaves it untouched is
        // noticed even where 0 is right.
        size_t used = 99;
        EXPECT_EQ(ReadDouble(test.text, used), test.value) << test.text;
        EXPECT_EQ(used, test.used) << test.text;
    }
}

TEST(UTF8StringBuilder, EncodesCodePoints)
{
    // A lone surrogate such as 0xD83D is encoded in three bytes like other code points of its
    // size. 0x110000 lies beyond the last code point and adds nothing.
    const std::tuple<char32_t, int32_t, std::string> cases[] = {
        {0x7F, 1, "\x7F"},           {0x80, 2, "\xC2\x80"},       {0x20AC, 3, "\xE2\x82\xAC"},
        {0xFFFF, 3, "\xEF\xBF\xBF"}, {0xD83D, 3, "\xED\xA0\xBD"}, {0x1F600, 4, "\xF0\x9F\x98\x80"},
        {0x110000, 0, ""},
    };
    for (const auto& [codePoint, count, bytes] : cases)
    {
        UTF8StringBuilder builder(ByteArray(), 0, true);
        builder.AddCharacter(codePoint);
        EXPECT_EQ(Written(builder), bytes);
        EXPECT_EQ(UTF8StringBuilder::GetNumberOfEncodedBytes(codePoint), count);
    }
}

TEST(UTF8StringBuilder, GrowsOnlyWhenAsked)
{
    // Four bytes with the first one left out: "ab" and 7 fill the other three. The 8 finds no
    // room, and the offset must still be 4 after the throw.
    UTF8StringBuilder fixed(ByteArray(4), 1, false);
    fixed.AddString("ab");
    AddNumber(fixed, 7);
    EXPECT_THROW(AddNumber(fixed, 8), base::OutOfRangeError);
    EXPECT_EQ(fixed.offset, 4);

    UTF8StringBuilder growing(ByteArray(1), 0, true);
    // With one number, AddSubstring takes that many characters from the start, here "ab"; with
    // two, a start and a length, here "de".
    growing.AddSubstring("abcdef", 2);
    growing.AddSubstring("abcdef", 3, 2);
    growing.AddPadding('-', 300);
    growing.AddStringSlow(u"é");
    EXPECT_EQ(Written(growing), "abde" + std::string(300, '-') + "é");
}
