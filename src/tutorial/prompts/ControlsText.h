#pragma once

#include "engine/objects/Component.h"

#include <string>
#include <string_view>

/// Lets the `LocaliseText` beside it name the controls of the device in the player's hands: the text has a key for
/// each, which ends in _KEYS, _GAMEPAD or _TOUCH.
///
/// In content: { "type": "ControlsText", "m_key": "TIP_BAYONET_TEXT" }
class ControlsText : public engine::Component
{
    ENGINE_TYPE(ControlsText, engine::Component)

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    std::string m_key;
    std::string_view m_device; // that is shown
};
