#pragma once

#include "platform/profiles/ProfilePlatform.h"

class FakeCorvaneButton;
class FakeCorvaneMenu;

/// Players of a device whose platform knows none: one, with an account made unseen. In developers' scenes a menu lets
/// others take over.
class MultiProfileEmulator : public ProfilePlatform
{
    ENGINE_TYPE(MultiProfileEmulator, ProfilePlatform)

public:
    engine::Routine Initialise() override;
    void SetLanguage(std::string_view) override {}
    void ShowProfileMenu(bool visible) override;
    void SetInputBlockingCanvasActive(bool) override {}

    const std::string& GetUserID() const { return m_profileIDOverride; }
    void SetID(std::string id) { m_profileIDOverride = std::move(id); }
    void SetToken(std::string token) { m_profileTokenOverride = std::move(token); }
    /// Asks who takes over.
    void OnFakeButtonCliked();

private:
    void CreateProfile();
    engine::Routine SignIn(UserProfilePtr profile, std::shared_ptr<UserPtr> result) override;
    engine::Routine ChangeProfile();

    std::string m_profileIDOverride = "shared";
    std::string m_profileTokenOverride;
    // Only in developers' scenes
    engine::Ref<FakeCorvaneMenu> m_corvaneMenu;
    engine::Ref<FakeCorvaneButton> m_corvaneButton;
};
