/*
 * Decides when the platform's profile button is on screen. Events from the UI manager and the
 * loading screen lead to TryShowMenu(bool), which combines what the flow node or popup allows with
 * the loading state and a setting in the player's profile, then hands the result to
 * MultiProfileManager. Initialise makes the subscriptions and needs a GameContext whose UIManager
 * is already there.
 */
#include "platform/profiles/CorvaneButtonDisplayManager.h"

#include "game/GameContext.h"
#include "platform/MultiProfileManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "ui/ScreenNames.h"
#include "ui/UIFlowNodes.h"
#include "ui/UIManager.h"
#include "ui/loading/LoadingScreen.h"

void CorvaneButtonDisplayManager::Initialise()
{
    UIManager& ui = *GameContext::Instance()->UIManager;
    ui.OnScreenEnterEvent.Add(this, &CorvaneButtonDisplayManager::OnScreenEntered);
    ui.OnFocusRegainedEvent.Add(this, &CorvaneButtonDisplayManager::OnFocusedRegained);
    ui.OnPopupEnterEvent.Add(this, &CorvaneButtonDisplayManager::OnPopupEnter);
    LoadingScreen::OnLoadingScreenActive.Add(this, &CorvaneButtonDisplayManager::OnLoadingScreenActivated);
}

void CorvaneButtonDisplayManager::TryShowMenu(bool show) const
{
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    // m_loadingScreenActive starts as true, so the button stays hidden until the loading screen
    // has reported false once.
    const bool visible =
        show && !m_loadingScreenActive && profile.GetValue(ProfileKeys::ShouldShowCorvaneButton).ToBoolean();
    MultiProfileManager::ShowProfileMenu(visible);
    // Hiding the button also lifts the input blocker; showing it leaves the blocker as it was.
    if (!visible)
        MultiProfileManager::SetInputBlockerActive(false);
}

void CorvaneButtonDisplayManager::TryShowMenu() const
{
    const UIFlowNode* node = GameContext::Instance()->UIManager->CurrentFlowNode();
    TryShowMenu(node && node->m_canDisplayCorvaneMenu);
}

void CorvaneButtonDisplayManager::OnScreenEntered(std::string_view name)
{
    // Entering the frame screen leaves the button as the last decision set it.
    if (name != Constants::FrameScreenName)
        TryShowMenu();
}

void CorvaneButtonDisplayManager::OnPopupEnter(std::string_view)
{
    const UIPopupDefinition* popup = GameContext::Instance()->UIManager->CurrentUIPopupDefinition();
    TryShowMenu(popup && popup->m_canDisplayCorvaneMenu);
}

void CorvaneButtonDisplayManager::OnFocusedRegained(std::string_view name)
{
    if (GameContext::Instance()->UIManager->IsCurrentStatePopup())
        OnPopupEnter(name);
    else
        OnScreenEntered(name);
}

void CorvaneButtonDisplayManager::OnLoadingScreenActivated(bool active)
{
    // Stored first, because TryShowMenu reads it.
    m_loadingScreenActive = active;
    TryShowMenu();
}
