/*
 * Stands in for a platform that knows no players. Initialise builds one profile from the id and
 * token held here; in scenes with the fake menu, ChangeProfile waits for a developer's entry,
 * builds another profile and raises the change event. SignIn, called by the base class's
 * SignInToOrbalt, finds or creates an account, has its authentication service confirm it and only
 * then logs in to the backend.
 */
#include "platform/profiles/MultiProfileEmulator.h"

#include "core/log/Log2.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "online/OnlineServiceManager.h"
#include "online/orbalt/tasks/AuthServiceManager.h"
#include "platform/profiles/BackendSignIn.h"
#include "platform/profiles/FakeCorvaneMenu.h"
#include "text/Localisation.h"

using Brenzo::Orbalt::AuthType;
using Brenzo::Orbalt::User;
using Brenzo::Orbalt::UserAuthService;
using Brenzo::Orbalt::AppIntegration::AuthServiceHandler;
using Brenzo::Orbalt::AppIntegration::AuthServiceManager;

void MultiProfileEmulator::Describe(engine::TypeBuilder<MultiProfileEmulator>& type)
{
    type.Field("m_profileIDOverride", &MultiProfileEmulator::m_profileIDOverride)
        .Field("m_profileTokenOverride", &MultiProfileEmulator::m_profileTokenOverride)
        .Field("m_corvaneMenu", &MultiProfileEmulator::m_corvaneMenu)
        .Field("m_corvaneButton", &MultiProfileEmulator::m_corvaneButton)
        .Method("OnFakeButtonCliked", &MultiProfileEmulator::OnFakeButtonCliked);
}

engine::Routine MultiProfileEmulator::Initialise()
{
    if (m_corvaneMenu)
        m_corvaneMenu->GetObject()->SetActive(false);
    // The id and token are read only after this frame, so SetID and SetToken calls made in the
    // meantime still count.
    co_await engine::NextFrame();
    CreateProfile();
}

void MultiProfileEmulator::CreateProfile()
{
    m_currentUserProfile = std::make_shared<UserProfile>();
    m_currentUserProfile->GamerProfileId = m_profileIDOverride;
    // The save is named by the bare id, "shared" unless something else was set.
    m_currentUserProfile->ProfileFilePath = m_profileIDOverride;
    m_currentUserProfile->AccessToken = m_profileTokenOverride;
    m_currentUserProfile->Language = Localisation::UnsupportedLanguage; // the device's stays
}

void MultiProfileEmulator::ShowProfileMenu(bool visible)
{
    if (m_corvaneButton)
        m_corvaneButton->GetObject()->SetActive(visible);
}

void MultiProfileEmulator::OnFakeButtonCliked()
{
    GameContext::Instance()->StartRoutine(ChangeProfile());
}

engine::Routine MultiProfileEmulator::ChangeProfile()
{
    // Enabling the menu runs its OnEnable, which clears the completion flag; otherwise an earlier
    // completion would end the wait at once.
    m_corvaneMenu->GetObject()->SetActive(true);
    co_await engine::Until([menu = m_corvaneMenu] { return !menu || menu->IsComplete(); });
    m_profileIDOverride = m_corvaneMenu->UserID();
    m_profileTokenOverride = m_corvaneMenu->Token();
    m_corvaneMenu->GetObject()->SetActive(false);

    // Kept because CreateProfile replaces the member with a new object, and listeners are told of
    // both.
    const UserProfilePtr previous = m_currentUserProfile;
    CreateProfile();
    m_onUserProfileChanged.Raise(previous, m_currentUserProfile);
}

engine::Routine MultiProfileEmulator::SignIn(UserProfilePtr profile, std::shared_ptr<UserPtr> result)
{
    // Accounts are sought in this order: the one stored on disk, one made from the given id and
    // token, and last a new anonymous one.
    UserPtr account = OnlineServiceManager::LoadOrbaltUserFromDisk();
    // An id without a token is not enough. With the defaults, "shared" and no token, an anonymous
    // account is created when the disk holds none.
    if (!account && !m_profileTokenOverride.empty())
        account = std::make_shared<User>(std::string(AuthType::Guid), profile->GamerProfileId, profile->AccessToken);
    if (!account)
    {
        const auto creation = BackendSignIn::Users().CreateAnonymousUser();
        co_await creation;
        account = creation->Data().Success ? creation->Data().User : nullptr;
        // An account without a primary service is of no use here, since the steps below take id,
        // token and type from it; it counts as a failed creation.
        if (!account || !account->PrimaryAuthService())
        {
            BackendSignIn::LogFailure("Create user failed", creation->Data());
            co_return;
        }
        profile->IsFirstLogin = true;
    }
    const UserAuthService& primary = *account->PrimaryAuthService();
    // The profile takes over the account's own id and token. ProfileFilePath is left alone, so the
    // save keeps its name although the id changes.
    profile->GamerProfileId = primary.ID;
    profile->AccessToken = primary.Token;

    AuthServiceHandler* provider = AuthServiceManager::Instance().GetAuthService(primary.Type);
    if (!provider)
    {
        Log2::Log(LogLevel::Error, Log2::Online, "Orbalt Login: No Auth Service Found for User");
        co_return;
    }
    // Empty means no answer yet, false means refused. It is shared with the callback, which may
    // then answer even after this routine has ended.
    const auto isAuthenticated = std::make_shared<std::optional<bool>>();
    // A success without a token counts as a refusal.
    provider->AuthenticateUser(false, [isAuthenticated](bool success, const std::string& token) {
        *isAuthenticated = success && !token.empty();
    });
    co_await engine::Until([isAuthenticated] { return isAuthenticated->has_value(); });
    if (!**isAuthenticated)
    {
        Log2::Log(LogLevel::Error, Log2::Online, "Orbalt Login: Authentication failed");
        co_return;
    }
    const auto login = BackendSignIn::Users().Login({}, primary.Type, primary.Token, false);
    co_await login;
    // For a banned player the user is passed on as the backend sent it, and no failure is logged.
    if (BackendSignIn::IsBanned(login->Data(), *profile) || login->Data().Success)
        *result = login->Data().User;
    else
        BackendSignIn::LogFailure(primary.Type + " Login failed", login->Data());
}
