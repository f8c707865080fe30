/*
 * Raises an assigned terrain by a set number of metres; each call to RaiseHeights adds them again.
 */
#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class Terrain;
}

/// Lifts the whole ground.
class TerrainRaiseLowerHeightmap : public engine::Component
{
    ENGINE_TYPE(TerrainRaiseLowerHeightmap, engine::Component)

public:
    void RaiseHeights();

private:
    engine::Ref<engine::Terrain> myTerrain;
    float raiseHeightInUnits = 20.0f; // metres
};
