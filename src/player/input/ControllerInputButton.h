#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class Button;
}

/// Lets keys and gamepads press a button on the screen during a run.
class ControllerInputButton : public engine::Component
{
    ENGINE_TYPE(ControllerInputButton, engine::Component)

protected:
    void OnEnable() override { m_isHeld = true; } // what was held before it came is not meant for it
    void OnLateUpdate() override;

private:
    bool m_tapSpecific = false; // only the key meant for it
    engine::Ref<engine::Button> m_button;
    bool m_isHeld = false;
};
