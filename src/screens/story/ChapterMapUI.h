#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// The map of a chapter's stages. It has none yet.
STAND_IN class ChapterMapUI : public engine::Component
{
    ENGINE_TYPE_PLAIN(ChapterMapUI, engine::Component)

public:
    void PrepMap() {}
};
