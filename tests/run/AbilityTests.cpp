/*
 * Plays short runs and checks what a weapon's secondary fire does to the zombies, the display, the
 * light, the clock and the player. The fixture presses the button that the player would press,
 * lets game time pass, and then reads the result from the live game objects. The waits are part of
 * the checks: they place a look before, during or after an effect, so a changed duration can turn
 * an expectation round. Weapon() goes on meaning the first weapon after a swap to the pistol, and
 * several tests rely on this to question a weapon that has been put away.
 */
#include "StandingRun.h"
#include "engine/data/ObjectJson.h"
#include "engine/input/InputEvents.h"
#include "engine/objects/Objects.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Light.h"
#include "engine/picture/Picture.h"
#include "engine/picture/Texture.h"
#include "engine/picture/effects/ScreenOverlay.h"
#include "engine/time/Time.h"
#include "game/GameModeManager.h"
#include "liveops/challenges/Challenge.h"
#include "liveops/challenges/ChallengeManager.h"
#include "player/dying/PlayerDeath.h"
#include "player/dying/PlayerLastChance.h"
#include "player/running/PlayerAnimation.h"
#include "player/sight/NVGEnabler.h"
#include "player/sight/PlayerCamera.h"
#include "presentation/sound/Audio.h"
#include "presentation/sound/AudioManager.h"
#include "profile/PlayerStats.h"
#include "ui/hud/HudOverrideEnabler.h"
#include "ui/hud/UIHUD.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/abilities/DataSwapAbilityComponent.h"
#include "weapons/abilities/ElectricShieldComponent.h"
#include "weapons/abilities/InvisibilityWeaponComponent.h"
#include "weapons/abilities/LastChanceSaveComponent.h"
#include "weapons/abilities/SpecialAttackVariants.h"
#include "weapons/abilities/SwarmRocketsAbilityComponent.h"
#include "weapons/ammo/AmmoComponentContinuous.h"
#include "weapons/damage/ArrowAttachingComponent.h"
#include "weapons/feel/ScreenShakeBombletExplosionComponent.h"
#include "weapons/feel/ScreenShakeComponent.h"
#include "weapons/feel/TriggerAnimOnFireComponent.h"
#include "weapons/firing/BurstComponent.h"
#include "weapons/projectiles/CollisionDetonateProjectileComponent.h"
#include "weapons/scopes/ScopeComponent.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieDamage.h"
#include "zombies/ZombieManager.h"

#include <set>

using testing::AllOf;
using testing::Each;
using testing::IsEmpty;
using testing::Not;

namespace
{

constexpr std::string_view Auditor = "AssaultRifle06";
constexpr std::string_view Verger = "Rifle04";

class AbilityTest : public StandingRunTest
{
protected:
    // Dereferences without a check, so it may be called just for weapons that have a secondary
    // fire component. It goes through Weapon(), not through what is in hand, and so still answers
    // for a rifle that has been swapped for the pistol.
    static SecondaryFireComponent& Ability() { return *Weapon().SecondaryFireWeaponComponent(); }
    static bool Shows(std::string_view path) { return Game().HUD->UINode()->FindChild(path)->ActiveInHierarchy(); }
    // Reads the animator's own parameter. The tests below take 1 as the level at rest, larger
    // values as shaking, and smaller ones, such as the shield's 0.25, as calmer arms.
    static float ShakeLevel()
    {
        return Game().PlayerAnimation->GetComponent<engine::Animator>()->GetFloat("ShakeLevel");
    }
    static engine::Camera& Eyes() { return *Game().PlayerCamera->Camera(); }
    static engine::Light& Sun() { return *World()->m_lightsInstance->GetComponentInChildren<engine::Light>(); }

    // Goes through the player's hands instead of calling the ability, so a press that is refused
    // is covered too. Without an argument no frame passes, which the night vision test uses to
    // press twice within one frame.
    void Use(float thenWait = 0.0f)
    {
        m_hands->OnSecondaryFireButtonPressed();
        Wait(thenWait);
    }
    // Both counts have to go: with rounds left in store the clip could be filled again, and the
    // weapon would not count as used up.
    static void Empty()
    {
        Rounds().SetAmmoCount(0);
        Rounds().SetAmmoStored(0);
    }
};

} // namespace

TEST_F(AbilityTest, KeyGamepadAndFingerSetItOff)
{
    StartMenus();
    EnterRun("Country", [] { Profile().SetValue(ProfileKeys::RunWeaponSlotContents(0), std::string(Auditor)); });
    Weapon().PlayerCollisionHandler->SetDebugInvincible(true);
    Wait(3.0f);
    const auto& selector = *Weapon().GetComponent<DataSwapAbilityComponent>();
    EXPECT_EQ(TextOf("Display/FireMode/Primary"), "Burst");

    // Key, finger and gamepad are tried in turn on one toggle, so the expected state alternates:
    // swapped, back, swapped. An input that did nothing would leave the previous state and fail
    // its check.
    Hit({engine::Key::E});
    EXPECT_TRUE(selector.Swapped());
    EXPECT_EQ(TextOf("Display/FireMode/Alternative"), "Auto");
    ClickWith(Pointer::Finger);
    Click("Controls/FireMode");
    Step(5);
    EXPECT_FALSE(selector.Swapped());
    engine::InputQueue::Add(engine::GamepadEvent{0, "Xbox One Controller"});
    Wait(2.0f);
    Hit({engine::JoystickButton(1, 2)});
    EXPECT_TRUE(selector.Swapped());
}

