#include "ZombieFixture.h"

#include "companions/behaviour/HumanCompanionBehaviour.h"
#include "content/companions/CompanionDefinition.h"
#include "content/zombies/ZombieAnimationSet.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/physics/BoxCollider.h"
#include "engine/picture/Material.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/SkinnedMeshRenderer.h"
#include "game/StaticGameEventHub.h"
#include "game/props/SlantedCorners.h"
#include "game/world/Layers.h"
#include "player/dying/PlayerDeath.h"
#include "player/dying/PlayerLastChance.h"
#include "weapons/damage/ImpactForce.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{

using enum ZombieState;

using ZombieLife = ZombieTest;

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
    const engine::Ref<engine::Material> fire = &zombie->AddMaterialInstance(burn);
    EXPECT_EQ(&zombie->AddMaterialInstance(burn), fire) << "one is enough";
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
    EXPECT_FALSE(fire) << "the pool would fill up with them";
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

TEST_F(ZombieLife, GetsUpAgainWhenItFallsAsItLies)
{
    ZombieBehaviour& zombie = Spawn(20.0f, {.LyingDownChanceOverride = 1.1f, .StandupDistance = 1.0f});
    zombie.Transform().SetPosition({0.0f, 6.0f, 20.0f});
    ASSERT_TRUE(StepUntil([&] { return zombie.State() == FALLING; }));
    ASSERT_TRUE(StepUntil([&] { return zombie.State() == IDLE; }));
    EXPECT_GT(zombie.Height(), 1.2f);
}

TEST_F(ZombieLife, IsHitInTheAirAndFallsOn)
{
    const KnockBackInfo shove{.ApplyTo = KnockBackInfo::ApplyOn::All, .Displacement = {0, 0, 1}, .Duration = 1.0f};
    ZombieBehaviour &shoved = Spawn(20.0f, {}, -2.0f), &killed = Spawn(20.0f, {}, 2.0f);
    const auto headOf = [](const ZombieBehaviour& zombie) { return zombie.HeadTransform()->Transform().Position().y; };
    for (ZombieBehaviour* zombie : {&shoved, &killed})
        zombie->Transform().SetPosition(zombie->Transform().Position() + Vector3::Up() * 6.0f);
    ASSERT_TRUE(StepUntil([&] { return shoved.State() == FALLING && killed.State() == FALLING; }));
    float heads[] = {headOf(shoved), headOf(killed)};
    shoved.ApplyDamage(1.0f, shove);
    Damage().KillZombie(*killed.GetObject());
    for (int frame = 0; frame < 35; ++frame)
    {
        Step();
        const float before[] = {std::exchange(heads[0], headOf(shoved)), std::exchange(heads[1], headOf(killed))};
        ASSERT_LT(before[0] - heads[0], 0.4f) << "it lies down in the air, " << frame;
        ASSERT_LT(before[1] - heads[1], 0.4f) << "it is on the ground at once, " << frame;
    }
    EXPECT_LT(shoved.Transform().Position().y, 3.0f) << "the shove holds it up";
    Wait(2.0f);
    EXPECT_LT(headOf(killed), 0.5f);
}

TEST_F(ZombieLife, WalksOnAfterAHitAsItGetsUp)
{
    ZombieBehaviour& lying = Spawn(40.0f, {.LyingDownChanceOverride = 1.1f});
    ZombieBehaviour& eating = Spawn(45.0f, {.EatingChanceOverride = 1.1f});
    for (ZombieBehaviour* zombie : {&lying, &eating})
    {
        zombie->OnBulletFired(50.0f);
        ASSERT_TRUE(StepUntil([&] { return zombie->Height() > 1.3f; }));
        ASSERT_EQ(zombie->State(), GETTING_UP);
        zombie->ApplyDamage(1.0f, {});
        Wait(2.0f);
        EXPECT_GT(zombie->Speed(), 0.0f);
        EXPECT_FALSE(StandsIdle(*zombie)) << "it glides";
    }
}

