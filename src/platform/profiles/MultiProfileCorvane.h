#pragma once

#include "engine/objects/Component.h"
#include "platform/profiles/BrenzoCorvaneBridge.h"
#include "platform/profiles/IMultiProfilePlatform.h"

/// Players whom the platform signs in.
class MultiProfileCorvane : public engine::Component, public IMultiProfilePlatform
{
    ENGINE_TYPE(MultiProfileCorvane, engine::Component)

public:
    void Activate() override { GetObject()->SetActive(true); }
    engine::Event<const UserProfilePtr&, const UserProfilePtr&>& OnUserProfileChanged() override
    {
        return m_onUserProfileChanged;
    }
    UserProfilePtr GetProfile() const override { return m_currentUserProfile; }
    /// Waits for as long as nobody signs in.
    engine::Routine Initialise() override;
    void SetLanguage(std::string_view language) override;
    void ShowProfileMenu(bool visible) override;
    void SetInputBlockingCanvasActive(bool active) override;
    engine::Routine SignInToOrbalt() override;
    bool IsSigningIn() const override { return m_isLoggingIn; }
    void StopSigningIn() override { m_isLoggingIn = false; }

private:
    using UserPtr = std::shared_ptr<Brenzo::Orbalt::User>;

    /// Without an account of this player it makes one.
    engine::Routine SignIn(UserProfilePtr profile, std::shared_ptr<UserPtr> result);
    void OnCorvaneUserChanged(const std::optional<BrenzoCorvaneBridge::CorvaneProfile>& profile);
    void OnCorvaneMenuVisibleChanged(bool visible);
    void AskToSignIn();

    engine::Event<const UserProfilePtr&, const UserProfilePtr&> m_onUserProfileChanged;
    UserProfilePtr m_currentUserProfile;
    engine::Ref<engine::SceneObject> m_background; // keeps touches from the game
    bool m_uiIsVisible = false;                    // the platform's own screens lie over the game
    bool m_isLoggingIn = false;
};
