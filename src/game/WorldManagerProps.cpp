#include "base/Sort.h"
#include "core/text/StringUtils.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "game/WorldManager.h"
#include "game/props/DestructibleProp.h"
#include "game/props/PropMover.h"
#include "game/world/PendingProp.h"
#include "game/world/PropDespawnCondition.h"
#include "game/world/PropSpawner.h"
#include "game/world/Raycasts.h"
#include "game/world/Tags.h"
#include "player/running/PlayerMovement.h"
#include "weapons/crates/WeaponCrateManager.h"
#include "weapons/crates/WeaponCrateSpawnVoid.h"
#include "zombies/ZombieManager.h"
#include "zombies/spawning/ZombieSpawnVoid.h"

#include <algorithm>
#include <cmath>
#include <utility>

using engine::Quaternion;
using engine::SceneObject;
using engine::Vector3;

namespace
{

// Metres
constexpr float PropDespawnDistance = 50.0f;
constexpr float MinSpawnRetryDistance = 200.0f;
constexpr float MaxZoneXDistance = 150.0f;
constexpr float PropSpawnXRatio = 0.6f; // what lies further aside is not met on the way
constexpr float ReachAtStart = 50.0f;
constexpr float AboveAllProps = 100.0f;

bool CanDespawn(const SceneObject& prop)
{
    const auto* condition = prop.GetComponent<PropDespawnCondition>();
    return !condition || condition->CanDespawn();
}

/// Zones and triggers matter from further away than things do.
bool IsZone(const PendingPropData& prop)
{
    const engine::Type& kind = prop.GetType();
    return kind == PendingWeaponCrateZoneData::StaticType() || kind == PendingZombieZoneData::StaticType() ||
           kind == PendingWaypointData::StaticType() || kind == PendingInGameAudioTriggerData::StaticType();
}

void KeepRecord(SceneObject& object, const PendingPropData& prop)
{
    // Out of its pool it may come with that of an earlier life.
    PendingProp* record = object.GetComponent<PendingProp>();
    (record ? record : object.AddComponent<PendingProp>())->m_data = prop.Copy();
}

/// Gives the object's prop back and takes it off the list, if it is there.
bool Remove(WorldManager::PropList& props, const SceneObject& object)
{
    const auto found = std::ranges::find(props, &object, &GameObjectPoolReference::Instance);
    if (found == props.end())
        return false;
    GameObjectPoolReference prop = *found;
    props.erase(found);
    prop.Dispose();
    return true;
}

} // namespace

float WorldManager::CurrentPropSpawnDistanceFactor() const
{
    const float factor = m_propSpawnDistanceSettings.CurrentPropSpawnDistanceFactor();
    return factor > 0.0f ? factor : 1.0f;
}

/// Queues what stands on the level's tiles, and on their copies beside them as far as the player can get.
void WorldManager::PopulatePendingProps(float xOffset, float zOffset)
{
    const float playerX = PlayerPosition().x;
    const Vector3 furthestAside = m_playerMovement->MaxHorizontalVector();
    for (const PendingTile* tile : m_pendingGroundTiles)
    {
        if (IsBeyondTarget(*tile))
            break;
        const GroundTileDefinition& ground = *tile->m_tileDefinition->m_groundTileDefinition;
        const float reach =
            furthestAside.x / furthestAside.z * (tile->m_spawnPos.z + ground.m_tileDepth) + ReachAtStart;
        const float width = ground.m_tileWidth;
        const float x = tile->m_spawnPos.x;
        for (float offset = xOffset + width; x + offset <= playerX + reach; offset += width)
            AddPendingTileProps(*tile, {offset, 0.0f, zOffset});
        for (float offset = xOffset; x + offset + width >= playerX - reach; offset -= width)
            AddPendingTileProps(*tile, {offset, 0.0f, zOffset});
    }
    for (const QueuedProp& prop : m_pendingProps)
        prop->CalculateSpawnPoint(PropSpawnDistance, CurrentPropSpawnDistanceFactor());
    base::StableSort(m_pendingProps, [](const QueuedProp& a, const QueuedProp& b) { return a->SpawnOrder(*b) < 0; });
}

void WorldManager::AddPendingTileProps(const PendingTile& tile, const Vector3& offset)
{
    for (const PendingPropData* original : tile.AllProps())
    {
        if (!original->m_prefab || (offset.x != 0.0f && !original->TileOnX()))
            continue;
        QueuedProp prop = original->Copy();
        prop->m_spawnPos += offset;
        m_pendingProps.push_back(std::move(prop));
    }
}

void WorldManager::UpdateProps()
{
    CullProps();
    CheckSpawnProps();
    CheckInfiniteLevelWrapProps();
}

