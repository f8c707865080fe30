#pragma once

#include "ui/UIPopup.h"

/// Says that a gamepad or the internet came or went.
class GamepadConnectionUI : public UIPopup
{
    ENGINE_TYPE(GamepadConnectionUI, UIPopup)

public:
    void ShowGamepadConnectionStatus(bool connected);
    void ShowInternetState(bool connected);
    /// Called by its animation, once it was read.
    void Hide();

private:
    engine::Ref<engine::SceneObject> m_connectedNode;
    engine::Ref<engine::SceneObject> m_disconnectedNode;
    engine::Ref<engine::SceneObject> m_offlineNode;
    engine::Ref<engine::SceneObject> m_onlineNode;
};
