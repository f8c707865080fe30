/*
 * Drives one weapon through shots, waits, reloads and changes of hand, and checks what it tells
 * its components and when it agrees to fire. A Witness put on the weapon's list writes a word for
 * each call it gets, so comparing one string checks both which calls came and their order. The
 * flags of the Witness steer the weapon in turn, since it asks its components before and after a
 * shot. A weapon has to be made before a Witness can join it.
 */
#include "WeaponFixture.h"

#include "game/GameModeManager.h"
#include "weapons/abilities/AttachedGrenadeLauncherComponent.h"
#include "weapons/models/WeaponBuildAnimEvents.h"

#include <gtest/gtest.h>

namespace
{

/// Writes down what its weapon tells it, and answers as it is told.
class Witness : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(Witness, WeaponComponent)

public:
    // True cancels the shot: the weapon then makes none of the calls recorded below, yet it still
    // counts the shot and starts its cooldown.
    bool OverrideWeaponAction() override { return m_cancels; }
    // Each word ends in a space, so that calls in a row stay apart in the string and a test has to
    // expect the trailing space too.
    void WeaponAction(bool held) override { m_story += held ? "shot-held " : "shot "; }
    void TargetSelected(engine::SceneObject&, int index) override { m_story += "target" + std::to_string(index) + ' '; }
    void ActionMissed() override { m_story += "missed "; }
    void PostWeaponAction() override { m_story += "done "; }
    bool CanTriggerWeapon(bool) override { return m_allows; }
    bool FinishedWithWeapon() override { return m_finished; }
    void ReloadStart() override { m_story += "reload "; }
    void OnPutAwayWeapon() override { m_story += "away "; }
    void ActionReleased() override { m_story += "released "; }

    // With these values a new Witness objects to nothing, so a test sets only the answer that it
    // is about.
    bool m_cancels = false;
    bool m_allows = true;
    bool m_finished = false;
    std::string m_story;
};

/// Is of exactly the kind that it derives from, as far as the weapon can tell.
class LoadedLauncher : public AttachedGrenadeLauncherComponent
{
public:
    // Claims to have something left to fire, without any grenades having to be set up. The class
    // declares no engine type, so it goes by that of its base.
    bool FinishedWithWeapon() override { return false; }
};

class BehaviourTest : public WeaponTest
{
protected:
    Witness& Witnessed(WeaponBehaviour& weapon)
    {
        // The weapon already exists by now, so the new component is put on its list by hand as
        // well as on the model.
        auto* witness = m_model->AddComponent<Witness>();
        weapon.WeaponComponents().emplace_back(witness);
        return *witness;
    }
};

// Bare members without braces around them, because MakeWeapon takes a list of members and puts it
// into a larger record.
constexpr const char* Clip = R"("m_ammoData": {"m_active": true, "m_ammoPerClip": 2, "m_maxAmmo": 4})";

} // namespace

TEST_F(BehaviourTest, TellsItsComponentsWhatBecomesOfAShot)
{
    WeaponBehaviour& weapon = MakeWeapon("");
    Witness& witness = Witnessed(weapon);
    const auto fire = [&](bool held) {
        // Emptied for each shot, so that the string returned covers a single call of Trigger.
        witness.m_story.clear();
        weapon.Trigger(held);
        return witness.m_story;
    };
    EXPECT_EQ(fire(false), "shot missed done ");

    engine::SceneObject* gone = AddTarget({0.0f, 0.0f, 5.0f});
    AimAt({gone, AddTarget({0.0f, 0.0f, 6.0f})});
    // The first of two targets goes after the aiming. Its place stays in the list, so the survivor
    // is still number 1 and not 0.
    engine::DestroyNow(gone);
    EXPECT_EQ(fire(true), "shot-held target1 done ") << "a target's number is its place in the list";

    AimAt({AddTarget({0.0f, 0.0f, 5.0f})});
    engine::DestroyNow(weapon.CurrentTargets().front().get());
    EXPECT_EQ(fire(true), "shot-held done ") << "whoever aimed at something did not miss";

    witness.m_cancels = true;
    // With the timer below zero beforehand, only the cancelled shot can have put the weapon on
    // cooldown.
    weapon.SetCooldownTimer(-1.0f);
    EXPECT_EQ(fire(true), "");
    EXPECT_TRUE(weapon.OnCooldown());
    // Four calls of Trigger, the cancelled one included.
    EXPECT_EQ(weapon.ShotsFiredThisTrigger(), 4);
}

