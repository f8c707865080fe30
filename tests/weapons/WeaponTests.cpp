/*
 * Checks the weapon itself: which components its records build and in what order, how it fires and
 * charges, how it counts ammunition and what its hits carry. A test describes a gun as JSON
 * records, MakeWeapon builds it, and the test then pulls the trigger and lets time pass. Wait also
 * runs the weapon's own timers, while Step only moves the engine on. Hits are read from a recorder
 * on the model, in the order they were dealt.
 */
#include "WeaponFixture.h"

#include "engine/time/Time.h"
#include "weapons/ammo/AmmoComponentContinuous.h"
#include "weapons/ammo/AmmoComponentInterruptableReload.h"
#include "weapons/damage/CriticalHitComponent.h"
#include "weapons/damage/ProximityDismemberComponent.h"

#include <gtest/gtest.h>

namespace
{

constexpr const char* Damage = R"("m_targetDamageData": {"m_active": true, "m_damage": 100})";
// The 20 counts the clip too: 6 loaded and 14 in reserve.
constexpr const char* SixShots = R"("m_ammoData": {"m_active": true, "m_ammoPerClip": 6, "m_maxAmmo": 20})";

std::vector<std::string> KindsOf(const WeaponBehaviour& weapon)
{
    std::vector<std::string> kinds;
    for (const auto& component : weapon.WeaponComponents())
        kinds.push_back(component->GetType().Name());
    return kinds;
}

} // namespace

// What it is made of

TEST_F(WeaponTest, IsMadeOfItsRecordsInAFixedOrder)
{
    // The recipe names its records out of order, and the components still come in the fixed one.
    // The splash record has a radius but is not marked active, so it builds nothing. The recorder
    // leads because it was on the model before the weapon.
    WeaponBehaviour& weapon = MakeWeapon(R"("m_critHitData": {"m_active": true}, "m_burstData": {"m_active": true},
        "m_targetingData": {"m_active": true}, "m_splashData": {"m_splashDamageRadius": 3},)" +
                                             std::string(SixShots),
                                         R"("m_cooldownLength": 0.5)", R"("m_firingType": "BURST")");
    const std::vector<std::string> expected = {"HitRecorder", "BurstComponent", "AmmoComponentDiscrete",
                                               "BoxTargeterComponent", "CriticalHitComponent"};
    EXPECT_EQ(KindsOf(weapon), expected);
}

TEST_F(WeaponTest, HasAComponentOfItsOwnForEveryRecord)
{
    // The order of the rows is the order expected of the weapon, so a row cannot be moved freely.
    const std::pair<std::string, std::string> Order[] = {
        {"m_singleShotData", "SingleShotComponent"},
        {"m_intervalTriggerData", "IntervalTriggerComponent"},
        {"m_ammoData", "AmmoComponentDiscrete"},
        {"m_targetingData", "BoxTargeterComponent"},
        {"m_targetDamageData", "DamageTargetComponent"},
        {"m_splashData", "SplashComponent"},
        {"m_pointBlankData", "PointBlankDamageComponent"},
        {"m_dismemberData", "DismemberComponent"},
        {"m_critHitData", "CriticalHitComponent"},
        {"m_ammoRecoveryComponent", "AmmoRecoveryComponent"},
        {"m_knockbackData", "KnockBackComponent"},
        {"m_overheatingData", "OverheatingComponent"},
        {"m_tracerData", "TracerComponent"},
        {"m_penetratingShotData", "PenetratingShotComponent"},
        {"m_windUpComponent", "WindUpComponent"},
        {"m_freeAimData", "FreeAimComponent"},
        {"m_weaponAudioData", "AudioComponent"},
        {"m_delayData", "DelayShotComponent"},
        {"m_ammoRechargeData", "AmmoRechargeComponent"},
        {"m_whipAbilityData", "WhipAbilityComponent"},
        {"m_electricArcChainedData", "ElectricArcChainedComponent"},
        {"m_flamethrowerConeData", "FlamethrowerConeComponent"},
        {"m_proximityGibbingData", "ProximityGibbingComponent"},
    };
    // The burst record is active too, but the firing type is SINGLE, so no component is expected
    // of it.
    std::string recipe = R"("m_burstData": {"m_active": true})";
    std::vector<std::string> expected = {"HitRecorder"};
    for (const auto& [record, kind] : Order)
    {
        recipe += ", \"" + record + R"(": {"m_active": true})";
        expected.push_back(kind);
    }
    const WeaponBehaviour& weapon = MakeWeapon(recipe, R"("m_cooldownLength": 0.5)", R"("m_firingType": "SINGLE")");
    EXPECT_EQ(KindsOf(weapon), expected);
    EXPECT_TRUE(weapon.SecondaryFireWeaponComponent());
    EXPECT_TRUE(weapon.AmmoRechargeComponent());
}

