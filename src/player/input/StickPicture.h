/*
 * Ties a joystick to the knob drawn for it; the component's own RectTransform bounds the knob's
 * movement.
 */
#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class RectTransform;
}
class OnscreenJoystick;

/// Shows how far a stick is pushed.
class StickPicture : public engine::Component
{
    ENGINE_TYPE(StickPicture, engine::Component)

protected:
    void OnLateUpdate() override;

private:
    engine::Ref<OnscreenJoystick> m_joystick;
    engine::Ref<engine::RectTransform> m_knob;
};
