/*
 * Holds a mixer parsed from a file's binary data, and goes back to a bare one when dropped.
 */
#include "engine/sound/SoundMix.h"

#include "engine/data/Binary.h"

namespace engine
{

const SoundMixer& SoundMix::Mixer() const
{
    Need();
    return m_mixer;
}

void SoundMix::ReadBulk(std::span<const std::byte> file)
{
    m_mixer = SoundMixer(ParseBinary(file));
}

void SoundMix::DropBulk()
{
    m_mixer = SoundMixer();
}

} // namespace engine
