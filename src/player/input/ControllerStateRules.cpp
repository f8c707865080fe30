/*
 * Tells the UI state rules which device the player used last, applying them anew when its name
 * changes or the component is enabled.
 */
#include "player/input/ControllerStateRules.h"

#include "engine/input/Input.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/GamepadManager.h"

#include <utility>

std::string_view ControllerStateRules::DeviceInUse()
{
    const engine::InputDevice device = engine::Input::LastDevice();
    const auto game = GameContext::Instance();
    // A gamepad that was used last but is no longer connected falls through to "Keyboard", as only
    // touch is told apart below.
    if (device == engine::InputDevice::Gamepad && game && game->GamepadManager &&
        game->GamepadManager->GamepadConnected())
        return "Gamepad";
    return device == engine::InputDevice::Touch ? "Touch" : "Keyboard";
}

void ControllerStateRules::Describe(engine::TypeBuilder<ControllerStateRules>& type)
{
    type.Field("m_staysWhileShown", &ControllerStateRules::m_staysWhileShown);
}

void ControllerStateRules::OnEnable()
{
    // An empty name equals none of the three, so the update below gets past m_staysWhileShown and
    // applies the rules.
    m_device = {};
    OnUpdate();
}

void ControllerStateRules::OnUpdate()
{
    if (m_staysWhileShown && !m_device.empty())
        return;
    const std::string_view device = DeviceInUse();
    if (std::exchange(m_device, device) != device)
        ApplyRulesWithTag({std::string(device), device == "Keyboard" ? "Keyboard" : ""});
}
