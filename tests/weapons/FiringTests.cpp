#include "WeaponFixture.h"

#include "weapons/firing/PumpBetweenShotsComponent.h"

#include <gtest/gtest.h>

namespace
{

std::string Tank(std::string_view intervalType)
{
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
    Step(95, 0.1f);
    EXPECT_FALSE(weapon.CanReleaseTrigger());
    Step(10, 0.1f);
    EXPECT_TRUE(weapon.CanReleaseTrigger());
}

TEST_F(WeaponTest, StopsOnAMultipleOfTheInterval)
{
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
        for (int frame = 0; frame < 200 && !weapon.CanReleaseTrigger(); ++frame)
            Step(1, 0.1f);
        EXPECT_EQ(Rounds().AmmoExcact(), expected) << "released at " << released;
    }
}

TEST_F(WeaponTest, WaitsLongerWhenItIsPumped)
{
    MakeWeapon(R"("m_ammoData": {"m_active": true, "m_ammoPerClip": 2, "m_maxAmmo": 10})");
    engine::SceneObject& model = *m_model;
    PumpBetweenShotsComponent* pump = model.AddComponent<PumpBetweenShotsComponent>();
    engine::OverwriteFromJson(R"({"m_ammoIncrement": 2, "m_timeBetweenShotMultiplier": 3})", *pump);
    pump->Init(m_weapon.get(), nullptr);
    m_weapon->WeaponComponents().push_back(pump);

    m_weapon->Trigger(false);
    EXPECT_FLOAT_EQ(m_weapon->CooldownTimer(), 0.5f);
    EXPECT_FALSE(pump->AtFullAmmo());
    m_weapon->Trigger(false);
    EXPECT_FLOAT_EQ(m_weapon->CooldownTimer(), 1.5f);
    EXPECT_TRUE(pump->AtFullAmmo());
}
