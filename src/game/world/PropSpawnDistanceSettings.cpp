/*
 * Picks the spawn distance factor for a kind of prop on this device. EntryFor() chooses between
 * the kind's own entry and the general one, and that entry then looks up the quality. The
 * constructor gives each listed kind an empty entry, keyed by its type name.
 */
#include "game/world/PropSpawnDistanceSettings.h"

#include "engine/types/TypeBuilder.h"
#include "game/world/PendingPropData.h"

void PropSpawnDistanceSettings::Describe(engine::TypeBuilder<PropSpawnDistanceSettings>& type)
{
    type.Field("m_isEnabled", &PropSpawnDistanceSettings::m_isEnabled)
        .Field("m_spawnDistanceOverride", &PropSpawnDistanceSettings::m_spawnDistanceOverride)
        .Field("m_basePropSpawnDistanceByQuality", &PropSpawnDistanceSettings::m_basePropSpawnDistanceByQuality)
        .Field("m_propTypeToDistanceByQualityMap", &PropSpawnDistanceSettings::m_propTypeToDistanceByQualityMap);
}

// A new kind of PendingPropData has to join this list to begin with its own entry.
PropSpawnDistanceSettings::PropSpawnDistanceSettings()
{
    for (const engine::Type* kind :
         {&PendingPropData::StaticType(), &PendingZombieZoneData::StaticType(), &PendingLightData::StaticType(),
          &PendingWaypointData::StaticType(), &PendingWeaponCrateZoneData::StaticType(),
          &PendingInGameAudioTriggerData::StaticType(), &PendingProximityTriggerData::StaticType()})
        m_propTypeToDistanceByQualityMap.Add(std::string(kind->Name()), {});
}

// An empty entry still counts as found. With a general factor of 0.5 and an empty entry for
// lights, lights get 1 from GetCurrentSpawnDistanceFactorForType(), not 0.5.
const PropSpawnDistanceByQuality& PropSpawnDistanceSettings::EntryFor(const engine::Type& kind) const
{
    const PropSpawnDistanceByQuality* own = m_propTypeToDistanceByQualityMap.Find(kind.Name());
    return own ? *own : m_basePropSpawnDistanceByQuality;
}

float PropSpawnDistanceSettings::CurrentPropSpawnDistanceFactor() const
{
    return m_basePropSpawnDistanceByQuality.GetCurrentSpawnDistanceFactor();
}

float PropSpawnDistanceSettings::GetCurrentSpawnDistanceFactorForType(const engine::Type& kind) const
{
    const float factor = EntryFor(kind).GetCurrentSpawnDistanceFactor();
    return factor > 0.0f ? factor : 1.0f;
}

// Unlike the current factor, this one is not replaced by 1, so NoFactor can come back.
float PropSpawnDistanceSettings::GetHighestSpawnDistanceFactorForType(const engine::Type& kind) const
{
    return EntryFor(kind).GetHighestSpawnDistanceFactor();
}
