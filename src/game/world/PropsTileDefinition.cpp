/*
 * Works out where the props of one tile stand and queues them as pending data; no scene object is
 * made here. PopulatePendingProps runs a fresh Scatter for each behaviour, which walks the tile
 * block by block, rolls a count, and looks for a place for each prop by casting a ray down to the
 * ground. Places too close to earlier props of the same behaviour are rejected. Settings that vary
 * along the tile are read at a progress from 0 to 1. The ground must already be there to be hit,
 * since heights come from those rays.
 */
#include "game/world/PropsTileDefinition.h"

#include "engine/log/Log.h"
#include "engine/physics/Physics.h"
#include "engine/types/TypeBuilder.h"
#include "game/world/GroundTile.h"
#include "game/world/Layers.h"
#include "game/world/PendingPropData.h"

#include <algorithm>
#include <cmath>

using engine::Vector3;
using WeightedPropOption = PropSpawnBehaviour::WeightedPropOption;

namespace
{

// A prop that finds no place in so many tries is given up, so a block may hold fewer than were
// rolled.
constexpr int MaxNumSpawnTries = 5;
// Rays start at this height and go down, so ground that lies higher is not found.
constexpr float AboveAllGround = 500.0f;

/// Scatters one kind of thing over one tile.
class Scatter
{
public:
    Scatter(const PropSpawnBehaviour& behaviour, GroundTile& tile) : m_behaviour(behaviour), m_tile(tile) {}

    std::vector<std::unique_ptr<PendingPropData>> Props();

private:
    void FillBlock(float blockX, float blockZ, float progress);
    int CountFor(float progress) const;
    std::optional<Vector3> FindPlace(float blockX, float blockZ, float progress) const;
    bool IsTooClose(const Vector3& place) const;
    void Place(const Vector3& place, float progress);
    void SetSpawnDistance(PendingPropData& prop) const;

