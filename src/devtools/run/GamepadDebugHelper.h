#pragma once

#include "content/input/GamepadMappingDefinition.h"
#include "engine/controls/TextLabel.h"

#include <deque>
#include <utility>

class GamepadManager;

/// Which gamepad the game sees, what was last pressed on it, and what that means to the game.
class GamepadDebugHelper : public engine::Component
{
    ENGINE_TYPE(GamepadDebugHelper, engine::Component)

protected:
    void OnStart() override;
    void OnEnable() override;
    void OnUpdate() override;

private:
    void CaptureButtons();
    void ShowController() const;
    void ShowButtons() const;
    void CaptureMappings();
    void ShowMappings() const;

    engine::Ref<engine::TextLabel> m_nameText;
    engine::Ref<engine::TextLabel> m_controllerIndexText;
    engine::Ref<engine::TextLabel> m_gamepadTypeText;
    engine::Ref<engine::TextLabel> m_countText;
    engine::Ref<engine::TextLabel> m_joystickNameText;
    engine::Ref<engine::TextLabel> m_lastInputText;
    engine::Ref<engine::TextLabel> m_lastInputGameMappingText;
    engine::Ref<GamepadManager> m_manager;
    // The newest first
    std::deque<std::string> m_lastInput;
    std::deque<std::pair<InputTypes, std::string>> m_lastInputMappingList; // with the name of the button or axis
};