TEST_F(BehaviourTest, TellsOnlyOfMissingAmmunitionWhenNoneIsLeft)
{
    // The event is for a weapon that is wholly empty. Two rounds in reserve can still be loaded,
    // and in the last case it is another component that refuses, not the ammunition.
    const struct
    {
        int clip;
        int reserve;
        bool otherAllows;
        bool told;
    } Cases[] = {{0, 0, true, true}, {0, 2, true, false}, {2, 0, false, false}};
    for (const auto& [clip, reserve, otherAllows, expected] : Cases)
    {
        WeaponBehaviour& weapon = MakeWeapon(Clip);
        Witnessed(weapon).m_allows = otherAllows;
        Rounds().SetAmmoCount(clip);
        Rounds().SetAmmoStored(reserve);
        bool told = false;
        // Declared after the flag that its handler writes to, so it is destroyed before it at the
        // end of each round.
        const auto subscription = weapon.OnNoAmmoTryFire.Add([&](bool) { told = true; });
        EXPECT_FALSE(weapon.CanTriggerWeapon(false));
        EXPECT_EQ(told, expected) << clip << " + " << reserve;
    }
}

TEST_F(BehaviourTest, ReloadsOrGoesWhenTheWaitAfterAShotIsOver)
{
    for (const bool finished : {false, true})
    {
        WeaponBehaviour& weapon = MakeWeapon(Clip);
        Witness& witness = Witnessed(weapon);
        witness.m_finished = finished;
        Rounds().SetAmmoCount(0);
        if (finished) // its reserve would speak against it
            std::erase_if(weapon.WeaponComponents(), [&](const auto& component) { return component == &Rounds(); });
        weapon.StartCooldown();
        // The two waits lie on either side of the cooldown's end: nothing may happen by 0.45
        // seconds, and the word must have come by 0.55.
        Wait(0.45f);
        EXPECT_EQ(witness.m_story, "");
        Wait(0.1f);
        EXPECT_EQ(witness.m_story, finished ? "away " : "reload ");
    }
}

TEST_F(BehaviourTest, FindsDerivedComponentsButKnowsOnlyExactKinds)
{
    const WeaponBehaviour& weapon = MakeWeapon(Clip);
    ASSERT_TRUE(weapon.GetComponent<AmmoComponent>());
    // The clip's component is of a kind derived from AmmoComponent. GetComponent accepts that,
    // while HasComponent compares the exact type and finds it only under its own.
    EXPECT_FALSE(weapon.HasComponent<AmmoComponent>());
    EXPECT_TRUE(weapon.HasComponent(weapon.GetComponent<AmmoComponent>()->GetType()));
}

TEST_F(BehaviourTest, IsSilentOnceTheRunIsOver)
{
    WeaponBehaviour& weapon = MakeWeapon("");
    // Shows that nothing else holds the weapon back, so the later refusal is due to the finished
    // run.
    EXPECT_TRUE(weapon.CanTriggerWeapon(false));
    m_game->GameModeManager = AddPart<GameModeManager>("Run");
    m_game->GameModeManager->m_runCompleted = true;
    EXPECT_FALSE(weapon.CanTriggerWeapon(false));
}

TEST_F(BehaviourTest, HearsOfTheTriggerOnlyInTheHand)
{
    WeaponBehaviour& weapon = MakeWeapon("");
    const Witness& witness = Witnessed(weapon);
    weapon.OnEquip();
    weapon.OnEquip(); // as after a struggle
    m_attack->OnTriggerReleasedEvent.Raise();
    weapon.OnUnequip();
    m_attack->OnTriggerReleasedEvent.Raise();
    // One word rules out two faults at once: a second subscription from the repeated OnEquip, and
    // a release that is still heard after OnUnequip.
    EXPECT_EQ(witness.m_story, "released ");
}

TEST_F(BehaviourTest, KnowsWhenOnlyItsLauncherIsLeft)
{
    WeaponBehaviour& weapon = MakeWeapon(Clip);
    Rounds().SetAmmoCount(0);
    Rounds().SetAmmoStored(0);
    EXPECT_FALSE(weapon.CanFireOnlyGrenade());
    LoadedLauncher launcher;
    weapon.WeaponComponents().emplace_back(&launcher);
    EXPECT_TRUE(weapon.CanFireOnlyGrenade());
    // A single round in reserve is enough to make the weapon itself usable again, even with its
    // clip empty.
    Rounds().SetAmmoStored(1);
    EXPECT_FALSE(weapon.CanFireOnlyGrenade());
}

TEST_F(BehaviourTest, TheClipOfABuildReachesWhoeverWaits)
{
    engine::SceneObject* model = AddPart<WeaponBuildAnimEvents>("Model")->GetObject();
    int told = 0;
    const auto subscription = WeaponBuildAnimEvents::ReEnableButtons.Add([&] { ++told; });
    // Calls the function by its name, so the string must match the name under which the component
    // offers it. The event is static, and a listener needs no reference to the model.
    engine::Send(*model, "ReEnableButtonsFunction");
    EXPECT_EQ(told, 1);
}
