#pragma once

#include "engine/maths/Vector.h"
#include "engine/types/Type.h"

/// A direction that follows a target as if on a spring: the aim of a weapon.
class SpringValue
{
    ENGINE_RECORD(SpringValue)

public:
    const engine::Vector3& CurrentValue() const { return m_currentValue; }
    void SetCurrentValue(const engine::Vector3& value) { m_currentValue = value; }
    /// Once per frame.
    void MoveTowards(const engine::Vector3& target);
    /// Straight ahead, at rest.
    void Reset();

private:
    float m_maxSpeed = 1.0f;      // per second
    float m_springDamping = 0.3f; // seconds that it takes to follow
    float m_accelaeration = 1.0f; // how fast time runs for the spring
    engine::Vector3 m_currentvelocity;
    engine::Vector3 m_currentValue = engine::Vector3::Forward();
};
