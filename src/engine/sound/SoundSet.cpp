/*
 * Turns a parsed sound file into clips and events that share the same samples: ReadBulk decodes
 * each variation, then gives the events their clips by name. The getters call Need() before they
 * hand out either list.
 */
#include "engine/sound/SoundSet.h"

#include "base/Errors.h"
#include "engine/data/Binary.h"

#include <map>
#include <set>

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
    std::set<std::string> loops;
    for (const DataNode& name : content["loops"].Items())
        loops.insert(name.Text());
    // Groups variations by name for the events, while m_clips holds them all in one row.
    std::map<std::string, Clips> clips;
    for (const auto& [name, variations] : content["clips"].Entries())
        for (const DataNode& variation : variations.Items())
        {
            std::shared_ptr<const SoundSamples> samples =
                SoundSamples::FromFile(variation.Text(), loops.contains(name));
            if (!samples)
                throw base::FormatError("The clip \"" + name + "\" cannot be read");
            clips[name].push_back(samples);
            m_clips.push_back(std::move(samples));
        }
    // A name without clips gives an empty list here, not an error.
    m_events = ReadSoundEvents(content, [&](const std::string& name) { return clips[name]; });
}

void SoundSet::DropBulk()
{
    m_events.clear();
    m_clips.clear();
}

} // namespace engine
