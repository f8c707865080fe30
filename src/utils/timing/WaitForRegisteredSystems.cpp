/*
 * Polls the handlers once per frame: each round presumes readiness, and any handler can withdraw
 * it through DelaySystem during the event.
 */
#include "utils/timing/WaitForRegisteredSystems.h"

engine::Routine WaitForRegisteredSystems::Process()
{
    if (!CheckFinishedEvent.HasHandlers())
        co_return;
    while (!m_ready)
    {
        m_ready = true;
        CheckFinishedEvent.Raise(*this);
        if (!m_ready)
            co_await engine::NextFrame();
    }
}
