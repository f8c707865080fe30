/*
 * Chooses the tag of a look from the language, the game mode or the input device, and leaves the
 * rest to UIStateRules.
 */
#include "ui/widgets/UIStateRulesVariants.h"

#include "game/GameContext.h"
#include "platform/Platform.h"
#include "player/GamepadManager.h"
#include "profile/PlayerProfile.h"
#include "text/Localisation.h"

#include <utility>

namespace
{

std::string_view DeviceInUse()
{
    // Asked once and kept for the whole run.
    static const bool hasTouchScreen = platform::Platform::Current().HasSystemFeature("android.hardware.touchscreen");
    // A connected gamepad wins over touch and keyboard.
    if (const auto gamepads = GameContext::Instance()->GamepadManager; gamepads && gamepads->GamepadConnected())
        return "Gamepad";
    return hasTouchScreen && !GameContext::IsAndroidPC() ? "Touch" : "Keyboard";
}

} // namespace

void UIStateRulesLocal::OnEnable()
{
    ApplyRulesWithTag(Localisation::Instance()->CurrentLanguage());
}

void UIStateRulesGameMode::OnEnable()
{
    ApplyRulesWithTag(base::EnumToText(GameContext::Instance()->PlayerProfile->GetCurrentGameMode()));
}

void UIStateRulesDevice::OnUpdate()
{
    const std::string_view device = DeviceInUse();
    // Stores the new device and compares the old one, so the rules run only on a change, not in
    // each frame.
    if (std::exchange(m_device, device) != device)
        ApplyRulesWithTag(device);
}

bool UIStateRulesEventDelegate::IsTakenBack(std::string_view method) const
{
    return method != "set_sprite" && UIStateRules::IsTakenBack(method);
}
