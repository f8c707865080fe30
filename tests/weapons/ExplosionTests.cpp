/*
 * Sets off explosions among spawned zombies and checks who dies, how the bodies fly and how long a
 * delayed blast waits. The base class notes the number of dead from each report, so m_reports
 * tells how many reports came as well as what they said; a blast that kills nobody still adds a
 * zero. Some tests call ApplyExplosion themselves, while those about pools and timers let frames
 * pass until a report arrives.
 */
#include "BlastFixture.h"

#include "engine/particles/ParticleSystem.h"
#include "game/pools/GameObjectPool.h"
#include "player/dying/PlayerDeath.h"
#include "weapons/explosions/DetonationTimerOverrideComponent.h"
#include "weapons/explosions/ExplosionGroupData.h"
#include "weapons/explosions/ExplosionRecycler.h"
#include "weapons/explosions/ExplosionTimerScale.h"
#include "weapons/explosions/GibbingByDistanceExplosion.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{

class Explosions : public BlastTest
{
protected:
    /// Seconds.
    float TimeUntilReport()
    {
        int frames = 0;
        // Old reports are dropped first, so only a new one ends the loop. If none comes, it gives
        // up after 200 frames and the result is 4 seconds, which no test expects.
        for (m_reports.clear(); m_reports.empty() && frames < 200; ++frames)
            Step();
        return static_cast<float>(frames) * 0.02f;
    }
};

TEST_F(Explosions, ReachTheCornersOfTheirBoxAndTheirPrimaryTarget)
{
    // This one is 3.8 away along both axes, about 5.4 in a straight line: beyond the radius of 4,
    // but within a box that reaches 4 to each side. The next is 4.5 away on one axis and outside
    // both.
    ZombieBehaviour& corner = Spawn(33.8f, {}, 3.8f);
    ZombieBehaviour& outside = Spawn(34.5f);
    ZombieBehaviour& primary = Spawn(45.0f);
    Explosion& explosion = NewExplosion({0.0f, 0.0f, 30.0f}, 4.0f, R"("m_damage": 1)");
    explosion.ApplyExplosion();
    EXPECT_TRUE(explosion.HitAnyone);
    EXPECT_THAT(explosion.Targets, IsEmpty()) << "survivors are not listed";

    explosion.SetDamage(10000.0f);
    // Stands 15 away from the middle, so it can be hit only because it is named here.
    explosion.PrimaryTarget = primary.GetObject();
    explosion.ApplyExplosion();
    EXPECT_THAT((std::vector{corner.IsDead(), outside.IsDead(), primary.IsDead()}), ElementsAre(true, false, true));
    EXPECT_THAT(m_reports, ElementsAre(0, 2));
}

TEST_F(Explosions, DoNotKillAgainWhomAnotherHasTornApart)
{
    ZombieBehaviour& zombie = Spawn(30.0f);
    Explosion& explosion = NewExplosion({0.0f, 0.0f, 30.0f}, 4.0f);
    explosion.PrimaryTarget = zombie.GetObject();
    zombie.ApplyDamage(10000.0f, {});
    // The zombie is killed, torn apart and moved to the list of the dead before the blast, which
    // still holds it as its primary target and must not count it again.
    zombie.Explode(ImpactForce::LargestImpact, true, false);
    Manager().MoveZombieToDeadList(*zombie.GetObject());
    explosion.ApplyExplosion();
    EXPECT_THAT(m_reports, ElementsAre(0));
}

TEST_F(Explosions, HitNobodyAfterThePlayersDeathAndForgetTheirLastKills)
{
    Spawn(30.0f);
    Explosion& explosion = NewExplosion({0.0f, 0.0f, 30.0f}, 4.0f);
    explosion.ApplyExplosion();
    ASSERT_EQ(explosion.Targets.size(), 1u);

    // A second zombie is needed, as the first is already dead and could not show that anyone was
    // spared.
    const ZombieBehaviour& spared = Spawn(30.0f);
    GameContext::Instance()->PlayerDeath->SetAlive(false);
    explosion.ApplyExplosion();
    EXPECT_FALSE(spared.IsDead());
    // The kill from the first blast must not linger in the list when the second one hits nobody.
    EXPECT_THAT(explosion.Targets, IsEmpty());
    EXPECT_FALSE(explosion.HitAnyone);
}

