/*
 * Checks the OpenAL device by measuring what it plays. The first fixture uses a loopback device,
 * which mixes when asked, so Listen both moves time on and returns the loudness of each side.
 * After a change a test often renders one stretch and throws it away, so that the change has
 * settled before the next is measured. The second fixture opens a device of its own and waits in
 * real time, because it tests sounds that are read in the background.
 */
#include "engine/sound/OpenAlDevice.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <gtest/gtest.h>

#include <array>
#include <cmath>

namespace engine
{
namespace
{

constexpr int Rate = 44100;

/// Renders what the player would hear into memory: no sound card and no waiting.
class OpenAlDeviceTest : public testing::Test
{
protected:
    // Root mean square of each side; a full sine of height 0.5 gives about 0.35.
    struct Loudness
    {
        float left = 0.0f;
        float right = 0.0f;
    };

    // One second of a sine. A whole number of hertz fits whole waves into it, so it loops without
    // a click.
    static std::shared_ptr<const SoundSamples> Tone(float hertz)
    {
        std::vector<float> values(Rate);
        for (size_t i = 0; i < values.size(); ++i)
            values[i] = 0.5f * std::sin(hertz * 6.2831853f * static_cast<float>(i) / Rate);
        return SoundSamples::FromValues(values, Rate);
    }

    static SoundVoiceState At(const Vector3& position)
    {
        return {1.0f, 1.0f, 1.0f, SoundVoiceState::Place{position, {}, 0}};
    }

    // Renders the next stretch of sound, 4410 frames for 0.1 seconds. What it renders is used up:
    // two calls hear two stretches that follow each other.
    Loudness Listen(float seconds = 0.1f)
    {
        std::vector<std::array<float, 2>> frames(static_cast<size_t>(seconds * Rate));
        alcRenderSamplesSOFT(m_output, frames.data(), static_cast<ALCsizei>(frames.size()));
        Loudness sum;
        for (const auto& [left, right] : frames)
            sum.left += left * left, sum.right += right * right;
        const auto count = static_cast<float>(frames.size());
        return {std::sqrt(sum.left / count), std::sqrt(sum.right / count)};
    }

    // Stereo floats must match the pairs that Listen renders into. HRTF is off, so the sides
    // differ by plain panning.
    static constexpr int Attributes[] = {ALC_FORMAT_CHANNELS_SOFT,
                                         ALC_STEREO_SOFT,
                                         ALC_FORMAT_TYPE_SOFT,
                                         ALC_FLOAT_SOFT,
                                         ALC_FREQUENCY,
                                         Rate,
                                         ALC_HRTF_SOFT,
                                         ALC_FALSE,
                                         0};

    // Must stand before m_device, which is built from it: members are initialised in the order of
    // their declaration.
    ALCdevice* m_output = alcLoopbackOpenDeviceSOFT(nullptr);
    OpenAlDevice m_device{m_output, Attributes};
};

TEST_F(OpenAlDeviceTest, SoundsComeFromTheirSide)
{
    // The sound at x = 15 is 5 to the right of the listener, who looks along +Z. This also holds
    // the engine's axes against those of OpenAL, whose z runs the other way.
    m_device.SetListener({{10, 0, 0}, {}, Vector3::Forward(), Vector3::Up()});
    const auto voice = m_device.Start(Tone(440), true, 0.0, At({15, 0, 0}));
    ASSERT_TRUE(voice);
    Loudness heard = Listen();
    EXPECT_GT(heard.right, heard.left * 3.0f);

    m_device.SetListener({{10, 0, 0}, {}, -Vector3::Forward(), Vector3::Up()});
    Listen();
    heard = Listen();
    EXPECT_GT(heard.left, heard.right * 3.0f) << "the listener turned round";

    m_device.Change(*voice, {});
    Listen();
    heard = Listen();
    EXPECT_NEAR(heard.left, heard.right, 0.001f) << "without a place it is the same on both sides";
}

TEST_F(OpenAlDeviceTest, TrebleIsDampedByItself)
{
    const auto loudnessOf = [this](float hertz, float treble) {
        const auto voice = m_device.Start(Tone(hertz), true, 0.0, {1.0f, 1.0f, treble, std::nullopt});
        Listen();
        const float loudness = Listen().left;
        m_device.Stop(*voice);
        // Lets the stopped tone die away, so that it is not measured with the next one.
        Listen();
        return loudness;
    };
    // Low tones pass almost unchanged, while high ones must fall below 0.4 of their full loudness.
    EXPECT_NEAR(loudnessOf(200, 0.2f), loudnessOf(200, 1.0f), 0.02f);
    EXPECT_LT(loudnessOf(9000, 0.2f), loudnessOf(9000, 1.0f) * 0.4f);
}

TEST_F(OpenAlDeviceTest, VoicesStartInTheMiddleAndFallSilentWhenStopped)
{
    // The tone lasts 1 second, so 0.1 is left from 0.9 on. The first 0.05 are measured, the next
    // 0.1 run past the end, and then there must be exact silence.
    const auto voice = m_device.Start(Tone(440), false, 0.9, {});
    m_device.Change(*voice, {});
    EXPECT_GT(Listen(0.05f).left, 0.1f);
    Listen(0.1f);
    EXPECT_EQ(Listen().left, 0.0f) << "only its last tenth of a second was left";

    const auto loop = m_device.Start(Tone(440), true, 0.0, {});
    EXPECT_GT(Listen(3.0f).left, 0.1f);
    m_device.Stop(*loop);
    Listen();
    EXPECT_EQ(Listen().left, 0.0f);
}

/// A minute of music takes longer to read than a frame may.
class LiveOpenAlDeviceTest : public testing::Test
{
protected:
    void SetUp() override
    {
        // The null driver needs no sound card. The last 0 keeps a driver that the environment
        // already names.
        setenv("ALSOFT_DRIVERS", "null", 0);
        m_device = OpenAlDevice::Open();
        if (!m_device)
            GTEST_SKIP() << "this machine has no output for sound";
    }

    /// For two seconds at the most.
    template <typename Condition>
    bool PlayUntil(Condition isMet)
    {
        // 500 turns of 4 milliseconds; the device is told of the same time that the thread sleeps.
        for (int frame = 0; frame < 500; ++frame)
        {
            m_device->Advance(0.004f);
            if (isMet())
                return true;
            std::this_thread::sleep_for(std::chrono::milliseconds(4));
        }
        return false;
    }

    std::unique_ptr<SoundDevice> m_device;
    // Twenty seconds of silence, 960,000 values.
    std::shared_ptr<const SoundSamples> m_music = SoundSamples::FromValues(std::vector<float>(48000 * 20), 48000);
};

TEST_F(LiveOpenAlDeviceTest, BeginsLongSoundsAsSoonAsTheyAreRead)
{
    // Start gives no voice while the sound is still being read, so it is asked again each turn.
    EXPECT_TRUE(PlayUntil([&] { return m_device->Start(m_music, true, 0.0, {}).has_value(); }));
}

TEST_F(LiveOpenAlDeviceTest, LetsGoOfLongSoundsThatWereStoppedBeforeTheyWereRead)
{
    m_device->Start(m_music, true, 0.0, {});
    // The test gives up its own reference, so the weak pointer expires when the device drops the
    // last one.
    const std::weak_ptr<const SoundSamples> kept = std::exchange(m_music, nullptr);
    EXPECT_TRUE(PlayUntil([&] { return kept.expired(); }));
}

} // namespace
} // namespace engine
