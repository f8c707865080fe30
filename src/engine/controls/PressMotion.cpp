/*
 * Moves a depth between 0 and 1 and derives the look of a pressed control from it. PointerDown and
 * Submitted start a press through Begin; OnLateUpdate then brings the depth nearer to its target
 * through MoveTo, and BlendFace mixes the face's colour last, from the new depth.
 */
#include "engine/controls/PressMotion.h"

#include "engine/controls/Graphic.h"
#include "engine/controls/Selectable.h"
#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

namespace engine
{

void PressMotion::Describe(TypeBuilder<PressMotion>& type)
{
    type.Field("face", &PressMotion::m_face)
        .Field("edge", &PressMotion::m_edge)
        .Field("content", &PressMotion::m_content)
        .Field("sink", &PressMotion::m_sink)
        .Field("pressTime", &PressMotion::m_pressTime)
        .Field("releaseTime", &PressMotion::m_releaseTime);
}

bool PressMotion::CanBePressed() const
{
    const Selectable* control = GetObject()->GetComponent<Selectable>();
    return ActiveAndEnabled() && control && control->ActiveAndEnabled() && control->IsInteractable();
}

bool PressMotion::Begin()
{
    if (!CanBePressed())
        return false;
    // Holds the target at 1 until the depth gets there, so that an early release doesn't cut the
    // way down short.
    m_isOnItsWayDown = true;
    m_downColour = m_upColour;
    return true;
}

void PressMotion::PointerDown(const PointerEvent&)
{
    m_isHeld = Begin();
}

void PressMotion::PointerUp(const PointerEvent&)
{
    m_isHeld = false;
}

void PressMotion::Submitted()
{
    Begin();
}

void PressMotion::OnDisable()
{
    m_isHeld = m_isOnItsWayDown = false;
    m_upColour = m_shownColour;
    if (m_depth > 0.0f)
        MoveTo(0.0f);
}

void PressMotion::OnLateUpdate()
{
    m_isHeld = m_isHeld && CanBePressed();
    const bool isDown = m_isHeld || m_isOnItsWayDown;
    // At 0.06 seconds for a press, a frame of 0.02 adds a third.
    if (const float target = isDown ? 1.0f : 0.0f; m_depth != target)
        MoveTo(MoveTowards(m_depth, target, Time::UnscaledDelta() / (isDown ? m_pressTime : m_releaseTime)));
    if (m_depth == 1.0f)
        m_isOnItsWayDown = false;
    if (m_face)
        BlendFace();
}

void PressMotion::MoveTo(float depth)
{
    // Shifts by the change in depth, not to a fixed place, so m_depth must still hold the old
    // value here.
    if (m_content)
        m_content->SetPositionY(m_content->AnchoredPosition().y - m_sink * (depth - m_depth));
    if (m_edge)
        m_edge->SetAlpha(1.0f - depth);
    m_depth = depth;
}

void PressMotion::BlendFace()
{
    // A colour other than the one written last came from outside; the hold decides which end of
    // the blend it becomes.
    if (m_face->GetColour() != m_shownColour) // the control has chosen another
        (m_isHeld ? m_downColour : m_upColour) = m_face->GetColour();
    m_shownColour = m_depth > 0.0f ? Lerp(m_upColour, m_downColour, m_depth) : m_upColour;
    if (m_face->GetColour() != m_shownColour)
        m_face->SetColour(m_shownColour);
}

} // namespace engine