TEST_F(Explosions, ThrowTheDeadAwayAndLeaveNobodyStanding)
{
    std::vector<ZombieBehaviour*> zombies;
    for (const float distance : {1.0f, 3.0f, 5.0f, 7.0f}) // one in each band
        zombies.push_back(&Spawn(30.0f + distance));
    // No chance of gibbing, so that the bodies stay whole and their heads can be measured.
    NewExplosion({0.0f, 0.0f, 30.0f}, 8.0f, R"("m_otherTargetGibChanceOverride": 0)").ApplyExplosion();
    Wait(1.5f);
    for (const ZombieBehaviour* zombie : zombies)
    {
        // Measured from the zombie's own position. A height between -0.1 and 0.5 means that it
        // lies down, and more than 2 along z that it flew away from the blast, which went off on
        // its near side.
        const Vector3 head = zombie->HeadTransform()->Transform().Position() - zombie->Transform().Position();
        EXPECT_NEAR(head.y, 0.2f, 0.3f);
        EXPECT_GT(head.z, 2.0f);
    }
}

TEST_F(Explosions, OfTwoRoundsInOneZombieThrowItOnce)
{
    ZombieBehaviour& zombie = Spawn(30.0f);
    const auto burst = [&] {
        Explosion& round = NewExplosion({}, 3.0f, R"("m_primaryTargetGibChanceOverride": 0)");
        round.PrimaryTarget = zombie.GetObject();
        round.SetFollowTarget(zombie.Chest());
        round.ApplyExplosion();
    };
    const auto flownTo = [&] { return zombie.HeadTransform()->Transform().Position().z; };
    burst();
    Wait(0.2f);
    const float before = flownTo();
    // The head began near z = 30, so the body must already be flying when the second round bursts.
    ASSERT_GT(before, 31.0f);
    burst();
    Wait(0.2f);
    // The second burst must not pull the body back to where it started. It kills nobody new, hence
    // the zero in the reports.
    EXPECT_GT(flownTo(), before);
    EXPECT_THAT(m_reports, ElementsAre(1, 0));
}

TEST_F(Explosions, GibByDistanceOnlyAtTheirMiddle)
{
    const auto& explosion = NewExplosion<GibbingByDistanceExplosion>({}, 10.0f);
    // Gibbing is certain at 0.9 from the middle of a blast of radius 10, and already impossible at
    // exactly 1.0.
    EXPECT_EQ(explosion.GetGibChanceForTarget(NewObject({0.9f, 0.0f, 0.0f})), 1.0f);
    EXPECT_EQ(explosion.GetGibChanceForTarget(NewObject({1.0f, 0.0f, 0.0f})), 0.0f);
}

TEST_F(Explosions, OfAGroupReportOnceEvenWhenOneIsLost)
{
    Spawn(30.0f);
    Spawn(40.0f);
    std::vector<Explosion*> members;
    for (const float z : {30.0f, 40.0f, 50.0f})
    {
        members.push_back(&NewExplosion({0.0f, 0.0f, z}, 2.0f));
        // Asking again with the same source and weapon yields the same group, so these three
        // blasts end up together.
        ExplosionGroupData::GetInstance(Explosion::DamageSource::BARREL, nullptr)
            ->AddExplosionInstance(*members.back());
    }
    members[0]->ApplyExplosion();
    EXPECT_THAT(m_reports, IsEmpty());
    // The third blast will never go off. Its loss has to count as done, or the group would wait
    // for it and never report the two kills of the others.
    engine::DestroyNow(members[2]->GetObject());
    members[1]->ApplyExplosion();
    EXPECT_THAT(m_reports, ElementsAre(2));
}

TEST_F(Explosions, DoNotTakeTheirGroupIntoTheNextLevel)
{
    // Held weakly, so that the test does not itself keep the group alive across the restart.
    const std::weak_ptr group = ExplosionGroupData::GetInstance(Explosion::DamageSource::BARREL, nullptr);
    Restart();
    EXPECT_TRUE(group.expired());
}

