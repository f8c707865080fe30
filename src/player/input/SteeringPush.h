#pragma once

#include <cmath>

/// One way to steer by degrees: a stick, a thumb or a tilt, −1 to 1.
class SteeringPush
{
public:
    /// What counts of it now.
    float Read(float push)
    {
        m_push = push;
        const float size = std::abs(push);
        if (push * m_early <= 0.0f || size < Change || size > std::abs(m_early) + Change)
            m_early = 0.0f;
        return m_early == 0.0f ? push : 0.0f;
    }
    /// What is pushed already does not count until it is let go, turned round or pushed further.
    void AwaitAnother() { m_early = std::abs(m_push) < Change ? 0.0f : m_push; }

private:
    static constexpr float Change = 0.25f; // that is meant

    float m_push = 0.0f;
    float m_early = 0.0f; // 0: it counts
};
