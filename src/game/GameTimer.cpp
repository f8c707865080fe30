#include "game/GameTimer.h"

void GameTimer::Update(float deltaTime)
{
    if (!IsRunning)
        return;
    m_timeLeft -= deltaTime;
    if (m_timeLeft > 0.0f)
        return;
    if (OnTimerElapsed)
        OnTimerElapsed();
    Reset();
}
