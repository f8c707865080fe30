/*
 * Sets up a tile with its ground, taken from the pool named like the prefab, or instantiated when
 * there is no such pool or it yields nothing.
 */
#include "game/world/GroundTile.h"

#include "engine/objects/Objects.h"
#include "engine/physics/Terrain.h"
#include "game/pools/GameObjectPool.h"
#include "game/world/PropsTileDefinition.h"

using engine::SceneObject;

void GroundTile::Init(const TileDefinition& tile, PropsTileDefinition* props, const engine::Vector3& position,
                      const GroundTilePools& pools)
{
    Transform().SetPosition(position);
    m_tileDefinition = &tile;
    m_lastUsedPropsTileDefinition = props ? props : tile.m_propsTileDefinition.get();
    const SceneObject& prefab = *tile.m_groundTileDefinition->m_groundPrefab;
    // Lets go of the ground from an earlier Init before another is taken.
    m_ground.Dispose();
    const auto pool = pools.find(prefab.Name());
    if (pool != pools.end())
        m_ground = pool->second->AllocateGameObject(position, engine::Quaternion());
    if (SceneObject* ground = m_ground.Instance())
    {
        if (auto* terrain = ground->GetComponent<engine::Terrain>())
            terrain->SetEnabled(true);
    }
    else
        m_ground = GameObjectPoolReference(nullptr, engine::Instantiate(prefab, position, engine::Quaternion()));
    // Hung below the tile first, because the search for the terrain goes through its children.
    m_ground.Instance()->SetParent(GetObject());
    m_terrain = GetComponentInChildren<engine::Terrain>();
}

void GroundTile::Remove()
{
    // Before the tile, whose destruction would take a pooled ground with it.
    m_ground.Dispose();
    engine::Destroy(GetObject());
}
