/*
 * Runs an armed player through crates, barrels, grenades, muzzle flashes and blood, and checks
 * what each leaves behind in the scene and in the ammo counts. Player input comes from the
 * scripted hands of the fixture, while crates and damage are triggered through their managers.
 * Explosions are observed through the zombie damage event, which has to be subscribed to before
 * anything blows up.
 */
#include "ArmedRun.h"

#include "engine/objects/Objects.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"
#include "support/ScriptedRandom.h"
#include "weapons/crates/WeaponCrate.h"
#include "weapons/crates/WeaponCrateManager.h"
#include "weapons/damage/DamageTargetComponent.h"
#include "weapons/projectiles/ExplosiveProjectileComponent.h"
#include "weapons/projectiles/GrenadeAttack.h"
#include "weapons/projectiles/PhysicsDrivenProjectileComponent.h"
#include "zombies/ZombieDamage.h"
#include "zombies/ZombieManager.h"

using engine::SceneObject;
using engine::Vector3;
using testing::IsEmpty;

namespace
{

class CrateAndExplosionTest : public ArmedRunTest
{
protected:
    /// What the next explosions of this kind kill.
    void CountKillsBy(ZombieDamage::DamageSource wanted)
    {
        // The lambda writes to the counters of this fixture, and the counts add up over all later
        // explosions of the wanted source. Other sources are ignored.
        Game().ZombieDamage->OnZombiesExploded.Add(
            &Attack(), [this, wanted](const auto& targets, ZombieDamage::DamageSource source, WeaponBehaviour*) {
                if (source != wanted)
                    return;
                ++m_explosions;
                // Targets can be empty or something other than a zombie, so only those with a
                // ZombieBehaviour count as kills.
                for (const auto& target : targets)
                    m_kills += target && target->template GetComponent<ZombieBehaviour>() ? 1 : 0;
            });
    }

    int m_explosions = 0;
    int m_kills = 0;
};

} // namespace

