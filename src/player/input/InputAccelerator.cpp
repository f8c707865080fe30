/*
 * Turns the mean speed of the last few movements into a factor between two multipliers.
 * RegistorMovement fills a short window of samples, and GetAcceleration averages it and sends the
 * result through the curve.
 */
#include "player/input/InputAccelerator.h"

#include "engine/maths/Numbers.h"
#include "engine/types/TypeBuilder.h"

#include <cmath>
#include <numeric>

void InputAccelerator::Describe(engine::TypeBuilder<InputAccelerator>& type)
{
    type.Field("m_accelerationEnabled", &InputAccelerator::m_accelerationEnabled)
        .Field("m_sampleSize", &InputAccelerator::m_sampleSize)
        .Field("m_accelerationCurve", &InputAccelerator::m_accelerationCurve)
        .Field("m_minSamplespeed", &InputAccelerator::m_minSamplespeed)
        .Field("m_maxSampleSpeed", &InputAccelerator::m_maxSampleSpeed)
        .Field("m_minAccerlationMultiplier", &InputAccelerator::m_minAccerlationMultiplier)
        .Field("m_maxAccerlationMultiplier", &InputAccelerator::m_maxAccerlationMultiplier);
}

void InputAccelerator::RegistorMovement(float movement)
{
    // A change of direction starts the window anew, so that the old speed does not carry over.
    // Zero counts as positive here: after -0.3, a movement of 0 clears the list.
    if (!m_accelerationValues.empty() && (m_accelerationValues.front() >= 0.0f) != (movement >= 0.0f))
        m_accelerationValues.clear();
    m_accelerationValues.push_back(movement);
    while (static_cast<int>(m_accelerationValues.size()) > m_sampleSize)
        m_accelerationValues.erase(m_accelerationValues.begin());
}

float InputAccelerator::GetAcceleration() const
{
    if (!m_accelerationEnabled)
        return 1.0f;
    if (m_accelerationValues.empty())
        return m_minAccerlationMultiplier;
    const float sum = std::accumulate(m_accelerationValues.begin(), m_accelerationValues.end(), 0.0f);
    const float speed = std::abs(sum) / static_cast<float>(m_accelerationValues.size());
    if (speed < m_minSamplespeed)
        return m_minAccerlationMultiplier;
    const float range = m_maxSampleSpeed - m_minSamplespeed;
    // With the default limits, samples of 0.2, 0.4 and 0.6 average 0.4, a share of 0.4; a straight
    // curve then gives 1 + 0.5 × 0.4 = 1.2. Equal limits would divide by zero, so they count as
    // full speed.
    const float share = range > 0.0f ? (speed - m_minSamplespeed) / range : 1.0f;
    return engine::Lerp(m_minAccerlationMultiplier, m_maxAccerlationMultiplier, m_accelerationCurve.Evaluate(share));
}
