/*
 * Checks the text helpers: conversion between UTF-8 and UTF-16, comparing and trimming, parsing of
 * numbers and truth values, and enum names in both directions. Parse tells malformed text
 * (FormatError) from well-formed numbers out of range (OverflowError), whereas TryParse returns
 * false and leaves its target alone.
 */
#include "base/Enum.h"
#include "base/Errors.h"
#include "base/Parse.h"
#include "base/Text.h"

#include <gtest/gtest.h>

#include <cmath>
#include <cstdint>

using namespace base;

namespace
{

TEST(Text, ConvertsBetweenEncodings)
{
    // The four characters take one to four bytes in UTF-8. In UTF-16 the last one needs a
    // surrogate pair, hence a length of 5.
    const std::string utf8 = "a\u00e9\u20ac\U0001F600";
    const std::u16string utf16 = u"a\u00e9\u20ac\U0001F600";
    EXPECT_EQ(ToUtf16(utf8), utf16);
    EXPECT_EQ(ToUtf8(utf16), utf8);
    EXPECT_EQ(Utf16Length(utf8), 5u);
}

TEST(Text, ReplacesBrokenInput)
{
    // A sequence that begins correctly and breaks off becomes one replacement character, as E2 82
    // does. Where the second byte can never follow the first, as in ED A0 80, each byte is
    // replaced by itself.
    const std::pair<std::string_view, std::u16string_view> cases[] = {
        {"\xFFz", u"\uFFFDz"},                             // no lead byte
        {"\xC0\x80", u"\uFFFD\uFFFD"},                     // longer than needed
        {"\xE2\x82z", u"\uFFFDz"},                         // cut short
        {"\xED\xA0\x80", u"\uFFFD\uFFFD\uFFFD"},           // a surrogate
        {"\xF4\x90\x80\x80", u"\uFFFD\uFFFD\uFFFD\uFFFD"}, // out of range
        {"\xF0\x9F\x98", u"\uFFFD"},                       // the end of the text
    };
    for (const auto& [utf8, expected] : cases)
    {
        EXPECT_EQ(ToUtf16(utf8), expected);
        EXPECT_EQ(Utf16Length(utf8), expected.size());
    }
    const std::u16string halves = {0xDE00, u'a', 0xD83D};
    EXPECT_EQ(ToUtf8(halves), "\uFFFDa\uFFFD");
}

TEST(Text, ComparesAndTrims)
{
    EXPECT_TRUE(EqualsIgnoreCase("Zombie_Z1", "zOMBIE_z1"));
    EXPECT_FALSE(EqualsIgnoreCase("zombie", "zombies"));
    // These two differ in the same single bit as an upper and a lower case letter, so ignoring
    // that bit alone would make them equal.
    EXPECT_FALSE(EqualsIgnoreCase("[", "{"));
    EXPECT_EQ(ToUpperAscii("\u00e9a-z{"), "\u00e9A-Z{");
    EXPECT_EQ(Trim(" \t a b\r\n"), "a b");
    EXPECT_EQ(Trim(" \n"), "");
}

TEST(Parse, ReadsIntegers)
{
    EXPECT_EQ(Parse<int>(" 12 "), 12);
    EXPECT_EQ(Parse<int>("+12"), 12);
    EXPECT_EQ(Parse<int8_t>("-128"), -128);
    EXPECT_EQ(Parse<uint64_t>("18446744073709551615"), UINT64_MAX);
    // Group commas are refused for integers, though the floats below accept them.
    for (const char* text : {"", " ", "12.5", "abc", "1 2", "1,000", "+-1", "-", "0x1"})
        EXPECT_THROW(Parse<int>(text), FormatError) << text;
    EXPECT_THROW(Parse<int>("2147483648"), OverflowError);
    // "-1" is a proper number that does not fit, "-x" is no number at all; the errors differ
    // accordingly.
    EXPECT_THROW(Parse<unsigned>("-1"), OverflowError);
    EXPECT_THROW(Parse<unsigned>("-x"), FormatError);

    int kept = 5;
    EXPECT_FALSE(TryParse("2147483648", kept));
    EXPECT_EQ(kept, 5);
}

TEST(Parse, ReadsFloatsAndTruthValues)
{
    EXPECT_EQ(Parse<float>(" -1,234.5 "), -1234.5f);
    EXPECT_EQ(Parse<double>("+1.5E-3"), 0.0015);
    EXPECT_EQ(Parse<double>(".5"), 0.5);
    EXPECT_TRUE(std::isnan(Parse<double>("NaN")));
    EXPECT_EQ(Parse<double>("-Infinity"), -INFINITY);
    // std::from_chars would take "inf" and "nan(1)", but here only the spellings NaN and Infinity
    // count.
    for (const char* text : {"", "1.2.3", "1e", "inf", "nan(1)", "--1", "1,5x", "e5"})
        EXPECT_THROW(Parse<double>(text), FormatError) << text;
    EXPECT_THROW(Parse<float>("1e39"), OverflowError);

    EXPECT_TRUE(Parse<bool>(" TRUE "));
    EXPECT_FALSE(Parse<bool>("false"));
    EXPECT_THROW(Parse<bool>("1"), FormatError);
}

// The underlying type is a character type, so a value without a name must be written as the number
// 3 and not as the character with that code.
enum class Weapon : int8_t
{
    None = -1,
    Pistol,
    Shotgun = 7,
};
ENUM_NAMES(Weapon, None, Pistol, Shotgun)

TEST(Enum, KnowsItsNamesBothWays)
{
    EXPECT_EQ(EnumToText(Weapon::None), "None");
    EXPECT_EQ(EnumToText(static_cast<Weapon>(3)), "3");
    EXPECT_EQ(EnumFromName<Weapon>("Shotgun"), Weapon::Shotgun);
    EXPECT_EQ(EnumFromName<Weapon>("shotgun"), std::nullopt);
    EXPECT_EQ(EnumFromNameIgnoreCase<Weapon>("shotgun"), Weapon::Shotgun);
}

} // namespace
