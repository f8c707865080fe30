#pragma once

#include "ui/UIPopup.h"

class SmartText;

/// A spinner while the game talks to the backend, and the bad news if that fails. Its caller switches it on: it is
/// never on the stack of popups.
class ConnectingPopup : public UIPopup
{
    ENGINE_TYPE(ConnectingPopup, UIPopup)

public:
    void OnLaunch();
    void Failed();
    void Finished();
    void CloseConnectingPopup() { GetObject()->SetActive(false); }
    void RotateSpinner();

private:
    engine::Ref<SmartText> m_messageText;
    engine::Ref<engine::SceneObject> m_button; // after a failure
    engine::Ref<engine::SceneObject> m_spinner;
    float m_spinRate = 5.0f;      // steps per second
    float m_spinSegments = 12.0f; // steps per turn
};
