// Which zombies come, where, and how they begin.

#include "content/spawning/ZombieSpawnSection.h"
#include "content/zombies/ZombieDefinition.h"
#include "content/zombies/ZombieMovementDefinition.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/MeshRenderer.h"
#include "engine/time/Time.h"
#include "game/WorldManager.h"
#include "game/world/Layers.h"
#include "game/world/Raycasts.h"
#include "player/running/PlayerMovement.h"
#include "profile/prizes/ItemKinds.h"
#include "utils/random/RNGUtils.h"
#include "utils/timing/Timers.h"
#include "zombies/ZombieAnimationManager.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"
#include "zombies/spawning/ZombieSpawner.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>
#include <ranges>
#include <tuple>

using engine::Quaternion;
using engine::SceneObject;
using engine::Vector3;

namespace
{
constexpr float SkyHeight = 100.0f; // from which the ground is looked for
constexpr float ProbeRadius = 0.5f;
constexpr int Tries = 5;
constexpr float NoPlace = -999.0f; // lower than any ground
constexpr float AtOnce = 0.01f;    // seconds
// Metres by which a barrel stands nearer to the player than the leader of its clump.
constexpr float BarrelBefore = 2.0f;
constexpr float StaticTurn = 45.0f; // degrees towards the road
constexpr Vector3 CorpseOffset = {0.0f, 0.1f, -0.5f};
constexpr float SeenTogether = 8.0f; // metres

bool Happens(float chance)
{
    return RNGUtils::RandomValue() <= chance;
}

Quaternion Yaw(float degrees)
{
    return Quaternion::Euler(0.0f, degrees, 0.0f);
}

/// The section's own value, else the manager's.
float OwnOr(const ZombieSpawnSection* section, float ZombieSpawnSection::* own, float usual)
{
    // A negative value means that the section sets none, while 0 is a real setting: with a usual
    // value of 3, an own 0 gives 0 and an own -1 gives 3.
    return section && section->*own >= 0.0f ? section->*own : usual;
}

// A negative max stands for no range, and both bounds are then min.
float Between(float min, float max)
{
    return RNGUtils::Range(min, max < 0.0f ? min : max);
}

/// −1 where the section has no end.
float ProgressIn(const ZombieSpawnDefinition::ZombieSpawnSectionPlacement& placement, float z)
{
    // From 100 to 300, a z of 150 gives 0.25. The clamp matters because a section stays in effect
    // past its end until the next one starts; there the progress remains 1.
    const float length = placement.m_zPosEnd - placement.m_zPosStart;
    return length > 0.0f ? std::clamp((z - placement.m_zPosStart) / length, 0.0f, 1.0f) : -1.0f;
}

/// Where a zombie would stand below this point, if not on a wall or a wreck.
std::optional<Vector3> FreeGroundBelow(const Vector3& point, uint32_t layers)
{
    engine::PhysicsHit hit;
    return Utils::IsGroundUnoccupied(point, ProbeRadius, hit, layers) ? std::optional(hit.point) : std::nullopt;
}

/// The free ground nearest to the place on the way to the leader, who stands on such.
Vector3 FreeGroundTowards(const Vector3& leader, const Vector3& place, uint32_t layers)
{
    // Starts at the place itself and moves a quarter of the way each time: with the leader at x 0
    // and the place at x 4, it tries 4, 3, 2 and 1. The leader's own spot is what remains, so
    // there is a result in each case.
    for (const float way : {0.0f, 0.25f, 0.5f, 0.75f})
        if (const auto ground = FreeGroundBelow(Lerp(place, leader, way) + Vector3::Up() * SkyHeight, layers))
            return *ground;
    return leader;
}

bool DifferInLooksAlone(const ZombieDefinition& one, const ZombieDefinition& other)
{
    const auto danger = [](const ZombieDefinition& kind) {
        // Movement is compared by pointer, so two separate definitions with equal contents count
        // as different. A new property that makes a kind more or less dangerous belongs in this
        // tuple, or ChooseClothes could swap it in unnoticed.
        return std::tuple(kind.m_health, kind.m_size, kind.m_bodyArmour, kind.m_helmet, kind.m_movementDefintion.get(),
                          kind.m_alertMovementDefintion.get());
    };
    return danger(one) == danger(other);
}

/// Squared metres to the nearest who looks the same.
float DistanceToDouble(const ZombieManager::Handles& zombies, const ZombieDefinition& kind, const Vector3& place)
{
    // Stays at the maximum when no double is out, which beats each measured distance.
    float nearest = std::numeric_limits<float>::max();
    for (const GameObjectPoolReference& handle : zombies)
    {
        const auto* zombie = handle.Instance()->GetComponent<ZombieBehaviour>();
        const ZombieDefinition* other = zombie ? zombie->ZombieDefinition() : nullptr;
        // Looks are told by the prefab's name, so two definitions that share a prefab are doubles
        // of each other.
        if (other && other->ZombiePrefabName() == kind.ZombiePrefabName())
            nearest = std::min(nearest, (zombie->Transform().Position() - place).LengthSquared());
    }
    return nearest;
}

/// Twins side by side look like a mistake: of the equally dangerous, the one whose double is farthest off.
const ZombieDefinition* ChooseClothes(const ZombieManager::Handles& zombies,
                                      const std::vector<ProxyZombieOption*>& options, const ZombieDefinition& drawn,
                                      const Vector3& place)
{
    const ZombieDefinition* best = &drawn;
    float farthest = DistanceToDouble(zombies, drawn, place);
    // Both sides are squares: a double more than 8 metres off, above 64 here, is no reason to
    // change.
    if (farthest > SeenTogether * SeenTogether)
        return best;
    for (ProxyZombieOption* option : options)
    {
        const ZombieDefinition* other = option->m_zombieDefinition.LoadedAsset();
        if (!DifferInLooksAlone(*other, drawn))
            continue;
        // Strictly greater, so at equal distance the drawn one, or else the earlier option, is
        // kept.
        if (const float distance = DistanceToDouble(zombies, *other, place); distance > farthest)
        {
            best = other;
            farthest = distance;
        }
    }
    return best;
}

/// Leaves room for whoever runs along a wall, or along the edge of the road, also where that comes closer further on.
/// None where something else stands close by as well.
std::optional<Vector3> AwayFromWalls(Vector3 barrel)
{
    constexpr float Room = 1.2f; // metres from its middle
    constexpr float Touch = 0.05f;
    const auto findWall = [](const Vector3& start, const Vector3& way, float length) {
        // Flat across the road, but reaching 0.9 metres forwards and back, which is how a wall
        // that comes closer further on is noticed. Lifted by 0.8, the box covers heights from 0.4
        // to 1.2 metres.
        constexpr Vector3 HalfSize(0.0f, 0.4f, 0.9f);
        constexpr uint32_t Walls = 1u << Constants::LayerProp | 1u << Constants::LayerRoadEdge;
        return engine::Physics::CastBox(start + Vector3::Up() * 0.8f, HalfSize, way, {}, length, Walls);
    };
    // Each cast begins 1.2 metres on the far side of the barrel and runs 2.4 metres. A wall 0.7 to
    // the right is met after 1.9, so the barrel moves 0.5 to the left and has its 1.2 metres. A
    // distance of 0 means that the cast began inside something, which tells nothing about where to
    // go.
    for (const Vector3& way : {-Vector3::Right(), Vector3::Right()})
        if (const auto wall = findWall(barrel - way * Room, way, 2.0f * Room); wall && wall->distance > 0.0f)
            barrel -= way * (2.0f * Room - wall->distance); // it may have stood in the wall
    // Looks again from the new place, since moving off one side may have brought it too near to
    // the other. The cast is a little shorter than the room, or the wall it has just been moved
    // away from would count.
    for (const Vector3& way : {-Vector3::Right(), Vector3::Right()})
        if (findWall(barrel, way, Room - Touch))
            return {};
    return barrel;
}

Vector3 ClumpOffset(const ZombieSpawnSection& section, float radius)
{
    if (section.m_spawnShape == ZombieSpawnSection::SpawnShape::Rectangle)
    {
        // The sizes are full widths, so half lies on each side: a width of 4 gives -2 to 2. The
        // radius plays no part in this shape.
        const float x = section.m_spawnClumpSizeSquareX / 2.0f, z = section.m_spawnClumpSizeSquareZ / 2.0f;
        return {RNGUtils::Range(-x, x), 0.0f, RNGUtils::Range(-z, z)};
    }
    const engine::Vector2 place = RNGUtils::RandomInsideUnitCircle() * radius;
    return {place.x, 0.0f, place.y};
}
} // namespace

