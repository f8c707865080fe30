#pragma once

#include "content/input/GamepadMappingDefinition.h"
#include "engine/objects/Component.h"

#include <string>
#include <vector>

class GamepadConnectionUI;

/// Notices which gamepad the player holds, and knows what its buttons do. Lives as long as the game.
class GamepadManager : public engine::Component
{
    ENGINE_TYPE(GamepadManager, engine::Component)

public:
    using Mapping = GamepadMappingDefinition;

    /// The scene of the popup that says so.
    static constexpr std::string_view PopupControllerConnectionName = "PopupControllerConnection";

    const std::vector<engine::Ref<Mapping>>& GamepadMappings() const { return m_gamepadMappings; }
    /// For gamepads that nobody described.
    Mapping* DefaultMappingDefinition() const { return m_defaultAndroidMapping.get(); }
    /// Of the last gamepad; the default before the first.
    Mapping* CurrentGamePadMapping() const { return m_currentGamePadMapping.get(); }
    const std::string& CurrentGamePadName() const { return m_currentGamePadName; }
    GamePadType CurrentGamePadType() const { return m_currentGamePadType; }
    bool GamepadConnected() const { return m_currentGamePadType != GamePadType::None; }
    GamepadConnectionUI* ConnectionUI() const { return m_connectionUI.get(); }

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Routine LoadConnectionUI();
    bool IsIgnored(std::string_view name) const;
    void Connect(const std::string& name);
    void Disconnect();
    void ShowConnection(bool connected);

    std::vector<engine::Ref<Mapping>> m_gamepadMappings;
    engine::Ref<Mapping> m_defaultAndroidMapping;
    std::vector<std::string> m_ignoredControllers; // by name, in any case
    std::string m_currentGamePadName;
    GamePadType m_currentGamePadType = GamePadType::None;
    engine::Ref<Mapping> m_currentGamePadMapping;
    engine::Ref<GamepadConnectionUI> m_connectionUI;
};
