#pragma once

#include "engine/objects/Component.h"

class GroundTile;
class LevelDefinition;

/// Lets the device draw and reckon as finely as the level wants it. Beside the level's WorldManager.
class WorldDeviceQuality : public engine::Component
{
    ENGINE_TYPE_PLAIN(WorldDeviceQuality, engine::Component)

protected:
    void OnCreate() override;

private:
    void OnGroundTileCreated(GroundTile& tile);
    void OnLevelLoaded(const LevelDefinition& level);
};