// Sections

const ZombieManager::ZombieSpawnSectionPlacement* ZombieManager::GetSectionContainingZPos(float zPos) const
{
    if (!m_zombieSpawn)
        return nullptr;
    // Searched from the back, this finds the last section that has started, which needs the list
    // to be sorted by start. With starts at 0, 100 and 250, a z of 180 gives the second and -5
    // gives none. The end is not looked at.
    for (const ZombieSpawnSectionPlacement& placement : m_zombieSpawn->m_ZombieSpawnSections | std::views::reverse)
        if (placement.m_zPosStart <= zPos)
            return &placement;
    return nullptr;
}

// Counts those that are out in m_zombies. Those still waiting on the spawn stack and those beside
// the road are not included.
bool ZombieManager::HasRoom() const
{
    return m_zombieSpawn && static_cast<int>(m_zombies.size()) < m_zombieSpawn->m_maxZombies;
}

void ZombieManager::ResetNextZombieTimer()
{
    // Spawns nothing itself; SpawnSections does so once this short time has run out.
    m_spawnNextZombieTimer = AtOnce;
}

void ZombieManager::SpawnSections()
{
    // Before the timer is updated, so a pause also halts the wait for the next zombie.
    if (m_zombiesPaused)
        return;
    // Runs on while there is no room, so that a zombie can come as soon as there is.
    Utils::UpdateTimer(m_spawnNextZombieTimer, engine::Time::Delta());
    if (HasRoom() && !Utils::IsTimerRunning(m_spawnNextZombieTimer))
        SpawnNewZombie();
}

