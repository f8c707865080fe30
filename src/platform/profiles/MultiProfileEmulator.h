#pragma once

#include "engine/objects/Component.h"
#include "platform/profiles/IMultiProfilePlatform.h"

class FakeCorvaneButton;
class FakeCorvaneMenu;

/// Players of a device whose platform knows none: one, with an account made unseen. In developers' scenes a menu lets
/// others take over.
class MultiProfileEmulator : public engine::Component, public IMultiProfilePlatform
{
    ENGINE_TYPE(MultiProfileEmulator, engine::Component)

public:
    void Activate() override { GetObject()->SetActive(true); }
    engine::Event<const UserProfilePtr&, const UserProfilePtr&>& OnUserProfileChanged() override
    {
        return m_onUserProfileChanged;
    }
    UserProfilePtr GetProfile() const override { return m_currentUserProfile; }
    engine::Routine Initialise() override;
    void SetLanguage(std::string_view) override {}
    void ShowProfileMenu(bool visible) override;
    void SetInputBlockingCanvasActive(bool) override {}
    engine::Routine SignInToOrbalt() override;
    bool IsSigningIn() const override { return m_isLoggingIn; }
    void StopSigningIn() override { m_isLoggingIn = false; }

    const std::string& GetUserID() const { return m_profileIDOverride; }
    void SetID(std::string id) { m_profileIDOverride = std::move(id); }
    void SetToken(std::string token) { m_profileTokenOverride = std::move(token); }
    /// Asks who takes over.
    void OnFakeButtonCliked();

private:
    using UserPtr = std::shared_ptr<Brenzo::Orbalt::User>;

    void CreateProfile();
    /// Without an account of this device it makes one.
    engine::Routine SignIn(UserProfilePtr profile, std::shared_ptr<UserPtr> result);
    engine::Routine ChangeProfile();

    std::string m_profileIDOverride = "shared";
    std::string m_profileTokenOverride;
    UserProfilePtr m_currentUserProfile;
    engine::Event<const UserProfilePtr&, const UserProfilePtr&> m_onUserProfileChanged;
    bool m_isLoggingIn = false;
    // Only in developers' scenes
    engine::Ref<FakeCorvaneMenu> m_corvaneMenu;
    engine::Ref<FakeCorvaneButton> m_corvaneButton;
};
