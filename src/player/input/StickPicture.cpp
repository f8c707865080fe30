/*
 * Moves the knob in a stick's picture to match the joystick, after the frame's ordinary updates.
 */
#include "player/input/StickPicture.h"

#include "engine/controls/RectTransform.h"
#include "engine/types/TypeBuilder.h"
#include "player/input/OnscreenJoystick.h"

void StickPicture::Describe(engine::TypeBuilder<StickPicture>& type)
{
    type.Field("m_joystick", &StickPicture::m_joystick).Field("m_knob", &StickPicture::m_knob);
}

void StickPicture::OnLateUpdate()
{
    // The room on each side of a centred knob: 200 wide with a knob of 80 leaves 60, so a full
    // push brings edge to edge.
    const engine::Vector2 room = (GetComponent<engine::RectTransform>()->Size() - m_knob->Size()) / 2.0f;
    m_knob->SetAnchoredPosition(m_joystick->JoystickPosition() * room);
}
