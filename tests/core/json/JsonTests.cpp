/*
 * Sends texts and values through the JSON reader and writer and compares the results. Damaged
 * texts are read and written back, so that one string shows the kinds, the order of keys and what
 * was dropped; a text that cannot be read gives a null value. The writer tests cover the
 * conversion of C++ values, escaping, layout, and a buffer that has to serve the next call after a
 * failure or a very long text.
 */
#include "base/Errors.h"
#include "core/json/JSON.h"
#include "core/text/StringUtils.h"

#include <gtest/gtest.h>

#include <map>

using namespace Brenzo::Core;
using namespace std::string_literals;

namespace
{

enum class Weather
{
    Rain,
    Fog,
};
ENUM_NAMES(Weather, Rain, Fog)

struct Case
{
    std::string text;
    std::string expected;
};

const std::string Broken = "null";

} // namespace

TEST(JsonReader, GivesTheKindsOfTheTexts)
{
    const JsonValue tree = JSON::Deserialise(R"( {"i":42, "f":42.0, "t":"x", "y":true, "n":null, "l":[], "m":{}} )");
    const JsonMap& map = *tree.As<JsonMap>();
    EXPECT_EQ(*map.At("i").As<int64_t>(), 42);
    EXPECT_EQ(*map.At("f").As<double>(), 42.0);
    EXPECT_EQ(*map.At("t").As<std::string>(), "x");
    EXPECT_TRUE(*map.At("y").As<bool>());
    EXPECT_TRUE(map.At("n").IsNull());
    EXPECT_TRUE(map.At("l").As<JsonList>()->empty());
    EXPECT_TRUE(map.At("m").As<JsonMap>()->empty());
    // As converts nothing: 42 is held as int64_t, so asking for a double gives a null pointer.
    EXPECT_EQ(map.At("i").As<double>(), nullptr);
}

// Replies and stored texts were read this way from the first version on: each rule is relied upon somewhere.
TEST(JsonReader, ReadsDamagedTextByItsRules)
{
    // Integers wrap at 64 bits: 2^63 becomes the smallest int64_t, and -(2^64 + 1) becomes -1. An
    // exponent needs a decimal point before it, so 1.5e3 is 1500 but 1e5 spoils the whole text. A
    // repeated key keeps its first place and takes the last value. In a list, missing and spare
    // commas are tolerated, and a stray brace becomes a null entry.
    const Case cases[] = {
        {"", Broken},
        {" \t\r\n", Broken},
        {"42", "42"},
        {"-", "0"},
        {"-.", "0"},
        {"[-.5,-.x]", Broken},
        {"1.x", "1"},
        {"9223372036854775808", "-9223372036854775808"},
        {"-18446744073709551617", "-1"},
        {R"({"a":1e5})", Broken},
        {R"({"a":1.5e3})", R"({"a":1500})"},
        {R"({"a":1.0e400,"b":-0.1e-400})", R"({"a":Infinity,"b":0})"},
        {R"({"a":1,"b":2,"a":3})", R"({"a":3,"b":2})"},
        {R"({"b":1,"a":2})", R"({"b":1,"a":2})"},
        {"[1,,2,]", "[1,2]"},
        {"[1 2]", "[1,2]"},
        {"[1}2]", "[1,null,2]"},
        {R"({"a":nan})", R"({"a":null})"},
        {"[nan]", Broken},
        {R"({"a":1)", Broken},
        {R"({"a" 1})", Broken},
        {R"({"a":{"b":x y},"c":1})", R"({"a":null})"}, // the first brace left over closes the outer object
        {R"({"a":1} word)", R"({"a":1})"},
        {"\"abc", R"("abc")"},
        {R"("a\xb\/\\\"\b\f\n\r\t")", R"("ab/\\\"\b\f\n\r\t")"},
        {"\"abc\\", R"("abc")"},
        {"\v1", Broken},
        {"[1,\xFF 2]", Broken},
    };
    for (const Case& test : cases)
        EXPECT_EQ(JSON::Serialise(JSON::Deserialise(test.text)), test.expected) << test.text;
}

