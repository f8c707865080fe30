/*
 * Checks the rhythm of firing: when a trigger may be let go, how long the weapon waits after a
 * shot, and when heat or a slow barrel forbids the next one. Each weapon is put together from
 * JSON, then moved on by frames of a chosen length, so that limits in seconds can be approached
 * from both sides. Frames of a quarter of a second add up without rounding errors.
 */
#include "WeaponFixture.h"

#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorController.h"
#include "player/running/PlayerAnimation.h"
#include "weapons/firing/PumpBetweenShotsComponent.h"

#include <gtest/gtest.h>

namespace
{

std::string Tank(std::string_view intervalType)
{
    // A tank of 100 that is spent in intervals of 10; only the rule for ending an interval differs
    // between the tests.
    return R"("m_ammoData": {"m_active": true, "m_Type": "Continuous", "m_ammoPerClip": 100, "m_maxAmmo": 100},
        "m_intervalTriggerData": {"m_active": true, "m_attackTimeInterval": 10, "m_intervalType": ")" +
           std::string(intervalType) + "\"}";
}

} // namespace

TEST_F(WeaponTest, SpendsAWholeIntervalEvenForATap)
{
    WeaponBehaviour& weapon = MakeWeapon(Tank("MinimalAmountFired"));
    Step(1, 0.1f);
    weapon.Trigger(false);
    EXPECT_FALSE(weapon.CanReleaseTrigger());
    // One tap commits the weapon to a whole interval. It is still bound after 9.5 seconds and free
    // by 10.5.
    Step(95, 0.1f);
    EXPECT_FALSE(weapon.CanReleaseTrigger());
    Step(10, 0.1f);
    EXPECT_TRUE(weapon.CanReleaseTrigger());
}

TEST_F(WeaponTest, StopsOnAMultipleOfTheInterval)
{
    // From 47 the next multiple below is 40. A release at exactly 40 does not stop there but
    // spends another whole interval, down to 30.
    const struct
    {
        int released; // with so much in the tank
        float expected;
    } Cases[] = {{47, 40.0f}, {40, 30.0f}};
    for (const auto& [released, expected] : Cases)
    {
        WeaponBehaviour& weapon = MakeWeapon(Tank("NextModulusAfterRelease"));
        Step(1, 0.1f);
        Rounds().SetAmmoCount(released);
        weapon.Trigger(false);
        // The limit on frames ends the test with a failure, instead of a hang, if the trigger
        // never comes free.
        for (int frame = 0; frame < 200 && !weapon.CanReleaseTrigger(); ++frame)
            Step(1, 0.1f);
        // Compared exactly: the weapon must stop on the multiple itself, however much a frame
        // would have spent beyond it.
        EXPECT_EQ(Rounds().AmmoExcact(), expected) << "released at " << released;
    }
}

TEST_F(WeaponTest, WaitsLongerWhenItIsPumped)
{
    MakeWeapon(R"("m_ammoData": {"m_active": true, "m_ammoPerClip": 2, "m_maxAmmo": 10})");
    const auto& pump = Attach<PumpBetweenShotsComponent>(R"({"m_ammoIncrement": 2, "m_timeBetweenShotMultiplier": 3})");

    m_weapon->Trigger(false);
    EXPECT_FLOAT_EQ(m_weapon->CooldownTimer(), 0.5f);
    EXPECT_FALSE(pump.AtFullAmmo());
    // The pump comes after every second round, so this shot waits three times the usual 0.5
    // seconds.
    m_weapon->Trigger(false);
    EXPECT_FLOAT_EQ(m_weapon->CooldownTimer(), 1.5f);
    EXPECT_TRUE(pump.AtFullAmmo());
}

TEST_F(WeaponTest, ShowsAPumpThatTakesNoTimeAtItsOwnSpeed)
{
    engine::AnimatorController controller;
    engine::OverwriteFromJson(R"({"bools": {"Cock": false}, "floats": {"PumpSpeed": 0}, "states": {"Idle": {}}})",
                              controller);
    MakeWeapon(R"("m_ammoData": {"m_active": true})");
    AddPart<PlayerAnimation>("Arms")->SetEnabled(false);
    m_weapon->WeaponAnimator = m_model->AddComponent<engine::Animator>();
    m_weapon->WeaponAnimator->SetController(&controller);
    Attach<PumpBetweenShotsComponent>();

    m_weapon->Trigger(false);
    EXPECT_TRUE(m_weapon->WeaponAnimator->GetBool("Cock"));
    // The parameter starts at 0, which would freeze the animation. A pump without a duration has
    // no speed to derive, so it plays at 1.
    EXPECT_EQ(m_weapon->WeaponAnimator->GetFloat("PumpSpeed"), 1.0f);
    // The controller is local to this test and the animator points to it, so the model has to go
    // first.
    engine::DestroyNow(m_model.get());
}

TEST_F(WeaponTest, ForgetsTheTriggerWhenItLeavesTheHand)
{
    MakeWeapon(R"("m_ammoData": {"m_active": true, "m_Type": "Continuous"},
        "m_overheatingData": {"m_active": true, "m_heatWarmup": 1})");
    m_weapon->Trigger(false);
    m_weapon->OnUnequip();
    m_weapon->OnEquip();
    // Two seconds are twice the warm-up. Had the weapon gone on firing, it would have spent
    // ammunition and overheated.
    Step(8, 0.25f);
    EXPECT_EQ(Rounds().AmmoExcact(), 10.0f);
    EXPECT_TRUE(m_weapon->CanTriggerWeapon(false)) << "it went on heating";

    MakeWeapon(R"("m_ammoData": {"m_active": true}, "m_burstData": {"m_active": true})", R"("m_cooldownLength": 0.5)",
               R"("m_firingType": "BURST")");
    m_weapon->Trigger(false);
    // Leaving the hand must also end a burst that has only just begun, or the trigger would stay
    // bound.
    m_weapon->OnUnequip();
    EXPECT_TRUE(m_weapon->CanReleaseTrigger());
}

TEST_F(WeaponTest, StaysLockedUntilItHasCooled)
{
    MakeWeapon(R"("m_overheatingData": {"m_active": true, "m_heatWarmup": 1, "m_heatCooldownRate": 0.5})");
    m_weapon->Trigger(false);
    // Without this the cooldown of the shot could refuse the trigger, and the answers would not be
    // about heat.
    m_weapon->SetCooldownTimer(Utils::NoTimerRunning);
    Step(3, 0.25f);
    EXPECT_TRUE(m_weapon->CanTriggerWeapon(true));
    // Full heat is reached with the fourth step, after one second. Losing it at 0.5 a second takes
    // eight more, so the weapon is still locked after eleven steps and free after the twelfth.
    Step(8, 0.25f);
    EXPECT_FALSE(m_weapon->CanTriggerWeapon(true));
    EXPECT_FALSE(m_weapon->CanTriggerWeapon(false, true));
    Step(1, 0.25f);
    EXPECT_TRUE(m_weapon->CanTriggerWeapon(true));
}

TEST_F(WeaponTest, FiresOnlyAtFullSpeed)
{
    MakeWeapon(R"("m_windUpComponent": {"m_active": true, "m_windUpTime": 1, "m_windDownTime": 2})");
    m_input->Attacking = true;
    Step(3, 0.25f);
    m_input->Attacking = false;
    // Three steps up give 0.75. Slowing down takes twice as long, so two steps cost only 0.25 and
    // leave a half; from there it takes two more steps to full speed.
    Step(2, 0.25f); // back to a half
    m_input->Attacking = true;
    Step(1, 0.25f);
    EXPECT_FALSE(m_weapon->CanTriggerWeapon(true));
    Step(1, 0.25f);
    EXPECT_TRUE(m_weapon->CanTriggerWeapon(true));

    m_weapon->Reload();
    Step(1, 0.25f);
    // The attack is still held, so it is the reload that has cost the weapon its speed.
    EXPECT_FALSE(m_weapon->CanTriggerWeapon(true));
}
