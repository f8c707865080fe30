/*
 * Checks the parts that weapons are made of, such as splash, ammo, critical hits, explosive rounds
 * and knockback, on a real rifle in a running game. The fixture stops the player, so zombies
 * spawned at a given distance can be aimed at without the player running into them. Attach adds a
 * component to the rifle the way the weapon expects it, and the tests then fire, or call
 * DamageZombie directly, and look at health, ammo or the recorded hit. Data handed to Attach is
 * often changed afterwards, which works because the components read it while they run.
 */
#include "ArmedRun.h"

#include "content/spawning/ZombieSpawnDefinition.h"
#include "content/zombies/ZombieDefinition.h"
#include "engine/data/ObjectJson.h"
#include "engine/objects/Objects.h"
#include "engine/physics/Rigidbody.h"
#include "engine/picture/LineRenderer.h"
#include "graphics/lines/LineTracer.h"
#include "profile/SpecialAmmoHelpers.h"
#include "text/SmartText.h"
#include "weapons/WeaponLevelChoice.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/ammo/Ammo.h"
#include "weapons/ammo/AmmoComponent.h"
#include "weapons/ammo/AmmoPickup.h"
#include "weapons/ammo/AmmoRechargeComponent.h"
#include "weapons/ammo/AmmoRecoveryComponent.h"
#include "weapons/damage/BalancedDamageComponent.h"
#include "weapons/damage/CriticalHitComponent.h"
#include "weapons/damage/DamageTargetComponent.h"
#include "weapons/damage/FocusingCriticalHitComponent.h"
#include "weapons/damage/KnockbackCollateralComponent.h"
#include "weapons/targeting/SplashComponent.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

#include <gtest/gtest.h>

namespace
{

/// Remembers the last hit.
class LastHit : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(LastHit, WeaponComponent)

public:
    // Keeps a copy, so the values can still be read after the call. Tests hold a reference to
    // m_info and see each new hit through it.
    void PostZombieDamaged(engine::SceneObject&, const DamageInfo& info) override { m_info = info; }

    DamageInfo m_info;
};

/// The player stands with the rifle in hand, and the test says what it aims at.
class WeaponComponentTest : public ArmedRunTest
{
protected:
    void SetUp() override
    {
        ArmedRunTest::SetUp();
        // The rifle goes into the first slot and the pistol into the second, which the test of
        // lent weapons relies on.
        StartRun(Rifle, Pistol);
        // Only the movement is switched off; the rest of the game runs on, so distances ahead of
        // the player stay as they were set.
        Game().PlayerMovement->SetEnabled(false);
        Wait(2.0f);
    }

    static WeaponBehaviour& Weapon() { return *Attack().EquippedWeapon(); }

    // The component is added to the model, initialised and only then entered in the weapon's list,
    // so the weapon never calls one that is not ready. The data has to outlive its use, as tests
    // change it after this call and expect the change to count.
    template <typename Kind>
    static Kind& Attach(const WeaponComponentData* data = nullptr)
    {
        Kind* component = Weapon().WeaponModel->AddComponent<Kind>();
        component->Init(&Weapon(), data);
        Weapon().WeaponComponents().push_back(component);
        return *component;
    }
    // Both distances are measured from the player. With the two chances at zero the zombie stands
    // upright instead of lying or eating.
    static ZombieBehaviour& Spawn(float ahead, float aside = 0.0f)
    {
        ZombieSpawnData wanted;
        wanted.NewZombiePos = Weapon().PlayerPhysics->Transform().Position() + engine::Vector3(aside, 0.0f, ahead);
        wanted.ZombieProx = ZombieProxy::Easy;
        wanted.LyingDownChanceOverride = wanted.EatingChanceOverride = 0.0f;
        return *Game().ZombieManager->SpawnZombie(wanted)->GetComponent<ZombieBehaviour>();
    }
    static void AimAt(const ZombieBehaviour& zombie) { Weapon().SetTargets({zombie.GetObject()}, {}); }
};

} // namespace