void ZombieManager::SpawnNewZombie()
{
    const float targetZ = m_playerPhysics->Transform().Position().z + m_spawnZDistanceFromPlayer;
    const ZombieSpawnSectionPlacement* placement = GetSectionContainingZPos(targetZ);
    const Section* section = placement ? placement->Section() : nullptr;
    // The timer has not been set yet, so the next frame asks again.
    if (!section)
        return;
    const float progress = ProgressIn(*placement, targetZ);
    // Set before the check for an empty list: a section without zombies is a quiet stretch, and it
    // too waits its delay before it is asked again.
    m_spawnNextZombieTimer = section->m_spawnDelay.Draw(progress) * m_spawnNextZombieTimerMultiplier;
    if (section->m_zombieDefinitions.empty())
        return;

    int count = 1;
    float radius = 0.0f;
    ZombieSpawnData zombie;
    // A clump needs luck and distance: after one at 200 with a rate of 30, the next can come
    // beyond 230. Otherwise the count stays at 1 and a single zombie is spawned.
    if (Happens(section->m_spawnClumpChance.At(progress) * m_clumpChanceMultiplier) &&
        targetZ > m_lastClumpSpawnPosition + section->m_spawnClumpRate)
    {
        // The drawn size is cut to a whole number, so 3.9 gives 3, and anything below 1 still
        // gives one zombie.
        count = std::max(1, static_cast<int>(section->m_spawnClumpSize.Draw(progress)));
        radius = section->m_spawnClumpRadius.At(progress);
        // If this names a class, ChooseDefinition draws from that class; if it is Undefined, each
        // member gets its own choice from the section.
        zombie.ZombieProx = section->m_clumpProxyOverride;
        m_lastClumpSpawnPosition = targetZ;
    }
    const std::vector<Vector3> positions = GetZombieSpawnPositions(count, *section, progress, targetZ, radius);
    zombie.LyingDownChanceOverride = section->m_lyingDownChance.At(progress);
    zombie.EatingChanceOverride = section->m_eatingChance.At(progress);
    // Speed and rotation are drawn once, before the loop, so the members of a clump share them.
    // Kind and posture are settled later for each one, in SpawnZombie.
    zombie.NewZombieSpeed = SectionRange(section->m_speedMinOverride, section->m_speedMaxOverride).Draw(progress);
    zombie.NewZombieRot = Yaw(RNGUtils::Range(section->m_zombieRotationMin, section->m_zombieRotationMax));
    zombie.StandupDistance = section->m_lyingDownStandUpDistance;
    zombie.AlertOverride = section->m_chanceToSpawnAlertOverride;
    // A height below NoPlace is the mark of a failed search, not a place.
    for (const Vector3& position : positions)
        if (position.y >= NoPlace)
        {
            zombie.NewZombiePos = position;
            PushZombieForSpawn(zombie);
        }
    // Follows the number wanted, not the number placed; SpawnBarrel checks for itself whether the
    // leader found a place.
    if (count >= 2)
        SpawnBarrel(*section, progress, positions);
}

