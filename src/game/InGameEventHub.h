#pragma once

#include "engine/events/Event.h"

class LevelDefinition;

/// The beginning of a level, and its end when the player walks out.
class InGameEventHub
{
public:
    /// The level is ready to be played.
    engine::Event<const LevelDefinition&> LevelLoaded;
    /// The player left the run from its display.
    engine::Event<> RunExit;

    void InvokeLevelLoaded(const LevelDefinition& level) { LevelLoaded.Raise(level); }
    void InvokeRunExit() { RunExit.Raise(); }
};