TEST_F(AbilityTest, AGrenadeKeepsAnEmptyRifleInUseAndComesBackWithAmmunition)
{
    StandWith(Rifle);
    const ZombieBehaviour& zombie = Call(15.0f, 0.8f);
    Empty();
    EXPECT_FALSE(Weapon().CheckWeaponFinished());
    Swap();
    EXPECT_FALSE(Shows("Abilities/OilCan"));
    Swap();
    EXPECT_TRUE(Shows("Abilities/OilCan"));
    m_hands->Attacking = true;
    Step();
    m_hands->Attacking = false;
    EXPECT_TRUE(Audio::IsEventActive("SFX/Weapon/Rifle01/OutOfAmmo", Weapon().PlayerPhysics.get()));

    // No time passes before the icon is looked at, so the grenade must be paid for at the press
    // and not at the explosion. Once it is gone too, the empty rifle has nothing left and the
    // pistol comes out.
    Use();
    EXPECT_FALSE(Shows("Abilities/OilCan"));
    Wait(2.0f);
    EXPECT_TRUE(zombie.IsDead());
    EXPECT_EQ(InHand(), Pistol) << "now it is done for";

    Weapon().OnAmmoCollected();
    EXPECT_TRUE(Ability().SecondaryFireAvailable());
    EXPECT_FALSE(Game().HUD->WeaponAbilityInput().front()->ActiveSelf()) << "the pistol has nothing to press";
}

TEST_F(AbilityTest, BothModesOfASelectorShareOneClip)
{
    StandWith(Auditor);
    const AmmoComponent* clip = Weapon().AmmoComponent();
    Fire(1.0f);
    // The trigger is held for a second but fires a single burst: 30 rounds less 3 leave 27.
    EXPECT_EQ(Weapon().AmmoCount(), 27);

    Use(0.5f);
    EXPECT_EQ(Weapon().FiringType(), WeaponFireType::AUTOMATIC);
    EXPECT_FALSE(Weapon().HasComponent<BurstComponent>());
    EXPECT_EQ(Weapon().AmmoComponent(), clip);
    const ZombieBehaviour& beside = Call(10.0f, 1.8f); // too far aside for a burst
    Fire(1.0f);
    // From 27, fewer than 18 means at least ten rounds in one second, where the burst mode fired
    // three.
    EXPECT_LT(Weapon().AmmoCount(), 18);
    EXPECT_TRUE(beside.IsDead());

    Swap();
    Swap();
    Fire(2.0f);
    ASSERT_TRUE(Weapon().Reloading());
    EXPECT_FALSE(Ability().SecondaryFireAvailable());
    Wait(2.2f);
    EXPECT_EQ(Weapon().AmmoCount(), 30);
    EXPECT_TRUE(Ability().SecondaryFireAvailable());

    // Removal has to undo the swap, down to the burst component, or the weapon would come back in
    // automatic mode.
    Weapon().OnWeaponRemoved();
    EXPECT_EQ(Weapon().FiringType(), WeaponFireType::BURST);
    EXPECT_TRUE(Weapon().HasComponent<BurstComponent>());
}

TEST_F(AbilityTest, ASpecialShotBorrowsTheOtherSetOnceAndThenRests)
{
    StandWith("Thresher");
    const ZombieBehaviour& left = Call(9.0f, -4.5f);
    const ZombieBehaviour& right = Call(11.0f, 4.5f);
    // The address is compared after the shot: the special set replaces the level definition for
    // the attack and must hand the same object back.
    const WeaponLevelDefinition* usual = &Weapon().LevelDefinition();
    Use();
    EXPECT_TRUE(left.IsDead() && right.IsDead());
    EXPECT_EQ(Weapon().AmmoCount(), 100);
    EXPECT_EQ(&Weapon().LevelDefinition(), usual);
    // The two looks bracket the rest: still hidden after 5.9 seconds, back after 6.1, so it lasts
    // about six.
    Wait(5.9f);
    EXPECT_FALSE(Shows("Abilities/Chaff"));
    Wait(0.2f);
    EXPECT_TRUE(Shows("Abilities/Chaff"));

    EXPECT_GT(Game().PlayerMovement->SpeedOverride(), 0.0f) << "it is heavy";
    Swap();
    EXPECT_EQ(Game().PlayerMovement->SpeedOverride(), -1.0f);
}

