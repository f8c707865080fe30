/*
 * Lays ground around the player and takes it up again. Each update first removes tiles out of
 * sight, then extends the ground ahead, then widens its rows to the left and right. Levels with
 * tiles of their own lay them in the order of m_pendingGroundTiles, and endless ones start that
 * list again with a growing offset in z; other levels ask the generator for new rows.
 * InitGroundTilePools needs the list of pending tiles to be filled. The last functions serve
 * whoever lays out a level by hand.
 */
#include "base/Sort.h"
#include "content/levels/LevelGenerator.h"
#include "core/text/StringUtils.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "game/WorldManager.h"
#include "game/pools/GameObjectPool.h"
#include "game/world/PropsTileDefinition.h"

#include <algorithm>
#include <cmath>
#include <limits>

using engine::SceneObject;
using engine::Vector3;

namespace
{

// Around the player, in metres
constexpr float MinGroundZDistance = 200.0f;
// A tile is added when the edge is less than 50 m away, and taken up when its near side is more
// than 150 m away. The gap keeps a player who steps to and fro from laying and removing the same
// tile again and again.
constexpr float MinGroundXEdgeDistance = 50.0f;
constexpr float MaxGroundXEdgeDistance = 150.0f;
constexpr float GroundDespawnDistance = 25.0f;

/// As many tiles as lie within sight at once. Levels are longer than that, so each place of theirs counts once.
int PoolSizeFor(const GroundTileDefinition& ground, float placesInLevel)
{
    const float alongRun = std::min(std::ceil(MinGroundZDistance / ground.m_tileDepth) + 1.0f, placesInLevel);
    // Beside the way they are laid late and taken up late; who runs to and fro may ask for more than there are.
    const float aside = std::ceil((MinGroundXEdgeDistance + MaxGroundXEdgeDistance) / ground.m_tileWidth) + 1.0f;
    // For tiles 50 m deep and 50 m wide with 20 places in the level: 200 / 50 + 1 = 5 along the
    // run, (50 + 150) / 50 + 1 = 5 aside, so 25. With only 3 places it is 3 * 5 = 15.
    return static_cast<int>(alongRun * aside);
}

// A tile's position is its corner with the lowest x and z, so each test measures from the side
// nearest the player. With the player at z 100, a tile that ends at 74 is out of sight and one
// that ends at 75 is not. Tiles far ahead stay.
bool IsOutOfSight(const GroundTile& tile, const Vector3& player)
{
    return tile.EndZPos() < player.z - GroundDespawnDistance ||
           tile.Transform().Position().x - player.x > MaxGroundXEdgeDistance ||
           player.x - tile.EndXPos() > MaxGroundXEdgeDistance;
}

float StartZ(const engine::Ref<GroundTile>& tile)
{
    return tile->Transform().Position().z;
}

// The cast cuts towards zero: a tile "Road" at x -12.5 and z 40 is named Road(-12,40).
void NameAfterPlace(const GroundTile& tile)
{
    const Vector3 corner = tile.Transform().Position();
    tile.GetObject()->SetName(StringUtils::Format("{0}({1},{2})", tile.Definition().Name(), static_cast<int>(corner.x),
                                                  static_cast<int>(corner.z)));
}

} // namespace

void WorldManager::InitGroundTilePools()
{
    SceneObject* holders = SceneObject::Create("GroundTilePools", GetObject());
    for (const PendingTile* tile : m_pendingGroundTiles)
    {
        const GroundTileDefinition& ground = *tile->m_tileDefinition->m_groundTileDefinition;
        const std::string& name = ground.m_groundPrefab->Name();
        if (m_groundTilePools.contains(name))
            continue;
        auto pool = std::make_unique<GameObjectPool>();
        pool->m_prefab = ground.m_groundPrefab;
        pool->m_parent = SceneObject::Create(name + "_Pool", holders);
        // Different definitions may share a prefab and so a pool, hence the count goes by prefab
        // and not by definition.
        const auto places = std::ranges::count_if(m_pendingGroundTiles, [&](const PendingTile* other) {
            return other->m_tileDefinition->m_groundTileDefinition->m_groundPrefab == ground.m_groundPrefab;
        });
        pool->Initialise(PoolSizeFor(ground, static_cast<float>(places)));
        m_groundTilePools.emplace(name, std::move(pool));
    }
}

