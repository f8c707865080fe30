#pragma once

#include "engine/objects/Component.h"

#include <cstdint>

class EventStageSelect;

/// What the clip calls that shows a player their tier on an event's leaderboard. Meanwhile the tab bar makes room.
class TierReveal : public engine::Component
{
    ENGINE_TYPE(TierReveal, engine::Component)

public:
    enum class AudioType : int32_t
    {
        Points,
        Placement,
        NewBest,
        Exit,
    };

    void TriggerAudio(AudioType audioType);
    void CloseTierReveal();

protected:
    void OnEnable() override { CoverTabBar(true); }
    void OnDisable() override { CoverTabBar(false); }

private:
    static void CoverTabBar(bool covered);
    void TriggerAudioNumbered(int audioType) { TriggerAudio(static_cast<AudioType>(audioType)); } // for clips

    engine::Ref<EventStageSelect> m_eventStageSelect;
};
