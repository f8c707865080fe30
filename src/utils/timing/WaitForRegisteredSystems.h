#pragma once

#include "engine/events/Event.h"
#include "engine/routines/Routine.h"

/// A gate that opens once every system behind it is ready:
///
///     gate.CheckFinishedEvent.Add(this, &Outro::OnCheckFinished);      // calls gate.DelaySystem() until it is done
///     co_await gate.Process();
class WaitForRegisteredSystems
{
public:
    /// Asked once per frame as long as one of them delays.
    engine::Event<WaitForRegisteredSystems&> CheckFinishedEvent;

    /// For a handler that is not ready yet.
    void DelaySystem() { m_ready = false; }

    /// Ends in the frame in which nobody delays, perhaps this one. Once open, the gate stays open.
    engine::Routine Process();

private:
    bool m_ready = false;
};
