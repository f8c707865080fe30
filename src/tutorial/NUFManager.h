#pragma once

#include "base/StandIn.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "tutorial/NUFFunnelStep.h"
#include "tutorial/NUFStep.h"

/// Takes new players by the hand. There is no tutorial yet.
STAND_IN class NUFManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(NUFManager, engine::Component)

public:
    /// Once all it leads through is there.
    void Initialise() { Initialised.Raise(); }
    /// After the profile was replaced.
    void Restart() { Initialised.Raise(); }
    static inline engine::Event<> Initialised;

    NUFStep CurrentNUFStep() const { return NUFStep::Complete; }
    /// The running step is done.
    void IncrementNUFStep() {}
    bool IsDeepLinkingReady() const { return CurrentNUFStep() > NUFStep::UnlockEventMode; }
    /// The story map's sequence waits while a step sets this.
    bool CurrentStepLocksScreen = false;

    void TriggerNUFFunnelEvent(NUFFunnelStep step) { NUFFunnelStepTriggered.Raise(step); }
    static inline engine::Event<NUFFunnelStep> NUFFunnelStepTriggered;
};