TEST_F(AbilityTest, AnUrnGoesOnAndOffForFreeAndLeavesInPlaceOfABullet)
{
    StandWith("Sexton");
    Use(0.3f);
    EXPECT_FALSE(Weapon().CanTriggerWeapon(false)) << "the hands are busy";
    Wait(0.5f);
    EXPECT_TRUE(Shows("Abilities/UrnOn"));
    Use(0.8f);
    EXPECT_TRUE(Shows("Abilities/Urn"));
    // Putting the rifle away after 0.1 seconds breaks off the fitting. It counts as not done, and
    // the trigger must not stay blocked when the rifle returns.
    Use(0.1f);
    Swap();
    Swap();
    EXPECT_TRUE(Shows("Abilities/Urn"));
    EXPECT_TRUE(Weapon().CanTriggerWeapon(false));

    int blasts = 0;
    Game().ZombieDamage->OnZombiesExploded.Add(&Attack(), [&](const auto&, auto, WeaponBehaviour*) { ++blasts; });
    const ZombieBehaviour& near = Call(5.0f);
    Use(0.8f);
    Fire(0.1f);
    Wait(2.5f);
    EXPECT_EQ(Weapon().AmmoCount(), 8);
    EXPECT_FALSE(near.IsDead()) << "it flew over them";
    EXPECT_GE(blasts, 6);
    EXPECT_FALSE(Ability().SecondaryFireAvailable());
    Fire(0.1f);
    EXPECT_EQ(Weapon().AmmoCount(), 7);
}

TEST_F(AbilityTest, WhatAnUrnScattersBesideABridgeComesBackForTheNext)
{
    StandWith("Sexton");
    Use(0.8f);
    Fire(0.1f);
    const auto bomblets = [] {
        auto flying = engine::FindComponents<CollisionDetonateProjectileComponent>();
        std::erase_if(flying, [](const auto* one) { return !one->GetObject()->Name().starts_with("Bomblet"); });
        return flying;
    };
    ASSERT_TRUE(StepUntil([&] { return !bomblets().empty(); }));
    // Moved 30 to the side and 5 below zero, the bomblets have nothing to hit. They must still be
    // gone a second later and not wait for a collision.
    for (const auto* bomblet : bomblets())
        bomblet->Transform().SetPosition({30.0f, -5.0f, 0.0f});
    Wait(1.0f);
    EXPECT_THAT(bomblets(), IsEmpty());
}

TEST_F(AbilityTest, HandsThatAreCalledAwayFromAnUrnDoNotLeaveTheRifleBlocked)
{
    StandWith("Sexton");
    // With a single round the shot empties the clip, so that the reload takes the hands away while
    // the urn is being fitted. The urn still has to end up fitted and the trigger free.
    Rounds().SetAmmoCount(1);
    Fire(0.1f);
    Use(4.0f); // the reload begins meanwhile
    EXPECT_TRUE(Weapon().CanTriggerWeapon(false));
    EXPECT_TRUE(Shows("Abilities/UrnOn"));

    Use(0.1f);
    Game().PlayerAnimation->SetTriggers(PlayerAnimation::TRIGGER_THROW_GRENADE, true);
    Wait(2.5f);
    EXPECT_TRUE(Weapon().CanTriggerWeapon(false));
    EXPECT_TRUE(Shows("Abilities/Urn"));
    EXPECT_LT(Weapon().WeaponModel->FindChild("Aim/Model/gun/spigot/urn")->Transform().LocalScale().x, 0.1f);
}

TEST_F(AbilityTest, BombletsShakeOnlyTheHandsThatHoldTheirRifle)
{
    StandWith("Sexton");
    auto& shake = *Weapon().GetComponent<ScreenShakeBombletExplosionComponent>();
    shake.TriggerScreenShake();
    Step(2);
    EXPECT_GT(ShakeLevel(), 2.0f);
    // No frame passes between the change of weapon and the look, so the shake must be reset by the
    // change itself.
    Attack().EquipWeapon(PlayerAttack::SecondaryWeaponListIndex, true);
    EXPECT_EQ(ShakeLevel(), 1.0f);

    // Now the order is turned round: the shake is asked for while the rifle is away, and must not
    // be kept for the moment it returns.
    shake.TriggerScreenShake();
    Attack().EquipWeapon(PlayerAttack::PrimaryWeaponListIndex, true);
    Step(2);
    EXPECT_EQ(ShakeLevel(), 1.0f);
}

TEST_F(AbilityTest, AStabThatIsUnderWayLeavesTheZombieThatGrabsToTheStruggle)
{
    StandWith(Verger);
    ZombieBehaviour& zombie = Call(1.5f);
    Use(0.1f);
    Game().PlayerLastChance->StartLastChance(zombie);
    Wait(0.5f);
    EXPECT_FALSE(zombie.IsDead());
    Wait(2.5f);
    EXPECT_FALSE(Game().PlayerLastChance->IsShanking());
}

TEST_F(AbilityTest, ABayonetHitsLateAndWideAndBlocksTheRifleMeanwhile)
{
    StandWith(Verger);
    std::vector<size_t> told;
    Game().ZombieDamage->OnZombiesExploded.Add(
        &Attack(), [&](const auto& killed, auto, WeaponBehaviour*) { told.push_back(killed.size()); });
    const ZombieBehaviour& left = Call(4.0f, -2.0f);
    Call(5.0f, 2.0f);
    const ZombieBehaviour& far = Call(12.0f, 4.0f);
    // The looks follow one stab: nobody hurt at 0.1 seconds, the trigger blocked at 0.3 and free
    // at 0.6. The zombie 12 ahead is out of reach.
    Use(0.1f);
    EXPECT_FALSE(left.IsDead());
    Wait(0.2f);
    EXPECT_FALSE(Weapon().CanTriggerWeapon(false));
    Wait(0.3f);
    EXPECT_TRUE(Weapon().CanTriggerWeapon(false));
    EXPECT_FALSE(far.IsDead());
    EXPECT_EQ(TextOf("Bayonet/Look/Count"), "2");

    Use(0.6f);
    Use(0.6f);
    EXPECT_THAT(told, testing::ElementsAre(2u)) << "stabs into the air are not told";
    EXPECT_FALSE(Shows("Abilities/Bayonet"));
    Weapon().OnAmmoCollected();
    EXPECT_EQ(TextOf("Bayonet/Look/Count"), "3");
}

