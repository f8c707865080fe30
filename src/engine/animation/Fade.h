#pragma once

#include <algorithm>

namespace engine
{

/// How much of a pose one clip or state makes up, on its way to all or nothing.
struct Fade
{
    float weight = 0.0f;
    float rate = 0.0f; // per second

    void Set(float to)
    {
        weight = to;
        rate = 0.0f;
    }
    /// All that fade at the same time get there together, and add up to one on the way.
    void To(float to, float seconds)
    {
        if (seconds > 0.0f)
            rate = (to - weight) / seconds;
        else
            Set(to);
    }
    void Advance(float seconds)
    {
        weight = std::clamp(weight + rate * seconds, 0.0f, 1.0f);
        if (weight == (rate > 0.0f ? 1.0f : 0.0f))
            rate = 0.0f;
    }
    bool FadesOut() const { return rate < 0.0f; }
    bool IsOver() const { return weight == 0.0f && rate == 0.0f; }
};

} // namespace engine