TEST_F(WeaponComponentTest, EverySecondBulletOfTheRifleLeavesATrailThatFades)
{
    // Without targets the shots fly straight ahead, so the trail's length can be read from its z
    // values alone.
    Weapon().SetTargets({}, {});
    // Only the first call passes false, the later ones true. Three shots leave two trails, so it
    // is the first and the third that have one.
    for (int shot = 0; shot < 3; ++shot)
        Weapon().Trigger(shot > 0);
    const auto tracers = engine::FindComponents<LineTracer>();
    ASSERT_EQ(tracers.size(), 2u);
    const auto& line = *tracers.front()->GetComponent<engine::LineRenderer>();
    EXPECT_NEAR(line.Point(line.PointCount() - 1).z - line.Point(0).z, 50.0f, 1.0f);
    Wait(0.2f);
    EXPECT_FALSE(engine::FindComponent<LineTracer>());
}

TEST_F(WeaponComponentTest, SplashAndPiercingAddEachTargetOnce)
{
    // The second zombie is 1.5 from the first and so within the splash radius of 2. The third
    // stands 4 behind it in the line of fire. The fourth is 5 away from the first and 3 from the
    // third, out of reach of both effects.
    const ZombieBehaviour &first = Spawn(5.0f), &beside = Spawn(5.0f, 1.5f), &behind = Spawn(9.0f);
    Spawn(9.0f, 3.0f);
    AimAt(first);
    EXPECT_EQ(Weapon().GetZombiesToDamageWithShot(), (WeaponTargets{first.GetObject()}));

    SplashData splash;
    Attach<SplashComponent>(&splash);
    splash.m_splashDamageRadius = 2.0f;
    // The expected order shows how the list is built: the target itself, then whoever the bullet
    // goes on to, and last those caught by the splash.
    Attack().ForceEquipAmmoType(AmmoType::PIERCING);
    EXPECT_EQ(Weapon().GetZombiesToDamageWithShot(),
              (WeaponTargets{first.GetObject(), behind.GetObject(), beside.GetObject()}));
}

TEST_F(WeaponComponentTest, RoundsComeBackAtTheirRateAndNeverWithoutOne)
{
    AmmoRechargeData recharge;
    Attach<AmmoRechargeComponent>(&recharge);
    Weapon().AmmoComponent()->SetAmmoStored(0);
    // At the default rate 2.5 seconds give two whole rounds, and the half-finished third does not
    // show. With the rate at zero, it must not be completed either.
    Wait(2.5f);
    EXPECT_EQ(Weapon().AmmoStored(), 2);
    recharge.m_ammoRechargeRate = 0.0f;
    Wait(1.0f);
    EXPECT_EQ(Weapon().AmmoStored(), 2);
}

TEST_F(WeaponComponentTest, ARoundIsLeftInTheDeadAndCanBeTakenBackOnce)
{
    AmmoRecoverData recovery;
    auto& component = Attach<AmmoRecoveryComponent>(&recovery);
    ZombieBehaviour& zombie = Spawn(4.0f);
    // Calls the component directly with a made-up hit, so that only the chance and the fatal flag
    // decide. The zombie itself is not hurt by this.
    const auto roundLeftBy = [&](bool fatal) {
        DamageInfo hit;
        hit.fatal = fatal;
        component.PostZombieDamaged(*zombie.GetObject(), hit);
        return zombie.GetComponentInChildren<AmmoPickup>();
    };
    EXPECT_FALSE(roundLeftBy(true)) << "without a chance";
    // Now a round is certain to be left, but only by a hit that kills.
    recovery.m_chanceToRecoverAmmo = 1.0f;
    EXPECT_FALSE(roundLeftBy(false));

    // A real kill this time. The limit of twenty shots keeps the test from running on if the
    // zombie does not die.
    for (int shot = 0; shot < 20 && zombie.CurrentHealth() > 0.0f; ++shot)
        Weapon().GetComponent<DamageTargetComponent>()->DamageZombie(zombie.GetObject(), 0);
    const AmmoPickup* round = zombie.GetComponentInChildren<AmmoPickup>();
    ASSERT_TRUE(round);
    // Starting from zero, the count after the pickup is exactly what was taken back. The player
    // has to run again to get to the body.
    Weapon().AmmoComponent()->SetAmmoStored(0);
    Game().PlayerMovement->SetEnabled(true);
    ASSERT_TRUE(StepUntil([] { return Weapon().AmmoStored() > 0; }));
    EXPECT_EQ(Weapon().AmmoStored(), 1);
    EXPECT_FALSE(round->GetObject()->ActiveInHierarchy());
}

