#include "engine/sound/SoundSamples.h"

#include "base/Errors.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <optional>

namespace engine
{
namespace
{

constexpr sf_count_t LongestClipFrames = 48000 * 60 * 10; // a damaged header must not ask for all memory

/// The bytes of a file, as libsndfile reads them.
struct MemoryFile
{
    std::string_view bytes;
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

/// What has to be known of a sound before it is played.
struct Form
{
    int channels = 0;
    int rate = 0;
    sf_count_t frames = 0;

    bool IsUsable() const
    {
        return channels >= 1 && channels <= 2 && rate >= 1 && frames >= 1 && frames <= LongestClipFrames;
    }
};

/// A file in memory, as far as libsndfile can make something of it.
class SoundFile
{
public:
    explicit SoundFile(std::string_view file) : m_memory{file}
    {
        SF_VIRTUAL_IO access{MemoryFile::Length, MemoryFile::Seek, MemoryFile::Read, MemoryFile::Write,
                             MemoryFile::Tell};
        SF_INFO info{};
        m_sound.reset(sf_open_virtual(&access, SFM_READ, &info, &m_memory));
        if (m_sound)
            form = {info.channels, info.samplerate, info.frames};
    }
    /// As many frames as there is room for.
    void Read(std::vector<int16_t>& samples)
    {
        sf_readf_short(m_sound.get(), samples.data(), static_cast<sf_count_t>(samples.size()) / form.channels);
    }

    Form form;

private:
    MemoryFile m_memory;
    std::unique_ptr<SNDFILE, decltype(&sf_close)> m_sound{nullptr, sf_close};
};

template <typename T>
T ValueAt(std::string_view bytes, size_t place)
{
    T value{};
    if (place <= bytes.size() && sizeof(T) <= bytes.size() - place)
        std::memcpy(&value, bytes.data() + place, sizeof(T));
    return value;
}

/// Of an OGG file with Vorbis, from its first page and its last. To open it would take a hundred times as long, for
/// that unpacks its codebooks, and a weapon brings dozens of sounds in the middle of a run.
std::optional<Form> FormOfOgg(std::string_view file)
{
    constexpr std::string_view page = "OggS";
    constexpr std::string_view identity = "\x01vorbis";
    constexpr size_t identityPlace = 28; // behind the head of a page with one piece
    if (!file.starts_with(page) || file.substr(0, identityPlace + identity.size()).find(identity) != identityPlace)
        return std::nullopt;
    const size_t version = identityPlace + identity.size();
    return Form{.channels = ValueAt<uint8_t>(file, version + 4),
                .rate = ValueAt<int32_t>(file, version + 5),
                .frames = ValueAt<int64_t>(file, file.rfind(page) + 6)};
}

/// Leads the end of a loop gently to its beginning. Compression leaves a step there, which would tick.
void CloseSeam(std::vector<int16_t>& samples, size_t channels)
{
    constexpr size_t Length = 256; // moments
    const size_t frames = samples.size() / channels;
    if (frames <= 2 * Length)
        return;
    for (size_t channel = 0; channel < channels; ++channel)
    {
        const auto at = [&](size_t frame) -> int16_t& { return samples[frame * channels + channel]; };
        const size_t last = frames - 1;
        // Both sides meet half way, on the slope that they have.
        const float expected = 0.5f * static_cast<float>(at(1) - at(0) + at(last) - at(last - 1));
        const float step = static_cast<float>(at(0) - at(last)) - expected;
        for (size_t i = 0; i < Length; ++i)
        {
            const float part = 1.0f - static_cast<float>(i) / Length;
            const float change = 0.5f * step * part * part;
            at(last - i) =
                static_cast<int16_t>(std::clamp(static_cast<float>(at(last - i)) + change, -32768.0f, 32767.0f));
            at(i) = static_cast<int16_t>(std::clamp(static_cast<float>(at(i)) - change, -32768.0f, 32767.0f));
        }
    }
}

} // namespace

std::shared_ptr<const SoundSamples> SoundSamples::FromFile(std::string file, bool isLoop)
{
    const std::shared_ptr<SoundSamples> samples(new SoundSamples);
    samples->m_file = std::move(file);
    const std::optional<Form> ogg = FormOfOgg(samples->m_file);
    const Form form = ogg ? *ogg : SoundFile(samples->m_file).form;
    if (!form.IsUsable())
        return nullptr;
    samples->m_frames = static_cast<size_t>(form.frames);
    samples->m_channels = form.channels;
    samples->m_rate = form.rate;
    samples->m_isLoop = isLoop;
    return samples;
}

std::shared_ptr<const SoundSamples> SoundSamples::FromValues(std::span<const float> values, int rate)
{
    if (rate < 1)
        throw base::ArgumentError("A sound has a rate above 0");
    const std::shared_ptr<SoundSamples> samples(new SoundSamples);
    samples->m_frames = values.size();
    samples->m_rate = rate;
    samples->m_samples.resize(values.size());
    std::ranges::transform(values, samples->m_samples.begin(), [](float value) {
        return static_cast<int16_t>(std::lround(std::clamp(value, -1.0f, 1.0f) * 32767.0f));
    });
    return samples;
}

std::vector<int16_t> SoundSamples::Read() const
{
    if (m_file.empty())
        return m_samples;
    std::vector<int16_t> samples(m_frames * static_cast<size_t>(m_channels)); // what is damaged stays silent
    if (SoundFile file(m_file); file.form.channels == m_channels)
        file.Read(samples);
    if (m_isLoop)
        CloseSeam(samples, static_cast<size_t>(m_channels));
    return samples;
}

} // namespace engine
