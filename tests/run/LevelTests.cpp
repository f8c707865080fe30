/*
 * Runs whole levels in a live world and checks ground, props, crowds, deaths and the ways in and
 * out of a run. A typical test may edit the level with Prepare, enters it with EnterRun or
 * AskForRun, then alternates between moving the player and Step, because the world lays ground and
 * puts up props only as frames pass. Raycasts and the world's own lists are then read back. Many
 * tests end by requiring m_errors to be empty, so an error logged on the way fails them even when
 * the other values are right.
 */
#include "companions/behaviour/CompanionBehaviour.h"
#include "content/levels/LevelGenerator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/assets/Assets.h"
#include "engine/objects/Objects.h"
#include "engine/physics/Physics.h"
#include "engine/time/Time.h"
#include "game/GameModeManager.h"
#include "game/StoryRun.h"
#include "game/WorldManager.h"
#include "game/props/DestructibleProp.h"
#include "game/props/MovesWithEnd.h"
#include "game/world/Layers.h"
#include "game/world/PendingProp.h"
#include "game/world/PropSpawner.h"
#include "game/world/PropsTileDefinition.h"
#include "game/world/Raycasts.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerDeath.h"
#include "player/dying/PlayerDeathZone.h"
#include "player/dying/PlayerLastChance.h"
#include "player/running/PlayerCollisionHandler.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "run/LevelFixture.h"
#include "ui/hud/RetryPopup.h"
#include "ui/hud/UIHUD.h"
#include "weapons/crates/WeaponCrate.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"
#include "zombies/spawning/ZombieSpawnZone.h"

#include <gmock/gmock.h>

