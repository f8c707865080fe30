#include "platform/profiles/ProfilePlatform.h"

#include "platform/profiles/BackendSignIn.h"

engine::Routine ProfilePlatform::SignInToOrbalt()
{
    if (m_isLoggingIn || !m_currentUserProfile)
        co_return;
    m_isLoggingIn = true;
    const UserProfilePtr profile = m_currentUserProfile;
    const auto user = std::make_shared<UserPtr>();
    co_await BackendSignIn::WaitForBackend();
    if (profile != m_currentUserProfile) // nobody needs them at the backend any more
    {
        m_isLoggingIn = false;
        co_return;
    }
    *user = BackendSignIn::FindSignedIn(*profile);
    if (!*user)
        co_await SignIn(profile, user);
    BackendSignIn::Finish(*profile, *user, profile == m_currentUserProfile);
    m_isLoggingIn = false;
}
