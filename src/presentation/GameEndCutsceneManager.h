#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Plays the endings of the story. There are none yet.
STAND_IN class GameEndCutsceneManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(GameEndCutsceneManager, engine::Component)

public:
    void StartCutscene() {}
    bool CutscenePlaying() const { return false; }
};
