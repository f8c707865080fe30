/*
 * Keeps the records from which props are put up: it registers their fields, copies them, works out
 * the depth at which each is due and moves settings between records and live components.
 * CalculateSpawnPoint has to run before SpawnOrder, which compares the depths it stored. Configure
 * looks for the component that fits the record and writes the values into it; the methods that
 * copy from a component go the other way.
 */
#include "game/world/PendingPropData.h"

#include "engine/objects/SceneObject.h"
#include "engine/physics/BoxCollider.h"
#include "engine/picture/Light.h"
#include "engine/types/TypeBuilder.h"
#include "game/props/Waypoint.h"
#include "game/triggers/ProximityTrigger.h"
#include "game/world/Tags.h"
#include "presentation/dialogue/InGameAudioTrigger.h"
#include "weapons/crates/WeaponCrateSpawnZone.h"
#include "zombies/spawning/ZombieSpawnHose.h"

#include <cmath>

using engine::SceneObject;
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

void PendingInGameAudioTriggerData::Describe(TypeBuilder<PendingInGameAudioTriggerData>& type)
{
    type.Field("m_audioTriggerData", &PendingInGameAudioTriggerData::m_audioTriggerData);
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

// Two records of the same type exchange all their registered fields. If the types differ, only
// those of the common base are taken: a light record given a waypoint record gets its place and
// prefab, but keeps its own range and colour.
void PendingPropData::CopyDataFrom(const PendingPropData& other)
{
    const engine::Type& shared = other.GetType() == GetType() ? GetType() : StaticType();
    shared.CopyFields(this, &other);
    // Not among the registered fields, so it needs a line of its own.
    m_tileParent = other.m_tileParent;
}

// Creates the copy by its actual type, so a light record copied through a reference to the base
// stays a light record. The types then match and CopyDataFrom takes the fields of the derived
// record too. The caller owns the result.
std::unique_ptr<PendingPropData> PendingPropData::Copy() const
{
    std::unique_ptr<PendingPropData> copy(static_cast<PendingPropData*>(GetType().Create()));
    copy->CopyDataFrom(*this);
    return copy;
}

float PendingPropData::GetSpawnDistanceFactor(float usualFactor) const
{
    const float own = m_spawnDistanceFactorByQualityOverride.GetCurrentSpawnDistanceFactor();
    return own > 0.0f ? own : usualFactor;
}

void PendingPropData::CalculateSpawnPoint(float usualDistance, float usualFactor)
{
    const float factor = GetSpawnDistanceFactor(usualFactor);
    // An own distance replaces the usual one but is still scaled. At z 200 with a distance of 50
    // and a factor of 0.8 the prop is due at 200 - 40 = 160, and its spawn box is not looked at.
    if (m_spawnDistanceOverride > 0.0f)
    {
        m_spawnAtDepth = m_spawnPos.z - m_spawnDistanceOverride * factor;
        return;
    }
    // At z 200 with a usual distance of 100 and a factor of 0.8 this gives 120; a spawn box 30
    // long then brings it forward to 90.
    m_spawnAtDepth = m_spawnPos.z - usualDistance * factor;
    // Long things begin before the place where they stand.
    engine::SceneObject* room = m_prefab ? m_prefab->FindBelowByTag(Constants::TagSpawnBox) : nullptr;
    // The depth stays as it is if the prefab, the tagged object or its box collider is absent.
    if (const auto* box = room ? room->GetComponent<engine::BoxCollider>() : nullptr)
        m_spawnAtDepth -= box->Size().z;
}

// Negative if this record comes before the other, positive if after, 0 if they tie. The smaller
// depth goes first.
int PendingPropData::SpawnOrder(const PendingPropData& other) const
{
    if (m_spawnAtDepth != other.m_spawnAtDepth)
        return m_spawnAtDepth > other.m_spawnAtDepth ? 1 : -1;
    // At the same depth the one nearer to x 0 goes first, on whichever side: −6 against 2 gives 4.
    // The fraction is cut off, so less than a metre between them is a tie.
    return static_cast<int>(std::abs(m_spawnPos.x) - std::abs(other.m_spawnPos.x));
}

// Lights

void PendingLightData::Configure(const SceneObject& object) const
{
    // An object without a light is left as it is.
    if (auto* light = object.GetComponent<engine::Light>())
        CopyDataIntoLight(*light);
}

void PendingLightData::CopyDataIntoLight(engine::Light& light) const
{
    // The same five values are registered in Describe and read back in CopyDataFromLight. Another
    // one has to be added in all three places, or it is lost on the way.
    light.SetKind(m_lightType);
    light.SetRange(m_range);
    light.SetSpotAngle(m_spotAngle);
    light.SetColour(m_color);
    light.SetIntensity(m_intensity);
}

void PendingLightData::CopyDataFromLight(const engine::Light& light)
{
    m_lightType = light.Kind();
    m_range = light.Range();
    m_spotAngle = light.SpotAngle();
    m_color = light.Colour();
    m_intensity = light.Intensity();
}

// Waypoints

void PendingWaypointData::Configure(const SceneObject& object) const
{
    if (auto* waypoint = object.GetComponent<Waypoint>())
        CopyDataIntoWaypoint(*waypoint);
}

void PendingWaypointData::CopyDataIntoWaypoint(Waypoint& waypoint) const
{
    // Replaces the tag that the component came with.
    waypoint.m_waypointTag = m_waypointTag;
}

void PendingWaypointData::CopyDataFromWaypoint(const Waypoint& waypoint)
{
    m_waypointTag = waypoint.m_waypointTag;
}

// Crates

void PendingWeaponCrateZoneData::Configure(const SceneObject& object) const
{
    // Here the component takes the values out of the record itself, while the way back goes
    // through its getters.
    if (auto* zone = object.GetComponent<WeaponCrateSpawnZone>())
        zone->CopyDataFrom(*this);
}

void PendingWeaponCrateZoneData::CopyDataFromWeaponCrateZone(const WeaponCrateSpawnZone& zone)
{
    m_minXDistanceFromPlayer = zone.MinXDistanceFromPlayer();
    m_maxXDistanceFromPlayer = zone.MaxXDistanceFromPlayer();
    m_crateContentsOverride = zone.ContentsOverride();
}

// Triggers

void PendingProximityTriggerData::Configure(const SceneObject& object) const
{
    if (auto* trigger = object.GetComponent<ProximityTrigger>())
        CopyDataIntoProximityTrigger(*trigger);
}

void PendingProximityTriggerData::CopyDataIntoProximityTrigger(ProximityTrigger& trigger) const
{
    // Must be done before the trigger's first update after activation: the chance is drawn there,
    // and Init works out the distance from these values. What is changed later counts from the
    // next activation on.
    trigger.SetTriggerChance(m_triggerChance);
    trigger.m_distance = m_distance;
    trigger.m_distanceVariance = m_distanceVariance;
}

void PendingProximityTriggerData::CopyDataFromProximityTrigger(const ProximityTrigger& trigger)
{
    m_triggerChance = trigger.TriggerChance();
    m_distance = trigger.m_distance;
    m_distanceVariance = trigger.m_distanceVariance;
}

void PendingInGameAudioTriggerData::Configure(const SceneObject& object) const
{
    // Assigned as a whole, so a field added to the data needs no change here.
    if (auto* trigger = object.GetComponent<InGameAudioTrigger>())
        trigger->m_data = m_audioTriggerData;
}

void PendingInGameAudioTriggerData::CopyDataFromInGameAudioTrigger(const InGameAudioTrigger& trigger)
{
    m_audioTriggerData = trigger.m_data;
}

// Zombies

void PendingZombieZoneData::Configure(const SceneObject& object) const
{
    if (auto* zone = object.GetComponent<ZombieSpawnZone>())
        CopyDataIntoZone(*zone);
}

void PendingZombieZoneData::CopyDataIntoZone(ZombieSpawnZone& zone) const
{
    // The cast picks the settings out of the zone, so the assignment overwrites that part and
    // leaves the rest of the component alone.
    static_cast<ZombieZoneSettings&>(zone) = *this;
    // These two come from the base record and not from the zone settings, so they are carried over
    // one by one.
    zone.m_spawnDistanceOverride = m_spawnDistanceOverride;
    zone.m_spawnDistanceByQualityOverride = m_spawnDistanceFactorByQualityOverride;
    // Null for a zone that is no hose; the record's hose settings are then left unused.
    if (auto* hose = dynamic_cast<ZombieSpawnHose*>(&zone))
        static_cast<ZombieHoseSettings&>(*hose) = *this;
    // Comes last, so that the zone is told only when its settings, overrides and any hose settings
    // are in place.
    zone.OnDataInitialised();
}

void PendingZombieZoneData::CopyDataFromZombieZone(const ZombieSpawnZone& zone)
{
    static_cast<ZombieZoneSettings&>(*this) = zone;
    m_spawnDistanceOverride = zone.m_spawnDistanceOverride;
    m_spawnDistanceFactorByQualityOverride = zone.m_spawnDistanceByQualityOverride;
    // From a zone that is no hose, the record keeps the hose settings it had.
    if (const auto* hose = dynamic_cast<const ZombieSpawnHose*>(&zone))
        static_cast<ZombieHoseSettings&>(*this) = *hose;
}
