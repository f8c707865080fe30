#include "game/world/PendingPropData.h"

#include "engine/objects/SceneObject.h"
#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void PendingPropData::Describe(TypeBuilder<PendingPropData>& type)
{
    type.Field("m_parentGroupIndex", &PendingPropData::m_parentGroupIndex)
        .Field("m_prefab", &PendingPropData::m_prefab)
        .Field("m_assetBundleName", &PendingPropData::m_assetBundleName)
        .Field("m_assetName", &PendingPropData::m_assetName)
        .Field("m_spawnPos", &PendingPropData::m_spawnPos)
        .Field("m_spawnRotation", &PendingPropData::m_spawnRotation)
        .Field("m_scale", &PendingPropData::m_scale)
        .Field("m_spawnDistanceOverride", &PendingPropData::m_spawnDistanceOverride)
        .Field("m_spawnDistanceFactorByQualityOverride", &PendingPropData::m_spawnDistanceFactorByQualityOverride)
        .Field("m_isGeneratedProp", &PendingPropData::m_isGeneratedProp)
        .Field("m_tileOnX", &PendingPropData::m_tileOnX)
        .Field("m_spawnLimit", &PendingPropData::m_spawnLimit);
}

void PendingLightData::Describe(TypeBuilder<PendingLightData>& type)
{
    type.Field("m_lightType", &PendingLightData::m_lightType)
        .Field("m_range", &PendingLightData::m_range)
        .Field("m_spotAngle", &PendingLightData::m_spotAngle)
        .Field("m_color", &PendingLightData::m_color)
        .Field("m_intensity", &PendingLightData::m_intensity);
}

void PendingWaypointData::Describe(TypeBuilder<PendingWaypointData>& type)
{
    type.Field("m_waypointTag", &PendingWaypointData::m_waypointTag);
}

void PendingWeaponCrateZoneData::Describe(TypeBuilder<PendingWeaponCrateZoneData>& type)
{
    type.Field("m_minXDistanceFromPlayer", &PendingWeaponCrateZoneData::m_minXDistanceFromPlayer)
        .Field("m_maxXDistanceFromPlayer", &PendingWeaponCrateZoneData::m_maxXDistanceFromPlayer)
        .Field("m_crateContentsOverride", &PendingWeaponCrateZoneData::m_crateContentsOverride);
}

void PendingProximityTriggerData::Describe(TypeBuilder<PendingProximityTriggerData>& type)
{
    type.Field("m_triggerChance", &PendingProximityTriggerData::m_triggerChance)
        .Field("m_distance", &PendingProximityTriggerData::m_distance)
        .Field("m_distanceVariance", &PendingProximityTriggerData::m_distanceVariance);
}

void PendingZombieZoneData::Describe(TypeBuilder<PendingZombieZoneData>& type)
{
    type.Field("m_zombieOptions", &PendingZombieZoneData::m_zombieOptions)
        .Field("m_zombiesPerMetreSq", &PendingZombieZoneData::m_zombiesPerMetreSq)
        .Field("m_maxZombies", &PendingZombieZoneData::m_maxZombies)
        .Field("m_lyingDownChance", &PendingZombieZoneData::m_lyingDownChance)
        .Field("m_eatingChance", &PendingZombieZoneData::m_eatingChance)
        .Field("m_standupDistance", &PendingZombieZoneData::m_standupDistance)
        .Field("m_hoseSpawnPoint", &PendingZombieZoneData::m_hoseSpawnPoint)
        .Field("m_hoseSpawnTime", &PendingZombieZoneData::m_hoseSpawnTime)
        .Field("m_hoseMinRandSpawnTime", &PendingZombieZoneData::m_hoseMinRandSpawnTime)
        .Field("m_hoseMaxRandSpawnTime", &PendingZombieZoneData::m_hoseMaxRandSpawnTime)
        .Field("m_maxHoseZombies", &PendingZombieZoneData::m_maxHoseZombies)
        .Field("m_timeUntilSpawn", &PendingZombieZoneData::m_timeUntilSpawn)
        .Field("m_rotationMinOverride", &PendingZombieZoneData::m_rotationMinOverride)
        .Field("m_rotationMaxOverride", &PendingZombieZoneData::m_rotationMaxOverride)
        .Field("m_speedMinOverride", &PendingZombieZoneData::m_speedMinOverride)
        .Field("m_speedMaxOverride", &PendingZombieZoneData::m_speedMaxOverride)
        .Field("m_chanceToSpawnAlertOverride", &PendingZombieZoneData::m_chanceToSpawnAlertOverride)
        .Field("m_minDifficultyTier", &PendingZombieZoneData::m_minDifficultyTier);
}
