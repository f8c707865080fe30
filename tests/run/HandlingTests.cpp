/*
 * Checks how weapons behave in the player's hands: mounted guns, reloading, aiming, scopes, heat
 * and sound. Each test brings the player into a run with a certain weapon, works the trigger, the
 * scope or a swap, lets game time pass and then reads the state of the weapon, its components or
 * its sounds. Many of the waits lie just before or just after a moment at which something must
 * change, so their sums matter more than the single numbers.
 */
#include "StandingRun.h"
#include "engine/data/ObjectJson.h"
#include "engine/input/InputEvents.h"
#include "engine/objects/Objects.h"
#include "engine/physics/BoxCollider.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Material.h"
#include "engine/picture/Picture.h"
#include "engine/picture/SkinnedMeshRenderer.h"
#include "player/attacking/FreeAimingModeNoSnapping.h"
#include "player/dying/PlayerLastChance.h"
#include "player/running/PlayerAnimation.h"
#include "player/sight/PlayerCamera.h"
#include "presentation/sound/Audio.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "support/Fields.h"
#include "weapons/WeaponQueries.h"
#include "weapons/abilities/SecondaryFireComponent.h"
#include "weapons/ammo/AmmoComponent.h"
#include "weapons/damage/PerforatorComponent.h"
#include "weapons/glows/HeatingGlowContinuousComponentWithExtras.h"
#include "weapons/models/BarrelRotationComponent.h"
#include "weapons/models/WeaponLookat.h"
#include "weapons/sound/MinigunAudioComponent.h"
#include "weapons/targeting/LookatComponents.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

using engine::Ref;

namespace
{

class HandlingTest : public StandingRunTest
{
protected:
    static FreeAimingModeNoSnapping& FreeAim() { return *Attack().FreeAim(); }
    static float HeadBob()
    {
        return Game().PlayerAnimation->GetComponent<engine::Animator>()->GetFloat("WeaponBobSpeed");
    }
    static float HighlightOf(const ZombieBehaviour& zombie)
    {
        return zombie.GetComponentInChildren<engine::SkinnedMeshRenderer>()->OwnMaterial().Values().GetFloat(
            "_HighlightStrength");
    }
    // Asks for the event on the player's physics object, the one the weapon in question refers to,
    // so the same sound elsewhere doesn't count.
    static bool Sounds(std::string_view event) { return Audio::IsEventActive(event, Weapon().PlayerPhysics.get()); }

    // Puts a trigger box tagged as a free aim point three ahead of the running player and waits
    // until the gun is in hand. It returns void because a failed ASSERT_TRUE returns from the
    // function that holds it.
    void RunIntoMountedGun()
    {
        StartRun();
        Wait(1.5f);
        engine::SceneObject* point = engine::SceneObject::Create("Toll bar");
        point->SetTag("FreeAimPoint");
        point->Transform().SetPosition(Game().PlayerMovement->Transform().Position() + engine::Vector3(0, 1, 3));
        point->AddComponent<engine::BoxCollider>()->SetTrigger(true);
        ASSERT_TRUE(StepUntil([] { return InHand() == "MountedGun02"; }));
    }
    void StandWithSurveyorIn(int skin)
    {
        StartMenus();
        const WeaponDefinition& surveyor = *Utils::GetWeaponDefinitionFromName("Surveyor");
        // The skin has to be chosen before the run is joined, so that the weapon is made with it.
        Game().WeaponSkinsManager->EquipSkin(surveyor, surveyor.m_skinsDefinition->GetSkinById(skin));
        JoinRun("Surveyor", Pistol);
        StandStill();
        ClearTheRoad(); // its shots reach those who wait ahead
    }
    void UseScope()
    {
        m_hands->OnSecondaryFireButtonPressed();
        Wait(0.5f);
    }
};

} // namespace

