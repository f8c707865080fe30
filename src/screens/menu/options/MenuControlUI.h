#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class Toggle;
}
class SettingsOverlay;

/// The ways to play, and a switch that mirrors them for the left hand. Whoever shows it says where a choice goes.
class MenuControlUI : public engine::Component
{
    ENGINE_TYPE(MenuControlUI, engine::Component)

public:
    /// Shows what the profile says.
    virtual void RefreshUI();
    virtual void OnDismiss() {}
    virtual void SelectInputScheme(int index) = 0;

    void OnInputSchemeChanged(int newIndex) { m_selectedInputSchemeIndex = newIndex; }
    void MirrorControls(bool toggled);

private:
    void ShowLayout(bool mirrored) const;

    engine::Ref<engine::SceneObject> m_regularControls;
    engine::Ref<engine::SceneObject> m_mirroredControls;
    engine::Ref<engine::Toggle> m_mirrorToggle;
    int m_selectedInputSchemeIndex = 0; // see PlayerInputManager
};

/// Those of the settings.
class SettingsMenuControlUI : public MenuControlUI
{
    ENGINE_TYPE(SettingsMenuControlUI, MenuControlUI)

public:
    void RefreshUI() override;
    void OnDismiss() override;
    void SelectInputScheme(int index) override;

private:
    engine::Ref<SettingsOverlay> m_settingsScreen;
};