TEST_F(CrateAndExplosionTest, CratesComeAlongTheRoadAndFillAWeaponOnce)
{
    StartRun();
    Wait(1.0f);
    const auto crates = engine::FindComponents<WeaponCrate>();
    ASSERT_FALSE(crates.empty());
    // A crate may hold grenades or rounds for either weapon. Adding up all three stocks lets the
    // test pass whichever it draws.
    const auto rounds = [] {
        return Attack().PrimaryWeapon()->AmmoStored() + Attack().SecondaryWeapon()->AmmoStored() +
               Game().GrenadeAttack->Grenades();
    };
    const int before = rounds();
    SceneObject& crate = *crates.front()->GetObject();
    // The manager is handed the collider, not the crate, and has to find the crate from it.
    Game().WeaponCrateManager->CollectWeaponCrate(*crate.GetComponentInChildren<engine::Collider>());
    EXPECT_GT(rounds(), before);
    EXPECT_FALSE(Game().WorldManager->PropExists(crate));
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(CrateAndExplosionTest, BarrelsKillWhoeverStandsBesideThem)
{
    StartRun();
    CountKillsBy(ZombieDamage::DamageSource::BARREL);
    ZombieManager& zombies = *Game().ZombieManager;
    ASSERT_TRUE(StepUntil([&zombies] { return !zombies.Zombies().empty(); }));
    // A copy of the position, so the barrel is placed from where the zombie stood even if the list
    // changes.
    const Vector3 zombie = zombies.Zombies().front().Instance()->Transform().Position();
    Game().WorldManager->SpawnDestructibleProp(*zombies.ExplodingBarrelPrefab(), zombie + Vector3(1.5f, 0.0f, 0.0f));
    // The barrel just spawned is the last entry of the list; take it before anything else is
    // spawned.
    SceneObject& barrel = *Game().WorldManager->DestructibleProps().back().Instance();
    Game().WorldManager->DamageProp(barrel, 100.0f, false, nullptr, Attack().EquippedWeapon());
    // The explosion is counted a few steps after the damage, not within the call.
    Wait(0.2f);
    EXPECT_EQ(m_explosions, 1);
    EXPECT_GE(m_kills, 1);
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(CrateAndExplosionTest, AGrenadeIsSpentWhenTheHandLetsGoAndExplodesWhereItLands)
{
    StartRun();
    CountKillsBy(ZombieDamage::DamageSource::GRENADE);
    GrenadeAttack& grenades = *Game().GrenadeAttack;
    Wait(1.5f);
    EXPECT_EQ(grenades.Grenades(), 1);
    // Stays held for the next five seconds. After one step the throw has begun but the count is
    // still 1, because the grenade leaves the stock later in the motion. Holding on must not throw
    // a second one, hence exactly one explosion.
    m_hands->ThrowingGrenade = true;
    Step();
    EXPECT_TRUE(grenades.ThrowingGrenade());
    EXPECT_EQ(grenades.Grenades(), 1);
    Wait(5.0f);
    m_hands->ThrowingGrenade = false;
    EXPECT_EQ(grenades.Grenades(), 0);
    EXPECT_EQ(m_explosions, 1) << "there was only one";
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(CrateAndExplosionTest, AShotThatCutsIntoAThrowFlashesAtTheMuzzle)
{
    StartRun();
    Wait(1.5f);
    m_hands->ThrowingGrenade = true;
    Step();
    // Released after a single step, so that no new throw starts and the wait below can end.
    m_hands->ThrowingGrenade = false;
    ASSERT_TRUE(StepUntil([] { return !Game().GrenadeAttack->ThrowingGrenade(); }));
    const engine::Transform& muzzle =
        Attack().EquippedWeapon()->WeaponModel->FindBelowByTag("MuzzleFlashLocater")->Transform();
    // Measured in the player's own space. The player keeps running, so world positions would
    // differ even if the gun had not moved in the hands.
    const Vector3 lowered = Game().WorldManager->m_playerPhysics->Transform().InverseTransformPoint(muzzle.Position());
    int shots = 0;
    Attack().OnBulletFiredEvent.Add(&Attack(), [&](auto&&...) { ++shots; });
    m_hands->Attacking = true;
    // Stops at the step in which the first shot is fired, so the flash is compared with the muzzle
    // in that same frame.
    ASSERT_TRUE(StepUntil([&] { return shots > 0; }));
    const SceneObject* flash = engine::FindByName("Flash(Clone)");
    ASSERT_TRUE(flash);
    EXPECT_LT(engine::Distance(flash->Transform().Position(), muzzle.Position()), 0.01f);
    const Vector3 raised = Game().WorldManager->m_playerPhysics->Transform().InverseTransformPoint(muzzle.Position());
    EXPECT_GT(engine::Distance(lowered, raised), 0.1f) << "the gun is back before the eyes in the same frame";
}

TEST_F(CrateAndExplosionTest, ZombiesBleedWhereTheyAreHit)
{
    StartRun();
    const auto& zombies = Game().ZombieManager->Zombies();
    ASSERT_TRUE(StepUntil([&zombies] { return !zombies.empty(); }));
    SceneObject& zombie = *zombies.front().Instance();
    {
        // Twenty rolls of 0.99 keep the chance of a cut from coming up. The block bounds the life
        // of the scripted numbers, so the steps after it draw without them.
        const ScriptedRandom noCut(std::deque<float>(20, 0.99f)); // cuts have their own blood
        // A damage of 1000 is there to kill with one hit, as the blood looked for below is the
        // fatal kind.
        ASSERT_TRUE(
            Attack().EquippedWeapon()->GetComponent<DamageTargetComponent>()->DamageZombie(&zombie, 0, 1000.0f));
    }
    Step();
    const SceneObject* blood = engine::FindByName("BloodFatal(Clone)");
    ASSERT_TRUE(blood);
    EXPECT_LT((blood->Transform().Position() - zombie.Transform().Position()).Length(), 2.0f);
    Wait(2.0f);
    EXPECT_FALSE(engine::FindByName("BloodFatal(Clone)")) << "back in its pool";
}

TEST_F(CrateAndExplosionTest, AnExtraPushOnlyCountsForItsOwnGrenade)
{
    StartRun();
    GrenadeAttack& grenades = *Game().GrenadeAttack;
    grenades.SetBonusRadius(2.0f);
    SceneObject& hand = *SceneObject::Create("Hand");
    hand.Transform().SetPosition({0.0f, 2.0f, 30.0f});
    // The hand is a bare object two metres up, so the throw needs no animation and no held button.
    // The last argument is the extra push, 20 to the side.
    grenades.SpawnGrenadeThrow(hand, {20.0f, 0.0f, 0.0f});
    const auto& flight = *engine::FindComponent<PhysicsDrivenProjectileComponent>();
    EXPECT_NEAR(flight.GetComponent<engine::Rigidbody>()->Velocity().x, 20.0f, 2.0f);
    // The push must show in the speed of the body but not in Force(), the setting of the
    // component; kept there, it would add up in later throws of the same object.
    EXPECT_LT(flight.Force().x, 2.0f);
    // The bonus works as a factor: 2.0 gives an override of twice the default explosion distance.
    EXPECT_EQ(flight.GetComponent<ExplosiveProjectileComponent>()->RadiusOverride(),
              2.0f * grenades.DefaultExplosionDistance());
}
