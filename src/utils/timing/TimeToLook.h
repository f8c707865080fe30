#pragma once

#include "engine/time/Time.h"

#include <algorithm>

/// Something new shows in the middle of a fight, and the next press would answer it. Those who still press what they
/// pressed before have not looked at it: their time counts anew from each press. Whoever goes on for longer means it.
class TimeToLook
{
public:
    explicit TimeToLook(float rest) : m_rest(rest) {}

    /// Once in each frame in which it shows. Never ends with a press, which was not for what is offered next.
    bool IsOver(bool isPressing)
    {
        m_passed += engine::Time::UnscaledDelta();
        m_rested = isPressing ? 0.0f : m_rested + engine::Time::UnscaledDelta();
        return !isPressing && (m_rested >= m_rest || m_passed >= std::max(m_rest, Patience));
    }

private:
    static constexpr float Patience = 3.0f; // seconds, as all here

    float m_rest; // without a press
    float m_passed = 0.0f;
    float m_rested = 0.0f;
};
