/*
 * Follows a run from the phase change to its end, keeping lifetime counters and sending events.
 * When the game phase begins, the time is noted, the run is counted and "Level Start" goes out;
 * when that phase change ends, a one-time hook waits for the level to be initialized and then
 * sends "Load". The end of the run updates the counters and sends "Level End". Counters are
 * changed before the matching event is built, and the mode is read from the profile each time, so
 * it must still be that of the run when the run ends.
 */
#include "telemetry/Tracking.h"

#include "base/Format.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "liveops/events/SurvivalEventManager.h"
#include "player/GamepadManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "telemetry/Analytics.h"
#include "telemetry/TrackingHelper.h"
#include "telemetry/TrackingStorage.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"
#include "ui/hud/UIHUD.h"

using Storage = TrackingStorage;

namespace
{

/// Events and side stories are counted apart.
enum class TrackedMode
{
    Story,
    Daily,
    Event,
    SideStory,
};
// These names are also what goes into storage as the last game mode, so renaming one changes what
// saves hold.
ENUM_NAMES(TrackedMode, Story, Daily, Event, SideStory)

TrackedMode ModeOfRun()
{
    // The side story question is asked just in event mode. Modes without a case of their own count
    // as story.
    const GameContext& game = *GameContext::Instance();
    switch (game.PlayerProfile->GetCurrentGameMode())
    {
    case GameMode::Daily:
        return TrackedMode::Daily;
    case GameMode::Event:
        return game.SurvivalEventManager->IsSideStoryEvent() ? TrackedMode::SideStory : TrackedMode::Event;
    default:
        return TrackedMode::Story;
    }
}

// Story attempts are counted for each level, while the other modes merely leave a mark that they
// were played, which setting again doesn't change.
void CountRunStart()
{
    Storage::IncrementInt(Storage::LevelStartsKey, 1);
    const TrackedMode mode = ModeOfRun();
    switch (mode)
    {
    case TrackedMode::Story:
        Storage::IncrementInt(TrackingHelper::StoryAttemptsKey(Storage::StoryLevelAttemptsKeyFormat), 1);
        break;
    case TrackedMode::Daily:
        Storage::SetValue(Storage::PlayedDailyModeKey, true);
        break;
    case TrackedMode::Event:
        Storage::SetValue(Storage::PlayedEventModeKey, true);
        break;
    case TrackedMode::SideStory:
        Storage::SetValue(Storage::PlayedSideStoryModeKey, true);
        break;
    }
    Storage::SetValue(Storage::LastGameMode, base::EnumToText(mode));
}

void CountStoryRunEnd(bool playerWon)
{
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    Storage::IncrementInt(Storage::LevelEndsStoryKey, 1);
    // Keeps the highest ending seen: with 2 stored, an ending of 1 changes nothing and 3 replaces
    // it.
    const int ending = profile.GetEndingCutsceneNum();
    if (ending > Storage::GetValue(Storage::PreviousEndingUnlockedKey, 0))
        Storage::SetValue(Storage::PreviousEndingUnlockedKey, ending);
    // Wins have a key of their own beside the attempts counted at the start, so losses are the
    // attempts without a win.
    if (playerWon)
        Storage::IncrementInt(TrackingHelper::StoryAttemptsKey(Storage::StoryLevelSuccessfulAttemptsKeyFormat), 1);
}

// Each end counts once in the overall number and once in that of its mode.
void CountRunEnd(bool playerWon)
{
    Storage::IncrementInt(Storage::LevelEndsKey, 1);
    switch (ModeOfRun())
    {
    case TrackedMode::Story:
        return CountStoryRunEnd(playerWon);
    case TrackedMode::Daily:
        return Storage::IncrementInt(Storage::LevelEndsDailyKey, 1);
    case TrackedMode::Event:
        return Storage::IncrementInt(Storage::LevelEndsEventKey, 1);
    case TrackedMode::SideStory:
        return Storage::IncrementInt(Storage::LevelEndsEventSideStoryKey, 1);
    }
}

} // namespace

