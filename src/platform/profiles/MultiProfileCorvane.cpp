/*
 * Turns the platform's sign-in events into user profiles and signs those players in to the
 * backend. Initialise subscribes to the bridge and waits; OnCorvaneUserChanged then stores a new
 * profile, which ends the wait, and raises the change event. When nobody is signed in, the
 * platform's own sign-in screen is requested instead. SignIn is the step that the base class's
 * SignInToOrbalt calls, and it may create an account on the way.
 */
#include "platform/profiles/MultiProfileCorvane.h"

#include "base/Parse.h"
#include "core/log/Log2.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "online/RemoteKeyValueConfig.h"
#include "platform/corvane/PlatformSdk.h"
#include "platform/profiles/BackendSignIn.h"
#include "platform/profiles/CorvaneButtonDisplayManager.h"
#include "ui/UIFlowNodes.h"
#include "ui/UIManager.h"

void MultiProfileCorvane::Describe(engine::TypeBuilder<MultiProfileCorvane>& type)
{
    type.Field("m_background", &MultiProfileCorvane::m_background);
}

engine::Routine MultiProfileCorvane::Initialise()
{
    Log2::Log(LogLevel::Info, Log2::Corvanex, "Initilaise");
    // With a profile there is nothing to wait for, and the handlers below are not added again.
    if (m_currentUserProfile)
        co_return;
    BrenzoCorvaneBridge& bridge = *BrenzoCorvaneBridge::Instance();
    bridge.UserChanged.Add(this, &MultiProfileCorvane::OnCorvaneUserChanged);
    bridge.MenuVisibleChanged.Add(this, &MultiProfileCorvane::OnCorvaneMenuVisibleChanged);
    // The subscriptions must stand before the bridge is asked who plays, or the answer could go
    // unheard. The flag makes it answer even for a player it has already named.
    bridge.ForceProfileEvent = true;
    bridge.OnCorvaneUIHidden();
    co_await engine::Until([this] { return m_currentUserProfile != nullptr; });
}

void MultiProfileCorvane::OnCorvaneUserChanged(const std::optional<BrenzoCorvaneBridge::CorvaneProfile>& profile)
{
    Log2::Log(LogLevel::Info, Log2::Corvanex,
              std::string("OnUserStateChange - profile is ") + (profile ? "NOT NULL" : "NULL"));
    if (!profile)
        return AskToSignIn();
    // A nameless answer must not replace a known player, whose save would otherwise give way to
    // the one called just "cv_". Without a known player before, the nameless one is accepted.
    if (profile->GamerProfileId.empty() && m_currentUserProfile && !m_currentUserProfile->GamerProfileId.empty())
    {
        engine::Log::Warning("The platform does not tell who plays: the player before stays.");
        return;
    }

    // A new object even for the same player: SignInToOrbalt compares pointers to notice that the
    // profile it began with has been replaced.
    const auto next = std::make_shared<UserProfile>();
    next->GamerProfileId = profile->GamerProfileId;
    next->AccessToken = profile->GamerAccessToken;
    // Id "42" gives the save "cv_42".
    next->ProfileFilePath = "cv_" + profile->GamerProfileId;
    next->Language = profile->Language;
    Log2::Log(LogLevel::Info, Log2::Corvanex,
              "GamerProfileId: {0} \n Language: {1} \n IsFirstLogin: {2} \n ProfileFilePath: {3}", next->GamerProfileId,
              next->Language, next->IsFirstLogin, next->ProfileFilePath);

    // Swapped before the event is raised, so listeners that call GetProfile already get the new
    // player.
    const UserProfilePtr previous = std::exchange(m_currentUserProfile, next);
    // The loading screen covers only a real change of player. The first sign-in, or the same id
    // with a new token, goes without it, though the event below is raised in each case.
    if (previous && GameContext::Initialised() && previous->GamerProfileId != next->GamerProfileId)
        GameContext::Instance()->UIManager->EnableLoadingScreen(true, false, false);
    m_onUserProfileChanged.Raise(previous, next);
}

