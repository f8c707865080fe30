#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

namespace engine
{

/// A sound in memory: 16-bit samples, the channels of a moment side by side.
class SoundSamples
{
public:
    SoundSamples(std::vector<int16_t> samples, int channels, int rate);

    /// Reads the bytes of an OGG, WAV or FLAC file; none when they hold no sound of one or two channels.
    static std::shared_ptr<const SoundSamples> Decode(std::span<const std::byte> file);
    /// One channel of values in −1 to 1.
    static std::shared_ptr<const SoundSamples> FromValues(std::span<const float> values, int rate);

    const std::vector<int16_t>& Samples() const { return m_samples; }
    int Channels() const { return m_channels; }
    int Rate() const { return m_rate; } // moments per second
    size_t Frames() const { return m_samples.size() / static_cast<size_t>(m_channels); }
    double Seconds() const { return static_cast<double>(Frames()) / m_rate; }

private:
    std::vector<int16_t> m_samples;
    int m_channels;
    int m_rate;
};

} // namespace engine