void WorldManager::UpdateGroundTiles()
{
    CullGroundTiles();
    if (!m_usingLevelGenerator)
    {
        // Behind the loading screen all at once: crowds and crates look for ground there, and stay away without it.
        size_t known = 0;
        // A call lays one tile at most, so a count that no longer grows means that the next tile
        // is still too far off or the list is used up. Once the player sees the level, one call
        // per update is enough.
        do
        {
            known = m_groundTiles.size();
            CheckTileSpawning();
        } while (!m_loaded && m_groundTiles.size() > known);
    }
    else if (m_levelGenerator)
        CheckForwardGroundTileGeneration();
    CheckLeftRightGroundTileGeneration(Side::Left);
    CheckLeftRightGroundTileGeneration(Side::Right);
}

void WorldManager::CullGroundTiles()
{
    const Vector3 player = PlayerPosition();
    // Tiles destroyed elsewhere leave an empty reference, which is dropped here, so the steps that
    // follow can use each tile unchecked.
    std::erase_if(m_groundTiles, [&](const engine::Ref<GroundTile>& tile) {
        if (!tile)
            return true;
        const bool isGone = IsOutOfSight(*tile, player);
        if (isGone)
            TakeUpTile(*tile);
        return isGone;
    });
}

void WorldManager::TakeUpTile(GroundTile& tile)
{
    // Props stay a little longer, and then go back to their pools.
    for (const GameObjectPoolReference& prop : m_props)
        if (SceneObject* object = prop.Instance(); object && object->IsBelow(tile.GetObject()))
            object->SetParent(GetObject());
    tile.Remove();
}

void WorldManager::CheckTileSpawning()
{
    if (m_nextPendingGroundTileIndex >= m_pendingGroundTiles.size())
    {
        if (!m_levelDefinitionHeader->IsLevelInfinite() || m_pendingGroundTiles.empty())
            return;
        // The next pass lies behind the last one: with a level length of 600, a tile planned at z
        // 40 is laid at 640 in the second pass.
        m_nextPendingGroundTileIndex = 0;
        m_currentTileSpawnZOffset += m_levelLength;
    }
    const PendingTile& tile = *m_pendingGroundTiles[m_nextPendingGroundTileIndex];
    const Vector3 player = PlayerPosition();
    // Only the next tile is looked at, so the list has to be in the order of the run. The index
    // stays, and the same tile is tried again at the next update.
    if (tile.m_spawnPos.z + m_currentTileSpawnZOffset - player.z >= MinGroundZDistance)
        return;

    // Take a width of 40, a planned x of 0 and the player at x 95. Beyond the target the tile
    // starts at 95 - 20 = 75, with the player in its middle. Otherwise it keeps to the grid:
    // floor(95 / 40) * 40 = 80, so it spans 80 to 120.
    const float width = tile.m_tileDefinition->m_groundTileDefinition->m_tileWidth;
    const float aside = player.x - tile.m_spawnPos.x;
    if (IsBeyondTarget(tile))
        SpawnPendingTile(tile, {aside - width / 2, 0.0f, m_currentTileSpawnZOffset}, true);
    else // its props wait already
        SpawnPendingTile(tile, {std::floor(aside / width) * width, 0.0f, m_currentTileSpawnZOffset}, false);
    ++m_nextPendingGroundTileIndex;
}

