#include "content/spawning/WeaponCrateSpawnDefinition.h"
#include "content/spawning/ZombieSpawnDefinition.h"
#include "engine/objects/Objects.h"
#include "engine/sound/Sound.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"
#include "run/LevelFixture.h"
#include "weapons/crates/WeaponCrate.h"
#include "weapons/crates/WeaponCrateSpawnZone.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"
#include "zombies/spawning/ZombieSpawnHose.h"

#include <gmock/gmock.h>

using engine::Vector3;
using testing::IsEmpty;

namespace
{

/// A level on which only its zones bring zombies. The player stands where the test puts them.
class ZoneTest : public LevelTest
{
protected:
    template <typename Record>
    static Record& Place(std::vector<Record>& records, std::string_view prefab, Vector3 position, Vector3 scale)
    {
        Record& record = records.emplace_back();
        record.m_prefab = engine::Assets::Load<engine::SceneObject>("level_props", prefab);
        record.m_spawnPos = position;
        record.m_scale = scale;
        record.m_tileOnX = false;
        return record;
    }
    static PendingZombieZoneData& Zone(PendingTile& tile, std::string_view prefab, Vector3 position, Vector3 scale)
    {
        PendingZombieZoneData& zone = Place(tile.m_pendingZombieZones, prefab, position, scale);
        zone.m_zombieOptions.emplace_back();
        zone.m_lyingDownChance = zone.m_eatingChance = 0.0f;
        return zone;
    }

    /// With what the test puts on the tile from 100 to 200 metres.
    void Enter(std::function<void(PendingTile&)> furnish)
    {
        Prepare([furnish](LevelDefinition& level, LevelDefinitionHeader&) {
            for (const auto& placement : level.m_zombieSpawnDefinition->m_ZombieSpawnSections)
                placement.Section()->m_zombieDefinitions.clear();
            for (auto& crates : level.m_weaponCrateSpawnDefinition->m_WeaponCrateSpawnSections)
                crates.m_guardsChance = -1.0f;
            level.m_levelAdaptiveDifficultyDefintion.m_difficultyModifications = {
                {.DeathCount = 2,
                 .DifficultyDefinition = {.HoseSpawnMultiplier = 2, .SpawnZoneZombiesMultiplier = 1.5f}}};
            furnish(level.m_pendingTiles[1]);
            level.m_pendingTiles[1].OnAfterLoad();
        });
        EnterRun("Country");
        Player().SetEnabled(false);
        Player().GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
        ZombieManager::OnZombieSpawned.Add(
            World().get(), [this](ZombieBehaviour& zombie) { m_places.push_back(zombie.Transform().Position()); });
    }
    /// Tells how many come in the time that the player stands there.
    size_t StandAt(float z, float seconds = 1.0f)
    {
        m_places.clear();
        Player().Transform().SetPosition({0, 0, z});
        Step(static_cast<int>(seconds / 0.02f));
        return m_places.size();
    }
    static PlayerMovement& Player() { return *World()->m_playerMovement; }
    static ZombieManager& Manager() { return *World()->m_zombieManager; }

