#pragma once

#include "ui/UIScreen.h"

class UIHUD;

/// The screen of a run.
class GameScreen : public UIScreen
{
    ENGINE_TYPE(GameScreen, UIScreen)

public:
    void OnBackButtonHit() override;

protected:
    void OnCreate() override;

private:
    engine::Ref<engine::SceneObject> m_UIRoot;
    engine::Ref<UIHUD> m_hud;
};

/// Lets all buttons of the run be heard.
class GameUI : public engine::Component
{
    ENGINE_TYPE_PLAIN(GameUI, engine::Component)

protected:
    void OnCreate() override;
};
