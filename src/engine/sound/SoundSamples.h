#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace engine
{

/// A sound: 16-bit samples, the channels of a moment side by side. One from a file stays compressed, for a level brings
/// many times more than is ever played.
class SoundSamples
{
public:
    /// The bytes of an OGG, WAV or FLAC file; none when they hold no sound of one or two channels.
    static std::shared_ptr<const SoundSamples> FromFile(std::string file, bool isLoop);
    /// One channel of values in −1 to 1.
    static std::shared_ptr<const SoundSamples> FromValues(std::span<const float> values, int rate);

    /// Takes some milliseconds for each second of a file. From any thread.
    std::vector<int16_t> Read() const;
    int Channels() const { return m_channels; }
    int Rate() const { return m_rate; } // moments per second
    size_t Frames() const { return m_frames; }
    double Seconds() const { return static_cast<double>(Frames()) / m_rate; }

private:
    SoundSamples() = default;

    std::string m_file;             // or
    std::vector<int16_t> m_samples; // made by code
    size_t m_frames = 0;
    int m_channels = 1;
    int m_rate = 1;
    bool m_isLoop = false;
};

} // namespace engine
