#include "engine/sound/SoundSamples.h"

#include "base/Errors.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <cstring>

namespace engine
{
namespace
{

constexpr sf_count_t LongestClipFrames = 48000 * 60 * 10; // a damaged header must not ask for all memory

/// The bytes of a file, as libsndfile reads them.
struct MemoryFile
{
    std::span<const std::byte> bytes;
    sf_count_t position = 0;

    sf_count_t Size() const { return static_cast<sf_count_t>(bytes.size()); }

    static sf_count_t Length(void* file) { return static_cast<MemoryFile*>(file)->Size(); }
    static sf_count_t Tell(void* file) { return static_cast<MemoryFile*>(file)->position; }
    static sf_count_t Seek(sf_count_t offset, int from, void* file)
    {
        auto* self = static_cast<MemoryFile*>(file);
        const sf_count_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? self->position : self->Size();
        self->position = std::clamp<sf_count_t>(start + offset, 0, self->Size());
        return self->position;
    }
    static sf_count_t Read(void* target, sf_count_t count, void* file)
    {
        auto* self = static_cast<MemoryFile*>(file);
        const sf_count_t available = std::min(count, self->Size() - self->position);
        std::memcpy(target, self->bytes.data() + self->position, static_cast<size_t>(available));
        self->position += available;
        return available;
    }
    static sf_count_t Write(const void*, sf_count_t, void*) { return 0; }
};

} // namespace

SoundSamples::SoundSamples(std::vector<int16_t> samples, int channels, int rate)
    : m_samples(std::move(samples)), m_channels(channels), m_rate(rate)
{
    if (channels < 1 || channels > 2 || rate < 1)
        throw base::ArgumentError("A sound has one or two channels and a rate above 0");
}

std::shared_ptr<const SoundSamples> SoundSamples::Decode(std::span<const std::byte> file)
{
    MemoryFile memory{file};
    SF_VIRTUAL_IO access{MemoryFile::Length, MemoryFile::Seek, MemoryFile::Read, MemoryFile::Write, MemoryFile::Tell};
    SF_INFO info{};
    const std::unique_ptr<SNDFILE, decltype(&sf_close)> sound(sf_open_virtual(&access, SFM_READ, &info, &memory),
                                                              sf_close);
    if (!sound || info.channels < 1 || info.channels > 2 || info.samplerate < 1 || info.frames < 1 ||
        info.frames > LongestClipFrames)
        return nullptr;
    std::vector<int16_t> samples(static_cast<size_t>(info.frames * info.channels));
    const sf_count_t read = sf_readf_short(sound.get(), samples.data(), info.frames);
    if (read < 1)
        return nullptr;
    samples.resize(static_cast<size_t>(read * info.channels));
    return std::make_shared<SoundSamples>(std::move(samples), info.channels, info.samplerate);
}

std::shared_ptr<const SoundSamples> SoundSamples::FromValues(std::span<const float> values, int rate)
{
    std::vector<int16_t> samples(values.size());
    std::ranges::transform(values, samples.begin(), [](float value) {
        return static_cast<int16_t>(std::lround(std::clamp(value, -1.0f, 1.0f) * 32767.0f));
    });
    return std::make_shared<SoundSamples>(std::move(samples), 1, rate);
}

} // namespace engine