TEST_F(WeaponTest, TakesFocusInPlaceOfLuckWhenItsRecordAsks)
{
    const WeaponBehaviour& weapon =
        MakeWeapon(R"("m_critHitData": {"m_active": true}, "m_focusingCritHitData": {"m_active": true})");
    EXPECT_EQ(KindsOf(weapon), (std::vector<std::string>{"HitRecorder", "FocusingCriticalHitComponent"}));
}

TEST_F(WeaponTest, GoesOnWithTheComponentsOfItsModel)
{
    WeaponBehaviour& first = MakeWeapon(SixShots);
    // A copy of the list; the second weapon has to find these same components on the model and add
    // none.
    const auto before = first.WeaponComponents();
    const WeaponBehaviour second(*m_definition, *m_model, m_ammo, WeaponBehaviour::NoSlot);
    EXPECT_EQ(second.WeaponComponents(), before);
}

// Firing

TEST_F(WeaponTest, FiresBurstsAndThenWaitsForAnotherPull)
{
    WeaponBehaviour& weapon = MakeWeapon(
        R"("m_burstData": {"m_active": true, "m_burstShots": 3, "m_burstCooldown": 0.1, "m_minBurstShots": 2},)" +
            std::string(SixShots),
        R"("m_cooldownLength": 0.5)", R"("m_firingType": "BURST")");
    // The first shot is below the two that a burst must fire, so the trigger cannot be let go; the
    // second reaches them.
    weapon.Trigger(false);
    EXPECT_FALSE(weapon.CanReleaseTrigger());
    Wait(0.1f);
    ASSERT_TRUE(weapon.CanTriggerWeapon(true));
    weapon.Trigger(true);
    EXPECT_TRUE(weapon.CanReleaseTrigger());
    Wait(0.1f);
    weapon.Trigger(true);
    // The third shot ends the burst, so the long cooldown follows in place of the 0.1 between
    // shots.
    EXPECT_FLOAT_EQ(weapon.CooldownTimer(), 0.5f);
    Wait(0.5f);
    // The argument tells a held trigger from a new pull, and only the latter starts another burst.
    EXPECT_FALSE(weapon.CanTriggerWeapon(true));
    EXPECT_TRUE(weapon.CanTriggerWeapon(false));
    EXPECT_EQ(weapon.AmmoCount(), 3);
}

TEST_F(WeaponTest, ChargesBeforeItFires)
{
    WeaponBehaviour& weapon =
        MakeWeapon(R"("m_delayData": {"m_active": true, "m_delayDuration": 0.5},)" + std::string(SixShots),
                   R"("m_cooldownLength": 0.8)");
    Step(1, 0.05f);
    EXPECT_FALSE(weapon.CanTriggerWeapon(false));
    m_input->Attacking = true;
    Step(1, 0.25f);
    m_input->Attacking = false; // it goes on all the same
    EXPECT_FALSE(weapon.CanReleaseTrigger());
    Step(1, 0.25f);
    ASSERT_TRUE(weapon.CanTriggerWeapon(false));
    weapon.Trigger(false);
    // The charge counts towards the cooldown: 0.8 - 0.5 = 0.3.
    EXPECT_FLOAT_EQ(weapon.CooldownTimer(), 0.3f);
    EXPECT_TRUE(weapon.CanReleaseTrigger());
}

// Ammunition

