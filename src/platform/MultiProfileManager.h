#pragma once

#include "core/components/Singleton.h"
#include "engine/routines/Routine.h"
#include "platform/profiles/UserProfile.h"

#include <string_view>

class IMultiProfilePlatform;
class MultiProfileCorvane;
class MultiProfileEmulator;

/// Which player sits at the device. When another one takes over, the game loads theirs. The first scene brings it;
/// without one nobody is ever signed in.
class MultiProfileManager : public Brenzo::Core::Singleton<MultiProfileManager>
{
    ENGINE_TYPE(MultiProfileManager, engine::Component)

public:
    /// Once is enough.
    static void Initialise();
    static bool Initialised() { return Exists() && s_instance->m_initialised; }

    static UserProfilePtr CurrentUserProfile();
    /// Of the present player, for the platform too.
    static void SetLanguage(std::string_view language);
    static void ShowProfileMenu(bool visible);
    static void SetInputBlockerActive(bool active);
    /// To the backend; what came of it is in the profile.
    static engine::Routine SignInToOrbalt();
    static bool IsSigningIn();
    /// After that routine was stopped.
    static void StopSigningIn();

    /// The platform's own menu lies over the game.
    static inline bool CorvaneOverlayOpen = false;

protected:
    void OnCreate() override;

private:
    static IMultiProfilePlatform* Platform() { return Exists() ? s_instance->m_multiProfilePlatform : nullptr; }
    engine::Routine InitialisePlatform();
    void OnUserProfileChanged(const UserProfilePtr& previous, const UserProfilePtr& current);

    engine::Ref<MultiProfileCorvane> m_corvaneObject;
    engine::Ref<MultiProfileEmulator> m_fakeCorvanecObject;  // where there is no such platform
    IMultiProfilePlatform* m_multiProfilePlatform = nullptr; // one of the two, which live as long
    bool m_initialised = false;
};
