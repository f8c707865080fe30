/*
 * Checks how the mixer works out the gain and pitch of a group from a small mix in JSON. Volumes
 * are in decibels and add up from a group through its parents, named values and snapshots add to
 * them, and pitches multiply. Snapshots come in families that blend side by side as Advance moves
 * time on.
 */
#include "engine/sound/SoundMixer.h"

#include "engine/data/Json.h"

#include <gtest/gtest.h>

#include <cmath>

namespace engine
{
namespace
{

constexpr std::string_view Mix = R"({
    "groups": {"Audio": {}, "Audio/Music": {"dry": true}, "Audio/SoundFX": {"volume": -6}, "Audio/SoundFX/Footstep": {}},
    "values": {"musicVol": {"volume": "Audio/Music"}, "sfxVol": {"volume": "Audio/SoundFX"},
               "sfxPitch": {"pitch": "Audio/SoundFX"}, "Pitch": {"pitch": "Audio"}},
    "snapshots": {
        "Effects": {"Normal": {}, "Paused": {"Audio/SoundFX": -40}, "Muted": {"Audio/SoundFX": -80}},
        "Spatial": {"Open": {}, "Barn": {"Audio": -6, "echo": -20}}}})";

class SoundMixerTest : public testing::Test
{
protected:
    // Turns the gain back into decibels, so that the tests can add: a gain of 1 is 0 and a gain of
    // 0.1 is -20. The group must exist.
    float Decibels(std::string_view group) const { return 20.0f * std::log10(m_mixer.Gain(*m_mixer.FindGroup(group))); }

    SoundMixer m_mixer{ParseJson(Mix, "test")};
};

TEST_F(SoundMixerTest, ValuesReachAllBelowTheirGroup)
{
    EXPECT_TRUE(m_mixer.SetValue("sfxVol", -10.0f));
    EXPECT_TRUE(m_mixer.SetValue("Pitch", 0.5f));
    EXPECT_TRUE(m_mixer.SetValue("sfxPitch", 0.5f));
    EXPECT_FALSE(m_mixer.SetValue("unknown", 1.0f));
    EXPECT_EQ(m_mixer.Value("sfxVol"), -10.0f);
    EXPECT_EQ(m_mixer.Value("unknown"), std::nullopt);
    // -6 from the mix and -10 from the value, both set on the parent.
    EXPECT_NEAR(Decibels("Audio/SoundFX/Footstep"), -16.0f, 0.01f);
    EXPECT_NEAR(Decibels("Audio/Music"), 0.0f, 0.01f);
    // 0.5 from "Audio" times 0.5 from "Audio/SoundFX".
    EXPECT_FLOAT_EQ(m_mixer.Pitch(*m_mixer.FindGroup("Audio/SoundFX/Footstep")), 0.25f);

    m_mixer.SetValue("sfxVol", -144.0f);
    // Gain is compared itself, since silence has no finite decibels.
    EXPECT_EQ(m_mixer.Gain(*m_mixer.FindGroup("Audio/SoundFX/Footstep")), 0.0f);
}

TEST_F(SoundMixerTest, OwnVolumeReplacesTheParentsButNotTheOptions)
{
    const int footstep = *m_mixer.FindGroup("Audio/SoundFX/Footstep");
    m_mixer.SetOwnVolume(footstep, 0.5f);
    // The -6 of the parent no longer counts, but the value set next still silences the group.
    EXPECT_FLOAT_EQ(m_mixer.Gain(footstep), 0.5f);
    m_mixer.SetValue("sfxVol", -144.0f);
    EXPECT_EQ(m_mixer.Gain(footstep), 0.0f);
}

TEST_F(SoundMixerTest, FamiliesBlendByThemselvesFromThePresentMix)
{
    const float usual = Decibels("Audio/SoundFX");
    m_mixer.MoveTo("Effects", "Paused", 1.0f);
    m_mixer.MoveTo("Spatial", "Barn", 2.0f);
    m_mixer.Advance(0.5f);
    // Half of the way to -40 is -20; a quarter of the way to -6 is -1.5.
    EXPECT_NEAR(Decibels("Audio/SoundFX"), usual - 20.0f - 1.5f, 0.01f);

    m_mixer.MoveTo("Effects", "Normal", 1.0f); // turns back half-way
    EXPECT_NEAR(Decibels("Audio/SoundFX"), usual - 20.0f - 1.5f, 0.01f);
    m_mixer.Advance(0.5f);
    // The way back starts at -20 and is half done, which leaves -10. The other family went on
    // meanwhile and is half-way to -6.
    EXPECT_NEAR(Decibels("Audio/SoundFX"), usual - 10.0f - 3.0f, 0.01f);
    m_mixer.Advance(5.0f);
    EXPECT_NEAR(Decibels("Audio/SoundFX"), usual - 6.0f, 0.01f);
    // -20 decibels of echo.
    EXPECT_NEAR(m_mixer.Echo(), 0.1f, 0.001f);
    EXPECT_TRUE(m_mixer.IsDry(*m_mixer.FindGroup("Audio/Music")));
    EXPECT_FALSE(m_mixer.IsDry(*m_mixer.FindGroup("Audio/SoundFX/Footstep")));

    m_mixer.MoveTo("Effects", "Muted", 0.0f);
    // A move that takes no time counts at once, without Advance, and a mix this low is exact
    // silence.
    EXPECT_EQ(m_mixer.Gain(*m_mixer.FindGroup("Audio/SoundFX")), 0.0f);
    EXPECT_FALSE(m_mixer.MoveTo("Effects", "unknown", 0.0f));
}

} // namespace
} // namespace engine
