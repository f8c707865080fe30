/*
 * Plays the boss fight inside a run and checks how it can end: he is beaten, the player dies, the
 * time runs out, or somebody quits. EnterFight starts the run with the player protected,
 * WaitForHimToCome steps until he can be hurt, and HitHim then deals damage directly instead of by
 * aiming. PlayToTheEnd steps on until the run ends or is stuck, and the result is read back from
 * the profile. The boss and the spawn override are reached through statics, so the last test also
 * looks at what a second run finds.
 */
#include "content/spawning/ZombieSpawnDefinition.h"
#include "engine/controls/Aim.h"
#include "engine/controls/Images.h"
#include "engine/time/Time.h"
#include "game/GameModeManager.h"
#include "game/RunOutcome.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerDeath.h"
#include "player/dying/PlayerLastChance.h"
#include "player/running/PlayerCollisionHandler.h"
#include "support/BossHunter.h"
#include "support/Fields.h"
#include "support/HeldKeys.h"
#include "support/PlayedRun.h"
#include "ui/hud/UIHUD.h"
#include "ui/hud/weapons/LifesaverUIIcons.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"
#include "zombies/boss/Boss.h"
#include "zombies/boss/BossHealth.h"
#include "zombies/boss/BossMovement.h"
#include "zombies/boss/BossStateManager.h"
#include "zombies/boss/BossTimeLimit.h"

#include <gmock/gmock.h>

using testing::IsEmpty;

namespace
{

class BossTest : public PlayedRunTest
{
protected:
    void TearDown() override { EXPECT_THAT(m_errors, IsEmpty()); }

