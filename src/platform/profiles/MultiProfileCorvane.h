#pragma once

#include "platform/profiles/BrenzoCorvaneBridge.h"
#include "platform/profiles/ProfilePlatform.h"

/// Players whom the platform signs in.
class MultiProfileCorvane : public ProfilePlatform
{
    ENGINE_TYPE(MultiProfileCorvane, ProfilePlatform)

public:
    /// Waits for as long as nobody signs in.
    engine::Routine Initialise() override;
    void SetLanguage(std::string_view language) override;
    void ShowProfileMenu(bool visible) override;
    void SetInputBlockingCanvasActive(bool active) override;

private:
    engine::Routine SignIn(UserProfilePtr profile, std::shared_ptr<UserPtr> result) override;
    void OnCorvaneUserChanged(const std::optional<BrenzoCorvaneBridge::CorvaneProfile>& profile);
    void OnCorvaneMenuVisibleChanged(bool visible);
    void AskToSignIn();

    engine::Ref<engine::SceneObject> m_background; // keeps touches from the game
    bool m_uiIsVisible = false;                    // the platform's own screens lie over the game
};
