#include "tutorial/steps/NUFFeatureSteps.h"

#include "engine/device/Device.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameParts.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/hub/HubModeButton.h"
#include "screens/hub/HubQueries.h"
#include "screens/story/MapCameraScroller.h"
#include "screens/story/StageSelectScreen.h"
#include "tutorial/NUFManager.h"
#include "ui/OnScreen.h"
#include "ui/ScreenNames.h"
#include "ui/background/UIBackground.h"
#include "ui/shield/InputShield.h"
#include "ui/shield/RaisedShield.h"

#include <functional>

namespace
{

constexpr float PromptDelay = 1.0f; // seconds

/// Those on the first of the hub's cards for events, which the prompt points at.
constexpr EventTrackType FirstEvents = EventTrackType::Easy;

StageSelectScreen* StoryMap()
{
    return dynamic_cast<StageSelectScreen*>(Game::UI().GetUIScreen(Constants::StageSelectSceneName));
}

/// Where the guidance to a mode begins. It leads over the hub itself.
bool IsAtStart(std::string_view screenName, engine::RoutineHandle guidance)
{
    return screenName == Constants::StageSelectScreenName ||
           (screenName == Constants::PlayerHubScreenName && !guidance.Running());
}

/// On the hub, or on the map when that has told its news.
bool IsFreeToLeave()
{
    const bool isAtRest = Utils::IsOnTop(Constants::PlayerHubScreenName) ||
                          (Utils::IsOnTop(Constants::StageSelectScreenName) && !StoryMap()->IsAnimating());
    return isAtRest && !Utils::IsInputShieldEnabled();
}

/// Another lesson may have waited for the same moment. It goes first, or both would close what the other points at.
engine::Routine UntilOthersAreDone(std::function<bool()> canBegin)
{
    do
    {
        co_await engine::Until(canBegin);
        co_await engine::EndOfFrame();
    } while (!canBegin());
}

/// Once: the map may be entered again before its sequence is over.
template <typename Step, typename Method>
void AfterMapSequence(StageSelectScreen& map, Step* step, Method method)
{
    map.OnTriggerPostAnimationSequence.Remove(step, method);
    map.OnTriggerPostAnimationSequence.Add(step, method);
}

} // namespace

// Bags

void NUFStepLootBagOverride::Describe(engine::TypeBuilder<NUFStepLootBagOverride>& type)
{
    type.Field("m_nufStep", &NUFStepLootBagOverride::m_nufStep)
        .Field("m_lootBagOverride", &NUFStepLootBagOverride::m_lootBagOverride);
}

void NUFStepLootBagOverride::Init(NUFManager& nufManager, PlayerProfile& playerProfile)
{
    NUFStepBase::Init(nufManager, playerProfile);
    m_lootBagOverride.Init(nufManager, *this, false);
}

void NUFStepLootBagOverride::Cleanup()
{
    NUFStepBase::Cleanup();
    m_lootBagOverride.Cleanup();
}

void NUFStepLootBagOverride::SkipStep(NUFManager& nufManager, PlayerProfile& playerProfile, bool suppressIncrement)
{
    NUFStepBase::SkipStep(nufManager, playerProfile, suppressIncrement);
    m_lootBagOverride.SkipStep(nufManager, *this, false, suppressIncrement);
}

void NUFStepLootBagOverride::OnSceneLoaded(std::string_view sceneName)
{
    NUFStepBase::OnSceneLoaded(sceneName);
    m_lootBagOverride.OnSceneLoaded(sceneName);
}

void NUFStepLootBagOverride::OnPhaseChangeEnd(std::string_view phase, bool booting, std::string_view newScene)
{
    NUFStepBase::OnPhaseChangeEnd(phase, booting, newScene);
    m_lootBagOverride.OnPhaseChangeEnd(phase, booting, newScene);
}

void NUFStepLootBagOverride::OnScreenOrPopupEnter(std::string_view screenName)
{
    NUFStepBase::OnScreenOrPopupEnter(screenName);
    m_lootBagOverride.OnScreenOrPopupEnter(screenName);
}

