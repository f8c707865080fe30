#include "platform/profiles/ProfilePlatform.h"

#include "core/storage/KeyValueStorage.h"
#include "platform/profiles/BackendSignIn.h"

using Brenzo::Core::Storage::KeyValueStorage;

engine::Routine ProfilePlatform::SignInToOrbalt()
{
    if (m_isLoggingIn || !m_currentUserProfile)
        co_return;
    m_isLoggingIn = true;
    const UserProfilePtr profile = m_currentUserProfile;
    const auto user = std::make_shared<UserPtr>();
    co_await BackendSignIn::WaitForBackend();
    // The account gets whatever save is open, and that may still be the one of the player before.
    co_await engine::Until(
        [this, profile] { return profile != m_currentUserProfile || KeyValueStorage::IsOfCurrentProfile(); });
    if (profile != m_currentUserProfile) // nobody needs them at the backend any more
    {
        m_isLoggingIn = false;
        co_return;
    }
    *user = BackendSignIn::FindSignedIn(*profile);
    if (!*user)
    {
        co_await SignIn(profile, user);
        if (*user && profile->ProfileFilePath == m_currentUserProfile->ProfileFilePath &&
            KeyValueStorage::IsOfCurrentProfile())
            BackendSignIn::Users().SwitchToLoggedInUser(*user);
    }
    BackendSignIn::Finish(*profile, *user, profile == m_currentUserProfile);
    m_isLoggingIn = false;
}
