/*
 * Times a press from PointerDown: OnUpdate raises the hold as soon as it is long enough, and
 * PointerUp raises the tap if the press was short.
 */
#include "ui/widgets/buttons/HoldableButton.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

void HoldableButton::Describe(engine::TypeBuilder<HoldableButton>& type)
{
    type.Field("m_holdTime", &HoldableButton::m_holdTime)
        .Field("m_maxTapLength", &HoldableButton::m_maxTapLength)
        .Field("OnTapped", &HoldableButton::m_onTapped)
        .Field("OnHeld", &HoldableButton::m_onHeld);
}

// Means something only during a press; otherwise it counts from the NotPressed mark, so callers
// here test that first.
float HoldableButton::HeldTime() const
{
    return static_cast<float>(engine::Time::Real() - m_heldTimer);
}

void HoldableButton::PointerDown(const engine::PointerEvent&)
{
    m_heldTimer = engine::Time::Real();
}

void HoldableButton::OnUpdate()
{
    if (m_heldTimer == NotPressed || HeldTime() < m_holdTime)
        return;
    // Ends the press, so the hold is raised once and lifting the finger is no tap.
    m_heldTimer = NotPressed;
    m_onHeld.Raise();
}

void HoldableButton::PointerUp(const engine::PointerEvent&)
{
    const bool isTap = m_heldTimer != NotPressed && HeldTime() < m_maxTapLength;
    m_heldTimer = NotPressed;
    if (isTap)
        m_onTapped.Raise();
}
