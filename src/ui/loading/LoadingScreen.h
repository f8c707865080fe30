#pragma once

#include "content/bundles/ResourcesObject.h"
#include "engine/events/Event.h"
#include "ui/UIScreen.h"

namespace engine
{
class Graphic;
class RectTransform;
class SpriteImage;
} // namespace engine

/// Covers the screen while one phase of the game goes and the next one loads: a tip, and a bar or a spinner. The screen
/// of a retry is one too, which starts the stage again.
class LoadingScreen : public UIScreen
{
    ENGINE_TYPE(LoadingScreen, UIScreen)

public:
    /// Whether one is to be seen from now on.
    static inline engine::Event<bool> OnLoadingScreenActive;

    void OnScreenEnter() override;
    /// In place of the bar, until the next time.
    void ShowSpinner();

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnDisable() override;

private:
    void LoadScreenAssets();
    void RefreshTip();
    void ShowLoadingBar(bool bar);
    void TurnSpinner();
    engine::Routine StartStageAgain();

    engine::Ref<engine::Graphic> m_loadingTipText;
    engine::Ref<engine::Graphic> m_loadingTipTitleText;
    engine::Ref<engine::SpriteImage> m_image;
    engine::Ref<engine::SpriteImage> m_iconImage;
    engine::Ref<engine::SceneObject> m_iconFrame; // goes with the icon
    bool m_isReloadScreen = false;
    ResourcesObject m_bgImageTexture;
    engine::Ref<engine::SpriteImage> m_bgImage;
    engine::Ref<engine::SceneObject> m_loadingBar;
    engine::Ref<engine::SceneObject> m_loadingBarText;
    engine::Ref<engine::RectTransform> m_spinner;
    float m_spinRate = 5.0f; // steps per second
    float m_spinSegments = 12.0f;
};
