// Crates appear ahead of the player, where there is room for them.

#include "core/log/Log.h"
#include "core/log/LogID.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/world/Layers.h"
#include "game/world/Raycasts.h"
#include "game/world/Tags.h"
#include "weapons/crates/WeaponCrateManager.h"
#include "zombies/ZombieManager.h"

#include <algorithm>
#include <cmath>
#include <limits>

using Brenzo::Core::LogID;
using Brenzo::Core::Logging::Log;
using engine::SceneObject;
using engine::Vector3;

namespace
{

constexpr float DespawnDistance = 5.0f; // behind the crate's place, from where nobody gets it any more
constexpr float AboveGuards = 500.0f;
// Counts tests, not moves: a place is tested up to four times and moved up to three times in
// between.
constexpr int MostPlacesTried = 4;
constexpr int MostMisses = 20; // places for guards without ground

// Marks one place as given up. The search may still go on from another.
void SayFailed(std::string_view why)
{
    Log::Info(LogID::CORE(), "WeaponCrateManager: FindSpawnPosNear FAILED - {0}", why);
}

} // namespace

float WeaponCrateManager::PlayerX() const
{
    return m_playerPhysics->Transform().Position().x;
}

float WeaponCrateManager::PlayerZ() const
{
    return m_playerPhysics->Transform().Position().z;
}

// Runs from the back so that erasing an entry does not shift those still to be visited. A crate is
// due once the player is within the spawn distance of it, and stays queued as long as
// SpawnPendingCrate returns false.
void WeaponCrateManager::OnUpdate()
{
    for (size_t i = m_pendingCrates.size(); i-- > 0;)
    {
        const PendingWeaponCrateSpawn crate = m_pendingCrates[i];
        if (PlayerZ() >= crate.m_spawnZ - m_spawnDefinition->m_spawnAheadDistance && SpawnPendingCrate(crate))
            m_pendingCrates.erase(m_pendingCrates.begin() + static_cast<std::ptrdiff_t>(i));
    }
    // Ends the retries for crates that could not be placed in time: one planned for z 200 is
    // dropped once the player reaches 205.
    std::erase_if(m_pendingCrates, [player = PlayerZ()](const PendingWeaponCrateSpawn& crate) {
        return crate.m_spawnZ + DespawnDistance <= player;
    });
}

// The result says whether the crate is finished with, not whether it stands. A missing ground
// keeps it in the queue for the next update, while a lack of room takes it out for good.
bool WeaponCrateManager::SpawnPendingCrate(const PendingWeaponCrateSpawn& crate)
{
    const WeaponCrateSpawnSection& section = *crate.m_spawnSection;
    // Unless the section gives absolute positions, the sideways distance counts from where the
    // player is now, not from where they were when the crate was planned.
    Vector3 place((section.m_xAbsolute ? 0.0f : PlayerX()) + crate.m_spawnXDistance, AboveAll, crate.m_spawnZ);
    bool hitGround = false;
    // Asked just for whether there is ground. The point it returns is not used, and the place
    // keeps its drop height for the search.
    Utils::RaycastToGround(place, true, hitGround);
    if (!hitGround)
        return false;
    if (!FindSpawnPosFrom(place))
    {
        Log::Error(LogID::CORE(), "Failed to spawn a weapon crate, removing it from the queue");
        return true;
    }
    // Up during both the spawn and the event, so that whatever runs inside them can tell a planned
    // crate from others. It has to come down before the next one.
    m_spawningCrate = true;
    SceneObject* object = GameContext::Instance()->WorldManager->SpawnProp(
        *m_spawnDefinition->m_prefab, place + m_weaponCrateSpawnOffset, engine::Quaternion(), true);
    if (object)
        WeaponCrateSpawned.Raise(*object);
    m_spawningCrate = false;
    // Guards gather around the place that was found, which may lie further on than the planned
    // one.
    SpawnZombieGuards(section, place);
    return true;
}

