/*
 * Takes sound recipes from JSON to rendered samples, and on through packing, a bundle and a bank
 * to events a game can post. The plain tests compare samples, inherited recipes and error
 * messages. The fixture's tests pack a recipe into a bundle in memory, load it and watch the
 * events come and go with the bank. The one recipe for wind serves most of them, as it has a loop,
 * two channels and two variations at once.
 */
#include "pack/sounds/SoundRecipe.h"

#include "base/Errors.h"
#include "engine/Probe.h"
#include "engine/assets/AssetBundle.h"
#include "engine/assets/ZipBundle.h"
#include "engine/data/Binary.h"
#include "engine/data/Json.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundSamples.h"
#include "engine/sound/SoundSet.h"
#include "pack/sounds/OggFile.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

namespace pack
{
namespace
{

using engine::ParseJson;

constexpr std::string_view Wind = R"({
    "clips": {"wind": {"length": 2, "loop": true, "stereo": true, "variations": 2, "peak": -6, "layers": [
        {"noise": "pink", "lowpass": 400}, {"tone": "sine", "pitch": 100, "level": -6}]}},
    "events": {"Wind": {"play": "wind", "loop": true}}})";

TEST(SoundRecipe, RendersTheSameEachTimeAndVariationsDiffer)
{
    const std::vector<RenderedClip> clips = RenderClips(ParseJson(Wind, "wind"));
    ASSERT_EQ(clips.size(), 2u);
    EXPECT_EQ(clips[0].samples, RenderClips(ParseJson(Wind, "wind"))[0].samples);
    EXPECT_NE(clips[0].samples, clips[1].samples);
    // Samples of both channels lie in one list: two seconds, times the rate, times two channels.
    EXPECT_EQ(clips[0].samples.size(), static_cast<size_t>(2 * clips[0].rate * 2));
    // A peak of -6 decibels is 10^(-6/20), about 0.501. The larger swing of the two directions
    // counts, as a wave needn't be symmetrical.
    const auto [least, most] = std::ranges::minmax_element(clips[0].samples);
    EXPECT_NEAR(std::max(-*least, *most), 0.501f, 0.001f) << "the peak asked for";
}

TEST(SoundRecipe, AnotherThroatMakesTheSameSounds)
{
    // Stands in for the files. The path in "like" is resolved from the folder of the file that
    // names it, so "../Player/Body" seen from Heroes becomes Player/Body.sound.json.
    const auto read = [](const std::string& file) -> std::string {
        if (file == "Heroes/Tall.sound.json")
            return R"({"like": "../Player/Body", "pitch": 0.5, "size": 2})";
        EXPECT_EQ(file, "Player/Body.sound.json");
        return R"({"clips": {"gasp": {"length": 1, "layers": [
            {"voice": "a", "pitch": 100}, {"voice": "a", "pitch": [100, 80], "size": 1.5},
            {"voice": "a", "pitch": [[0, 100], [1, 80]]}, {"tone": "sine", "pitch": 100}]}},
            "events": {"Gasp": {"play": "gasp"}}})";
    };
    // Pitch and size are factors here: 100 becomes 50 and a size of 1.5 becomes 3, while a voice
    // without a size gets 2. In a list of points only the pitches are scaled, not their times. The
    // sine layer stays at 100 because it is no voice.
    EXPECT_EQ(ReadSoundFile("Heroes/Tall.sound.json", read), ParseJson(R"({"clips": {"gasp": {"length": 1, "layers": [
                  {"voice": "a", "pitch": 50.0, "size": 2.0}, {"voice": "a", "pitch": [50.0, 40.0], "size": 3.0},
                  {"voice": "a", "pitch": [[0, 50.0], [1, 40.0]], "size": 2.0}, {"tone": "sine", "pitch": 100}]}},
                  "events": {"Gasp": {"play": "gasp"}}})",
                                                                       "expected"));
}

TEST(SoundRecipe, LoopEndsWhereItBegins)
{
    const std::vector<float> samples = RenderClips(ParseJson(Wind, "wind"))[0].samples;
    float largestStep = 0.0f;
    // Left and right alternate, so the sample before this one in the same channel is two places
    // back.
    for (size_t i = 2; i < samples.size(); ++i)
        largestStep = std::max(largestStep, std::abs(samples[i] - samples[i - 2]));
    // The last frame begins two samples before the end. The step from it to the first frame may be
    // no larger than the largest step inside the clip, or the loop would click.
    for (const size_t channel : {0, 1})
        EXPECT_LE(std::abs(samples[channel] - samples[samples.size() - 2 + channel]), largestStep);
}