TEST_F(ZombieLife, WalksOnAfterAHitAtItsMealAndAnotherAsItGetsUp)
{
    ZombieBehaviour& zombie = Spawn(45.0f, {.EatingChanceOverride = 1.1f});
    zombie.ApplyDamage(1.0f, {});
    zombie.OnBulletFired(50.0f);
    ASSERT_TRUE(StepUntil([&] { return zombie.Height() > 1.3f; }));
    ASSERT_EQ(zombie.State(), GETTING_UP);
    zombie.ApplyDamage(1.0f, {});
    Wait(2.0f);
    EXPECT_GT(zombie.Speed(), 0.0f);
    EXPECT_FALSE(StandsIdle(zombie)) << "it glides";
}

TEST_F(ZombieLife, ReachesForNobodyWhileItLiesOrFalls)
{
    ZombieBehaviour& lying = Spawn(20.0f, {.LyingDownChanceOverride = 1.1f, .StandupDistance = 1.0f});
    ZombieBehaviour& falling = Spawn(25.0f);
    falling.Transform().SetPosition({0.0f, 3.0f, 25.0f});
    ASSERT_TRUE(StepUntil([&] { return falling.State() == FALLING; }));
    lying.OnPlayerEnterAttackRadius();
    falling.OnPlayerEnterAttackRadius();
    ASSERT_TRUE(StepUntil([&] { return falling.Height() < 0.5f; }));
    Wait(0.6f);
    EXPECT_LT(lying.Height(), 0.8f);
    EXPECT_LT(falling.Height(), 0.8f);
}

TEST_F(ZombieLife, GetsUpToTheEndAfterAShockAndWalksOn)
{
    ZombieBehaviour& zombie = Spawn(40.0f, {.LyingDownChanceOverride = 1.1f});
    zombie.OnBulletFired(50.0f);
    zombie.PlayStunnedAnimation(false);
    ASSERT_TRUE(StepUntil([&] { return zombie.Height() > 1.3f; }));
    zombie.ExitStunned();
    ASSERT_TRUE(StepUntil([&] { return zombie.Speed() > 0.0f; }));
    Wait(1.0f);
    EXPECT_FALSE(StandsIdle(zombie)) << "it glides";
}

TEST_F(ZombieLife, TakesNothingUnfinishedIntoItsNextLife)
{
    ZombieBehaviour& zombie = Spawn(20.0f, {.LyingDownChanceOverride = 1.1f, .StandupDistance = 1.0f});
    const std::string& getUp = zombie.ZombieAnimations()->GetGetUpAnim(0);
    ASSERT_EQ(zombie.AnimationComponent()->ClipSpeed(getUp), 0.0f);
    Reuse(zombie);
    EXPECT_EQ(zombie.AnimationComponent()->ClipSpeed(getUp), 1.0f);

    const KnockBackInfo shove{.ApplyTo = KnockBackInfo::ApplyOn::All, .Displacement = {0, 0, 1}, .Duration = 5.0f};
    Step();
    zombie.ApplyDamage(1.0f, shove);
    ASSERT_TRUE(zombie.BeingKnockedBack());
    zombie.SetWaypoint({50.0f, 0.0f, 20.0f});
    zombie.AnimationComponent()->Transform().SetLocalScale(Vector3::One() * 1.2f);
    zombie.ScaleToOne(-1.0f);
    zombie.Transform().SetRotation(engine::Quaternion::Euler(0.0f, 90.0f, 0.0f));
    Reuse(zombie);
    EXPECT_FALSE(zombie.BeingKnockedBack());
    EXPECT_EQ(zombie.Transform().LocalScale(), Vector3::One());
    EXPECT_EQ(zombie.Transform().Forward(), Vector3::Forward());
    zombie.InstantFacePlayer();
    EXPECT_GT(zombie.Forward().z, 0.99f) << "it is after the player, not on its old way";
    Step();
    zombie.ApplyDamage(1.0f, shove);
    EXPECT_TRUE(zombie.BeingKnockedBack()) << "it may flinch at once";
}

TEST_F(ZombieLife, GetsItsOwnMeshesBack)
{
    ZombieBehaviour& zombie = Spawn(20.0f);
    const auto& renderers = zombie.SkinnedMeshRenderers();
    ASSERT_GE(renderers.size(), 2u);
    const engine::Mesh *body = renderers[0]->SharedMesh(), *second = renderers[1]->SharedMesh();
    zombie.ReplaceMesh(0, std::make_unique<engine::Mesh>());
    zombie.ReplaceMesh(1, std::make_unique<engine::Mesh>());
    const engine::Ref<engine::Mesh> half = renderers[1]->SharedMesh();
    EXPECT_EQ(renderers[0]->SharedMesh(), body);
    EXPECT_NE(half.get(), second);
    Reuse(zombie);
    EXPECT_EQ(renderers[1]->SharedMesh()->Data()->indices.size(), second->Data()->indices.size()) << "in other clothes";
    EXPECT_FALSE(half);
}

