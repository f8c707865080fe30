/*
 * Checks the two forms in which a DataNode is stored, JSON text and binary. Both must give back an
 * equal tree, and both must answer bad input with a FormatError. For JSON the tests also look at
 * the message and at the place, file and line, which a node or an error carries. The binary tests
 * build their input by parsing JSON first.
 */
#include "engine/data/Binary.h"
#include "engine/data/Json.h"

#include "base/Errors.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::HasSubstr;

namespace
{

// Gives the text of the FormatError, or an empty string if the input was accepted, so that a
// missing error fails the HasSubstr checks. Other exceptions pass through.
std::string MessageOf(std::string_view text)
{
    try
    {
        ParseJson(text, "zombies/Walker.asset.json");
    }
    catch (const base::FormatError& error)
    {
        return error.what();
    }
    return {};
}

} // namespace

TEST(Json, NodesKnowTheirPlace)
{
    const DataNode data =
        ParseJson("{\n  // how fast it walks\n  \"speed\": 1.5,\n  \"health\":\n  12\n}", "Walker.json");
    EXPECT_EQ(data["speed"].Place(), "Walker.json:3");
    EXPECT_EQ(data["health"].Place(), "Walker.json:5");
    EXPECT_EQ(data["health"].AsInteger(), 12);
}

TEST(Json, FaultsNameTheirPlace)
{
    EXPECT_THAT(MessageOf("{\n\"a\": 1,\n\"a\": 2}"), HasSubstr("zombies/Walker.asset.json:3: 'a' stands here twice"));
    EXPECT_THAT(MessageOf("{\n\"a\": ,}"), HasSubstr("zombies/Walker.asset.json:2: "));
    EXPECT_THAT(MessageOf("{} {}"), HasSubstr("zombies/Walker.asset.json:1: "));
    // The depth has a limit, so a hundred thousand open brackets end in an error rather than an
    // exhausted stack.
    EXPECT_THAT(MessageOf(std::string(100'000, '[')), HasSubstr("nested too deeply"));
    EXPECT_THAT(MessageOf(""), HasSubstr("zombies/Walker.asset.json:1: "));
}

TEST(Json, KeepsOrderAndShortNumbers)
{
    DataNode data;
    data.Set("speed", 0.1f);
    // This is -(2^53 + 1), which a double cannot hold, so integers must not pass through one.
    // Likewise 0.1f must not show the digits a double would add, and 2.0 keeps its point to stay a
    // fraction.
    data.Set("count", int64_t(-9'007'199'254'740'993));
    data.Set("name", "Grüße");
    data.Set("list", DataNode::List{true, {}, 2.0});
    const std::string text = R"({"speed":0.1,"count":-9007199254740993,"name":"Grüße","list":[true,null,2.0]})";
    EXPECT_EQ(ToJson(data), text);
    EXPECT_EQ(ParseJson(text, ""), data);
}

TEST(Binary, BringsBackWhatWasWritten)
{
    const DataNode data = ParseJson(R"({"a": [0, -1, 9223372036854775807, -9223372036854775808, 0.1, 3.141592653589793,
                                        1e300, true, false, null, "", "a"], "b": {"a": {}}, "c": []})",
                                    "");
    EXPECT_EQ(ParseBinary(ToBinary(data)), data);
}

TEST(Binary, RefusesEveryDamage)
{
    const std::vector<std::byte> whole = ToBinary(ParseJson(R"({"list": [1, 2.5, "text"], "map": {"x": 7}})", ""));
    // Every shorter beginning must be refused, the empty one included.
    for (size_t size = 0; size < whole.size(); ++size)
        EXPECT_THROW(ParseBinary(std::span(whole).first(size)), base::FormatError) << size;

    std::vector<std::byte> huge = whole;
    // The four bytes after the first carry seven bits each, all set: 2^28 - 1 elements. The count
    // has to be checked against the bytes that remain before memory is taken for it.
    const std::byte count[] = {std::byte(7), std::byte(0xff), std::byte(0xff), std::byte(0xff), std::byte(0x7f)};
    huge.insert(huge.end() - 10, std::begin(count), std::end(count)); // a list of 268 million in ten bytes
    EXPECT_THROW(ParseBinary(huge), base::FormatError);
}