TEST(SoundRecipe, MistakesAreReportedWithTheirPlace)
{
    const struct
    {
        // The value of clip "c", which the loop below wraps into a whole recipe.
        std::string clip;
        // How the message must go on after its file and line: the path to the faulty value, then
        // the reason. For "a4:2 b4 | c5" the length 2 carries over to b4 and c5, so bar 1 has 4
        // beats and bar 2 has 2.
        std::string complaint;
    } cases[] = {
        {R"({"length": 1, "layers": [{"noise": "green"}]})", "clips/c/layers/0/noise: \"green\" is none of white"},
        {R"({"length": 1, "layers": [{"noise": "white", "low": 3}]})", "clips/c/layers/0/low: "},
        {R"({"length": 1, "layers": [{"tone": "sine"}]})", "clips/c/layers/0: \"pitch\" is missing"},
        {R"({"length": 1, "layers": [{"tone": "sine", "pitch": [[1, 100], [0, 50]]}]})", "clips/c/layers/0/pitch/1: "},
        {R"({"length": 1, "layers": []})", "clips/c/layers: "},
        {R"({"length": 9999, "layers": [{"noise": "white"}]})", "clips/c/length: "},
        {R"({"layers": [{"noise": "white"}]})", "clips/c: \"length\" is missing"},
        {R"({"layers": [{"notes": "a4", "plays": "kazoo"}]})", "clips/c/layers/0/plays: this is none of piano"},
        {R"({"layers": [{"notes": "a4 h4", "plays": "piano"}]})", "clips/c/layers/0/notes: \"h4\": a note is"},
        {R"({"layers": [{"notes": "a4:2 b4 | c5", "plays": "piano"}]})", "clips/c/layers/0/notes: bar 2 has 2"},
        {R"({"like": "d", "with": {"up": 12}})", "clips/c/like: there is no such clip"},
        {R"({"layers": [{"tune": "hymn", "plays": "piano"}]})", "clips/c/layers/0/tune: there is no such tune"},
        {R"({"length": 2.5, "loop": true, "layers": [{"notes": "a4", "plays": "piano"}]})", "clips/c/layers/0: these"},
    };
    for (const auto& [clip, complaint] : cases)
        try
        {
            // The recipe is a single line named "a", which is why each message starts with "a:1:
            // ".
            RenderClips(ParseJson(R"({"clips": {"c": )" + clip + "}}", "a"));
            ADD_FAILURE() << clip;
        }
        catch (const base::FormatError& error)
        {
            EXPECT_TRUE(std::string_view(error.what()).starts_with("a:1: " + complaint)) << error.what();
        }
}

/// What the packer writes, brought into the game by a bank.
class PackedSoundTest : public engine::test::EngineTest
{
protected:
    // Gives the bytes of a bundle with the packed sound and a template that uses it in two ways: a
    // bank that brings the recipe's own events, and a component that plays its clips under the
    // event "Any".
    static std::vector<std::byte> Bundle(std::string_view sound)
    {
        engine::BundleWriter bundle("sounds", {});
        bundle.Add("Wind.sound", engine::ToBinary(PackSound(ParseJson(sound, "Wind.sound.json"))));
        bundle.Add("Bank.template", ParseJson(R"({"name": "Bank", "components": [
            {"type": "SoundBank", "sounds": ["Wind"]},
            {"type": "RandomClips", "eventName": "Any", "clips": ["Wind"]}]})",
                                              "Bank.template.json"));
        return bundle.Finish();
    }
};

TEST_F(PackedSoundTest, BankBringsItsEventsAndTakesThemBack)
{
    engine::AssetBundle* const bundle = engine::AssetBundle::LoadFromMemory(Bundle(Wind));
    ASSERT_TRUE(bundle) << testing::PrintToString(m_errors);
    // Loading the bundle alone registers no events; that takes an instance of the bank.
    EXPECT_FALSE(engine::Sound::Post("Wind", engine::SoundAction::Play));

    engine::SceneObject* const bank = engine::Instantiate(*bundle->Load<engine::SceneObject>("Bank"));
    for (const char* event : {"Wind", "Any"})
        EXPECT_TRUE(engine::Sound::Post(event, engine::SoundAction::Play)) << event;
    // After 1.5 seconds the two-second clip is still playing under either event. Two more steps
    // make 2.5 seconds, when the loop goes on and "Any" has run out.
    Step(3, 0.5f);
    EXPECT_TRUE(engine::Sound::IsActive("Wind"));
    Step(2, 0.5f);
    EXPECT_FALSE(engine::Sound::IsActive("Any")) << "it does not loop";

    // Switching the bank off both stops what is playing and takes the events away.
    bank->SetActive(false);
    EXPECT_FALSE(engine::Sound::IsActive("Wind"));
    EXPECT_FALSE(engine::Sound::Post("Any", engine::SoundAction::Play));
    EXPECT_TRUE(m_errors.empty()) << m_errors.front();
}

TEST_F(PackedSoundTest, ClipsKeepTheirLengthToTheSample)
{
    engine::AssetBundle* const bundle = engine::AssetBundle::LoadFromMemory(Bundle(Wind));
    const auto& clips = bundle->Load<engine::SoundSet>("Wind")->GetClips();
    ASSERT_EQ(clips.size(), 2u);
    // Compared exactly on purpose: even a few samples of padding left by the encoding would be a
    // gap each time round.
    EXPECT_EQ(clips[0]->Seconds(), 2.0) << "or a loop would stumble";
    EXPECT_EQ(clips[0]->Channels(), 2);
}

TEST(SoundFile, OneThatEndsEarlyIsReadAsFarAsItGoes)
{
    const std::string file = EncodeOgg(RenderClips(ParseJson(Wind, "wind"))[0]);
    // Cuts the file at ever shorter lengths. A clip that can still be read must deliver as many
    // frames as it claims, two samples each; only the cuts of 100 bytes or less may give no clip.
    for (const size_t length : {file.size(), file.size() / 2, file.size() / 4, size_t{100}, size_t{50}, size_t{30}})
        if (const auto clip = engine::SoundSamples::FromFile(file.substr(0, length), false))
            EXPECT_EQ(clip->Read().size(), clip->Frames() * 2) << length;
        else
            EXPECT_LE(length, 100u) << "nothing but its head is there";
}

TEST_F(PackedSoundTest, EventWithoutItsClipIsRefused)
{
    // The text is valid JSON, so it is the packing that refuses an event whose clip the recipe
    // doesn't have.
    EXPECT_THROW(Bundle(R"({"events": {"Wind": "wind"}})"), base::FormatError);
}

} // namespace
} // namespace pack
