/*
 * Drives ZombieManager through a running level and checks who comes, where they stand and whom its
 * searches find. A test places the player or hands the manager an order, lets the simulation run
 * for a number of steps or seconds, then reads the zombies' positions, states and animated bodies,
 * or the logged errors. Arrivals are counted by handlers on OnZombieSpawned, which have to be
 * added before the steps in which the zombies come. The groups differ in the level they load and
 * in what brings the zombies: spawn sections, direct orders or a zone.
 */
#include "ZombieFixture.h"

#include "content/spawning/ZombieSpawnSection.h"
#include "content/zombies/ZombieAnimationSet.h"
#include "content/zombies/ZombieDefinition.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/SkinnedMeshRenderer.h"
#include "game/props/FootstepSurface.h"
#include "game/world/Layers.h"
#include "game/world/Raycasts.h"
#include "profile/prizes/ItemKinds.h"
#include "support/Fields.h"
#include "support/HeldKeys.h"
#include "zombies/TerrainSurfaceEffect.h"
#include "zombies/WalkedAround.h"
#include "zombies/spawning/ZombieSpawnZone.h"

#include <gmock/gmock.h>

#include <cmath>
#include <set>

using engine::Vector3;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace
{

// Here the level's own spawning is at work. The 12 is the limit that the first test measures its
// largest crowd against.
class Crowd : public ZombieTest
{
protected:
    Crowd() : ZombieTest("Country", 12) {}

    /// From now on nobody comes alone, or before the test asks for them.
    void ComeInClumps(float radius)
    {
        // One entry with default values, so that the section has something to choose from.
        m_section.m_zombieDefinitions.emplace_back();
        // So long a delay that nobody comes by the clock; a test calls ResetNextZombieTimer when
        // it wants the next group.
        m_section.m_spawnDelay = {1000.0f};
        // Groups start at most half a metre to either side, which lets tests demand positions
        // within 1 m of the middle.
        m_section.m_spawnXLeftDistance = m_section.m_spawnXRightDistance = {0.0f, 0.5f};
        m_section.m_spawnClumpRadius = radius;
        // Above 1, so no draw between 0 and 1 can miss it. Other chances of 1.1 in these tests
        // work the same way.
        m_section.m_spawnClumpChance = 1.1f;
        // Only the address is handed over, so a test may still change m_section afterwards, as the
        // one with several clump sizes does.
        ZombieSpawnDefinition::TempOverride = &m_section;
        Step(4); // those asked for before
    }

    // A member and not a local of ComeInClumps, because the override goes on pointing to it while
    // the test runs.
    ZombieSpawnSection m_section;
};

// The player covers 400 m in steps of 0.15 m, time enough for groups to come, be passed and be
// taken away again.
TEST_F(Crowd, ComesAheadOfThePlayerAndStaysBehind)
{
    std::set<std::string> kinds;
    ZombieManager::OnZombieSpawned.Add(&Manager(), [&](ZombieBehaviour& zombie) {
        kinds.insert(zombie.ZombieDefinition()->Name());
        const float ahead =
            zombie.Transform().Position().z - GameContext::Instance()->PlayerMovement->Transform().Position().z;
        EXPECT_NEAR(ahead, 60.0f, 10.0f);
    });
    // The highest count of the whole walk, since the number at the end says nothing about a crowd
    // in between.
    size_t most = 0;
    for (float z = 0.0f; z < 400.0f; z += 0.15f)
    {
        PutPlayer(z, 20.0f); // beside the road, out of reach
        Step();
        most = std::max(most, Manager().Zombies().size());
    }
    EXPECT_GE(most, 5u);
    // A group that begins while there is room comes in full, so the peak may pass 12 by up to
    // five.
    EXPECT_LE(most, 12u + 5u) << "only the last group may be too many";
    EXPECT_GE(kinds.size(), 3u);
    // The walk ends just short of 400, so whoever is left may be at most about 5 m behind the
    // player.
    for (const GameObjectPoolReference& zombie : Manager().Zombies())
        EXPECT_GT(zombie.Instance()->Transform().Position().z, 395.0f);

    // Removal has two stages: after three steps no active zombie is left, and a second later the
    // inactive ones held for reuse are gone as well.
    Manager().RemoveAllZombies();
    Step(3);
    EXPECT_THAT(Manager().Zombies(), IsEmpty());
    EXPECT_THAT(engine::FindComponents<ZombieBehaviour>(), IsEmpty());
    Wait(1.0f);
    EXPECT_THAT(engine::FindComponents<ZombieBehaviour>(engine::Inactive::Include), IsEmpty()) << "nor in the pools";
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(Crowd, ClumpsComeWithTheirBarrelAndOnlyWhereThereIsGround)
{
    m_section.m_spawnBarrelWithClumpChance = 1.1f;
    ComeInClumps(1.5f);
    // A size is cut to a whole number: 1.9 gives one zombie, which is no clump and brings no
    // barrel, while 2.0 gives two and their barrel. The third case would be a clump of three, but
    // 5000 m aside there is no ground, so nothing comes.
    const struct
    {
        float size, playerX;
        size_t zombies, barrels;
    } cases[] = {{1.9f, 0.0f, 1, 0}, {2.0f, 0.0f, 2, 1}, {3.0f, 5000.0f, 0, 0}};
    for (const auto& [size, playerX, zombies, barrels] : cases)
    {
        m_section.m_spawnClumpSize = {size};
        PutPlayer(Manager().PlayerPhysics()->Transform().Position().z + 0.1f, playerX);
        // Earlier rounds leave their zombies and barrels standing, so only the difference counts.
        // Both are unsigned: if one vanished meanwhile, the result would be huge and the check
        // would fail.
        const size_t zombiesBefore = Manager().Zombies().size(), barrelsBefore = World()->DestructibleProps().size();
        Manager().ResetNextZombieTimer();
        Step(4);
        EXPECT_EQ(Manager().Zombies().size() - zombiesBefore, zombies) << size;
        EXPECT_EQ(World()->DestructibleProps().size() - barrelsBefore, barrels) << size;
    }
}

TEST_F(Crowd, BringsNoBarrelWhereSomethingStands)
{
    m_section.m_spawnBarrelWithClumpChance = 1.1f;
    m_section.m_spawnClumpSize = {2.0f};
    ComeInClumps(0.0f);
    // Lets one clump of two come and returns how many barrels came with it.
    const auto countNewBarrels = [&] {
        const size_t before = World()->DestructibleProps().size();
        PutPlayer(Manager().PlayerPhysics()->Transform().Position().z + 0.1f);
        Manager().ResetNextZombieTimer();
        Step(4);
        return World()->DestructibleProps().size() - before;
    };
    // With nothing in the way there is one barrel; its place then serves to put the walls exactly
    // where the next would stand.
    ASSERT_EQ(countNewBarrels(), 1u);
    const engine::Vector3 barrel = World()->DestructibleProps().back().Instance()->Transform().Position();

    engine::SceneObject* wall = engine::SceneObject::Create("Wall");
    wall->SetLayer(Constants::LayerProp);
    // Reaches 10 m to both sides and half a metre before and behind the first barrel, so it still
    // covers the next one, for which the player has moved on by 0.1 m.
    wall->AddComponent<engine::BoxCollider>()->SetBox({0.0f, 1.0f, barrel.z}, {20.0f, 2.0f, 1.0f});
    EXPECT_EQ(countNewBarrels(), 0u);
    engine::Destroy(wall);
    // One step without the wall before the next clump is asked for.
    Step();

    // Both walls begin 0.6 m to the right of the barrel, as 2.6 less half of 4.0 shows. The second
    // starts 0.5 m further on and 0.7 m above the ground, so a look at the barrel's own spot or
    // along the floor would not find it.
    const std::pair<engine::Vector3, engine::Vector3> walls[] = {
        {{2.6f, 1.0f, 0.0f}, {4.0f, 2.0f, 40.0f}}, // from its middle, and their size
        {{2.6f, 1.3f, 20.5f}, {4.0f, 1.2f, 40.0f}} // begins further on, above the ground
    };
    for (const auto& [middle, size] : walls)
    {
        engine::SceneObject* front = engine::SceneObject::Create("Front");
        front->SetLayer(Constants::LayerProp);
        front->AddComponent<engine::BoxCollider>()->SetBox(barrel + middle, size);
        ASSERT_EQ(countNewBarrels(), 1u);
        // The barrel moves 0.6 m to the left, which makes 1.2 m between its middle and the wall.
        EXPECT_NEAR(World()->DestructibleProps().back().Instance()->Transform().Position().x, barrel.x - 0.6f, 0.01f)
            << "who runs along a wall gets past";
        engine::Destroy(front);
        Step();
    }
}

// Steering to the left may shift where zombies come, but the last sideways speed must not count
// once the player's own movement is switched off.
TEST_F(Crowd, ComesNoFurtherAsideForSteeringThatIsOver)
{
    PlayerMovement& player = *GameContext::Instance()->PlayerMovement;
    player.SetEnabled(true);
    HeldKeys keys;
    keys.Hold(engine::Key::A, true);
    ASSERT_TRUE(StepUntil([&] { return player.GetPlayerVelocity().x < -1.0f; }));
    // Switched off while the key is still down, so the movement has no step in which it could see
    // the key released and slow down.
    player.SetEnabled(false); // as by a vehicle or a mounted gun
    keys.Hold(engine::Key::A, false);
    PutPlayer(0.1f);

    // Everyone comes on the left, the side the player was steering to, where a leftover shift
    // would add to the distance instead of cancelling it.
    m_section.m_spawnXLeftChance = {1.0f};
    m_section.m_spawnClumpSize = {1.0f};
    ComeInClumps(0.0f);
    int zombies = 0;
    ZombieManager::OnZombieSpawned.Add(&Manager(), [&](const ZombieBehaviour& zombie) {
        ++zombies;
        EXPECT_LT(std::abs(zombie.Transform().Position().x), 1.0f);
    });
    for (int i = 0; i < 5; ++i)
    {
        Manager().ResetNextZombieTimer();
        Step(4);
    }
    // Without this the test would also pass if nobody came and the position check never ran.
    EXPECT_GE(zombies, 3);
}

// The clump could spread 5 m, but the walls leave only a lane 2 m wide: their middles are at 6 m
// and they are 10 m thick, so their faces stand 1 m from the middle.
TEST_F(Crowd, ClumpsKeepOffTheWallsBesideThem)
{
    m_section.m_spawnClumpSize = {12.0f};
    ComeInClumps(5.0f);
    for (const float side : {-6.0f, 6.0f})
    {
        engine::SceneObject* wall = engine::SceneObject::Create("Wall");
        wall->SetLayer(Constants::LayerProp);
        wall->Transform().SetPosition({side, 0.0f, 60.0f});
        wall->Transform().SetLocalScale({10.0f, 4.0f, 200.0f});
        wall->AddComponent<engine::BoxCollider>();
    }
    int zombies = 0;
    ZombieManager::OnZombieSpawned.Add(&Manager(), [&](const ZombieBehaviour& zombie) {
        ++zombies;
        EXPECT_LT(std::abs(zombie.Transform().Position().x), 1.0f);
        // The walls end 2 m above the ground, so whoever had been put on top of one would be
        // noticed here.
        EXPECT_LT(zombie.Transform().Position().y, 1.0f);
    });
    PutPlayer(0.1f, 0.0f);
    Manager().ResetNextZombieTimer();
    Step(8);
    // All twelve must come; leaving out those without a good place is no way to keep off the
    // walls.
    EXPECT_EQ(zombies, 12);
}

// The house fills the middle 10 m of a zone 24 m wide, so the only free ground is a strip of 7 m
// on both sides.
TEST_F(Crowd, WaitsBesideTheHousesInItsZone)
{
    // Called for its long delay: nobody from the road should mix with those from the zone and be
    // counted.
    ComeInClumps(0.0f);
    const auto makeBox = [](const char* name, float width) {
        engine::SceneObject* box = engine::SceneObject::Create(name);
        box->Transform().SetPosition({0.0f, 0.0f, 60.0f});
        box->Transform().SetLocalScale({width, 8.0f, 30.0f});
        return box->AddComponent<engine::BoxCollider>();
    };
    makeBox("House", 10.0f)->GetObject()->SetLayer(Constants::LayerProp);
    engine::BoxCollider* around = makeBox("Zone", 24.0f);
    // Only its measures are wanted; as an enabled collider it would be a solid block around the
    // house.
    around->SetEnabled(false);
    auto* zone = around->GetObject()->AddComponent<ZombieSpawnZone>();
    zone->m_spawnZone = around;
    // One per square metre would be 720 on 24 by 30 m, so the maximum of 10 decides.
    zone->m_zombiesPerMetreSq = 1.0f;
    zone->m_maxZombies = 10;
    zone->m_zombieOptions.emplace_back().m_zombieProxy = ZombieProxy::Easy;

    int zombies = 0;
    ZombieManager::OnZombieSpawned.Add(&Manager(), [&](const ZombieBehaviour& zombie) {
        ++zombies;
        EXPECT_GT(std::abs(zombie.Transform().Position().x), 5.0f);
    });
    zone->SpawnZombies();
    Step(8);
    // Up to two of the ten may be missing, as a place found by chance can turn out to be taken by
    // the house.
    EXPECT_GE(zombies, 8);
}

// These zombies are ordered by the tests themselves, one by one, and then searched for or given
// commands.
class Orders : public ZombieTest
{};

// Seven orders make a full batch of five and a rest of two. The rest, pushed last, comes first,
// but within a batch the order of pushing is kept.
TEST_F(Orders, ComeInBatchesTheLastFirst)
{
    std::vector<int> came;
    ZombieManager::OnZombieSpawned.Add(&Manager(), [&](ZombieBehaviour& zombie) {
        // Rounded, so that a slight shift on arrival does not spoil the comparison with whole
        // metres.
        came.push_back(static_cast<int>(std::lround(zombie.Transform().Position().z)));
    });
    for (int i = 0; i < 7; ++i)
    {
        ZombieSpawnData zombie;
        zombie.NewZombiePos = {0.0f, 0.0f, 20.0f + static_cast<float>(i)};
        zombie.ZombieProx = ZombieProxy::Easy;
        Manager().PushZombieForSpawn(zombie);
    }
    Step(2);
    EXPECT_THAT(came, ElementsAre(25, 26));
    Step(2);
    EXPECT_THAT(came, ElementsAre(25, 26, 20, 21, 22, 23, 24));
}

TEST_F(Orders, TakeAnEasierOneWhereAllOthersAreOut)
{
    int zombies = 0;
    // The limit of 200 ends the loop if the choice never runs out, and the check below it then
    // fails.
    while (Manager().ChooseZombieDefinitionFromProxy(ZombieProxy::Easy) && zombies < 200)
    {
        Spawn(20.0f + static_cast<float>(zombies));
        ++zombies;
    }
    EXPECT_GE(zombies, 20);
    EXPECT_LT(zombies, 200);
    // With nobody left to choose, an order gives a null pointer and logs no error.
    EXPECT_EQ(Manager().SpawnZombie({.ZombieProx = ZombieProxy::Easy}), nullptr);
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(Orders, BringNoTwinsSideBySide)
{
    // A look that comes twice is kept once, so five entries mean five different prefabs among
    // neighbours 1 m apart.
    std::set<std::string> looks;
    for (int i = 0; i < 5; ++i)
        looks.insert(Spawn(20.0f, {}, static_cast<float>(i)).ZombieDefinition()->ZombiePrefabName());
    EXPECT_THAT(looks, SizeIs(5)) << "as many as there are walkers";
}

/// Where in its gait it is, as a share.
float StepOf(const ZombieBehaviour& zombie)
{
    // The first clip found playing counts. If none plays in either of two zombies, both give -1
    // and seem to be in step, which the caller's check rejects.
    const engine::ClipPlayer& clips = *zombie.AnimationComponent();
    for (const std::string& name : clips.ClipNames())
        if (clips.IsPlaying(name))
            return clips.ClipTime(name) / clips.ClipLength(name);
    return -1.0f;
}

TEST_F(Orders, DressDoublesDifferentlyAndLetThemWalkOutOfStep)
{
    ZombieSpawnData wanted;
    // The first zombie only lends its definition, so that the four that follow are doubles of one
    // kind.
    wanted.ZombieDef = Spawn(20.0f).ZombieDefinition();
    std::set<const engine::Mesh*> looks;
    const ZombieBehaviour* last = nullptr;
    for (int i = 0; i < 4; ++i)
    {
        const ZombieBehaviour& zombie = Spawn(20.0f, wanted, static_cast<float>(i));
        ASSERT_EQ(zombie.ZombieDefinition(), wanted.ZombieDef.get());
        for (const auto& form : zombie.SkinnedMeshRenderers())
        {
            looks.insert(form->SharedMesh());
            // A different mesh still has to fit the same skeleton: other bone names, or another
            // order, would bend the body wrongly.
            EXPECT_EQ(form->SharedMesh()->Data()->boneNames,
                      zombie.GetBodyMeshRenderer()->SharedMesh()->Data()->boneNames);
        }
        if (last)
            EXPECT_GT(std::abs(std::remainder(StepOf(zombie) - StepOf(*last), 1.0f)), 0.19f);
        last = &zombie;
    }
    // Four zombies with all their renderers; a mesh shared by any two would make the set smaller.
    EXPECT_THAT(looks, SizeIs(4 * last->SkinnedMeshRenderers().size())) << "also from afar";
}

TEST_F(Orders, AreObeyedByAll)
{
    ZombieBehaviour& zombie = Spawn(9.0f);
    Step();
    ASSERT_EQ(zombie.State(), ZombieState::ALERT);
    Manager().PauseZombies(true);
    // A moment to come to a halt, so that the distance is measured on someone already standing.
    Wait(0.2f);
    const float distance = DistanceToPlayer(zombie);
    Wait(1.0f);
    EXPECT_NEAR(DistanceToPlayer(zombie), distance, 0.05f);
    Manager().PauseZombies(false);
    Wait(1.0f);
    EXPECT_LT(DistanceToPlayer(zombie), distance - 0.5f);
    Manager().SetCanZombiesDetectPlayer(false);
    Step();
    EXPECT_EQ(zombie.State(), ZombieState::IDLE);
    Wait(1.0f);
    EXPECT_EQ(zombie.State(), ZombieState::IDLE) << "the player cannot be seen";
}

TEST_F(Orders, FindTargetsByPlace)
{
    // Joins the names in the order found, so one comparison checks both who was found and who came
    // first.
    const auto names = [](const ZombieManager::Targets& targets) {
        std::string found;
        for (const auto& target : targets)
            found += target->Name();
        return found;
    };
    // Nobody may walk, or the distances below would no longer hold.
    Manager().PauseZombies(true);
    for (const auto& [name, x, z] :
         {std::tuple("a", 1.2f, 8.0f), {"b", 0.2f, 14.0f}, {"c", -6.0f, 12.0f}, {"d", 0.0f, 40.0f}})
        Spawn(z, {}, x).GetObject()->SetName(name);
    const ZombieManager& zombies = Manager();
    // b is at 14 m and a at 8 m, but b is only 0.2 m aside and lies in the inner box of width 1,
    // while a, 1.2 m aside, does not. With -1 there is no inner box and the nearer comes first.
    EXPECT_EQ(names(zombies.GetZombiesInBox({}, {}, 3.0f, 30.0f, 0.0f, 3.0f, 1.0f, true)), "ba")
        << "the inner box first";
    EXPECT_EQ(names(zombies.GetZombiesInBox({}, {}, 3.0f, 30.0f, 0.0f, 3.0f, -1.0f, true)), "ab");
    // This box starts at 8.5 m, so a at 8 m is too close and d at 40 m is within its length.
    EXPECT_EQ(names(zombies.GetZombiesInBox({}, {}, 3.0f, 50.0f, 8.5f, 3.0f, -1.0f, true)), "bd");
    // c is about 27 degrees aside, inside the 30 on either side of a cone of 60 but outside the 15
    // of the next one. It is 13.4 m away, which puts it before b at 14 m.
    EXPECT_EQ(names(zombies.GetZombiesInCone({}, Vector3::Forward(), 60.0f, 30.0f, true)), "acb");
    EXPECT_EQ(names(zombies.GetZombiesInCone({}, Vector3::Forward(), 30.0f, 50.0f, true)), "abd");
    // Unsorted: a comes first although b is nearer to the middle of the sphere. c is 6 m from it,
    // just out of reach.
    EXPECT_EQ(names(zombies.GetZombiesInSphere({0.0f, 0.0f, 12.0f}, 5.0f, false)), "ab");
    ZombieManager::Targets found;
    // Pairs of width and distance. At 12 m the shape is 14 m wide, so c at 6 m aside is within its
    // 7 m, and d stands right on the far edge.
    zombies.GetZombiesInMultipleTrapezoidsNonAlloc(found, {}, {}, {{{{2.0f, 0.0f}, {14.0f, 10.0f}, {14.0f, 40.0f}}}});
    EXPECT_EQ(names(found), "acbd");

    // This is d, the fourth to be spawned, at 40 m. The search that follows is given 20 and lists
    // it nevertheless, because it has been hit. It also replaces what the list held before.
    Manager().Zombies()[3].Instance()->GetComponent<ZombieBehaviour>()->ApplyDamage(1.0f, {});
    zombies.GetZombiesInWedgeNonAlloc(found, {}, Vector3::Forward(), 20.0f, 20.0f, 3.0f);
    EXPECT_EQ(names(found), "abd") << "who was hit stays a target";
}

TEST_F(Orders, GoOnAfterOneThatHasNoPool)
{
    // Known to no pool. The orders keep only its address, so it has to live until the steps are
    // over.
    ZombieDefinition stranger;
    stranger.SetName("Stranger");
    // Names no class, so nothing can take its place; the second order names one and gets a
    // substitute.
    Manager().PushZombieForSpawn({.NewZombiePos = {0.0f, 0.0f, 20.0f}, .ZombieDef = &stranger});
    Manager().PushZombieForSpawn(
        {.NewZombiePos = {0.0f, 0.0f, 22.0f}, .ZombieProx = ZombieProxy::Easy, .ZombieDef = &stranger});
    Step(2);
    EXPECT_THAT(Manager().Zombies(), SizeIs(1)) << "another of its class comes in its place";
    const std::string noPool = "Pool for Prefab Stranger not found. Level CountryHeader";
    EXPECT_THAT(
        m_errors,
        ElementsAre(noPool, testing::StartsWith("Couldn't spawn specific requested zombie: Stranger."), noPool));
}

// The first shape is 2 m wide and its last point goes back from 10 m to 5 m, so it covers that
// stretch twice; the second is 8 m wide and covers everything again. Hits of the first shape come
// first, which is why the one at 6 m, 3 m aside, follows the one at 10 m.
TEST_F(Orders, FindEachTargetOnceInShapesThatOverlap)
{
    engine::SceneObject *wide = Spawn(6.0f, {}, 3.0f).GetObject(), *far = Spawn(10.0f).GetObject(),
                        *near = Spawn(5.0f).GetObject();
    ZombieManager::Targets found;
    Manager().GetZombiesInMultipleTrapezoidsNonAlloc(
        found, {}, {}, {{{{2.0f, 0.0f}, {2.0f, 10.0f}, {2.0f, 5.0f}}}, {{{8.0f, 0.0f}, {8.0f, 15.0f}}}});
    EXPECT_THAT(found, ElementsAre(near, far, wide));
}

TEST_F(Orders, TakeBarrelsAsNearerThanTheyAreWhenAiming)
{
    // Two at the same spot show that equal distances keep the order of spawning.
    engine::SceneObject *first = Spawn(10.0f).GetObject(), *equal = Spawn(10.0f).GetObject();
    WorldManager& world = *GameContext::Instance()->WorldManager;
    world.SpawnDestructibleProp(*Manager().ExplodingBarrelPrefab(), {0.0f, 0.0f, 15.0f});
    engine::SceneObject* barrel = world.DestructibleProps().back().Instance();
    ZombieManager::Targets found;
    Manager().GetZombiesInBoxNonAlloc(found, {}, {}, 2.0f, 16.0f, 0.0f, 4.0f, 1.0f);
    // The barrel at 15 m comes before zombies at 10 m, so it must be counted as more than 5 m
    // nearer.
    EXPECT_THAT(found, ElementsAre(barrel, first, equal));
    found.clear();
    Manager().GetZombiesInMultipleTrapezoidsNonAlloc(found, {}, {}, {{{{2.0f, 0.0f}, {2.0f, 16.0f}}}});
    EXPECT_THAT(found, ElementsAre(barrel, first, equal));
    Manager().GetZombiesInWedgeNonAlloc(found, {}, Vector3::Forward(), 10.0f, 16.0f, 3.0f);
    EXPECT_THAT(found, ElementsAre(first, equal, barrel)) << "but not in a wedge";
    // The bonus counts for the order only: a box of 14 m does not take in a barrel at 15 m.
    EXPECT_THAT(Manager().GetZombiesInBox({}, {}, 2.0f, 14.0f, 0.0f, 4.0f, 1.0f, false), ElementsAre(first, equal))
        << "and no box reaches farther for them";
}

class InLine : public ZombieTest
{};

// Zombies in one line are drawn side by side while their objects stay in the middle, so what is
// seen and where they are must be measured separately.
TEST_F(InLine, TheDeadAreSeenBesideEachOtherAndStayWhereTheyAre)
{
    const ZombieSpawnData standing = {.NewZombieSpeed = 0.0f};
    ZombieBehaviour &alone = Spawn(20.0f, standing), &first = Spawn(15.0f, standing), &second = Spawn(15.7f, standing);
    Manager().SetCanZombiesDetectPlayer(false);
    // The chest follows the animated body, so it shows the shift that the object's own position
    // does not have.
    const auto seenAt = [](const ZombieBehaviour& zombie) { return zombie.Chest()->Transform().Position().x; };
    Wait(2.0f);
    EXPECT_GT(std::abs(seenAt(first) - seenAt(second)), 0.5f);
    EXPECT_NEAR(seenAt(alone), 0.0f, 0.2f);
    for (const ZombieBehaviour* zombie : {&alone, &first, &second})
        EXPECT_NEAR(zombie->Transform().Position().x, 0.0f, 0.01f);

    // The shift drops to 0 at once when the last chance starts, yet the body must not jump, so its
    // place is compared before and after.
    const float grabbedAt = seenAt(first);
    first.StartLastChance();
    EXPECT_NEAR(seenAt(first), grabbedAt, 0.001f);
    EXPECT_EQ(first.Aside(), 0.0f) << "its animation and the player's have to fit";
    Manager().DestroyZombie(*first.GetObject());
    Wait(1.0f);
    EXPECT_NEAR(second.Aside(), 0.0f, 0.02f) << "there is room now";
}

TEST_F(InLine, TheDeadAreSeenBesideACrateAndNotInIt)
{
    engine::SceneObject* crate = engine::SceneObject::Create("Crate");
    crate->AddComponent<WalkedAround>();
    // The crate's middle is at 0.2, so a zombie at 0 is on its left and moves to -0.4, which makes
    // 0.6 m between them. The other one, 3 m behind, is not affected.
    crate->Transform().SetPosition({0.2f, 0.0f, 15.0f});
    const ZombieSpawnData standing = {.NewZombieSpeed = 0.0f};
    const ZombieBehaviour &inside = Spawn(15.1f, standing), &behind = Spawn(18.0f, standing);
    Manager().SetCanZombiesDetectPlayer(false);
    Wait(2.0f);
    EXPECT_NEAR(inside.Aside(), -0.4f, 0.02f) << "on the side where it is";
    EXPECT_NEAR(inside.Transform().Position().x, 0.0f, 0.01f);
    EXPECT_NEAR(behind.Aside(), 0.0f, 0.02f);

    crate->SetActive(false);
    Wait(1.0f);
    EXPECT_NEAR(inside.Aside(), 0.0f, 0.02f);
}

TEST_F(InLine, WhoeverDiesAtACrateFallsBesideIt)
{
    // Metres before the crate as the player sees it; negative ones stand behind it.
    for (const float before : {-1.2f, -0.8f, -0.4f, 0.4f, 0.8f, 1.2f})
    {
        const Vector3 place = {0.1f, 0.0f, 15.0f};
        engine::SceneObject* crate = engine::SceneObject::Create("Crate");
        crate->AddComponent<WalkedAround>();
        crate->Transform().SetPosition(place);
        ZombieBehaviour& zombie = Spawn(place.z - before, {.NewZombieSpeed = 0.0f});
        Wait(0.3f);
        Damage().KillZombie(*zombie.GetObject());
        Wait(1.5f);
        ASSERT_TRUE(zombie.IsDead());
        // How far the body extends from the crate's middle, once along the road and once across.
        // It is beside the crate if it keeps 0.3 m clear in one of the two: 0.4 to 1.9 along the
        // road will do, whatever it is across.
        const auto [nearest, farthest] = zombie.Reach(place, Vector3::Forward());
        const auto [left, right] = zombie.Reach(place, Vector3::Right());
        EXPECT_TRUE(nearest > 0.3f || farthest < -0.3f || left > 0.3f || right < -0.3f)
            << before << " m before it: " << nearest << " to " << farthest << ", " << left << " to " << right;
        // The next round puts its own crate in the same place.
        crate->SetActive(false);
    }
}

TEST_F(InLine, TheDeadRiseWhereTheyLie)
{
    // The chance above 1 makes it lie down for certain, and at 15 m it is already within the 20 m
    // at which it gets up.
    ZombieBehaviour& lying = Spawn(15.0f, {.LyingDownChanceOverride = 1.1f, .StandupDistance = 20.0f});
    ASSERT_TRUE(StepUntil([&] { return lying.State() == ZombieState::GETTING_UP; }));
    Wait(0.5f);
    EXPECT_EQ(lying.State(), ZombieState::GETTING_UP);
    EXPECT_NEAR(lying.Aside(), 0.0f, 0.02f);
}

class BesideTheJetty : public ZombieTest
{
protected:
    BesideTheJetty() : ZombieTest("Level11") {}

    // The height of the animated model, which may stand lower than the zombie's object.
    static float FeetOf(const ZombieBehaviour& zombie) { return zombie.AnimationComponent()->Transform().Position().y; }
};

TEST_F(BesideTheJetty, TheDeadWadeWhereThereAreNoPlanks)
{
    constexpr float Bed = -0.8f;
    const ZombieSpawnData standing = {.NewZombieSpeed = 0.0f};
    PutPlayer(18.0f);
    Manager().SetCanZombiesDetectPlayer(false);
    ZombieBehaviour& onPlanks = Spawn(30.0f, standing);
    ZombieBehaviour& beside = Spawn(34.0f, standing, 1.8f);
    // In the middle of the path, but between two pieces of planking.
    ZombieBehaviour& inGap = Spawn(49.6f, standing);
    Wait(1.5f);
    EXPECT_NEAR(FeetOf(onPlanks), 0.0f, 0.1f);
    EXPECT_NEAR(FeetOf(beside), Bed, 0.1f);
    EXPECT_NEAR(FeetOf(inGap), Bed, 0.1f);
    // Only the body is lowered by 0.8 m; the object stays at the height of the planks.
    EXPECT_GT(inGap.Transform().Position().y, -0.1f) << "or it could not reach who leaps";

    DamageInfo kill = Hit(1000.0f);
    Damage().WeaponDamageZombie(*inGap.GetObject(), kill);
    Wait(1.5f);
    EXPECT_TRUE(inGap.IsDead());
    EXPECT_NEAR(FeetOf(inGap), Bed, 0.1f) << "nor do the dead lie on air";
}

/// Below it lie the unseen slopes of the planks that follow.
TEST_F(BesideTheJetty, TheDeadStandOnTheShoreOfAnIsland)
{
    PutPlayer(2.0f);
    Manager().SetCanZombiesDetectPlayer(false);
    // Beside the middle of the path, but still on the shore, so the feet belong at 0.
    const ZombieBehaviour& zombie = Spawn(17.0f, {.NewZombieSpeed = 0.0f}, -2.5f);
    Wait(1.0f);
    EXPECT_NEAR(FeetOf(zombie), 0.0f, 0.1f);
}

class BeforeTheJetty : public ZombieTest
{
protected:
    static constexpr float Planks = 100.0f; // they end there

    BeforeTheJetty() : ZombieTest("Level10") {}
};

TEST_F(BeforeTheJetty, RunnersComeUpOntoThePlanksOnTheirFeet)
{
    PutPlayer(Planks - 15.0f);
    for (const float aside : {0.0f, -2.2f, 3.0f}) // some wade beside them first
    {
        const ZombieBehaviour& runner =
            Spawn(Planks + 12.0f, {.ZombieProx = ZombieProxy::EasyRunning, .AlertOverride = 1.1f}, aside);
        // Starts below the planks, so the peak has to be reached by running. It must end at about
        // 0: less means the runner never got up, more means it was thrown into the air.
        float highest = -1.0f;
        ASSERT_TRUE(StepUntil([&] {
            highest = std::max(highest, runner.Transform().Position().y);
            return runner.Transform().Position().z < Planks - 10.0f;
        }));
        EXPECT_NEAR(highest, 0.0f, 0.1f) << "from " << aside;
        Manager().DestroyZombie(*runner.GetObject());
    }
}

TEST_F(BeforeTheJetty, NobodyFliesOnPastTheEndOfASlope)
{
    PutPlayer(Planks - 25.0f);
    const ZombieBehaviour& runner =
        Spawn(Planks - 5.0f, {.ZombieProx = ZombieProxy::EasyRunning, .AlertOverride = 1.1f});
    Wait(0.5f);
    // Stands for the push of a slope. In free flight 4 m/s would carry it about 0.8 m up, so
    // staying below 0.3 m means that it is held down.
    runner.GetComponent<engine::Rigidbody>()->SetVelocity(4.0f * Vector3::Up());
    for (int i = 0; i < 25; ++i)
    {
        Step();
        // Checked at every step, because a short hop would be over by the end.
        ASSERT_LT(runner.Transform().Position().y, 0.3f);
    }
}

TEST_F(BeforeTheJetty, TheSlopeBesideItHasNoHolesBetweenTwoPieces)
{
    PutPlayer(Planks - 50.0f);
    Wait(1.0f);
    // Every half metre on both sides, 152 places in all, so that a gap between two pieces is not
    // stepped over; a ray falling through one would report a lower height.
    for (float z = Planks - 38.0f; z < Planks; z += 0.5f)
        for (const float x : {-1.8f, 1.8f})
        {
            bool isOnGround = false;
            EXPECT_NEAR(Utils::RaycastToGround({x, 1.0f, z}, true, isOnGround).y, -0.3f, 0.1f) << x << ", " << z;
        }
}

TEST_F(BeforeTheJetty, WhoeverStandsAtItsEndDoesNotSinkIntoIt)
{
    PutPlayer(Planks - 15.0f);
    Manager().SetCanZombiesDetectPlayer(false);
    // A little past the end, where the ground below is already lower, but the body should still be
    // drawn at the height of the planks.
    const ZombieBehaviour& zombie = Spawn(Planks + 0.1f, {.NewZombieSpeed = 0.0f});
    Wait(1.0f);
    EXPECT_NEAR(zombie.AnimationComponent()->Transform().Position().y, 0.0f, 0.1f);
}

TEST_F(Orders, WhoeverWandersStandsWhileThePlayerCannotBeSeen)
{
    ZombieBehaviour& zombie = Spawn(60.0f, {.NewZombieSpeed = 0.5f});
    Wait(0.5f);
    ASSERT_EQ(zombie.State(), ZombieState::IDLE);
    // Back to true at the end, to show that the ban does not leave them standing for good.
    for (const bool canSee : {true, false, true})
    {
        Manager().SetCanZombiesDetectPlayer(canSee);
        const float before = DistanceToPlayer(zombie);
        Wait(1.0f);
        EXPECT_EQ(StandsIdle(zombie), !canSee);
        EXPECT_EQ(DistanceToPlayer(zombie) < before - 0.1f, canSee);
    }
}

class SurfaceEffect : public ZombieTest
{};

TEST_F(SurfaceEffect, LiesOnItsGroundAndNowhereElse)
{
    engine::SceneObject* pond = engine::SceneObject::Create("Pond");
    pond->SetLayer(Constants::LayerGround);
    // A box of 1 m around a height of 50, so its surface is at 50.5 and it ends half a metre to
    // the side.
    pond->Transform().SetPosition({0.0f, 50.0f, 0.0f});
    pond->AddComponent<engine::BoxCollider>();
    // The effect is given the surface's own name below, so the two are sure to match.
    const std::string surface = pond->AddComponent<FootstepSurface>()->SurfaceID();
    engine::SceneObject* wader = engine::SceneObject::Create("Wader");
    engine::SceneObject* ripples = engine::SceneObject::Create("Ripples", wader);
    auto& effect = *wader->AddComponent<TerrainSurfaceEffect>();
    SetField(effect, "m_surfaceTexture", surface);
    SetField(effect, "m_spawnOnLayer", uint32_t{1} << Constants::LayerGround);
    SetField(effect, "m_particleSystem", engine::Ref(ripples->AddComponent<engine::ParticleSystem>()));
    // At the right height but 5 m aside, where the pond is not underneath.
    wader->Transform().SetPosition({5.0f, 51.0f, 0.0f});
    Step(2);
    EXPECT_FALSE(ripples->ActiveSelf());
    wader->Transform().SetPosition({0.0f, 51.0f, 0.0f});
    Step();
    EXPECT_TRUE(ripples->ActiveSelf());
    // On the surface and not at the wader's own height of 51, although the ripples are its child.
    EXPECT_NEAR(ripples->Transform().Position().y, 50.5f, 0.01f);
}

} // namespace
