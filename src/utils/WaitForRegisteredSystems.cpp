/*
 * Raises its event once a frame until a round leaves m_ready set; without handlers it ends at
 * once.
 */
#include "utils/WaitForRegisteredSystems.h"

engine::Routine WaitForRegisteredSystems::Process()
{
    while (!m_ready && CheckFinishedEvent.HasHandlers())
    {
        m_ready = true;
        CheckFinishedEvent.Raise(*this);
        if (!m_ready)
            co_await engine::NextFrame();
    }
}
