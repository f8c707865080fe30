/*
 * Lets a benchmark play any stage of a side story or a weekly event without going through the
 * menus. SideStoriesAndEvents gathers what can be played, WeaponForJourney picks a weapon for a
 * stage, and EnterJourney starts the journey and enters the run. All of them reach the event
 * manager through the game context, which must exist by then.
 */
#pragma once

#include "Equipment.h"
#include "liveops/EventTracks.h"
#include "liveops/events/EventTrackUnlock.h"
#include "liveops/events/SurvivalEventManager.h"

/// The side stories, and the events that run this week. The game has to be online.

inline SurvivalEventManager& Events()
{
    return *GameContext::Instance()->SurvivalEventManager;
}

/// What the stage lends, or else what most have when the event opens to them.
inline TrainedWeapon WeaponForJourney(const EventDefinition& event, const EventStageDefinition& stage,
                                      const EventDifficultyData& tier)
{
    // The first slot that names a weapon wins; negative ones are empty. The forced level counts
    // from 1 and the result from 0: with 10 levels, 1 becomes 0 and 12 is held at 9.
    for (const int index : stage.m_weaponSlots)
        if (const WeaponDefinition* lent = index >= 0 ? Utils::GetWeaponDefinition(index) : nullptr)
            return {lent, std::clamp(tier.ForceEquipWeaponLevel - 1, 0, lent->NumWeaponLevels() - 1)};
    const ProgressionCondition* opens = Events().m_eventTrackUnlock->GetTrackUnlockCondition(event.TrackType);
    // A track without an unlock condition falls back on the level that the event itself asks for.
    return WeaponFor(opens ? opens->Target : event.m_campaignLevelUnlockCriteria, tier.GetRecommendedWeaponLevel());
}

/// `prepare` says what is taken along.
inline void EnterJourney(SteppedGame& game, const std::shared_ptr<EventDefinition>& event, int tier, int index,
                         const std::function<void()>& prepare)
{
    const EventStageDefinition& stage = *event->GetStage(index);
    // The event is made the current one before its difficulty is entered and its journey begun.
    Events().SwitchEventTrack(event->TrackType);
    Events().SetCurrentEvent(event);
    Events().EventProgress().StartEvent(event);
    Events().EnterEventOnDifficulty(tier);
    Events().EventProgress().StartJourney();
    game.EnterRun(stage.m_stageName, [&] {
        // Runs first, so the stage's own settings below win over whatever it wrote to the same
        // keys.
        prepare();
        PlayerProfile& profile = SteppedGame::Profile();
        profile.SetValue(ExtensionMethods::EventCurrentLevelIndexKey(event->TrackType), index);
        profile.SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Event));
        profile.SetValue(ProfileKeys::RunLevelHeaderSelected, stage.m_stageHeaderName);
        profile.SetValue(ProfileKeys::RunLevelZombieSpawnDefOverride, stage.m_zombieSpawnDefinition);
        profile.SetValue(ProfileKeys::RunLevelLightingOverride, stage.m_lightingDef);
        profile.SetValue(ProfileKeys::RunLevelWeaponSpawnDefOverride, stage.m_weaponSpawnDefinition);
        profile.SetValue(ProfileKeys::RunLevelZombieProxyOverride, Events().GetNextProxyZombieResource(stage));
        profile.SetValue(ProfileKeys::RunCompanionSlotForced, stage.m_companionSlot); // lent; nobody brings their own
        profile.SetValue(ProfileKeys::RunCompanionOverrideLevel, event->GetDifficulty(tier)->ForceEquipCompanionLevel);
    });
}

inline auto SideStoriesAndEvents(SteppedGame& game)
{
    game.StepUntil([] { return Events().GetEvent(EventTrackType::Hard).EventDefinition != nullptr; });
    // A copy, so the events added below do not end up in the manager's own list.
    auto all = Events().m_sideStoryEventDefinitions;
    for (const auto track :
         {EventTrackType::Easy, EventTrackType::EasyMedium, EventTrackType::Medium, EventTrackType::Hard})
        all.push_back(Events().GetEvent(track).EventDefinition);
    return all;
}