TEST_F(ZombieLife, LosesAddedMaterialsAlsoWhereItHasRoomForMore)
{
    ZombieBehaviour& zombie = Spawn(20.0f);
    zombie.SetMaterialCount(zombie.BaseMaterialCount() + 1);
    zombie.AddMaterialInstance(engine::Material());
    Reuse(zombie);
    EXPECT_EQ(std::ssize(zombie.GetBodyMeshRenderer()->SharedMaterials()), zombie.BaseMaterialCount());
}

TEST_F(ZombieLife, LooksAgainAfterADeathByABlow)
{
    ZombieBehaviour& zombie = Spawn(20.0f);
    EXPECT_TRUE(engine::Send(*zombie.GetObject(), "StartMeleeDeath"));
    EXPECT_TRUE(zombie.IsDead());
    EXPECT_EQ(zombie.Height(), 2.0f) << "it has no head to go by";
    Reuse(zombie);
    EXPECT_TRUE(zombie.HeadTransform());
    EXPECT_FALSE(zombie.CeaseFacing());
}

TEST_F(ZombieLife, KeepsItsGripWhenItGrabsWhileGettingUp)
{
    ZombieBehaviour& zombie = Spawn(1.2f, {.LyingDownChanceOverride = 1.1f, .StandupDistance = 5.0f});
    ASSERT_TRUE(StepUntil([&] { return zombie.State() == GETTING_UP; }));
    GameContext::Instance()->PlayerLastChance->StartLastChance(zombie);
    Wait(0.8f);
    EXPECT_TRUE(zombie.AnimationComponent()->IsPlaying(zombie.ZombieAnimations()->GetLastChanceStruggleAnim(1)));
}

TEST_F(ZombieLife, KeepsItsGripWhenLightningJumpsToIt)
{
    ZombieBehaviour& zombie = Spawn(1.2f);
    GameContext::Instance()->PlayerLastChance->StartLastChance(zombie);
    Wait(0.8f);
    zombie.PlayStunnedAnimation(true);
    Wait(0.2f);
    zombie.ExitStunned();
    Step();
    EXPECT_TRUE(zombie.AnimationComponent()->IsPlaying(zombie.ZombieAnimations()->GetLastChanceStruggleAnim(1)));
}

TEST_F(ZombieLife, KeepsItsGripAndBitesOnThoughItCameRunningJustNow)
{
    ZombieBehaviour &holding = Spawn(1.2f, {.NewZombieSpeed = 5.0f}), &biting = Spawn(3.0f, {.NewZombieSpeed = 5.0f});
    GameContext::Instance()->PlayerLastChance->StartLastChance(holding);
    biting.KillPlayer(0, 0, false);
    Wait(1.5f);
    EXPECT_TRUE(holding.AnimationComponent()->IsPlaying(holding.ZombieAnimations()->GetLastChanceStruggleAnim(1)));
    EXPECT_TRUE(biting.AnimationComponent()->IsPlaying(ZombieBehaviour::GetKillAnimation(0, 0, false)));
}

TEST_F(ZombieLife, LiesAndEatsOnWhenThePlayerDies)
{
    ZombieBehaviour& lying = Spawn(12.0f, {.LyingDownChanceOverride = 1.1f, .StandupDistance = 1.0f});
    ZombieBehaviour& eating = Spawn(15.0f, {.StandupDistance = 1.0f, .EatingChanceOverride = 1.1f});
    Step();
    GameContext::Instance()->PlayerDeath->BeginZombieDeath(nullptr, false, 0);
    for (int frame = 0; frame < 50; ++frame, Step())
    {
        ASSERT_LT(lying.Height(), 0.8f) << frame;
        ASSERT_LT(eating.Height(), 1.2f) << frame;
    }
}

