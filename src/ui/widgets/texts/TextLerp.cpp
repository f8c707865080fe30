/*
 * Moves a number towards its end value frame by frame and writes it out at each step. StartLerp
 * sets both values; OnUpdate works only while they differ, so equal values mean that nothing is
 * counting. CheckFinished sets both to 0 and then raises the finished event.
 */
#include "ui/widgets/texts/TextLerp.h"

#include "core/text/StringUtils.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "text/SmartText.h"

#include <algorithm>
#include <cmath>

void TextLerp::Describe(engine::TypeBuilder<TextLerp>& type)
{
    type.Field("m_text", &TextLerp::m_text)
        .Field("m_incrementPerSecond", &TextLerp::m_incrementPerSecond)
        .Field("m_incrementPerSecondAcceleration", &TextLerp::m_incrementPerSecondAcceleration)
        .Field("m_lerpDuration", &TextLerp::m_lerpDuration);
}

void TextLerp::StartLerp(int startValue, int endValue)
{
    m_currentValue = static_cast<float>(startValue);
    m_endValue = static_cast<float>(endValue);
    // From 0 to 500 in 2 seconds gives 250 per second. Acceleration has to be 0 here, or the count
    // would miss its duration.
    if (m_lerpDuration > 0.0f)
    {
        m_incrementPerSecond = (m_endValue - m_currentValue) / m_lerpDuration;
        m_incrementPerSecondAcceleration = 0.0f;
    }
    UpdateText();
    // With equal start and end the finished event comes from within StartLerp, as OnUpdate would
    // never get to it.
    CheckFinished();
}

void TextLerp::OnUpdate()
{
    if (m_currentValue == m_endValue)
        return;
    const float step = std::fabs(m_incrementPerSecond) * engine::Time::Delta();
    // The speed is negative when counting down, so its size is used and the comparison gives the
    // direction. Stopping at the end value makes the exact comparison in CheckFinished come true.
    m_currentValue = m_currentValue < m_endValue ? std::min(m_currentValue + step, m_endValue)
                                                 : std::max(m_currentValue - step, m_endValue);
    m_incrementPerSecond += m_incrementPerSecondAcceleration * engine::Time::Delta();
    UpdateText();
    CheckFinished();
}

void TextLerp::UpdateText() const
{
    const int value = static_cast<int>(m_currentValue);
    if (!SetTextOverride.Raise(value) && m_text)
        m_text->SetText(StringUtils::FormatThousandSeperator(value));
}

void TextLerp::CheckFinished()
{
    if (m_currentValue != m_endValue)
        return;
    m_currentValue = m_endValue = 0.0f; // a listener may start the next count
    OnLerpFinishedEvent.Raise();
}