TEST_F(HandlingTest, AMountedGunStopsThePlayerTurnsWithinItsConeAndLetsThemGoAfterTenSeconds)
{
    RunIntoMountedGun();
    const float stop = Game().PlayerMovement->Transform().Position().z;
    const float cone = FreeAim().ConeAngle();
    engine::InputQueue::Add(engine::KeyEvent{engine::Key::D, true});
    Wait(3.0f);
    // Half the cone lies on either side, so holding the key for three seconds ends at cone / 2 and
    // no further.
    EXPECT_FLOAT_EQ(FreeAim().CurrentAngle(), cone / 2);
    EXPECT_NEAR(Attack().EquippedWeapon()->WeaponModel->Transform().EulerAngles().y, cone / 2, 3.0f);
    EXPECT_EQ(Game().PlayerMovement->Transform().Position().z, stop);
    EXPECT_FALSE(Game().ZombieManager->PlayerLeading());
    EXPECT_EQ(HeadBob(), 0.0f);
    engine::InputQueue::Add(engine::KeyEvent{engine::Key::D, false});

    // A narrower cone takes hold at once, without any key: 20 degrees leave 10 to the side. The
    // waits add up to 3.0 + 6.8 = 9.8 seconds, when the gun is still held, and 0.4 more pass the
    // ten. Leaving it brings back the cone that was there before.
    FreeAim().SetConeAngle(20.0f);
    Wait(6.8f);
    EXPECT_FLOAT_EQ(FreeAim().CurrentAngle(), 10.0f);
    EXPECT_EQ(InHand(), "MountedGun02");
    Wait(0.4f);
    EXPECT_EQ(InHand(), Pistol);
    EXPECT_TRUE(Game().PlayerMovement->IsJumping());
    EXPECT_TRUE(Game().ZombieManager->PlayerLeading());
    EXPECT_EQ(FreeAim().ConeAngle(), cone);
    Wait(1.0f);
    EXPECT_GT(Game().PlayerMovement->Transform().Position().z, stop + 3.0f);
    EXPECT_GT(HeadBob(), 0.0f);
}

TEST_F(HandlingTest, AStruggleAtAMountedGunDoesNotKeepThePlayerThereForEver)
{
    RunIntoMountedGun();
    Wait(9.0f);
    PlayerLastChance& struggle = *Game().PlayerLastChance;
    struggle.StartLastChance(Call(1.5f));
    for (int tap = 0; tap < 12; ++tap)
        Hit({engine::Key::Space});
    ASSERT_TRUE(StepUntil([&] { return !struggle.IsShanking(); }));
    Wait(0.5f);
    EXPECT_EQ(InHand(), "MountedGun02");
    EXPECT_FALSE(Game().PlayerMovement->Enabled());
    // Ten seconds are the gun's whole time, so this wait is long enough whether the struggle
    // stopped the clock or not.
    Wait(10.0f);
    EXPECT_EQ(InHand(), Pistol);
    EXPECT_TRUE(Game().PlayerMovement->Enabled());
}

TEST_F(HandlingTest, WhoDiesAtAMountedGunStaysThere)
{
    RunIntoMountedGun();
    Wait(5.0f);
    Game().PlayerLastChance->StartLastChance(Call(1.5f));
    const float stop = Game().PlayerMovement->Transform().Position().z;
    // Together with the five seconds before, this goes well past the ten after which a living
    // player would be let go and run on.
    Wait(8.0f);
    EXPECT_EQ(InHand(), "Unarmed");
    EXPECT_NEAR(Game().PlayerMovement->Transform().Position().z, stop, 0.5f);
}

TEST_F(HandlingTest, AFreeAimHoldsToOrFollowsADirection)
{
    RunIntoMountedGun();
    engine::SceneObject* mount = engine::SceneObject::Create("Mount");
    mount->Transform().SetLocalEulerAngles({0.0f, 90.0f, 0.0f});
    FreeAim().SetDirectionOverride(mount);
    const engine::Transform& view = engine::FindByTag("PlayerModels")->Transform();

    FreeAim().SetCurrentAngleOverrideType(FreeAimData::AngleOverride::FollowDirection);
    Step();
    EXPECT_NEAR(view.EulerAngles().y, 270.0f, 0.01f);
    // Following puts the view on the direction itself, at 270. Clamping only keeps it within the
    // cone around that direction, and it comes to rest at the edge, half a cone away.
    FreeAim().SetCurrentAngleOverrideType(FreeAimData::AngleOverride::ClampToDirection);
    Step();
    EXPECT_NEAR(view.EulerAngles().y, 270.0f + FreeAim().ConeAngle() / 2, 0.01f);
}

