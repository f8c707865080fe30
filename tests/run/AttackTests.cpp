/*
 * Drives a live run through firing, swapping, ammo crates, lent weapons, sounds and animation
 * speeds, and checks what PlayerAttack reports along the way. A test starts a run, sets flags on
 * m_hands or calls PlayerAttack directly, steps the game and then looks at the result. A flag
 * needs a step to be noticed, while several direct calls are checked at once. Tests that fire by
 * the trigger first let more than a second pass, since it does nothing at the start of a run.
 */
#include "ArmedRun.h"

#include "player/running/PlayerAnimation.h"
#include "presentation/sound/Audio.h"
#include "ui/hud/UIHUD.h"
#include "utils/Constants.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/abilities/SecondaryFireComponent.h"
#include "weapons/ammo/AmmoComponent.h"
#include "weapons/models/WeaponAnimations.h"
#include "weapons/sound/AudioComponent.h"

using testing::AnyOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace
{

class AttackTest : public ArmedRunTest
{
protected:
    // Holds the button for exactly one step. The release is set but not stepped, so two calls in a
    // row would look like one long press; step once in between to get a second swap.
    void PressSwap()
    {
        m_hands->SwappingWeapon = true;
        Step();
        m_hands->SwappingWeapon = false;
    }
    // Hands over a crate without placing one in the level. The crate lives on the stack, so the
    // pointer is good only during the call.
    static void Collect(CrateItem item, std::string_view weapon)
    {
        CrateContents crate;
        crate.m_crateItem = item;
        Attack().CratePickedUp(&crate, weapon, true);
    }
    // Takes the name of the sound set, not of the weapon: "Rifle01/Shot" is looked up as
    // "SFX/Weapon/Rifle01/Shot" on the player's object.
    static bool IsHeard(const std::string& event)
    {
        return Audio::IsEventActive("SFX/Weapon/" + event, Game().PlayerMovement->GetObject());
    }
    static AmmoComponent& Rounds(const WeaponBehaviour& weapon) { return *weapon.GetComponent<AmmoComponent>(); }
    // Leaves the weapon with nothing in the clip, nothing stored and no secondary shot. The
    // qualified call below skips virtual dispatch, so only the base class's part of the secondary
    // fire runs.
    static void Empty(const WeaponBehaviour& weapon)
    {
        Rounds(weapon).SetAmmoCount(0);
        Rounds(weapon).SetAmmoStored(0);
        if (SecondaryFireComponent* launcher = weapon.SecondaryFireWeaponComponent())
            launcher->SecondaryFireComponent::TriggerSecondaryFire(); // spent, and nothing flies
    }
};

} // namespace

