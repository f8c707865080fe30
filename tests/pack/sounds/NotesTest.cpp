/*
 * Checks melodies from their text to their sound. The first test reads notes into times and keys.
 * The second renders a recipe with two clips and measures, by correlating stretches of samples
 * with known pitches, which note sounds when and whether the loop closes smoothly.
 */
#include "pack/sounds/Notes.h"

#include "engine/data/Json.h"
#include "pack/sounds/SoundRecipe.h"
#include "pack/sounds/Waves.h"

#include <gtest/gtest.h>

#include <cmath>
#include <numbers>

namespace pack
{
namespace
{

/// How much of this pitch there is in the tenth of a second from there on.
double StrengthOf(double hertz, const std::vector<float>& samples, double seconds)
{
    // Correlating with both sine and cosine makes the phase of the note irrelevant. The sum isn't
    // normalised, so results mean something only when compared with each other. The samples must
    // reach a tenth of a second past the start.
    const auto first = static_cast<size_t>(seconds * SampleRate);
    double sine = 0.0;
    double cosine = 0.0;
    for (size_t i = first; i < first + SampleRate / 10; ++i)
    {
        const double angle = 2.0 * std::numbers::pi * hertz * static_cast<double>(i) / SampleRate;
        sine += samples[i] * std::sin(angle);
        cosine += samples[i] * std::cos(angle);
    }
    return std::hypot(sine, cosine);
}

TEST(Notes, HaveTheirTimeAndKey)
{
    // Bars one and two hold 1.5 + 0.5 and 1 + 1 beats, four in all. The rest moves the chord to
    // beat 3, and both its notes share that time.
    const Melody melody = ReadNotes("a4:1.5 bb4:0.5 | -:1 c#5+e5! | g3:2", 1, 2);
    EXPECT_EQ(melody.beats, 4.0f) << "the third bar was not asked for";
    ASSERT_EQ(melody.notes.size(), 4u);
    const std::pair<float, int> expected[] = {{0.0f, 69}, {1.5f, 70}, {3.0f, 73}, {3.0f, 76}};
    for (size_t i = 0; i < 4; ++i)
        EXPECT_EQ(std::pair(melody.notes[i].at, melody.notes[i].key), expected[i]);
    EXPECT_FALSE(melody.notes[0].accented);
    EXPECT_TRUE(melody.notes[3].accented);
}

TEST(Notes, ArePlayedInTuneAndTheSameEachTime)
{
    // At tempo 60 a beat lasts a second, so a4 fills the first second of the call and e4 the next.
    const engine::DataNode sound = engine::ParseJson(R"({
        "tunes": {"call": ["a4", "e4"]},
        "clips": {
            "call": {"tempo": 60, "vary": 0, "layers": [{"tune": "call", "plays": "clarinet"}]},
            "loop": {"tempo": 120, "loop": true, "vary": 0, "layers": [
                {"notes": "a4:2 e4", "plays": "flute"}, {"notes": "a2:1", "plays": "cello", "level": -20}]}}})",
                                                     "call");
    const std::vector<RenderedClip> clips = RenderClips(sound);
    EXPECT_EQ(clips[0].samples, RenderClips(sound)[0].samples);
    const std::vector<float>& call = clips[0].samples;
    EXPECT_GT(StrengthOf(440.0, call, 0.5), 10.0 * StrengthOf(329.6, call, 0.5));
    EXPECT_GT(StrengthOf(329.6, call, 1.5), 10.0 * StrengthOf(440.0, call, 1.5));

    // What rings on at a loop's end is heard at its beginning.
    const std::vector<float>& loop = clips[1].samples;
    // The e4 takes over the length 2 of the note before it: four beats at tempo 120 are two
    // seconds.
    ASSERT_EQ(loop.size(), 2u * SampleRate);
    EXPECT_GT(StrengthOf(329.6, loop, 0.0), 0.05 * StrengthOf(329.6, loop, 1.5));
    float largestStep = 0.0f;
    for (size_t i = 1; i < loop.size(); ++i)
        largestStep = std::max(largestStep, std::abs(loop[i] - loop[i - 1]));
    EXPECT_LE(std::abs(loop.front() - loop.back()), largestStep);
}

} // namespace
} // namespace pack
