#pragma once

#include "engine/objects/Component.h"

#include <vector>

class EventDefinition;
class EventProgress;
class EventStageNodeUI;
class EventStageSelect;
class UINodeEnableRules;

/// The map behind an event's journey, with a place for each stage. Events choose the one that fits their number.
class EventMapUI : public engine::Component
{
    ENGINE_TYPE(EventMapUI, engine::Component)

public:
    const std::vector<engine::Ref<EventStageNodeUI>>& StageNodes() const { return m_stageNodes; }

    void Init(EventStageSelect& screen, const EventDefinition& event, const EventProgress& progress);
    /// Turns the billboards to their camera.
    void PrepMap() const;
    /// For the screens from which players come here: has other threads unpack the pictures of all lands.
    static engine::Routine ReadLandsAhead();

private:
    std::vector<engine::Ref<EventStageNodeUI>> m_stageNodes; // in the order of the stages
    engine::Ref<UINodeEnableRules> m_nodeEnableRules;        // optional; by the event's tags
};
