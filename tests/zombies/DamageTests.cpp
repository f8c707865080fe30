#include "ZombieFixture.h"

#include "companions/behaviour/CompanionBehaviour.h"
#include "content/companions/CompanionDefinition.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/picture/Material.h"
#include "engine/picture/SkinnedMeshRenderer.h"
#include "engine/types/TypeBuilder.h"
#include "game/world/Raycasts.h"
#include "player/attacking/PlayerAttack.h"
#include "weapons/damage/DOTDamageComponent.h"
#include "weapons/damage/DamageTargetData.h"
#include "weapons/damage/ImpactForce.h"
#include "zombies/effects/BloodBehaviour.h"
#include "zombies/effects/ZombieEnvironmentEffect.h"
#include "zombies/effects/ZombieEnvironmentEffectPeriodic.h"
#include "zombies/effects/ZombieParticleEffectOverride.h"
#include "zombies/gore/GibletBehaviour.h"
#include "zombies/spawning/ZombiePool.h"

#include <gmock/gmock.h>

using engine::SceneObject;
using testing::ElementsAre;
using testing::IsEmpty;

namespace
{

/// A described field of a component or a record, by its name.
template <typename Value, typename Owner>
Value& FieldOf(Owner& owner, std::string_view name)
{
    return *static_cast<Value*>(Owner::StaticType().FindField(name)->In(&owner));
}

class ZombieWounds : public ZombieTest
{
protected:
    ~ZombieWounds() override { EXPECT_THAT(m_errors, IsEmpty()); }

