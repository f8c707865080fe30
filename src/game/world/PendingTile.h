#pragma once

#include "game/world/PendingPropData.h"

#include <string>
#include <vector>

class PropsTileDefinition;
class TileDefinition;

/// Props that hang together.
struct PendingPropGroupData
{
    ENGINE_RECORD(PendingPropGroupData)

    std::string m_name = "PropGroup";
    int m_groupIndex = 0;
    int m_parentGroupIndex = -1;
    engine::Vector3 m_spawnPos{0.0f, 0.0f, 0.0f};
};

/// A piece of the level with all that stands on it. Content keeps each kind of thing in a list of its own; the run goes
/// through all of them in one.
class PendingTile
{
    ENGINE_RECORD(PendingTile)

public:
    PendingTile() = default;
    PendingTile(PendingTile&&) = default;
    PendingTile& operator=(PendingTile&&) = default;

    /// Everything on the tile, nearest first.
    const std::vector<PendingPropData*>& AllProps() const { return m_pendingPropData; }
    void OnAfterLoad();

    engine::Ref<TileDefinition> m_tileDefinition;
    engine::Ref<PropsTileDefinition> m_lastUsedPropsTileDefinition;
    engine::Vector3 m_spawnPos{0.0f, 0.0f, 0.0f}; // of the corner with the least x and z
    std::vector<PendingPropData> m_pendingProps;
    std::vector<PendingZombieZoneData> m_pendingZombieZones;
    std::vector<PendingPropGroupData> m_pendingPropGroups;
    std::vector<PendingLightData> m_pendingLights;
    std::vector<PendingWaypointData> m_pendingWaypoints;
    std::vector<PendingWeaponCrateZoneData> m_pendingWeaponCrateZones;
    std::vector<PendingInGameAudioTriggerData> m_pendingInGameAudioTriggers;
    std::vector<PendingProximityTriggerData> m_pendingProximityTriggers;

private:
    std::vector<PendingPropData*> m_pendingPropData; // in the lists above
};
