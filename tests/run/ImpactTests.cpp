#include "ArmedRun.h"

#include "content/bundles/AssetBundleManager.h"
#include "engine/assets/AssetBundle.h"
#include "engine/assets/Assets.h"
#include "engine/objects/Objects.h"
#include "player/dying/PlayerDeath.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"
#include "weapons/explosions/Explosion.h"
#include "weapons/impacts/ImpactEffectComponent.h"
#include "weapons/impacts/ShotImpactComponent.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

using engine::SceneObject;
using engine::Vector3;

namespace
{

class ImpactTest : public ArmedRunTest
{
protected:
    ImpactTest()
    {
        StartRun();
        Game().PlayerMovement->SetEnabled(false);
        Wait(1.5f);
    }

    static Vector3 Ahead(float metres) { return Game().PlayerMovement->Transform().Position() + Vector3(0, 0, metres); }
    static SceneObject& FirstZombie() { return *Game().ZombieManager->Zombies().front().Instance(); }
};

} // namespace

TEST_F(ImpactTest, ShotsShowWhatTheyStrike)
{
    auto& impacts = *Attack().EquippedWeapon()->GetComponent<ShotImpactComponent>();
    for (const auto& [prop, effect] : {std::pair("Props/Car02", "Sparks(Clone)"), {"Trees/Trunk01", "Wood(Clone)"}})
    {
        SceneObject* thing = engine::Instantiate(*engine::Assets::Load<SceneObject>("level_environment", prop),
                                                 Ahead(12.0f) + Vector3::Up() * 0.5f, {});
        impacts.ActionMissed();
        const SceneObject* shown = engine::FindByName(effect);
        ASSERT_TRUE(shown) << prop;
        EXPECT_LT(shown->Transform().Up().z, -0.7f) << "it flies towards the player";
        engine::Destroy(thing);
        Wait(1.0f);
    }

    SceneObject* target = SceneObject::Create("Target");
    target->Transform().SetPosition(Ahead(6.0f));
    impacts.TargetSelected(*target, 0);
    const engine::Ref<SceneObject> dust = engine::FindByName("Stone(Clone)");
    ASSERT_TRUE(dust) << "on the road behind it";
    EXPECT_GT(dust->Transform().Position().z, Ahead(6.0f).z);
    Attack().EquippedWeapon()->WeaponModel->SetActive(false);
    Wait(1.0f);
    EXPECT_FALSE(dust->ActiveSelf()) << "it goes back though the weapon is away";
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

TEST_F(ImpactTest, WhoBrushesACarRunsOnAndWhoHitsItsFrontIsToldSo)
{
    PlayerMovement& player = *Game().PlayerMovement;
    auto& contacts = *player.GetComponent<PlayerCollisionHandler>();
    contacts.SetDebugInvincible(true);
    contacts.SetDebugPreventStumbles(true); // zombies would push the player past the last one
    player.SetEnabled(true);
    const auto parkAt = [](float aside) {
        SceneObject* car = engine::Instantiate(*engine::Assets::Load<SceneObject>("level_environment", "Props/Car02"),
                                               Ahead(12.0f), {});
        car->Transform().SetPosition(Ahead(12.0f) + aside * Vector3::Right());
        return car;
    };
    for (const float aside : {-1.0f, 0.6f, 1.0f})
    {
        const SceneObject* car = parkAt(aside);
        const float behind = car->Transform().Position().z + 4.0f;
        EXPECT_TRUE(StepUntil([&] { return player.Transform().Position().z > behind; })) << aside;
        ASSERT_TRUE(Game().PlayerDeath->IsAlive()) << aside;
    }
    SceneObject* wall = parkAt(0.0f);
    wall->Transform().SetRotation(engine::Quaternion::Euler(0.0f, 90.0f, 0.0f));
    ASSERT_TRUE(StepUntil([] { return !Game().PlayerDeath->IsAlive(); }));
    EXPECT_EQ(PlayerDeath::LastDeathResult().obstacle, ImpactMaterial::MaterialType::MetalMediumHollow);
}

TEST_F(ImpactTest, AMissFlashesAtOnceAndComesDownOnTheRoad)
{
    Wait(2.0f); // until the gun is lowered
    WeaponBehaviour& weapon = *Attack().EquippedWeapon();
    ASSERT_TRUE(weapon.CurrentTargets().empty());
    for (int shot = 0; shot < 2; ++shot)
    {
        weapon.Trigger(false);
        EXPECT_TRUE(engine::FindByName("Stars")) << "no animation comes between a shot and its picture";
        EXPECT_TRUE(engine::FindByName("FarGround(Clone)"));
        Wait(1.0f);
        EXPECT_FALSE(engine::FindByName("Stars"));
    }
}

TEST_F(ImpactTest, AnImpactThatExplodesTakesOverTheHit)
{
    ASSERT_TRUE(StepUntil([] { return !Game().ZombieManager->Zombies().empty(); }));
    WeaponBehaviour* weapon = Attack().EquippedWeapon();
    auto* impact = weapon->WeaponModel->AddComponent<ImpactEffectComponent>();
    auto& pool = *static_cast<ParticleEffectPool*>(impact->GetType().FindField("m_impactEffectPool")->In(impact));
    pool.SetPoolPrefab(
        engine::Assets::Load<SceneObject>("level_weapons", "Weapons/Prefabs/Projectiles/GrenadeExplosion"));
    pool.SetNumEffectsInPool(1);
    impact->Init(weapon, nullptr);
    impact->OnSetAmmo();

    DamageInfo hit;
    hit.damageAmount = 77.0f;
    impact->TargetDamaged(FirstZombie(), hit);
    impact->PostZombieDamaged(FirstZombie(), hit);
    const SceneObject* effect = engine::FindByName("GrenadeExplosion(Clone)");
    ASSERT_TRUE(effect);
    EXPECT_EQ(effect->Transform().Position(),
              FirstZombie().GetComponent<ZombieBehaviour>()->Chest()->Transform().Position());
    const Explosion& explosion = *effect->GetComponentInChildren<Explosion>();
    EXPECT_EQ(explosion.PrimaryTarget, &FirstZombie());
    EXPECT_EQ(explosion.DamageInfo.damageAmount, 77.0f);
    EXPECT_TRUE(explosion.ExplosionGroup);
}

TEST_F(ImpactTest, WeakDevicesHaveTheirOwnBlood)
{
    for (const std::string blood : {"Blood", "BloodFatal"})
        EXPECT_TRUE(engine::Assets::Find<engine::SceneObject>("level_weapons:Prefabs/Particles/BloodEffects/" + blood +
                                                              "_low"));
}
