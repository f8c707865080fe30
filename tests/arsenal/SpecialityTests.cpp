// What one weapon, ammunition or skin does and no other, as players have them.

#include "engine/assets/Assets.h"
#include "engine/objects/Objects.h"
#include "engine/physics/BoxCollider.h"
#include "engine/picture/Light.h"
#include "game/world/Layers.h"
#include "presentation/sound/Audio.h"
#include "profile/SpecialAmmoHelpers.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "run/StandingRun.h"
#include "ui/hud/UIHUD.h"
#include "weapons/WeaponQueries.h"
#include "weapons/damage/DamageTargetComponent.h"
#include "weapons/flashes/MuzzleFlashComponent.h"

using engine::FindComponent;
using engine::SceneObject;
using engine::Vector3;

namespace
{

class SpecialityTest : public StandingRunTest
{
protected:
    static Vector3 Player() { return Game().PlayerMovement->Transform().Position(); }
    static bool Sounds(std::string_view event) { return Audio::IsEventActive(event, Weapon().PlayerPhysics.get()); }
    static float HipsAbove(const ZombieBehaviour& zombie) // metres above the road
    {
        return zombie.HipsRoot()->Transform().Position().y - zombie.Transform().Position().y;
    }

    void StandWithRounds(std::string_view weapon, AmmoType ammo)
    {
        StartMenus();
        const WeaponDefinition& definition = *Utils::GetWeaponDefinitionFromName(weapon);
        JoinRun(weapon, Pistol);
        SpecialAmmoHelpers::SetSelectedAmmo(definition.m_class, definition.m_weaponIndex, ammo, true, true);
        Attack().ForceEquipAmmoType(ammo);
        StandStill();
    }
    void StandWithSkin(std::string_view weapon, int skin)
    {
        StartMenus();
        const WeaponDefinition& definition = *Utils::GetWeaponDefinitionFromName(weapon);
        Game().WeaponSkinsManager->EquipSkin(definition, definition.m_skinsDefinition->GetSkinById(skin));
        JoinRun(weapon, Pistol);
        StandStill();
    }
};

TEST_F(SpecialityTest, TheUmbrellaGivesBackACandlemakerThatLayOnACrate)
{
    StandWith(Rifle);
    Attack().CratePickedUp(nullptr, "Candlemaker", true);
    ASSERT_TRUE(StepUntil([] { return InHand() == "Candlemaker"; }));
    Wait(1.0f);
    Fire(0.5f);
    const int rounds = Attack().AmmoCount();
    ASSERT_GT(rounds, 0);

    m_hands->OnSecondaryFireButtonPressed();
    ASSERT_TRUE(StepUntil([] { return InHand() == "Governess"; }));
    const SceneObject& bar = *FindComponent<UIHUD>()->GetObject()->FindChild("Display/LentWeapon");
    EXPECT_TRUE(bar.ActiveSelf());
    m_hands->Attacking = true;
    EXPECT_TRUE(StepUntil([] { return InHand() != "Governess"; }));
    m_hands->Attacking = false;
    EXPECT_EQ(InHand(), "Candlemaker");
    EXPECT_FALSE(bar.ActiveSelf()) << "it tells of the umbrella";
    EXPECT_EQ(Attack().AmmoCount(), rounds);

    const SceneObject& flames = *Attack().EquippedWeapon()->WeaponModel->FindChild("Aim/Model/gun/flames");
    const auto burning = [&] { return std::ranges::count_if(flames.Children(), &SceneObject::ActiveSelf); };
    EXPECT_EQ(burning(), 3);
    m_hands->Attacking = true;
    EXPECT_TRUE(StepUntil([&] { return Attack().AmmoCount() == 7; }));
    EXPECT_EQ(burning(), 1) << "the candles tell how long it still serves";
    EXPECT_TRUE(StepUntil([] { return InHand() == Rifle; }));
}

TEST_F(SpecialityTest, AnExplosiveRoundHurtsOnceAndOnlyWhenItBursts)
{
    StandWithRounds("Rifle04", AmmoType::EXPLOSIVE);
    ZombieBehaviour &hit = Call(9.0f), &close = Call(9.0f, 1.5f), &far = Call(9.0f, 5.0f);
    for (ZombieBehaviour* zombie : {&hit, &close, &far})
        zombie->ApplyDamage(-1000.0f, {}); // they could take more than one
    Wait(0.6f);
    const float health = hit.CurrentHealth(), others = close.CurrentHealth(), unhurt = far.CurrentHealth();

    m_hands->Attacking = true;
    ASSERT_TRUE(StepUntil([&] { return hit.RecentlyDamaged(); }));
    m_hands->Attacking = false;
    EXPECT_EQ(hit.CurrentHealth(), health) << "it flinches";
    Wait(0.3f);
    EXPECT_LT(hit.CurrentHealth(), health);
    EXPECT_FLOAT_EQ(health - hit.CurrentHealth(), others - close.CurrentHealth());
    EXPECT_EQ(far.CurrentHealth(), unhurt);
}

TEST_F(SpecialityTest, AnExplosiveShellHurtsMoreFromCloseUpAsAnyShellDoes)
{
    StandWithRounds("Shotgun01", AmmoType::EXPLOSIVE_SHOTGUN);
    ZombieBehaviour& hit = Call(4.0f);
    hit.ApplyDamage(-5000.0f, {}); // it could take many
    Wait(0.6f);
    const float health = hit.CurrentHealth();
    Fire(0.1f);
    Wait(0.3f);
    EXPECT_GE(health - hit.CurrentHealth(),
              2.0f * static_cast<float>(Weapon().GetComponent<DamageTargetComponent>()->Damage()));
}

TEST_F(SpecialityTest, AnArrowNailsWhomItKillsToWhatStandsBehindOrToTheRoad)
{
    StandWith("Poacher");
    const auto shoot = [&](const ZombieBehaviour& zombie) {
        m_hands->Attacking = true;
        ASSERT_TRUE(StepUntil([&] { return zombie.IsDead(); }));
        m_hands->Attacking = false;
        Wait(0.8f);
    };
    const ZombieBehaviour& free = Call(9.0f);
    shoot(free);
    EXPECT_LT(HipsAbove(free), 0.5f) << "it lies";

    const float wall = Player().z + 12.0f;
    SceneObject* barn = SceneObject::Create("Barn");
    barn->SetLayer(Constants::LayerProp);
    barn->Transform().SetPosition({Player().x, 1.0f, wall + 0.5f});
    barn->AddComponent<engine::BoxCollider>()->SetBox({}, {4.0f, 4.0f, 1.0f});
    const ZombieBehaviour& cornered = Call(10.0f);
    shoot(cornered);
    EXPECT_NEAR(cornered.Transform().Position().z, wall, 0.4f);
    EXPECT_GT(HipsAbove(cornered), 0.7f) << "it hangs";
}

TEST_F(SpecialityTest, WhomAnArrowNailsToAWallHangsFlatOnIt)
{
    StandWith("Poacher");
    for (const float slant : {-60.0f, -30.0f, 0.0f, 45.0f}) // degrees, from across the road
        for (const float behind : {0.2f, 0.5f, 0.9f, 2.0f}) // metres
        {
            SCOPED_TRACE(testing::Message() << slant << " " << behind);
            const auto turn = engine::Quaternion::AngleAxis(slant, Vector3::Up());
            SceneObject* barn = SceneObject::Create("Barn");
            barn->SetLayer(Constants::LayerProp);
            barn->Transform().SetPositionAndRotation(
                Vector3(Player().x, 1.0f, Player().z + 9.0f + behind) + turn * Vector3(0.0f, 0.0f, 0.5f), turn);
            barn->AddComponent<engine::BoxCollider>()->SetBox({}, {8.0f, 4.0f, 1.0f});
            const ZombieBehaviour& zombie = Call(9.0f);
            m_hands->Attacking = true;
            ASSERT_TRUE(StepUntil([&] { return zombie.IsDead(); }));
            m_hands->Attacking = false;
            Wait(0.8f);
            EXPECT_GT(HipsAbove(zombie), 0.7f) << "it hangs";
            EXPECT_GT(Dot(zombie.Forward(), turn * Vector3::Forward()), 0.99f);
            engine::DestroyNow(barn);
        }
}

TEST_F(SpecialityTest, NoArrowLiesOnTheStringOfAnEmptyBow)
{
    StandWith("Poacher");
    const SceneObject& arrow = *Weapon().WeaponModel->FindChild("Aim/Model/gun/arrow");
    EXPECT_NEAR(arrow.Transform().LocalScale().x, 1.0f, 0.01f);
    Weapon().AmmoComponent()->SetAmmoCount(0);
    Weapon().AmmoComponent()->SetAmmoStored(0);
    Wait(1.0f);
    ASSERT_EQ(InHand(), "Poacher") << "there is still the sheet";
    EXPECT_EQ(arrow.Transform().LocalScale(), Vector3());
    Weapon().AmmoComponent()->SetAmmoStored(3);
    Weapon().OnAmmoCollected();
    Wait(2.0f);
    EXPECT_NEAR(arrow.Transform().LocalScale().x, 1.0f, 0.01f);
}

TEST_F(SpecialityTest, WhatExplodesInWaterRaisesIt)
{
    StartMenus();
    EnterRun("Marsh");
    StandStill();
    const auto* barrel = engine::Assets::Load<SceneObject>("level_props:BarrelExplosion");
    engine::Instantiate(*barrel, Player() + Vector3(0.0f, 0.5f, 14.0f), {});
    Step(2);
    EXPECT_TRUE(engine::FindByName("BarrelBurst(Clone)")) << "on the planks";
    EXPECT_FALSE(engine::FindByName("WaterBlast(Clone)"));
    engine::Instantiate(*barrel, Player() + Vector3(7.0f, 0.5f, 14.0f), {});
    Step(2);
    EXPECT_TRUE(engine::FindByName("WaterBlast(Clone)"));
}

TEST_F(SpecialityTest, TheThresherBoilsForAsLongAsItIsHot)
{
    StandWith("Thresher");
    m_hands->Attacking = true;
    EXPECT_TRUE(StepUntil([] { return Sounds("SFX/Weapon/Thresher/LoopOverheat"); }));
    m_hands->Attacking = false;
    EXPECT_TRUE(StepUntil([] { return Sounds("SFX/Weapon/Thresher/OverheatEnd"); }));
    Wait(0.5f);
    EXPECT_FALSE(Sounds("SFX/Weapon/Thresher/LoopOverheat"));
}

TEST_F(SpecialityTest, AJetOfFireLightsTheRoadForAsLongAsItBurns)
{
    StandWith("Stoker");
    const auto lights = [] { return Weapon().WeaponModel->GetComponentInChildren<engine::Light>() != nullptr; };
    EXPECT_FALSE(lights());
    m_hands->Attacking = true;
    Wait(0.5f);
    EXPECT_TRUE(lights());
    m_hands->Attacking = false;
    Wait(1.0f);
    EXPECT_FALSE(lights());
}

TEST_F(SpecialityTest, ASkinMayHaveAVoiceOfItsOwn)
{
    StandWithSkin("Bellringer", 0);
    EXPECT_TRUE(engine::FindByName("Evensong"));
    EXPECT_FALSE(engine::FindByName("BellringerExternal"));
    Fire(0.1f);
    EXPECT_TRUE(Sounds("SFX/Weapon/Bellringer/Shot"));
}

TEST_F(SpecialityTest, ASkinMayHaveAFlashOfItsOwn)
{
    StandWithSkin("AssaultRifle01", 1);
    EXPECT_EQ(Weapon().GetComponent<MuzzleFlashComponent>()->MuzzleFlashPrefab()->Name(), "BonfireNight");
}

TEST_F(SpecialityTest, ASkinMayHaveAProjectileOfItsOwn)
{
    StandWithSkin("Sexton", 0);
    m_hands->OnSecondaryFireButtonPressed();
    Wait(1.5f);
    m_hands->Attacking = true;
    EXPECT_TRUE(StepUntil([] {
        const SceneObject* urn = engine::FindByName("FrostedUrn(Clone)");
        return urn && urn->ActiveInHierarchy();
    }));
}

} // namespace
