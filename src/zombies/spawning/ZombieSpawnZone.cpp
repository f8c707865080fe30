/*
 * Fills an area with zombies once the player is near enough. OnUpdate passes the player's z to
 * OnPlayerAt, which triggers a single time per activation and calls SpawnZombies. That works out a
 * number from the area, draws a place on the ground, a speed and perhaps a rotation for each
 * zombie, and gives the manager the lists together. The collider is only measured, as a box or
 * else as a sphere. The ground, offset and speed helpers also serve derived zones.
 */
#include "zombies/spawning/ZombieSpawnZone.h"

#include "base/Math.h"
#include "engine/maths/Numbers.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/SphereCollider.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/world/Raycasts.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/PlayerProfile.h"
#include "utils/random/RNGUtils.h"
#include "zombies/ZombieManager.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <span>

using engine::Quaternion;
using engine::Vector3;

namespace
{

constexpr float AboveGround = 0.1f; // metres
constexpr float SlightTurn = 0.5f;  // degrees
// Counts the first draw too.
constexpr int Tries = 10;

/// Width and depth of a zone that is a box.
std::optional<engine::Vector2> BoxExtent(const ZombieSpawnZone& zone)
{
    const auto* box = dynamic_cast<const engine::BoxCollider*>(zone.m_spawnZone.get());
    if (!box)
        return std::nullopt;
    // Absolute values keep a mirrored object, with a negative scale, from giving a negative area
    // or a reversed range.
    const Vector3& scale = zone.Transform().LocalScale();
    return engine::Vector2(std::abs(box->Size().x * scale.x), std::abs(box->Size().z * scale.z));
}

/// Whoever stands in a house or a car is pushed up onto its roof.
bool IsInsideProp(const Vector3& feet)
{
    // The sphere's centre moves from 1.0 to 1.5 above the feet, so with its radius it sweeps from
    // 0.7 to 1.8.
    constexpr float waist = 1.0f, reach = 0.5f, radius = 0.3f; // metres
    std::array<engine::PhysicsHit, 8> hits;
    const int count = engine::Physics::CastSphere(hits, feet + Vector3::Up() * waist, radius, Vector3::Up(), reach,
                                                  1u << Constants::LayerProp);
    // Only the first count entries were filled in. Triggers do not block anyone, so they are
    // passed over.
    return std::ranges::any_of(std::span(hits).first(static_cast<size_t>(count)),
                               [](const engine::PhysicsHit& hit) { return !hit.collider->IsTrigger(); });
}

} // namespace

void ZombieSpawnZone::Describe(engine::TypeBuilder<ZombieSpawnZone>& type)
{
    type.Field("m_spawnZone", &ZombieSpawnZone::m_spawnZone);
}

ZombieManager& ZombieSpawnZone::Manager()
{
    return *GameContext::Instance()->ZombieManager;
}

void ZombieSpawnZone::OnDataInitialised()
{
    // Outside event mode the tier is not looked at. A tier equal to the minimum keeps the zone.
    const auto game = GameContext::Instance();
    if (game->PlayerProfile->GetCurrentGameMode() == GameMode::Event && game->SurvivalEventManager &&
        game->SurvivalEventManager->SelectedDifficultyTierIndex() < m_minDifficultyTier)
        GetObject()->SetActive(false);
}

// When

void ZombieSpawnZone::OnUpdate()
{
    // While the level loads, pools switch on all they hold, far behind the player.
    const WorldManager& world = *GameContext::Instance()->WorldManager;
    if (world.m_inited && !Manager().ZombiesPaused())
        OnPlayerAt(world.m_playerPhysics->Transform().Position().z);
}

void ZombieSpawnZone::OnPlayerAt(float playerZ)
{
    // A near edge at z 200 and a distance of 60 trigger from player z 140 on.
    if (m_hasTriggered || NearEdgeZ() - playerZ > TriggerDistance())
        return;
    // The flag stays set even if no place is found, so the next attempt comes only after
    // OnActivated.
    m_hasTriggered = true;
    SpawnZombies();
}

float ZombieSpawnZone::NearEdgeZ() const
{
    // Half the object's own z scale stands for the depth. The collider's size and the object's
    // rotation play no part.
    return Transform().Position().z - Transform().LocalScale().z / 2.0f;
}

float ZombieSpawnZone::TriggerDistance() const
{
    const float distance =
        m_spawnDistanceOverride > 0.0f ? m_spawnDistanceOverride : Manager().SpawnZDistanceFromPlayer();
    // A positive factor of the zone's own replaces the usual one and is not multiplied with it: 50
    // metres at 0.8 become 40.
    if (const float own = m_spawnDistanceByQualityOverride.GetCurrentSpawnDistanceFactor(); own > 0.0f)
        return distance * own;
    const PropSpawnDistanceSettings& usual = GameContext::Instance()->WorldManager->m_propSpawnDistanceSettings;
    return distance * usual.GetCurrentSpawnDistanceFactorForType(PendingZombieZoneData::StaticType());
}