    const PropSpawnBehaviour& m_behaviour;
    GroundTile& m_tile;
    // Serves both the separation test and the cap on the number, so each covers one behaviour on
    // one tile.
    std::vector<std::unique_ptr<PendingPropData>> m_placed;
};

// Only whole blocks are filled. On a tile that ends 100 past its corner, blocks 30 long start at
// 0, 30 and 60, and the last 10 stay bare.
std::vector<std::unique_ptr<PendingPropData>> Scatter::Props()
{
    const float width = m_behaviour.m_blockWidth;
    const float length = m_behaviour.m_blockLength;
    const Vector3 corner = m_tile.Transform().Position();
    for (float z = corner.z; z <= m_tile.EndZPos() - length; z += length)
    {
        // Taken at the middle of the block: with a length of 20 on a tile of 100, the rows get
        // 0.1, 0.3, 0.5, 0.7 and 0.9.
        const float progress = std::clamp((z - corner.z + length / 2) / m_tile.Length(), 0.0f, 1.0f);
        for (float x = corner.x; x <= m_tile.EndXPos() - width; x += width)
            FillBlock(x, z, progress);
    }
    // The list is a member and its pointers cannot be copied, hence the explicit move. It leaves
    // the Scatter spent, so call this once for each.
    return std::move(m_placed);
}

void Scatter::FillBlock(float blockX, float blockZ, float progress)
{
    // Rolled once, before anything is placed: the cap in CountFor then already allows for the
    // whole block.
    const int count = CountFor(progress);
    for (int index = 0; index < count; ++index)
        for (int tries = 0; tries < MaxNumSpawnTries; ++tries)
            if (const auto place = FindPlace(blockX, blockZ, progress); place && !IsTooClose(*place))
            {
                Place(*place, progress);
                // Leaves the tries only; the next prop of the block starts with a full set.
                break;
            }
}

// A negative cap means no cap. Otherwise the roll is cut to what is left: with a cap of 10 and 8
// placed, a roll of 5 gives 2, and a full tile gives 0.
int Scatter::CountFor(float progress) const
{
    const SectionRange& range = m_behaviour.m_numPerBlock;
    const int count = static_cast<int>(std::nearbyint(RNGUtils::Range(
        PropSpawnBehaviour::Staged(range.min, progress), PropSpawnBehaviour::Staged(range.max, progress))));
    if (m_behaviour.m_maxSpawned < 0)
        return count;
    return std::min(count, m_behaviour.m_maxSpawned - static_cast<int>(m_placed.size()));
}

/// On the ground, left or right of the block's middle.
std::optional<Vector3> Scatter::FindPlace(float blockX, float blockZ, float progress) const
{
    const float halfWidth = m_behaviour.m_blockWidth / 2;
    float leftChance = 0.5f;
    float nearest = 0.0f;
    float furthest = halfWidth;
    // A negative start marks the chance as not set. The distances are then ignored too, and the
    // prop may stand anywhere across the block, with even odds for each side.
    if (m_behaviour.m_spawnOnLeftChance.start >= 0.0f)
    {
        leftChance = PropSpawnBehaviour::Staged(m_behaviour.m_spawnOnLeftChance, progress);
        nearest = std::clamp(PropSpawnBehaviour::Staged(m_behaviour.m_xSpawnDistance.min, progress), 0.0f, halfWidth);
        // A negative start here leaves the far limit at the block's edge.
        if (m_behaviour.m_xSpawnDistance.max.start >= 0.0f)
            furthest =
                std::clamp(PropSpawnBehaviour::Staged(m_behaviour.m_xSpawnDistance.max, progress), 0.0f, halfWidth);
    }
    const float aside = RNGUtils::Range(nearest, furthest);
    const bool isLeft = RNGUtils::RandomValue() <= leftChance;
    // For a block 20 wide at x = 40 and a distance of 3, this gives 47 on the left and 53 on the
    // right.
    const float x = blockX + halfWidth + (isLeft ? -aside : aside);
    const float z = blockZ + RNGUtils::Range(0.0f, m_behaviour.m_blockLength);
    const auto ground = engine::Physics::CastRay({x, AboveAllGround, z}, -Vector3::Up(), engine::Physics::Unlimited,
                                                 1u << Constants::LayerGround);
    return ground ? std::optional(ground->point) : std::nullopt;
}

bool Scatter::IsTooClose(const Vector3& place) const
{
    const float x = m_behaviour.m_minXSeparation;
    const float z = m_behaviour.m_minZSeparation;
    // Height plays no part. With both separations set, a prop is too close only if it is within
    // both: at 2 and 5, one that is 1 aside and 6 ahead is accepted. If either is negative, a
    // circle of m_minSeparation counts instead.
    return std::ranges::any_of(m_placed, [&](const auto& other) {
        const Vector3 apart = other->m_spawnPos - place;
        if (x >= 0.0f && z >= 0.0f)
            return std::abs(apart.x) < x && std::abs(apart.z) < z;
        return apart.x * apart.x + apart.z * apart.z < m_behaviour.m_minSeparation * m_behaviour.m_minSeparation;
    });
}

void Scatter::Place(const Vector3& place, float progress)
{
    const WeightedPropOption* option = GetRandomWeightedItem(m_behaviour.m_prefabOptions);
    if (!option)
        return;
    auto prop = std::make_unique<PendingPropData>();
    prop->m_tileParent = &m_tile;
    prop->m_isGeneratedProp = true;
    prop->m_prefab = option->m_prefab;
    prop->m_spawnPos = place;
    const Vector3 smallest = option->m_minScale.At(progress);
    // One roll serves all three axes, so the scale lies on the line between the two limits: from
    // (1, 1, 1) to (2, 3, 2), a roll of 0.5 gives (1.5, 2, 1.5).
    prop->m_scale = smallest + (option->m_maxScale.At(progress) - smallest) * RNGUtils::RandomValue();
    const auto& angles = option->m_yAngleOptions;
    // Listed angles win over the range, which counts only when the list is empty.
    const float yaw = angles.empty()
                          ? RNGUtils::Range(option->m_minYAngle.At(progress), option->m_maxYAngle.At(progress))
                          : angles[static_cast<size_t>(RNGUtils::Next(static_cast<int>(angles.size())))];
    prop->m_spawnRotation = engine::Quaternion::Euler({0.0f, yaw, 0.0f});
    prop->m_spawnLimit = option->m_spawnLimit;
    // Needs m_prefab to be set already, as it finds the option by it.
    SetSpawnDistance(*prop);
    m_placed.push_back(std::move(prop));
}

/// Of several options with the same template the first says when it appears.
void Scatter::SetSpawnDistance(PendingPropData& prop) const
{
    // The search cannot fail, because the template was taken from this same list.
    const WeightedPropOption& option =
        *std::ranges::find(m_behaviour.m_prefabOptions, prop.m_prefab, &WeightedPropOption::m_prefab);
    // Without its own override the option's distance is not copied either; only the factors of the
    // behaviour are.
    if (option.m_spawnDistanceByQualityOverride.m_isEnabled)
    {
        prop.m_spawnDistanceOverride = option.m_spawnDistanceOverride;
        prop.m_spawnDistanceFactorByQualityOverride = option.m_spawnDistanceByQualityOverride;
    }
    else
        prop.m_spawnDistanceFactorByQualityOverride = m_behaviour.m_spawnDistanceByQualityOverride;
}

} // namespace

void PropsTileDefinition::Describe(engine::TypeBuilder<PropsTileDefinition>& type)
{
    type.Field("m_propSpawnBehaviour", &PropsTileDefinition::m_propSpawnBehaviour);
}

void PropsTileDefinition::PopulatePendingProps(GroundTile& tile,
                                               std::vector<std::unique_ptr<PendingPropData>>& pending) const
{
    for (const PropSpawnBehaviour& behaviour : m_propSpawnBehaviour)
    {
        // A size of 0 would keep the loops in Scatter::Props from ever advancing. Only this
        // behaviour is skipped; the others still run.
        if (behaviour.m_blockWidth <= 0.0f || behaviour.m_blockLength <= 0.0f)
        {
            engine::Log::Error(GetObject()->Name() + " scatters \"" + behaviour.m_name +
                               "\" over blocks without a size: nothing of it is placed");
            continue;
        }
        std::ranges::move(Scatter(behaviour, tile).Props(), std::back_inserter(pending));
    }
}
