/*
 * Flies projectiles through the physics and checks where and how their flight ends. In the first
 * fixture a test adds parts to a template, and the first Take fills a pool with a single copy of
 * it, so parts added later would not reach the projectile. The test launches the copy and steps
 * on, while a witness on it notes each detonation. A second Take flies the same copy again, so it
 * must be back in the pool by then, and its notes run on. The second fixture fires from a weapon
 * and looks for the projectiles that appear.
 */
#include "BlastFixture.h"

#include "engine/physics/BoxCollider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/types/TypeBuilder.h"
#include "game/pools/GameObjectPool.h"
#include "support/ScriptedRandom.h"
#include "weapons/projectiles/AnimDrivenProjectileComponent.h"
#include "weapons/projectiles/ClusterBombProjectileComponent.h"
#include "weapons/projectiles/CollisionDetonateProjectileComponent.h"
#include "weapons/projectiles/DrunkenFlyingProjectileComponent.h"
#include "weapons/projectiles/ExpiringProjectileComponent.h"
#include "weapons/projectiles/ExplosiveProjectileComponent.h"
#include "weapons/projectiles/IndependentTargetedProjectileComponent.h"
#include "weapons/projectiles/NotifyOwnerProjectileComponent.h"
#include "weapons/projectiles/PenetratingProjectileComponent.h"
#include "weapons/projectiles/ProjectileBehaviour.h"
#include "weapons/projectiles/RicochetingProjectileComponent.h"
#include "weapons/projectiles/TargetedProjectileComponent.h"
#include "weapons/projectiles/TopOfArcDetonateComponent.h"
#include "weapons/projectiles/WeaponProjectileComponent.h"

using engine::Ref;
using engine::Rigidbody;
using engine::Vector3;
using testing::ElementsAre;
using testing::IsEmpty;

namespace
{

/// Remembers where its projectile detonated.
class FlightWitness : public ProjectileComponent
{
    ENGINE_TYPE_PLAIN(FlightWitness, ProjectileComponent)

public:
    void ProjectileDetonated() override { m_places.push_back(Transform().Position()); }

    std::vector<Vector3> m_places;
};

class Projectiles : public BlastTest
{
protected:
    // Layer masks in the JSON are 1 << 30, written out as 1073741824.
    static constexpr int WallLayer = 30;

    Projectiles()
    {
        m_pool.m_prefab = &m_template;
        // Without gravity a projectile keeps the velocity a test gives it. Parts that steer are
        // pointed at this body of the template, and the copy must end up with its own body in
        // their place.
        m_templateBody = &Add<Rigidbody>(m_template, R"("m_useGravity": false)");
        Add<ProjectileBehaviour>(m_template);
        Add<FlightWitness>(m_template);
    }

    /// The only one of its pool, made from the template as it is at the first call.
    ProjectileBehaviour& Take(const Vector3& position, const Vector3& velocity = {})
    {
        if (m_pool.Size() == 0)
            m_pool.Initialise(1);
        m_projectile = ProjectileBehaviour::TakeFrom(m_pool, m_weapon.get(), "Test");
        m_projectile->Transform().SetPosition(position);
        Body().SetVelocity(velocity);
        return *m_projectile;
    }
    Rigidbody& Body() const { return *m_projectile->GetComponent<Rigidbody>(); }
    const std::vector<Vector3>& Detonations() const { return m_projectile->GetComponent<FlightWitness>()->m_places; }
    // A projectile may be switched off before it is back in the pool, hence the steps that tests
    // take before a second Take.
    bool Flies() const { return m_projectile->GetObject()->ActiveSelf(); }
    bool FlyToItsEnd()
    {
        return StepUntil([this] { return !Flies(); });
    }
    static void BuildWall(const Vector3& position, const std::string& size)
    {
        SceneObject& wall = NewObject(position);
        wall.SetLayer(WallLayer);
        wall.SetTag("FlatWall");
        Add<engine::BoxCollider>(wall, "\"m_size\": " + size);
        wall.SetActive(true);
    }

