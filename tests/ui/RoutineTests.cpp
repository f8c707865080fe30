/*
 * Steps coroutines frame by frame on a probe object to check when they end and what they leave
 * behind: a gate that waits for registered systems, a scale bump and a timed input shield. Frames
 * last 0.02 s, so 1 s is 50 steps.
 */
#include "engine/Probe.h"
#include "game/GameContext.h"
#include "support/InputShield.h"
#include "ui/UIManager.h"
#include "ui/UtilCoroutines.h"
#include "ui/shield/InputShield.h"
#include "utils/timing/WaitForRegisteredSystems.h"

using RoutineTest = engine::test::EngineTest;

TEST_F(RoutineTest, GateOpensInTheFirstFrameInWhichNobodyDelays)
{
    engine::test::Probe* host = MakeProbe("Host");
    WaitForRegisteredSystems gate;
    EXPECT_FALSE(host->StartRoutine(gate.Process()).Running()); // nobody to wait for, and still closed

    int asked = 0;
    const auto system = gate.CheckFinishedEvent.Add([&](WaitForRegisteredSystems& checked) {
        if (++asked < 3)
            checked.DelaySystem();
    });
    // The gate asks once at the start and once in each step: delayed at 1 and 2, free at 3. Once
    // open it lets the next caller through without asking, so the count stays at 3.
    const engine::RoutineHandle waiter = host->StartRoutine(gate.Process());
    Step();
    EXPECT_TRUE(waiter.Running());
    Step();
    EXPECT_FALSE(waiter.Running());
    EXPECT_FALSE(host->StartRoutine(gate.Process()).Running());
    EXPECT_EQ(asked, 3);
}

TEST_F(RoutineTest, BumpSwellsAndComesBack)
{
    engine::test::Probe* host = MakeProbe("Star");
    engine::Transform& star = host->Transform();
    star.SetLocalScale({2, 2, 3});
    const engine::RoutineHandle bump =
        host->StartRoutine(UtilCoroutines::ScaleBumpCoroutine(host->GetObject(), 1.5f, 0.4f));
    // The bump takes 20 frames, and near its middle the scale is close to 2 * 1.5 = 3.
    Step(11);
    EXPECT_NEAR(star.LocalScale().x, 3.0f, 0.11f);
    Step(11);
    EXPECT_FALSE(bump.Running());
    // x and y return to their start, while z ends at 1 though it began at 3.
    EXPECT_EQ(star.LocalScale(), engine::Vector3(2, 2, 1));

    // One without a length must leave the other routines their turn.
    const engine::RoutineHandle beat =
        host->StartRoutine(UtilCoroutines::ScaleBumpCoroutine(host->GetObject(), 9.0f, 0.0f, true));
    Step(2);
    EXPECT_TRUE(beat.Running());
    EXPECT_EQ(star.LocalScale(), engine::Vector3(2, 2, 1));
}

TEST_F(RoutineTest, ShieldOpensAfterItsTimeAndWhenItsHostGoes)
{
    engine::SceneObject* game = engine::SceneObject::Create("Game");
    game->SetTag("GameContext");
    auto* context = game->AddComponent<GameContext>();
    context->UIManager = game->AddComponent<UIManager>();
    context->UIManager->m_inputShield = MakeInputShield();

    engine::test::Probe* host = MakeProbe("Host");
    host->StartRoutine(UtilCoroutines::ActivateInputShield(1.0f, true));
    Step(45);
    EXPECT_TRUE(Utils::IsInputShieldEnabled() && Utils::IsInputShieldLocked());
    Step(10);
    EXPECT_FALSE(Utils::IsInputShieldEnabled() || Utils::IsInputShieldLocked());

    host->StartRoutine(UtilCoroutines::ActivateInputShield(1.0f, true));
    // Switching the host off cuts the routine short, and the shield must open at once, without
    // another frame.
    host->GetObject()->SetActive(false);
    EXPECT_FALSE(Utils::IsInputShieldEnabled() || Utils::IsInputShieldLocked());

    MakeProbe("Last")->StartRoutine(UtilCoroutines::ActivateInputShield(1.0f, true)); // the game ends under it
}
