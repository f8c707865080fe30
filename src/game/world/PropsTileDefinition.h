#pragma once

#include "engine/objects/Component.h"
#include "game/world/PropSpawnBehaviour.h"

#include <memory>
#include <vector>

class GroundTile;
class PendingPropData;

/// What is scattered over a generated tile.
class PropsTileDefinition : public engine::Component
{
    ENGINE_TYPE(PropsTileDefinition, engine::Component)

public:
    /// Adds what stands on the tile to the things that wait for the player.
    void PopulatePendingProps(GroundTile& tile, std::vector<std::unique_ptr<PendingPropData>>& pending) const;

    std::vector<PropSpawnBehaviour> m_propSpawnBehaviour;
};
