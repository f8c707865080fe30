/*
 * Brings the game up and chooses where the player goes first. OnScreenEnter starts Boot, which
 * initialises the GameContext, resets some profile values and then starts ContinueWhenReady. That
 * routine waits for the offline remote config and the profile sync before ContinueToNextScreen
 * fires a trigger: straight into a run, to a link's destination or to the menus.
 */
#include "screens/boot/BootScreen.h"

#include "core/log/Log2.h"
#include "engine/controls/EventSystem.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "online/OnlineServiceManager.h"
#include "platform/DeepLinkNotificationsManager.h"
#include "platform/GameReloadHelper.h"
#include "platform/NotificationsManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "ui/DeepLinkHelper.h"
#include "ui/OnScreen.h"
#include "ui/UIManager.h"

void BootScreen::Describe(engine::TypeBuilder<BootScreen>& type)
{
    type.Field("m_iphoneXClearCamera", &BootScreen::m_iphoneXClearCamera)
        .Field("m_launchStraightIntoGame", &BootScreen::m_launchStraightIntoGame);
}

void BootScreen::OnScreenEnter()
{
    UIScreen::OnScreenEnter();
    StartRoutine(Boot());
}

engine::Routine BootScreen::Boot()
{
    co_await engine::NextFrame();
    GameContext::Initialise();
    // The profile is reached through the context's instance, so nothing below may run before this
    // wait ends.
    co_await engine::Until(&GameContext::Initialised);

    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    // Reset and flushed before ContinueWhenReady starts, so the next screen can't see the mode of
    // the last session.
    profile.ResetValueToDefault(ProfileKeys::CurrentMode);
    profile.SetValue(ProfileKeys::ZQ1EDaily, false);
    profile.Flush();
    StartRoutine(ContinueWhenReady());
    // Keeps the input's event system alive when the boot scene is replaced.
    if (const auto* events = engine::FindComponent<engine::EventSystem>())
        engine::SurviveSceneLoads(events->GetObject());
    co_await engine::NextFrame();
    if (m_iphoneXClearCamera)
        m_iphoneXClearCamera->SetEnabled(Utils::HasSafeArea());
}

engine::Routine BootScreen::ContinueWhenReady()
{
    co_await engine::NextFrame();
    co_await engine::Until(&GameContext::Initialised);
    // These waits run one after the other, and none has a time limit: the screen stays until each
    // is met.
    co_await engine::Until([] { return GameContext::Instance()->OnlineServiceManager->OfflineRemoteConfigLoaded(); });
    co_await GameReloadHelper::WaitForProfileSync();
    ContinueToNextScreen();
}

void BootScreen::ContinueToNextScreen()
{
    if (m_launchStraightIntoGame)
        StartRoutine(LaunchIntoGame());
    else
        Trigger(NextTrigger());
    // In a straight launch listeners hear this before the trigger, which LaunchIntoGame delays by
    // 0.1 seconds. Otherwise they hear it after the trigger.
    BootScreenOnExit.Raise();
}

std::string BootScreen::NextTrigger() const
{
    const auto game = GameContext::Instance();
    const auto* links = game->NotificationsManager->GetComponent<DeepLinkNotificationsManager>();
    const DeepLinkDefinition* link = links ? links->Destination() : nullptr;
    // A link to a popup has no screen to start on, so it takes the usual way to the menus.
    if (!link || link->IsPopup())
        return "ContinueOnClick";
    const std::string& trigger = link->m_bootFlowNodeTrigger;
    Log2::Log(LogLevel::Info, Log2::Platform, "[DeepLink] ContinueToNextScreen: trigger: {0}", trigger);
    // The tab is stored before the trigger is returned, so it's in place when the caller moves the
    // flow on.
    game->UIManager->DeepLinkHelper()->SetScreenTab(link->m_frameDestination, link->m_tabIndex, link->m_subTabIndex);
    return trigger;
}

engine::Routine BootScreen::LaunchIntoGame()
{
    GameContext::Instance()->UIManager->EnableLoadingScreen(true, false, false);
    co_await engine::Seconds(0.1f);
    Trigger("LaunchIntoGame");
}