void ZombieManager::SpawnBarrel(const Section& section, float progress, const std::vector<Vector3>& positions)
{
    const float chance = section.m_spawnBarrelWithClumpChance.At(progress);
    const bool comes = chance > 0.0f && RNGUtils::RandomValue() < chance;
    if (!comes || positions.front().y < NoPlace || !m_explodingBarrelPrefab)
        return;
    // The player runs towards greater z, so the barrel is reached before the clump behind it.
    const auto place = AwayFromWalls(positions.front() - Vector3::Forward() * BarrelBefore);
    if (place && FreeGroundBelow(*place + Vector3::Up() * SkyHeight, m_zombieSpawningLayerMask))
        m_worldManager->SpawnDestructibleProp(*m_explodingBarrelPrefab, *place);
}

/// Beside the player, or where steering to that side takes them. Below all ground when there is no free place.
Vector3 ZombieManager::ChooseNewZombieSpawnPosition(const Section& section, float progress, float targetZ) const
{
    const bool left = Happens(section.m_spawnXLeftChance.At(progress));
    const float side = left ? -1.0f : 1.0f;
    const SectionRange& distance = left ? section.m_spawnXLeftDistance : section.m_spawnXRightDistance;
    const float nearest = distance.min.At(progress);
    float farthest = distance.max.At(progress);
    const Vector3 direction = m_playerMovement->GetPlayerVelocity().Normalised();
    // Whoever steers to this side will have moved by the time they get there. With a direction of
    // (0.6, 0.8) and a distance of 40, that is 0.6 * 40 / 0.8 = 30 metres, so the range is
    // stretched to 30 plus the border. Requiring a positive z also keeps the division from
    // failing.
    if (direction.x * side > 0.0f && direction.z > 0.0f)
        farthest = std::max(farthest, std::abs(direction.x * (m_spawnZDistanceFromPlayer / direction.z)) +
                                          section.m_spawnXOutsideBorderWidth.At(progress));
    const float playerX = m_playerPhysics->Transform().Position().x;
    for (int i = 0; i < Tries; ++i)
    {
        const float x = playerX + side * RNGUtils::Range(nearest, farthest);
        if (const auto place = FreeGroundBelow({x, SkyHeight, targetZ}, m_zombieSpawningLayerMask))
            return *place;
    }
    // Gives a height of -999.9, just below NoPlace, by which the callers recognise that the search
    // failed.
    return Vector3::One() * (NoPlace - 0.9f);
}

std::vector<Vector3> ZombieManager::GetZombieSpawnPositions(int count, const Section& section, float progress,
                                                            float targetZ, float radius) const
{
    // The leader comes first even when no place was found for it, so the list is not empty and
    // SpawnBarrel can read its front.
    std::vector<Vector3> positions = {ChooseNewZombieSpawnPosition(section, progress, targetZ)};
    const Vector3 leader = positions.front();
    // Compares with everyone placed so far, leader included, against a separation that is already
    // squared.
    const auto isTooNear = [&](const Vector3& place) {
        return std::ranges::any_of(
            positions, [&](const Vector3& other) { return (other - place).LengthSquared() < m_minZombieSeparationSq; });
    };
    // Without a place for the leader there is nothing to gather around, and the list ends with the
    // failed mark.
    for (int member = 1; member < count && leader.y >= NoPlace; ++member)
    {
        Vector3 place;
        std::optional<Vector3> ground;
        for (int attempt = 0; attempt < Tries && !ground; ++attempt)
        {
            place = leader + ClumpOffset(section, radius);
            // A spot too near to another uses up an attempt without looking for ground.
            if (!isTooNear(place))
                ground = FreeGroundBelow(place + Vector3::Up() * SkyHeight, m_zombieSpawningLayerMask);
        }
        // After the last attempt the member is drawn in towards the leader from the place tried
        // last. Separation is not checked again here, so members may end up close together.
        positions.push_back(ground ? *ground : FreeGroundTowards(leader, place, m_zombieSpawningLayerMask));
    }
    return positions;
}

// Who is wanted