TEST_F(HandlingTest, TheTollkeeperKillsThenJamsAndComesBack)
{
    RunIntoMountedGun();
    const ZombieBehaviour& zombie = Call(20.0f);
    Attack().SetPlayerInput(Game().PlayerMovement->CurrentInput().get()); // which only the mode reads now
    engine::InputQueue::Add(engine::KeyEvent{engine::Key::Space, true});
    Wait(1.5f);
    EXPECT_TRUE(zombie.IsDead());
    Wait(3.8f);
    const WeaponBehaviour& gun = *Attack().EquippedWeapon();
    EXPECT_TRUE(Sounds("SFX/Weapon/Tollkeeper/Overheat"));
    // The trigger stays down from here on, so the count goes on from this number: it stands still
    // for 0.6 seconds while the gun is jammed and has grown a second later.
    const int shots = gun.ShotsFiredThisTrigger();
    Wait(0.6f);
    EXPECT_EQ(gun.ShotsFiredThisTrigger(), shots);
    Wait(1.0f);
    EXPECT_GT(gun.ShotsFiredThisTrigger(), shots);
}

TEST_F(HandlingTest, TheGatekeeperIsLoadedRoundByRoundAndFiresInBetween)
{
    StandWith(Shotgun);
    Rounds().SetAmmoCount(1);
    const int stored = Weapon().AmmoStored();
    Fire(0.1f);
    ASSERT_TRUE(StepUntil([] { return Weapon().AmmoCount() == 2; }));
    EXPECT_TRUE(Weapon().Reloading());
    Fire(0.1f);
    // The shot broke off the reload with one round left of two, and three seconds bring no further
    // round by themselves.
    Wait(3.0f);
    EXPECT_EQ(Weapon().AmmoCount(), 1);

    Fire(0.1f);
    Wait(4.2f);
    EXPECT_FALSE(Weapon().Reloading());
    EXPECT_EQ(Weapon().AmmoCount(), 6);
    // Two rounds were loaded before the shot in between and six after the clip ran empty, which
    // makes 8 from the store.
    EXPECT_EQ(Weapon().AmmoStored(), stored - 8);
    EXPECT_TRUE(Weapon().WeaponAnimator->CurrentState().Is("Idle"));
}

TEST_F(HandlingTest, ThePostmanIsQuickAfterItsLastRoundAndWhenDrawnEmpty)
{
    StartRun(Pistol, Rifle);
    StandStill();
    Rounds().SetAmmoCount(1);
    Fire(0.2f);
    EXPECT_TRUE(Weapon().Reloading());
    // Two swaps bring the same weapon back to hand. Empty when drawn, it is full again within 0.2
    // seconds, whereas the next reload is still going on after 1.2.
    Swap();
    Swap();
    Wait(0.2f);
    EXPECT_EQ(Weapon().AmmoCount(), 10);

    Rounds().SetAmmoCount(1);
    Fire(1.2f);
    EXPECT_TRUE(Weapon().Reloading()) << "only that once";
}

TEST_F(HandlingTest, TheMagpiesWatchCountsTheLongestClip)
{
    StandWith("SMG01");
    Rounds().SetAmmoCount(60);
    Fire(0.5f);
    EXPECT_EQ(Weapon().WeaponAnimator->GetFloat("Rounds"), static_cast<float>(Weapon().AmmoCount()));
    Swap();
    Swap();
    EXPECT_EQ(Weapon().WeaponAnimator->GetFloat("Rounds"), static_cast<float>(Weapon().AmmoCount())) << "drawn anew";
}

TEST_F(HandlingTest, AWeaponsLimitsAndSpringHoldWhileItIsInHand)
{
    StandWith("Surveyor");
    WeaponLookat& lookat = *Weapon().WeaponLookat;
    // The weapon is already in hand when the component is attached, so OnEquip has to be called
    // here. A target 1 to the side at a distance of 5 asks for about 11 degrees, and the limit of
    // 3 is what holds the aim back.
    Attach<AimingRestrictionComponent>(R"({"m_maxHorizontalMovementDegrees": 3})").OnEquip();
    Call(5.0f, 1.0f);
    Wait(2.0f);
    EXPECT_NEAR(lookat.CurrentLookAtNode()->Transform().EulerAngles().y, 3.0f, 0.1f);

    const engine::Vector3 aim = lookat.LookAtSpring().CurrentValue();
    Weapon().OnUnequip();
    // Putting the weapon away gives back the usual limit of 9 degrees but doesn't disturb the
    // spring.
    EXPECT_EQ(lookat.LookAtSpring().CurrentValue(), aim);
    EXPECT_EQ(lookat.MaxHorizontalMovementDegrees(), 9.0f);
}

