/*
 * Counts clicks that follow each other quickly and raises the event when the run is long enough.
 */
#include "ui/widgets/gestures/RapidClickActivator.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

#include <utility>

void RapidClickActivator::Describe(engine::TypeBuilder<RapidClickActivator>& type)
{
    type.Field("m_timeBetweenClicks", &RapidClickActivator::m_timeBetweenClicks)
        .Field("m_triggerMulticlickEvent", &RapidClickActivator::m_triggerMulticlickEvent)
        .Method("OnButtonClick", &RapidClickActivator::OnButtonClick);
}

void RapidClickActivator::OnButtonClick()
{
    constexpr int Unnoticed = 4;
    const float now = engine::Time::Game();
    // The exchange stores the time of slow clicks too, so the gap is measured between neighbours.
    // The first click sets the count to 0, five quick ones bring it to 5, which exceeds 4.
    const bool isQuick = now - std::exchange(m_lastClickTime, now) <= m_timeBetweenClicks;
    m_clickCount = isQuick ? m_clickCount + 1 : 0;
    if (m_clickCount <= Unnoticed)
        return;
    m_clickCount = 0;
    m_triggerMulticlickEvent.Raise();
}
