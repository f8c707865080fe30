/*
 * Counts the fingers on the control, raising the press for each and the release when the count
 * falls back to zero.
 */
#include "ui/widgets/buttons/HoldButton.h"

#include "engine/types/TypeBuilder.h"

#include <utility>

void HoldButton::Describe(engine::TypeBuilder<HoldButton>& type)
{
    type.Field("onPress", &HoldButton::m_onPress).Field("onRelease", &HoldButton::m_onRelease);
}

void HoldButton::PointerDown(const engine::PointerEvent& event)
{
    Selectable::PointerDown(event);
    if (!IsInteractable())
        return;
    ++m_fingers;
    m_onPress.Raise();
}

void HoldButton::PointerUp(const engine::PointerEvent& event)
{
    Selectable::PointerUp(event);
    if (m_fingers > 0 && --m_fingers == 0)
        m_onRelease.Raise();
}

void HoldButton::OnDisable()
{
    // Zeroed before raising, so that a PointerUp that still arrives cannot release a second time.
    if (std::exchange(m_fingers, 0) > 0)
        m_onRelease.Raise();
    Selectable::OnDisable();
}
