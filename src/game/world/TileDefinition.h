#pragma once

#include "engine/objects/Component.h"

class PropsTileDefinition;

/// The ground of a tile and its size in metres.
class GroundTileDefinition : public engine::Component
{
    ENGINE_TYPE(GroundTileDefinition, engine::Component)

public:
    engine::Ref<engine::SceneObject> m_groundPrefab;
    float m_tileWidth = 100.0f;
    float m_tileDepth = 100.0f;
};

/// A kind of tile that levels are made of.
class TileDefinition : public engine::Component
{
    ENGINE_TYPE(TileDefinition, engine::Component)

public:
    /// Whether it can be laid: there is ground, of some size.
    bool HasGround() const;

    engine::Ref<GroundTileDefinition> m_groundTileDefinition;
    engine::Ref<PropsTileDefinition> m_propsTileDefinition;
};
