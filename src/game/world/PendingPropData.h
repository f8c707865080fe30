#pragma once

#include "content/spawning/CrateContentsOverride.h"
#include "engine/maths/Colour.h"
#include "engine/maths/Quaternion.h"
#include "engine/maths/Vector.h"
#include "engine/objects/Ref.h"
#include "engine/picture/drawing/RenderWorld.h"
#include "game/world/PropSpawnDistanceByQuality.h"
#include "presentation/dialogue/InGameAudioTriggerData.h"
#include "zombies/spawning/ZombieZoneSettings.h"

#include <memory>
#include <string>

namespace engine
{
class Light;
class SceneObject;
} // namespace engine
class GroundTile;
class InGameAudioTrigger;
class ProximityTrigger;
class Waypoint;
class WeaponCrateSpawnZone;
class ZombieSpawnZone;

/// Something that stands on a tile once the player comes near. Metres and seconds.
///
/// Each kind copies its settings into the component that is put up for it and, for whoever lays out a level, back.
class PendingPropData
{
    ENGINE_RECORD_ROOT(PendingPropData)

public:
    /// Takes what stands where, and from exactly the same kind of thing also what only this kind has. Spawns are not
    /// taken over.
    void CopyDataFrom(const PendingPropData& other);
    /// Of the same kind.
    std::unique_ptr<PendingPropData> Copy() const;

    /// Whether it stands on the tile's copies to the left and right, too.
    virtual bool TileOnX() const { return m_tileOnX; }
    /// Hands its settings to the object that was put up for it, where that has the component for them.
    virtual void Configure(const engine::SceneObject&) const {}
    bool CanSpawn() const { return m_spawnLimit < 1 || m_spawnCount < m_spawnLimit; }
    bool IsInAssetBundle() const { return !m_assetBundleName.empty() && !m_assetName.empty(); }
    /// On the distance at which it appears: its own factor, or else the usual one.
    float GetSpawnDistanceFactor(float usualFactor) const;
    /// Works out where the player has to be for it to appear: see m_spawnAtDepth.
    void CalculateSpawnPoint(float usualDistance, float usualFactor);
    /// Below 0 when it comes before the other: what appears first, then what is nearer to the middle, to the metre.
    int SpawnOrder(const PendingPropData& other) const;

    engine::Ref<GroundTile> m_tileParent; // the live tile it was scattered on
    int m_parentGroupIndex = -1;          // see PendingPropGroupData; −1: none
    engine::Ref<engine::SceneObject> m_prefab;
    std::string m_assetBundleName;
    std::string m_assetName;
    engine::Vector3 m_spawnPos{0.0f, 0.0f, 0.0f}; // on the level
    engine::Quaternion m_spawnRotation;
    engine::Vector3 m_scale{0.0f, 0.0f, 0.0f};
    float m_spawnDistanceOverride = 0.0f; // ahead of the player; 0: the usual
    PropSpawnDistanceByQuality m_spawnDistanceFactorByQualityOverride;
    bool m_isGeneratedProp = false;
    bool m_tileOnX = true;
    int m_spawnLimit = -1; // below 1: any number of times
    int m_spawnCount = 0;
    float m_spawnAtDepth = 0.0f; // the player's z
};

class PendingLightData : public PendingPropData
{
    ENGINE_TYPE(PendingLightData, PendingPropData)

public:
    void Configure(const engine::SceneObject& object) const override;
    void CopyDataIntoLight(engine::Light& light) const;
    void CopyDataFromLight(const engine::Light& light);

    engine::LightKind m_lightType = engine::LightKind::Point;
    float m_range = 10.0f;
    float m_spotAngle = 30.0f; // degrees
    engine::Colour m_color = engine::Colour::White();
    float m_intensity = 1.0f;
};

class PendingWaypointData : public PendingPropData
{
    ENGINE_TYPE(PendingWaypointData, PendingPropData)

public:
    void Configure(const engine::SceneObject& object) const override;
    void CopyDataIntoWaypoint(Waypoint& waypoint) const;
    void CopyDataFromWaypoint(const Waypoint& waypoint);

    std::string m_waypointTag = "Waypoint";
};

class PendingWeaponCrateZoneData : public PendingPropData
{
    ENGINE_TYPE(PendingWeaponCrateZoneData, PendingPropData)

public:
    void Configure(const engine::SceneObject& object) const override;
    bool TileOnX() const override { return false; }
    void CopyDataFromWeaponCrateZone(const WeaponCrateSpawnZone& zone);

    float m_minXDistanceFromPlayer = 0.0f;
    float m_maxXDistanceFromPlayer = -1.0f;
    CrateContentsOverride m_crateContentsOverride;
};

class PendingProximityTriggerData : public PendingPropData
{
    ENGINE_TYPE(PendingProximityTriggerData, PendingPropData)

public:
    void Configure(const engine::SceneObject& object) const override;
    void CopyDataIntoProximityTrigger(ProximityTrigger& trigger) const;
    void CopyDataFromProximityTrigger(const ProximityTrigger& trigger);

    float m_triggerChance = 1.0f;
    float m_distance = 40.0f;
    float m_distanceVariance = 0.0f;
};

/// Lines that the player or a companion says here.
class PendingInGameAudioTriggerData : public PendingPropData
{
    ENGINE_TYPE(PendingInGameAudioTriggerData, PendingPropData)

public:
    void Configure(const engine::SceneObject& object) const override;
    void CopyDataFromInGameAudioTrigger(const InGameAudioTrigger& trigger);

    InGameAudioTriggerData m_audioTriggerData;
};

/// Zombies that wait on a part of the tile, or pour out of one place.
class PendingZombieZoneData : public PendingPropData, public ZombieZoneSettings, public ZombieHoseSettings
{
    ENGINE_TYPE(PendingZombieZoneData, PendingPropData)

public:
    void Configure(const engine::SceneObject& object) const override;
    void CopyDataIntoZone(ZombieSpawnZone& zone) const;
    void CopyDataFromZombieZone(const ZombieSpawnZone& zone);
};
