/*
 * Records what the game mixes into memory, then measures it or writes it to a file. MixdownDevice
 * stands in for the audible device: it hands voices, listener and echo on to an OpenAlDevice that
 * plays into a loopback output, and with each Advance it pulls out as much sound as the frame
 * lasts. The result gathers in a Mixed that the caller owns, as floats that may go beyond 1. The
 * functions below work on that array once it is filled; LoudnessOf, Above and SaveWav count on two
 * channels at MixRate.
 */
#pragma once

#include "engine/sound/OpenAlDevice.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/alc.h>
#include <AL/alext.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <filesystem>
#include <fstream>
#include <memory>
#include <vector>

inline constexpr int MixRate = 44100; // moments per second

/// What a player would hear, left and right side by side.
using Mixed = std::vector<float>;

/// Renders the game's own mix into memory, by the game's frames and as fast as it can. Nothing holds the peaks down.
class MixdownDevice final : public engine::SoundDevice
{
public:
    // Keeps a reference, so the array has to outlive the device. Advance makes it grow, which can
    // invalidate pointers into it.
    explicit MixdownDevice(Mixed& mixed) : m_mixed(mixed) {}

    float Advance(float frameSeconds) override
    {
        // The fraction of a moment is carried over, or the sound would drift from the game's
        // clock. At 32 frames a second 1378.125 moments are due: 1378 are rendered, and in the
        // eighth frame the remainders add up to one more.
        m_due += static_cast<double>(frameSeconds) * MixRate;
        const auto moments = static_cast<size_t>(m_due);
        m_due -= static_cast<double>(moments);
        const size_t before = m_mixed.size();
        m_mixed.resize(before + 2 * moments);
        // Counts moments, not floats: each fills two places, for which the line above makes room.
        alcRenderSamplesSOFT(m_output, m_mixed.data() + before, static_cast<ALCsizei>(moments));
        m_device.Advance(frameSeconds);
        return frameSeconds;
    }
    void SetListener(const engine::ListenerPlace& listener) override { m_device.SetListener(listener); }
    void SetEcho(float gain) override { m_device.SetEcho(gain); }
    std::optional<Voice> Start(const std::shared_ptr<const engine::SoundSamples>& samples, bool loop, double offset,
                               const engine::SoundVoiceState& state) override
    {
        return m_device.Start(samples, loop, offset, state);
    }
    void Change(Voice voice, const engine::SoundVoiceState& state) override { m_device.Change(voice, state); }
    void Stop(Voice voice) override { m_device.Stop(voice); }
    void Release(Voice voice) override { m_device.Release(voice); }

private:
    // Pairs of key and value, ended by 0. Channels and type have to fit Mixed, since the rendering
    // writes in this format straight into it. With the limiter off, peaks above 1 stay visible to
    // PeakOf.
    static constexpr int Attributes[] = {ALC_FORMAT_CHANNELS_SOFT,
                                         ALC_STEREO_SOFT,
                                         ALC_FORMAT_TYPE_SOFT,
                                         ALC_FLOAT_SOFT,
                                         ALC_FREQUENCY,
                                         MixRate,
                                         ALC_HRTF_SOFT,
                                         ALC_FALSE,
                                         ALC_OUTPUT_LIMITER_SOFT,
                                         ALC_FALSE,
                                         0};

    Mixed& m_mixed;
    double m_due = 0.0; // moments not rendered yet
    // Has to stand before m_device, which is built from it: members are initialised in the order
    // of their declaration.
    ALCdevice* m_output = alcLoopbackOpenDeviceSOFT(nullptr);
    engine::OpenAlDevice m_device{m_output, Attributes};
};

// For amplitudes: 0.5 gives -6 dB. The small summand keeps silence finite, at -180 dB.
inline double Decibels(double factor)
{
    return 20.0 * std::log10(factor + 1e-9);
}

// Above 0 dB the mix goes beyond full scale: a sample of 1.5 gives +3.5 dB.
inline double PeakOf(const Mixed& mixed)
{
    double peak = 0.0;
    for (const float sample : mixed)
        peak = std::max<double>(peak, std::abs(sample));
    return Decibels(peak);
}

/// How loud it is, in decibels, in that share of all tenths of a second which are louder than the others; 1 is the
/// mean.
inline double LoudnessOf(const Mixed& mixed, double loudestShare = 1.0)
{
    // In floats: 4410 moments of two channels are 8820. A rest at the end that is shorter is left
    // out.
    constexpr size_t Window = MixRate / 10 * 2;
    std::vector<double> powers;
    for (size_t first = 0; first + Window <= mixed.size(); first += Window)
    {
        double power = 0.0;
        for (size_t i = first; i < first + Window; ++i)
            power += static_cast<double>(mixed[i]) * mixed[i];
        powers.push_back(power / Window);
    }
    std::sort(powers.rbegin(), powers.rend());
    // At least one window: 0.05 of 12 would round down to none. If the recording is shorter than a
    // window, the sum stays 0 and the result is -120 dB.
    const auto count = std::max<size_t>(static_cast<size_t>(loudestShare * static_cast<double>(powers.size())), 1);
    double sum = 0.0;
    for (size_t i = 0; i < std::min(count, powers.size()); ++i)
        sum += powers[i];
    // These are powers, already squared, hence 10 and not 20.
    return 10.0 * std::log10(sum / static_cast<double>(count) + 1e-12);
}

/// Without what lies below, by four poles.
inline Mixed Above(const Mixed& mixed, double hertz)
{
    // How much of the output survives one moment; for 200 Hz 0.972. The higher the limit, the
    // faster slow movements fade.
    const double keep = std::exp(-2.0 * 3.14159265 * hertz / MixRate);
    Mixed result = mixed;
    for (int pole = 0; pole < 4; ++pole)
        for (size_t channel = 0; channel < 2; ++channel)
        {
            // Each channel and each pole starts from silence. The next pole reads what this one
            // wrote, so the four act in a row, each taking about 6 dB per octave below the limit.
            double last = 0.0;
            double out = 0.0;
            for (size_t i = channel; i < result.size(); i += 2)
            {
                const double in = result[i];
                out = keep * (out + in - std::exchange(last, in));
                result[i] = static_cast<float>(out);
            }
        }
    return result;
}

inline void SaveWav(const Mixed& mixed, const std::filesystem::path& path)
{
    std::ofstream file(path, std::ios::binary);
    // Writes the bytes as they lie in memory, so the type of each value sets the layout of the
    // header. The format wants the low byte first, as the machine has to have it.
    const auto put = [&file](auto value) { file.write(reinterpret_cast<const char*>(&value), sizeof(value)); };
    const auto bytes = static_cast<uint32_t>(mixed.size() * sizeof(int16_t));
    file << "RIFF";
    // What follows this field: 4 bytes for WAVE, 24 for the format, 8 for the head of the data,
    // then the samples.
    put(36 + bytes);
    file << "WAVEfmt ";
    put(uint32_t{16});
    put(uint16_t{1}); // whole numbers
    put(uint16_t{2}); // channels
    put(uint32_t{MixRate});
    // Bytes per second: two channels of two bytes make 4 per moment, which is also the next field.
    put(uint32_t{MixRate * 4});
    put(uint16_t{4});
    put(uint16_t{16});
    file << "data";
    put(bytes);
    // Values beyond 1 are cut here, so a file can distort where the measured array does not.
    for (const float sample : mixed)
        put(static_cast<int16_t>(std::lround(std::clamp(sample, -1.0f, 1.0f) * 32767.0f)));
}