// Who

void ZombieSpawnZone::SpawnZombies()
{
    // The rotations are either as many as the positions or none at all, and an empty list leaves
    // turning to the manager.
    const bool turnsThem = m_rotationMinOverride != 0.0f || m_rotationMaxOverride != 0.0f;
    std::vector<Vector3> positions;
    std::vector<Quaternion> rotations;
    std::vector<float> speeds;
    for (int left = NumZombies(); left > 0; --left)
    {
        // A zombie without ground is dropped and not drawn again. Skipping before the first push
        // keeps the lists in step, so that one index means one zombie in each.
        const std::optional<Vector3> place = RandomPlace();
        if (!place)
            continue;
        positions.push_back(*place);
        if (turnsThem)
            rotations.push_back(RandomRotation());
        speeds.push_back(RandomSpeed());
    }
    Manager().SpawnZombiesAtGivenPositions(positions, m_zombieOptions, rotations, speeds,
                                           {.lyingDownChance = m_lyingDownChance,
                                            .lyingDownStandUpDistance = m_standupDistance,
                                            .eatingChance = m_eatingChance,
                                            .alertChance = m_chanceToSpawnAlertOverride});
}

int ZombieSpawnZone::NumZombies() const
{
    // The cap comes before the multiplier, so the result can exceed it. With 0.5 per square metre
    // on 9, 4.5 rounds to 4, a cap of 3 makes it 3, and a multiplier of 1.5 gives 4.5, raised to
    // 5.
    float count = base::RoundHalfEven(m_zombiesPerMetreSq * Area());
    if (m_maxZombies > 0)
        count = std::min(count, static_cast<float>(m_maxZombies));
    return static_cast<int>(std::ceil(count * Manager().SpawnZoneMaxZombiesMultiplier()));
}

Quaternion ZombieSpawnZone::RandomRotation() const
{
    // One that is not turned at all the manager would turn as it likes.
    const float degrees = RNGUtils::Range(m_rotationMinOverride, m_rotationMaxOverride);
    return Quaternion::Euler(0.0f, degrees == 0.0f ? SlightTurn : degrees, 0.0f);
}

float ZombieSpawnZone::RandomSpeed() const
{
    // A minimum of 3 without a maximum draws from 3 to 3, a fixed speed.
    if (m_speedMinOverride < 0.0f && m_speedMaxOverride < 0.0f)
        return -1.0f;
    return RNGUtils::Range(m_speedMinOverride, m_speedMaxOverride < 0.0f ? m_speedMinOverride : m_speedMaxOverride);
}

// Where

float ZombieSpawnZone::Radius() const
{
    // With neither a box nor a sphere the radius is 0, and so are the area and the number of
    // zombies.
    const auto* sphere = dynamic_cast<const engine::SphereCollider*>(m_spawnZone.get());
    const Vector3& scale = Transform().LocalScale();
    return sphere ? sphere->Radius() * std::max({scale.x, scale.y, scale.z}) : 0.0f;
}

float ZombieSpawnZone::Area() const
{
    const auto box = BoxExtent(*this);
    return box ? box->x * box->y : engine::Pi * Radius() * Radius();
}

Vector3 ZombieSpawnZone::RandomOffset() const
{
    // The offset runs along the world's axes and ignores the zone's rotation. Its height is 0,
    // since GroundAt settles that.
    if (const auto box = BoxExtent(*this))
        return {RNGUtils::Range(-box->x / 2.0f, box->x / 2.0f), 0.0f, RNGUtils::Range(-box->y / 2.0f, box->y / 2.0f)};
    const engine::Vector2 place = RNGUtils::RandomInsideUnitCircle() * Radius();
    return {place.x, 0.0f, place.y};
}

std::optional<Vector3> ZombieSpawnZone::RandomPlace() const
{
    std::optional<Vector3> place = GroundAt(Transform().Position() + RandomOffset());
    // Missing ground ends the loop at once. After the tenth draw the last place is returned even
    // if it is inside a prop.
    for (int i = 1; i < Tries && place && IsInsideProp(*place); ++i)
        place = GroundAt(Transform().Position() + RandomOffset());
    return place;
}

std::optional<Vector3> ZombieSpawnZone::GroundAt(const Vector3& point)
{
    bool found = false;
    // Starting slightly higher lets a point that lies exactly on the surface still find it below.
    // Only when that fails does the second ray look the other way.
    Vector3 ground = Utils::RaycastToGround(point + Vector3::Up() * AboveGround, true, found);
    if (!found)
        ground = Utils::RaycastToGround(point, false, found);
    return found ? std::optional(ground) : std::nullopt;
}