void ZombieManager::SpawnZombiesAtGivenPositions(std::vector<Vector3>& positions,
                                                 const std::vector<ZombieChoice>& options,
                                                 const std::vector<Quaternion>& rotations,
                                                 const std::vector<float>& speeds, const GroupSettings& settings)
{
    // Must come before the subtraction below: it makes sure that there is a spawn definition and
    // that fewer zombies are out than allowed. Otherwise the unsigned difference would wrap round
    // to a huge number.
    if (!HasRoom())
        return;
    const size_t room = static_cast<size_t>(m_zombieSpawn->m_maxZombies) - m_zombies.size();
    // Shortens the caller's own list: with 27 of 30 zombies out, five positions become three, and
    // the last two are dropped.
    positions.resize(std::min(positions.size(), room));
    for (size_t i = 0; i < positions.size(); ++i)
    {
        ZombieSpawnData zombie;
        zombie.NewZombiePos = positions[i];
        // Rotations and speeds may be shorter lists than the positions. A missing rotation becomes
        // the identity, for which SpawnZombie draws one from the movement definition unless the
        // zombie lies down.
        zombie.NewZombieRot = i < rotations.size() ? rotations[i] : Quaternion::Identity();
        zombie.NewZombieSpeed = i < speeds.size() ? speeds[i] : -1.0f;
        if (const ZombieChoice* choice = GetRandomWeightedItem(options))
            TakeChoice(zombie, *choice);
        zombie.LyingDownChanceOverride = settings.lyingDownChance;
        zombie.StandupDistance = settings.lyingDownStandUpDistance;
        zombie.EatingChanceOverride = settings.eatingChance;
        zombie.AlertOverride = settings.alertChance;
        PushZombieForSpawn(zombie);
    }
}

// Gathers zombies into batches, and a new batch begins when the top one is full. With a size of 3,
// seven zombies pushed onto an empty stack make batches of 3, 3 and 1.
void ZombieManager::PushZombieForSpawn(const ZombieSpawnData& zombie)
{
    const auto size = static_cast<size_t>(std::max(m_spawnEventSize, 0));
    if (m_zombieSpawnStack.empty() || m_zombieSpawnStack.back().size() >= size)
        m_zombieSpawnStack.emplace_back().reserve(size);
    if (size > 0)
        m_zombieSpawnStack.back().push_back(zombie);
}

// Brings out the batch pushed last, as a whole. The stack must not be empty.
void ZombieManager::PopZombieForSpawn()
{
    // Moved out before the entry is removed, which would destroy it. Listeners called while the
    // zombies spawn may then push new ones without disturbing this loop.
    const std::vector<ZombieSpawnData> batch = std::move(m_zombieSpawnStack.back());
    m_zombieSpawnStack.pop_back();
    for (const ZombieSpawnData& wanted : batch)
    {
        SceneObject* object = SpawnZombie(wanted);
        // No object comes back when the place is in a void or no kind is available, so there is
        // nobody to send to the waypoint.
        if (object && wanted.IsHoseSpawn)
            object->GetComponent<ZombieBehaviour>()->SetWaypoint(wanted.HoseSpawnPosition);
    }
}

// Replaces all four fields, including those that the choice leaves empty.
void ZombieManager::TakeChoice(ZombieSpawnData& zombie, const ZombieChoice& choice)
{
    zombie.ZombieProx = choice.m_zombieProxy;
    zombie.ZombieDef = choice.m_zombieDefinition;
    zombie.MovementOverride = choice.m_movementOverride;
    zombie.MovementAlertOverride = choice.m_movementOverrideAlert;
}

void ZombieManager::ChooseZombieForZPos(ZombieSpawnData& zombie) const
{
    const ZombieSpawnSectionPlacement* placement = GetSectionContainingZPos(zombie.NewZombiePos.z);
    const auto& placements = m_zombieSpawn->m_ZombieSpawnSections;
    // With sections sorted by start, the places without one lie before the first, which is
    // therefore the nearest.
    if (!placement && zombie.UseNearestSection && !placements.empty())
        placement = &placements.front();
    // Without a section or a choice the request stays as it was, and ChooseDefinition then reports
    // that nobody can come.
    if (const Section* section = placement ? placement->Section() : nullptr)
        if (const ZombieChoice* choice = GetRandomWeightedItem(section->m_zombieDefinitions))
            TakeChoice(zombie, *choice);
}

