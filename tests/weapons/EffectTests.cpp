/*
 * Checks which particle effects appear, where and for how long, when a weapon flashes, hits or
 * kills. Each test hangs a component on the weapon's model, gives it a template effect made on the
 * spot, and calls it directly as the weapon would. The outcome is read from the scene by searching
 * for active copies of the template by name. Settings and templates go in before Init, and impact
 * effects also need OnSetAmmo before they can show anything.
 */
#include "WeaponFixture.h"

#include "engine/particles/ParticleSystem.h"
#include "game/props/DestructibleProp.h"
#include "graphics/particles/ParticleGroup.h"
#include "graphics/particles/ParticlePlayer.h"
#include "player/attacking/FreeAimingModeNoSnapping.h"
#include "support/Fields.h"
#include "weapons/flashes/AlternatingMuzzleFlashComponent.h"
#include "weapons/flashes/DualMuzzleFlashComponent.h"
#include "weapons/impacts/AmmoImpactEffectComponent.h"
#include "weapons/impacts/MultiImpactEffectComponent.h"
#include "weapons/impacts/WeaponKillEffectComponent.h"

#include <gmock/gmock.h>

using engine::ParticleSystem;
using engine::Ref;
using engine::SceneObject;
using engine::Vector3;

namespace
{

/// What a weapon shows when it fires and when it hits.
class EffectTest : public WeaponTest
{
protected:
    EffectTest()
    {
        // The clip of three matters to the test of alternating muzzles, which has three places to
        // flash from.
        MakeWeapon(R"("m_ammoData": {"m_active": true, "m_ammoPerClip": 3, "m_startingAmmo": 9})");
        m_player = m_attack->GetObject()->AddComponent<ParticlePlayer>();
    }

    static SceneObject* MakeEffect(const std::string& name)
    {
        SceneObject* effect = SceneObject::Create(name);
        // The group has to know its particle system, and the field is set by name through the
        // engine's type description.
        SetField(*effect->AddComponent<ParticleGroup>(), "particles",
                 ParticleGroup::Systems{effect->AddComponent<ParticleSystem>()});
        return effect;
    }
    /// Its copies that are switched on.
    static std::vector<ParticleSystem*> Shown(const std::string& name)
    {
        std::vector<ParticleSystem*> systems = engine::FindComponents<ParticleSystem>();
        // A copy carries the template's name with "(Clone)" after it. The template itself has the
        // bare name and so is never counted, although it is in the scene.
        std::erase_if(systems, [&](const ParticleSystem* system) { return system->Name() != name + "(Clone)"; });
        return systems;
    }
    template <typename Part>
    Part& Add(std::string_view json = "{}")
    {
        Part* part = m_model->AddComponent<Part>();
        engine::OverwriteFromJson(json, *part);
        return *part;
    }
    template <typename Impact>
    Impact& AddImpact(const std::string& effect, std::string_view json = "{}")
    {
        Impact& impact = Add<Impact>(json);
        // The pool is reached by its field's name. The cast checks nothing, so the field has to
        // remain a ParticleEffectPool.
        static_cast<ParticleEffectPool*>(impact.GetType().FindField("m_impactEffectPool")->In(&impact))
            ->SetPoolPrefab(MakeEffect(effect));
        impact.Init(m_weapon.get(), nullptr);
        return impact;
    }
    // Leaves Init to the caller, unlike AddImpact, because some tests have more locators or a
    // second effect to set first.
    template <typename Flash>
    Flash& AddFlash(std::string_view json = "{}")
    {
        Flash& flash = Add<Flash>(json);
        flash.SetMuzzleFlashPrefab(MakeEffect("Flash"));
        SetField(flash, "m_muzzleFlashLocator", Ref(m_target));
        return flash;
    }
    static DamageInfo Kill()
    {
        DamageInfo kill;
        kill.fatal = true;
        return kill;
    }