void WeaponCrateManager::SpawnZombieGuards(const WeaponCrateSpawnSection& section, const Vector3& cratePosition) const
{
    if (RNGUtils::RandomValue() > section.m_guardsChance || (section.m_guardsMin < 1 && section.m_guardsMax < 1))
        return;
    float aside = RNGUtils::Range(section.m_guardXMinDistance, section.m_guardXMaxDistance);
    if (RNGUtils::Range(-1.0f, 1.0f) < 0.0f)
        aside = -aside;
    float behind = RNGUtils::Range(section.m_guardZMinDistance, section.m_guardZMaxDistance);
    // The player runs towards greater z, so a negative offset puts the guards between player and
    // crate.
    if (RNGUtils::RandomValue() <= section.m_guardsInFrontChance)
        behind = -behind;

    // Each call of groundAt overwrites this flag, so it must be read before the next call.
    bool hitGround = false;
    const auto groundAt = [&hitGround](float x, float z) {
        return Utils::RaycastToGround({x, AboveGuards, z}, true, hitGround);
    };
    const Vector3 middle = groundAt(cratePosition.x + aside, cratePosition.z + behind);
    if (!hitGround)
        return;
    // A draw below 1 still gives one guard, because the chance of having guards at all was settled
    // above.
    const auto count = static_cast<size_t>(std::max(RNGUtils::Range(section.m_guardsMin, section.m_guardsMax), 1));
    std::vector<Vector3> positions{middle};
    // The middle is the first guard's place, and the others are scattered around it. Misses are
    // counted over the whole group: after 20 of them, at the edge of the road for example, the
    // group stays smaller than drawn.
    for (int misses = 0; positions.size() < count && misses < MostMisses;)
    {
        const engine::Vector2 offset = RNGUtils::RandomInsideUnitCircle() * section.m_guardsClumpRadius;
        const Vector3 place = groundAt(middle.x + offset.x, middle.z + offset.y);
        if (hitGround)
            positions.push_back(place);
        else
            ++misses;
    }
    // One entry for each position, so it is made after the last position is known.
    const std::vector<float> standing(positions.size(), 0.0f);
    m_zombieManager->SpawnZombiesAtGivenPositions(positions, section.m_guardOptions, {}, standing, {});
}

// Room

const SceneObject* WeaponCrateManager::SpawnVoidAt(const Vector3& position) const
{
    // Objects go back to their pools without telling this list. Stale references have to go first,
    // as the search below uses each instance unchecked.
    std::erase_if(m_spawnVoids, [](const GameObjectPoolReference& spawnVoid) { return !spawnVoid.IsValid(); });
    // Where voids overlap, the one added last is found. Height is ignored, so a crate still at its
    // drop height is matched too.
    const auto found =
        std::find_if(m_spawnVoids.rbegin(), m_spawnVoids.rend(), [&](const GameObjectPoolReference& spawnVoid) {
            const engine::Transform& volume = spawnVoid.Instance()->Transform();
            const Vector3 offset = position - volume.Position();
            const Vector3 size = volume.LocalScale();
            return std::abs(offset.x) <= size.x / 2.0f && std::abs(offset.z) <= size.z / 2.0f;
        });
    return found != m_spawnVoids.rend() ? found->Instance() : nullptr;
}

// Tests a place, moves it away from whatever is in the way and tests again. The direction is
// carried from one round to the next, so that neighbouring voids push the crate on to the same
// side instead of back and forth between them.
bool WeaponCrateManager::FindSpawnPosNear(Vector3& spawnPos, int attemptsMade, float direction) const
{
    constexpr float BesideVoid = 0.2f;
    constexpr float BehindJumpable = 10.0f;
    while (true)
    {
        engine::PhysicsHit hit;
        const SceneObject* spawnVoid = SpawnVoidAt(spawnPos);
        if (!spawnVoid && Utils::CanWeaponCrateBeSpawnedAtPos(spawnPos, m_weaponCrateModelXSize,
                                                              m_weaponCrateModelZSize, hit, m_crateSpawningLayerMask))
            return true;
        if (++attemptsMade >= MostPlacesTried)
        {
            SayFailed("To many attempts");
            return false;
        }
        // The next test has to start from the drop height again.
        spawnPos.y = AboveAll;
        if (spawnVoid)
        {
            const float middle = spawnVoid->Transform().Position().x;
            if (direction == 0.0f)
                direction = PlayerX() >= middle ? 1.0f : -1.0f;
            const float halfWidth = 0.5f * spawnVoid->Transform().LocalScale().x;
            // For a void 4 wide around x 0 and a crate reaching 1.3 from its middle, the new x is
            // 3.5 or −3.5.
            spawnPos.x = middle + (m_weaponCrateModelXSize + halfWidth + BesideVoid) * direction;
            SayFailed("hit a spawn voids");
        }
        else if (const SceneObject* obstacle = hit.Object(); !obstacle)
        {
            SayFailed(" We didn't collide with anything, off the edge of the tile somehow?");
            return false;
        }
        else if (obstacle->HasTag(Constants::TagJumpable))
        {
            spawnPos.z += BehindJumpable;
            // The side was chosen for obstacles that now lie behind, so the next void chooses
            // afresh.
            direction = 0.0f;
            SayFailed(" If we hit something jumpable, push back on Z and try again");
        }
        else if (direction = MoveBeside(*obstacle, attemptsMade, spawnPos); direction == 0.0f)
            return false;
    }
}

