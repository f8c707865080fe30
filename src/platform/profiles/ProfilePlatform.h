#pragma once

#include "engine/objects/Component.h"
#include "platform/profiles/IMultiProfilePlatform.h"

/// What all that know the player have in common: who it is, and the way into the backend.
class ProfilePlatform : public engine::Component, public IMultiProfilePlatform
{
    ENGINE_TYPE_PLAIN(ProfilePlatform, engine::Component)

public:
    void Activate() override { GetObject()->SetActive(true); }
    engine::Event<const UserProfilePtr&, const UserProfilePtr&>& OnUserProfileChanged() override
    {
        return m_onUserProfileChanged;
    }
    UserProfilePtr GetProfile() const override { return m_currentUserProfile; }
    engine::Routine SignInToOrbalt() override;
    bool IsSigningIn() const override { return m_isLoggingIn; }
    void StopSigningIn() override { m_isLoggingIn = false; }

protected:
    using UserPtr = std::shared_ptr<Brenzo::Orbalt::User>;

    /// Without an account of this player it makes one. It makes nobody the current user: they may have left.
    virtual engine::Routine SignIn(UserProfilePtr profile, std::shared_ptr<UserPtr> result) = 0;

    UserProfilePtr m_currentUserProfile;
    engine::Event<const UserProfilePtr&, const UserProfilePtr&> m_onUserProfileChanged;

private:
    bool m_isLoggingIn = false;
};