    std::vector<Vector3> m_places;
};

TEST_F(ZoneTest, FillsOnceWhenThePlayerComesNear)
{
    Enter([](PendingTile& tile) {
        Zone(tile, "ZombieZone", {0, 0, 110}, {1, 1, 5}).m_zombiesPerMetreSq = 0.5f;
        Zone(tile, "ZombieZone", {0, -3, 130}, {1, 1, 7}).m_zombiesPerMetreSq = 0.5f; // finds the ground above it
        Zone(tile, "RoundZombieZone", {1, 0, 150}, {1, 4, 1}).m_zombiesPerMetreSq = 0.4f;
        PendingZombieZoneData& late = Zone(tile, "ZombieZone", {0, 0, 170}, {2, 1, 5});
        late.m_maxZombies = 3;
        late.m_spawnDistanceOverride = 30;
    });
    EXPECT_EQ(StandAt(47), 0u);
    EXPECT_EQ(StandAt(48), 2u) << "halves go to the even number";
    EXPECT_EQ(StandAt(49), 0u);
    EXPECT_EQ(StandAt(70), 4u);
    Manager().PauseZombies(true);
    EXPECT_EQ(StandAt(95), 0u);
    Manager().PauseZombies(false);
    EXPECT_EQ(StandAt(95), 5u);
    for (const Vector3& place : m_places)
        EXPECT_LT(engine::Distance(place, {1, place.y, 150}), 2.01f);
    EXPECT_EQ(StandAt(130), 0u);
    EXPECT_EQ(StandAt(141), 3u);
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(ZoneTest, PoursUntilItIsEmptyOrPassed)
{
    Enter([](PendingTile& tile) {
        for (const float z : {110.0f, 195.0f})
        {
            PendingZombieZoneData& hose = Zone(tile, "ZombieHose", {-4, 0, z}, {1, 1, 2});
            hose.m_hoseSpawnPoint = {8, 0, 0};
            hose.m_hoseSpawnTime = 1;
            hose.m_hoseMaxRandSpawnTime = 9; // half a range is none
            hose.m_maxHoseZombies = 3;
        }
    });
    EXPECT_EQ(StandAt(48), 0u);
    EXPECT_EQ(StandAt(50, 0.5f), 1u);
    EXPECT_NEAR(m_places.at(0).x, 4, 0.01f);
    EXPECT_EQ(StandAt(50), 1u);
    EXPECT_EQ(StandAt(50, 3), 1u);
    EXPECT_LT(Manager().Zombies().at(0).Instance()->Transform().Position().x, 2) << "it makes for the zone";
    EXPECT_EQ(StandAt(140, 0.5f), 1u);
    EXPECT_EQ(StandAt(196, 3), 0u);
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(ZoneTest, FollowsTheDifficulty)
{
    Enter([](PendingTile& tile) {
        Zone(tile, "ZombieZone", {0, 0, 110}, {2, 1, 5}).m_maxZombies = 3;
        Zone(tile, "ZombieHose", {0, 0, 190}, {1, 1, 1}).m_hoseSpawnTime = 1;
    });
    Profile().SetValue(ProfileKeys::AdaptiveDifficultyLosses, 2);
    Manager().SetupDifficultyMultipliers();
    EXPECT_EQ(StandAt(50), 5u);
    EXPECT_EQ(StandAt(140, 3.5f), 2u);
}

TEST_F(ZoneTest, KeepsZombiesOutOfVoids)
{
    Enter([](PendingTile& tile) {
        Zone(tile, "ZombieZone", {3, 0, 110}, {1, 1, 2});
        Zone(tile, "ZombieZone", {0, 0, 114}, {1, 1, 3});
        Place(tile.m_pendingProps, "ZombieVoid", {0, 0, 110}, {3, 4, 10}).m_spawnRotation =
            engine::Quaternion::Euler(0, 90, 0);
    });
    StandAt(20);
    EXPECT_EQ(StandAt(60), 3u);
    EXPECT_TRUE(Manager().IsPositionInZombieSpawnVoid({4, 0, 110}));
    StandAt(170);
    EXPECT_FALSE(Manager().IsPositionInZombieSpawnVoid({4, 0, 110})) << "it is back in its pool";
}

TEST_F(ZoneTest, StaysEmptyOnALevelWithoutZombies)
{
    Prepare([](LevelDefinition& level, LevelDefinitionHeader&) {
        level.m_zombieSpawnDefinition = nullptr;
        Zone(level.m_pendingTiles[0], "ZombieZone", {0, 0, 40}, {2, 1, 2});
        Zone(level.m_pendingTiles[0], "ZombieHose", {0, 0, 40}, {2, 1, 2});
        level.m_pendingTiles[0].OnAfterLoad();
    });
    EnterRun("Country");
    Step(50);
    EXPECT_THAT(Manager().Zombies(), IsEmpty());
    EXPECT_THAT(m_errors, testing::ElementsAre("Missing zombie spawn definition"));
}

TEST_F(ZoneTest, PutsUpACrate)
{
    Enter([](PendingTile& tile) {
        Place(tile.m_pendingWeaponCrateZones, "CrateZone", {0, 0, 190}, {8, 1, 2}).m_minXDistanceFromPlayer = 3;
    });
    std::vector<Vector3> crates;
    WeaponCrateSpawnZone::WeaponCrateSpawned.Add(
        World().get(), [&] { crates.push_back(World()->Props().back().Instance()->Transform().Position()); });
    for (const float z : {50.0f, 100.0f, 150.0f})
        StandAt(z);
    ASSERT_EQ(crates.size(), 1u);
    EXPECT_NEAR(std::abs(crates[0].x), 3, 0.01f);
    EXPECT_NEAR(crates[0].z, 190, 1.01f);
}

TEST_F(ZoneTest, LetsALineBeSaid)
{
    constexpr std::string_view Line = "SFX/Environment/BirdsFlyingAway";
    Enter([Line](PendingTile& tile) {
        auto& trigger = Place(tile.m_pendingInGameAudioTriggers, "AudioTrigger", {0, 1, 105}, {20, 4, 2});
        trigger.m_audioTriggerData.m_clips.emplace_back().m_audioEvent = Line;
    });
    StandAt(100);
    EXPECT_FALSE(engine::Sound::IsActive(Line, Player().GetObject()));
    Player().SetEnabled(true);
    EXPECT_TRUE(StepUntil([Line] { return engine::Sound::IsActive(Line, Player().GetObject()); }));
    EXPECT_THAT(m_errors, IsEmpty());
}

} // namespace
