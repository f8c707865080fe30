#pragma once

#include "engine/assets/BulkAsset.h"
#include "engine/sound/SoundEvent.h"

namespace engine
{

/// What a `.sound.json` becomes: clips, and the events that they make up.
class SoundSet final : public BulkAsset
{
    ENGINE_TYPE_PLAIN(SoundSet, BulkAsset)

public:
    using Events = std::vector<std::shared_ptr<const SoundEvent>>;
    using Clips = std::vector<std::shared_ptr<const SoundSamples>>;

    const Events& GetEvents() const;
    const Clips& GetClips() const; // with their variations

protected:
    void ReadBulk(std::span<const std::byte> file) override;
    void DropBulk() override;

private:
    Events m_events;
    Clips m_clips;
};

} // namespace engine
