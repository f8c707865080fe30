#pragma once

#include "engine/objects/Component.h"

class PlayerInputManager;
class SettingsOverlay;

/// The button of one way to play, lit while it is the chosen one.
class ControlsOptionUI : public engine::Component
{
    ENGINE_TYPE(ControlsOptionUI, engine::Component)

public:
    void OfferIfUsable() const;
    void ButtonOnClicked();
    void Init(bool on);
    void OnInputSchemeChanged(int newIndex) { Init(newIndex == m_controlsOptionIndex); }

protected:
    void OnCreate() override;

private:
    engine::Ref<engine::SceneObject> m_onImage;
    engine::Ref<engine::SceneObject> m_offImage;
    int m_controlsOptionIndex = 0;                  // see PlayerInputManager
    engine::Ref<PlayerInputManager> m_inputManager; // in the pause menu
    engine::Ref<SettingsOverlay> m_settingsScreen;  // in the settings
};