void WorldManager::CullProps()
{
    const float line = PlayerPosition().z - PropDespawnDistance;
    const auto isBehind = [line](const SceneObject& object) { return object.Transform().Position().z <= line; };
    std::vector<GameObjectPoolReference> gone;
    std::erase_if(m_props, [&](const GameObjectPoolReference& prop) {
        if (!prop.IsValid())
            return true;
        const bool isGone = isBehind(*prop.Instance()) && CanDespawn(*prop.Instance());
        if (isGone)
            gone.push_back(prop);
        return isGone;
    });
    for (GameObjectPoolReference& prop : gone)
    {
        std::erase(m_destructibleProps, prop);
        prop.Dispose();
    }

    const auto ahead =
        std::ranges::find_if(m_pendingProps, [line](const QueuedProp& prop) { return prop->m_spawnPos.z > line; });
    m_pendingProps.erase(m_pendingProps.begin(), ahead);
}

void WorldManager::CheckSpawnProps()
{
    const Vector3 player = PlayerPosition();
    size_t next = 0;
    while (next < m_pendingProps.size() && player.z >= m_pendingProps[next]->m_spawnAtDepth)
    {
        const auto place = m_pendingProps.begin() + static_cast<std::ptrdiff_t>(next);
        QueuedProp prop = std::move(*place);
        m_pendingProps.erase(place);
        if (!ShouldSpawnProp(*prop, player) || SpawnPendingProp(*prop) != SpawnResult::NotSpawnedFailed)
            continue;
        // From so far away there is time for another try.
        if (prop->m_spawnPos.z - player.z >= MinSpawnRetryDistance)
            m_pendingProps.insert(m_pendingProps.begin() + static_cast<std::ptrdiff_t>(next++), std::move(prop));
    }
}

bool WorldManager::ShouldSpawnProp(const PendingPropData& prop, const Vector3& player) const
{
    if (!m_loaded || (prop.m_prefab && prop.m_prefab->HasTag(Constants::TagLightingVolume)))
        return true;
    const float aside = std::abs(prop.m_spawnPos.x - player.x);
    const float ahead = prop.m_spawnPos.z - player.z;
    if (aside / ahead < PropSpawnXRatio)
        return true;
    return aside < MaxZoneXDistance &&
           (IsZone(prop) || (prop.m_prefab && prop.m_prefab->GetComponent<ZombieSpawnVoid>()));
}

WorldManager::SpawnResult WorldManager::SpawnPendingProp(PendingPropData& prop, bool keepRecord, PropGroups groups)
{
    if (!prop.m_prefab || !prop.CanSpawn())
        return SpawnResult::NotSpawned;
    const GameObjectPoolReference spawned = InstantiateProp(*prop.m_prefab, prop.m_spawnPos, prop.m_spawnRotation);
    ++prop.m_spawnCount;
    if (!spawned.IsValid())
        return SpawnResult::NotSpawnedFailed;
    SceneObject& object = *spawned.Instance();
    const LevelLightingDefinition* lighting = m_levelLightingDefinition.get();
    if (m_levelDefinitionHeader->m_isFlashlight && lighting && lighting->m_replaceCustomShaders)
        m_flashlightLevelShaders.VerifyPropShader(object);
    object.Transform().SetLocalScale(prop.m_scale);
    if (!object.GetComponent<MovingProp>())
        ParentSpawnedProp(object, prop, groups);
    if (keepRecord)
        KeepRecord(object, prop);
    prop.Configure(object);
    if (object.GetComponent<DestructibleProp>())
        m_destructibleProps.push_back(spawned);
    else if (object.GetComponent<ZombieSpawnVoid>())
        m_zombieManager->AddZombieSpawnVoid(spawned);
    else if (object.GetComponent<WeaponCrateSpawnVoid>())
        m_weaponCrateManager->AddWeaponCrateSpawnVoid(spawned);
    m_props.push_back(spawned);
    return SpawnResult::Spawned;
}

GameObjectPoolReference WorldManager::InstantiateProp(const SceneObject& prefab, const Vector3& position,
                                                      const Quaternion& rotation)
{
    const GameObjectPoolReference prop = m_propSpawner->SpawnProp(prefab, position, rotation);
    if (prop.IsValid())
        OnPropActivated.Raise(*prop.Instance());
    return prop;
}

void WorldManager::ParentSpawnedProp(SceneObject& object, const PendingPropData& prop, PropGroups groups) const
{
    const auto group = std::ranges::find(groups, prop.m_parentGroupIndex,
                                         [](const PendingPropGroup* each) { return each->m_data.m_groupIndex; });
    if (prop.m_parentGroupIndex >= 0 && group != groups.end())
        object.SetParent((*group)->GetObject());
    else if (const GroundTile* tile = prop.m_tileParent ? prop.m_tileParent.get() : TileAt(prop.m_spawnPos))
        object.SetParent(tile->GetObject());
}