    ParticlePlayer* m_player;
    // Set up before the constructor's body runs, and so before the weapon is made.
    SceneObject* m_target = AddTarget({0.0f, 0.0f, 10.0f});
};

TEST_F(EffectTest, FlashesKeepTheirDistanceAndTurnWithFreeAim)
{
    SetField(*m_attack, "m_freeAim", Ref(m_attack->GetObject()->AddComponent<FreeAimingModeNoSnapping>()));
    // The muzzle is turned away on purpose. The flash must still point straight ahead at the end,
    // which shows that its rotation does not come from the locator.
    m_target->Transform().SetRotation(engine::Quaternion::Euler(20.0f, 40.0f, 0.0f));
    auto& flash =
        AddFlash<MuzzleFlashComponent>(R"({"m_minTimeBetweenEffects": 0.1, "m_followPlayerModelsRotation": true})");
    flash.Init(m_weapon.get(), nullptr);
    flash.OnEquip();
    // Three frames are shorter than the 0.1 seconds demanded between effects and six are longer,
    // so the second shot shows nothing and the third flashes again.
    for (const size_t flashes : {1u, 0u, 1u})
    {
        // Clears the flash of the shot before, so that the count covers this shot alone.
        m_player->Stop();
        flash.WeaponAction(true);
        ASSERT_EQ(Shown("Flash").size(), flashes);
        Step(3);
    }
    EXPECT_EQ(Shown("Flash")[0]->Transform().Forward(), Vector3::Forward());
}

TEST_F(EffectTest, TheOtherModeHasAFlashOfItsOwn)
{
    auto& flash = AddFlash<DualMuzzleFlashDataSwapComponent>();
    SetField(flash, "m_secondaryMuzzleEffect", Ref(MakeEffect("Other")));
    flash.Init(m_weapon.get(), nullptr);
    // Swaps there and back. The second round also shows that the flash of the mode just left is
    // gone.
    for (const bool swapped : {true, false})
    {
        flash.OnModeSwapped(swapped);
        Step();
        flash.WeaponAction(false);
        EXPECT_EQ(Shown("Other").size(), swapped ? 1u : 0u);
        EXPECT_EQ(Shown("Flash").size(), swapped ? 0u : 1u);
    }
}

TEST_F(EffectTest, EachRoundOfAClipHasItsMuzzle)
{
    auto& flash = AddFlash<AlternatingMuzzleFlashComponent>(R"({"m_locatorsMatchClipSize": true})");
    SetField(flash, "m_muzzleFlashLocators",
             std::vector<Ref<SceneObject>>{AddTarget({0, 0, 0}), AddTarget({1, 0, 0}), AddTarget({2, 0, 0})});
    flash.Init(m_weapon.get(), nullptr);
    ASSERT_EQ(m_weapon->AmmoCount(), 3);
    for (const float x : {0.0f, 1.0f, 2.0f})
    {
        // The round is spent first and the flash shown after it: with three rounds in the clip,
        // the shot that leaves two flashes at x = 0, and the next ones at 1 and 2.
        m_weapon->Trigger(false);
        flash.TriggerMuzzleFlash();
        EXPECT_EQ(Shown("Flash").at(0)->Transform().Position().x, x);
    }
    // After the last round the play point is back at the first muzzle, before anything has been
    // reloaded.
    EXPECT_EQ(m_player->PlayPoint()->Transform().Position().x, 0.0f) << "ready for the next clip";
}

TEST_F(EffectTest, ImpactsAreMadeOnceAndShownForTheirKindOfHit)
{
    auto& impact = AddImpact<ImpactEffectComponent>("Impact", R"({"m_appliedToExplodedZombies": true,
        "m_damageInfoConditionData": {"m_damageInfoConditions": [{"m_damageInfoType": "Fatal", "m_boolValue": true}]}})");
    impact.PostZombieDamaged(*m_target, Kill());
    EXPECT_TRUE(Shown("Impact").empty()) << "the weapon is not loaded yet";
    impact.OnSetAmmo();
    // Counts inactive systems too, since copies waiting in the pool are switched off. A second
    // OnSetAmmo must not fill the pool again.
    const size_t made = engine::FindComponents<ParticleSystem>(engine::Inactive::Include).size();
    impact.OnSetAmmo();
    EXPECT_EQ(engine::FindComponents<ParticleSystem>(engine::Inactive::Include).size(), made);
    // An ordinary hit fails the condition that asks for a fatal one, so nothing is attached to the
    // target.
    impact.PostZombieDamaged(*m_target, {});
    EXPECT_EQ(m_target->ChildCount(), 0);
    impact.PostZombieDamaged(*m_target, Kill());
    // A zombie blown apart counts here because m_appliedToExplodedZombies is set. With the fatal
    // hit before it, that makes two effects hanging on the target.
    impact.ZombieExplode(*m_target);
    EXPECT_EQ(m_target->ChildCount(), 2);
}