TEST(SpecialAttackVariantsTest, AllComeBeforeAnyComesAgainAndNoneTwiceInARow)
{
    SpecialAttackVariants variants;
    std::vector<int> drawn;
    // Fifty draws of three cross many borders between rounds, where a repeat is easiest to miss:
    // 0, 2, 1 followed by 1 would start a new round and yet give the same number twice.
    for (int i = 0; i < 50; ++i)
        drawn.push_back(variants.GetAnimationIndex(3));
    EXPECT_THAT(std::set(drawn.begin(), drawn.begin() + 3), testing::ElementsAre(0, 1, 2));
    EXPECT_EQ(std::ranges::adjacent_find(drawn), drawn.end());

    SpecialAttackVariants single;
    EXPECT_EQ(single.GetAnimationIndex(1), 0);
    EXPECT_EQ(single.GetAnimationIndex(1), 0);
}

TEST_F(AbilityTest, ABayonetSavesOnceAndBeforeTheKnife)
{
    StandWith(Verger);
    PlayerLastChance& struggle = *Game().PlayerLastChance;
    int saves = 0;
    Game().ZombieDamage->OnZombieKilledByLastChanceWeapon.Add(
        &struggle, [&](engine::SceneObject&, WeaponBehaviour* weapon) { saves += weapon == &Weapon(); });
    struggle.StartLastChance(Call(1.5f));
    Wait(1.8f);
    EXPECT_TRUE(struggle.IsShanking()) << "until the clip is over";
    EXPECT_EQ(InHand(), Verger);
    Wait(0.7f);
    EXPECT_FALSE(struggle.IsShanking());
    EXPECT_EQ(saves, 1);
    // The bayonet did the saving, so the knife is still unspent. When the second zombie grabs, no
    // weapon is left to offer and the struggle falls back on the knife.
    EXPECT_FALSE(struggle.ShankUsed());
    EXPECT_TRUE(Shows("Weapons") && Shows("Abilities/Bayonet"));

    Wait(1.6f);
    EXPECT_EQ(struggle.LastChanceAvailable().weapon, nullptr);
    struggle.StartLastChance(Call(1.5f));
    EXPECT_TRUE(Attack().IsUnarmed());
}

TEST_F(AbilityTest, WhatBecomesOfAnEmptyWeaponThatCanSave)
{
    StandWith(Verger);
    auto& save = *Weapon().GetComponent<LastChanceSaveComponent>();
    // The rows differ in three separate answers. The two middle ones both count as finished, but
    // one lets the player swap back to the weapon and the other does not.
    const struct
    {
        std::string behaviour;
        bool canEquip, canSwapTo, finished;
    } cases[] = {
        {"MaintainWeapon", true, true, false},
        {"SwapToOffhandButCanSwapBack", true, true, true},
        {"SwapToOffHandCantSwapBack", true, false, true},
        {"CantUseWeaponWithoutAmmo", false, false, true},
    };
    for (const auto& [behaviour, canEquip, canSwapTo, finished] : cases)
    {
        engine::OverwriteFromJson(R"({"m_noAmmoBehavour": ")" + behaviour + "\"}", save);
        EXPECT_EQ(save.CanEquip(), canEquip) << behaviour;
        EXPECT_EQ(save.CanSwapToWeapon(), canSwapTo) << behaviour;
        EXPECT_EQ(save.FinishedWithWeapon(), finished) << behaviour;
    }
}

TEST_F(AbilityTest, ASalvoEmptiesTheClipAndComesDownThoughTheWeaponIsAway)
{
    StandWith("Harbourmaster");
    const ZombieBehaviour& near = Call(14.0f);
    const ZombieBehaviour& far = Call(33.0f);
    const auto& swarm = *Weapon().GetComponent<SwarmRocketsAbilityComponent>();
    // After 0.4 seconds the clip is empty though the launch is still going on. The swap comes in
    // the middle of it, and both zombies, 14 and 33 ahead, must still be hit.
    Use(0.4f);
    EXPECT_EQ(Weapon().AmmoCount(), 0);
    EXPECT_TRUE(swarm.LaunchUnderway());
    Swap();
    Wait(1.5f);
    EXPECT_TRUE(near.IsDead() && far.IsDead());
    EXPECT_FALSE(swarm.LaunchUnderway());
}

TEST_F(AbilityTest, ASalvoShowsItsMissilesAsSoonAsTheyAreLoaded)
{
    StandWith("Harbourmaster");
    Use(0.4f);
    ASSERT_TRUE(StepUntil([] { return Weapon().AmmoCount() > 0; }));
    Step();
    EXPECT_TRUE(Shows("Abilities/Salvo/Look/Count"));
    EXPECT_EQ(TextOf("Salvo/Look/Count"), "4");
}