    SceneObject& m_template = NewObject();
    Ref<Rigidbody> m_templateBody;
    GameObjectPool m_pool;
    Ref<ProjectileBehaviour> m_projectile;
};

TEST_F(Projectiles, DetonateOnEachOfTwoHitsInOneStepAndGoBackOnce)
{
    Add<CollisionDetonateProjectileComponent>(m_template, R"("m_detonateLayers": 1073741824)");
    // At a speed of 100 the two thin walls, 0.02 apart, are crossed within one physics step.
    BuildWall({0.0f, 50.0f, 20.0f}, "[4, 4, 0.01]");
    BuildWall({0.0f, 50.0f, 20.02f}, "[4, 4, 0.01]");
    Take({0.0f, 50.0f, 0.5f}, {0.0f, 0.0f, 100.0f}).LaunchProjectile();
    ASSERT_TRUE(FlyToItsEnd());
    Step(3);
    ASSERT_TRUE(m_projectile) << "the pool keeps it";
    EXPECT_EQ(Detonations().size(), 2u);
    // Had both hits sent it back, the pool would still have one to give after this Take.
    Take({});
    EXPECT_FALSE(m_pool.HasFreeObject());
}

TEST_F(Projectiles, DetonateOnWhatStandsAmongManyVolumes)
{
    Add<CollisionDetonateProjectileComponent>(m_template, R"("m_detonateLayers": 1073741824)");
    BuildWall({0.0f, 50.0f, 20.0f}, "[4, 4, 0.01]");
    // The slices stand from 19.5 to 20.45 around the wall at 20, so the search that finds the wall
    // meets many triggers as well. They are not put on the wall's layer and must not crowd it out.
    for (int i = 0; i < 20; ++i) // each of the dead brings some along
    {
        SceneObject& reach = NewObject({0.0f, 50.0f, 19.5f + 0.05f * static_cast<float>(i)});
        Add<engine::BoxCollider>(reach, R"("m_size": [4, 4, 0.01], "m_isTrigger": true)");
        reach.SetActive(true);
    }
    Take({0.0f, 50.0f, 0.5f}, {0.0f, 0.0f, 100.0f}).LaunchProjectile();
    EXPECT_TRUE(FlyToItsEnd());
}

TEST_F(Projectiles, ExpireWithoutABang)
{
    Add<ExpiringProjectileComponent>(m_template, R"("m_timer": 1)");
    Take({0.0f, 50.0f, 0.0f}).LaunchProjectile();
    // 0.8 and 0.8 make 1.6, past the timer of 1, but only 0.8 since the second launch; the last
    // 0.3 brings that to 1.1.
    Wait(0.8f);
    m_projectile->LaunchProjectile();
    Wait(0.8f);
    EXPECT_TRUE(Flies()) << "each launch starts the time anew";
    Wait(0.3f);
    EXPECT_TRUE(m_pool.HasFreeObject());
    EXPECT_THAT(Detonations(), IsEmpty());
}

TEST_F(Projectiles, DetonateAtTheTopOfTheirArc)
{
    m_templateBody->SetUsesGravity(true);
    Add<TopOfArcDetonateComponent>(m_template);
    // Upwards at 9.81 against a gravity of 9.81 the top comes after one second, 9.81 / 2 = 4.9
    // above the start.
    Take({0.0f, 50.0f, 0.0f}, {0.0f, 9.81f, 0.0f}).LaunchProjectile();
    ASSERT_TRUE(FlyToItsEnd());
    EXPECT_NEAR(Detonations().at(0).y, 54.9f, 0.5f);
}

TEST_F(Projectiles, FollowTheirCurveToWhereTheTargetWas)
{
    Add<AnimDrivenProjectileComponent>(m_template,
                                       R"("m_flightDuration": 1, "m_animCurve": [[0, 1], [0.5, 4], [1, 0]])");
    SceneObject& target = NewObject({10.0f, 49.0f, 20.0f});
    Take({0.0f, 50.0f, 0.0f}).LaunchProjectileAtTarget(&target);
    // The goal is fixed at launch, so moving the target changes nothing. Half way, the place is
    // half of 10 and 20 across; the heights 50, 53 and 49 are the target's 49 plus the curve's 1,
    // 4 and 0.
    target.Transform().SetPosition({});
    Step(26);
    EXPECT_LT(Distance(m_projectile->Transform().Position(), {5.0f, 53.0f, 10.0f}), 0.6f);
    Wait(1.0f);
    EXPECT_LT(Distance(m_projectile->Transform().Position(), {10.0f, 49.0f, 20.0f}), 0.01f);
    EXPECT_THAT(Detonations(), IsEmpty());
}

TEST_F(Projectiles, ThatAreDrunkClimbAndWobbleOnlyOnTheWayToFarTargets)
{
    // Kinematic, so that forces do not move it and the flight is left to the component.
    m_templateBody->SetKinematic(true);
    Add<DrunkenFlyingProjectileComponent>(m_template);
    for (const float distance : {15.0f, 60.0f})
    {
        SceneObject& target = NewObject({2.0f, 50.0f, distance});
        // The same copy flies both times, and the first flight may have left it turned.
        Take({0.0f, 50.0f, 0.0f}).Transform().SetRotation({});
        m_projectile->LaunchProjectileAtTarget(&target);
        float highest = 0.0f;
        ASSERT_TRUE(StepUntil([&] {
            highest = std::max(highest, m_projectile->Transform().Position().y - 50.0f);
            return m_pool.HasFreeObject();
        }));
        EXPECT_NEAR(highest, distance > 20.0f ? 2.1f : 0.0f, 0.3f);
        EXPECT_LT(Distance(Detonations().back(), target.Transform().Position()), 1.0f);
    }
    EXPECT_EQ(Detonations().size(), 2u);
}

TEST_F(Projectiles, SteerAtTheirTargetAndLetTheirWeaponHitIt)
{
    MakeWeapon(R"("m_targetDamageData": {"m_active": true, "m_damage": 5000})");
    SetField(*m_template.GetComponent<ProjectileBehaviour>(), "m_notifyOnDetonation", true);
    SetField(Add<TargetedProjectileComponent>(m_template), "m_grenadePhysics", m_templateBody);
    Add<NotifyOwnerProjectileComponent>(m_template);
    std::vector<size_t> kills;
    GameContext::Instance()->PlayerAttack->OnProjectileDetonatedEvent.Add(
        &Damage(),
        [&kills](WeaponBehaviour*, const PlayerAttack::Kills& killed, bool) { kills.push_back(killed.size()); });

    ZombieBehaviour& zombie = Spawn(40.0f, {}, 3.0f);
    Take({-1.0f, 5.0f, 37.0f}, {0.0f, 1.0f, 10.0f}).LaunchProjectileAtTarget(zombie.GetObject());
    // The expected 8 and 6 keep the level speed of 10, since 64 + 36 = 100; only its direction
    // turns, and the 1 upwards is left alone.
    EXPECT_LT(Distance(Body().Velocity(), {8.0f, 1.0f, 6.0f}), 0.01f) << "as fast as before, and rising as before";
    ASSERT_TRUE(FlyToItsEnd());
    EXPECT_TRUE(zombie.IsDead());
    EXPECT_THAT(kills, ElementsAre(1u));
}

TEST_F(Projectiles, EndAtTheirLaunchWhenTheTargetIsBehindThem)
{
    SetField(Add<TargetedProjectileComponent>(m_template), "m_grenadePhysics", m_templateBody);
    Add<ExpiringProjectileComponent>(m_template);
    // The target is one unit behind the start, so it detonates inside the launch call, before any
    // step.
    Take({0.0f, 50.0f, 10.0f}).LaunchProjectileAtTarget(&NewObject({0.0f, 50.0f, 9.0f}));
    EXPECT_EQ(Detonations().size(), 1u);
    Step(2);
    EXPECT_TRUE(m_pool.HasFreeObject());
    EXPECT_THAT(m_errors, IsEmpty()) << "no expiry is started on what is gone";
}

TEST_F(Projectiles, ThatHomeByThemselvesSinkOnceTheirZombieIsDead)
{
    SetField(Add<IndependentTargetedProjectileComponent>(m_template), "m_rigidbody", m_templateBody);
    ZombieBehaviour& zombie = Spawn(40.0f, {}, 3.0f);
    Take({0.0f, 1.0f, 10.0f}, {0.0f, 0.0f, 30.0f}).LaunchProjectileAtTarget(zombie.GetObject());
    const Vector3 homing = Body().Velocity();
    // Aimed at a zombie 30 ahead, it flies on at 10 in depth although it came with 30.
    EXPECT_NEAR(homing.x, 3.0f, 0.1f);
    EXPECT_EQ(homing.z, 10.0f);
    Damage().KillZombie(*zombie.GetObject());
    Wait(1.0f);
    // One second after the death only the height speed has changed, by 3 downwards; the course
    // across the ground is kept.
    EXPECT_LT(Distance(Body().Velocity(), homing - Vector3::Up() * 3.0f), 0.25f);
}

TEST_F(Projectiles, ThatPenetrateEndBeyondTheirRangeOrTheirTime)
{
    MakeWeapon("");
    Add<PenetratingProjectileComponent>(m_template, R"("m_range": 10)");
    // The start at depth 100 shows that the range counts from the launch and not from the player:
    // 0.2 seconds at 30 make 6, within 10, and the call is ignored; 0.5 seconds make 15, and it
    // ends.
    Take({0.0f, 50.0f, 100.0f}, {0.0f, 0.0f, 30.0f}).LaunchProjectile();
    Wait(0.2f);
    m_projectile->Detonate();
    EXPECT_TRUE(Flies());
    Wait(0.3f);
    m_projectile->Detonate();
    EXPECT_FALSE(Flies());

    Step(2);
    // Standing still it never gets out of range, so here time alone ends it.
    Take({0.0f, 50.0f, 0.0f}).LaunchProjectile();
    Wait(1.1f);
    EXPECT_FALSE(Flies());
    EXPECT_EQ(Detonations().size(), 2u);
}

TEST_F(Projectiles, RicochetFromWallToWallUntilTheirBouncesAreUsedUp)
{
    auto& ricochet = Add<RicochetingProjectileComponent>(m_template, R"("m_ricochetLayers": 1073741824)");
    SetField(ricochet, "m_rigidbody", m_templateBody);
    BuildWall({6.0f, 50.0f, 0.0f}, "[1, 4, 400]");
    BuildWall({-6.0f, 50.0f, 0.0f}, "[1, 4, 400]");
    // The expected places fit turns about 2.5 before the faces at 5.5 and -5.5: at x = 3, -3 and 3
    // again, which with equal speeds across and ahead means z = 3, 9 and 15.
    Take({0.0f, 50.0f, 0.0f}, {10.0f, 0.0f, 10.0f}).LaunchProjectile();
    ASSERT_TRUE(FlyToItsEnd());
    EXPECT_GT(Detonations().at(0).x, 2.0f);
    EXPECT_NEAR(Detonations().at(0).z, 15.0f, 3.0f) << "at the third touch";

    Step(2);
    Take({0.0f, 50.0f, 0.0f}, {10.0f, 0.0f, -10.0f}).LaunchProjectile();
    ASSERT_TRUE(FlyToItsEnd());
    // Flying the other way, it ends at its first touch, 3 units on, without using its bounces. The
    // note at 0 is still that of the first flight.
    EXPECT_NEAR(Detonations().at(1).z, -3.0f, 1.0f) << "it would come back at the player";
}

TEST_F(Projectiles, ScatterBombletsAheadAndSayWhenTheyRunOut)
{
    MakeWeapon("", 4);
    SceneObject& bomblet = NewObject();
    Add<Rigidbody>(bomblet);
    Add<engine::SphereCollider>(bomblet, R"("m_isTrigger": true)");
    Add<ProjectileBehaviour>(bomblet);
    Add<ExplosiveProjectileComponent>(bomblet);
    // At least 3.2 bomblets are wanted from a pool of 3, so it runs out whatever is drawn.
    auto& cluster = Add<ClusterBombProjectileComponent>(m_template, R"(
        "m_minNumberBomblets": 3.2, "m_maxNumberBomblets": 9, "m_minBombletsSpawnSpread": 4.5,
        "m_maxBombletsSpawnSpread": 9, "m_targetHeight": 2, "m_sizeOfBombletPrefabPool": 3)");
    SetField(cluster, "m_bombletFiringExplosionPrefab", Ref(NewExplosion({}, 60.0f).GetObject()->Parent()));
    // The pool lies inside the component, and the type's field list gives its address. Its prefab
    // has to be in place before Take makes the copy.
    static_cast<GameObjectPool*>(cluster.GetType().FindField("m_bombletePool")->In(&cluster))->m_prefab = &bomblet;
    const ZombieBehaviour& zombie = Spawn(30.0f);

    Take({0.0f, 50.0f, 30.0f}).Detonate();
    EXPECT_FALSE(zombie.IsDead()) << "the burst itself is harmless";
    const auto payloads = engine::FindComponents<ExplosiveProjectileComponent>();
    EXPECT_EQ(payloads.size(), 3u);
    for (const ExplosiveProjectileComponent* payload : payloads)
    {
        const Vector3 velocity = payload->GetComponent<Rigidbody>()->Velocity();
        EXPECT_EQ(payload->WeaponBehaviour(), m_weapon.get());
        EXPECT_FLOAT_EQ(velocity.y, -1.5f);
        // This is a circle of radius 5 around 5 ahead: depth speeds run from 0 to 10, so none
        // flies back towards the player.
        EXPECT_LE(Distance(velocity.XZ(), {0.0f, 5.0f}), 5.0f);
    }
    EXPECT_THAT(
        std::exchange(m_errors, {}),
        ElementsAre("WeaponProjectileComponent: Ran out of projectiles for Thing(Clone) consider uping the count"));
}

class Launchers : public BlastTest
{
protected:
    // `fields` ends the projectile's record after a comma, so it must not be empty.
    WeaponProjectileComponent& MakeLauncher(const std::string& fields)
    {
        MakeWeapon(R"("m_targetDamageData": {"m_active": true, "m_damage": 7000},
                      "m_ExplosiveProjectiletData": {"m_active": true, "m_explosiveShellPrefabName": "Grenade", )" +
                   fields + "}");
        m_weapon->OnEquip();
        return *m_weapon->GetComponent<WeaponProjectileComponent>();
    }
    std::vector<ProjectileBehaviour*> Launched()
    {
        Step(4); // a physics step
        return engine::FindComponents<ProjectileBehaviour>();
    }
};

TEST_F(Launchers, SendOneProjectileAtTheLastTargetWithTheWeaponsDamage)
{
    MakeLauncher(R"("m_projectileCount": 3, "m_explosionRadius": 4)");
    const WeaponTargets targets = {Spawn(40.0f).GetObject(), Spawn(42.0f).GetObject(), Spawn(44.0f).GetObject()};
    m_weapon->SetTargets(targets, targets);
    m_weapon->Trigger(false);
    EXPECT_EQ(Manager().Zombies().size(), 3u) << "the shot itself hurts nobody";
    const auto launched = Launched();
    // Neither the count of 3 nor the three targets make more than one.
    ASSERT_EQ(launched.size(), 1u);
    EXPECT_EQ(launched[0]->Target(), targets.back().get());
    const auto& payload = *launched[0]->GetComponent<ExplosiveProjectileComponent>();
    EXPECT_EQ(payload.DamageOverride(), 7000.0f);
    EXPECT_EQ(payload.RadiusOverride(), 4.0f);
    EXPECT_TRUE(StepUntil([this] { return !m_reports.empty(); }));
}

TEST_F(Launchers, ThatFireOnRequestIgnoreTheWeaponsShots)
{
    WeaponProjectileComponent& launcher = MakeLauncher(R"("m_manualFiring": true)");
    m_weapon->Trigger(false);
    EXPECT_THAT(Launched(), IsEmpty());
    launcher.ManualLaunch();
    const auto launched = Launched();
    ASSERT_EQ(launched.size(), 1u);
    // A launch on request hands over no damage and leaves -1, although the weapon has 7000.
    EXPECT_EQ(launched[0]->GetComponent<ExplosiveProjectileComponent>()->DamageOverride(), -1.0f);
}

} // namespace
