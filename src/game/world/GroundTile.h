#pragma once

#include "engine/objects/Component.h"
#include "game/pools/GameObjectPoolReference.h"
#include "game/world/TileDefinition.h"

#include <map>
#include <memory>
#include <string>

namespace engine
{
class Terrain;
}
class GameObjectPool;

/// By the name of the ground's template.
using GroundTilePools = std::map<std::string, std::unique_ptr<GameObjectPool>>;

/// A piece of live ground. It stands at its corner with the least x and z.
class GroundTile : public engine::Component
{
    ENGINE_TYPE_PLAIN(GroundTile, engine::Component)

public:
    /// Puts the ground there, from its pool where it has one. `props` are those of the tile's definition unless given.
    void Init(const TileDefinition& tile, PropsTileDefinition* props, const engine::Vector3& position,
              const GroundTilePools& pools);

    const TileDefinition& Definition() const { return *m_tileDefinition; }
    float Width() const { return m_tileDefinition->m_groundTileDefinition->m_tileWidth; }
    float Length() const { return m_tileDefinition->m_groundTileDefinition->m_tileDepth; }
    float EndXPos() const { return Transform().Position().x + Width(); }
    float EndZPos() const { return Transform().Position().z + Length(); }
    /// Gives the ground back and destroys the tile with what is still below it.
    void Remove();

    engine::Ref<PropsTileDefinition> m_lastUsedPropsTileDefinition; // what it was filled with
    engine::Ref<engine::Terrain> m_terrain;                         // none on ground that is a model

private:
    engine::Ref<const TileDefinition> m_tileDefinition;
    GameObjectPoolReference m_ground;
};
