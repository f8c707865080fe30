#pragma once

#include "content/progression/ProgressionConditionData.h"
#include "engine/objects/Component.h"
#include "liveops/EventTrackType.h"

#include <span>
#include <vector>

/// Which tracks of events the hub offers, and what opens each.
class EventTrackUnlock : public engine::Component
{
    ENGINE_TYPE(EventTrackUnlock, engine::Component)

public:
    struct UnlockData
    {
        ENGINE_RECORD(UnlockData)

        const ProgressionCondition* UnlockCriteria() const { return m_unlockData.Criteria(); }

        EventTrackType m_eventTrackType = EventTrackType::Easy;
        ProgressionConditionData m_unlockData;
    };

    /// So many in a row. The window slides on over tracks that are open, but not while one of the first is being
    /// played.
    std::span<const UnlockData> GetUnlockEvents(int limit) const;
    /// None for a track that is not listed.
    const ProgressionCondition* GetTrackUnlockCondition(EventTrackType track) const;

    std::vector<UnlockData> m_unlockData;
};
