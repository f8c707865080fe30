#include "ZombieFixture.h"

#include "engine/picture/Material.h"
#include "engine/picture/SkinnedMeshRenderer.h"
#include "game/StaticGameEventHub.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{

using enum ZombieState;

class ZombieLife : public ZombieTest
{};

TEST_F(ZombieLife, HearsThePlayerAndHuntsThem)
{
    ZombieBehaviour& zombie = Spawn(20.0f);
    Wait(1.0f);
    EXPECT_EQ(zombie.State(), IDLE) << "the player is too far away";
    PutPlayer(zombie.Transform().Position().z - 9.0f);
    Step();
    EXPECT_EQ(zombie.State(), ALERT);
    Wait(2.0f);
    const float distance = DistanceToPlayer(zombie);
    EXPECT_LT(distance, 8.0f);
    EXPECT_GT(Dot(zombie.Forward(),
                  zombie.Transform().Position() - GameContext::Instance()->PlayerMovement->Transform().Position()),
              0.0f)
        << "its forward axis leads away from the player";
    ASSERT_TRUE(StepUntil([&] { return zombie.State() == ATTACKING; }));
    EXPECT_LE(DistanceToPlayer(zombie), zombie.ZombieDefinition()->m_attackRadius);
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(ZombieLife, ShotsAndExplosionsWakeTheRest)
{
    ZombieBehaviour& idle = Spawn(30.0f);
    ZombieBehaviour& lying = Spawn(34.0f, {.LyingDownChanceOverride = 1.1f, .StandupDistance = 5.0f});
    ZombieBehaviour& eating = Spawn(38.0f, {.StandupDistance = 5.0f, .EatingChanceOverride = 1.1f});
    EXPECT_THAT((std::vector{idle.State(), lying.State(), eating.State()}), ElementsAre(IDLE, LYING_DOWN, EATING));
    Wait(1.0f);
    EXPECT_LT(lying.HeadTransform()->Transform().Position().y, 0.8f);
    for (ZombieBehaviour* zombie : {&idle, &lying, &eating})
        zombie->OnBulletFired(35.0f);
    EXPECT_THAT((std::vector{idle.State(), lying.State(), eating.State()}), ElementsAre(ALERT, GETTING_UP, GETTING_UP));
    Wait(4.0f);
    EXPECT_THAT((std::vector{lying.State(), eating.State()}), ElementsAre(IDLE, IDLE));
    EXPECT_GT(lying.HeadTransform()->Transform().Position().y, 1.2f) << "it is on its feet";
    Damage().OnZombiesExploded.Raise({}, ZombieDamage::DamageSource::BARREL, nullptr);
    EXPECT_EQ(lying.State(), ALERT);
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(ZombieLife, FallsWhenAHitKillsIt)
{
    std::vector<std::string> told;
    Manager().OnZombieDamaged.Add(&Manager(),
                                  [&](ZombieBehaviour&, bool dead) { told.push_back(dead ? "dying" : "hit"); });
    Manager().OnZombieKilled.Add(&Manager(), [&](engine::SceneObject&) { told.push_back("killed"); });
    Manager().OnCriticalHit.Add(&Manager(), [&] { told.push_back("critical"); });

    ZombieBehaviour& zombie = Spawn(20.0f);
    engine::SceneObject& object = *zombie.GetObject();
    DamageInfo graze = Hit(60.0f);
    Damage().WeaponDamageZombie(object, graze);
    EXPECT_FALSE(graze.fatal);
    EXPECT_TRUE(zombie.RecentlyDamaged());
    EXPECT_EQ(zombie.State(), ALERT);
    Wait(0.6f);
    EXPECT_FALSE(zombie.RecentlyDamaged());

    const float before = zombie.Transform().Position().z;
    DamageInfo kill = Hit(60.0f);
    kill.isCriticalHit = true;
    kill.knockbackInfo = {.ApplyTo = KnockBackInfo::ApplyOn::All, .Displacement = {0.0f, 0.0f, 2.0f}, .Duration = 0.5f};
    Damage().WeaponDamageZombie(object, kill);
    EXPECT_TRUE(kill.fatal);
    EXPECT_THAT(told, ElementsAre("hit", "dying", "killed", "critical"));
    EXPECT_THAT(Manager().Zombies(), IsEmpty());
    Wait(2.0f);
    EXPECT_LT(zombie.HeadTransform()->Transform().Position().y, 0.6f) << "it lies on the ground";
    EXPECT_NEAR(zombie.Transform().Position().z - before, 2.0f, 0.2f);
    Damage().WeaponDamageZombie(object, kill);
    EXPECT_EQ(told.size(), 4u) << "the dead feel nothing";

    PutPlayer(30.0f);
    Step(3);
    EXPECT_FALSE(zombie.IsActivated()) << "it went back to its pool";
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(ZombieLife, BeginsAnewAfterEachReturnToThePool)
{
    ZombieBehaviour* zombie = &Spawn(20.0f);
    const engine::Material burn;
    engine::Material& fire = zombie->AddMaterialInstance(burn);
    EXPECT_EQ(&zombie->AddMaterialInstance(burn), &fire) << "one is enough";
    const size_t dressed = zombie->GetBodyMeshRenderer()->SharedMaterials().size();
    engine::SceneObject& arm = *zombie->GetBodypartLocation(ZombieBody::BodyPart::RightArm);
    zombie->RemoveLimb(arm);
    zombie->SetWaypoint({50.0f, 0.0f, 20.0f});
    zombie->PlayStunnedAnimation(false);
    Step();
    EXPECT_LT(arm.Transform().LocalScale().x, 0.01f);
    EXPECT_EQ(zombie->GetCollisionResult(0.2f), ZombieBehaviour::CollisionResult::GLANCE);

    engine::SceneObject& object = *zombie->GetObject();
    Manager().DestroyZombie(object);
    EXPECT_FALSE(object.ActiveSelf());
    EXPECT_LT(object.Transform().Position().y, -1000.0f);
    for (int i = 0; i < 60 && !zombie->IsActivated(); ++i)
        Spawn(20.0f);
    ASSERT_TRUE(zombie->IsActivated());
    EXPECT_EQ(arm.Transform().LocalScale(), Vector3::One());
    EXPECT_LT(zombie->GetBodyMeshRenderer()->SharedMaterials().size(), dressed);
    EXPECT_FALSE(zombie->Stunned());
    EXPECT_EQ(zombie->GetCollisionResult(0.2f), ZombieBehaviour::CollisionResult::DEATH);
    EXPECT_EQ(zombie->GetCollisionResult(-0.9f), ZombieBehaviour::CollisionResult::GLANCE);
    EXPECT_EQ(zombie->GetCollisionResult(1.1f), ZombieBehaviour::CollisionResult::IGNORE);
}

TEST_F(ZombieLife, ArmourTakesItsShareOfAHit)
{
    ZombieDefinition armoured, helmeted, both;
    armoured.m_bodyArmour = both.m_bodyArmour = true;
    helmeted.m_helmet = both.m_helmet = true;
    ZombieBehaviour& zombie = Spawn(20.0f);
    const auto damage = [&](const ZombieDefinition& kind, bool critical) {
        zombie.SetZombieDefinition(&kind);
        DamageInfo info = Hit(100.0f);
        info.isCriticalHit = critical;
        return Damage().GetZombieDamageAccountingForArmour(zombie, info);
    };
    EXPECT_EQ(damage(armoured, false), 50.0f);
    EXPECT_EQ(damage(armoured, true), 50.0f);
    EXPECT_EQ(damage(helmeted, false), 100.0f);
    EXPECT_EQ(damage(both, true), 25.0f);
}

TEST_F(ZombieLife, FallsFromHeightsAndGetsUp)
{
    ZombieBehaviour& zombie = Spawn(20.0f);
    zombie.Transform().SetPosition({0.0f, 6.0f, 20.0f});
    ASSERT_TRUE(StepUntil([&] { return zombie.State() == FALLING; }));
    ASSERT_TRUE(StepUntil([&] { return zombie.State() == GETTING_UP; }));
    EXPECT_LT(zombie.Transform().Position().y, 0.3f);
    EXPECT_TRUE(StepUntil([&] { return zombie.State() == IDLE; }));
}

} // namespace