// The store

void NUFStepStoreFreeLockBox::SkipStep(NUFManager& nufManager, PlayerProfile& playerProfile, bool)
{
    NUFStepBase::SkipStep(nufManager, playerProfile, true);
    m_playerProfile = &playerProfile;
    nufManager.IncrementNUFStep();
}

// Notifications

void NUFStepEnableNotifications::Init(NUFManager& nufManager, PlayerProfile& playerProfile)
{
    NUFStepBase::Init(nufManager, playerProfile);
    Game::UI().OnFocusRegainedEvent.Add(this, &NUFStepEnableNotifications::OnScreenOrPopupEnter);
    m_stageSelect = StoryMap();
}

void NUFStepEnableNotifications::Cleanup()
{
    NUFStepBase::Cleanup();
    Game::UI().OnFocusRegainedEvent.Remove(this, &NUFStepEnableNotifications::OnScreenOrPopupEnter);
    if (m_stageSelect)
        m_stageSelect->OnTriggerPostAnimationSequence.Remove(this, &NUFStepEnableNotifications::ShowPopup);
    DisableNUFUI();
    RestoreControls();
}

void NUFStepEnableNotifications::OnScreenOrPopupEnter(std::string_view screenName)
{
    NUFStepBase::OnScreenOrPopupEnter(screenName);
    if (screenName != Constants::StageSelectScreenName)
        return;
    if (!m_stageSelect)
        m_stageSelect = StoryMap();
    AfterMapSequence(*m_stageSelect, this, &NUFStepEnableNotifications::ShowPopup);
}

void NUFStepEnableNotifications::ShowPopup()
{
    m_stageSelect->OnTriggerPostAnimationSequence.Remove(this, &NUFStepEnableNotifications::ShowPopup);
    Game::UI().Trigger("LaunchEnableNotificationsPopup");
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::EnableNotificationsLaunched);
}

// The daily mode

/// Who begins this step on the daily screen, where the step before it leads, has seen what it shows.
void NUFStepShowDailyMode::Init(NUFManager& nufManager, PlayerProfile& playerProfile)
{
    NUFStepBase::Init(nufManager, playerProfile);
    if (Utils::IsOnTop(Constants::DailyModeScreenName))
        nufManager.IncrementNUFStep();
}

void NUFStepShowDailyMode::OnScreenOrPopupEnter(std::string_view screenName)
{
    NUFStepBase::OnScreenOrPopupEnter(screenName);
    if (screenName == Constants::StageSelectScreenName)
    {
        EndGuidance();
        StartRoutine(ShowDailyMode());
    }
    else if (screenName == Constants::DailyModeScreenName)
    {
        EndGuidance();
        m_nufManager->IncrementNUFStep();
    }
}

engine::Routine NUFStepShowDailyMode::ShowDailyMode()
{
    co_await engine::Seconds(0.1f); // the trigger that led here may be this frame's, and only one counts
    co_await engine::Until([] {
        const StageSelectScreen* map = StoryMap();
        UIManager& ui = Game::UI();
        // The player may have left, or be leaving in this frame.
        return ui.Frame() && map && ui.CurrentScreen() == map && !map->IsAnimating() && ui.CanTrigger();
    });
    Game::UI().LoadFlowNode("DailyNUFPopup");
    LockFrame(FrameButton::Daily);
    // The tab bar has no button for it; the popup does.
    Game::UI().Trigger("LaunchDailyNUFPopup");
    co_await engine::Until([] { return Utils::IsOnTop("DailyNUFPopup"); });
    co_await WaitThenShowNUFUI("UnlockDailyModeClickShow", "UI/DailyModeButton", PromptDelay, false);
}

// Side stories