TEST_F(AbilityTest, SalvosMayFollowEachOtherAsSoonAsACrateAllowsIt)
{
    StandWith("Harbourmaster");
    for (int salvo = 0; salvo < 3; ++salvo)
    {
        Rounds().SetAmmoCount(4);
        Use(0.8f);
        EXPECT_TRUE(Weapon().GetComponent<SwarmRocketsAbilityComponent>()->LaunchUnderway());
    }
}

TEST_F(AbilityTest, ASalvoThatKillsManyRainsPieces)
{
    StandWith("Harbourmaster");
    for (int i = -3; i <= 3; ++i)
        Call(14.0f, 0.5f * static_cast<float>(i));
    const engine::SceneObject& sky = *engine::FindByName("GibletRainParent");
    Use();
    EXPECT_TRUE(StepUntil([&] { return sky.Transform().Position().y > 5.0f; }));
}

TEST_F(AbilityTest, AWeaponLentAgainGetsTheCreditForItsSalvo)
{
    StandWith(Rifle);
    std::vector<const WeaponBehaviour*> credited;
    Game().ZombieDamage->OnZombiesExploded.Add(
        &Attack(), [&](const auto&, auto, const WeaponBehaviour* weapon) { credited.push_back(weapon); });
    for (int loan = 0; loan < 2; ++loan)
    {
        Attack().EquipWeapon("Harbourmaster", true);
        Wait(1.5f);
        const WeaponBehaviour* lent = Attack().EquippedWeapon();
        Call(14.0f);
        Use(3.0f);
        // The exchange empties the list for the next loan. The check for emptiness is needed,
        // since Each is satisfied by a list without entries.
        EXPECT_THAT(std::exchange(credited, {}), AllOf(Not(IsEmpty()), Each(lent)));
    }
}

TEST_F(AbilityTest, GoalsCountTheSameKillsByRocketAndSalvoAsTheDisplay)
{
    StandWith("Harbourmaster");
    ChallengeDefinition definition;
    definition.m_target = Challenge::Target::ZOMBIE;
    definition.m_repetitions = 100;
    const auto goal = Challenge::Create(definition);
    goal->Init(*World()->m_challengeManager, {&Attack(), Game().PlayerMovement, Game().WeaponCrateManager, {}});
    const auto shown = [] {
        return World()->m_challengeManager->PlayerStats()->GetCurrentRunStat(ProfileKeys::StatZombiesKilled);
    };

    Call(14.0f);
    m_hands->Attacking = true;
    EXPECT_TRUE(StepUntil([&] { return goal->Progress() > 0; }));
    m_hands->Attacking = false;
    EXPECT_EQ(goal->Progress(), shown());

    Call(14.0f);
    Use(3.0f);
    EXPECT_GT(goal->Progress(), 1);
    EXPECT_EQ(goal->Progress(), shown());
}

TEST_F(AbilityTest, WhomAnExplosiveRoundKillsCountsOnce)
{
    StandWith(Rifle);
    Attack().ForceEquipAmmoType(AmmoType::EXPLOSIVE);
    ZombieBehaviour& zombie = Call(9.0f);
    // One point of health is left, so that the bullet and its explosion are each enough to kill.
    // The death must still enter the statistics once.
    zombie.ApplyDamage(zombie.CurrentHealth() - 1.0f, {});
    Fire(1.0f);
    EXPECT_TRUE(zombie.IsDead());
    EXPECT_EQ(World()->m_challengeManager->PlayerStats()->GetCurrentRunStat(ProfileKeys::StatZombiesKilled), 1);
}

TEST_F(AbilityTest, ASalvoEndsAlsoWhenMissilesAreDropped)
{
    StandWith("Harbourmaster");
    auto& swarm = *Weapon().GetComponent<SwarmRocketsAbilityComponent>();
    for (const int missiles : {4, 4, 4, 5}) // the pool has twelve, and there are four ways to fly
    {
        Rounds().SetAmmoCount(missiles);
        // Called directly, the end of the animation launches a salvo without a frame passing, so
        // no missile returns to the pool in between. The first three take 4 + 4 + 4 = 12, and the
        // last five find none, which gives five errors.
        swarm.OnAnimationEnded();
    }
    EXPECT_FALSE(swarm.LaunchUnderway());
    EXPECT_EQ(std::exchange(m_errors, {}).size(), 5u);
    Wait(3.0f);
}

TEST_F(AbilityTest, AFlareSlowsAndReddensTheWorldAndGivesAllBack)
{
    StandWith("Signalman");
    const engine::Colour fog = engine::Picture::Look().fog.colour;
    // The look falls into the slow stretch, with time at 0.4 of its speed. The press and the swap
    // that follow must neither disturb the blackout nor cost another flare, which is why the
    // ability is still available at the end.
    Use(2.5f);
    EXPECT_FLOAT_EQ(engine::Time::Scale(), 0.4f);
    EXPECT_NE(engine::Picture::Look().fog.colour, fog);
    EXPECT_FALSE(Sun().Enabled());
    EXPECT_TRUE(m_hands->WeaponSlowWorldDown);
    Use(); // refused, and not paid for
    Swap();

    Wait(3.5f);
    EXPECT_EQ(engine::Time::Scale(), 1.0f);
    EXPECT_EQ(Game().AudioManager->GetPitch(), 1.0f);
    EXPECT_EQ(engine::Picture::Look().fog.colour, fog);
    EXPECT_TRUE(Sun().Enabled());
    EXPECT_EQ(Eyes().GetComponent<engine::ScreenOverlay>()->Intensity(), 0.0f);
    EXPECT_TRUE(Ability().SecondaryFireAvailable());
    EXPECT_FALSE(Game().HUD->WeaponAbilityInput().front()->ActiveSelf()) << "the pistol has nothing to press";
}

