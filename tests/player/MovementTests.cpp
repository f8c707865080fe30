/*
 * Checks how the running player moves: pace, steering, stumbles, slopes, falls, jumps and leaning.
 * Each test calls StartRun before it measures, because that call creates the player and fills the
 * movement component that the position helpers read. What has to hold from the start, such as the
 * level's pace or the starting place, is written before that call. Time then passes in Play, where
 * an empty script adds no new input but leaves a held key held.
 */
#include "PlayerFixture.h"

#include "engine/animation/Animator.h"
#include "engine/maths/Numbers.h"
#include "game/world/Layers.h"
#include "weapons/damage/ImpactForce.h"

#include <gmock/gmock.h>

using engine::Vector3;
using testing::ElementsAre;
using testing::IsEmpty;

namespace
{

// Both helpers give the net way along one world axis, with its sign: a negative result of Aside
// means to the left, and going there and back counts as nothing.
class Runner : public PlayerTest
{
protected:
    /// Metres to the right within some seconds.
    float Aside(std::string_view script, float seconds)
    {
        const float before = Place().x;
        Play(script, seconds);
        return Place().x - before;
    }
    float Ahead(float seconds)
    {
        const float before = Place().z;
        Play("", seconds);
        return Place().z - before;
    }
};

TEST_F(Runner, RunsAtItsSpeedAndSteersAtOnce)
{
    StartRun();
    // At 12 metres a second a frame of 0.02 s covers 0.24 m, so the tolerance of 0.3 allows for
    // one frame more or less.
    EXPECT_NEAR(Ahead(1.0f), 12.0f, 0.3f);
    EXPECT_NEAR(Aside("", 0.5f), 0.0f, 1e-3f);
    // Steering moves 5 metres a second, so a key down for nearly all of the half second gives 2.4
    // to 2.5 m. It is let go before the script ends, so that the next measurement starts with free
    // hands.
    EXPECT_NEAR(Aside("0 press D 0.48", 0.5f), 2.5f, 0.15f);
    EXPECT_NEAR(Aside("", 0.5f), 0.0f, 1e-3f) << "nor does it go on steering";
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(Runner, TakesItsPaceFromTheLevelUnlessAWeaponSetsIt)
{
    // The pace climbs from 6 to 10 within 2 seconds along a straight line: after 1 second it is 6
    // + 4 * 0.5 = 8, and after 4 seconds, past the end of the curve, it stays at 10.
    m_level.m_overridePlayerMovementSetting = true;
    m_level.m_initialRunningSpeed = 6.0f;
    m_level.m_maxRunningSpeed = 10.0f;
    m_level.m_runningSpeedIncreaseTime = 2.0f;
    m_level.m_runningSpeedIncreaseCurve = engine::Curve::Linear(0, 0, 1, 1);
    PlayerMovement& movement = StartRun();
    EXPECT_NEAR(movement.Speed(), 6.0f, 0.2f);
    Play("", 1.0f);
    EXPECT_NEAR(movement.Speed(), 8.0f, 0.2f);
    Play("", 3.0f);
    EXPECT_NEAR(movement.Speed(), 10.0f, 0.1f);

    movement.SetSpeedOverride(3.0f);
    // Another Init neither drops the override nor starts the climb again; otherwise clearing it
    // would bring back about 6 and not 10. A negative override clears it.
    movement.Init();
    EXPECT_EQ(movement.Speed(), 3.0f);
    movement.SetSpeedOverride(-1.0f);
    EXPECT_NEAR(movement.Speed(), 10.0f, 0.1f) << "the level's pace was left alone";
}

TEST_F(Runner, SlowsDownAlongACurve)
{
    PlayerMovement& movement = StartRun();
    // The multiplier falls from 1 to 0 within a second, so half a second leaves 12 * 0.5 = 6. The
    // curve is passed by its address and stays in scope for all the frames below.
    const engine::Curve stop = engine::Curve::Linear(0, 1, 1, 0);
    movement.ApplySpeedMultiplierLerpCurve(&stop, 1.0f);
    Play("", 0.5f);
    EXPECT_NEAR(movement.Speed(), 6.0f, 0.5f);
    Play("", 1.0f);
    EXPECT_EQ(movement.Speed(), 0.0f) << "the last value stays";
    movement.ResetSpeed();
    EXPECT_EQ(movement.Speed(), 12.0f);
}

TEST_F(Runner, ObeysAForeignHandForOneFrame)
{
    PlayerMovement& movement = StartRun();
    // 0.02 s is exactly one frame. The override beats the held key in that frame, 5 * 0.02 = 0.1 m
    // to the left, and is used up: in the next one the key, still held, steers right again.
    movement.SetHorizontalInputOverride(-1.0f);
    EXPECT_NEAR(Aside("0 hold D", 0.02f), -0.1f, 1e-3f);
    EXPECT_NEAR(Aside("", 0.02f), 0.1f, 1e-3f);
    movement.SetHorizontalMovementEnabled(false);
    EXPECT_NEAR(Aside("", 0.1f), 0.0f, 1e-3f);
}

TEST_F(Runner, IsPushedAsideByStumbles)
{
    PlayerMovement& movement = StartRun();
    std::vector<std::string> told;
    movement.OnPlayerStumble.Add(&movement, [&](float side, ZombieBehaviour* zombie, int force) {
        told.push_back(std::to_string(static_cast<int>(side)) + (zombie ? " zombie " : " ") + std::to_string(force));
    });

    movement.StartStumble(-0.3f, nullptr, 2);
    // Just the sign of the given side counts: -0.3 gives the full power of -2.5, and listeners are
    // told -1.
    EXPECT_FLOAT_EQ(movement.GlancePower(), -2.5f);
    EXPECT_TRUE(movement.IsStumbling());
    // The push fades as e^-t, so the way of the first second is its integral, 2.5 * (1 - 0.368) =
    // 1.58 m to the left. After six seconds about 0.006 of the power would be left, which no
    // longer counts as stumbling.
    EXPECT_NEAR(Aside("", 1.0f), -2.5f * (1.0f - std::exp(-1.0f)), 0.05f) << "it wears off";
    Play("", 5.0f);
    EXPECT_FALSE(movement.IsStumbling());

    const Vector3 toTheRight = Place() + Vector3::Right();
    movement.ProcessExplosion(toTheRight, ImpactForce::LargeImpact);
    movement.ProcessExplosion(toTheRight, ImpactForce::MediumImpact);
    EXPECT_THAT(told, ElementsAre("-1 2", "1 2", "1 1"));

    // The world points at this header, so the change works in the middle of a run. The refused
    // stumble is not told to listeners either, hence still three entries.
    m_header.m_isFlashlight = true;
    movement.StartStumble(1.0f, nullptr);
    EXPECT_EQ(movement.GlancePower(), 0.0f) << "who holds a torch keeps their feet";
    EXPECT_EQ(told.size(), 3u);
}

TEST_F(Runner, FollowsTheGroundDownAndFallsWhereThereIsNone)
{
    // The box is tilted by 10 degrees so that it drops along +Z, and then lowered. Its upper side
    // is about 4.8 high at z = 8, where the player starts from 6, and it ends near z = 35, well
    // beyond the 1.2 seconds of running.
    engine::SceneObject* slope = AddBox({0.0f, 0.0f, 20.0f}, {20.0f, 1.0f, 30.0f}, Constants::LayerGround);
    slope->Transform().SetEulerAngles({10.0f, 0.0f, 0.0f});
    slope->Transform().SetPosition({0.0f, 2.2f, 20.0f});
    m_start = {0.0f, 6.0f, 8.0f};
    StartRun();
    Play("", 1.0f);
    const float height = Place().y;
    const float z = Place().z;
    Play("", 0.2f);
    const float fallen = height - Place().y;
    // Whoever sticks to the slope loses tan(10°) = 0.18 m of height for each metre ahead.
    EXPECT_NEAR(fallen / (Place().z - z), std::tan(10.0f * engine::DegreesToRadians), 0.05f) << "not in hops";

    // The road reaches only to x = 20, so nothing is below the player here. The velocity shows the
    // fall when asked with false; by default its vertical part reads as zero.
    m_movement->Transform().SetPosition({30.0f, 0.5f, 40.0f}); // beside the road
    Play("", 0.3f);
    EXPECT_LT(m_movement->GetPlayerVelocity(false).y, -2.0f);
    EXPECT_EQ(m_movement->GetPlayerVelocity().y, 0.0f);
    EXPECT_LT(Place().y, 0.2f);
}

TEST_F(Runner, CountsAsJumpingForAWhile)
{
    PlayerMovement& movement = StartRun();
    int jumps = 0;
    movement.OnPlayerJump.Add(&movement, [&] { ++jumps; });
    // Counting gap jumps as 10 keeps the two events apart: 11 means that each was raised once, and
    // that neither jump raised the other's event.
    movement.OnPlayerGapJump.Add(&movement, [&] { jumps += 10; });
    movement.Jump();
    Play("", 0.9f);
    EXPECT_TRUE(movement.IsJumping());
    Play("", 0.2f);
    EXPECT_FALSE(movement.IsJumping());
    movement.GapJump();
    EXPECT_EQ(jumps, 11);
}

TEST_F(Runner, LeansIntoCurvesAndTurnsBackToTheRoad)
{
    PlayerMovement& movement = StartRun();
    const auto turned = [&] { return movement.GetPlayerOrientation() * Vector3::Forward(); };
    Play("0 hold D", 1.0f);
    EXPECT_GT(turned().x, 0.05f) << "looks where it goes";
    EXPECT_LT((movement.GetPlayerOrientation() * Vector3::Right()).y, -0.05f) << "and leans there";

    // The override turns back by about 180 degrees a second, even while D is held: from -90 to -45
    // in 0.25 s. The 0.3 s after that would be enough for 54 degrees, so exactly zero shows that
    // it stops there.
    movement.SetPlayerModelAngleOverride(-90.0f);
    Play("", 0.25f);
    EXPECT_NEAR(movement.PlayerModelAngleOverride(), -45.0f, 5.0f);
    EXPECT_LT(turned().x, -0.5f);
    Play("0 release D", 0.3f);
    EXPECT_EQ(movement.PlayerModelAngleOverride(), 0.0f) << "without swinging past";
    EXPECT_NEAR(turned().x, 0.0f, 0.02f);
}

} // namespace
