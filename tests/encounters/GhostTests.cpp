/*
 * Calls single ghost zombies in front of a standing player and follows their height, state and
 * visible mesh from the swoop to the ground or to their death. The fixture enters a level whose
 * own squads are emptied, and Call spawns the ghost and returns it for the test to step and hit.
 * Several tests watch for sudden jumps: a ghost that is interrupted in the air must come down
 * gradually, not appear on the ground.
 */
#include "companions/CompanionQueries.h"
#include "companions/behaviour/CompanionBehaviour.h"
#include "content/zombies/GhostZombieDefinition.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/assets/Assets.h"
#include "engine/physics/Rigidbody.h"
#include "engine/picture/SkinnedMeshRenderer.h"
#include "player/dying/PlayerDeath.h"
#include "player/dying/PlayerLastChance.h"
#include "player/running/PlayerCollisionHandler.h"
#include "support/HeldKeys.h"
#include "support/StartedRun.h"
#include "zombies/GhostZombieBehaviour.h"
#include "zombies/ZombieDamage.h"
#include "zombies/ZombieManager.h"
#include "zombies/spawning/ZombieSpawnData.h"

#include <gmock/gmock.h>

using testing::IsEmpty;

namespace
{

/// The player stands alone, and meets laundry.
class GhostTest : public StartedRunTest
{
protected:
    explicit GhostTest(std::string_view dog = {})
    {
        StartMenus();
        // The companion and the squads are changed in the preparation, because both have to be
        // settled before the run is set up.
        EnterRun("ClerksField", [dog] {
            if (!dog.empty())
                Profile().SetValue(ProfileKeys::RunCompanion,
                                   Utils::GetCompanionDefinitionByName(dog)->m_companionIndex);
            engine::Assets::Load<LevelDefinitionHeader>("definitions", "LevelDefinitions/Headers/ClerksFieldHeader")
                ->m_levelSquadData = {};
        });
        World()->m_playerPhysics->GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
        StandStill();
    }
    void TearDown() override { EXPECT_THAT(m_errors, IsEmpty()); }