TEST_F(Explosions, FromAPoolGoOffOnceForEachLoanAndWaitAsLongAsTheirWeaponAsks)
{
    GameObjectPool pool;
    // The explosion sits on a child object, so the template is its parent, and the recycler goes
    // on that root.
    pool.m_prefab = NewExplosion({}, 1.0f).GetObject()->Parent();
    Add<ExplosionRecycler>(*pool.m_prefab);
    // With a single copy in the pool, each later loan hands out the same object, and the reference
    // taken below stays the right one.
    pool.Initialise(1);
    GameObjectPoolReference loan = pool.AllocateGameObject();
    Explosion& explosion = *loan.Instance()->GetComponentInChildren<Explosion>();
    EXPECT_THAT(m_reports, IsEmpty()) << "whoever took it has yet to place it";
    Wait(1.0f);
    EXPECT_EQ(m_reports.size(), 1u);

    // Set while the loan is still out. The new delay shows its effect with the next loan.
    explosion.SetExplosionDelay(0.3f);
    loan.Dispose();
    loan = pool.AllocateGameObject();
    EXPECT_NEAR(TimeUntilReport(), 0.3f, 0.03f);

    WeaponBehaviour& weapon = MakeWeapon("");
    // The override sits on the weapon's model and is found through the damage source set below.
    // Its 0.8 seconds then win over the 0.3 set before.
    Add<DetonationTimerOverrideComponent>(*weapon.WeaponModel, R"("m_minDelayOverride": 0.8)");
    explosion.SetWeaponDamageSource(&weapon);
    loan.Dispose();
    loan = pool.AllocateGameObject();
    EXPECT_NEAR(TimeUntilReport(), 0.8f, 0.03f);
}

TEST_F(Explosions, WaitLongerTheFurtherAwayTheyStick)
{
    struct Case
    {
        std::string scale;
        float distance, seconds;
    };
    const std::string usual = R"("m_minDistance": 10, "m_maxDistance": 30, "m_minDelay": 0.2, "m_maxDelay": 1)";
    // Between the two distances the delay grows evenly: 20 is halfway from 10 to 30, which gives
    // 0.2 + 0.5 * 0.8 = 0.6. Beyond them it stays at the nearest end. Equal distances leave no
    // span to divide by, and the minimum delay applies.
    const Case cases[] = {
        {usual, 10.0f, 0.2f},
        {usual, 20.0f, 0.6f},
        {usual, 45.0f, 1.0f},
        {R"("m_minDistance": 10, "m_maxDistance": 10, "m_minDelay": 0.2, "m_maxDelay": 1)", 20.0f, 0.2f},
        {R"("m_minDistance": 10, "m_maxDistance": 30, "m_maxDelay": 1)", 5.0f, 0.0f},
    };
    for (const Case& tried : cases)
    {
        Explosion& explosion = NewExplosion({}, 1.0f);
        SceneObject& root = *explosion.GetObject()->Parent();
        // Switched off until the recycler and the scale are connected, so that neither wakes up
        // with its references still empty.
        root.SetActive(false);
        auto& scale = Add<ExplosionTimerScale>(root, tried.scale);
        SetField(scale, "m_explosion", engine::Ref<Explosion>(&explosion));
        auto& recycler = Add<ExplosionRecycler>(root);
        SetField(recycler, "m_explosionTimerScale", engine::Ref<ExplosionTimerScale>(&scale));
        root.SetActive(true);
        recycler.OnActivated();
        // The place where it sticks is known only after the activation, so the delay has to be
        // worked out later than that.
        explosion.SetFollowTarget(&NewObject({0.0f, 0.0f, tried.distance}));
        // The tolerance is one and a half frames. Even a blast without delay needs one frame to
        // report, which counts as 0.02 seconds.
        EXPECT_NEAR(TimeUntilReport(), tried.seconds, 0.03f) << tried.scale << " at " << tried.distance;
        EXPECT_FLOAT_EQ(explosion.Transform().Position().z, tried.distance);
    }
}

} // namespace
