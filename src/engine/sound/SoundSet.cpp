#include "engine/sound/SoundSet.h"

#include "base/Errors.h"
#include "engine/data/Binary.h"

#include <algorithm>
#include <atomic>
#include <map>
#include <set>
#include <thread>

namespace engine
{

namespace
{

/// The same with its end led gently to its beginning. Compression leaves a step there, which would tick in a loop.
std::shared_ptr<const SoundSamples> WithoutSeam(const SoundSamples& loop)
{
    constexpr size_t Length = 256; // moments
    const auto channels = static_cast<size_t>(loop.Channels());
    std::vector<int16_t> samples = loop.Samples();
    if (loop.Frames() <= 2 * Length)
        return std::make_shared<SoundSamples>(std::move(samples), loop.Channels(), loop.Rate());
    for (size_t channel = 0; channel < channels; ++channel)
    {
        const auto at = [&](size_t frame) -> int16_t& { return samples[frame * channels + channel]; };
        const size_t last = loop.Frames() - 1;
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
    return std::make_shared<SoundSamples>(std::move(samples), loop.Channels(), loop.Rate());
}

/// Side by side: a minute of music takes as long to read as a whole level without it.
SoundSet::Clips DecodeAll(const std::vector<const DataNode*>& files)
{
    constexpr size_t FilesForAThread = 4;
    SoundSet::Clips decoded(files.size());
    std::atomic<size_t> next = 0;
    const auto work = [&] {
        for (size_t i = next++; i < files.size(); i = next++)
            decoded[i] = SoundSamples::Decode(std::as_bytes(std::span(files[i]->Text())));
    };
    std::vector<std::jthread> helpers;
    const size_t most = std::max(std::thread::hardware_concurrency(), 1u) - 1;
    for (size_t i = 0; i < std::min(most, files.size() / FilesForAThread); ++i)
        helpers.emplace_back(work);
    work();
    helpers.clear();
    return decoded;
}

} // namespace

const SoundSet::Events& SoundSet::GetEvents() const
{
    Need();
    return m_events;
}

const SoundSet::Clips& SoundSet::GetClips() const
{
    Need();
    return m_clips;
}

void SoundSet::ReadBulk(std::span<const std::byte> file)
{
    const DataNode content = ParseBinary(file);
    std::set<std::string> loops;
    for (const DataNode& name : content["loops"].Items())
        loops.insert(name.Text());
    std::vector<const DataNode*> files;
    for (const auto& [name, variations] : content["clips"].Entries())
        for (const DataNode& variation : variations.Items())
            files.push_back(&variation);
    const Clips decoded = DecodeAll(files);
    auto next = decoded.begin();
    std::map<std::string, Clips> clips;
    for (const auto& [name, variations] : content["clips"].Entries())
        for (size_t i = 0; i < variations.Items().size(); ++i)
        {
            std::shared_ptr<const SoundSamples> samples = *next++;
            if (!samples)
                throw base::FormatError("The clip \"" + name + "\" cannot be read");
            if (loops.contains(name))
                samples = WithoutSeam(*samples);
            clips[name].push_back(samples);
            m_clips.push_back(std::move(samples));
        }
    m_events = ReadSoundEvents(content, [&](const std::string& name) { return clips[name]; });
}

void SoundSet::DropBulk()
{
    m_events.clear();
    m_clips.clear();
}

} // namespace engine
