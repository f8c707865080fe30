/*
 * Lists the fields of tiles and prop groups for the type system, and after loading gathers all
 * props of a tile into the one sorted list that AllProps() returns. That list holds plain pointers
 * into the typed vectors, which own the props. Growing or reordering a vector later leaves the
 * list stale until OnAfterLoad() runs again; moving the whole tile does not, since a moved vector
 * keeps its elements in place.
 */
#include "game/world/PendingTile.h"

#include "base/Sort.h"
#include "engine/types/TypeBuilder.h"
#include "game/world/PropsTileDefinition.h"
#include "game/world/TileDefinition.h"

using engine::TypeBuilder;

void PendingPropGroupData::Describe(TypeBuilder<PendingPropGroupData>& type)
{
    type.Field("m_name", &PendingPropGroupData::m_name)
        .Field("m_groupIndex", &PendingPropGroupData::m_groupIndex)
        .Field("m_parentGroupIndex", &PendingPropGroupData::m_parentGroupIndex)
        .Field("m_spawnPos", &PendingPropGroupData::m_spawnPos);
}

void PendingTile::Describe(TypeBuilder<PendingTile>& type)
{
    type.Field("m_tileDefinition", &PendingTile::m_tileDefinition)
        .Field("m_lastUsedPropsTileDefinition", &PendingTile::m_lastUsedPropsTileDefinition)
        .Field("m_spawnPos", &PendingTile::m_spawnPos)
        .Field("m_pendingProps", &PendingTile::m_pendingProps)
        .Field("m_pendingZombieZones", &PendingTile::m_pendingZombieZones)
        .Field("m_pendingPropGroups", &PendingTile::m_pendingPropGroups)
        .Field("m_pendingLights", &PendingTile::m_pendingLights)
        .Field("m_pendingWaypoints", &PendingTile::m_pendingWaypoints)
        .Field("m_pendingWeaponCrateZones", &PendingTile::m_pendingWeaponCrateZones)
        .Field("m_pendingInGameAudioTriggers", &PendingTile::m_pendingInGameAudioTriggers)
        .Field("m_pendingProximityTriggers", &PendingTile::m_pendingProximityTriggers);
}

void PendingTile::OnAfterLoad()
{
    // Makes a second run rebuild the list instead of entering each prop twice.
    m_pendingPropData.clear();
    const auto append = [this](auto& props) {
        for (PendingPropData& prop : props)
            m_pendingPropData.push_back(&prop);
    };
    // Groups are left out: PendingPropGroupData is not a PendingPropData.
    append(m_pendingProps);
    append(m_pendingZombieZones);
    append(m_pendingLights);
    append(m_pendingWaypoints);
    append(m_pendingWeaponCrateZones);
    append(m_pendingInGameAudioTriggers);
    append(m_pendingProximityTriggers);
    // Stable, so props at equal z keep the order of the calls above.
    base::StableSort(m_pendingPropData, [](const PendingPropData* a, const PendingPropData* b) {
        return a->m_spawnPos.z < b->m_spawnPos.z;
    });
}
