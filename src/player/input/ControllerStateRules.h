#pragma once

#include "ui/widgets/states/UIStateRules.h"

/// Takes the look of what the player used last, and follows it: "Gamepad", "Touch" or "Keyboard". All but the keys take
/// that without a name too.
class ControllerStateRules : public UIStateRules
{
    ENGINE_TYPE(ControllerStateRules, UIStateRules)

public:
    static std::string_view DeviceInUse();

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    bool m_staysWhileShown = false; // for what would else move below the finger that changes it
    std::string_view m_device;
};
