#pragma once

#include "engine/types/Type.h"

/// The way to a number: so many kills, stars or chapters. It keeps no progress of its own but reads the profile at
/// every question, so that screens can show "12 of 30".
class ProgressionCondition
{
    ENGINE_RECORD_ROOT(ProgressionCondition)

public:
    virtual bool IsComplete() const { return Progression() >= Target; }
    virtual int Progression() const { return 0; }
    /// The weapon or companion that is measured; −1 for none.
    virtual int Context() const { return m_context; }
    virtual void SetContext(int context) { m_context = context; }
    /// Whether targets of later levels count from zero, not from the level before.
    virtual bool Accumulative() const { return false; }

    // For the developer menus; only counters can be pushed on.
    virtual void ForceCompletion() {}
    virtual void IncrementGoal([[maybe_unused]] int amount) {}

    int Target = 0;

protected:
    int m_context = -1;
};
