#pragma once

#include "engine/events/Event.h"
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
    /// Shows what the profile says, and follows the choice until it is dismissed.
    void RefreshUI();
    void OnDismiss();
    virtual void SelectInputScheme(int index) = 0;

    void OnInputSchemeChanged(int newIndex) { m_selectedInputSchemeIndex = newIndex; }
    void MirrorControls(bool toggled);

private:
    /// Of whoever takes the choice.
    virtual engine::Event<int>& SchemeChanges() const = 0;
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
    void SelectInputScheme(int index) override;

private:
    engine::Event<int>& SchemeChanges() const override;

    engine::Ref<SettingsOverlay> m_settingsScreen;
};