TEST_F(ZombieLife, LiesWhereItHasFallenWhenThePlayerDies)
{
    ZombieBehaviour& zombie = Spawn(20.0f);
    zombie.Transform().SetPosition({0.0f, 3.0f, 20.0f});
    ASSERT_TRUE(StepUntil([&] { return zombie.State() == FALLING; }));
    ASSERT_TRUE(StepUntil([&] { return zombie.Height() < 0.6f; }));
    GameContext::Instance()->PlayerDeath->BeginZombieDeath(nullptr, false, 0);
    Step(2);
    EXPECT_LT(zombie.Height(), 0.8f);
    EXPECT_TRUE(StepUntil([&] { return zombie.State() == GETTING_UP; }));
}

TEST_F(ZombieLife, GoesOnBeatingAgainstABusAfterAHit)
{
    const auto* bus = engine::Assets::Load<engine::SceneObject>("level_environment", "Props/Bus");
    engine::Instantiate(*bus, {0.0f, 0.0f, 10.0f}, {});
    ZombieBehaviour& zombie = Spawn(20.0f);
    zombie.NoticePlayer();
    ASSERT_TRUE(StepUntil([&] { return zombie.State() == STAND_STILL; }));
    DamageInfo hit = Hit(1.0f);
    hit.knockbackInfo = {.ApplyTo = KnockBackInfo::ApplyOn::Surviving, .Displacement = {0.0f, 0.0f, 0.1f}};
    Damage().WeaponDamageZombie(*zombie.GetObject(), hit);
    Wait(3.0f);
    EXPECT_EQ(zombie.State(), STAND_STILL);
    EXPECT_TRUE(zombie.AnimationComponent()->IsPlaying(zombie.ZombieAnimations()->GetBangPropAnim()));
}

TEST_F(ZombieLife, WalksOnAfterItsMeal)
{
    ZombieBehaviour& zombie = Spawn(40.0f, {.EatingChanceOverride = 1.1f});
    zombie.OnBulletFired(20.0f);
    ASSERT_TRUE(StepUntil([&] { return zombie.State() == IDLE; }));
    Wait(1.0f);
    EXPECT_GT(zombie.Speed(), 0.0f);
    EXPECT_TRUE(zombie.AnimationComponent()->IsPlaying());
}

TEST_F(ZombieLife, IsShovedAndDiesOfItsWoundOnTheGroundWithoutLeapingUp)
{
    ZombieBehaviour& lying = Spawn(20.0f, {.LyingDownChanceOverride = 1.1f, .StandupDistance = 1.0f});
    ZombieBehaviour& rising = Spawn(25.0f, {.LyingDownChanceOverride = 1.1f, .StandupDistance = 1.0f});
    ZombieBehaviour& eating = Spawn(30.0f, {.StandupDistance = 1.0f, .EatingChanceOverride = 1.1f});
    int knockbacks = 0;
    const auto listening = StaticGameEventHub::OnZombieKnockback.Add([&](auto&&...) { ++knockbacks; });
    Step();
    rising.OnBulletFired(30.0f);
    for (const auto& [zombie, highest] : {std::pair(&rising, 0.9f), {&lying, 0.7f}, {&eating, 1.2f}})
    {
        const ZombieState state = zombie->State();
        SCOPED_TRACE(static_cast<int>(state));
        const auto staysLow = [&, zombie, highest](int frames) {
            for (int frame = 0; frame < frames; ++frame, Step())
                ASSERT_LT(zombie->Height(), highest) << frame;
        };
        const float before = zombie->Transform().Position().z;
        zombie->ApplyDamage(1.0f,
                            {.ApplyTo = KnockBackInfo::ApplyOn::All, .Displacement = {0, 0, 1}, .Duration = 0.3f});
        staysLow(25);
        EXPECT_NEAR(zombie->Transform().Position().z - before, 1.0f, 0.2f);
        EXPECT_EQ(std::exchange(knockbacks, 0), 1);
        EXPECT_EQ(zombie->State(), state);

        zombie->ApplyDamage(1000.0f, {});
        zombie->Die({.isCriticalHit = true});
        EXPECT_TRUE(zombie->AnimationComponent()->IsPlaying(zombie->ZombieAnimations()->GetHeadShotAnim()));
        staysLow(100);
        EXPECT_LT(zombie->Height(), 0.4f);
    }
}

