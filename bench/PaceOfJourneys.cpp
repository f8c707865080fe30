// How the side stories play, and the events that run this week: a scripted beginner and one who knows the game try each
// stage several times, with the power that the tier advises. Tiers and stages count from 1; 0 and no name stand for
// all.
//
//     bench_PaceOfJourneys [tries [event [tier [stage]]]]
#include "Equipment.h"
#include "Tries.h"
#include "liveops/EventTracks.h"
#include "liveops/events/EventTrackUnlock.h"
#include "liveops/events/SurvivalEventManager.h"

#include <cstdlib>

namespace
{

SurvivalEventManager& Events()
{
    return *GameContext::Instance()->SurvivalEventManager;
}

/// What the stage lends, or else what most have when the event opens to them.
TrainedWeapon WeaponForJourney(const EventDefinition& event, const EventStageDefinition& stage,
                               const EventDifficultyData& tier)
{
    for (const int index : stage.m_weaponSlots)
        if (const WeaponDefinition* lent = index >= 0 ? Utils::GetWeaponDefinition(index) : nullptr)
            return {lent, std::clamp(tier.ForceEquipWeaponLevel - 1, 0, lent->NumWeaponLevels() - 1)};
    const ProgressionCondition* opens = Events().m_eventTrackUnlock->GetTrackUnlockCondition(event.TrackType);
    return WeaponFor(opens ? opens->Target : event.m_campaignLevelUnlockCriteria, tier.GetRecommendedWeaponLevel());
}

void EnterJourney(SteppedGame& game, const std::shared_ptr<EventDefinition>& event, int tier, int index,
                  const TrainedWeapon& weapon)
{
    const EventStageDefinition& stage = *event->GetStage(index);
    Events().SwitchEventTrack(event->TrackType);
    Events().SetCurrentEvent(event);
    Events().EventProgress().StartEvent(event);
    Events().EnterEventOnDifficulty(tier);
    Events().EventProgress().StartJourney();
    game.EnterRun(stage.m_stageName, [&] {
        Take(weapon);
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

auto SideStoriesAndEvents(SteppedGame& game)
{
    game.StepUntil([] { return Events().GetEvent(EventTrackType::Hard).EventDefinition != nullptr; });
    auto all = Events().m_sideStoryEventDefinitions;
    for (const auto track :
         {EventTrackType::Easy, EventTrackType::EasyMedium, EventTrackType::Medium, EventTrackType::Hard})
        all.push_back(Events().GetEvent(track).EventDefinition);
    return all;
}

} // namespace

int main(int count, char** arguments)
{
    const auto numberAt = [&](int place) { return count > place ? std::atoi(arguments[place]) : 0; };
    const std::string wantedEvent = count > 2 ? arguments[2] : "";
    const int wantedTier = numberAt(3);
    const int wantedStage = numberAt(4);
    SteppedGame game({.frame = PhoneFrame, .online = true});
    game.StartMenus();
    for (const auto& event : SideStoriesAndEvents(game))
        for (int tier = 0; event->GetDifficulty(tier); ++tier)
            for (int index = 0; index < event->GetNumStages(); ++index)
            {
                if ((!wantedEvent.empty() && wantedEvent != event->m_eventUIPrefabName) ||
                    (wantedTier && wantedTier != tier + 1) || (wantedStage && wantedStage != index + 1))
                    continue;
                const EventStageDefinition& stage = *event->GetStage(index);
                const TrainedWeapon weapon = WeaponForJourney(*event, stage, *event->GetDifficulty(tier));
                TryWithBoth(game, stage.m_stageName + " tier " + std::to_string(tier + 1) + " with " + weapon.Name(),
                            count > 1 ? std::max(numberAt(1), 1) : 10,
                            [&] { EnterJourney(game, event, tier, index, weapon); });
            }
}