// Tries the wanted place and then 6, 12 and 18 metres further, and rates each: 0 when barred
// behind, 1 when barred just before it, 2 when free both ways. If the ratings are 0, 1 and 2, the
// third place is taken and the fourth is not tried. The position is left untouched when no place
// has room.
bool WeaponCrateManager::FindSpawnPosFrom(Vector3& spawnPos) const
{
    constexpr float Further = 6.0f;
    constexpr float MostFurther = 3 * Further;
    constexpr int Easiest = 2;
    const Vector3 wanted = spawnPos;
    int easiest = -1;
    for (float ahead = 0.0f; ahead <= MostFurther && easiest < Easiest; ahead += Further)
    {
        Vector3 place(wanted.x, AboveAll, wanted.z + ahead);
        if (!FindSpawnPosNear(place))
            continue;
        // Whoever fetches a crate has no time to turn aside from a car right behind it. One right before it hides it.
        const int ease = IsRoadFree(place, 1.0f) ? 1 + IsRoadFree(place, -1.0f) : 0;
        // Strictly better, so among equals the nearest place is kept.
        if (ease > easiest)
            spawnPos = place;
        easiest = std::max(easiest, ease);
    }
    return easiest >= 0;
}

/// Behind the position, or before it where the direction is −1.
bool WeaponCrateManager::IsRoadFree(const Vector3& position, float direction) const
{
    constexpr float HalfWay = 4.0f; // a second's run in all
    engine::PhysicsHit hit;
    // The box is centred 4 metres off and reaches 4 either way: for a crate at z 100 it covers 100
    // to 108, or 92 to 100 with direction −1. Only a prop that cannot be jumped over counts as
    // barring the road.
    return Utils::CanWeaponCrateBeSpawnedAtPos({position.x, AboveAll, position.z + HalfWay * direction},
                                               m_weaponCrateModelXSize, HalfWay, hit, m_crateSpawningLayerMask) ||
           !hit.Object() || hit.Object()->Layer() != Constants::LayerProp ||
           hit.Object()->HasTag(Constants::TagJumpable);
}

/// To the side that is nearer to the player, later also behind it. Tells to which; 0 when there is none.
float WeaponCrateManager::MoveBeside(const SceneObject& obstacle, int attemptsMade, Vector3& position) const
{
    auto colliders = obstacle.GetComponentsInChildren<engine::Collider>();
    // What can be heard around a car is not in the way.
    std::erase_if(colliders, [](const engine::Collider* collider) {
        return collider->GetObject()->Layer() == Constants::LayerAtmosSound;
    });
    if (colliders.empty())
    {
        SayFailed(" we didn't find any colliders we can't figure out where to go so bail");
        return 0.0f;
    }
    // Starts at the opposite extremes, so that the first collider replaces them.
    float left = std::numeric_limits<float>::max();
    float right = std::numeric_limits<float>::lowest();
    float farEdge = std::numeric_limits<float>::max();
    for (const engine::Collider* collider : colliders)
    {
        Log::Info(LogID::CORE(), "WeaponCrateManager: FindSpawnPosNear collided with {0}", collider->Name());
        const engine::Bounds bounds = collider->Bounds();
        left = std::min(left, bounds.Min().x);
        right = std::max(right, bounds.Max().x);
        farEdge = std::min(farEdge, bounds.Max().z);
    }
    // With edges at −1 and 1 and the player at 2, the right edge is nearer, and the crate goes to
    // 1 + 1.3 + 0.1 = 2.4. A tie goes to the left.
    const bool toTheRight = std::abs(PlayerX() - right) < std::abs(PlayerX() - left);
    const float direction = toTheRight ? 1.0f : -1.0f;
    position.x = (toTheRight ? right : left) + (m_weaponCrateModelXSize + m_offsetPadding) * direction;
    // The caller counts before it calls, so the first move is sideways and z changes from the
    // second failed test on.
    if (attemptsMade >= 2)
        position.z = farEdge + m_weaponCrateModelZSize + m_offsetPadding;
    return direction;
}
