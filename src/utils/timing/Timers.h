#pragma once

/// Countdowns that components keep in a plain float: the seconds that are left.
namespace Utils
{

inline constexpr float NoTimerRunning = -1.0f;

constexpr bool IsTimerRunning(float timer)
{
    return timer != NoTimerRunning;
}

/// True once, when the timer runs out; it then stands still until somebody sets it again.
constexpr bool UpdateTimer(float& timer, float deltaTime)
{
    if (!IsTimerRunning(timer))
        return false;
    timer -= deltaTime;
    if (timer > 0.0f)
        return false;
    timer = NoTimerRunning;
    return true;
}

} // namespace Utils