void MultiProfileCorvane::AskToSignIn()
{
    m_background->SetActive(true);
    Log2::Log(LogLevel::Info, Log2::Corvanex, "Corvane force sign in");
    // The same player may sign in again, and that has to raise an event too.
    BrenzoCorvaneBridge::Instance()->ForceProfileEvent = true;
    Corvane::Games::CorvaneGamesSdk::Instance()->AccessApi().ShowCorvaneAccessUIIfNecessary();
}

void MultiProfileCorvane::OnCorvaneMenuVisibleChanged(bool visible)
{
    const auto game = GameContext::Exists() ? GameContext::Instance() : nullptr;
    const UIFlowNode* node = game && game->UIManager ? game->UIManager->CurrentFlowNode() : nullptr;
    // Before the interface has a flow node the report is dropped, and the background stays as it
    // was.
    if (!node)
        return;
    const bool hasButton = CorvaneButtonDisplayManager::Exists();
    // Where a button manager exists, the platform's screens count as visible only if the current
    // node allows the menu; without one the report is taken as it comes. So visible = true on a
    // node that forbids the menu gives false.
    m_uiIsVisible = visible && (!hasButton || node->m_canDisplayCorvaneMenu);
    Log2::Log(LogLevel::Info, Log2::Corvanex, "OnCorvaneUIVisible({0})", m_uiIsVisible);
    // While nobody has signed in the background stays up, even after the platform's screens have
    // closed.
    m_background->SetActive(m_uiIsVisible || !m_currentUserProfile);
    if (!m_uiIsVisible && hasButton)
        CorvaneButtonDisplayManager::Instance()->TryShowMenu();
}

void MultiProfileCorvane::SetLanguage(std::string_view language)
{
    BrenzoCorvaneBridge::Instance()->SetLanguage(language);
}

void MultiProfileCorvane::ShowProfileMenu(bool visible)
{
    BrenzoCorvaneBridge::Instance()->SetCorvaneButtonVisible(visible);
}

void MultiProfileCorvane::SetInputBlockingCanvasActive(bool active)
{
    m_background->SetActive(active);
}

// Result stays null when an attempt fails, and the caller passes that null on to
// BackendSignIn::Finish.
engine::Routine MultiProfileCorvane::SignIn(UserProfilePtr profile, std::shared_ptr<UserPtr> result)
{
    const auto configuration = GameContext::Instance()->RemoteKeyValueConfig;
    const auto version = configuration ? configuration->GetValue("OrbaltLoginVersion") : std::nullopt;
    int32_t number = 0;
    // Only a value that parses to 1 selects version 1: "1" does, while "2", unreadable text or a
    // missing configuration do not.
    const bool useVersion1 = version && base::TryParse(*version, number) && number == 1;
    // Captures by copy, so the same call can be made again after the waits below.
    const auto logIn = [=] {
        return BackendSignIn::Users().LoginCorvane({}, profile->GamerProfileId, profile->AccessToken, false,
                                                   useVersion1);
    };

    const auto first = logIn();
    co_await first;
    // A ban ends the attempt here, so no new account is made for a banned player. A success that
    // brings no user still goes on to the creation.
    if (BackendSignIn::IsBanned(first->Data(), *profile) || (first->Data().Success && first->Data().User))
    {
        *result = first->Data().User;
        co_return;
    }
    Log2::Log(LogLevel::Warning, Log2::Online, "Orbalt Login: First login failed: Attempt to create new User");
    const auto creation =
        BackendSignIn::Users().CreateCorvaneUser({}, profile->GamerProfileId, profile->AccessToken, useVersion1);
    co_await creation;
    if (!creation->Data().Success)
    {
        BackendSignIn::LogFailure("Create User failed", creation->Data());
        co_return;
    }
    // Set only once the creation has succeeded; a player whose first login worked keeps false.
    profile->IsFirstLogin = true;
    const auto second = logIn();
    co_await second;
    // The outcome of this check does not steer the flow: the user is taken over only on success.
    BackendSignIn::IsBanned(second->Data(), *profile);
    if (second->Data().Success)
        *result = second->Data().User;
    else
        BackendSignIn::LogFailure("Second login failed", second->Data());
}