TEST_F(WeaponComponentTest, TheTinOfWhoeverFallsIsSeenOnceTheyAreDown)
{
    constexpr int MoreThanThereAre = 7;
    AmmoRecoverData recovery;
    recovery.m_chanceToRecoverAmmo = 1.0f;
    Attach<AmmoRecoveryComponent>(&recovery);
    for (int i = 0; i < MoreThanThereAre; ++i)
    {
        const ZombieBehaviour& zombie = Spawn(12.0f);
        // Enough damage to kill with one hit, so each pass leaves a pickup.
        Weapon().GetComponent<DamageTargetComponent>()->DamageZombie(zombie.GetObject(), 0, 1000.0f);
        const AmmoPickup* pickup = zombie.GetComponentInChildren<AmmoPickup>();
        ASSERT_TRUE(pickup);
        const engine::SceneObject& tin = *pickup->GetObject()->FindBelowByName("Tin");
        // The tin stays hidden while the body is still falling and is shown once 1.3 more seconds
        // have passed. Later passes may get a tin that was shown before, which has to be hidden
        // again first.
        Step(2);
        EXPECT_FALSE(tin.ActiveInHierarchy()) << i;
        Wait(1.3f);
        EXPECT_TRUE(tin.ActiveInHierarchy()) << i;
        Game().ZombieManager->DestroyZombie(*zombie.GetObject());
    }
}

TEST_F(WeaponComponentTest, BalancedDamageFollowsTheHealthOfThoseAhead)
{
    ZombieDefinition weak, strong;
    weak.m_health = 50.0f;
    strong.m_health = 200.0f;
    ZombieSpawnSection ahead;
    ahead.m_zombieDefinitions.resize(2);
    ahead.m_zombieDefinitions[0].m_zombieDefinition = &weak;
    ahead.m_zombieDefinitions[1].m_zombieDefinition = &strong;
    // Points to a local, so it must be reset before the test ends; otherwise later tests would
    // read a section that is gone.
    ZombieSpawnDefinition::TempOverride = &ahead;
    auto& balance = Attach<BalancedDamageComponent>();
    const auto damageBy = [&](const std::string& whom) {
        // The type changes with each call, and OnEquip has to come after it, because that is where
        // the component takes in the new setting.
        engine::OverwriteFromJson(R"({"m_damagePercentage": 0.5, "m_Zombietype": ")" + whom + "\"}", balance);
        balance.OnEquip();
        DamageInfo hit;
        hit.damageAmount = 7.0f;
        balance.TargetDamaged(*Weapon().WeaponModel, hit);
        EXPECT_TRUE(hit.ignoreArmour);
        return hit.damageAmount;
    };
    // Half of the health ahead: 50 gives 25, 200 gives 100, and the average of 125 gives 62.5.
    // With nobody ahead there is no health to go by, and the hit keeps its 7.
    EXPECT_EQ(damageBy("Weakest"), 25.0f);
    EXPECT_EQ(damageBy("Strongest"), 100.0f);
    EXPECT_EQ(damageBy("Average"), 62.5f);
    ahead.m_zombieDefinitions.clear();
    EXPECT_EQ(damageBy("Average"), 7.0f) << "the weapon's own";
    ZombieSpawnDefinition::TempOverride = nullptr;
}

