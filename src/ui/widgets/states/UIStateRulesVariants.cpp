#include "ui/widgets/states/UIStateRulesVariants.h"

#include "engine/input/Input.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/GamepadManager.h"
#include "profile/PlayerProfile.h"
#include "text/Localisation.h"

#include <utility>

void UIStateRulesLocal::OnEnable()
{
    ApplyRulesWithTag(Localisation::Instance()->CurrentLanguage());
}

void UIStateRulesGameMode::OnEnable()
{
    ApplyRulesWithTag(base::EnumToText(GameContext::Instance()->PlayerProfile->GetCurrentGameMode()));
}

std::string_view UIStateRulesDevice::DeviceInUse()
{
    const engine::InputDevice device = engine::Input::LastDevice();
    const auto gamepads = GameContext::Instance()->GamepadManager;
    if (device == engine::InputDevice::Gamepad && gamepads && gamepads->GamepadConnected())
        return "Gamepad";
    return device == engine::InputDevice::Touch ? "Touch" : "Keyboard";
}

void UIStateRulesDevice::Describe(engine::TypeBuilder<UIStateRulesDevice>& type)
{
    type.Field("m_staysWhileShown", &UIStateRulesDevice::m_staysWhileShown);
}

void UIStateRulesDevice::OnEnable()
{
    m_device = {};
    OnUpdate();
}

void UIStateRulesDevice::OnUpdate()
{
    if (m_staysWhileShown && !m_device.empty())
        return;
    const std::string_view device = DeviceInUse();
    if (std::exchange(m_device, device) != device)
        ApplyRulesWithTag(device);
}

bool UIStateRulesEventDelegate::IsTakenBack(std::string_view method) const
{
    return method != "set_sprite" && UIStateRules::IsTakenBack(method);
}