void NUFStepShowSideStory::OnScreenOrPopupEnter(std::string_view screenName)
{
    NUFStepBase::OnScreenOrPopupEnter(screenName);
    if (IsAtStart(screenName, m_guidance))
    {
        EndGuidance();
        if (HubModeButton::IsCurrentEventExipired(EventTrackType::SideStory))
            m_nufManager->IncrementNUFStep();
        else
            m_guidance = StartRoutine(SendToSideStory());
    }
    else if (screenName == Constants::SideStorySceneName)
    {
        EndGuidance();
        if (MapCameraScroller* map = Game::UI().UIBackground()->StoryCameraScroller())
            map->SetActive(false);
        m_nufManager->IncrementNUFStep();
    }
}

engine::Routine NUFStepShowSideStory::SendToSideStory()
{
    co_await UntilOthersAreDone([] { return Game::UI().Frame() && IsFreeToLeave(); });
    co_await SendToHUB(NextHUBState::SideStory, PromptDelay);
    RestoreControls(); // the player was called elsewhere
}

// Events

void NUFStepShowEventMode::OnScreenOrPopupEnter(std::string_view screenName)
{
    NUFStepBase::OnScreenOrPopupEnter(screenName);
    if (IsAtStart(screenName, m_guidance))
    {
        EndGuidance();
        m_guidance = StartRoutine(SendToEvents());
    }
    else if (screenName == Constants::EventSelectScreenName)
    {
        EndGuidance();
        m_nufManager->IncrementNUFStep();
    }
}

/// After a start of the game nobody knows of an event until the backend answers, and its card leads nowhere. The player
/// may be anywhere by then.
engine::Routine NUFStepShowEventMode::SendToEvents()
{
    co_await UntilOthersAreDone([] {
        return IsFreeToLeave() &&
               (HubQueries::EventOn(FirstEvents) || engine::Device::Internet() == engine::Reachability::None);
    });
    if (HubModeButton::IsCurrentEventExipired(FirstEvents) || HubQueries::NeedsNewerGame(FirstEvents))
    {
        m_nufManager->IncrementNUFStep();
        co_return;
    }
    Game::UI().LoadFlowNode("EventNUFPopup");
    co_await SendToHUB(NextHUBState::Event, PromptDelay);
    RestoreControls(); // the player was called elsewhere
}

// The player's opinion

void NUFStepRateGame::Describe(engine::TypeBuilder<NUFStepRateGame>& type)
{
    type.Field("m_nufStep", &NUFStepRateGame::m_nufStep);
}

void NUFStepRateGame::Cleanup()
{
    NUFStepBase::Cleanup();
    if (m_stageSelect)
        m_stageSelect->OnTriggerPostAnimationSequence.Remove(this, &NUFStepRateGame::LaunchPopup);
}

void NUFStepRateGame::OnScreenOrPopupEnter(std::string_view screenName)
{
    NUFStepBase::OnScreenOrPopupEnter(screenName);
    if (screenName != Constants::StageSelectScreenName)
        return;
    if (m_playerProfile->GetValue(ProfileKeys::ShouldSkipRateGame).ToBoolean())
    {
        m_nufManager->IncrementNUFStep();
        return;
    }
    m_stageSelect = StoryMap();
    AfterMapSequence(*m_stageSelect, this, &NUFStepRateGame::LaunchPopup);
}

void NUFStepRateGame::LaunchPopup()
{
    m_stageSelect->OnTriggerPostAnimationSequence.Remove(this, &NUFStepRateGame::LaunchPopup);
    if (!Game::UI().GetTopMostPopup() && !Game::UI().IsLoadingScene())
        StartRoutine(LaunchPopupSoon());
}

engine::Routine NUFStepRateGame::LaunchPopupSoon()
{
    {
        const Utils::RaisedShield shield(false);
        co_await engine::Seconds(1.0f);
    }
    Game::UI().Trigger("LaunchRateGamePopup");
    const engine::Ref<NUFManager> tutorial = m_nufManager;
    tutorial->IncrementNUFStep();
    tutorial->TriggerNUFFunnelEvent(m_nufStep == NUFStep::RateGame ? NUFFunnelStep::RateGameShown
                                                                   : NUFFunnelStep::RateGame2Shown);
}