// Needs a GameContext with a UIManager, whose signals are reached directly.
void Tracking::ListenToRuns()
{
    GameContext& game = *GameContext::Instance();
    UIManager& ui = *game.UIManager;
    ui.OnSceneLoaded.Add(
        this, [](std::string_view scene) { Analytics::LogTimerProgress(base::Format("FINISHED_SCENE_{0}", scene)); });
    ui.OnPhaseChangeBegin.Add(this, &Tracking::OnPhaseChangeBegin);
    ui.OnPhaseChangeEnd.Add(this, &Tracking::OnPhaseChangeEnd);
    // The load is over here, so its timers stop before the frame rate experiment starts under the
    // level's key. RunExit ends that experiment.
    game.InGameEventHub.LevelLoaded.Add(this, [](const LevelDefinition&) {
        Analytics::StopAllTimers();
        Analytics::StartExperiment("FPS_" + TrackingHelper::GetLevelKey());
    });
    game.InGameEventHub.RunExit.Add(this, &Analytics::EndExperiment);
    UIHUD::OnRunOver.Add(this, &Tracking::OnRunOver);
}

void Tracking::OnPhaseChangeBegin(std::string_view phase, bool, std::string_view)
{
    if (phase == Constants::GamePhaseName)
    {
        // SendLoad measures from this moment, so it is taken before the work of starting the run.
        m_lastPhaseChangeStartTime = engine::Time::Real();
        // The run counts from the start of loading, not from the first moment of play.
        OnRunStart();
        Analytics::StartTimer("Load_" + TrackingHelper::GetLevelKey());
    }
    else if (phase == Constants::MenuPhaseName)
        Analytics::StartTimer("Load_Menu");
}

void Tracking::OnPhaseChangeEnd(std::string_view phase, bool, std::string_view)
{
    // The end of the phase change is not yet the end of loading, so the "Load" event waits for the
    // world to report the level.
    if (phase == Constants::GamePhaseName)
        GameContext::Instance()->WorldManager->OnLevelInitialized.Add(this, &Tracking::OnLevelInitialized);
    else if (phase == "Boot")
        SendLoad("Boot", GameContext::Instance()->PlayerProfile->IsStageComplete(0, 0) ? "Subsequent" : "Initial");
    else if (phase == Constants::MenuPhaseName)
        Analytics::StopAllTimers();
}

void Tracking::OnLevelInitialized(const LevelDefinition&, const LevelDefinitionHeader&)
{
    const GameContext& game = *GameContext::Instance();
    // Removes itself at the first call. Otherwise a further entry into the game phase would add it
    // again, and later levels could be reported more than once.
    game.WorldManager->OnLevelInitialized.Remove(this, &Tracking::OnLevelInitialized);
    SendLoad(base::EnumToText(game.PlayerProfile->GetCurrentGameMode()),
             game.PlayerProfile->GetValue(ProfileKeys::RunLevelSelected));
}

void Tracking::SendLoad(std::string_view type, const std::string& detail) const
{
    const double seconds = engine::Time::Real() - m_lastPhaseChangeStartTime;
    AnalyticEvent event = Analytics::Event("Load");
    // Seconds become whole milliseconds, with the fraction dropped: 1.2345 seconds are sent as
    // 1234.
    event.AddInt("LoadTime", static_cast<int32_t>(seconds * 1000.0))
        .AddString("LoadType", type)
        .AddString("LoadDetail", detail);
    TrackingHelper::AppendCommonSegmentationParameters(event);
    event.Send();
}

void Tracking::OnRunStart()
{
    m_currentlyInRun = true;
    // Clears the numbers of the last run before this one can add to them.
    m_runTrackingStats.ResetRunStatistics();
    CountRunStart();
    AnalyticEvent event = Analytics::Event("Level Start");
    TrackingHelper::AppendCommonSegmentationParameters(event);
    TrackingHelper::AppendLevelParams(event, true);
    event.Send();
}

void Tracking::OnRunOver(bool playerWon)
{
    m_currentlyInRun = false;
    CountRunEnd(playerWon);
    AnalyticEvent event = Analytics::Event("Level End");
    TrackingHelper::AppendCommonSegmentationParameters(event);
    TrackingHelper::AppendLevelParams(event, false);
    // Sent as the number of the enum value, so reordering that enum would change the meaning of
    // the reports.
    event.AddInt("UserInputMethod",
                 static_cast<int32_t>(GameContext::Instance()->GamepadManager->CurrentGamePadType()));
    event.Send();
}
