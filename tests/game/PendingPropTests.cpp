#include "engine/Probe.h"
#include "engine/data/ObjectJson.h"
#include "engine/physics/BoxCollider.h"
#include "game/world/PendingTile.h"
#include "graphics/quality/DeviceQualityManager.h"

#include <gmock/gmock.h>

using namespace engine;
using namespace testing;

namespace
{

class PendingPropTest : public test::EngineTest
{
protected:
    static float SpawnDepth(PendingPropData& prop, float usualFactor = 1)
    {
        prop.CalculateSpawnPoint(100, usualFactor);
        return prop.m_spawnAtDepth;
    }
};

TEST_F(PendingPropTest, AppearsAheadOfThePlayer)
{
    PendingPropData prop;
    prop.m_spawnPos.z = 300;
    EXPECT_EQ(SpawnDepth(prop), 200);
    EXPECT_EQ(SpawnDepth(prop, 0.5f), 250);
    prop.m_spawnDistanceFactorByQualityOverride.m_spawnDistanceFactorByQuality[DeviceQualityManager::CurrentQuality()] =
        2;
    EXPECT_EQ(SpawnDepth(prop, 0.5f), 100) << "its own factor wins";

    // Long things begin earlier, unless content says when.
    SceneObject* model = SceneObject::Create("Bridge");
    SceneObject* room = SceneObject::Create("Room");
    room->SetParent(model);
    room->SetTag("SpawnBox");
    room->AddComponent<BoxCollider>()->SetBox(Vector3::Zero(), {3, 4, 10});
    prop.m_prefab = model;
    EXPECT_EQ(SpawnDepth(prop), 90);
    prop.m_spawnDistanceOverride = 30;
    EXPECT_EQ(SpawnDepth(prop), 240);
}

TEST_F(PendingPropTest, ComesInOrderOfDepthThenFromTheMiddle)
{
    const auto at = [](float depth, float x) {
        PendingPropData prop;
        prop.m_spawnAtDepth = depth;
        prop.m_spawnPos.x = x;
        return prop;
    };
    EXPECT_LT(at(10, 9).SpawnOrder(at(11, 0)), 0);
    EXPECT_GT(at(11, 0).SpawnOrder(at(10, 9)), 0);
    EXPECT_EQ(at(10, 0.4f).SpawnOrder(at(10, -1.2f)), 0) << "less than a metre apart";
    EXPECT_LT(at(10, 0.4f).SpawnOrder(at(10, 2.6f)), 0);
}

TEST_F(PendingPropTest, SpawnsUpToItsLimit)
{
    PendingPropData prop;
    prop.m_spawnCount = 7;
    EXPECT_TRUE(prop.CanSpawn());
    prop.m_spawnLimit = 8;
    EXPECT_TRUE(prop.CanSpawn());
    ++prop.m_spawnCount;
    EXPECT_FALSE(prop.CanSpawn());
    EXPECT_TRUE(prop.Copy()->CanSpawn()) << "a copy has not been there yet";
}

TEST_F(PendingPropTest, CopiesKeepTheirKind)
{
    PendingZombieZoneData zone;
    zone.m_spawnPos = {1, 2, 3};
    zone.m_maxZombies = 12;
    zone.m_zombieOptions.emplace_back().m_zombieProxy = ZombieProxy::Hard;
    const std::unique_ptr<PendingPropData> copy = zone.Copy();
    const auto* copiedZone = dynamic_cast<const PendingZombieZoneData*>(copy.get());
    ASSERT_NE(copiedZone, nullptr);
    EXPECT_EQ(copiedZone->m_spawnPos, Vector3(1, 2, 3));
    EXPECT_EQ(copiedZone->m_maxZombies, 12);
    EXPECT_EQ(copiedZone->m_zombieOptions.at(0).m_zombieProxy, ZombieProxy::Hard);

    PendingWeaponCrateZoneData crate;
    crate.m_maxXDistanceFromPlayer = 5;
    crate.CopyDataFrom(zone);
    EXPECT_EQ(crate.m_spawnPos, Vector3(1, 2, 3));
    EXPECT_EQ(crate.m_maxXDistanceFromPlayer, 5);
    EXPECT_TRUE(zone.TileOnX());
    EXPECT_FALSE(crate.TileOnX());
}

TEST_F(PendingPropTest, TilesTellAllThatStandsOnThem)
{
    PendingTile tile;
    OverwriteFromJson(R"({"m_pendingProps": [{"m_spawnPos": [0, 0, 50]}, {"m_spawnPos": [0, 0, 10]}],
        "m_pendingZombieZones": [{"m_spawnPos": [0, 0, 30]}], "m_pendingLights": [{"m_spawnPos": [0, 0, 20]}],
        "m_pendingWaypoints": [{"m_spawnPos": [0, 0, 70]}], "m_pendingWeaponCrateZones": [{"m_spawnPos": [0, 0, 60]}],
        "m_pendingInGameAudioTriggers": [{"m_spawnPos": [0, 0, 40], "m_audioTriggerData": {"m_clips": [{"m_audioEvent": "Quip"}]}}],
        "m_pendingProximityTriggers": [{"m_spawnPos": [0, 0, 80]}]})",
                      tile);
    std::vector<float> places;
    for (const PendingPropData* prop : tile.AllProps())
        places.push_back(prop->m_spawnPos.z);
    EXPECT_THAT(places, ElementsAre(10, 20, 30, 40, 50, 60, 70, 80));
}

} // namespace
