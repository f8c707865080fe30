/*
 * Checks how values become text, singly through ToText and within composite strings through Format
 * and TryFormat. Each table pairs a value and a format with the expected text, and ExpectTexts
 * runs them all. The last test feeds broken formats to both composite functions, of which one
 * throws and the other reports false and keeps its target.
 */
#include "base/Errors.h"
#include "base/Format.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

using namespace base;

namespace
{

// The gap between 0 and 4 leaves values without a name, such as 3, which have to come out as
// numbers.
enum class Rarity
{
    Common,
    Rare = 4,
};
ENUM_NAMES(Rarity, Common, Rare)

struct OneValue
{
    FormatArgument value;
    const char* format;
    const char* expected;
};

void ExpectTexts(std::initializer_list<OneValue> cases)
{
    for (const OneValue& c : cases)
        EXPECT_EQ(ToText(c.value, c.format), c.expected) << c.format;
}

TEST(Format, WritesIntegers)
{
    // D2 counts digits without the sign, so -7 gives -07. The -1 is an int, hence eight
    // hexadecimal digits. A # shows no digit for zero, so "#,###" leaves nothing of 0 where "#,0"
    // keeps it.
    ExpectTexts({
        {0, "", "0"},
        {-5, "", "-5"},
        {std::numeric_limits<int64_t>::min(), "", "-9223372036854775808"},
        {std::numeric_limits<int64_t>::min(), "N0", "-9,223,372,036,854,775,808"},
        {std::numeric_limits<uint64_t>::max(), "G", "18446744073709551615"},
        {7, "D2", "07"},
        {-7, "D2", "-07"},
        {123, "D2", "123"},
        {11, "X2", "0B"},
        {255, "x2", "ff"},
        {-1, "X2", "FFFFFFFF"},
        {7, "00", "07"},
        {-7, "000", "-007"},
        {1234, "00", "1234"},
        {0, "N0", "0"},
        {999, "N0", "999"},
        {1000, "N0", "1,000"},
        {-1234567, "N0", "-1,234,567"},
        {1234, "N2", "1,234.00"},
        {1234, "F2", "1234.00"},
        {0, "#,0", "0"},
        {1234567, "#,0", "1,234,567"},
        {0, "#,###", ""},
        {12, "#,###", "12"},
        {12345, "#,###", "12,345"},
        {5, "0.0", "5.0"},
        {1234, "00,000", "01,234"},
    });
}

TEST(Format, WritesFloats)
{
    // Halves go away from zero, unlike in Decimal::Round, and they are judged by the decimal
    // digits: 2.675 is stored slightly below the half and still gives 2.68. A sign goes when only
    // zeros remain, as with -0.4f. Without a format, 12345678.0f stays plain because all its eight
    // digits count, while 1e7f has only one and gets an exponent.
    ExpectTexts({
        {0.1f, "", "0.1"},
        {0.1 + 0.2, "", "0.30000000000000004"},
        {0.1 + 0.2, "G15", "0.3"},
        {-0.0, "", "0"},
        {1.0f / 3, "", "0.33333334"},
        {0.0001, "", "0.0001"},
        {0.00001, "", "1E-05"},
        {1234567.0f, "", "1234567"},
        {12345678.0f, "", "12345678"},
        {1e7f, "", "1E+07"},
        {1e15, "", "1E+15"},
        {1.5e300, "", "1.5E+300"},
        {std::nan(""), "0.0", "NaN"},
        {-std::numeric_limits<float>::infinity(), "N0", "-Infinity"},
        {999.5f, "#,0", "1,000"},
        {16777216.0f, "#,0", "16,777,216"},
        {2.5f, "0", "3"},
        {-2.5f, "0", "-3"},
        {-0.4f, "0", "0"},
        {-0.4f, "F0", "0"},
        {2.675, "F2", "2.68"},
        {0.285 * 100, "N0", "29"}, // a hair below the half
        {9500000 / 1000000.0f, "#.##", "9.5"},
        {0.05f, "0.0", "0.1"},
        {0.04f, "0.0", "0.0"},
        {9.96f, "f1", "10.0"},
        {99.95f, "0.0", "100.0"},
        {0.5f, "0.00", "0.50"},
        {1234.567f, "N1", "1,234.6"},
        {0.5f, "#.##", ".5"},
        {2.001f, "#.##", "2"},
        {0.05, "0.0#", "0.05"},
        {123.456f, "G2", "1.2E+02"},
    });
}

TEST(Format, WritesOtherKinds)
{
    ExpectTexts({
        {true, "", "True"},
        {nullptr, "00", ""},
        {'x', "", "x"},
        {u'é', "", "é"},
        {Rarity::Rare, "", "Rare"},
        {Rarity::Rare, "D", "4"},
        {static_cast<Rarity>(3), "", "3"},
        {Decimal::Parse("12.50"), "", "12.50"},
        {Decimal::Parse("1234.565"), "N2", "1,234.57"},
        {TimeSpan(1, 2, 3), "", "01:02:03"},
        {DateTime(2023, 10, 31), "dd-MM-yyyy", "31-10-2023"},
        {"text", "00", "text"},
    });
}

TEST(Format, FillsComposites)
{
    // The width after the comma counts characters and not bytes, so "né" gets three blanks to
    // reach 5. It never cuts: 1234 stays whole in a width of 3.
    EXPECT_EQ(Format("WeaponLevel_{0,2:00}", 3), "WeaponLevel_03");
    EXPECT_EQ(Format("Stage{0, 2:00}_{1,3:000}", 3, 14), "Stage03_014");
    EXPECT_EQ(Format("[{0,5}|{0,-5}|{1,3}]", "né", 1234), "[   né|né   |1234]");
    // Of the three closing braces the first ends the item and the other two make one literal
    // brace. A null argument leaves nothing.
    EXPECT_EQ(Format("{{{1:0.0}}} {0}", nullptr, 0.25f), "{0.3} ");
    EXPECT_EQ(Format("{0:yyyy-MM-dd}", DateTime(2024, 2, 9)), "2024-02-09");
    EXPECT_EQ(Format("plain"), "plain");
}

TEST(Format, TellsBrokenFormats)
{
    for (const char* format : {"{", "}", "{0", "{}", "{a}", "{1}", "{-1}", "{0:", "{0,}", "{0,x}", "{ 0}", "{0:0{0}",
                               "{0}}", "{99999999999}", "{0:Q2}", "{0:0%}", "{0:0.0.0}"})
    {
        EXPECT_THROW(Format(format, 1), FormatError) << format;
        // "{0}}" goes wrong only after its item is complete, so TryFormat must not let a
        // half-finished text reach the target.
        std::string kept = "kept";
        EXPECT_FALSE(TryFormat(kept, format, 1)) << format;
        EXPECT_EQ(kept, "kept");
    }
}

} // namespace