GroundTile* WorldManager::TileAt(const Vector3& place) const
{
    const auto found = std::ranges::find_if(m_groundTiles, [&](const engine::Ref<GroundTile>& tile) {
        const Vector3 corner = tile->Transform().Position();
        return corner.x <= place.x && place.x <= tile->EndXPos() && corner.z <= place.z && place.z <= tile->EndZPos();
    });
    return found != m_groundTiles.end() ? found->get() : nullptr;
}

/// The props of the next pass come before the player gets there.
void WorldManager::CheckInfiniteLevelWrapProps()
{
    if (!m_levelDefinitionHeader->IsLevelInfinite())
        return;
    const Vector3 player = PlayerPosition();
    const bool wasBefore = m_checkForPropWrapZPos > std::fmod(m_playerZPosAtLastPropSpawn, m_levelLength);
    if (!wasBefore || m_checkForPropWrapZPos > std::fmod(player.z, m_levelLength))
        return;
    ++m_numLoops;
    float xOffset = 0.0f;
    for (const auto& tile : m_groundTiles)
        if (const float x = tile->Transform().Position().x; x <= player.x && player.x < tile->EndXPos())
            xOffset = x + tile->Width() / 2;
    PopulatePendingProps(xOffset, m_levelLength * static_cast<float>(m_numLoops));
}

SceneObject* WorldManager::SpawnProp(const SceneObject& prefab, Vector3 position, const Quaternion& rotation,
                                     bool raycastToGround)
{
    if (raycastToGround)
    {
        bool hitGround = false;
        position = Utils::RaycastToGround(position, true, hitGround);
    }
    const GameObjectPoolReference prop = InstantiateProp(prefab, position, rotation);
    if (!prop.IsValid())
        return nullptr;
    m_props.push_back(prop);
    return prop.Instance();
}

void WorldManager::SpawnDestructibleProp(const SceneObject& prefab, const Vector3& position)
{
    const Vector3 start(position.x, AboveAllProps, position.z);
    bool hitGround = false;
    const GameObjectPoolReference prop =
        InstantiateProp(prefab, Utils::RaycastToGround(start, true, hitGround), Quaternion());
    if (!prop.IsValid())
    {
        engine::Log::Warning(StringUtils::Format("Couldn't spawn destructible prop: {0} at ({1:F1}, {2:F1}, {3:F1})",
                                                 prefab.Name(), start.x, start.y, start.z));
        return;
    }
    m_destructibleProps.push_back(prop);
    m_props.push_back(prop);
}

bool WorldManager::RemoveProp(const SceneObject& object)
{
    return Remove(m_props, object);
}

bool WorldManager::RemovePropByGameObject(const SceneObject& object)
{
    // Both lists hold the same loan, which ends once.
    const auto found = std::ranges::find(m_destructibleProps, &object, &GameObjectPoolReference::Instance);
    const bool wasDestructible = found != m_destructibleProps.end();
    if (wasDestructible)
        m_destructibleProps.erase(found);
    return Remove(m_props, object) || wasDestructible;
}

bool WorldManager::PropExists(const SceneObject& object) const
{
    return std::ranges::find(m_props, &object, &GameObjectPoolReference::Instance) != m_props.end();
}

void WorldManager::RemoveInvalidProps()
{
    std::erase_if(m_props, [](const GameObjectPoolReference& prop) { return !prop.IsValid(); });
}

void WorldManager::SpawnPendingProps()
{
    for (const QueuedProp& prop : std::exchange(m_pendingProps, {}))
        SpawnPendingProp(*prop, true);
}

void WorldManager::ClearLevel()
{
    // Props first: they hang on the tiles, and their pools need them back.
    m_pendingProps.clear();
    m_destructibleProps.clear();
    for (GameObjectPoolReference& prop : std::exchange(m_props, {}))
        prop.Dispose();
    for (const auto& tile : std::exchange(m_groundTiles, {}))
    {
        tile->Remove();
        engine::DestroyNow(tile->GetObject());
    }
}

void WorldManager::DamageProp(SceneObject& object, float damage, bool fromExplosion, CompanionBehaviour* companion,
                              WeaponBehaviour* weapon)
{
    // Fire and late blasts also reach those that are back in their pool.
    auto* prop = object.ActiveInHierarchy() ? object.GetComponent<DestructibleProp>() : nullptr;
    if (!prop || !prop->ApplyDamage(damage, fromExplosion, companion, weapon))
        return;
    if (CanDespawn(object))
        RemovePropByGameObject(object);
    OnDestructiblePropDestroyed.Raise();
}
