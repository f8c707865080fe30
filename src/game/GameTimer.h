#pragma once

#include <functional>

/// Counts down, calls, and begins anew for as long as it runs. Seconds.
class GameTimer
{
public:
    explicit GameTimer(float time) : Time(time), m_timeLeft(time) {}

    void Start() { IsRunning = true; }
    void Stop() { IsRunning = false; }
    void Reset() { m_timeLeft = Time; }
    void Update(float deltaTime);
    float TimeLeft() const { return m_timeLeft; }

    float Time; // from one call to the next
    bool IsRunning = false;
    std::function<void()> OnTimerElapsed;

private:
    float m_timeLeft;
};
