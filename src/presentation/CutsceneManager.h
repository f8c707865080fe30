#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Plays cutscenes. There are none yet.
STAND_IN class CutsceneManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(CutsceneManager, engine::Component)

public:
    bool IsPlayingCutscene() const { return m_isPlaying; }

    bool m_isPlaying = false;
};
