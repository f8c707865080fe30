/*
 * Answers questions about the current situation by asking the managers in GameContext at the
 * moment of the check. Plain conditions give false when their manager is missing. The level
 * conditions work differently: ConditionWithContext picks a level or header, with DefaultContext
 * supplying the running one, and passes it to the typed CheckCondition only once it is valid. The
 * overrides that take a reference can therefore use it without a null check.
 */
#include "content/conditions/SituationConditions.h"

#include "content/conditions/ServiceOrNone.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameModeManager.h"
#include "game/WorldManager.h"
#include "liveops/events/EventDefinition.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/PlayerProfile.h"
#include "ui/UIManager.h"

namespace
{

// Null without a world manager or while it holds no level; the caller gets a borrowed pointer and
// must not delete it.
LevelDefinition* RunningLevel()
{
    const WorldManager* world = ServiceOrNone(&GameContext::WorldManager);
    return world ? world->m_levelDefinition.get() : nullptr;
}

} // namespace

void GameModeCondition::Describe(engine::TypeBuilder<GameModeCondition>& type)
{
    type.Field("m_gameMode", &GameModeCondition::m_gameMode);
}

bool GameModeCondition::CheckCondition() const
{
    const PlayerProfile* profile = ServiceOrNone(&GameContext::PlayerProfile);
    // Uses the mode stored in the profile, so no running game mode is needed.
    return profile && profile->GetCurrentGameMode() == m_gameMode;
}

void EventCurrentTrackCondition::Describe(engine::TypeBuilder<EventCurrentTrackCondition>& type)
{
    type.Field("m_trackType", &EventCurrentTrackCondition::m_trackType);
}

bool EventCurrentTrackCondition::CheckCondition() const
{
    const SurvivalEventManager* events = ServiceOrNone(&GameContext::SurvivalEventManager);
    // There can be a manager without an event, hence the second check before the track is read.
    return events && events->CurrentEvent() && events->CurrentEvent()->TrackType == m_trackType;
}

void UiCurrentScreenOrPopupCondition::Describe(engine::TypeBuilder<UiCurrentScreenOrPopupCondition>& type)
{
    type.Field("m_name", &UiCurrentScreenOrPopupCondition::m_name);
}

bool UiCurrentScreenOrPopupCondition::CheckCondition() const
{
    const UIManager* ui = ServiceOrNone(&GameContext::UIManager);
    // The screen or popup may be null even when the UI manager exists, so it is tested before
    // Name().
    return ui && ui->CurrentScreenOrPopup() && ui->CurrentScreenOrPopup()->Name() == m_name;
}

void UiCurrentFlowNodeCondition::Describe(engine::TypeBuilder<UiCurrentFlowNodeCondition>& type)
{
    type.Field("m_name", &UiCurrentFlowNodeCondition::m_name);
}

bool UiCurrentFlowNodeCondition::CheckCondition() const
{
    const UIManager* ui = ServiceOrNone(&GameContext::UIManager);
    // Compares the ID of the flow, not the name of the screen object as the condition above does.
    return ui && ui->CurrentFlowID() == m_name;
}

bool UiIsPopupActive::CheckCondition() const
{
    const UIManager* ui = ServiceOrNone(&GameContext::UIManager);
    return ui && ui->IsCurrentStatePopup();
}

// Steps in when the level named by content or asked about is null or of another type; an object of
// an unrelated type thus leads to the running level and not straight to a no.
LevelDefinition* LevelContainsWaterCondition::DefaultContext() const
{
    return RunningLevel();
}

bool LevelContainsWaterCondition::CheckCondition(LevelDefinition& level) const
{
    return level.m_containsWater;
}

// Same fallback, but for the header, which the world manager keeps in a field separate from the
// level definition.
LevelDefinitionHeader* LevelIsFlashLightCondition::DefaultContext() const
{
    const WorldManager* world = ServiceOrNone(&GameContext::WorldManager);
    return world ? world->m_levelDefinitionHeader.get() : nullptr;
}

bool LevelIsFlashLightCondition::CheckCondition(LevelDefinitionHeader& header) const
{
    return header.m_isFlashlight;
}

void LevelIsDefinitionCondition::Describe(engine::TypeBuilder<LevelIsDefinitionCondition>& type)
{
    type.Field("m_levelDefinition", &LevelIsDefinitionCondition::m_levelDefinition);
}

LevelDefinition* LevelIsDefinitionCondition::DefaultContext() const
{
    return RunningLevel();
}

bool LevelIsDefinitionCondition::CheckCondition(LevelDefinition& level) const
{
    // Compares addresses, so a second definition with the same contents does not match. With no
    // m_levelDefinition set the right side is null and no level matches.
    return &level == m_levelDefinition.get();
}

void RunDistanceRemainingCondition::Describe(engine::TypeBuilder<RunDistanceRemainingCondition>& type)
{
    type.Field("m_distanceCompare", &RunDistanceRemainingCondition::m_distanceCompare);
}

bool RunDistanceRemainingCondition::CheckCondition() const
{
    const GameModeManager* run = ServiceOrNone(&GameContext::GameModeManager);
    // With target 100 and LessThen, 99.5 metres remaining is met and exactly 100 is not.
    return run && m_distanceCompare.EvaluateValue(run->GetRemainingRunDistance());
}

void RunDistanceTraveledCondition::Describe(engine::TypeBuilder<RunDistanceTraveledCondition>& type)
{
    type.Field("m_distanceCompare", &RunDistanceTraveledCondition::m_distanceCompare);
}

bool RunDistanceTraveledCondition::CheckCondition() const
{
    const GameModeManager* run = ServiceOrNone(&GameContext::GameModeManager);
    // Equals is hard to hit with a distance that can have fractions; GreaterEquals stays met once
    // the target is passed, as long as the distance does not fall.
    return run && m_distanceCompare.EvaluateValue(run->GetDistanceAlongRun());
}

bool RunCompleteCondition::CheckCondition() const
{
    const GameModeManager* run = ServiceOrNone(&GameContext::GameModeManager);
    // False both before the run is completed and when there is no manager, so the answer alone
    // does not tell the two apart.
    return run && run->m_runCompleted;
}