    static GhostZombieBehaviour& Call(float height)
    {
        ZombieSpawnData wanted;
        wanted.NewZombiePos = World()->m_playerPhysics->Transform().Position() + engine::Vector3(0.0f, height, 16.0f);
        wanted.ZombieDef =
            AssetBundleManager::Instance()->LoadAsset<ZombieDefinition>("level_zombies", "ZombieDefinitions/Sheet01");
        // No chance of lying down or eating, so it begins with the swoop that the tests expect.
        wanted.LyingDownChanceOverride = wanted.EatingChanceOverride = 0.0f;
        return *GameContext::Instance()->ZombieManager->SpawnZombie(wanted)->GetComponent<GhostZombieBehaviour>();
    }
};

TEST_F(GhostTest, SwoopsInFloatsAndVanishesOnceItHasDied)
{
    GhostZombieBehaviour& ghost = Call(0.0f);
    EXPECT_EQ(ghost.State(), ZombieState::SWOOP);
    const auto& definition = static_cast<const GhostZombieDefinition&>(*ghost.ZombieDefinition());
    const engine::Transform& model = ghost.AnimationComponent()->Transform();
    // The hovering is an offset of the model below its object, separate from the height of the
    // swoop. It has to lie within the range of the definition.
    EXPECT_GE(model.LocalPosition().y, definition.m_floatHeightMin);
    EXPECT_LE(model.LocalPosition().y, definition.m_floatHeightMax);
    ASSERT_TRUE(StepUntil([&] { return ghost.State() != ZombieState::SWOOP; }));

    DamageInfo shot;
    shot.damageAmount = 1000.0f;
    GameContext::Instance()->ZombieDamage->WeaponDamageZombie(*ghost.GetObject(), shot);
    ASSERT_TRUE(ghost.IsDead());
    EXPECT_TRUE(ghost.PlayingDeathAnim());
    // The mesh stays visible for as long as the death animation plays and is hidden only
    // afterwards.
    EXPECT_TRUE(ghost.GetBodyMeshRenderer()->Enabled());
    ASSERT_TRUE(StepUntil([&] { return !ghost.PlayingDeathAnim(); }));
    EXPECT_FALSE(ghost.GetBodyMeshRenderer()->Enabled());
}

TEST_F(GhostTest, IsNotOnTheGroundAtOnceWhenItIsHitAsItSwoops)
{
    // Once with a scratch and once with the damage that kills in the test above, since both
    // interrupt the swoop.
    for (const float damage : {1.0f, 1000.0f})
    {
        GhostZombieBehaviour& ghost = Call(0.0f);
        Step(10);
        float height = ghost.Height();
        // It must still be well up after ten frames, or a drop to the ground would not show.
        ASSERT_GT(height, 4.0f);
        DamageInfo shot;
        shot.damageAmount = damage;
        GameContext::Instance()->ZombieDamage->WeaponDamageZombie(*ghost.GetObject(), shot);
        for (int frame = 0; frame < 30; ++frame)
        {
            Step();
            // The exchange stores the new height and returns the old one, so the difference is the
            // fall within this frame. From 5.0 to 4.7 is 0.3 and passes; a drop from 5.0 to 0 does
            // not.
            EXPECT_LT(std::exchange(height, ghost.Height()) - ghost.Height(), 0.6f) << frame;
        }
    }
}

TEST_F(GhostTest, StopsWithoutSwoopingInAgain)
{
    const GhostZombieBehaviour& ghost = Call(0.0f);
    ASSERT_TRUE(StepUntil([&] { return ghost.State() == ZombieState::ALERT; }));
    GameContext::Instance()->ZombieManager->StopAllZombies(); // as when the player dies
    Step(5);
    // A swoop that began again would lift it back into the air, above this limit.
    EXPECT_LT(ghost.Height(), 3.0f);
}

TEST_F(GhostTest, SwoopsOnWhenThePlayerDies)
{
    const GhostZombieBehaviour& ghost = Call(0.0f);
    Step(10);
    float height = ghost.Height();
    ASSERT_GT(height, 4.0f);
    GameContext::Instance()->PlayerDeath->BeginZombieDeath(nullptr, false, 0);
    for (int frame = 0; frame < 60; ++frame)
    {
        Step();
        EXPECT_LT(std::exchange(height, ghost.Height()) - ghost.Height(), 0.6f) << frame;
    }
    // It also has to arrive: hanging in the air would pass the check on each frame.
    EXPECT_LT(height, 3.0f);
}

TEST_F(GhostTest, LeavesNothingInTheAirWhenItIsStabbed)
{
    GhostZombieBehaviour& ghost = Call(0.0f);
    PlayerLastChance& struggle = *GameContext::Instance()->PlayerLastChance;
    struggle.StartLastChance(ghost);
    HeldKeys keys;
    // The key is worked before each frame, until the struggle is over.
    for (; struggle.IsShanking(); Step())
        keys.Drum(engine::Key::Space, true);
    EXPECT_TRUE(GameContext::Instance()->PlayerDeath->IsAlive());
    EXPECT_FALSE(ghost.GetBodyMeshRenderer()->Enabled());
}

class GhostAndDogTest : public GhostTest
{
protected:
    // The name goes through the base constructor because the run is entered there, and the dog has
    // to be chosen before that.
    GhostAndDogTest() : GhostTest("Mongrel") {}
};

TEST_F(GhostAndDogTest, IsTornUpAsItIsShot)
{
    GhostZombieBehaviour& ghost = Call(0.0f);
    auto& dog = *World()->m_companion->GetComponentInChildren<CompanionBehaviour>();
    GameContext::Instance()->ZombieDamage->KillZombie(*ghost.GetObject(), dog, 1);
    EXPECT_TRUE(ghost.PlayingDeathAnim());
    EXPECT_TRUE(StepUntil([&] { return !ghost.GetBodyMeshRenderer()->Enabled(); }));
}

TEST_F(GhostTest, FallsFasterForwardsOnlyUntilItLands)
{
    GhostZombieBehaviour& ghost = Call(0.0f);
    ASSERT_TRUE(StepUntil([&] { return ghost.State() == ZombieState::ALERT; }));
    auto& body = *ghost.GetComponent<engine::Rigidbody>();
    // Horizontal speed as a share of the ghost's own, so 1 is its normal pace. Each call steps the
    // game by eight frames first, so the order of the calls below is part of the test.
    const auto pace = [&] {
        Step(8); // two physics steps; it also gathers pace
        return engine::Vector3(body.Velocity().x, 0.0f, body.Velocity().z).Length() / ghost.Speed();
    };
    EXPECT_NEAR(pace(), 1.0f, 0.14f);
    // Lifts it and gives it a downward speed, which starts a fall without another swoop.
    ghost.Transform().SetPosition(ghost.Transform().Position() + engine::Vector3(0.0f, 12.0f, 0.0f));
    body.SetVelocity({0.0f, -4.0f, 0.0f});
    const float factor =
        static_cast<const GhostZombieDefinition&>(*ghost.ZombieDefinition()).m_fallingForwardSpeedMultiplier;
    EXPECT_NEAR(pace(), factor, 0.14f);
    // The multiplier must not be applied again during the same fall. With a factor of 1.5, a
    // second time would give 2.25.
    EXPECT_NEAR(pace(), factor, 0.14f) << "one fall at a time";
    // Waits until it no longer sinks, which means that it has landed.
    ASSERT_TRUE(StepUntil([&] { return body.Velocity().y > -0.01f; }));
    Step(5);
    EXPECT_NEAR(pace(), 1.0f, 0.14f);
}

} // namespace
