#include "screens/events/EventMapUI.h"

#include "engine/types/TypeBuilder.h"
#include "liveops/events/EventDefinition.h"
#include "liveops/events/EventProgress.h"
#include "screens/events/EventStageNodeUI.h"
#include "screens/story/MapLand.h"
#include "ui/effects/CameraFacingBillboard.h"
#include "ui/widgets/UINodeEnableRules.h"

void EventMapUI::Describe(engine::TypeBuilder<EventMapUI>& type)
{
    type.Field("m_stageNodes", &EventMapUI::m_stageNodes).Field("m_nodeEnableRules", &EventMapUI::m_nodeEnableRules);
}

void EventMapUI::PrepMap() const
{
    for (auto* billboard : GetObject()->GetComponentsInChildren<CameraFacingBillboard>(engine::Inactive::Include))
        billboard->UpdateRotation();
    for (const auto* land : GetObject()->GetComponentsInChildren<MapLand>(engine::Inactive::Include))
        land->ReadAhead();
}

void EventMapUI::Init(EventStageSelect& screen, const EventDefinition& event, const EventProgress& progress)
{
    if (m_nodeEnableRules)
        m_nodeEnableRules->ApplyRulesWithTag(event.m_UINodeEnableTags);
    const bool crateWaits = progress.IsMilestoneCrateAvailable();
    int opened = progress.MilestoneCratesOpened();
    for (int stage = 0; stage < static_cast<int>(m_stageNodes.size()); ++stage)
    {
        EventStageNodeUI& node = *m_stageNodes[static_cast<size_t>(stage)];
        node.GetObject()->SetActive(stage < event.GetNumStages());
        if (stage >= event.GetNumStages())
            continue;
        // The first stages with a crate are those whose crate was opened.
        const bool hasOpened = opened > 0 && event.GetStage(stage)->HasStageLockbox();
        opened -= hasOpened;
        const bool collects = crateWaits && progress.CurrentStage() == stage + 1 && !hasOpened;
        const bool canPlay = stage == progress.CurrentStage() && !crateWaits;
        node.Init(screen, event, progress, stage, {canPlay, collects, hasOpened});
    }
}
