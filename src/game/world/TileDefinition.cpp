/*
 * Binds the fields of the tile definitions to their names and decides whether a tile has ground
 * that can be laid.
 */
#include "game/world/TileDefinition.h"

#include "engine/objects/SceneObject.h"
#include "engine/types/TypeBuilder.h"
#include "game/world/PropsTileDefinition.h"

using engine::TypeBuilder;

void GroundTileDefinition::Describe(TypeBuilder<GroundTileDefinition>& type)
{
    type.Field("m_groundPrefab", &GroundTileDefinition::m_groundPrefab)
        .Field("m_tileWidth", &GroundTileDefinition::m_tileWidth)
        .Field("m_tileDepth", &GroundTileDefinition::m_tileDepth);
}

void TileDefinition::Describe(TypeBuilder<TileDefinition>& type)
{
    type.Field("m_groundTileDefinition", &TileDefinition::m_groundTileDefinition)
        .Field("m_propsTileDefinition", &TileDefinition::m_propsTileDefinition);
}

bool TileDefinition::HasGround() const
{
    const GroundTileDefinition* ground = m_groundTileDefinition.get();
    // The pointers are tested before the sizes are read. A width or depth of 0 or less counts as
    // no ground, even with a template set.
    return ground && ground->m_groundPrefab && ground->m_tileWidth > 0.0f && ground->m_tileDepth > 0.0f;
}
