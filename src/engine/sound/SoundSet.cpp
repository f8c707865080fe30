#include "engine/sound/SoundSet.h"

#include "base/Errors.h"
#include "engine/data/Binary.h"

#include <map>

namespace engine
{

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
    std::map<std::string, Clips> clips;
    for (const auto& [name, variations] : content["clips"].Entries())
        for (const DataNode& variation : variations.Items())
        {
            auto samples = SoundSamples::Decode(std::as_bytes(std::span(variation.Text())));
            if (!samples)
                throw base::FormatError("The clip \"" + name + "\" cannot be read");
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