TEST_F(HandlingTest, TheSurveyorsSightMarksItsTargetOnceAndNotBeyondItsLife)
{
    StandWith("Surveyor");
    ZombieBehaviour& zombie = Call(20.0f);
    Wait(0.2f);
    EXPECT_EQ(HighlightOf(zombie), 0.0f);
    UseScope();
    EXPECT_FLOAT_EQ(HighlightOf(zombie), 1.1f);
    // Using the sight again must not add to the mark: it stays at 1.1 and doesn't become 2.2.
    UseScope();
    EXPECT_FLOAT_EQ(HighlightOf(zombie), 1.1f);
    Swap();
    zombie.Die({});
    Step(2);
    EXPECT_EQ(HighlightOf(zombie), 0.0f);
}

TEST_F(HandlingTest, TheSurveyorsLampShinesForTwoInLine)
{
    StandWithSurveyorIn(1); // it pierces
    const auto& lamp = *Weapon().WeaponModel->FindChild("Aim/Model/gun/Lamp")->GetComponent<engine::Renderer>();
    const ZombieBehaviour& first = Call(15.0f);
    Wait(0.1f);
    EXPECT_EQ(lamp.SharedMaterial()->Name(), "LampOff");
    Call(17.0f, first.Transform().Position().x); // the first walks, and not straight ahead
    Wait(0.1f);
    EXPECT_EQ(lamp.SharedMaterial()->Name(), "LampOn");
}

TEST_F(HandlingTest, TheNightSightTakesTheFogOffTheGroundUntilItIsPutAway)
{
    StandWithSurveyorIn(0);
    const float density = engine::Picture::Look().heightFogDensity;
    // With no fog to begin with, the zero below would say nothing about the sight.
    ASSERT_GT(density, 0.0f);
    EXPECT_TRUE(Weapon().WeaponModel->FindChild("Aim/Model/gun/scope/Owl")->ActiveSelf());
    UseScope();
    EXPECT_EQ(engine::Picture::Look().heightFogDensity, 0.0f);
    Swap();
    EXPECT_EQ(engine::Picture::Look().heightFogDensity, density);
}

TEST_F(HandlingTest, TheThermalSightNeverSwitchesThePlayersEyesOff)
{
    StandWithSurveyorIn(1);
    const size_t cameras = engine::Camera::All().size();
    UseScope();
    // The sight adds a camera of its own. After the swap the number alone would not tell which
    // camera is left, so the player's is asked as well.
    EXPECT_EQ(engine::Camera::All().size(), cameras + 1);
    Swap();
    EXPECT_EQ(engine::Camera::All().size(), cameras);
    EXPECT_TRUE(Game().PlayerCamera->Camera()->Enabled());
}

TEST_F(HandlingTest, HeatPastItsThresholdNeedsRoundsAndCoolsOnThePlayersBack)
{
    StandWith(Rifle);
    auto& heat = Attach<HeatingGlowContinuousComponentWithExtras>(
        R"({"m_coolingRate": 6, "m_minLevelThreshold": 0.6, "m_maxLevelThreshold": 0.6})");
    SetField(heat, "m_meshRenderer", Ref<engine::Renderer>(heat.GetComponentInChildren<engine::SkinnedMeshRenderer>()));
    // Full heat with an empty clip doesn't count as overheated; with five rounds the same heat
    // does. Both thresholds are 0.6, so on the way from 1.0 down to 0.5 the state ends at 0.6,
    // while another weapon is in hand.
    Rounds().SetAmmoCount(0);
    heat.SetCurrentHeating(1.0f);
    Step();
    EXPECT_FALSE(heat.OverHeated());
    Rounds().SetAmmoCount(5);
    Step();
    EXPECT_TRUE(heat.OverHeated());

    Swap();
    EXPECT_TRUE(heat.OverHeated());
    Wait(1.8f);
    EXPECT_FALSE(heat.OverHeated());
    EXPECT_NEAR(heat.CurrentHeating(), 0.5f, 0.02f);
}

