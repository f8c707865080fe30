/*
 * Prepares an event's map: it applies the event's tags to the scenery, then gives each stage node
 * its state from the player's progress. Init does this in one pass over the nodes and must be
 * repeated when progress changes. Turning billboards and reading pictures ahead are separate
 * steps.
 */
#include "screens/events/EventMapUI.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/events/EventDefinition.h"
#include "liveops/events/EventProgress.h"
#include "screens/events/EventStageNodeUI.h"
#include "ui/UIManager.h"
#include "ui/background/UIBackground.h"
#include "ui/effects/CameraFacingBillboard.h"
#include "ui/loading/PicturesAhead.h"
#include "ui/widgets/states/UINodeEnableRules.h"

void EventMapUI::Describe(engine::TypeBuilder<EventMapUI>& type)
{
    type.Field("m_stageNodes", &EventMapUI::m_stageNodes).Field("m_nodeEnableRules", &EventMapUI::m_nodeEnableRules);
}

void EventMapUI::PrepMap() const
{
    // Inactive billboards are turned too, so they already face the right way when switched on
    // later.
    for (auto* billboard : GetObject()->GetComponentsInChildren<CameraFacingBillboard>(engine::Inactive::Include))
        billboard->UpdateRotation();
}

engine::Routine EventMapUI::ReadLandsAhead()
{
    co_await engine::Seconds(1.0f); // a screen that appears has enough to do
    const UIBackground* background = GameContext::Instance()->UIManager->UIBackground();
    if (!background || background->EventMapUIOptions().empty())
        co_return;
    if (const auto& lands = background->EventMapUIOptions().front()->m_nodeEnableRules) // the same for all options
        PicturesAhead::ReadAll(*lands->GetObject());
}

void EventMapUI::Init(EventStageSelect& screen, const EventDefinition& event, const EventProgress& progress)
{
    // The scenery rules are optional, and a map without them still gets its stages.
    if (m_nodeEnableRules)
        m_nodeEnableRules->ApplyRulesWithTag(event.m_UINodeEnableTags);
    const bool crateWaits = progress.IsMilestoneCrateAvailable();
    int opened = progress.MilestoneCratesOpened();
    for (int stage = 0; stage < static_cast<int>(m_stageNodes.size()); ++stage)
    {
        EventStageNodeUI& node = *m_stageNodes[static_cast<size_t>(stage)];
        node.GetObject()->SetActive(stage < event.GetNumStages());
        // Spare nodes stay hidden, and the event is not asked for a stage it lacks.
        if (stage >= event.GetNumStages())
            continue;
        // The first stages with a crate are those whose crate was opened.
        const bool hasOpened = opened > 0 && event.GetStage(stage)->HasStageLockbox();
        // With one crate opened and crates on stages 1 and 3, stage 1 uses up the count and stage
        // 3 remains unopened.
        opened -= hasOpened;
        // The waiting crate belongs to the stage just finished: at current stage 3 node 2
        // collects, and node 3 cannot be played until then.
        const bool collects = crateWaits && progress.CurrentStage() == stage + 1 && !hasOpened;
        const bool canPlay = stage == progress.CurrentStage() && !crateWaits;
        node.Init(screen, event, progress, stage, {canPlay, collects, hasOpened});
    }
}