TEST_F(WeaponTest, ReloadsFromItsReserve)
{
    WeaponBehaviour& weapon = MakeWeapon(SixShots);
    EXPECT_EQ(weapon.AmmoCount(), 6);
    EXPECT_EQ(weapon.AmmoStored(), 14);
    Rounds().SetAmmoCount(0);
    Rounds().SetAmmoStored(4);
    EXPECT_FALSE(weapon.CanTriggerWeapon(false));
    Rounds().ReloadFinished();
    EXPECT_EQ(weapon.AmmoCount(), 4);
    EXPECT_EQ(weapon.AmmoStored(), 0);

    Rounds().SetAmmoCount(0);
    EXPECT_TRUE(Rounds().OutOfAmmo());
    weapon.SetUnlimitedAmmoBonus(true);
    EXPECT_FALSE(Rounds().OutOfAmmo());
    // With the bonus the clip fills from nothing and the reserve stays 0.
    Rounds().ReloadFinished();
    EXPECT_EQ(weapon.AmmoCount(), 6);
    EXPECT_EQ(weapon.AmmoStored(), 0);
}

TEST_F(WeaponTest, TakesWholeShotsOutOfCratesAndNoMoreThanFits)
{
    // A crate holds 10. At 3 a shot that rounds up to 12, four whole shots; at 0 a shot nothing is
    // taken. From 90 the reserve stops at 94, as the 6 in the clip count towards 100.
    const struct
    {
        int usage;
        int reserve;
        int expected;
    } Cases[] = {{3, 0, 12}, {1, 0, 10}, {0, 0, 0}, {1, 90, 94}};
    for (const auto& [usage, reserve, expected] : Cases)
    {
        MakeWeapon(R"("m_ammoData": {"m_active": true, "m_ammoPerClip": 6, "m_maxAmmo": 100, "m_crateAmountMedium": 10,
            "m_ammoUsagePerShot": )" +
                   std::to_string(usage) + "}");
        Rounds().SetAmmoStored(reserve);
        Rounds().IncrementAmmo(CrateItem::AmmoMedium, false, nullptr, nullptr);
        EXPECT_EQ(Rounds().AmmoStored(), expected) << usage << " a shot, " << reserve << " in reserve";
    }
}

TEST_F(WeaponTest, ReceivesAtMostAClipMoreThanItHoldsUnlessToldOtherwise)
{
    MakeWeapon(R"("m_ammoData": {"m_active": true, "m_ammoPerClip": 5, "m_maxAmmo": 20})");
    Rounds().SetAmmoCount(2);
    Rounds().SetAmmoStored(0);
    const auto reserveAfter = [this](int amount, bool ignoreMax) {
        Rounds().ReceiveAmmo(amount, ignoreMax);
        return Rounds().AmmoStored();
    };
    EXPECT_EQ(reserveAfter(4, false), 4);
    // The limit is 20 plus a clip of 5, less the 2 loaded, so 23. Told to ignore it, the reserve
    // takes all 100 more.
    EXPECT_EQ(reserveAfter(100, false), 23);
    EXPECT_EQ(reserveAfter(1, false), 23);
    EXPECT_EQ(reserveAfter(100, true), 123);
    EXPECT_EQ(Rounds().AmmoCount(), 2);
}

TEST_F(WeaponTest, HoldsMoreWithSpecialAmmunition)
{
    AmmoDefinition roomy;
    roomy.m_ammoCapacityMultiplier = 1.5f;
    m_ammo->SetWeaponSkinAmmo(&roomy);
    // A clip size of -1 puts the whole supply in the clip: 10 * 1.5 = 15, with no room for a
    // reserve.
    MakeWeapon(R"("m_ammoData": {"m_active": true, "m_ammoPerClip": -1, "m_maxAmmo": 10})");
    EXPECT_EQ(Rounds().AmmoCount(), 15);
    EXPECT_EQ(Rounds().ModifiedMaxStoredAmmo(), 0);
    m_ammo->SetWeaponSkinAmmo(nullptr);
}

TEST_F(WeaponTest, HoldsAsMuchAsItsOwnAmmunitionAllows)
{
    AmmoDefinition roomy;
    roomy.m_ammoCapacityMultiplier = 1.5f;
    m_ammo->SetWeaponBoostAmmo(&roomy); // of the weapon that was built before
    MakeWeapon(SixShots);
    m_ammo->SetWeaponBoostAmmo(nullptr);
    // This call has to bring the gun down to its own 20 again; with the boost back, the limit
    // becomes 20 * 1.5 = 30.
    m_weapon->OnSetAmmo();
    EXPECT_EQ(m_weapon->AmmoCount() + m_weapon->AmmoStored(), 20);

    m_ammo->SetWeaponBoostAmmo(&roomy);
    m_weapon->OnSetAmmo();
    EXPECT_EQ(Rounds().ModifiedMaxAmmo(), 30);
}