TEST_F(WeaponComponentTest, ExplosiveRoundsAlsoHurtThoseWhoStandClose)
{
    const ZombieBehaviour &hit = Spawn(8.0f), &close = Spawn(8.0f, 1.0f), &far = Spawn(8.0f, 4.0f);
    const float closeHealth = close.CurrentHealth(), farHealth = far.CurrentHealth();
    Attack().ForceEquipAmmoType(AmmoType::EXPLOSIVE);
    Weapon().GetComponent<DamageTargetComponent>()->DamageZombie(hit.GetObject(), 0);
    // The round bursts a little after it hits, so the neighbours are hurt only after a wait. One
    // unit aside is close enough, four are not.
    Wait(0.2f);
    EXPECT_LT(close.CurrentHealth(), closeHealth);
    EXPECT_EQ(far.CurrentHealth(), farHealth);
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

TEST_F(WeaponComponentTest, WhoeverSurvivesAnExplosiveRoundIsAsDangerousAsBefore)
{
    const ZombieBehaviour& zombie = Spawn(8.0f);
    Attack().ForceEquipAmmoType(AmmoType::EXPLOSIVE);
    const WeaponDefinition& rifle = Weapon().Definition();
    SpecialAmmoHelpers::SetSelectedAmmo(rifle.m_class, rifle.m_weaponIndex, AmmoType::EXPLOSIVE, true);
    auto& damage = *Weapon().GetComponent<DamageTargetComponent>();
    const float health = zombie.CurrentHealth();
    // The first round goes into a neighbour and the second two frames later into the zombie. One
    // frame after that, the first has burst and the second has not, which is the moment the next
    // two checks need.
    damage.DamageZombie(Spawn(8.0f, 1.0f).GetObject(), 0, 1.0f);
    Step(2);
    damage.DamageZombie(zombie.GetObject(), 0, 1.0f);
    Step();
    EXPECT_LT(zombie.CurrentHealth(), health) << "the other one's round has burst";
    EXPECT_FALSE(zombie.CanKillPlayer()) << "its own is yet to do so";
    // Once its own round has burst too, a zombie that survives must be able to kill again. The
    // damage of 1 keeps it alive until then.
    Wait(0.2f);
    EXPECT_FALSE(zombie.IsDead());
    EXPECT_TRUE(zombie.CanKillPlayer());
}

TEST_F(WeaponComponentTest, AnExplosiveRoundHurtsAlsoWhenAllExplosionsAreOut)
{
    constexpr int MoreThanThereAre = 40;
    const ZombieBehaviour &wounded = Spawn(8.0f), &killed = Spawn(8.0f, 6.0f);
    const WeaponDefinition& rifle = Weapon().Definition();
    SpecialAmmoHelpers::SetSelectedAmmo(rifle.m_class, rifle.m_weaponIndex, AmmoType::EXPLOSIVE, true);
    Attack().ForceEquipAmmoType(AmmoType::EXPLOSIVE);
    auto& damage = *Weapon().GetComponent<DamageTargetComponent>();
    // No frame passes in this loop, so none of these rounds can finish and free its explosion for
    // another. They go into zombies 30 ahead, far from the two that are looked at.
    for (int round = 0; round < MoreThanThereAre; ++round)
        damage.DamageZombie(Spawn(30.0f).GetObject(), 0, 1.0f);
    const float health = wounded.CurrentHealth();
    damage.DamageZombie(wounded.GetObject(), 0, 1.0f);
    // Without an explosion to wait for, the damage has to come at once, with no step in between.
    // For the same reason the zombie is not held harmless in the meantime.
    EXPECT_LT(wounded.CurrentHealth(), health);
    EXPECT_TRUE(wounded.CanKillPlayer());
    EXPECT_TRUE(damage.DamageZombie(killed.GetObject(), 0, 1000.0f));
    EXPECT_TRUE(killed.IsDead());
}

TEST_F(WeaponComponentTest, AnExplodingBulletHoldsBackItsPushOnlyForThoseWhoAreThrownAtOthers)
{
    const WeaponDefinition& rifle = Weapon().Definition();
    SpecialAmmoHelpers::SetSelectedAmmo(rifle.m_class, rifle.m_weaponIndex, AmmoType::EXPLOSIVE, true);
    Attack().ForceEquipAmmoType(AmmoType::EXPLOSIVE);
    const DamageInfo& hit = Attach<LastHit>().m_info;
    auto& damage = *Weapon().GetComponent<DamageTargetComponent>();
    const ZombieBehaviour& zombie = Spawn(5.0f);
    const float health = zombie.CurrentHealth();

    damage.DamageZombie(zombie.GetObject(), 0);
    // Nothing is taken off at the moment of the hit. The whole damage waits in
    // delayedExplosionDamage, while the push already applies.
    EXPECT_EQ(zombie.CurrentHealth(), health);
    EXPECT_EQ(hit.damageAmount, 0.0f);
    EXPECT_GT(hit.delayedExplosionDamage, 0.0f);
    EXPECT_EQ(hit.knockbackInfo.ApplyTo, KnockBackInfo::ApplyOn::All);

    Attach<KnockbackCollateralComponent>();
    // Initialised again so that the damage component sets itself up with the knockback component
    // in place. From then on the push is held back as well and moves to the delayed knockback.
    damage.Init(&Weapon(), nullptr);
    damage.DamageZombie(zombie.GetObject(), 0);
    EXPECT_EQ(hit.knockbackInfo.ApplyTo, KnockBackInfo::ApplyOn::None);
    EXPECT_EQ(hit.delayedExplosionKnockback.ApplyTo, KnockBackInfo::ApplyOn::All);
}

TEST_F(WeaponComponentTest, TheWeaponDipsAtWhoeverStandsLower)
{
    ZombieBehaviour& zombie = Spawn(12.0f);
    // Neither its own movement nor gravity may change the zombie's place, as the angle below
    // depends on its exact height and distance.
    zombie.SetEnabled(false);
    zombie.GetComponent<engine::Rigidbody>()->SetKinematic(true);
    const engine::Transform& aim = Weapon().WeaponModel->FindBelowByTag("WeaponLookatNode")->Transform();
    Wait(1.0f);
    EXPECT_NEAR(aim.Forward().y, 0.0f, 0.01f);
    zombie.Transform().SetPosition(zombie.Transform().Position() - engine::Vector3(0.0f, 0.5f, 0.0f));
    Wait(1.0f);
    // Half a unit lower at a distance of 12 is a slope of about -0.042. For so small an angle the
    // forward direction's y is practically the same number.
    EXPECT_NEAR(aim.Forward().y, -0.5f / 12.0f, 0.01f);
}

TEST_F(WeaponComponentTest, FocusGrowsOnOneTargetAndReplacesLuck)
{
    Attach<FocusingCriticalHitComponent>();
    // Standing still, the zombie remains the one target for the whole 2.2 seconds in which the
    // focus grows to its full value.
    Spawn(12.0f).SetEnabled(false);
    Wait(2.2f);
    // The focus takes the place of the component that decides by luck, so the critical hit below
    // cannot be down to chance.
    EXPECT_FALSE(Weapon().GetComponent<CriticalHitComponent>());
    EXPECT_EQ(Weapon().WeaponModel->GetComponentInChildren<SmartText>()->GetText(), "Crit: %100");
    const DamageInfo& hit = Attach<LastHit>().m_info;
    Weapon().Trigger(false);
    EXPECT_TRUE(hit.isCriticalHit);
}

TEST_F(WeaponComponentTest, AWeaponThatTheLevelLendsIsNoWorseThanTheOther)
{
    const WeaponDefinition& rifle = Weapon().Definition();
    Profile().SetValue(ProfileKeys::WeaponLevel(rifle.m_weaponIndex), 0);
    Profile().SetValue(ProfileKeys::WeaponLevel(Attack().SecondaryWeapon()->Definition().m_weaponIndex), 1);
    EXPECT_EQ(ChooseWeaponLevel(rifle, 0), 0);
    // Slot 0 is now marked as filled by the level. The rifle's own level 0 is then raised to the 1
    // of the other weapon. Asked without a slot, the same rifle keeps its own level.
    Profile().SetValue(ProfileKeys::RunWeaponSlotForced(0), rifle.m_weaponIndex);
    EXPECT_EQ(ChooseWeaponLevel(rifle, 0), 1);
    EXPECT_EQ(ChooseWeaponLevel(rifle, WeaponBehaviour::NoSlot), 0);
}
