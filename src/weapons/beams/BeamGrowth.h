#pragma once

#include "engine/maths/Numbers.h"

/// How much of a beam is there. It grows out of the muzzle, and retreats from the muzzle into its end.
class BeamGrowth
{
public:
    /// Points of a line.
    struct Stretch
    {
        int first = 0;
        int count = 0;
    };

    void Grow() { Begin(1.0f); }
    void Retreat() { Begin(-1.0f); }
    void Vanish() { m_growthFlowPoint = m_growthDirection = -1.0f; }
    /// By this share of the time that a whole growth takes.
    void Advance(float share) { m_growthFlowPoint = engine::MoveTowards(m_growthFlowPoint, m_growthDirection, share); }

    bool IsOn() const { return m_growthDirection > 0.0f; }
    bool IsGrowing() const { return IsOn() && m_growthFlowPoint < 1.0f; }
    bool IsRetreating() const { return !IsOn() && m_growthFlowPoint > -1.0f; }
    bool IsGone() const { return !IsOn() && !IsRetreating(); }

    /// What is seen of so many points.
    Stretch Shown(int points) const
    {
        const int passed = static_cast<int>(m_growthFlowPoint * m_growthDirection * static_cast<float>(points));
        return IsOn() ? Stretch{0, passed} : Stretch{passed, points - passed};
    }

private:
    void Begin(float direction)
    {
        m_growthDirection = direction;
        m_growthFlowPoint = 0.0f;
    }

    float m_growthDirection = -1.0f;
    float m_growthFlowPoint = -1.0f; // from 0 to the direction
};