TEST(JsonReader, DecodesCharactersByTheirFirstByte)
{
    // The first byte fixes the length, and the payload bits are joined unchecked: C3 with the
    // quote, 0x22, gives (3 << 6) | 0x22 = 0xE2, which is â. C1 81 gives (1 << 6) | 1 = 0x41, an
    // A. F7 BF BF BF gives 0x1FFFFF, beyond the last code point 0x10FFFF, and becomes U+FFFD.
    const Case cases[] = {
        {R"("\u00e9\u20AC")", "é€"},
        {R"("\ud83d\ude00")", "😀"},
        {"\"é€😀\"", "é€😀"},
        {"\"\xC3\"abc\"", "âabc"},     // the quote is taken for the second byte
        {"\"ab\xE2\x82", "ab"},        // cut off inside a character
        {"\"\x80\xBFz\"", "\u0080¿z"}, // bytes that continue nothing
        {"\"\xC1\x81\"", "A"},         // longer than needed
        {"\"\xF7\xBF\xBF\xBF\"", "\uFFFD"},
    };
    for (const Case& test : cases)
        EXPECT_EQ(*JSON::Deserialise(test.text).As<std::string>(), test.expected) << test.text;
}

TEST(JsonReader, FailsOnABrokenEscapeOnly)
{
    // Wrong hex digits, a text that ends inside the escape, and a blank where a digit belongs.
    for (const std::string text : {R"("\u00zz")", R"({"a":["\u12)", R"("\u 123")"})
        EXPECT_THROW(JSON::Deserialise(text), base::FormatError) << text;
}

TEST(JsonReader, EndsOnDeepAndLongNonsense)
{
    const auto nested = [](size_t levels) { return std::string(levels, '[') + std::string(levels, ']'); };
    EXPECT_EQ(JSON::Serialise(JSON::Deserialise(nested(512))), nested(512));
    // One level above the limit makes the whole text unreadable, so millions of brackets cannot
    // use up the stack.
    EXPECT_TRUE(JSON::Deserialise(nested(513)).IsNull());
    EXPECT_TRUE(JSON::Deserialise(std::string(5'000'000, '[')).IsNull());

    // Levels that ended early do not count.
    std::string broken = "[";
    for (int32_t i = 0; i < 1000; ++i)
        broken += "{x},";
    // Each {x} leaves two nulls, one for the object that failed at x and one for its left-over
    // brace, so 1000 rounds give 2000 entries.
    EXPECT_EQ(JSON::Deserialise(broken + "]").As<JsonList>()->size(), 2000u);

    const JsonValue signs = JSON::Deserialise("[" + std::string(1'000'000, '-') + "]");
    EXPECT_EQ(signs.As<JsonList>()->size(), 1'000'000u);
}

TEST(JsonWriter, WritesEveryKindOfValue)
{
    // A null C string is written as null, int8_t as a number and not as a character, an enum by
    // its name, and a date with the month first. Map keys become text, so 7 is written in quotes.
    const JsonMap values{
        {"none", nullptr},
        {"text", "a/b"},
        {"no text", static_cast<const char*>(nullptr)},
        {"yes", true},
        {"character", u'é'},
        {"smallest", INT64_MIN},
        {"largest", UINT64_MAX},
        {"byte", int8_t(-5)},
        {"single", 0.1f},
        {"double", 0.1},
        {"whole", 1.0},
        {"decimal", base::Decimal::Parse("12.50")},
        {"name", Weather::Fog},
        {"date", base::DateTime(2031, 4, 9, 12, 30)},
        {"list", std::vector<int32_t>{1, 2}},
        {"map", std::map<int32_t, std::string>{{7, "seven"}, {8, "eight"}}},
    };
    EXPECT_EQ(JSON::Serialise(values),
              R"({"none":null,"text":"a/b","no text":null,"yes":true,"character":"\u00e9",)"
              R"("smallest":-9223372036854775808,"largest":18446744073709551615,"byte":-5,"single":0.1,"double":0.1,)"
              R"("whole":1,"decimal":12.5,"name":"Fog","date":"04/09/2031 12:30:00","list":[1,2],)"
              R"("map":{"7":"seven","8":"eight"}})");
}

TEST(JsonWriter, EscapesOrKeepsCharacters)
{
    // Keeping applies to characters without a short escape: é and the byte 0x01 stay as they are,
    // while quotes, backslashes and tabs are escaped either way. The s suffix carries the zero
    // byte, at which a plain literal would end.
    struct
    {
        std::string text;
        std::string escaped;
        std::string kept;
    } const cases[] = {
        {"é", R"("\u00e9")", "\"é\""},
        {"😀", R"("\ud83d\ude00")", "\"😀\""},
        {"a\tb\"\\\n\r\f\b/", R"("a\tb\"\\\n\r\f\b/")", R"("a\tb\"\\\n\r\f\b/")"},
        {"\x01\v\x7F\0."s, R"("\u0001\u000b\u007f\u0000.")", "\"\x01\v\x7F\0.\""s},
        {"0123456789~ é 0123456789", R"("0123456789~ \u00e9 0123456789")", "\"0123456789~ é 0123456789\""},
    };
    for (const auto& test : cases)
    {
        EXPECT_EQ(JSON::Serialise(test.text), test.escaped);
        EXPECT_EQ(JSON::Serialise(test.text, false, true), test.kept);
    }
    const std::vector<uint8_t> bytes = JSON::SerialiseToUtf8("é", false, true);
    EXPECT_EQ(bytes, (std::vector<uint8_t>{'"', 0xC3, 0xA9, '"'}));
}

TEST(JsonWriter, DropsHalfACharacterAtTheEndAndRefusesOneInside)
{
    // The reader lets half a surrogate pair through and the writer judges it. At the very end it
    // is dropped, elsewhere it throws, also for a low half followed by a high one, since the first
    // already stands alone.
    for (const bool raw : {false, true})
    {
        EXPECT_EQ(JSON::Serialise(JSON::Deserialise(R"("ab\ud83d")"), false, raw), R"("ab")");
        for (const char* text : {R"("\ud83dab")", R"("\ude00ab")", R"("\ud83d\ud83d")", R"("\ude00\ud83d")"})
            EXPECT_THROW(JSON::Serialise(JSON::Deserialise(text), false, raw), base::ArgumentError) << text;
    }
    EXPECT_EQ(JSON::Serialise(JsonList{1}), "[1]"); // the thread's buffer is whole again
}

TEST(JsonWriter, LaysOutForReaders)
{
    // Lists open on a new line and objects stay behind their key. An empty one still gets its
    // blank line.
    const JsonValue tree = JSON::Deserialise(R"({"a":1,"b":[true,null],"c":{},"d":[]})");
    EXPECT_EQ(JSON::Serialise(tree, true), "{\n\t\"a\": 1,\n\t\"b\": \n\t[\n\t\ttrue,\n\t\tnull\n\t],\n"
                                           "\t\"c\": {\n\n\t},\n\t\"d\": \n\t[\n\n\t]\n}");
    EXPECT_EQ(JSON::Serialise(JsonList(), true), "\n[\n\n]");
}

TEST(JsonWriter, OutgrowsItsBuffer)
{
    const std::string longText(700'000, 'x');
    const JsonList list{longText, 1, longText};
    for (int32_t i = 0; i < 2; ++i)
        EXPECT_EQ(JSON::Serialise(list), "[\"" + longText + "\",1,\"" + longText + "\"]");
}

TEST(JsonValue, CopiesWholeTreesAndTakesItsOwnParts)
{
    JsonValue tree = JSON::Deserialise(R"({"a":{"b":[1,"two"]}})");
    const JsonValue copy = tree;
    // The source lies inside the tree it replaces, so it has to be taken out before the old tree
    // is freed.
    tree = *tree.As<JsonMap>()->Find("a");
    tree.As<JsonMap>()->Set("b", 5);
    EXPECT_EQ(JSON::Serialise(tree), R"({"b":5})");
    EXPECT_EQ(JSON::Serialise(copy), R"({"a":{"b":[1,"two"]}})");
    EXPECT_EQ(JsonValue(1.5).ToString() + JsonValue("x").ToString() + JsonValue().ToString(), "1.5x");
}
