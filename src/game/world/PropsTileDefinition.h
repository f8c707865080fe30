#pragma once

#include "engine/objects/Component.h"
#include "game/world/PropSpawnBehaviour.h"

#include <vector>

/// What is scattered over a generated tile.
class PropsTileDefinition : public engine::Component
{
    ENGINE_TYPE(PropsTileDefinition, engine::Component)

public:
    std::vector<PropSpawnBehaviour> m_propSpawnBehaviour;
};