TEST_F(AttackTest, FiresWhileTheTriggerIsHeldButNotInTheFirstSecond)
{
    StartRun(Rifle, Pistol);
    EXPECT_EQ(InHand(), Rifle);
    std::vector<bool> heldBefore;
    int releases = 0;
    Attack().OnBulletFiredEvent.Add(
        &Attack(), [&](bool held, WeaponBehaviour*, const PlayerAttack::Kills&, bool) { heldBefore.push_back(held); });
    Attack().OnTriggerReleasedEvent.Add(&Attack(), [&] { ++releases; });
    // Read before the trigger goes down, so that every round spent later counts against it.
    const int clip = Attack().AmmoCount();
    m_hands->Attacking = true;
    // Half a second is still within the opening delay, so the clip must be untouched; the next
    // wait ends at 1.5 seconds, well past it.
    Wait(0.5f);
    EXPECT_EQ(Attack().AmmoCount(), clip);
    Wait(1.0f);
    // An ASSERT, because the lines below index into the vector and must not run on a short one.
    ASSERT_GE(heldBefore.size(), 3u);
    EXPECT_FALSE(heldBefore[0]) << "what was held through the delay counts as a new press";
    EXPECT_TRUE(heldBefore[1]);
    // One event stands for one round: with 5 events, a clip of 30 must be down to 25.
    EXPECT_EQ(Attack().AmmoCount(), clip - static_cast<int>(heldBefore.size()));

    m_hands->Attacking = false;
    Wait(0.3f);
    EXPECT_EQ(releases, 1);
    EXPECT_FALSE(Attack().Attacking());
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(AttackTest, ShowsTheKeyThatSwapsWhileTheOtherWeaponHasRounds)
{
    StartRun();
    const engine::SceneObject& key = *Game().HUD->UINode()->FindChild("Weapons/SwapKey");
    EXPECT_TRUE(key.ActiveInHierarchy());
    Step();
    EXPECT_FALSE(key.FindChild("Cap/Word")->ActiveSelf());
    // The pistol is in hand and the rifle still has rounds, which is the case where the key asks
    // for a swap.
    Empty(*Attack().PrimaryWeapon());
    Step();
    EXPECT_TRUE(key.FindChild("Cap/Word")->ActiveSelf()) << "it calls while nothing is left in hand";
    Empty(*Attack().SecondaryWeapon());
    // Refreshed by hand, so the result can be checked without another step. With both weapons
    // empty there is nothing to swap to and the whole key goes.
    Attack().RefreshHUDWeaponSwap();
    EXPECT_FALSE(key.ActiveInHierarchy());
}

TEST_F(AttackTest, SwapsInASecondAndOncePerPress)
{
    StartRun();
    std::vector<int> swaps;
    Attack().OnSwapWeaponStarted.Add(&Attack(), [&](int target) { swaps.push_back(target); });
    // The button stays down through all the waits below, about 2.2 seconds, which is far longer
    // than one swap. A second entry in the list would mean that holding it repeats the swap.
    m_hands->SwappingWeapon = true;
    m_hands->Attacking = true;
    // A swap takes half a second to put one weapon away and half a second to bring out the other.
    // At 0.3 seconds the pistol is still going down, at 0.7 the rifle is already coming up.
    Wait(0.3f);
    EXPECT_EQ(InHand(), Pistol);
    EXPECT_EQ(Attack().CurrentSwapState(), PlayerAttack::SwapState::Holstering);
    Wait(0.4f);
    EXPECT_EQ(InHand(), Rifle);
    EXPECT_EQ(Attack().CurrentSwapState(), PlayerAttack::SwapState::Equipping);
    Wait(1.5f);
    EXPECT_EQ(Attack().CurrentSwapState(), PlayerAttack::SwapState::None);
    EXPECT_THAT(swaps, ElementsAre(2)) << "one for each press";

    m_hands->SwappingWeapon = false;
    // This step lets the release be seen, so the next press counts as a new one.
    Step();
    Attack().SetSwappingEnabled(false);
    PressSwap();
    // While swapping is off, a press still raises the event, but with -1 as its target, and the
    // weapon in hand stays.
    EXPECT_THAT(swaps, ElementsAre(2, -1));
    EXPECT_EQ(InHand(), Rifle);
}

TEST_F(AttackTest, NothingFiresFromBelowThePictureWhileItIsPutAway)
{
    StartRun(Rifle, Pistol);
    m_hands->Attacking = true;
    Wait(1.5f);
    ASSERT_TRUE(Attack().Attacking());
    Attack().HolsterCurrentWeapon();
    // Taken after the holster call, so the shots of the first 1.5 seconds do not count. The
    // trigger is still down through the wait that follows.
    const int clip = Attack().AmmoCount();
    Wait(0.2f);
    EXPECT_EQ(Attack().CurrentSwapState(), PlayerAttack::SwapState::Holstering);
    EXPECT_FALSE(Attack().Attacking()) << "a ray would stay on";
    EXPECT_EQ(Attack().AmmoCount(), clip);
}

TEST_F(AttackTest, AJetGoesOutBeforeItIsPutAway)
{
    StartRun("Stoker", Pistol);
    m_hands->Attacking = true;
    Wait(1.5f);
    ASSERT_TRUE(Attack().Attacking());
    PressSwap();
    // Early in the half second of putting away, so the jet must already be out while its weapon is
    // still the one in hand.
    Wait(0.1f);
    ASSERT_EQ(InHand(), "Stoker");
    EXPECT_FALSE(Attack().Attacking()) << "it burns on for a while after each press, but not from below the picture";
    Wait(1.5f);
    EXPECT_EQ(InHand(), Pistol);
}

TEST_F(AttackTest, ARayIsHeardNoMoreOnceItIsPutAway)
{
    StartRun("Candlemaker", Pistol);
    m_hands->Attacking = true;
    Wait(1.5f);
    ASSERT_TRUE(IsHeard("Candlemaker/FireStart"));
    PressSwap();
    // Together with the step in PressSwap this is still short of the half second after which the
    // weapon changes, as the next line makes sure.
    Wait(0.35f);
    ASSERT_EQ(InHand(), "Candlemaker");
    EXPECT_FALSE(IsHeard("Candlemaker/FireStart")) << "the trigger is still held, but nothing shines";
}

TEST_F(AttackTest, BringsOutWhatCanStillFire)
{
    StartRun();
    Wait(1.1f);
    Empty(*Attack().PrimaryWeapon());
    // One round in the clip and none stored: the shot below uses the last of it, and no reload can
    // follow.
    Rounds(*Attack().PrimaryWeapon()).SetAmmoCount(1);
    m_hands->Attacking = true;
    Wait(0.5f);
    m_hands->Attacking = false;
    Wait(1.2f);
    EXPECT_EQ(InHand(), Rifle) << "the other weapon comes by itself";

    Empty(*Attack().SecondaryWeapon());
    // An empty weapon has no shot to start its cooldown, so the test starts it. Neither slot has
    // rounds now, which leaves the bare hands.
    Attack().EquippedWeapon()->StartCooldown();
    Wait(1.5f);
    EXPECT_EQ(InHand(), Constants::UnarmedWeaponName);

    Collect(CrateItem::AmmoSmall, Pistol);
    // No step comes between the crate and this check: from bare hands the pistol is back within
    // the call itself.
    EXPECT_EQ(InHand(), Pistol);
    Wait(3.0f);
    EXPECT_GT(Attack().AmmoCount(), 0) << "it reloads at once";
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(AttackTest, LendsWhatTheSlotsDoNotHold)
{
    StartRun();
    Wait(1.1f);
    // The shotgun is in neither slot, so the crate brings the weapon along with its rounds.
    Collect(CrateItem::AmmoMedium, Shotgun);
    Wait(1.5f);
    EXPECT_EQ(InHand(), Shotgun);
    EXPECT_FALSE(Attack().AnyNonSpecialWeaponEquipped());
    const WeaponBehaviour* lent = Attack().EquippedWeapon();
    Rounds(*lent).SetAmmoCount(0);
    Collect(CrateItem::AmmoMedium, Shotgun);
    // Comparing pointers shows that a second crate fills up the weapon already lent and does not
    // bring out another one.
    EXPECT_EQ(Attack().EquippedWeapon(), lent);
    EXPECT_EQ(Attack().AmmoCount(), Rounds(*lent).AmmoPerClip());

    // Two rounds is neither empty nor a full clip, so a restore that refilled or reset the weapon
    // would show.
    Rounds(*lent).SetAmmoCount(2);
    Attack().StoreWeaponState();
    Attack().EquipWeapon(Constants::UnarmedWeaponName, true);
    EXPECT_TRUE(Attack().IsUnarmed());
    Attack().RestoreStoredWeaponState();
    EXPECT_EQ(InHand(), Shotgun);
    EXPECT_EQ(Attack().AmmoCount(), 2) << "a struggle does not fill it";

    Empty(*Attack().EquippedWeapon());
    Attack().EquippedWeapon()->StartCooldown();
    Wait(3.0f);
    EXPECT_EQ(InHand(), Pistol) << "what the player held before";
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(AttackTest, SharesCratesAmongBothWeaponsOnRequest)
{
    StartRun();
    // Both start from zero, so what is stored afterwards came from the crate alone. No step is
    // taken before the check, so no reload can move rounds into a clip.
    Empty(*Attack().PrimaryWeapon());
    Empty(*Attack().SecondaryWeapon());
    Attack().SetAmmoToBothWeaponsOnCratePickup(true);
    Attack().SetAmmoToBothWeaponsOnCratePickupFraction(0.5f);
    Collect(CrateItem::AmmoSmall, Rifle);
    const auto inCrate = [](const WeaponBehaviour& weapon) {
        return weapon.LevelDefinition().m_componentLoader.m_ammoData.m_crateAmountSmall;
    };
    // The crate names only the rifle, yet each weapon gets half of its own small crate amount:
    // where that is 30, 15 are stored.
    EXPECT_EQ(Rounds(*Attack().PrimaryWeapon()).AmmoStored(), inCrate(*Attack().PrimaryWeapon()) / 2);
    EXPECT_EQ(Rounds(*Attack().SecondaryWeapon()).AmmoStored(), inCrate(*Attack().SecondaryWeapon()) / 2);
}

TEST_F(AttackTest, RunsWithBareHandsWhenNothingWasChosen)
{
    StartRun(Constants::WeaponSlotNone, "");
    EXPECT_EQ(InHand(), Constants::UnarmedWeaponName);
    // There is no primary weapon object at all, so the helpers that take a weapon by reference
    // cannot be used on it here.
    EXPECT_EQ(Attack().PrimaryWeapon(), nullptr);
    m_hands->Attacking = true;
    PressSwap();
    Wait(1.5f);
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(AttackTest, HasAllItNeedsAtHandWithoutAWordInTheLog)
{
    StartRun();
    Attack().RefreshHUBAmmo(*Attack().SecondaryWeapon());
    Attack().EquipWeapon(Constants::UnarmedWeaponName, false);
    Attack().RefreshHUBAmmo(*Attack().EquippedWeapon());
    Attack().EquipWeapon(Constants::RadioWeaponName, true);
    Attack().RefreshHUBAmmo(*Attack().EquippedWeapon());
    Wait(0.2f);
    EXPECT_EQ(InHand(), Constants::RadioWeaponName);
    EXPECT_THAT(m_errors, IsEmpty());
    // The log is searched as well as the errors, since a failed lookup may be written there as an
    // ordinary line.
    EXPECT_THAT(m_lines, Not(Contains(AnyOf(HasSubstr("Couldn't find"), HasSubstr("not found in Cache")))));
}

TEST_F(AttackTest, NeverShowsTwoWeaponsAtOnce)
{
    StartRun();
    PressSwap();
    Wait(0.2f);
    // Comes in the middle of putting the pistol away. The swap under way still ends with the
    // rifle, and this request must not leave a second model behind.
    Attack().EquipWeapon(PlayerAttack::UnarmedWeaponListIndex, false);
    Wait(1.2f);
    EXPECT_EQ(InHand(), Rifle);
    const engine::SceneObject* model = Attack().EquippedWeapon()->WeaponModel.get();
    // Looks through everything below the hand: exactly one set of weapon animations may be there,
    // that of the weapon in hand. The pistol's model has to be back in the cache.
    EXPECT_THAT(Attack().EquippedWeaponParent()->GetComponentsInChildren<WeaponAnimations>(),
                ElementsAre(model->GetComponent<WeaponAnimations>()));
    EXPECT_EQ(Attack().PrimaryWeapon()->WeaponModel->Parent()->Name(), "WeaponCache");
}

TEST_F(AttackTest, WeaponsAreHeardByTheirOwnNamesAndTakingThemOnlyAfterTheFirst)
{
    StartRun();
    Wait(1.2f);
    Attack().EquipWeapon(Shotgun, true);
    EXPECT_FALSE(IsHeard("Shotgun01/Equip"));
    // The first taking has a sound of its own, Pickup, which is asked for separately.
    Attack().EquippedWeapon()->GetComponent<AudioComponent>()->PlayInitialEquipSound();
    EXPECT_TRUE(IsHeard("Shotgun01/Pickup"));

    Attack().EquipWeapon(PlayerAttack::SecondaryWeaponListIndex, true);
    EXPECT_TRUE(IsHeard("Rifle01/Equip")) << "its sounds have another name than it has";
    Attack().EquippedWeapon()->Trigger(false);
    EXPECT_TRUE(IsHeard("Rifle01/Shot"));
    Attack().EquippedWeapon()->Reload();
    // Unlike the shot, this sound is not there right after the call. It comes when the reload
    // animation reaches it, so the test steps until then.
    EXPECT_TRUE(StepUntil([&] { return IsHeard("Rifle01/MagazineOut"); })) << "clips call for them";
}

TEST_F(AttackTest, ASwapIsHeardOnceThePlayerHasTheControls)
{
    StartRun();
    Wait(2.0f);
    PressSwap();
    EXPECT_TRUE(StepUntil([] { return IsHeard("Rifle01/Equip"); }));
}

TEST_F(AttackTest, AWeaponThatIsLentAgainIsAsTheFirstTime)
{
    StartRun();
    // Gives the rounds one shot costs and the number of components on the weapon. If lending it
    // again added its components a second time, the count would grow and the pairs would differ.
    const auto spentByAShot = [this] {
        Attack().EquipWeapon(Shotgun, true);
        Wait(1.2f);
        const int clip = Attack().AmmoCount();
        Attack().EquippedWeapon()->Trigger(false);
        return std::pair(clip - Attack().AmmoCount(), Attack().EquippedWeapon()->WeaponComponents().size());
    };
    const auto first = spentByAShot();
    EXPECT_EQ(first.first, 1);
    // Puts the shotgun away first, so that the second call really lends it anew.
    Attack().EquipWeapon(PlayerAttack::PrimaryWeaponListIndex, true);
    EXPECT_EQ(spentByAShot(), first);
}

TEST_F(AttackTest, TurnsSlowlyAfterWhatItFollowsUntilAnotherWeaponIsTaken)
{
    StartRun();
    const auto yaw = [](float degrees) { return engine::Quaternion::AngleAxis(degrees, engine::Vector3::Up()); };
    const auto model = [] { return &Attack().EquippedWeapon()->WeaponModel->Transform(); };
    engine::SceneObject& mount = *engine::SceneObject::Create("Mount");
    mount.Transform().SetRotation(yaw(30.0f));
    Attack().SetFollowObject(mount);
    Step();
    // The first step after setting the mount already has the weapon at its 30 degrees; only later
    // turns are slowed.
    EXPECT_NEAR(Angle(model()->Rotation(), yaw(30.0f)), 0.0f, 0.3f);

    mount.Transform().SetRotation(yaw(90.0f));
    Wait(2.0f);
    // Two seconds at two degrees a second turn it by 4, from 30 to 34, though the mount is at 90.
    // One step is worth 0.04 degrees, well inside the tolerance of 0.3.
    EXPECT_NEAR(Angle(model()->Rotation(), yaw(34.0f)), 0.0f, 0.3f) << "two degrees a second";

    Attack().EquipWeapon(PlayerAttack::SecondaryWeaponListIndex, false);
    Step();
    // Taking another weapon ends the following, so the new model sits straight in its parent.
    EXPECT_NEAR(Angle(model()->LocalRotation(), engine::Quaternion::Identity()), 0.0f, 0.3f);
}

// Movements

TEST_F(AttackTest, MovementsLastAsLongAsWhatTheyShow)
{
    StartRun(Pistol, Rifle);
    Wait(1.2f);
    const PlayerAnimation& animation = *Game().PlayerAnimation;
    const engine::Animator& animator = *animation.WeaponAnimator();
    const WeaponLevelDefinition& level = Attack().EquippedWeapon()->LevelDefinition();
    // Clip length divided by playing speed is the time it takes on screen: a clip of 1.5 seconds
    // at speed 3 lasts 0.5. That has to match the weapon's cooldown, and below its reload time.
    EXPECT_FLOAT_EQ(animation.GetClipLength("_attack") / animator.GetFloat("AttackSpeed"), level.m_cooldownLength);
    Attack().EquippedWeapon()->Reload();
    EXPECT_FLOAT_EQ(animation.GetClipLength("_reload") / animator.GetFloat("ReloadSpeed"), level.m_reloadTime);
    // The reload locks the animator, so the swap below waits until it is over.
    Wait(level.m_reloadTime + 0.2f);
    EXPECT_FALSE(animation.IsAnimatorLocked());
    PressSwap();
    // Half a second is the putting-away half of the swap.
    EXPECT_FLOAT_EQ(animation.GetClipLength("holster") / animator.GetFloat("SwitchSpeed"), 0.5f);
    Wait(1.2f);
    EXPECT_EQ(animation.GetFireSpeed(true), 1.0f) << "automatic fire keeps its own pace";
}

TEST_F(AttackTest, ALockedReloadLeavesOutLesserMovements)
{
    StartRun();
    Wait(1.2f);
    PlayerAnimation& animation = *Game().PlayerAnimation;
    Attack().EquippedWeapon()->Reload();
    // The lock is set within Reload itself, so no step is needed before checking it.
    EXPECT_TRUE(animation.IsAnimatorLocked());
    EXPECT_GT(animation.WeaponAnimator()->GetFloat("ReloadSpeed"), 0.0f);
}