TEST_F(ZombieLife, DiesWhereItLiesAlsoOfADogOrAnArrow)
{
    CompanionDefinition dog;
    dog.m_attackZombieAnimGroup = "Dog";
    dog.m_randomZombieDeathAnim = true;
    auto* animal = engine::SceneObject::Create("Dog")->AddComponent<CompanionBehaviour>();
    animal->m_companionDefinition = &dog;
    const KnockBackInfo arrow{.ApplyTo = KnockBackInfo::ApplyOn::Death, .Duration = 0.3f, .CanPinToGround = true};
    for (const bool isBitten : {true, false})
    {
        ZombieBehaviour& zombie = Spawn(20.0f, {.LyingDownChanceOverride = 1.1f, .StandupDistance = 1.0f});
        Step();
        if (isBitten)
            zombie.Die({.companion = animal});
        else if (zombie.ApplyDamage(1000.0f, arrow))
            zombie.Die({});
        for (int frame = 0; frame < 100; ++frame, Step())
            ASSERT_LT(zombie.Height(), 0.9f) << (isBitten ? "bitten " : "shot ") << frame;
    }
}

TEST_F(ZombieLife, GetsUpBeforeItHuntsWhatDrawsItAway)
{
    ZombieBehaviour& lying = Spawn(30.0f, {.LyingDownChanceOverride = 1.1f, .StandupDistance = 1.0f});
    ZombieBehaviour& eating = Spawn(31.0f, {.StandupDistance = 1.0f, .EatingChanceOverride = 1.1f}, 3.0f);
    Step();
    for (ZombieBehaviour* zombie : {&lying, &eating})
    {
        zombie->NoticePlayer();
        zombie->NoticePlayer();
        EXPECT_EQ(zombie->State(), GETTING_UP);
    }
    Wait(0.4f);
    EXPECT_LT(lying.Height(), 0.8f);
    EXPECT_TRUE(StepUntil([&] { return lying.State() == ALERT && eating.State() == ALERT; }));
}

TEST_F(ZombieLife, StandsWhileAnotherHoldsThePlayerAndWalksOn)
{
    ZombieBehaviour& zombie = Spawn(20.0f);
    zombie.NoticePlayer();
    Wait(1.0f);
    ASSERT_FALSE(StandsIdle(zombie));
    Manager().PauseZombies(true);
    Wait(0.5f);
    EXPECT_TRUE(StandsIdle(zombie)) << "it treads on the spot";
    zombie.ApplyDamage(1.0f, {});
    zombie.NoticePlayer();
    Wait(2.0f);
    EXPECT_TRUE(StandsIdle(zombie));
    Manager().PauseZombies(false);
    Wait(0.5f);
    EXPECT_FALSE(StandsIdle(zombie)) << "it glides";
}

TEST_F(ZombieLife, StandsShockedAlsoAfterAShot)
{
    ZombieBehaviour& zombie = Spawn(20.0f);
    zombie.NoticePlayer();
    Wait(0.5f);
    zombie.PlayStunnedAnimation(false);
    zombie.ApplyDamage(1.0f, {});
    zombie.NoticePlayer();
    Wait(1.2f);
    EXPECT_TRUE(zombie.AnimationComponent()->IsPlaying(zombie.ZombieAnimations()->GetStunnedAnim(false)));
    zombie.ExitStunned();
    Wait(0.5f);
    EXPECT_FALSE(StandsIdle(zombie));
}

TEST_F(ZombieLife, StepsDownFromAWallThatEnds)
{
    ZombieBehaviour& zombie = Spawn(20.0f, {.NewZombieSpeed = 0.0f});
    const auto* tile = engine::Assets::Load<engine::SceneObject>("level_environment", "Tiles/StoneWallRow");
    auto* wall = engine::Instantiate(*tile, {0.0f, 0.0f, 10.0f}, {});
    ASSERT_TRUE(StepUntil([&] { return zombie.Lift() > 0.9f; }));
    wall->SetActive(false);
    Step();
    EXPECT_GT(zombie.Lift(), 0.7f);
    Wait(0.3f);
    EXPECT_EQ(zombie.Lift(), 0.0f);
}

