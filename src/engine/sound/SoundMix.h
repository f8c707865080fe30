#pragma once

#include "engine/assets/BulkAsset.h"
#include "engine/sound/SoundMixer.h"

namespace engine
{

/// What a `.mixer.json` becomes: the groups, named values and snapshots that a mixer begins with.
class SoundMix final : public BulkAsset
{
    ENGINE_TYPE_PLAIN(SoundMix, BulkAsset)

public:
    const SoundMixer& Mixer() const;

protected:
    void ReadBulk(std::span<const std::byte> file) override;
    void DropBulk() override;

private:
    SoundMixer m_mixer;
};

} // namespace engine
