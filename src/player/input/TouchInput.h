#pragma once

#include "base/Enum.h"
#include "engine/input/Input.h"

#include <cstdint>

/// One finger, and what it turns out to mean. Lengths in pixels, times in seconds.
class TouchInput
{
public:
    enum class GestureType : int32_t
    {
        TAP,
        HOLD,
        SWIPE,
        UNKNOWN,
    };
    ENUM_NAMES_IN_CLASS(GestureType, TAP, HOLD, SWIPE, UNKNOWN)

    struct Limits
    {
        float minSwipeLength; // longer is a swipe
        float maxHoldLength;  // shorter may become a hold
        float minHoldTime;
        float maxSwipeTime; // later it is a hold in any case
    };

    TouchInput(const engine::Touch& touch, const Limits& limits, bool justVertical = true);

    /// Whether it is clear by now what to do.
    bool Update(const engine::Touch& touch);

    GestureType GetGesture() const { return m_gesture; }
    float GetSwipeLength() const { return m_moveLength; } // upwards
    int GetFingerID() const { return m_fingerID; }

private:
    engine::Vector2 m_startPosition;
    float m_moveLength = 0.0f;
    int m_fingerID;
    double m_startTime;
    GestureType m_gesture = GestureType::UNKNOWN;
    Limits m_limits;
    bool m_justVertical; // only upwards counts
};