TEST_F(WeaponTest, LoadsRoundByRoundUntilItFires)
{
    WeaponBehaviour& weapon = MakeWeapon(R"("m_ammoData": {"m_active": true, "m_Type": "Discrete_Interuptable_Reload",
        "m_ammoPerClip": 6, "m_maxAmmo": 20})");
    auto& rounds = dynamic_cast<AmmoComponentInterruptableReload&>(Rounds());
    rounds.SetAmmoCount(0);
    rounds.SetAmmoStored(2);
    weapon.Reload();
    rounds.OnAmmoRecieved();
    EXPECT_EQ(weapon.AmmoCount(), 1);
    EXPECT_EQ(weapon.AmmoStored(), 1);
    // The shot spends the one loaded round and breaks off the reload, so the late round stays in
    // the reserve.
    weapon.Trigger(false);
    EXPECT_FALSE(weapon.Reloading());
    EXPECT_TRUE(rounds.Interrupted());
    rounds.OnAmmoRecieved(); // comes too late
    EXPECT_EQ(weapon.AmmoCount(), 0);
    EXPECT_EQ(weapon.AmmoStored(), 1);
}

TEST_F(WeaponTest, LoadsRoundByRoundIntoAClipThatHoldsAll)
{
    // Taken as a plain number, -1 would make an empty clip look full and no round would go in.
    MakeWeapon(R"("m_ammoData": {"m_active": true, "m_Type": "Discrete_Interuptable_Reload", "m_ammoPerClip": -1})");
    Rounds().SetAmmoCount(0);
    Rounds().SetAmmoStored(2);
    m_weapon->Reload();
    dynamic_cast<AmmoComponentInterruptableReload&>(Rounds()).OnAmmoRecieved();
    EXPECT_EQ(m_weapon->AmmoCount(), 1);
    EXPECT_EQ(m_weapon->AmmoStored(), 1);
}

TEST_F(WeaponTest, DrainsItsTankWhileTheTriggerIsHeld)
{
    MakeWeapon(R"("m_ammoData": {"m_active": true, "m_Type": "Continuous"})");
    dynamic_cast<AmmoComponentContinuous&>(Rounds()).SetAmmoConsumptionMultiplier(2.0f);
    m_weapon->Trigger(false);
    // Holding for 1.5 seconds uses up ammunition, and the same time after the release uses none.
    // Quarters are exact in binary, so the result can be compared without a tolerance.
    Step(6, 0.25f);
    m_weapon->OnTriggerReleased();
    Step(6, 0.25f);
    EXPECT_EQ(Rounds().AmmoExcact(), 7.0f);
}

// Hits

TEST_F(WeaponTest, BuildsUpOneHitFromAllItsParts)
{
    MakeWeapon(R"("m_pointBlankData": {"m_active": true, "m_pointBlankRange": 5, "m_pointBlankDamageMultiplier": 2},
        "m_dismemberData": {"m_active": true, "m_armDismemberChance": 1},
        "m_critHitData": {"m_active": true, "m_critChance": 0.1, "m_critDamageMultiplier": 10},
        "m_knockbackData": {"m_active": true, "m_knockbackAmount": 3},)" +
               std::string(Damage));
    // An elbow, and no critical hit; then another elbow, but the head goes.
    ScriptedRandom random({0.5f, 1, 0.5f, 0.5f, 1, 0.05f});
    // A depth of 5 is still point blank, and the height of 1 does not count, or the distance would
    // be about 5.1. So the damage is 100 * 2 = 200.
    AimAt({AddTarget({0, 1, 5})});
    m_weapon->Trigger(false);
    // Beyond the range the damage is 100 * 10 = 1000 and not 2000. The last draw, 0.05, is below
    // the critical chance of 0.1, and the head then replaces the elbows.
    AimAt({AddTarget({0, 0, 5.1f})});
    m_weapon->Trigger(false);

    ASSERT_EQ(m_hits->m_hits.size(), 2u);
    const DamageInfo& near = m_hits->m_hits[0];
    EXPECT_EQ(near.damageAmount, 200.0f);
    EXPECT_EQ(near.dismemberType, DismemberType::Elbows);
    EXPECT_EQ(near.knockbackInfo.Displacement, engine::Vector3(0, 0, 3));
    const DamageInfo& critical = m_hits->m_hits[1];
    EXPECT_EQ(critical.damageAmount, 1000.0f);
    EXPECT_EQ(critical.dismemberType, DismemberType::Head);
    EXPECT_FALSE(critical.pointBlank);
}

