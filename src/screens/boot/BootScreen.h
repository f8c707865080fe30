#pragma once

#include "engine/events/Event.h"
#include "engine/picture/Camera.h"
#include "ui/UIScreen.h"

/// The first screen. It stays until the game is ready to be played, then decides where the player begins.
class BootScreen : public UIScreen
{
    ENGINE_TYPE(BootScreen, UIScreen)

public:
    void OnScreenEnter() override;

    /// Whether the game begins with a run instead of the menus.
    bool LaunchStraightIntoGame() const { return m_launchStraightIntoGame; }
    void SetLaunchStraightIntoGame(bool launch) { m_launchStraightIntoGame = launch; }
    /// The way on is chosen.
    engine::Event<> BootScreenOnExit;

    void ContinueToNextScreen();

private:
    engine::Routine Boot();
    engine::Routine ContinueWhenReady();
    engine::Routine LaunchIntoGame();
    /// What a link from outside wants, else the menus.
    std::string NextTrigger() const;

    engine::Ref<engine::Camera> m_iphoneXClearCamera; // blackens what lies beside the notches of a screen
    bool m_launchStraightIntoGame = false;
};