TEST_F(AbilityTest, APauseHoldsTimeWheneverItFallsIntoABlackout)
{
    StandWith("Signalman");
    for (const float moment : {0.85f, 3.0f, 6.25f, 6.5f}) // slowing down, slow, speeding up, in the last flash
    {
        Weapon().OnAmmoCollected();
        Use(moment);
        Game().HUD->AttemptToPause();
        // Checked frame by frame, because the blackout changes the time scale too and a single
        // write from it would set the paused game moving.
        for (int frame = 0; frame < 60; ++frame)
        {
            Step();
            ASSERT_EQ(engine::Time::Scale(), 0.0f) << moment;
        }
        Click("PauseMenu/Resume");
        Wait(8.0f);
        EXPECT_EQ(engine::Time::Scale(), 1.0f) << moment;
        EXPECT_EQ(Game().AudioManager->GetPitch(), 1.0f) << moment;
    }
}

TEST_F(AbilityTest, ABlackoutEndsWithTheRun)
{
    StandWith("Signalman");
    Use(0.85f); // time is on its way down
    Game().GameModeManager->OnRunCompleted.Raise();
    // The check stands before the step, so time has to be at full speed right after the event, and
    // no later frame may slow it again.
    for (int frame = 0; frame < 30; ++frame, Step())
        ASSERT_EQ(engine::Time::Scale(), 1.0f);

    LeaveRun();
    EnterRun("Country", [] { Profile().SetValue(ProfileKeys::RunWeaponSlotContents(0), std::string("Signalman")); });
    Step(5);
    Ability().TriggerSecondaryFire();
    Wait(2.0f);
    LeaveRun();
    Wait(1.0f);
    EXPECT_EQ(engine::Time::Scale(), 1.0f);
    EXPECT_EQ(Game().AudioManager->GetPitch(), 1.0f);
}

TEST_F(AbilityTest, ABlackoutEndsBehindNightVision)
{
    StartRun("Signalman", "Nightwatch");
    StandStill();
    const auto fog = [] { return engine::Picture::Look().fog.colour; };
    // Three fog colours tell who rules the picture: air for nobody, green for night vision, red
    // for the blackout. They are sampled one by one before the two effects are laid over each
    // other.
    const engine::Colour air = fog();
    Swap();
    Use(0.1f);
    const engine::Colour green = fog();
    Swap();
    Use();
    ASSERT_TRUE(StepUntil([=] { return fog() != air; }));
    const engine::Colour red = fog();

    ASSERT_TRUE(Attack().SwapWeapons());
    ASSERT_TRUE(StepUntil([] { return Game().PlayerCamera->NightVisionOn(); }));
    EXPECT_EQ(fog(), green);
    Use(0.1f);
    EXPECT_EQ(fog(), red);
    EXPECT_FALSE(Sun().Enabled());
    Use(6.0f);
    ASSERT_EQ(engine::Time::Scale(), 1.0f);
    EXPECT_EQ(fog(), green);
    EXPECT_FALSE(Sun().Enabled());
    // With both effects over, this last switch has to give back the air colour and the sun, not
    // the red that lay beneath when night vision was put on.
    Use(0.1f);
    EXPECT_EQ(fog(), air);
    EXPECT_TRUE(Sun().Enabled());
}

TEST_F(AbilityTest, ABlackoutOfAWeaponFoundUnderNightVisionGivesBackTheSun)
{
    StartRun("Nightwatch", Pistol);
    StandStill();
    // The sun is put out first by night vision, then by the blackout, then by night vision again.
    // Whoever finds it dark because of the other must not take darkness for the usual state, or
    // the last switch would leave it off.
    Use(0.1f);
    ASSERT_FALSE(Sun().Enabled());
    const auto find = [this](std::string_view weapon) {
        Attack().CratePickedUp(nullptr, weapon, true);
        return StepUntil([=] { return InHand() == weapon; });
    };
    ASSERT_TRUE(find("Signalman"));
    Wait(1.0f);
    ASSERT_TRUE(Sun().Enabled());
    Use(2.0f);
    EXPECT_FALSE(Sun().Enabled());

    ASSERT_TRUE(find("Nightwatch"));
    ASSERT_TRUE(StepUntil([] { return Game().PlayerCamera->NightVisionOn(); }));
    ASSERT_TRUE(StepUntil([] { return engine::Time::Scale() == 1.0f; }));
    Wait(1.0f);
    Use(0.1f);
    ASSERT_FALSE(Game().PlayerCamera->NightVisionOn());
    EXPECT_TRUE(Sun().Enabled());
}

