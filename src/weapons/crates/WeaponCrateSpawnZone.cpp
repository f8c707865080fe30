/*
 * Turns a pooled stretch of road into at most one crate each time it is set up. CopyDataFrom arms
 * the zone, OnStart finds the player and the level's spawn distance, and OnUpdate then waits until
 * the player is close enough. It fires once, and m_hasTriggered keeps it quiet until CopyDataFrom
 * runs again. SpawnCrate draws a point inside the zone, lets the crate manager shift it to where
 * there is room, and passes on the contents the level asked for.
 */
#include "weapons/crates/WeaponCrateSpawnZone.h"

#include "content/spawning/WeaponCrateSpawnDefinition.h"
#include "engine/physics/BoxCollider.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/world/PendingPropData.h"
#include "player/running/PlayerMovement.h"
#include "utils/random/RNGUtils.h"
#include "weapons/crates/WeaponCrate.h"
#include "weapons/crates/WeaponCrateManager.h"

#include <algorithm>
#include <cmath>

using engine::Vector3;

void WeaponCrateSpawnZone::Describe(engine::TypeBuilder<WeaponCrateSpawnZone>& type)
{
    type.Field("m_spawnZone", &WeaponCrateSpawnZone::m_spawnZone)
        .Field("m_minXDistanceFromPlayer", &WeaponCrateSpawnZone::m_minXDistanceFromPlayer)
        .Field("m_maxXDistanceFromPlayer", &WeaponCrateSpawnZone::m_maxXDistanceFromPlayer)
        .Field("m_crateContentsOverride", &WeaponCrateSpawnZone::m_crateContentsOverride)
        .Field("m_spawnAheadDistance", &WeaponCrateSpawnZone::m_spawnAheadDistance);
}

// A zone from the pool may have fired in its earlier use. Without clearing m_hasTriggered it would
// stay silent in the new place.
void WeaponCrateSpawnZone::CopyDataFrom(const PendingWeaponCrateZoneData& zone)
{
    m_minXDistanceFromPlayer = zone.m_minXDistanceFromPlayer;
    m_maxXDistanceFromPlayer = zone.m_maxXDistanceFromPlayer;
    m_crateContentsOverride = zone.m_crateContentsOverride;
    m_hasTriggered = false;
    SetEnabled(true);
}

void WeaponCrateSpawnZone::OnStart()
{
    const auto game = GameContext::Instance();
    m_playerPhysics = game->PlayerMovement->GetObject();
    // The level's distance replaces the zone's own, which stays in force when no definition is
    // there.
    if (const auto* definition = game->WeaponCrateManager->SpawnDefinition())
        m_spawnAheadDistance = definition->m_spawnAheadDistance;
}

void WeaponCrateSpawnZone::OnUpdate()
{
    if (m_hasTriggered)
        return;
    // With a centre at z 300 and a scale of 40, begin is 280. At a distance of 100 the zone then
    // fires while the player is between 180 and 380.
    const float begin = Transform().Position().z - 0.5f * Transform().WorldScale().z;
    if (std::abs(begin - m_playerPhysics->Transform().Position().z) > m_spawnAheadDistance)
        return;
    // Set before the attempt, so a zone that finds no room is not tried again every update.
    m_hasTriggered = true;
    SpawnCrate();
}

float WeaponCrateSpawnZone::ChooseX() const
{
    const float middle = Transform().Position().x;
    const float halfWidth = m_spawnZone->Size().x * Transform().WorldScale().x / 2.0f;
    if (m_minXDistanceFromPlayer < 0.0f)
        return RNGUtils::Range(middle - halfWidth, middle + halfWidth);
    const float distance = m_maxXDistanceFromPlayer >= 0.0f
                               ? RNGUtils::Range(m_minXDistanceFromPlayer, m_maxXDistanceFromPlayer)
                               : m_minXDistanceFromPlayer;
    const float player = m_playerPhysics->Transform().Position().x;
    const float x = RNGUtils::RandomValue() > 0.5f ? player - distance : player + distance;
    // The zone's width wins over the distance. With the middle at 0, a half width of 3, the player
    // at 2 and a distance of 4, the draw is −2 or 6, and 6 becomes 3.
    return std::clamp(x, middle - halfWidth, middle + halfWidth);
}

void WeaponCrateSpawnZone::SpawnCrate() const
{
    const auto game = GameContext::Instance();
    const WeaponCrateManager& crates = *game->WeaponCrateManager;
    const float depth = m_spawnZone->Size().z * Transform().WorldScale().z;
    const float z = Transform().Position().z + RNGUtils::Range(-depth / 2.0f, depth / 2.0f);
    Vector3 place(ChooseX(), WeaponCrateManager::AboveAll, z);
    // The search may move the place beside or behind an obstacle, and so out of the zone.
    if (!crates.SpawnDefinition() || !crates.SpawnDefinition()->m_prefab || !crates.FindSpawnPosNear(place))
        return;
    engine::SceneObject* object =
        game->WorldManager->SpawnProp(*crates.SpawnDefinition()->m_prefab, place, engine::Quaternion(), true);
    if (!object)
        return;
    auto* crate = object->GetComponentInChildren<WeaponCrate>();
    // Without an override the crate is left as it is, and its contents are decided on collection.
    if (crate && m_crateContentsOverride.m_overrideContents)
        crate->SetContentsOverride(m_crateContentsOverride);
    WeaponCrateSpawned.Raise();
}
