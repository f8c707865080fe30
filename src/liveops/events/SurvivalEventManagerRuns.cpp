// What the SurvivalEventManager does around a run.

#include "game/GameContext.h"
#include "liveops/EventTracks.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/GameClock.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"

namespace
{

bool IsEventMode()
{
    return GameContext::Instance()->PlayerProfile->GetCurrentGameMode() == GameMode::Event;
}

} // namespace

void SurvivalEventManager::RunStarted()
{
    // Outside event mode nothing is stored, so a normal run leaves the played flag and both dates
    // as they were.
    if (!IsEventMode())
        return;
    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    const std::string key = ExtensionMethods::EventHasPlayedCurrentKey(m_activeTrack);
    // Has to be read before the flag is set below. Read afterwards it would be true on a first run
    // too, and the first date would not be stamped.
    const bool hasPlayed = profile.GetValue(key);
    UpdatePlayedDateValues(!hasPlayed);
    profile.SetValue(key, true);
    EventProgress().StartRun();
}

void SurvivalEventManager::UpdatePlayedDateValues(bool setFirstDatePlayed)
{
    const TimeService& time = TimeService::Current();
    // Without a reliable server time both stored dates keep what they had.
    if (time.ServerTimeReliability != TimeService::Reliability::TimeReliable)
        return;
    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    // Zero-padded from the year down to the second, so these texts sort in the order of time.
    const std::string now = time.ComputedCurrentServerTime().ToString("yyyy-MM-dd HH:mm:ss");
    if (setFirstDatePlayed)
        profile.SetValue(ProfileKeys::EventFirstPlayedDateString, now);
    profile.SetValue(ProfileKeys::EventLastPlayedDateString, now);
}

void SurvivalEventManager::OnLevelLoaded()
{
    if (IsEventMode())
        EventProgress().OnLevelLoaded();
}

void SurvivalEventManager::RunCompleted()
{
    if (!IsEventMode())
        return;
    // Goes before the event is raised, so that listeners get the points as they stand once the run
    // is closed.
    EventProgress().FinishedRun();
    OnRunScoreSubmitted.Raise(EventProgress().LastRunPoints());
}

void SurvivalEventManager::RunFailed()
{
    if (IsEventMode())
        EventProgress().PlayerDied();
}

bool SurvivalEventManager::OverridingGrenades()
{
    // Outside event mode the stage stays null, which the last line turns into false, as it does
    // when there is no next stage.
    const EventStageDefinition* stage =
        IsEventMode() ? GameContext::Instance()->SurvivalEventManager->GetNextEventStage() : nullptr;
    return stage && stage->m_overrideGrenades;
}