TEST_F(AbilityTest, ASheetHidesThePlayerUntilTheyRunIntoSomebody)
{
    StandWith("Poacher");
    const auto& sheet = *Weapon().GetComponent<InvisibilityWeaponComponent>();
    const auto& veil = *Eyes().GetComponent<HudOverrideEnabler>();
    Empty();
    Use(2.0f);
    EXPECT_FALSE(Game().ZombieManager->CanDetectPlayer());
    EXPECT_TRUE(veil.IsEnabled());
    EXPECT_FALSE(Weapon().CheckWeaponFinished());

    // The collision is raised by hand. The sheet holds for 0.9 seconds, is gone by 1.5, and leaves
    // a grace without harm that is over by 2.2. Then the empty bow gives way to the pistol.
    Weapon().PlayerCollisionHandler->OnZombieCollisionEvent.Raise();
    Wait(0.9f);
    EXPECT_TRUE(sheet.IsInvisible());
    Wait(0.6f);
    EXPECT_TRUE(Game().ZombieManager->CanDetectPlayer());
    EXPECT_FALSE(veil.IsEnabled());
    EXPECT_TRUE(PlayerCollisionHandler::BonusInvincible());
    Wait(0.7f);
    EXPECT_FALSE(PlayerCollisionHandler::BonusInvincible());
    EXPECT_EQ(InHand(), Pistol);
}

TEST_F(AbilityTest, TheGraceAfterASheetEndsWhateverComesBetween)
{
    StandWith("Poacher");
    // 7.3 seconds reach into the grace after the first sheet. The second sheet begins before that
    // grace is over, and two seconds later the old timer must not have ended its protection.
    Use(7.3f);
    Weapon().OnAmmoCollected();
    Use(2.0f);
    EXPECT_TRUE(PlayerCollisionHandler::BonusInvincible()) << "the last grace does not end the next sheet";

    Swap();
    EXPECT_FALSE(Eyes().GetComponent<HudOverrideEnabler>()->IsEnabled());
    Wait(0.5f);
    EXPECT_FALSE(PlayerCollisionHandler::BonusInvincible()) << "put away";

    Weapon().OnAmmoCollected();
    Swap();
    Use(1.0f);
    ASSERT_TRUE(PlayerCollisionHandler::BonusInvincible());
    // The flag is asked of the class and not of an object, so leaving the run has to clear it, or
    // the next run would begin invincible.
    LeaveRun();
    EXPECT_FALSE(PlayerCollisionHandler::BonusInvincible());
}

TEST_F(AbilityTest, AnEmptyBowThatIsTakenAwayUnderTheSheetBringsNoOtherWeaponOut)
{
    StandWith("Poacher");
    Empty();
    Use(1.0f);
    Attack().EquipWeapon("Navvy", true);
    EXPECT_FALSE(Attack().SecondaryWeapon()->WeaponModel->ActiveSelf());
    Wait(1.5f);
    EXPECT_EQ(InHand(), "Navvy");
}

TEST_F(AbilityTest, AKeySwitchesAScopeButNotBehindThePauseMenu)
{
    StandWith("Surveyor");
    const auto& scope = *Weapon().GetComponent<ScopeComponent>();
    const bool before = scope.IsScopeEnabled();
    Hit({engine::Key::N});
    EXPECT_NE(scope.IsScopeEnabled(), before);
    Hit({engine::Key::Escape, engine::Key::N});
    ASSERT_TRUE(Game().HUD->IsPaused());
    EXPECT_NE(scope.IsScopeEnabled(), before);
}

TEST_F(AbilityTest, AShovelKeepsTheNightVisionOfTheWeaponBeforeIt)
{
    StandWith("Nightwatch");
    // The second pass builds on the first: the press turns night vision on, then off, and the
    // change to the shovel must carry over either state.
    for (const bool on : {true, false})
    {
        Use(0.1f);
        Attack().EquipWeapon("Navvy", true);
        Step(2);
        EXPECT_EQ(Game().PlayerCamera->NightVisionOn(), on);
        Attack().EquipWeapon(PlayerAttack::PrimaryWeaponListIndex, true);
    }
}

TEST_F(AbilityTest, NightVisionGoesWithItsWeaponAndLeavesTheLightAsItWas)
{
    StandWith("Nightwatch");
    // A lamp that was off before night vision must be off after it, so the lights cannot simply
    // all be turned on again.
    auto* broken = engine::SceneObject::Create("Lamp", World()->m_lightsInstance.get())->AddComponent<engine::Light>();
    broken->SetEnabled(false);
    engine::SceneObject* mark = engine::SceneObject::Create("Mark");
    engine::OverwriteFromJson(R"({"m_activeAtNVGState": true})", *mark->AddComponent<NVGEnabler>());
    const float sight = engine::Picture::Look().fogStart;
    Use();
    Use(0.1f);
    EXPECT_FALSE(Game().PlayerCamera->NightVisionOn()) << "on and off in one frame";
    EXPECT_FALSE(mark->ActiveSelf());

    Use(0.1f);
    EXPECT_TRUE(Game().PlayerCamera->NightVisionOn() && mark->ActiveSelf());
    EXPECT_FALSE(Sun().Enabled());
    EXPECT_GT(engine::Picture::Look().fogStart, sight);

    Swap();
    EXPECT_FALSE(Game().PlayerCamera->NightVisionOn());
    EXPECT_TRUE(Sun().Enabled());
    EXPECT_FALSE(broken->Enabled());
    EXPECT_EQ(engine::Picture::Look().fogStart, sight);
    Swap();
    EXPECT_TRUE(Game().PlayerCamera->NightVisionOn());
}

