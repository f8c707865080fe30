#pragma once

#include "ui/UIScreen.h"

/// The screen of a run.
class GameScreen : public UIScreen
{
    ENGINE_TYPE_PLAIN(GameScreen, UIScreen)

public:
    void OnBackButtonHit() override;
};

/// Lets all buttons of the run be heard.
class GameUI : public engine::Component
{
    ENGINE_TYPE_PLAIN(GameUI, engine::Component)

protected:
    void OnCreate() override;
};