TEST_F(ZombieLife, GoesOnAfterAShockAsItWasBefore)
{
    ZombieBehaviour& hunting = Spawn(40.0f);
    ZombieBehaviour& lying = Spawn(45.0f, {.LyingDownChanceOverride = 1.1f, .StandupDistance = 1.0f});
    hunting.NoticePlayer();
    Wait(3.0f); // at its full speed it changes its gait no more
    for (ZombieBehaviour* zombie : {&hunting, &lying})
    {
        zombie->PlayStunnedAnimation(false);
        for (int frame = 0; frame < 50; ++frame, Step())
            ASSERT_TRUE(zombie != &lying || zombie->Height() < 0.8f);
        zombie->ExitStunned();
        Wait(1.0f);
    }
    EXPECT_GT(hunting.Speed(), 0.0f);
    EXPECT_FALSE(hunting.AnimationComponent()->IsPlaying(hunting.ZombieAnimations()->GetStunnedAnim(false)));
    EXPECT_LT(lying.Height(), 0.8f);
    EXPECT_EQ(lying.State(), LYING_DOWN);
}

TEST_F(ZombieLife, LiesAndEatsInItsPlaceWhenThePlayerCanBeSeenAgain)
{
    ZombieBehaviour& lying = Spawn(40.0f, {.LyingDownChanceOverride = 1.1f, .StandupDistance = 1.0f});
    ZombieBehaviour& eating = Spawn(45.0f, {.StandupDistance = 1.0f, .EatingChanceOverride = 1.1f});
    Manager().SetCanZombiesDetectPlayer(false);
    Wait(0.5f);
    Manager().SetCanZombiesDetectPlayer(true);
    Wait(1.0f);
    EXPECT_NEAR(lying.Transform().Position().z, 40.0f, 0.1f);
    EXPECT_NEAR(eating.Transform().Position().z, 45.0f, 0.1f);
}

TEST_F(ZombieLife, WalksOnWhenItCameWhileThePlayerCouldNotBeSeen)
{
    Manager().SetCanZombiesDetectPlayer(false);
    ZombieBehaviour& zombie = Spawn(40.0f);
    zombie.StopMovement();
    Wait(0.5f);
    Manager().SetCanZombiesDetectPlayer(true);
    Wait(1.0f);
    EXPECT_GT(zombie.Speed(), 0.0f);
    EXPECT_FALSE(StandsIdle(zombie));
}

TEST_F(ZombieLife, LiesOrStandsWhereItIsWhenOthersWalkIntoIt)
{
    ZombieBehaviour& lying = Spawn(30.0f, {.LyingDownChanceOverride = 1.1f, .StandupDistance = 1.0f}, 0.1f);
    ZombieBehaviour& standing = Spawn(32.0f, {.NewZombieSpeed = 0.0f}, 0.1f);
    ZombieBehaviour& walking = Spawn(34.0f);
    walking.NoticePlayer();
    Wait(6.0f);
    EXPECT_NEAR(lying.Transform().Position().z, 30.0f, 0.1f);
    EXPECT_EQ(standing.State(), IDLE);
    EXPECT_NEAR(standing.Transform().Position().z, 32.0f, 0.1f);
    EXPECT_LT(walking.Transform().Position().z, 29.0f);
}

TEST_F(ZombieLife, SlidesPastWhatStandsInItsWay)
{
    auto* wall = engine::SceneObject::Create("Wall");
    wall->SetLayer(Constants::LayerProp);
    wall->AddComponent<engine::BoxCollider>()->SetBox({0.0f, 1.0f, 37.0f}, {2.0f, 4.0f, 1.0f});
    PutPlayer(15.0f, -6.0f);
    ZombieBehaviour& zombie = Spawn(39.0f, {.NewZombieSpeed = 1.0f});
    zombie.NoticePlayer();
    Wait(12.0f);
    EXPECT_LT(zombie.Transform().Position().z, 36.0f);
}