TEST_F(AbilityTest, AHeldTriggerShakesMoreAndMoreUntilTheWeaponIsPutAway)
{
    StandWith(Rifle);
    Attach<ScreenShakeComponent>(
        R"({"m_maxShake": 3, "m_transitionTime": 2, "m_curve": {"linear": [[0, 0], [1, 1]]}})");
    // One of the two seconds is half the linear curve, and half the way from the resting 1 to the
    // maximum 3 is 2. The half second after the release must not change it.
    Fire(1.0f);
    Wait(0.5f);
    EXPECT_NEAR(ShakeLevel(), 2.0f, 0.05f);
    Swap();
    EXPECT_EQ(ShakeLevel(), 1.0f);
}

TEST_F(AbilityTest, AMovementOnKillsIgnoresWoundsAndEndsWithTheTrigger)
{
    StandWith(Rifle);
    auto& movement = Attach<TriggerAnimOnFireComponent>(
        R"({"m_animTrigger": "Locked", "m_looping": true, "m_triggerType": "Fatal"})");
    movement.WeaponAction(false);
    movement.PostZombieDamaged(*Weapon().WeaponModel, {});
    EXPECT_FALSE(Game().PlayerAnimation->IsAnimatorLocked());
    DamageInfo kill;
    kill.fatal = true;
    movement.PostZombieDamaged(*Weapon().WeaponModel, kill);
    EXPECT_TRUE(Game().PlayerAnimation->IsAnimatorLocked());
    movement.ActionReleased();
    EXPECT_FALSE(Game().PlayerAnimation->IsAnimatorLocked());
}

TEST_F(AbilityTest, AnArrowGoesOnThroughThoseBehind)
{
    StandWith("Poacher");
    const ZombieBehaviour& first = Call(10.0f);
    std::vector<const ZombieBehaviour*> wall; // nobody stands quite still
    for (int i = -2; i <= 2; ++i)
        wall.push_back(&Call(14.0f, 0.55f * static_cast<float>(i)));
    Fire(0.1f);
    Wait(1.0f);
    EXPECT_TRUE(first.IsDead());
    // The arrow sticks in the head or in the body. Both places are looked at, and the inequality
    // of the two answers demands exactly one.
    const auto holdsArrow = [&](bool inHead) {
        const engine::SceneObject* spot = ArrowAttachingComponent::GetArrowLocator(*first.GetObject(), inHead);
        return std::ranges::any_of(spot->Children(),
                                   [](const auto& part) { return part->Name().starts_with("Arrow"); });
    };
    EXPECT_NE(holdsArrow(false), holdsArrow(true));
    EXPECT_TRUE(std::ranges::any_of(wall, &ZombieBehaviour::IsDead));
    EXPECT_EQ(Weapon().AmmoCount() + Weapon().AmmoStored(), Weapon().LevelDefinition().StartingAmmo() - 1);
}

TEST_F(AbilityTest, AShieldDrainsAtItsOwnRateAndCalmsTheArmsWhileItIsInHand)
{
    StandWith(Rifle);
    auto& tank = Attach<AmmoComponentContinuous>("{}");
    auto& shield = Attach<ElectricShieldComponent>(R"({"m_ammoConsumptionMultiplier": 2})");
    shield.OnEquip();
    EXPECT_EQ(tank.AmmoConsumptionMultiplier(), 2.0f);
    EXPECT_EQ(ShakeLevel(), 0.25f);
    shield.OnUnequip();
    EXPECT_EQ(ShakeLevel(), 1.0f);
}

TEST_F(AbilityTest, AThresherThatIsHeldSweepsOnceByItself)
{
    StandWith("Thresher");
    m_hands->Attacking = true;
    Wait(3.0f);
    EXPECT_TRUE(Game().PlayerAnimation->GetComponent<engine::Animator>()->GetBool("Firing")) << "or nothing trembles";
    // Called after three seconds of fire, 4.5 to the side. The ordinary rounds of the next 0.2
    // seconds miss it, so its later death is the work of the sweep.
    const ZombieBehaviour& aside = Call(10.0f, 4.5f);
    Wait(0.2f);
    EXPECT_FALSE(aside.IsDead());
    Fire(1.3f);
    EXPECT_TRUE(aside.IsDead());
    // 120 - 69 - 20 = 31, so 23 to 39 rounds may be left. A second sweep would take another 20 and
    // fall below that.
    EXPECT_NEAR(Weapon().AmmoCount(), 120 - 69 - 20, 8) << "its rounds, and one sweep";
}

TEST_F(AbilityTest, AThresherSlowsThePlayerWithoutStoppingThemDead)
{
    StartRun("Thresher");
    Weapon().PlayerCollisionHandler->SetDebugInvincible(false);
    Wait(3.0f);
    EXPECT_TRUE(Game().PlayerDeath->IsAlive());
    EXPECT_NEAR(Game().PlayerMovement->Speed(), Game().PlayerMovement->SpeedOverride(), 0.2f);
}
