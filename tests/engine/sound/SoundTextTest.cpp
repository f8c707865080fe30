/*
 * Checks what is said about faulty descriptions of sound events and mixers. Each text is parsed
 * and read with a single known clip, and the complaint must begin with the source's name, the line
 * and the path to the mistake. For mixers it is enough that a format error is thrown.
 */
#include "base/Errors.h"
#include "engine/data/Json.h"
#include "engine/sound/SoundEvent.h"
#include "engine/sound/SoundMixer.h"

#include <gtest/gtest.h>

namespace engine
{
namespace
{

// The text of the format error, or an empty text when the events could be read. Errors of other
// kinds pass through and fail the test.
std::string ComplaintAbout(std::string_view text)
{
    try
    {
        const auto clip = SoundSamples::FromValues(std::vector<float>(10), 1000);
        // Names other than "clip" get an empty list, which is how the reader learns that there is
        // no such clip.
        ReadSoundEvents(ParseJson(text, "a.json"), [&](const std::string& name) {
            return name == "clip" ? std::vector{clip} : std::vector<std::shared_ptr<const SoundSamples>>();
        });
        return "";
    }
    catch (const base::FormatError& error)
    {
        return error.what();
    }
}

TEST(SoundText, MistakesAreReportedWithTheirPlace)
{
    const struct
    {
        std::string_view text;
        std::string_view complaint;
    } cases[] = {
        {R"({"events": {"A": "clap"}})", "events/A: there is no clip \"clap\""},
        {R"({"events": {"A": {"play": "clip", "volum": 1}}})", "events/A/volum: nothing here is named so"},
        {R"({"events": {"A": {"play": "clip", "pitch": [2, 1]}}})", "events/A/pitch: the smaller"},
        {R"({"events": {"A": {"play": {"play": "clip", "again": 2}, "again": 3}}})",
         "events/A/play: what is drawn again"},
        {R"({"events": {"A": {"play": ["clip", {"play": "clip", "range": [1, 2]}]}}})",
         "events/A/play/1: group, range"},
        {R"({"events": {"A": {"sequence": ["clip", 3]}}})", "events/A/sequence/1: "},
        {R"({"event": {}})", "event: nothing here is named so"},
    };
    // Compares the beginning only, so "events/A/sequence/1: " pins down the place (the second
    // entry, counted from 0) and leaves the wording free.
    for (const auto& [text, complaint] : cases)
        EXPECT_TRUE(ComplaintAbout(text).starts_with("a.json:1: " + std::string(complaint))) << text << "\n"
                                                                                             << ComplaintAbout(text);
    // The counterpart to the table: a correct text gives no complaint.
    EXPECT_EQ(ComplaintAbout(R"({"events": {"A": ["clip", {"play": "clip", "volume": [-3, 0]}]}})"), "");
    // Fifty lists within each other must be refused; with which words is left open.
    EXPECT_NE(ComplaintAbout("{\"events\": {\"A\": " + std::string(50, '[') + std::string(50, ']') + "}}"), "");
    // Two groups side by side at the top are refused.
    EXPECT_THROW(SoundMixer(ParseJson(R"({"groups": {"Audio": {}, "Other": {}}})", "a.json")), base::FormatError);
    // "Music" is not among the groups, so the value has nothing to set.
    EXPECT_THROW(SoundMixer(ParseJson(R"({"groups": {"Audio": {}}, "values": {"a": {"volume": "Music"}}})", "a.json")),
                 base::FormatError);
}

} // namespace
} // namespace engine