    static int LimbsGone(const ZombieBehaviour& zombie)
    {
        int gone = 0;
        zombie.GetObject()->Visit(engine::Inactive::Include, [&gone](const SceneObject& node) {
            gone += node.Transform().LocalScale().x < 0.01f ? 1 : 0;
            return true;
        });
        return gone;
    }
    /// All that tells a whole zombie from a maimed one: its nodes, their sizes, what is switched on, what it wears.
    static std::vector<std::string> Looks(const ZombieBehaviour& zombie)
    {
        std::vector<std::string> looks;
        zombie.GetObject()->Visit(engine::Inactive::Include, [&looks](const SceneObject& node) {
            std::string& look = looks.emplace_back(node.Name() + (node.ActiveSelf() ? " on " : " off "));
            look += std::to_string(std::lround(node.Transform().LocalScale().x * 100.0f));
            if (const auto* collider = node.GetComponent<engine::Collider>(); collider && collider->Enabled())
                look += " solid";
            return true;
        });
        for (const auto& renderer : zombie.SkinnedMeshRenderers())
            for (const auto& material : renderer->SharedMaterials())
                if (material)
                    looks.push_back("wears " + material->Name());
        return looks;
    }
    static int Stumps()
    {
        const auto renderers = engine::FindComponents<engine::Renderer>();
        return static_cast<int>(std::ranges::count(renderers, "Stump(Clone)", &engine::Renderer::Name));
    }
    static int Shown(const std::string& name)
    {
        const auto marks = engine::FindAllByTag("Gib");
        return static_cast<int>(std::ranges::count(marks, name + "(Clone)", &SceneObject::Name));
    }
    /// A template whose copies Shown counts.
    static SceneObject* NewEffect(const std::string& name)
    {
        SceneObject* effect = SceneObject::Create(name);
        effect->SetTag("Gib");
        return effect;
    }
};

TEST_F(ZombieWounds, CutsThatAreMadeStayInTheRecord)
{
    using enum DismemberType;
    struct Case
    {
        DismemberType asked;
        bool fatal, opensWound;
        DismemberType made;
    };
    for (const Case& tried :
         {Case{Head, true, false, Head}, Case{Head, false, false, None}, Case{Head, true, true, None},
          Case{Elbows, false, false, Elbows}, Case{Elbows, false, true, None}, Case{Knees, true, false, Knees},
          Case{Hips, true, false, Hips}, Case{Shoulders, true, false, Shoulders}, Case{Torso, true, false, Torso}})
    {
        ZombieBehaviour& zombie = Spawn(30.0f);
        DamageInfo hit = Hit(tried.fatal ? 10000.0f : 1.0f);
        hit.dismemberType = tried.asked;
        hit.CreateOpenWound = tried.opensWound;
        hit.knockbackInfo.CanPinToProp = true;
        Damage().WeaponDamageZombie(*zombie.GetObject(), hit);
        Step();
        EXPECT_EQ(hit.fatal, tried.fatal);
        EXPECT_EQ(hit.dismemberType, tried.made);
        EXPECT_FALSE(hit.knockbackInfo.CanPinToProp);
        EXPECT_EQ(LimbsGone(zombie), tried.made == None ? 0 : 1) << base::EnumToText(tried.asked);
    }
}

TEST_F(ZombieWounds, PiecesFlyAwayFromTheBlastInPlaceOfTheBody)
{
    ZombieBehaviour& zombie = Spawn(30.0f);
    Damage().ExplodeZombie(*zombie.GetObject(), Vector3::Forward(), ImpactForce::LargeImpact, 1.0f);
    EXPECT_FALSE(zombie.GetObject()->ActiveSelf());
    EXPECT_THAT(Manager().Zombies(), IsEmpty());
    PutPlayer(25.0f); // near enough to hear it groan
    Wait(2.5f);
    int pieces = 0;
    for (const engine::Rigidbody* body : engine::FindComponents<engine::Rigidbody>())
        if (body->Name().ends_with("Piece(Clone)"))
        {
            ++pieces;
            EXPECT_GT(body->Transform().Position().z, 31.0f);
            EXPECT_NEAR(body->Transform().Position().y, 0.1f, 0.5f) << "it lies on the road";
        }
    EXPECT_GE(pieces, 4);
}

TEST_F(ZombieWounds, AnyForceTearsApartWhenTheWeaponInsists)
{
    using enum ImpactForce;
    ZombieBehaviour& zombie = Spawn(30.0f);
    for (int round = 0; round < 3; ++round) // more than there are pieces for
        for (const ImpactForce force : {LargestImpact, LargeImpact, MediumImpact, LowImpact})
            EXPECT_TRUE(Damage().GibZombie(zombie, {}, force, 1.0f)) << static_cast<int>(force);
    EXPECT_FALSE(Damage().GibZombie(zombie, {}, LowImpact, -1.0f));
    EXPECT_FALSE(Damage().GibZombie(zombie, {}, LargestImpact, 0.0f));
}

TEST_F(ZombieWounds, TheMaimedBurntAndTornComeBackWhole)
{
    using enum DismemberType;
    const engine::Material soot;
    for (const float gibChance : {0.0f, 1.0f})
    {
        ZombieBehaviour& zombie = Spawn(30.0f);
        SceneObject& object = *zombie.GetObject();
        Step(2);
        const auto whole = Looks(zombie);
        for (const DismemberType cut : {Elbows, Shoulders, Knees, Hips, Head, Torso})
            Damage().Bleed(zombie, true, cut);
        zombie.AddMaterialInstance(soot);
        zombie.AddProp(*SceneObject::Create("Fire", zombie.Chest()));
        Step(2);
        ASSERT_EQ(Stumps(), 6);
        Damage().ExplodeZombie(object, Vector3::Forward(), ImpactForce::LargestImpact, gibChance);
        Wait(0.5f);

        Reuse(zombie); // within one frame, as in a crowd
        Step(3);
        EXPECT_EQ(Looks(zombie), whole);
        EXPECT_EQ(Stumps(), 0);
        EXPECT_TRUE(zombie.CanInteractWith());
        EXPECT_GT(zombie.Height(), 1.2f) << "it stands";
        EXPECT_EQ(zombie.GetCollisionResult(0.2f), ZombieBehaviour::CollisionResult::DEATH) << "it has its arms";
        EXPECT_EQ(zombie.GetCollisionResult(-0.2f), ZombieBehaviour::CollisionResult::DEATH);
    }
}

TEST_F(ZombieWounds, DamageOverTimeEndsWithTheLifeItBeganIn)
{
    DamageTargetData slowly;
    slowly.m_damage = 10;
    slowly.m_damageDuration = 5.0f;
    auto& flame = *SceneObject::Create("Flame")->AddComponent<DOTDamageComponent>();
    ASSERT_TRUE(StepUntil([] { return GameContext::Instance()->PlayerAttack->EquippedWeapon() != nullptr; }));
    flame.Init(GameContext::Instance()->PlayerAttack->EquippedWeapon(), &slowly);
    ZombieBehaviour& zombie = Spawn(30.0f);
    flame.DamageZombie(zombie.GetObject(), 0);
    Step(3);
    ASSERT_EQ(zombie.State(), ZombieState::ALERT);
    Reuse(zombie);
    const float health = zombie.CurrentHealth();
    Step(3);
    EXPECT_EQ(zombie.CurrentHealth(), health);
}

TEST_F(ZombieWounds, ALimbIsLostOnlyOnce)
{
    ZombieBehaviour& zombie = Spawn(30.0f);
    for (int shot = 0; shot < 2; ++shot)
    {
        EXPECT_TRUE(Damage().Bleed(zombie, true, DismemberType::Head));
        Step();
    }
    EXPECT_EQ(Stumps(), 1);
}

TEST_F(ZombieWounds, BloodStaysAtItsWoundForAMoment)
{
    struct Case
    {
        bool fatal, critical;
        float size;
    };
    for (const Case& hit : {Case{false, true, 0.008f}, Case{true, false, 0.015f}, Case{true, true, 0.03f}})
    {
        SceneObject& wound = *SceneObject::Create("Wound");
        const engine::Ref<SceneObject> blood = SceneObject::Create("Blood");
        blood->Transform().SetRotation(engine::Quaternion::LookRotation(Vector3::Right()));
        blood->AddComponent<BloodBehaviour>()->SetBehaviours(&wound, hit.fatal, hit.critical);
        EXPECT_FLOAT_EQ(blood->Transform().LocalScale().y, hit.size);
        EXPECT_GT(blood->Transform().Forward().x, 0.999f) << "it only rolls";
        wound.Transform().SetPosition({1.0f, 2.0f, 3.0f});
        Step();
        engine::DestroyNow(&wound);
        Wait(1.8f);
        ASSERT_TRUE(blood);
        EXPECT_EQ(blood->Transform().Position(), Vector3(1.0f, 2.0f, 3.0f));
        Wait(0.3f);
        EXPECT_FALSE(blood);
    }
}

TEST_F(ZombieWounds, ALoosePieceLeapsAndEndsBehindThePlayer)
{
    SceneObject& player = *GameContext::Instance()->PlayerMovement->GetObject();
    const engine::Ref<SceneObject> piece = SceneObject::Create("Piece");
    piece->Transform().SetPosition({0.0f, 1.0f, 10.0f});
    piece->AddComponent<engine::Rigidbody>();
    const auto& collider = *piece->AddComponent<engine::BoxCollider>();
    piece->AddComponent<GibletBehaviour>()->Set(player, 300);
    EXPECT_TRUE(collider.IgnoresContacts(*player.GetComponent<engine::Collider>()));
    Wait(0.2f);
    EXPECT_GT(piece->Transform().Position().y, 1.2f);
    PutPlayer(11.0f);
    Step(2);
    EXPECT_FALSE(piece);
}

TEST_F(ZombieWounds, OtherFoesThanZombiesStayWhole)
{
    World()->m_levelDefinitionHeader->m_proxyZombiesType = ProxyZombiesType::Wraithbane;
    auto& damage = *SceneObject::Create("Damage")->AddComponent<ZombieDamage>();
    ZombieDamage::StaticType().CopyFields(&damage, Manager().GetComponentInParents<ZombieDamage>());
    damage.StartRoutine(damage.Init(World()->m_levelDefinitionHeader.get()));
    Step(10);
    ZombieBehaviour& zombie = Spawn(30.0f);
    EXPECT_FALSE(damage.Bleed(zombie, true, DismemberType::Head));
    EXPECT_FALSE(damage.GibZombie(zombie, {}, ImpactForce::LargestImpact, 1.0f));
}

TEST_F(ZombieWounds, ACompanionsMealIsToldAfterTheKill)
{
    std::vector<std::string> told;
    Manager().OnZombieKilled.Add(&Damage(), [&](SceneObject&) { told.push_back("killed"); });
    Damage().OnZombieEatenByCompanion.Add(&Damage(), [&](auto&, auto&) { told.push_back("eaten"); });
    Damage().OnZombieKilledByCompanion.Add(&Damage(), [&](auto&, auto&) { told.push_back("by companion"); });
    auto& dog = *SceneObject::Create("Dog")->AddComponent<CompanionBehaviour>();
    CompanionDefinition breed;
    breed.m_attackZombieAnimGroup = "Default";
    dog.m_companionDefinition = &breed;
    ZombieBehaviour& zombie = Spawn(30.0f);
    Damage().BeginEatenByCompanion(&zombie, dog, -1);
    Damage().BeginEatenByCompanion(&zombie, dog, -1);
    EXPECT_THAT(told, ElementsAre("killed", "eaten", "by companion"));
}

TEST_F(ZombieWounds, TheDeadSplashOnlyOnLevelsWithWater)
{
    using Definition = ZombieEnvironmentEffect::EnvironmentEffectDefinition;
    auto& splashes = *SceneObject::Create("Splashes")->AddComponent<ZombieEnvironmentEffect>();
    auto& definitions = FieldOf<std::vector<std::shared_ptr<Definition>>>(splashes, "m_environmentEffects");
    for (const std::string& surface : {std::string("Lava"), Utils::GetTerrainPrimarySurface({0.0f, 1.0f, 30.0f})})
    {
        Definition& definition = *definitions.emplace_back(std::make_shared<Definition>());
        definition.SurfaceTextures = {surface};
        definition.Effect.SetPoolPrefab(NewEffect(surface == "Lava" ? "Hiss" : "Splash"));
    }
    FieldOf<engine::Ref<ZombieEnvironmentEffect>>(Damage(), "m_zombieDeathWaterEffect") = &splashes;
    World()->m_levelDefinition->m_containsWater = true;
    Step();
    Damage().KillZombie(*Spawn(30.0f).GetObject());
    World()->m_levelDefinition->m_containsWater = false;
    Damage().KillZombie(*Spawn(30.0f).GetObject());
    EXPECT_EQ(Shown("Splash"), 1);
    EXPECT_EQ(Shown("Hiss"), 0);
}

TEST_F(ZombieWounds, OnlyTheLivingNearThePlayerShowTheirSurroundings)
{
    ZombieBehaviour& zombie = Spawn(30.0f);
    auto& ripples = *zombie.GetObject()->Root()->AddComponent<ZombieEnvironmentEffectPeriodic>();
    FieldOf<GameObjectPool>(ripples, "m_effectPool").m_prefab = NewEffect("Ripples");
    Wait(1.1f);
    EXPECT_EQ(Shown("Ripples"), 0);
    PutPlayer(22.0f);
    Wait(2.1f);
    EXPECT_EQ(Shown("Ripples"), 1);
    EXPECT_TRUE(zombie.GetObject()->FindChild("Ripples(Clone)"));
    Damage().KillZombie(*zombie.GetObject());
    Wait(1.1f);
    EXPECT_EQ(Shown("Ripples"), 0);
}

TEST_F(ZombieWounds, AllOfAKindShareItsOwnEffects)
{
    ZombieDefinition& kind = *engine::Assets::Clone(*Spawn(30.0f).ZombieDefinition());
    kind.m_zombiePrefab = engine::Instantiate(*kind.m_zombiePrefab);
    auto& authored = *kind.m_zombiePrefab->AddComponent<ZombieParticleEffectOverride>();
    FieldOf<ParticleEffectPoolData>(authored, "m_explosionEffects").SetPoolPrefab(NewEffect("Sparks"));
    FieldOf<ParticleEffectPoolData>(authored, "m_fatalWeaponEffects").SetPoolPrefab(NewEffect("Oil"));
    ZombiePool pool;
    pool.Init(*SceneObject::Create("Robots_Pool"), kind, Manager());
    engine::DestroyNow(kind.m_zombiePrefab.get());
    pool.Initialise(2, false);

    const auto& first = *pool.Allocate()->GetComponent<ZombieParticleEffectOverride>();
    const auto& second = *pool.Allocate()->GetComponent<ZombieParticleEffectOverride>();
    EXPECT_TRUE(first.OverridesExplosionEffects());
    EXPECT_FALSE(first.OverridesWeaponEffects()) << "only as a pair";
    EXPECT_FALSE(first.CameraSplatterEffectsPool);
    ASSERT_TRUE(first.ExplosionEffectsPool);
    EXPECT_EQ(first.ExplosionEffectsPool, second.ExplosionEffectsPool);
    first.ExplosionEffectsPool->PlayEffect(*first.GetObject(), ParticleEffectPool::AttachmentType::MATCH_TRANSFORM);
    EXPECT_EQ(Shown("Sparks"), 1);
    pool.SetPoolObjectsActive(false); // they were never given a life
    pool.Destroy();
    Step();
    EXPECT_EQ(Shown("Sparks"), 0);
    engine::Assets::Destroy(&kind);
}

TEST_F(ZombieWounds, KindsWithEffectsOfTheirOwnDieWithThem)
{
    using DeathEffect = ZombieBehaviour::DeathEffect;
    const auto spawnRobot = [sparks = NewEffect("Sparks"), oil = NewEffect("Oil")]() -> ZombieBehaviour& {
        ZombieBehaviour& zombie = Spawn(20.0f);
        auto& own = *zombie.GetObject()->AddComponent<ZombieParticleEffectOverride>();
        FieldOf<ParticleEffectPoolData>(own, "m_explosionEffects").SetPoolPrefab(sparks);
        FieldOf<ParticleEffectPoolData>(own, "m_fatalWeaponEffects").SetPoolPrefab(oil);
        FieldOf<ParticleEffectPoolData>(own, "m_nonFatalWeaponEffects").SetPoolPrefab(oil);
        own.InitialisePools(nullptr);
        return zombie;
    };
    const auto shown = [] { return std::pair(Shown("Sparks"), Shown("Oil")); };
    spawnRobot().Die({});
    spawnRobot().Die({.skipAnimation = true, .effect = DeathEffect::Explosion});
    EXPECT_EQ(shown(), std::pair(0, 0));
    spawnRobot().Die({.effect = DeathEffect::Companion});
    EXPECT_EQ(shown(), std::pair(0, 1));
    spawnRobot().Explode(ImpactForce::LowImpact, false, true);
    EXPECT_EQ(shown(), std::pair(1, 1));
}

} // namespace