// Draws by weight among the kinds of this class that the spawner can supply now. If there are
// none, it goes on to the class numbered one lower, until one yields a kind or the chain ends.
const ZombieDefinition* ZombieManager::ChooseZombieDefinitionFromProxy(ZombieProxy proxy)
{
    if (m_proxyZombies.empty())
        return nullptr;
    auto& classes = m_proxyZombies.front().m_proxyZombies;
    while (true)
    {
        // Emptied for each class, so that in the end the list holds the options of the class that
        // was successful. ChooseDefinition hands this same list to ChooseClothes, so it must not
        // be changed in between.
        m_proxyZombieOptions.clear();
        if (const auto known = std::ranges::find(classes, proxy, &::ProxyZombies::m_proxy); known != classes.end())
            for (ProxyZombieOption& option : known->m_zombieOptions)
                if (option.m_selectionWeight > 0.0f && option.m_zombieDefinition.IsValid() &&
                    m_zombieSpawner->CanSpawnZombie(option.m_zombieDefinition.LoadedAsset()))
                    m_proxyZombieOptions.push_back(&option);
        if (ProxyZombieOption* chosen = GetRandomWeightedItem(m_proxyZombieOptions))
            return chosen->m_zombieDefinition.LoadedAsset();
        // The three classes at which the search stops; without this, the counting down would go on
        // past them.
        if (proxy == ZombieProxy::Trivial || proxy == ZombieProxy::TrivialRunning || proxy == ZombieProxy::TrivialStill)
            return nullptr;
        proxy = static_cast<ZombieProxy>(static_cast<int>(proxy) - 1);
    }
}

/// A certain zombie is wanted, and all of its kind are out: finds a class in which it would come.
bool ZombieManager::FallBackToProxy(ZombieSpawnData& zombie)
{
    const ZombieDefinition* wanted = zombie.ZombieDef.get();
    // A class that came with the request is kept. Otherwise the first class in the list that
    // contains the wanted kind is taken.
    if (zombie.ZombieProx == ZombieProxy::Undefined && !m_proxyZombies.empty())
        for (auto& known : m_proxyZombies.front().m_proxyZombies)
            if (known.m_proxy != ZombieProxy::Undefined &&
                std::ranges::any_of(known.m_zombieOptions, [wanted](ProxyZombieOption& option) {
                    return option.m_zombieDefinition.LoadedAsset() == wanted;
                }))
            {
                zombie.ZombieProx = known.m_proxy;
                break;
            }
    if (zombie.ZombieProx == ZombieProxy::Undefined)
    {
        engine::Log::Error("Couldn't spawn specific requested zombie: " + wanted->Name() +
                           ". You're spawning too many and the pool is empty");
        return false;
    }
    // Has to be emptied, because ChooseDefinition draws from the class only when no definition is
    // set.
    zombie.ZombieDef = nullptr;
    return true;
}

/// Tells whether there is one that can come now.
bool ZombieManager::ChooseDefinition(ZombieSpawnData& zombie)
{
    // The order matters: a request that names nothing gets a choice from its section, a kind that
    // is used up is traded for its class, and a class is turned into a definite kind last. Each
    // step relies on what the one before has filled in.
    if (zombie.ZombieProx == ZombieProxy::Undefined && !zombie.ZombieDef)
        ChooseZombieForZPos(zombie);
    if (zombie.ZombieDef && !m_zombieSpawner->CanSpawnZombie(zombie.ZombieDef.get()) && !FallBackToProxy(zombie))
        return false;
    // A definition that can come takes precedence, even if a class is given as well.
    if (!zombie.ZombieDef && zombie.ZombieProx != ZombieProxy::Undefined)
        if (const ZombieDefinition* drawn = ChooseZombieDefinitionFromProxy(zombie.ZombieProx))
            zombie.ZombieDef = ChooseClothes(m_zombies, m_proxyZombieOptions, *drawn, zombie.NewZombiePos);
    return static_cast<bool>(zombie.ZombieDef);
}

float ZombieManager::DrawStep()
{
    // Steps on by 0.2 to 0.55 and wraps at 1, so two successive values are clearly apart, also
    // across the wrap: 0.8 plus 0.35 gives 0.15.
    m_lastStep = std::fmod(m_lastStep + RNGUtils::Range(0.2f, 0.55f), 1.0f);
    return m_lastStep;
}

ZombieManager::Posture ZombieManager::ChoosePosture(const ZombieSpawnData& zombie) const
{
    // A negative chance of its own means that the usual one applies; 0 rules the posture out.
    const auto draw = [](float own, float usual) { return RNGUtils::RandomValue() < (own >= 0.0f ? own : usual); };
    const bool lying = draw(zombie.LyingDownChanceOverride, m_spawnLyingChance);
    const bool eating = draw(zombie.EatingChanceOverride, m_eatingChance);
    if (!lying || !eating)
        return {.lying = lying, .eating = eating};
    // Both at once is impossible, so an even draw decides. With chances of 0.4 for lying and 0.5
    // for eating, both come up in 0.2 of cases; shared out, 0.3 lie, 0.4 eat and 0.3 stand.
    const bool prefersEating = RNGUtils::RandomValue() > 0.5f;
    return {.lying = !prefersEating, .eating = prefersEating};
}

