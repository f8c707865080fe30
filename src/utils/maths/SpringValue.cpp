/*
 * Eases a vector towards a target by damped motion; the velocity is kept between calls, so each
 * step continues the last.
 */
#include "utils/maths/SpringValue.h"

#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

void SpringValue::Describe(engine::TypeBuilder<SpringValue>& type)
{
    type.Field("m_maxSpeed", &SpringValue::m_maxSpeed)
        .Field("m_springDamping", &SpringValue::m_springDamping)
        .Field("m_accelaeration", &SpringValue::m_accelaeration)
        .Field("m_currentvelocity", &SpringValue::m_currentvelocity)
        .Field("m_currentValue", &SpringValue::m_currentValue);
}

void SpringValue::MoveTowards(const engine::Vector3& target)
{
    // With m_accelaeration at 2, a frame of 0.02 s counts as 0.04 s for the spring.
    m_currentValue = engine::SmoothDamp(m_currentValue, target, m_currentvelocity, m_springDamping, m_maxSpeed,
                                        engine::Time::Delta() * m_accelaeration);
}

void SpringValue::Reset()
{
    m_currentValue = engine::Vector3::Forward();
    // A velocity left over would push the value off again on the next MoveTowards.
    m_currentvelocity = {};
}
