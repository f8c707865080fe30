#pragma once

#include "base/StandIn.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "engine/objects/Component.h"

/// The level that is being played. Nothing loads one yet.
STAND_IN class WorldManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(WorldManager, engine::Component)

public:
    engine::Ref<LevelDefinitionHeader> m_levelDefinitionHeader;
    bool m_loaded = false;
};