TEST_F(WeaponTest, KeepsADrawnMissForTheNextHit)
{
    MakeWeapon(R"("m_critHitData": {"m_active": true, "m_critChance": 0.1, "m_critDamageMultiplier": 10},)" +
               std::string(Damage));
    // 0.5 misses the chance of 0.1. Both shots that follow keep to that miss, since a fresh draw
    // would take the 0.05 and be critical; it is still there for the second CacheCrit.
    ScriptedRandom random({0.5f, 0.05f});
    auto& critical = *m_weapon->GetComponent<CriticalHitComponent>();
    AimAt({AddTarget({0, 0, 5})});
    EXPECT_FALSE(critical.CacheCrit());
    m_weapon->Trigger(false);
    m_weapon->Trigger(false);
    EXPECT_TRUE(critical.CacheCrit());
    m_weapon->Trigger(false);
    EXPECT_FALSE(m_hits->m_hits[0].isCriticalHit);
    EXPECT_FALSE(m_hits->m_hits[1].isCriticalHit);
    EXPECT_TRUE(m_hits->m_hits[2].isCriticalHit);
}

TEST_F(WeaponTest, SpreadsDamageOverTimeEvenWhenItIsPutAway)
{
    MakeWeapon(R"("m_targetDamageData": {"m_active": true, "m_damage": 100, "m_damageDuration": 1})");
    engine::SceneObject* target = AddTarget({0, 0, 5});
    AimAt({target});
    m_weapon->Trigger(false);
    EXPECT_TRUE(m_hits->m_hits.empty());
    m_model->SetActive(false);
    // Frames of 0.3 end at 0.3, 0.6, 0.9 and 1.2; the fourth runs past the one second but is not
    // paid in full, so the sum is 100 and not 120.
    Step(7, 0.3f);
    float sum = 0.0f;
    for (const DamageInfo& hit : m_hits->m_hits)
        sum += hit.damageAmount;
    EXPECT_EQ(m_hits->m_hits.size(), 4u);
    EXPECT_FLOAT_EQ(sum, 100.0f);

    m_weapon->Trigger(false);
    // One part lands, the fifth hit in all; once the target is switched off the rest is dropped.
    Step(1, 0.3f);
    target->SetActive(false); // back in its pool
    Step(3, 0.3f);
    EXPECT_EQ(m_hits->m_hits.size(), 5u);
}

TEST_F(WeaponTest, HitsNobodyOverTimeWhileTimeStandsStill)
{
    MakeWeapon(R"("m_targetDamageData": {"m_active": true, "m_damageDuration": 1})");
    AimAt({AddTarget({0, 0, 5})});
    m_weapon->Trigger(false);
    engine::Time::SetScale(0.0f);
    Step(3, 0.25f);
    // The scale is global and would otherwise hold for later tests.
    engine::Time::SetScale(1.0f);
    EXPECT_TRUE(m_hits->m_hits.empty());
}

TEST_F(WeaponTest, TakesLimbsByDistanceAndSoManyInAShot)
{
    MakeWeapon(Damage);
    Attach<ProximityDismemberComponent>(R"({"m_dismemberInfo": [{"AnimationOverride": "Never"},
        {"AnimationOverride": "Near", "MaxDistance": 5, "EffectLimit": 1}]})");
    // Depth 6 is too far, 5 is just near enough and uses up the limit of 1, so 4 gets nothing. The
    // second shot counts anew. The entry without a distance is not chosen.
    AimAt({AddTarget({0, 0, 6}), AddTarget({0, 0, 5}), AddTarget({0, 0, 4})});
    m_weapon->Trigger(false);
    m_weapon->Trigger(false);
    std::string deaths;
    for (const DamageInfo& hit : m_hits->m_hits)
        deaths += hit.deathAnimation + ' ';
    EXPECT_EQ(deaths, "Default Near Default Default Near Default ");
}

TEST_F(WeaponTest, AComponentWithoutARecordGoesByTheDefaults)
{
    MakeWeapon(Damage);
    // Attach passes no record to Init, so the chance of 0.1 is the component's own.
    EXPECT_EQ(Attach<CriticalHitComponent>().CritChance(), 0.1f);
}
