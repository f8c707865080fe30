#pragma once

#include "engine/objects/Component.h"
#include "engine/sound/SoundSet.h"

namespace engine
{

/// One event that plays any of its clips, which the game may replace: lines of whoever is in the squad.
class RandomClips : public Component
{
    ENGINE_TYPE(RandomClips, Component)

public:
    const std::vector<Ref<SoundSet>>& Clips() const { return m_clips; }
    void SetClips(std::vector<Ref<SoundSet>> clips);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    std::string m_eventName;
    std::string m_group;   // of the mixer
    float m_volume = 0.0f; // decibels
    std::vector<Ref<SoundSet>> m_clips;
    std::shared_ptr<const SoundEvent> m_added;
};

} // namespace engine