    // With both switches on, contact and flat walls do not end the run while a test waits without
    // steering. A test that needs the player to die calls EnterRun itself or begins the death
    // directly.
    void EnterFight(const std::function<void()>& prepare = {})
    {
        EnterRun("ClerksField", prepare);
        World()->m_playerPhysics->GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
        World()->m_playerMovement->SetDisableFlatWallDeath(true);
    }
    // Dereferences without a check, so this and the helpers built on it are only for the time he
    // exists. Once he is beaten or the run is left, Instance() is empty.
    static Boss& TheBoss() { return *Boss::Instance(); }
    static BossHealth& Health() { return *TheBoss().Health(); }
    static bool IsImmune() { return TheBoss().StateManager()->CurrentState().IsImmune; }
    void WaitForHimToCome()
    {
        ASSERT_TRUE(StepUntil([] { return !IsImmune() && !TheBoss().Movement()->IsTransitioning(); }));
    }
    // Starts the struggle by hand, because the protected player would not be caught by contact. It
    // waits for the first zombie, since back() on an empty list is undefined.
    void BeGrabbed()
    {
        const auto& zombies = GameContext::Instance()->ZombieManager->Zombies();
        ASSERT_TRUE(StepUntil([&] { return !zombies.empty(); }));
        GameContext::Instance()->PlayerLastChance->StartLastChance(
            *zombies.back().Instance()->GetComponent<ZombieBehaviour>());
    }
    // Takes the same way as damage to a prop, so his own rules still apply: nothing is lost while
    // he is immune, and an explosion takes a share instead of the given amount.
    static void HitHim(float damage, bool byExplosion)
    {
        World()->DamageProp(*TheBoss().GetObject(), damage, byExplosion, nullptr, nullptr);
    }
    /// It is in the air, and would finish him.
    void FireLastShot()
    {
        EnterFight([] { Profile().SetValue(ProfileKeys::RunWeaponSlotContents(0), std::string("Sawyer")); });
        WaitForHimToCome();
        HeldKeys keys;
        const auto shootUntil = [&](const std::function<bool()>& isEnough) {
            // The key is drummed inside the condition, so it is worked again each time StepUntil
            // asks.
            return StepUntil([&] {
                keys.Drum(engine::Key::Space, true);
                return isEnough();
            });
        };
        // The first wait proves that shots reach him. The second ends when the ammunition drops by
        // one, which means that a new round has just left.
        const float whole = Health().Health();
        ASSERT_TRUE(shootUntil([=] { return Health().Health() < whole; }));
        const int rounds = GameContext::Instance()->PlayerAttack->AmmoCount();
        ASSERT_TRUE(shootUntil([=] { return GameContext::Instance()->PlayerAttack->AmmoCount() < rounds; }));
        Step(5);
        // Takes all but one point, so with 300 left the hit is 299. The round still flying is then
        // enough to finish him, whatever the weapon does.
        HitHim(Health().Health() - 1.0f, false);
        keys.LetGo();
    }
};

TEST_F(BossTest, IsBeatenByWhoeverShootsWhileHeIsClose)
{
    EnterFight();
    WaitForHimToCome();
    HitHim(Health().Health() * 0.8f, false); // with the first weapon the whole of him takes longer than he has time
    BossHunter player;
    ASSERT_EQ(PlayToTheEnd([&] { player.Play(); }), End::Won);
    player.LetGo();
    EXPECT_EQ(Profile().GetValue(ProfileKeys::RunResult).ToInt32(), RunOutcome::Won);
    EXPECT_FALSE(Boss::Instance());
    LeaveRun();
}

TEST_F(BossTest, IsBeatenAlsoByWhomAZombieHolds)
{
    EnterFight();
    WaitForHimToCome();
    const auto game = GameContext::Instance();
    BeGrabbed();
    Step(50);
    ASSERT_TRUE(game->PlayerLastChance->IsShanking());
    HitHim(1e9f, false); // by what was thrown before
    // Two frames must be enough for his end to call off the struggle and to give back movement and
    // the pause button. After that the run has to be won without any input.
    Step(2);
    EXPECT_FALSE(game->PlayerLastChance->IsShanking());
    EXPECT_TRUE(game->PlayerMovement->Enabled());
    EXPECT_TRUE(game->HUD->GetObject()->FindChild("Display/Pause")->ActiveInHierarchy());
    ASSERT_EQ(PlayToTheEnd([] {}), End::Won);
    LeaveRun();
}

TEST_F(BossTest, FreesWhomAZombieHoldsWithoutTheirKnife)
{
    EnterFight();
    WaitForHimToCome();
    const auto game = GameContext::Instance();
    BeGrabbed();
    // The first hold ends without a key being pressed. Only the second one leads to the prompt
    // that this test is about.
    ASSERT_TRUE(StepUntil([&] { return !game->PlayerLastChance->IsShanking(); })) << "the Band helps once";
    BeGrabbed();
    const engine::SceneObject& prompt = *game->HUD->LastChanceNode()->GetObject()->FindChild("Prompt");
    ASSERT_TRUE(StepUntil([&] { return prompt.ActiveInHierarchy(); }));
    HitHim(1e9f, false);
    Step(3);
    EXPECT_FALSE(prompt.ActiveInHierarchy()) << "nobody draws it";
    Step(30);
    EXPECT_TRUE(game->HUD->LifesaverIcons()->GetObject()->ActiveSelf());
    LeaveRun();
}

TEST_F(BossTest, WinsAgainstAPlayerWhoDoesNothing)
{
    // EnterRun instead of EnterFight, so that the player stays mortal.
    EnterRun("ClerksField");
    ASSERT_EQ(PlayToTheEnd([] {}), End::Died);
    EXPECT_EQ(Profile().GetValue(ProfileKeys::RunResult).ToInt32(), RunOutcome::Lost);
    LeaveRun();
}

TEST_F(BossTest, WinsThoughTheLastShotOfTheDeadHitsHim)
{
    FireLastShot();
    // The death begins while the round is still flying. The result must stay lost, although that
    // round would take his last point.
    GameContext::Instance()->PlayerDeath->BeginFlatWallDeath();
    ASSERT_EQ(PlayToTheEnd([] {}), End::Died);
    EXPECT_EQ(Profile().GetValue(ProfileKeys::RunResult).ToInt32(), RunOutcome::Lost);
    LeaveRun();
}

TEST_F(BossTest, StandsWhenAShotHitsHimAfterTheTimeIsUp)
{
    FireLastShot();
    Health().DespawnBoss(false); // as his clock does
    GameContext::Instance()->GameModeManager->PlayerRanOutOfTime();
    Step(30);
    // Thirty frames give the round time to arrive. He had one point left, so anything above zero
    // means that it no longer counted.
    EXPECT_GT(Health().Health(), 0.0f);
    EXPECT_TRUE(Health().HasWon());
    LeaveRun();
}

TEST_F(BossTest, WinsAgainstAPlayerWhoLastsUntilTheTimeIsUp)
{
    EnterFight();
    auto* limit = TheBoss().GetObject()->AddComponent<BossTimeLimit>(); // shorter than his own
    SetField(*limit, "m_boss", engine::Ref(&TheBoss()));
    SetField(*limit, "m_timerValues", std::vector{1});
    // How the run ends does not matter here, only that it does; the recorded loss and HasWon are
    // what is checked.
    ASSERT_NE(PlayToTheEnd([] {}), End::Stuck);
    EXPECT_EQ(Profile().GetValue(ProfileKeys::RunResult).ToInt32(), RunOutcome::Lost);
    EXPECT_TRUE(Health().HasWon());
    LeaveRun();
}

TEST_F(BossTest, CanOnlyBeHurtWhileHeIsCloseAndQuickensAsHeWeakens)
{
    EnterFight();
    Step(50);
    const float whole = Health().Health();
    ASSERT_TRUE(IsImmune());
    HitHim(100.0f, false);
    EXPECT_EQ(Health().Health(), whole);

    WaitForHimToCome();
    const float longRest = TheBoss().StateManager()->CurrentState().m_timeInMode.Value();
    const auto* bar = engine::FindAllByPath("BossRight/Track/Left").front()->GetComponent<engine::SpriteImage>();
    // A tenth of his full health for each explosion, not of what is left. The first one therefore
    // leaves 0.9 of the whole, though its damage is only 1.
    SetField(Health(), "m_grenadeDamagePercent", 0.1f);
    HitHim(1.0f, true); // however weak, an explosion takes its share
    EXPECT_FLOAT_EQ(Health().Health(), whole * 0.9f);
    EXPECT_FLOAT_EQ(bar->FillAmount(), 0.9f);
    EXPECT_EQ(Health().GetHealthTier(), 0);
    for (int explosion = 0; explosion < 5; ++explosion)
        HitHim(1.0f, true);
    // Five more tenths bring him from 0.9 to 0.4, which is the tier with index 2. No frame passes
    // between the hits, so he cannot become immune halfway.
    EXPECT_EQ(Health().GetHealthTier(), 2);
    EXPECT_LT(TheBoss().StateManager()->CurrentState().m_timeInMode.Value(), longRest);

    // Another five tenths are more than the 0.4 he has left, so he is beaten within the loop, and
    // the run must count as completed without a further frame.
    for (int explosion = 0; explosion < 5; ++explosion)
        HitHim(1.0f, true);
    EXPECT_TRUE(World()->m_playerMovement && GameContext::Instance()->GameModeManager->m_runCompleted);
    LeaveRun();
}

TEST_F(BossTest, HisClockStandsStillWhileTheGameOrHisPhaseIsPaused)
{
    EnterFight();
    Step(150);
    const float left = TheBoss().StateManager()->TimeLeftInState();
    Hit({engine::Key::Escape});
    Step(100);
    EXPECT_NEAR(TheBoss().StateManager()->TimeLeftInState(), left, 0.5f);
    Click("PauseMenu/Resume");
    // The scale need not be back at once after resuming, and the second half needs time to run
    // normally: there only his phase is paused, not the game.
    ASSERT_TRUE(StepUntil([] { return engine::Time::Scale() == 1.0f; }));
    TheBoss().SetPausedStateUpdate(true);
    const float resumed = TheBoss().StateManager()->TimeLeftInState();
    Step(100);
    // Compared exactly, because the first reading was taken when the phase was already paused. The
    // pause menu above gets a tolerance instead.
    EXPECT_EQ(TheBoss().StateManager()->TimeLeftInState(), resumed);
    LeaveRun();
}

TEST_F(BossTest, WhoeverQuitsLeavesNothingOfTheFightBehind)
{
    EnterFight();
    // The limit turns a missing announcement into a failed assertion instead of an endless loop.
    for (int frame = 0; frame < 3000 && !ZombieSpawnDefinition::TempOverride; ++frame)
        Step();
    ASSERT_TRUE(ZombieSpawnDefinition::TempOverride) << "he announces a washing day";
    LeaveRun();
    EXPECT_FALSE(Boss::Instance());

    // A different level shows whether anything leaked: no boss, no override, normal speed, and a
    // display that measures distance again.
    EnterRun("Country");
    Step(100);
    EXPECT_FALSE(Boss::Instance());
    EXPECT_FALSE(ZombieSpawnDefinition::TempOverride);
    EXPECT_EQ(engine::Time::Scale(), 1.0f);
    EXPECT_EQ(GameContext::Instance()->HUD->ProgressMetricType(), UIHUD::MetricType::Distance);
    LeaveRun();
}

} // namespace
