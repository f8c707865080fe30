#pragma once

#include "engine/events/Event.h"
#include "engine/routines/Routine.h"
#include "platform/profiles/UserProfile.h"

#include <string_view>

/// Who knows which player sits at the device.
class IMultiProfilePlatform
{
public:
    virtual ~IMultiProfilePlatform() = default;

    virtual void Activate() = 0;
    /// The one before, then the present one; either may be none.
    virtual engine::Event<const UserProfilePtr&, const UserProfilePtr&>& OnUserProfileChanged() = 0;
    virtual UserProfilePtr GetProfile() const = 0;
    /// Ends when there is a profile.
    virtual engine::Routine Initialise() = 0;
    virtual void SetLanguage(std::string_view language) = 0;
    virtual void ShowProfileMenu(bool visible) = 0;
    virtual void SetInputBlockingCanvasActive(bool active) = 0;
    /// Its result is in the profile that is the present one now, also when another follows meanwhile. Ends at once
    /// while another sign-in runs.
    virtual engine::Routine SignInToOrbalt() = 0;
    virtual bool IsSigningIn() const = 0;
    /// After its routine was stopped.
    virtual void StopSigningIn() = 0;
};