/// What lies there is laid straight before the player, so that all reach the same end.
bool WorldManager::IsBeyondTarget(const PendingTile& tile) const
{
    // A target of 0 or less turns this off, and a tile that starts exactly at the target is still
    // laid on the grid.
    const int target = m_levelDefinitionHeader->m_targetDistance;
    return m_levelDefinition->m_spawnFinalTilesInLineWithPlayerX && target > 0 &&
           tile.m_spawnPos.z > static_cast<float>(target);
}

void WorldManager::SpawnPendingTile(const PendingTile& tile, const Vector3& offset, bool withProps)
{
    const Vector3 corner = tile.m_spawnPos + offset;
    // Nothing is scattered here, because the props come from the level's own record of the tile.
    AddTile(*tile.m_tileDefinition, corner.x, corner.z, false, tile.m_lastUsedPropsTileDefinition.get());
    if (withProps)
        AddPendingTileProps(tile, offset);
}

void WorldManager::AddTile(const TileDefinition& definition, float x, float z, bool populate,
                           PropsTileDefinition* props)
{
    auto& tile = *SceneObject::Create(definition.Name(), GetObject())->AddComponent<GroundTile>();
    tile.Init(definition, props, {x, 0.0f, z}, m_groundTilePools);
    m_groundTiles.push_back(&tile);
    NameAfterPlace(tile);
    if (populate && definition.m_propsTileDefinition)
        definition.m_propsTileDefinition->PopulatePendingProps(tile, m_pendingProps);
    // Raised last, so listeners find the tile in the list, named and with its props queued.
    OnGroundTileCreated.Raise(tile);
}

void WorldManager::CheckForwardGroundTileGeneration()
{
    // Without any tile the edge stays at the lowest number, which counts as too near and brings
    // the first row.
    float farEdge = std::numeric_limits<float>::lowest();
    for (const auto& tile : m_groundTiles)
        farEdge = std::max(farEdge, tile->EndZPos());
    if (farEdge - PlayerPosition().z < MinGroundZDistance)
        GenerateNewGroundTilesRow();
}

void WorldManager::GenerateNewGroundTilesRow(const TileDefinition* definition)
{
    const auto last = std::ranges::max_element(m_groundTiles, {}, StartZ);
    const bool isFirst = last == m_groundTiles.end();
    const float z = isFirst ? 0.0f : (*last)->EndZPos();
    if (!definition)
        definition = m_levelGenerator->GetRandomTileDefinition(z);
    if (!definition)
        return;
    // Has to be settled before the width is read from the ground definition below.
    if (!definition->HasGround())
    {
        engine::Log::Error("The tile " + definition->Name() + " has no ground or no size: it is left out");
        return;
    }
    // The first row is centred on x 0, later ones on the player: with a width of 40, a player at x
    // 30 gets a tile from 10 to 50. The rest of the row is filled in from the sides.
    const float middle = isFirst ? 0.0f : PlayerPosition().x;
    AddTile(*definition, middle - definition->m_groundTileDefinition->m_tileWidth / 2, z, true);
    // Where the player stands far from it, the update would take it up and ask for a first one again, without end.
    if (isFirst && !IsOutOfSight(*m_groundTiles.back(), PlayerPosition()))
        UpdateGroundTiles();
}

void WorldManager::CheckLeftRightGroundTileGeneration(Side side)
{
    const float playerX = PlayerPosition().x;
    // EdgeTiles returns a list of its own, so m_groundTiles may grow inside the loop. Each row
    // gains at most one tile per side and call.
    for (const GroundTile* edge : EdgeTiles(side))
    {
        const float x = edge->Transform().Position().x;
        const float toEdge = side == Side::Left ? playerX - x : edge->EndXPos() - playerX;
        if (toEdge >= MinGroundXEdgeDistance)
            continue;
        // With a width of 40, the player at x 10 and the left edge at -20, the distance is 30, so
        // a tile is laid at -60. The edge is then 70 away, which is enough.
        const float newX = side == Side::Left ? x - edge->Width() : edge->EndXPos();
        if (m_usingLevelGenerator)
            AddTile(edge->Definition(), newX, edge->Transform().Position().z, true);
        else
            SpawnPendingTileBeside(*edge, newX);
    }
}