TEST_F(ZombieLife, PushesOverAsMuchOfAFenceAsIsInItsWay)
{
    const auto* row = engine::Assets::Load<engine::SceneObject>("level_environment", "Tiles/FenceRow");
    engine::SceneObject* fence = engine::Instantiate(*row, {3.0f, 0.0f, 10.0f}, {});
    Spawn(23.8f, {}, 4.5f).SetWaypoint({0.0f, 0.0f, 23.8f});
    const auto stands = [&](std::string_view bay) { return fence->FindBelowByName(bay)->Transform().Up().y > 0.9f; };
    EXPECT_TRUE(stands("bay5"));
    Wait(4.0f);
    EXPECT_FALSE(stands("bay5"));
    EXPECT_TRUE(stands("bay0"));
    EXPECT_TRUE(stands("bay7"));
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(ZombieLife, LiesAfterAnyExplosionAlsoWhenThePlayerComesBy)
{
    std::vector<ZombieBehaviour*> zombies;
    for (const ImpactForce force :
         {ImpactForce::LargestImpact, ImpactForce::LargeImpact, ImpactForce::MediumImpact, ImpactForce::LowImpact})
    {
        zombies.push_back(&Spawn(20.0f, {}, 1.0f + static_cast<float>(zombies.size()) * 0.7f));
        zombies.back()->Explode(force, false, true);
    }
    Wait(2.0f);
    GameContext::Instance()->PlayerMovement->SetEnabled(true);
    ASSERT_TRUE(StepUntil([] { return Manager().PlayerPhysics()->Transform().Position().z > 20.0f; }));
    for (const ZombieBehaviour* zombie : zombies)
        EXPECT_LT(zombie->Height(), 0.5f);
}

constexpr float KerbHeight = 0.17f;

/// 4 m wide and 20 m long.
void LayPavement(float x, float z)
{
    engine::SceneObject* pavement = engine::SceneObject::Create("Pavement");
    pavement->SetLayer(Constants::LayerGround);
    pavement->Transform().SetPosition({x, KerbHeight - 0.5f, z});
    pavement->AddComponent<engine::BoxCollider>()->SetBox({}, {4.0f, 1.0f, 20.0f});
}

TEST_F(ZombieLife, FallsBesideAPavementInsteadOfIntoIt)
{
    constexpr float kerb = 2.0f;
    LayPavement(kerb + 2.0f, 20.0f);
    for (int i = 0; i < 20; ++i)
    {
        const float aside = 0.5f + 0.05f * static_cast<float>(i);
        ZombieBehaviour& zombie = Spawn(20.0f, {}, kerb - aside);
        Wait(0.3f);
        zombie.Transform().SetEulerAngles({0.0f, 90.0f, 0.0f}); // it falls that way
        Damage().KillZombie(*zombie.GetObject());
        Wait(2.0f);
        const Vector3 head = zombie.HeadTransform()->Transform().Position();
        EXPECT_TRUE(head.x < kerb + 0.05f || head.y > KerbHeight) << "from " << aside;
        Manager().DestroyZombie(*zombie.GetObject());
    }
}

TEST_F(ZombieLife, FallsBeforeAPavementThatCrossesTheRoadAndDoesNotGlideAlongIt)
{
    constexpr float kerb = 20.0f;
    LayPavement(0.0f, kerb + 10.0f);
    for (int i = 0; i < 20; ++i)
    {
        const float before = 0.5f + 0.05f * static_cast<float>(i);
        ZombieBehaviour& zombie = Spawn(kerb - before);
        Wait(0.3f);
        const float x = zombie.Transform().Position().x;
        Damage().KillZombie(*zombie.GetObject());
        Wait(2.0f);
        const Vector3 head = zombie.HeadTransform()->Transform().Position();
        EXPECT_TRUE(head.z < kerb + 0.05f || head.y > KerbHeight) << "from " << before;
        EXPECT_NEAR(zombie.Transform().Position().x, x, 0.1f) << "from " << before;
        Manager().DestroyZombie(*zombie.GetObject());
    }
}

TEST_F(ZombieLife, IsSilentOnceBlownToPieces)
{
    Spawn(15.0f).Explode(ImpactForce::LargestImpact, true, true);
    m_lines.clear();
    Wait(20.0f);
    EXPECT_THAT(m_lines, testing::Not(testing::Contains(testing::HasSubstr("Walker"))));
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(ZombieLife, FallsAsItsWoundOrTheAnimalSays)
{
    CompanionDefinition dog;
    dog.m_attackZombieAnimGroup = "RunOver";
    auto* animal = engine::SceneObject::Create("Dog")->AddComponent<CompanionBehaviour>();
    auto* soldier = engine::SceneObject::Create("Soldier")->AddComponent<HumanCompanionBehaviour>();
    animal->m_companionDefinition = soldier->m_companionDefinition = &dog;
    const std::pair<ZombieBehaviour::Death, std::string> deaths[] = {
        {{.companion = animal}, "blown01"},
        {{.isCriticalHit = true, .companion = animal}, "death_head01"},
        {{.animation = "KnockbackLeft", .companion = soldier}, "death_back01"},
        {{.dismemberType = DismemberType::Head}, "death_head01"},
    };
    for (const auto& [death, clip] : deaths)
    {
        ZombieBehaviour& zombie = Spawn(20.0f);
        zombie.Die(death);
        EXPECT_TRUE(zombie.AnimationComponent()->IsPlaying(clip)) << clip;
    }
}

TEST_F(ZombieLife, CutsOffAPlayerWhoRunsStraight)
{
    ZombieBehaviour &left = Spawn(20.0f, {}, -4.0f), &ahead = Spawn(20.0f), &right = Spawn(20.0f, {}, 4.0f);
    for (ZombieBehaviour* zombie : {&left, &ahead, &right})
        zombie->InstantFacePlayer();
    EXPECT_LT(left.Forward().x, -0.2f);
    EXPECT_EQ(ahead.Forward(), Vector3::Forward());
    EXPECT_GT(right.Forward().x, 0.2f);
}

TEST_F(ZombieLife, IsPinnedToWhatStandsBehindIt)
{
    engine::SceneObject* wall = engine::SceneObject::Create("Wall");
    wall->SetLayer(Constants::LayerProp);
    wall->AddComponent<engine::BoxCollider>()->SetBox({0.0f, 1.5f, 23.5f}, {8.0f, 3.0f, 1.0f});
    wall->AddComponent<SlantedCorners>(); // nobody hangs on what is not seen
    Manager().PauseZombies(true);
    ZombieBehaviour &thrown = Spawn(20.0f), &unmoved = Spawn(20.0f, {}, 2.0f);
    Step();
    DamageInfo bolt = Hit(1000.0f);
    bolt.knockbackInfo = {.ApplyTo = KnockBackInfo::ApplyOn::Death, .CanPinToProp = true, .PinMaxTravelDistance = 5.0f};
    Damage().WeaponDamageZombie(*unmoved.GetObject(), bolt);
    bolt.knockbackInfo.Displacement = {0.0f, 0.0f, 2.0f};
    Damage().WeaponDamageZombie(*thrown.GetObject(), bolt);
    Wait(2.0f);
    EXPECT_NEAR(thrown.Transform().Position().z, 23.0f, 0.35f);
    EXPECT_GT(thrown.Height(), 1.2f) << "it hangs there";
    EXPECT_LT(unmoved.Height(), 0.6f) << "without a shove it only falls";
    EXPECT_FALSE(thrown.BeingKnockedBack() || unmoved.BeingKnockedBack());
}

class ZombieRain : public ZombieTest
{
protected:
    ZombieRain() : ZombieTest("WrensTale1") {}
};

TEST_F(ZombieRain, StaysInTheCloudsWhenABlastReachesIt)
{
    ZombieBehaviour& zombie = Spawn(40.0f, {.LyingDownChanceOverride = 1.1f, .StandupDistance = 5.0f});
    Step();
    ASSERT_GT(zombie.Height(), 10.0f);
    zombie.ApplyDamage(1.0f, {});
    Step();
    EXPECT_GT(zombie.Height(), 10.0f);
}

TEST_F(ZombieLife, DropsFromARoofWhereTheRoofEnds)
{
    constexpr float End = 15.0f;
    engine::SceneObject* wagon = engine::SceneObject::Create("Wagon");
    wagon->SetLayer(Constants::LayerProp);
    wagon->AddComponent<engine::BoxCollider>()->SetBox({0.0f, 1.85f, End + 3.7f}, {2.6f, 3.7f, 7.4f});
    wagon->AddComponent<SlantedCorners>();
    ZombieBehaviour& zombie = Spawn(End + 1.0f);
    zombie.Transform().SetPosition({0.0f, 3.75f, End + 1.0f});
    Wait(0.5f);
    EXPECT_GT(zombie.Transform().Position().y, 3.5f);
    zombie.NoticePlayer();
    ASSERT_TRUE(StepUntil([&] { return zombie.Transform().Position().y < 0.2f; }));
    EXPECT_GT(zombie.Transform().Position().z, End - 0.8f) << "it went on in the air";
}

} // namespace