TEST_F(EffectTest, AnOverrideTakesTheImpactOfItsAmmunitionAway)
{
    auto& own = AddImpact<AmmoImpactEffectComponent>("Own", R"({"m_ammoImpactType": "Override"})");
    auto& usual = AddImpact<AmmoImpactEffectComponent>("Usual");
    EXPECT_FALSE(usual.GetImpactflashPrefab());
    AmmoDefinition shells;
    engine::OverwriteFromJson(R"({"m_type": "EXPLOSIVE_SHOTGUN"})", shells);
    m_ammo->SetWeaponBoostAmmo(&shells);
    // The order of these three questions matters. The usual effect is available until the override
    // is asked for its own; that question alone makes the next answer differ from the first.
    EXPECT_TRUE(usual.GetImpactflashPrefab());
    EXPECT_TRUE(own.GetImpactflashPrefab());
    EXPECT_FALSE(usual.GetImpactflashPrefab());
}

TEST_F(EffectTest, PelletsAreScatteredOverTheTarget)
{
    // Each range has equal ends, which takes chance out of it: two pellets of scale 3, moved by
    // (1, 2, -1) from the target at (0, 0, 10), land at (1, 2, 9).
    auto& impact = AddImpact<MultiImpactEffectComponent>("Pellet", R"({"m_impactEffectData": [{
        "m_minMaxNumParticles": [2, 2], "m_minMaxScale": [3, 3],
        "m_minMaxOffsetX": [1, 1], "m_minMaxOffsetY": [2, 2], "m_minMaxOffsetZ": [-1, -1]}]})");
    impact.OnSetAmmo();
    impact.PostZombieDamaged(*m_target, {});
    ASSERT_EQ(Shown("Pellet").size(), 2u);
    EXPECT_EQ(Shown("Pellet")[0]->Transform().Position(), Vector3(1.0f, 2.0f, 9.0f));
    EXPECT_EQ(Shown("Pellet")[0]->Transform().LocalScale(), Vector3::One() * 3.0f);
}

TEST_F(EffectTest, TheKillEffectRunsUntilAWhileAfterTheLastKill)
{
    auto& kills = Add<WeaponKillEffectComponent>(R"({"m_fatalOnly": true})");
    SetField(kills, "particlePrefab", Ref(MakeEffect("Smoke")->GetComponent<ParticleSystem>()));
    SetField(kills, "attachPoint", m_model);
    kills.Init(m_weapon.get(), nullptr);
    // A repeated Init must not attach a second copy of the smoke.
    kills.Init(m_weapon.get(), nullptr);
    ASSERT_EQ(Shown("Smoke").size(), 1u);
    const ParticleSystem& smoke = *Shown("Smoke")[0];
    SceneObject* barrel = AddTarget({});
    barrel->AddComponent<DestructibleProp>();
    // Neither of these may start the smoke: the first is fatal but hits a prop, the second hits a
    // proper target without killing it.
    kills.PostZombieDamaged(*barrel, Kill());
    kills.PostZombieDamaged(*m_target, {});
    EXPECT_FALSE(smoke.IsPlaying());
    // The second kill comes after 0.5 seconds and starts the time anew, so the smoke still runs
    // 1.4 seconds after the first. It stops between 0.9 and 1.1 seconds after the last kill.
    for (const float seconds : {0.5f, 0.9f})
    {
        kills.PostZombieDamaged(*m_target, Kill());
        Wait(seconds);
        EXPECT_TRUE(smoke.IsPlaying());
    }
    Wait(0.2f);
    EXPECT_FALSE(smoke.IsPlaying());
}

} // namespace