/// The outermost tile of each row. A row is what begins at the same whole metre.
std::vector<GroundTile*> WorldManager::EdgeTiles(Side side) const
{
    const auto isFurtherOut = [side](const GroundTile& a, const GroundTile& b) {
        return side == Side::Left ? a.Transform().Position().x < b.Transform().Position().x : a.EndXPos() > b.EndXPos();
    };
    std::vector<GroundTile*> edges;
    for (const auto& tile : m_groundTiles)
    {
        const float row = std::nearbyint(tile->Transform().Position().z);
        const auto found =
            std::ranges::find(edges, row, [](const GroundTile* edge) { return edge->Transform().Position().z; });
        if (found == edges.end())
            edges.push_back(tile.get());
        else if (isFurtherOut(*tile, **found))
            *found = tile.get();
    }
    return edges;
}

/// The one that the level has at this place of the run, in the present pass or an earlier one.
void WorldManager::SpawnPendingTileBeside(const GroundTile& neighbour, float x)
{
    const float z = neighbour.Transform().Position().z;
    float offset = m_currentTileSpawnZOffset;
    do
    {
        // The neighbour was laid at this same sum of planned z and offset, so an exact comparison
        // finds its row as long as the tile has not been moved.
        const auto found = std::ranges::find(m_pendingGroundTiles, z,
                                             [&](const PendingTile* tile) { return tile->m_spawnPos.z + offset; });
        if (found != m_pendingGroundTiles.end())
            return SpawnPendingTile(**found, {x - (*found)->m_spawnPos.x, 0.0f, offset}, true);
        // Goes back pass by pass: with a length of 600 and an offset of 1200, a neighbour at z 640
        // is found at offset 600, as the tile planned at 40. A length of 0 ends the search after
        // one try, and without a match nothing is laid.
        offset -= m_levelLength;
    } while (offset >= 0.0f && m_levelLength > 0.0f);
}

// Laying out a level

void WorldManager::ForceSpawnAllTiles()
{
    // The shared index moves along, so CheckTileSpawning does not lay these tiles a second time in
    // this pass.
    for (; m_nextPendingGroundTileIndex < m_pendingGroundTiles.size(); ++m_nextPendingGroundTileIndex)
        SpawnPendingTile(*m_pendingGroundTiles[m_nextPendingGroundTileIndex], Vector3::Zero(), false);
}

void WorldManager::SortGroundTiles()
{
    // Being stable, it leaves tiles that start at the same z in the order they came.
    base::StableSort(m_groundTiles, [](const auto& a, const auto& b) { return StartZ(a) < StartZ(b); });
}

void WorldManager::FixGroundTilePositions()
{
    // Sorting first keeps the order of the run while z is dealt out anew: lengths of 50, 30 and 50
    // give starts at 0, 50 and 80. Tiles that stood side by side end up one behind the other.
    SortGroundTiles();
    float z = 0.0f;
    for (const auto& tile : m_groundTiles)
    {
        const Vector3 corner = tile->Transform().Position();
        tile->Transform().SetPosition({corner.x, corner.y, z});
        NameAfterPlace(*tile);
        z += tile->Length();
    }
}

// Keeps the tile's definition and place. Unlike the other AddTile, it queues no props, gives no
// name and raises no event.
void WorldManager::AddTile(GroundTile& tile)
{
    tile.Init(tile.Definition(), tile.m_lastUsedPropsTileDefinition.get(), tile.Transform().Position(),
              m_groundTilePools);
    m_groundTiles.push_back(&tile);
}

void WorldManager::RemoveGroundTile(GroundTile& tile)
{
    // The tile leaves the list while it still exists, and its props are moved off it before it is
    // destroyed, or they would go with it. The caller's reference is dead afterwards.
    std::erase(m_groundTiles, &tile);
    TakeUpTile(tile);
    engine::DestroyNow(tile.GetObject());
}
