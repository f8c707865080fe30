#pragma once

#include "engine/objects/Component.h"

/// In the first scene: goes on once it is known who plays.
class CorvaneBootScreen : public engine::Component
{
    ENGINE_TYPE_PLAIN(CorvaneBootScreen, engine::Component)

protected:
    void OnStart() override { StartRoutine(GoOn()); }

private:
    engine::Routine GoOn();
};