// The zombie comes

SceneObject* ZombieManager::SpawnZombie(ZombieSpawnData zombie)
{
    if (IsPositionInZombieSpawnVoid(zombie.NewZombiePos) || !ChooseDefinition(zombie))
        return nullptr;
    const Posture posture = ChoosePosture(zombie);
    // Fast kinds that begin by lying or eating get the walker's movement instead of their own or
    // the chosen one. The posture must therefore be settled before the zombie is started.
    if ((posture.lying || posture.eating) && ExtensionMethods::IsFastType(zombie.ZombieProx))
        zombie.MovementOverride = m_walkerZMD;
    // The identity means here that no rotation was asked for. Whoever really wants it has to set
    // it afterwards, as SpawnDeathZombie does.
    if (zombie.NewZombieRot == Quaternion::Identity() && !posture.lying)
    {
        const ZombieMovementDefinition& movement = *zombie.ZombieDef->m_movementDefintion;
        zombie.NewZombieRot = Yaw(RNGUtils::Range(movement.m_zombieRotationMin, movement.m_zombieRotationMax));
    }

    const GameObjectPoolReference handle =
        m_zombieSpawner->SpawnZombie(*zombie.ZombieDef, zombie.NewZombiePos, zombie.NewZombieRot);
    if (!handle.IsValid())
    {
        engine::Log::Error("Pool returned NULL which could mean it is full - You should do something here");
        return nullptr;
    }
    auto& behaviour = *handle.Instance()->GetComponent<ZombieBehaviour>();
    // Started before it is listed and announced, so that listeners of OnZombieSpawned meet a
    // zombie that is set up and already in m_zombies.
    StartZombie(behaviour, zombie, posture);
    if (posture.eating)
        SpawnCorpse(zombie.NewZombiePos, zombie.NewZombieRot);
    // Zombies return from their pool with the marker they were given earlier, so one that has a
    // material gets no second marker.
    if (m_zombieStateDebugActive && m_zombieDebugPrefrab && !behaviour.DebugStateMaterial())
        ShowState(behaviour);
    m_zombies.push_back(handle);
    OnZombieSpawned.Raise(behaviour);
    return handle.Instance();
}

void ZombieManager::StartZombie(ZombieBehaviour& zombie, const ZombieSpawnData& data, Posture posture)
{
    ZombieBehaviour::Start start{.lyingDown = posture.lying,
                                 .standupDistance = data.StandupDistance,
                                 .eating = posture.eating,
                                 .canDetectPlayer = m_canDetectPlayer};
    // Zombies too far to the side, and any that come while there is a global target, start at
    // speed 0. For them no chance of facing the player is drawn, and the requested speed is
    // ignored.
    const float aside = std::abs(data.NewZombiePos.x - m_playerPhysics->Transform().Position().x);
    if (aside > m_maxZombieAlertDistanceX || GlobalTargetOverride)
        start.speed = 0.0f;
    else
    {
        // Exactly -1 means not set; another value, 0 included, replaces the kind's own chance.
        start.facingPlayer =
            Happens(data.AlertOverride == -1.0f ? data.ZombieDef->m_turnToFacePlayerChance : data.AlertOverride);
        start.speed = data.NewZombieSpeed;
    }
    // Init comes last so that it finds these fields filled. The overrides are assigned even when
    // empty, or a zombie that is used again would keep those of its last life.
    zombie.PlayerPhysics = m_playerPhysics;
    zombie.ZombieProxy = data.ZombieProx;
    zombie.ZombieManager = this;
    zombie.CompanionForwardCollider = CompanionForwardCollider;
    zombie.MovementOverride = data.MovementOverride;
    zombie.MovementOverrideAlert = data.MovementAlertOverride;
    zombie.Init(*m_zombieAnimations->GetAnimationSet(*data.ZombieDef), *data.ZombieDef, start);
}

void ZombieManager::ShowState(ZombieBehaviour& zombie) const
{
    const SceneObject* marker = engine::Instantiate(*m_zombieDebugPrefrab, zombie.GetObject());
    if (auto* renderer = marker->GetComponentInChildren<engine::MeshRenderer>())
        zombie.SetDebugStateMaterial(&renderer->OwnMaterial());
}

