#pragma once

#include "engine/objects/Component.h"
#include "engine/sound/SoundSet.h"

namespace engine
{

/// Brings sounds into the game: their events can be played while it is enabled.
class SoundBank : public Component
{
    ENGINE_TYPE(SoundBank, Component)

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    std::vector<Ref<SoundSet>> m_sounds;
    SoundSet::Events m_added; // a set may be unloaded, and read again as other events
};

} // namespace engine