using engine::Vector3;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace
{

/// The world looks around four times a second, and the test runs fast.
auto Near(int metres)
{
    // The tolerance lies on one side only: Near(71) takes 71 to 101, and 70 fails, since a prop
    // may be noticed late but not early.
    return testing::AllOf(testing::Ge(metres), testing::Le(metres + 30));
}

// The path slants, with 0.8 metres aside for each 2 metres forward, and ends at x 259.2 and z 648.
// Tiles laid only straight ahead would therefore leave the player without ground.
TEST_F(LevelTest, KeepsGroundUnderThePlayerWhereverTheyRun)
{
    EnterRun("Country");
    engine::SceneObject& player = *World()->m_playerPhysics;
    size_t mostTiles = 0;
    for (float z = 0; z < 650; z += 2)
    {
        const Vector3 place(z * 0.4f, 30, z);
        // At 30 metres up the ray starts well above the ground. Step must come between the move
        // and the ray, as the tiles follow the player only in a frame.
        player.Transform().SetPosition(place);
        Step();
        bool isOnGround = false;
        Utils::RaycastToGround(place, true, isOnGround);
        ASSERT_TRUE(isOnGround) << "at " << place.x << ", " << place.z;
        // The peak is kept and not the last count, so that tiles piling up for a while are noticed
        // even if they are gone by the end.
        mostTiles = std::max(mostTiles, World()->m_groundTiles.size());
    }
    EXPECT_LE(mostTiles, 15u) << "what lies behind and aside goes";
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(LevelTest, TheLightAtItsEndHangsThereWhereverThatIsLaid)
{
    EnterRun("Level08");
    // The light is not expected in the first frame. The assertion also guards the pointer that the
    // next line fetches and the loop dereferences.
    ASSERT_TRUE(StepUntil([] { return engine::FindComponent<MovesWithEnd>(); }));
    const auto* light = engine::FindComponent<MovesWithEnd>();
    for (float z = 0; z < 780; z += 4)
    {
        // The player runs at x 9 and swerves to 2 for the last 100 metres. The end must stay where
        // it was laid, and the light with it.
        const float x = z < 680 ? 9.0f : 2.0f; // by then the end was laid
        World()->m_playerPhysics->Transform().SetPosition({x, 30, z});
        Step();
        // Up to here the light has to keep x 9 in each frame. After that only its final place is
        // compared, with a tenth of a metre to spare.
        if (z < 590)
            ASSERT_FLOAT_EQ(light->Transform().Position().x, 9.0f) << "at " << z;
    }
    // The tile is found by comparing floats exactly, so the last one has to begin at precisely z
    // 800. Half its width is added to its x below to get its middle.
    const auto end = std::ranges::find(World()->m_groundTiles, 800.0f,
                                       [](const auto& tile) { return tile->Transform().Position().z; });
    ASSERT_NE(end, World()->m_groundTiles.end());
    EXPECT_NEAR((*end)->Transform().Position().x + (*end)->Width() / 2, 9.0f, 0.1f);
    EXPECT_NEAR(light->Transform().Position().x, 9.0f, 0.1f);
}

TEST_F(LevelTest, ABrokenViaductCarriesEverybodyUpToItsEdge)
{
    // Half a metre a step is finer than in the other tests, so that a short gap in the viaduct is
    // not stepped over.
    EnterRun("Level15");
    for (float z = 0; z < 500; z += 0.5f)
    {
        World()->m_playerPhysics->Transform().SetPosition({-2, 30, z});
        Step();
        if (z < 441)
            continue; // on the way there
        // A sphere sent to the right from x -2 finds the prop that bounds the standing side. There
        // must be one within 8 metres at each step from 441 on, or the player could run off
        // unhindered.
        const auto edge =
            engine::Physics::CastSphere({-2, 1, z}, 0.3f, Vector3::Right(), 8.0f, 1u << Constants::LayerProp);
        ASSERT_TRUE(edge) << "at " << z;
        // The strip up to that edge is probed every tenth of a metre. With the edge 3 metres away,
        // the rays go down from x -2 to about x 1.
        for (float aside = 0; aside <= edge->distance; aside += 0.1f)
        {
            bool isOnGround = false;
            Utils::RaycastToGround({aside - 2, 1, z}, true, isOnGround);
            ASSERT_TRUE(isOnGround) << "at " << aside - 2 << ", " << z;
        }
    }
}

TEST_F(LevelTest, WhoeverWadesBehindTheLocksWallRunsOnPastItsEnd)
{
    // Metres: the first is a place across the road, the other two lie along it.
    constexpr float behindWall = -4.6f, wallBegins = 360.0f, wallEnds = 400.0f;
    EnterRun("Level12");
    PlayerMovement& movement = *World()->m_playerMovement;
    movement.GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
    engine::Transform& player = World()->m_playerPhysics->Transform();
    // The player is carried to z 362, two metres past the beginning of the wall, and the ground is
    // laid on the way. The remaining 38 metres have to be run.
    for (float z = 0; z < wallBegins + 4; z += 2)
    {
        player.SetPosition({behindWall, 30, z});
        Step();
    }
    bool isOnGround = false;
    // So far the player hung at 30 metres. They are set down on the ground before the speed is
    // raised, so that the run starts behind the wall and not above it.
    player.SetPosition(Utils::RaycastToGround(player.Position(), true, isOnGround));
    ASSERT_TRUE(isOnGround);
    movement.SetSpeedOverride(20.0f);
    // No position is set during these frames: only the player's own movement can bring them past
    // the wall's end, and being stuck there leaves z below 400.
    Step(150);
    EXPECT_GT(player.Position().z, wallEnds);
}

// Two rules are checked at five places across each metre of road: a surface that counts as wading
// has water over it, and ground that rises out of the water does not count as wading.
TEST_F(LevelTest, WhoeverSplashesInAMarshStandsInWaterAndNotOnADryIsland)
{
    constexpr float dryFrom = 0.4f; // above it, and above the slopes up to the planks
    EnterRun("Level10");
    int dryPlaces = 0;
    for (float z = 0; z < 220; z += 1)
    {
        World()->m_playerPhysics->Transform().SetPosition({0, 30, z});
        Step();
        for (const float x : {-5.0f, -2.0f, 0.0f, 2.0f, 5.0f})
        {
            bool isOnGround = false;
            const Vector3 ground = Utils::RaycastToGround({x, 30, z}, true, isOnGround);
            const bool isWading = isOnGround && Utils::GetTerrainPrimarySurface(ground) == "FSWater";
            // Room for a single hit is enough, because only the flag is read.
            std::array<engine::PhysicsHit, 1> surface;
            bool isOverWater = false;
            Utils::RaycastToWaterNonAlloc(surface, {x, 30, z}, true, isOverWater);
            // This fails only for wading without water. Water over some other surface is allowed.
            ASSERT_TRUE(isOverWater || !isWading) << "no water to draw rings on at " << x << ", " << z;
            if (!isOnGround || ground.y < dryFrom)
                continue;
            ++dryPlaces;
            ASSERT_FALSE(isWading) << "at " << x << ", " << z;
        }
    }
    // Without this the test would also pass in a level that has no dry ground at all, as the
    // second rule would never be tried.
    EXPECT_GT(dryPlaces, 20);
}

TEST_F(LevelTest, WhatTheDeadEatLiesOnTheGround)
{
    EnterRun("Country");
    bool isOnGround = false;
    // The ray starts 3 metres above the player's height and 15 metres ahead, where the ground is
    // already laid when the run begins.
    const Vector3 ahead = World()->m_playerPhysics->Transform().Position() + Vector3(0, 3, 15);
    const Vector3 ground = Utils::RaycastToGround(ahead, true, isOnGround);
    ASSERT_TRUE(isOnGround);
    ZombieSpawnData eater;
    eater.NewZombiePos = ground;
    eater.ZombieProx = ZombieProxy::Easy;
    eater.LyingDownChanceOverride = 0.0f;
    // Above 1, so that a random draw between 0 and 1 cannot exceed it. Together with the 0 for
    // lying down it leaves eating as the pose.
    eater.EatingChanceOverride = 1.1f;
    ASSERT_TRUE(GameContext::Instance()->ZombieManager->SpawnZombie(eater));
    Step(3);

    std::vector<float> hips; // metres above the ground; a body is a quarter thick
    for (const engine::ClipPlayer* player : engine::FindComponents<engine::ClipPlayer>())
        if (player->GetObject()->Name().starts_with("Corpse"))
            hips.push_back(player->GetObject()->FindBelowByName("hipsRot")->Transform().Position().y - ground.y);
    // A single matcher also demands a single corpse: none or two would fail. The hips must lie
    // above the ground and below 0.12 metres, about half a body's thickness.
    EXPECT_THAT(hips, ElementsAre(testing::AllOf(testing::Gt(0.0f), testing::Lt(0.12f))));
}

/// The dead look for it where their zone lies: inside a floor they would find none, and stay away.
bool HasGround(const ZombieSpawnZone& crowd)
{
    // Raised a little, so that a zone lying exactly on the ground does not start its ray within
    // the surface.
    const Vector3 start = crowd.Transform().Position() + Vector3::Up() * 0.1f;
    const float width = crowd.Transform().LocalScale().x;
    // One hit is enough. A zone 10 metres wide is probed 4 metres to the left, in the middle and 4
    // metres to the right, each time downwards and upwards.
    return std::ranges::any_of(std::array{-0.4f, 0.0f, 0.4f}, [&](float aside) {
        bool isBelow = false, isAbove = false;
        Utils::RaycastToGround(start + Vector3::Right() * aside * width, true, isBelow);
        Utils::RaycastToGround(start + Vector3::Right() * aside * width, false, isAbove);
        return isBelow || isAbove;
    });
}

/// Below a ramp's planks they would stand up to their necks in it.
bool HasHeadroom(const ZombieSpawnZone& crowd)
{
    constexpr float height = 1.7f, step = 0.5f; // metres
    const Vector3 start = crowd.Transform().Position() + Vector3::Up() * 0.1f;
    const float width = crowd.Transform().LocalScale().x;
    // All five places must pass, unlike in HasGround, but a place with no ground below passes too,
    // since nobody would stand there.
    return std::ranges::all_of(std::array{-0.4f, -0.2f, 0.0f, 0.2f, 0.4f}, [&](float aside) {
        bool isBelow = false;
        const Vector3 ground = Utils::RaycastToGround(start + Vector3::Right() * aside * width, true, isBelow);
        // A second ray falls from head height over the ground just found. With ground at 0 and
        // planks at 1.2 it stops at 1.2, which is not below 0.5, so there is no headroom. A step
        // of 0.3 is accepted. The flag is read before the second call overwrites it.
        return !isBelow || Utils::RaycastToGround(ground + Vector3::Up() * height, true, isBelow).y < ground.y + step;
    });
}

float HeightAboveGround(const Vector3& place)
{
    // Starting above the place lets the result turn negative: something at height 0 under a hill's
    // surface at 1 gives -1, where a ray from the place itself would miss that surface.
    constexpr float above = 3.0f; // also of what lies in a hill
    bool isOnGround = false;
    return place.y - Utils::RaycastToGround(place + Vector3::Up() * above, true, isOnGround).y;
}

using LongLevelTest = LevelTest;
// Goes through the stages of each chapter in the profile, one metre a frame, and looks at barrels
// and crowds shortly before the player gets to them.
TEST_F(LongLevelTest, AllLevelsCarryThePlayerToTheirEndPastCrowdsOnFirmGround)
{
    for (const ChapterProgress& chapter : Profile().ChapterProgress())
        for (const std::string& level : chapter.ChapterDefinition().m_stageNames)
        {
            SCOPED_TRACE(level);
            EnterRun(level);
            // Completing the run triggers the way out of a lost one, which leads straight back to
            // the stage selection. The world then goes away, and that is what ends the loop below.
            GameContext::Instance()->GameModeManager->OnRunCompleted.Add(World().get(),
                                                                         [] { UI().Trigger("ExitGameLose"); });
            // There is no limit on z: a level that did not end would fail at the first place
            // without ground.
            for (float z = 0; World(); z += 1)
            {
                World()->m_playerPhysics->Transform().SetPosition({1, 30, z});
                Step();
                // Takes z by value and sends its ray from 30 metres up, so it can be asked about
                // several places across the road in the same frame.
                const auto isGround = [z](float x) {
                    bool isOnGround = false;
                    Utils::RaycastToGround({x, 30, z}, true, isOnGround);
                    return isOnGround;
                };
                // where a bridge is broken, one side still stands
                ASSERT_TRUE(!World() || isGround(1) || isGround(-2.5f) || isGround(2.5f)) << "at " << z;
                // Barrels are judged as they come 20 metres ahead, when the ground under them is
                // laid. One at 57.3 is looked at when z is 37, and not in the frames before or
                // after.
                for (const DestructibleProp* barrel : engine::FindComponents<DestructibleProp>())
                    if (const Vector3 place = barrel->Transform().Position(); std::abs(place.z - z - 20) < 0.5f)
                        EXPECT_NEAR(HeightAboveGround(place), 0.0f, 0.25f)
                            << "barrel at " << place.x << ", " << place.z;
                // Expectations and not assertions, so that one pass lists all misplaced crowds and
                // barrels instead of stopping at the first.
                for (const ZombieSpawnZone* crowd : engine::FindComponents<ZombieSpawnZone>())
                    if (const Vector3 place = crowd->Transform().Position(); std::abs(place.z - z - 20) < 0.5f)
                        EXPECT_TRUE(HasGround(*crowd) && HasHeadroom(*crowd))
                            << "crowd at " << place.x << ", " << place.z;
            }
            // The next level may be asked for only once the menu is back.
            WaitForScreen("StageSelect");
        }
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(LevelTest, RepeatsLevelsWithoutAnEnd)
{
    // Prepare has to come before EnterRun, as it changes the definition from which the run is
    // built. A target distance of 0 makes the level start over instead of ending.
    Prepare([](LevelDefinition&, LevelDefinitionHeader& header) { header.m_targetDistance = 0; });
    EnterRun("Country");
    std::vector<int> sandbags; // one on each pass
    // What is noted is how far the player has come when the sandbags appear, not where the
    // sandbags stand.
    World()->OnPropActivated.Add(World().get(), [&](engine::SceneObject& prop) {
        if (prop.Name().starts_with("Sandbags"))
            sandbags.push_back(static_cast<int>(World()->m_playerPhysics->Transform().Position().z));
    });
    for (float z = 0; z < 2700; z += 2)
    {
        const Vector3 place(0, 30, z);
        World()->m_playerPhysics->Transform().SetPosition(place);
        Step();
        bool isOnGround = false;
        Utils::RaycastToGround(place, true, isOnGround);
        ASSERT_TRUE(isOnGround) << "at " << z;
        ASSERT_LT(World()->Props().size(), 12u) << "what lies behind goes back to its pool";
    }
    // The passes are 700 metres apart. A fifth would come at 2871, after the loop has stopped at
    // 2700. The exact list also fails if a pass puts them up twice.
    EXPECT_THAT(sandbags, ElementsAre(Near(71), Near(771), Near(1471), Near(2171)));
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(LevelTest, ShowsOnlyWhatThePlayerCanMeet)
{
    Prepare([](LevelDefinition& level, LevelDefinitionHeader&) {
        // Whatever else could appear near the player is taken out, so that the count below
        // concerns just the three props added here.
        level.m_weaponCrateSpawnDefinition = nullptr;
        const PendingPropData& bale = level.m_pendingTiles[2].m_pendingProps[0];
        for (PendingTile& tile : level.m_pendingTiles)
            tile.m_pendingProps.clear();
        level.m_pendingTiles[0].m_pendingZombieZones.clear();
        level.m_pendingTiles[0].OnAfterLoad();
        // The three stand in one row at z 150, at growing distances aside from the player, who
        // waits at x 0. Those at 0 and 50 are to be shown, the one at 70 not.
        for (const float x : {0.0f, 50.0f, 70.0f})
        {
            PendingPropData prop;
            prop.CopyDataFrom(bale);
            prop.m_spawnPos = {x, 0, 150};
            level.m_pendingTiles[1].m_pendingProps.push_back(prop);
        }
        level.m_pendingTiles[1].OnAfterLoad();
    });
    EnterRun("Country");
    World()->m_playerPhysics->Transform().SetPosition({0, 30, 55});
    Step(30);
    EXPECT_EQ(World()->Props().size(), 2u);
    // An assertion after the expectation: a wrong count lets the test go on, but an empty list
    // must stop it before its first element is read.
    ASSERT_FALSE(World()->Props().empty());
    engine::SceneObject& first = *World()->Props()[0].Instance();
    EXPECT_TRUE(first.Parent()->GetComponent<GroundTile>()) << "it stands on its tile";
    EXPECT_TRUE(World()->RemovePropByGameObject(first));
    // Removing twice is harmless and is reported as false. The object can still be asked
    // afterwards because removal only switches it off.
    EXPECT_FALSE(World()->RemovePropByGameObject(first));
    EXPECT_FALSE(first.ActiveSelf());
}

TEST_F(LevelTest, CanBePutUpAtOnceAndCleared)
{
    EnterRun("Country");
    const size_t near = World()->Props().size();
    // Puts up what is still pending without waiting for the player to come near, so the list must
    // grow beyond what stood there at the start.
    World()->SpawnPendingProps();
    ASSERT_GT(World()->Props().size(), near);
    const engine::Ref<engine::SceneObject> last = World()->Props().back().Instance();
    // Copied while the level still stands, because the same record is used again after everything
    // has been cleared.
    const std::unique_ptr<PendingPropData> record = last->GetComponent<PendingProp>()->m_data->Copy();
    EXPECT_EQ(record->m_spawnPos, last->Transform().Position());

    const engine::Ref<GroundTile> tile = World()->m_groundTiles.front();
    World()->ClearLevel();
    // Clearing treats the two differently: tiles are destroyed, so the reference turns false,
    // while props are switched off and kept for later use.
    EXPECT_FALSE(tile);
    EXPECT_THAT(World()->Props(), IsEmpty());
    EXPECT_FALSE(last->ActiveSelf()) << "back in its pool";

    auto* group = engine::SceneObject::Create("Group")->AddComponent<PendingPropGroup>();
    // The record and the group get the same index. By it the spawned prop finds its parent among
    // the groups handed in.
    group->m_data.m_groupIndex = record->m_parentGroupIndex = 2;
    ASSERT_EQ(World()->SpawnPendingProp(*record, false, std::array{group}), WorldManager::SpawnResult::Spawned);
    GameObjectPoolReference prop = World()->Props().back();
    EXPECT_EQ(prop.Instance()->Parent(), group->GetObject());
    // Disposing goes past the world, whose list still has the entry. The entry has to become
    // invalid through this copy, or RemoveInvalidProps would not drop it.
    prop.Dispose();
    World()->RemoveInvalidProps();
    EXPECT_THAT(World()->Props(), IsEmpty());
}

TEST_F(LevelTest, KeepsAmmunitionReadyToBeDropped)
{
    EnterRun("Country");
    const PlayerAttack& player = *GameContext::Instance()->PlayerAttack;
    for (const auto& [prefab, count] : {std::pair(player.AmmoPickupPrefab(), 10), {player.AmmoCratePrefab(), 3}})
    {
        EXPECT_THAT(World()->m_propSpawner->PrefabList(), Contains(prefab));
        int dropped = 0;
        // Drops go on until the pool is empty and null comes back, which ends the loop. The number
        // that came out is thus the size of the pool: 10 pickups and 3 crates.
        while (const engine::SceneObject* drop = World()->SpawnProp(*prefab, {0, 50, 40}, {}, true))
        {
            // Asked for at a height of 50, the drop is already near the ground when the call
            // returns, as no frame passes in between.
            EXPECT_LT(drop->Transform().Position().y, 1.0f);
            ++dropped;
        }
        EXPECT_EQ(dropped, count);
    }
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(LevelTest, LetsBarrelsBurstOnce)
{
    Prepare([](LevelDefinition& level, LevelDefinitionHeader&) {
        // The barrel is added to the first tile at z 40, near enough to be up when the run begins.
        PendingPropData& prop = level.m_pendingTiles[0].m_pendingProps.emplace_back();
        prop.m_prefab = engine::Assets::Load<engine::SceneObject>("level_props", "ExplodingBarrel");
        prop.m_spawnPos = {3, 0, 40};
        prop.m_scale = Vector3::One();
        level.m_pendingTiles[0].OnAfterLoad();
    });
    EnterRun("Country");
    int bursts = 0;
    World()->OnDestructiblePropDestroyed.Add(World().get(), [&] { ++bursts; });
    ASSERT_FALSE(World()->DestructibleProps().empty());
    engine::SceneObject& barrel = *World()->DestructibleProps()[0].Instance();
    // Two hits of 0.5 add up to a burst: none after the first, one after the second. The third
    // hits a barrel that has already burst and must not be counted again.
    World()->DamageProp(barrel, 0.5f, false, nullptr, nullptr);
    EXPECT_EQ(bursts, 0);
    World()->DamageProp(barrel, 0.5f, false, nullptr, nullptr);
    World()->DamageProp(barrel, 0.5f, true, nullptr, nullptr);
    EXPECT_EQ(bursts, 1);
    EXPECT_FALSE(World()->PropExists(barrel));
}

TEST_F(LevelTest, MakesUpTheGroundOfLevelsWithoutTiles)
{
    // Declared outside the callback because the world gets only its address and uses it for as
    // long as the run lasts.
    LevelGenerator generator;
    Prepare([&](LevelDefinition& level, LevelDefinitionHeader&) {
        // The prefab is reached through the tiles, so it has to be fetched before they are
        // cleared.
        auto* bale = level.m_pendingTiles[2].m_pendingProps[0].m_prefab.get();
        level.m_pendingTiles.clear();
        auto* tile = engine::Assets::Load<engine::SceneObject>("level_environment", "Tiles/CountryTile01");
        PropSpawnBehaviour bales; // one every ten metres
        bales.m_prefabOptions.emplace_back().m_prefab = bale;
        bales.m_blockWidth = 60;
        auto* scattered = tile->AddComponent<PropsTileDefinition>();
        scattered->m_propSpawnBehaviour.push_back(bales);
        tile->GetComponent<TileDefinition>()->m_propsTileDefinition = scattered;
        // This is the only option in the only section, so the generator has no other tile to
        // choose.
        generator.m_levelSections.emplace_back().m_tileOptions.push_back(
            {tile->GetComponent<TileDefinition>(), engine::Curve::Constant(1)});
        World()->m_levelGenerator = &generator;
    });
    EnterRun("Country");
    size_t mostBales = 0;
    for (float z = 0; z < 480; z += 2)
    {
        const Vector3 place(z * 0.3f, 30, z);
        World()->m_playerPhysics->Transform().SetPosition(place);
        Step();
        bool isOnGround = false;
        Utils::RaycastToGround(place, true, isOnGround);
        ASSERT_TRUE(isOnGround) << "at " << place.x << ", " << place.z;
        mostBales = std::max(mostBales, World()->Props().size());
    }
    EXPECT_GE(mostBales, 20u);

    // A jump far past everything laid so far. The world has to drop the old tiles and go on
    // without an error, with one tile left at most.
    World()->m_playerPhysics->Transform().SetPosition({0, 30, 5000});
    Step(30);
    EXPECT_LE(World()->m_groundTiles.size(), 1u) << "beyond all ground the game goes on";
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(LevelTest, LeadsFromTheMenusToTheNextStageAndBack)
{
    Click("Hub/Play");
    Click("Chapter01/Stage1");
    Click("StageDetails/Next");
    Click("Weapons/Card");
    Click("PreRunEquip/Play");
    WaitForLevel();
    EXPECT_EQ(World()->m_levelDefinition->Name(), "Level01");
    // Set before the run is completed, so that the results count one challenge as done.
    Profile().SetValue(ProfileKeys::RunChallengeComplete(0), 1);
    // The run is won by calling this directly, without running the distance. What matters here is
    // the chain of screens that follows.
    GameContext::Instance()->GameModeManager->RunCompleted();
    UI().Trigger("ExitGameWin");
    WaitForScreen("StageChallengeResults");

    Click("Skip");
    Click("Next");
    Click("Next");
    WaitForScreen("LootBags");
    Click("Signs/Second");
    Click("LootBags/Choice/Done");
    WaitForScreen("StageSelect");

    // The second round takes the same path through the menus, so anything the first run left
    // behind would show here.
    Click("Chapter01/Stage2");
    Click("StageDetails/Next");
    Click("Weapons/Card");
    Click("PreRunEquip/Play");
    WaitForLevel();
    EXPECT_EQ(World()->m_levelDefinition->Name(), "Level02");
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(LevelTest, EndsAWonRunWithItsResult)
{
    EnterRun("Country");
    World()->m_playerPhysics->GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
    Profile().SetValue(ProfileKeys::RunChallengeComplete(0), 1);
    // Two metres short of 500, the distance expected below. The player runs the rest, and the end
    // is reached as in play.
    World()->m_playerPhysics->Transform().SetPosition({0, 1, 498});
    WaitForScreen("StageChallengeResults");
    EXPECT_EQ(Profile().GetValue(ProfileKeys::RunResult).ToInt32(), 0);
    EXPECT_GE(Profile().GetValue(ProfileKeys::RunDistanceRun).ToInt32(), 500);
    EXPECT_EQ(StoryStage::Newest(Profile()).stage, 1);
    EXPECT_THAT(m_errors, IsEmpty());
}

/// Its ground is laid in short pieces.
TEST_F(LevelTest, OpensWithTheCrateAndTheCrowdsThatWaitInSight)
{
    EnterRun("Level13");
    std::vector<bool> crates; // whether they are shown
    // Read before any further frame, so the crate must be there from the start. The list has to
    // hold exactly one, and it has to be visible.
    for (const GameObjectPoolReference& prop : World()->Props())
        if (const engine::SceneObject* crate = prop.Instance(); crate && crate->GetComponent<WeaponCrate>())
            crates.push_back(crate->ActiveInHierarchy());
    EXPECT_THAT(crates, ElementsAre(true));
    // Stops at the first frame with at least 16 zombies. The player must then have run less than
    // 10 metres.
    EXPECT_TRUE(StepUntil([] { return GameContext::Instance()->ZombieManager->Zombies().size() > 15; }));
    EXPECT_LT(World()->m_playerPhysics->Transform().Position().z, 10.0f);
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(LevelTest, ATrainKillsWhomAZombieHoldsOnItsTrackOnce)
{
    constexpr float Near = 12.0f; // metres: less than two seconds
    EnterRun("Level13");
    const auto game = GameContext::Instance();
    engine::Transform& player = World()->m_playerPhysics->Transform();
    // Movement is off while the player hangs over the track, so that they stay at z 385 until
    // ground is laid below. Only then are they set down and allowed to run.
    World()->m_playerMovement->SetEnabled(false);
    player.SetPosition({0, 30, 385});
    bool isOnGround = false;
    ASSERT_TRUE(StepUntil([&] {
        Utils::RaycastToGround(player.Position(), true, isOnGround);
        return isOnGround;
    }));
    player.SetPosition({0, 1, 385});
    World()->m_playerMovement->SetEnabled(true);
    ASSERT_TRUE(StepUntil([&] {
        const auto* train = engine::FindComponent<PlayerDeathZone>();
        // The train comes from ahead, so its z falls towards the player's. The hold starts once it
        // is less than 12 metres away, so that it arrives while the zombie still has its grip.
        return train && train->Transform().Position().z < player.Position().z + Near;
    }));
    ZombieSpawnData wanted;
    wanted.NewZombiePos = player.Position() + Vector3::Forward();
    wanted.ZombieProx = ZombieProxy::Easy;
    game->PlayerLastChance->StartLastChance(*game->ZombieManager->SpawnZombie(wanted)->GetComponent<ZombieBehaviour>());
    // Being held and being run over could each report a death. The counter must end at one, with
    // the train's kind of death as the result.
    int deaths = 0;
    game->PlayerDeath->OnPlayerDeath.Add(World().get(), [&](auto...) { ++deaths; });
    const engine::SceneObject& prompt = *game->HUD->LastChanceNode()->GetObject()->FindChild("Prompt");
    ASSERT_TRUE(StepUntil([&] { return prompt.ActiveInHierarchy(); }));
    ASSERT_TRUE(StepUntil([&] { return !game->PlayerDeath->IsAlive(); }));
    // The prompt gets a few frames to go away after the death.
    Step(3);
    EXPECT_FALSE(prompt.ActiveInHierarchy()) << "taps are of no use any more";
    ASSERT_TRUE(StepUntil([] { return engine::FindComponent<RetryPopup>() != nullptr; }));
    EXPECT_EQ(deaths, 1);
    EXPECT_EQ(PlayerDeath::LastDeathResult().deathType, PlayerDeath::PlayerDeathType::FlatWall);
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(LevelTest, LetsWhoeverIsCaughtTryAgain)
{
    EnterRun("Country");
    const auto isAsked = [] { return engine::FindComponent<RetryPopup>() != nullptr; };
    ASSERT_TRUE(StepUntil(isAsked)) << "somebody catches a player who does nothing";
    Step(50);
    engine::FindComponent<RetryPopup>()->Retry();
    // The old world has to be gone first, or waiting for a level could be satisfied by the one
    // just lost.
    ASSERT_TRUE(StepUntil([] { return !World(); }));
    WaitForLevel();
    EXPECT_EQ(World()->m_levelDefinition->Name(), "Country");
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(LevelTest, GivesTheGameBackWhenLeftWhileItLoads)
{
    AskForRun("Level02");
    // Catches the load halfway: the world exists already, but time stands still. Leaving now must
    // set both time and physics going again.
    ASSERT_TRUE(StepUntil([] { return World() && engine::Time::Scale() == 0.0f; }));
    UI().Trigger("ExitGameLose");
    WaitForScreen("StageSelect");
    EXPECT_EQ(engine::Time::Scale(), 1.0f);
    EXPECT_TRUE(engine::Physics::Simulating());
    EXPECT_THAT(m_errors, IsEmpty());

    EXPECT_NO_THROW(EnterRun("Level02")) << "and can be entered again";
}

TEST_F(LevelTest, BringsNobodyToTheMenusWhenLeftAtTheEndOfItsLoad)
{
    // The exact frame in which the companion arrives is not relied on, so the run is left at three
    // neighbouring moments around the end of the load.
    for (const int frames : {3, 4, 5})
    {
        AskForRun("Level02", [] { Profile().SetValue(ProfileKeys::RunCompanion, 0); });
        ASSERT_TRUE(StepUntil([] { return World() && World()->m_levelLightingDefinition; }));
        Step(frames);
        UI().Trigger("FramePlayerHubOnClick"); // as when another player takes over
        WaitForScreen("Hub");
        EXPECT_THAT(engine::FindComponents<CompanionBehaviour>(), IsEmpty());
    }
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(LevelTest, ShowsAPauseThatWasAskedForBehindTheLoadingScreen)
{
    for (const engine::Key key : {engine::Key::Escape, engine::JoystickButton(0, 6)})
    {
        AskForRun("Level02");
        ASSERT_TRUE(StepUntil([] { return World() && World()->m_inited; }));
        Hit({key});
        ASSERT_EQ(engine::Time::Scale(), 0.0f);
        // Time can stand still during a load too, so the scale alone does not prove a pause. That
        // Resume can be clicked does.
        Click("PauseMenu/Resume");
        EXPECT_TRUE(StepUntil([] { return engine::Time::Scale() == 1.0f; }));
        LeaveRun();
    }
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(LevelTest, ReturnsFromALevelThatDoesNotExist)
{
    AskForRun("Nowhere");
    Click("Alert(Clone)/First");
    WaitForScreen("Hub");
    // Here an error is wanted: the failed load must be logged with the level's name, and not only
    // shown to the player.
    EXPECT_THAT(m_errors, Contains(HasSubstr("There is no level \"Nowhere\"")));
    EXPECT_LT(Profile().GetValue(ProfileKeys::RunPrevStageChapterIndex).ToInt32(), 0) << "nobody turned back";
}

} // namespace