void ZombieManager::SpawnCorpse(const Vector3& position, const Quaternion& rotation)
{
    const GameObjectPoolReference corpse = m_corpsePool.AllocateGameObject();
    // With no corpse left in the pool, the zombie eats without one.
    if (!corpse.IsValid())
        return;
    corpse.Instance()->Transform().SetPositionAndRotation(position, rotation);
    // Comes after the placing, which would otherwise overwrite the offset.
    corpse.Instance()->Transform().Translate(CorpseOffset);
    m_corpses.push_back(corpse);
}

SceneObject* ZombieManager::SpawnDeathZombie(const Vector3& playerPosition)
{
    ZombieSpawnData killer;
    killer.NewZombiePos = playerPosition;
    killer.ZombieProx = ZombieProxy::Easy;
    killer.UseNearestSection = true;
    // Goes past the spawn stack and the check for room, so the killer comes at once even when the
    // road is full. A void at this place or a lack of free kinds can still prevent it.
    SceneObject* zombie = m_zombieSpawner ? SpawnZombie(killer) : nullptr;
    if (!zombie)
        return nullptr;
    zombie->Transform().SetRotation(Quaternion::Identity());
    zombie->GetComponent<ZombieBehaviour>()->SetRotation(Quaternion::Identity()); // or it would bite the air
    return zombie;
}

// Those that only stand beside the road

void ZombieManager::SpawnStaticZombies()
{
    Utils::UpdateTimer(m_spawnNextStaticZombieTimer, engine::Time::Delta());
    // Has its own limit, list and timer, apart from those of the zombies on the road.
    if (static_cast<int>(m_staticZombies.size()) < m_maxStaticZombies &&
        !Utils::IsTimerRunning(m_spawnNextStaticZombieTimer))
        SpawnNewStaticZombie();
}

void ZombieManager::SpawnNewStaticZombie()
{
    const Vector3 player = m_playerPhysics->Transform().Position();
    const float targetZ = player.z + m_staticSpawnZDistanceFromPlayer;
    const ZombieSpawnSectionPlacement* placement = GetSectionContainingZPos(targetZ);
    // As no new delay is set here, the next frame tries again.
    if (!placement)
        return;
    const Section* section = placement->Section();
    // The section may be missing from its placement; OwnOr then gives the manager's values.
    const float distance = Between(OwnOr(section, &Section::m_staticSpawnXDistanceMin, m_staticSpawnXDistanceMin),
                                   OwnOr(section, &Section::m_staticSpawnXDistanceMax, m_staticSpawnXDistanceMax));
    const bool left = Happens(OwnOr(section, &Section::m_staticSpawnOnLeftChance, m_staticSpawnOnLeftChance));
    const float side = left ? -1.0f : 1.0f;
    const Vector3& steepest = m_playerMovement->MaxHorizontalVector();
    // How far aside the player can get before reaching that z. With a steepest direction of (0.6,
    // 0.8) and 80 metres to go, that is 80 / 0.8 * 0.6 = 60, so a drawn distance of 5 puts the
    // zombie 65 metres aside, beyond reach.
    const float reachable = m_staticSpawnZDistanceFromPlayer / steepest.z * steepest.x;
    bool hitGround = false;
    const Vector3 place =
        Utils::RaycastToGround({player.x + side * (reachable + distance), SkyHeight, targetZ}, true, hitGround);
    // Set before the place is judged, so a refused place also waits its delay and the ground is
    // not searched in each frame.
    m_spawnNextStaticZombieTimer = Between(OwnOr(section, &Section::m_staticSpawnDelayMin, m_staticSpawnDelayMin),
                                           OwnOr(section, &Section::m_staticSpawnDelayMax, m_staticSpawnDelayMax));
    if (IsPositionInZombieSpawnVoid(place) || (section && section->m_disableStaticZombies))
        return;
    const Quaternion rotation = Yaw(left ? RNGUtils::Range(-StaticTurn, 0.0f) : RNGUtils::Range(0.0f, StaticTurn));
    // Kept out of m_zombies, so the target queries, which go through that list, do not find them.
    if (const GameObjectPoolReference zombie = m_zombieSpawner->SpawnStaticZombie(place, rotation); zombie.IsValid())
        m_staticZombies.push_back(zombie);
}
