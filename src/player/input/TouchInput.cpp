/*
 * Sorts one finger's movement into swipe, hold or tap, by how far it is from where it landed and
 * how long ago that was.
 */
#include "player/input/TouchInput.h"

#include "engine/time/Time.h"

using engine::TouchPhase;

TouchInput::TouchInput(const engine::Touch& touch, const Limits& limits, bool justVertical)
    : m_startPosition(touch.position), m_fingerID(touch.finger), m_startTime(engine::Time::Real()), m_limits(limits),
      m_justVertical(justVertical)
{}

bool TouchInput::Update(const engine::Touch& touch)
{
    const bool ended = touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
    const double age = engine::Time::Real() - m_startTime;
    // Signed if just the vertical counts: a finger moving down gets a negative length, which is no
    // swipe.
    m_moveLength =
        m_justVertical ? touch.position.y - m_startPosition.y : engine::Distance(touch.position, m_startPosition);

    if (m_moveLength > m_limits.minSwipeLength)
    {
        // Noted at once, but reported only when the finger lifts, so that the whole length counts.
        m_gesture = GestureType::SWIPE;
        return ended;
    }
    // With limits of 0.2 and 0.5 seconds, a finger at rest becomes a hold after 0.2 and one that
    // has crept a little after 0.5.
    if (age > m_limits.maxSwipeTime || (age > m_limits.minHoldTime && m_moveLength < m_limits.maxHoldLength))
        m_gesture = GestureType::HOLD;
    else if (ended)
        m_gesture = GestureType::TAP;
    else
        return false;
    return true;
}
