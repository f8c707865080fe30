#include "pack/sounds/SoundRecipe.h"

#include "base/Errors.h"
#include "engine/sound/SoundEvent.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <span>

namespace pack
{
namespace
{

constexpr std::string_view Wind = R"({
    "clips": {"wind": {"length": 2, "loop": true, "stereo": true, "variations": 2, "peak": -6, "layers": [
        {"noise": "pink", "lowpass": 400}, {"tone": "sine", "pitch": 100, "level": -6}]}},
    "events": {"Wind": {"play": "wind", "loop": true}}})";

TEST(SoundRecipe, RendersTheSameEachTimeAndVariationsDiffer)
{
    const std::vector<RenderedClip> clips = RenderClips(Wind);
    ASSERT_EQ(clips.size(), 2u);
    EXPECT_EQ(clips[0].samples, RenderClips(Wind)[0].samples);
    EXPECT_NE(clips[0].samples, clips[1].samples);
    EXPECT_EQ(clips[0].samples.size(), static_cast<size_t>(2 * clips[0].rate * 2));
    const auto [least, most] = std::ranges::minmax_element(clips[0].samples);
    EXPECT_NEAR(std::max(-*least, *most), 0.501f, 0.001f) << "the peak asked for";
}

TEST(SoundRecipe, LoopEndsWhereItBegins)
{
    const std::vector<float> samples = RenderClips(Wind)[0].samples;
    float largestStep = 0.0f;
    for (size_t i = 2; i < samples.size(); ++i)
        largestStep = std::max(largestStep, std::abs(samples[i] - samples[i - 2]));
    for (const size_t channel : {0, 1})
        EXPECT_LE(std::abs(samples[channel] - samples[samples.size() - 2 + channel]), largestStep);
}

TEST(SoundRecipe, MistakesAreReportedWithTheirPlace)
{
    const struct
    {
        std::string clip;
        std::string complaint;
    } cases[] = {
        {R"({"length": 1, "layers": [{"noise": "green"}]})", "clips/c/layers/0/noise: \"green\" is none of white"},
        {R"({"length": 1, "layers": [{"noise": "white", "low": 3}]})", "clips/c/layers/0/low: "},
        {R"({"length": 1, "layers": [{"tone": "sine"}]})", "clips/c/layers/0: \"pitch\" is missing"},
        {R"({"length": 1, "layers": [{"tone": "sine", "pitch": [[1, 100], [0, 50]]}]})", "clips/c/layers/0/pitch/1: "},
        {R"({"length": 1, "layers": []})", "clips/c/layers: "},
        {R"({"length": 9999, "layers": [{"noise": "white"}]})", "clips/c/length: "},
    };
    for (const auto& [clip, complaint] : cases)
        try
        {
            RenderClips(R"({"clips": {"c": )" + clip + "}}");
            ADD_FAILURE() << clip;
        }
        catch (const base::FormatError& error)
        {
            EXPECT_TRUE(std::string_view(error.what()).starts_with(complaint)) << error.what();
        }
}

} // namespace
} // namespace pack