TEST_F(HandlingTest, AThresherThatLostItsHeatPiercesNobodyAnyMore)
{
    StandWith("Thresher");
    engine::SceneObject& zombie = *Call(10.0f).GetObject();
    const auto pierces = [&zombie] {
        // A new DamageInfo for each call, so that a wound from an earlier one can't be taken for a
        // new one.
        DamageInfo hit;
        Weapon().GetComponent<PerforatorComponent>()->TargetDamaged(zombie, hit);
        return hit.CreateOpenWound;
    };
    Weapon().GetComponent<HeatingGlowContinuousComponentWithExtras>()->SetCurrentHeating(1.0f);
    Step();
    EXPECT_TRUE(pierces());
    Profile().SetValue(ProfileKeys::ZQ1EDaily, true); // where heat does not outlast a swap
    Swap();
    EXPECT_FALSE(pierces());
}

TEST_F(HandlingTest, AMotorIsHeardToStartOnlyWhenTheBarrelsHaveRunDown)
{
    StandWith(Rifle);
    auto& barrels = Attach<BarrelRotationComponent>(R"({"m_windUpTime": 1, "m_windDownTime": 4})");
    SetField(barrels, "m_barrelTransform", Ref<engine::SceneObject>(engine::SceneObject::Create("Barrels")));
    engine::Instantiate(*engine::Assets::Load<engine::SceneObject>("level_audio", "ThresherExternal"));
    AudioData thresher;
    thresher.m_audioIDOverride = "Thresher";
    auto& motor = Attach<MinigunAudioComponent>("{}");
    motor.Init(&Weapon(), &thresher);
    SetField(motor, "m_barrelRotationComponent", Ref<BarrelRotationComponent>(&barrels));

    m_hands->Attacking = true;
    Wait(0.52f);
    // The percentage is the spin the barrels have: 0.52 seconds of a wind up of 1 give 0.52. Later
    // they reach full speed, and 0.4 seconds of a wind down of 4 take a tenth away, which leaves
    // 0.9.
    EXPECT_NEAR(barrels.WindDownPercentage(), 0.5f, 0.03f);
    EXPECT_TRUE(Sounds("SFX/Weapon/Thresher/WindUp"));
    Fire(0.6f);
    Wait(0.4f);
    EXPECT_NEAR(barrels.WindDownPercentage(), 0.9f, 0.02f);
    EXPECT_TRUE(Sounds("SFX/Weapon/Thresher/WindDown"));
    m_hands->Attacking = true;
    Step(3);
    // At 0.9 the barrels still turn fast enough for the loop to be heard within three frames.
    EXPECT_TRUE(Sounds("SFX/Weapon/Thresher/EngineLoop"));
    Swap();
    EXPECT_FALSE(Sounds("SFX/Weapon/Thresher/EngineLoop"));
    EXPECT_FALSE(Sounds("SFX/Weapon/Thresher/Shot"));
    // The audio data lives on the stack of this test, and the component on the weapon would keep
    // pointing to it.
    motor.SetData(nullptr);
}

TEST_F(HandlingTest, TheProdHumsInItsSecondModeForAsLongAsTheTriggerIsHeld)
{
    StandWith("Lineman");
    Fire(0.1f);
    EXPECT_TRUE(Sounds("SFX/Weapon/Lineman/Shot"));
    Wait(1.0f);
    Weapon().SecondaryFireWeaponComponent()->TriggerSecondaryFire();
    Wait(1.5f);
    m_hands->Attacking = true;
    Wait(0.3f);
    EXPECT_TRUE(Sounds("SFX/Weapon/Lineman/ShotSecondaryLoop"));
    // Fire holds the trigger briefly and then lets go, which also ends the hold begun above; the
    // loop must stop with it.
    Fire(0.1f);
    Wait(0.5f);
    EXPECT_FALSE(Sounds("SFX/Weapon/Lineman/ShotSecondaryLoop"));
}

TEST_F(HandlingTest, TheCandlemakersRaysAreHeardInTurnOverItsHum)
{
    StandWith("Candlemaker");
    EXPECT_TRUE(Sounds("SFX/Weapon/Candlemaker/BaseLoop"));
    m_hands->Attacking = true;
    // Each wait begins where the last one ended, so the sounds have to come in this order while
    // the trigger is held.
    for (const std::string sound : {"FireStart", "Left/FireStart", "Right/FireStart", "Left/FireStop"})
        EXPECT_TRUE(StepUntil([&] { return Sounds("SFX/Weapon/Candlemaker/" + sound); })) << sound;
    Fire(0.1f);
    EXPECT_TRUE(Sounds("SFX/Weapon/Candlemaker/FireStop"));
    Wait(0.5f);
    Swap();
    EXPECT_FALSE(Sounds("SFX/Weapon/Candlemaker/BaseLoop"));
}
