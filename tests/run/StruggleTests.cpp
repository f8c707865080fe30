/*
 * Plays an armed run frame by frame and checks what happens once a zombie gets hold of the player:
 * counting taps, stabbing, and either breaking free or dying. The fixture starts the run and
 * writes stabs and deaths into one shared story, which tests read to see what came about and how
 * often. A test usually goes from BeGrabbed, which returns when taps are asked for, to Tap, and
 * then steps until IsShanking turns false. The knife is used up by a stab, so a test that needs
 * another struggle in the same run calls GiveNewShank first. Further tests let the struggle
 * collide with jumps, falls, weapon swaps, other zombies and death.
 */
#include "ArmedRun.h"

#include "content/CharacterData.h"
#include "content/CharacterDataManager.h"
#include "engine/input/InputEvents.h"
#include "engine/input/InputScript.h"
#include "engine/picture/Camera.h"
#include "player/dying/PlayerDeath.h"
#include "player/dying/PlayerLastChance.h"
#include "player/input/PlayerInputManager.h"
#include "player/running/PlayerAnimation.h"
#include "support/MenuTour.h"
#include "support/Shipped.h"
#include "support/ShownTexts.h"
#include "ui/hud/UIHUD.h"
#include "ui/hud/weapons/LifesaverUIIcons.h"
#include "weapons/models/WeaponAnimations.h"
#include "weapons/targeting/ShotTargets.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{

/// A zombie that got hold of the player, and a thumb on the fire button.
class StruggleTest : public ArmedRunTest
{
protected:
    // Settings are passed on so that a derived fixture can choose another frame length. The run
    // starts here, so it is already under way when a test body begins.
    explicit StruggleTest(const SteppedGameSettings& settings = {}) : ArmedRunTest(settings)
    {
        StartRun();
        // Stabs and deaths go into the same list, so one ElementsAre shows that the expected event
        // came exactly once and that the other did not come at all.
        Struggle().OnShankUsed.Add(&Struggle(), [this](engine::SceneObject*) { m_story.emplace_back("stabbed"); });
        Game().PlayerDeath->OnPlayerBeginDeath.Add(&Struggle(),
                                                   [this](ZombieBehaviour*, int, PlayerDeath::PlayerDeathType type) {
                                                       m_story.push_back(base::EnumToText(type));
                                                   });
    }

    static PlayerLastChance& Struggle() { return *Game().PlayerLastChance; }
    // Starts the struggle directly with the last zombie in the list instead of waiting for one to
    // reach the player. Tests that prepare a certain zombie rely on it being the last. An ASSERT
    // that fails in here leaves only this helper, not the test that called it.
    void BeGrabbed()
    {
        const auto& zombies = Game().ZombieManager->Zombies();
        ASSERT_TRUE(StepUntil([&] { return !zombies.empty(); }));
        ZombieBehaviour& zombie = *zombies.back().Instance()->GetComponent<ZombieBehaviour>();
        bool canTap = false;
        // The struggle does not take taps from its first moment. The first OnZombieStruggle marks
        // the point from which tests may tap.
        Struggle().OnZombieStruggle.Add(&Struggle(), [&](ZombieBehaviour*, int) { canTap = true; });
        Struggle().StartLastChance(zombie);
        ASSERT_TRUE(StepUntil([&] { return canTap; }));
        // The handler refers to the local canTap, so it has to be gone before this method returns.
        Struggle().OnZombieStruggle.Clear();
    }
    /// Once in each frame.
    void Tap(int times)
    {
        // The key goes down before the frames are stepped and comes up after them. The extra frame
        // at the end lets the game notice the release, so a later call starts from a key that is
        // up.
        engine::InputScript("0 hold Space").Play(0.0f);
        Step(times);
        engine::InputScript("0 release Space").Play(0.0f);
        Step();
    }

    // Asks the animator for its current state, which shows what the player sees rather than what
    // the movement code believes.
    static bool ViewDoes(std::string_view state)
    {
        return Game().PlayerAnimation->GetComponent<engine::Animator>()->CurrentState().Is(state);
    }

    std::vector<std::string> m_story;
};

// The same run in frames twice as long as those of a game at sixty, for limits that must hold in
// seconds and not in frames.
class StruggleAtThirtyFramesTest : public StruggleTest
{
protected:
    StruggleAtThirtyFramesTest() : StruggleTest({.frame = 1.0f / 30}) {}
};

} // namespace

TEST_F(StruggleTest, AWeaponFromACrateLeavesTheHandsToItAndComesAfterwards)
{
    BeGrabbed();
    // The struggle has already taken the weapon away, so this is the model in use while unarmed.
    // The Ref keeps hold of it for the comparison after the crate has been picked up.
    const engine::Ref<engine::SceneObject> hands = Attack().EquippedWeapon()->WeaponModel;
    Attack().CratePickedUp(nullptr, Shotgun, true);
    // Leaves time for a swap to the shotgun to show, had it begun at once. The model must still
    // hang where the equipped weapon belongs, and the shotgun may come only after the struggle.
    Wait(0.7f);
    EXPECT_TRUE(Attack().IsUnarmed());
    EXPECT_EQ(hands->Parent(), Attack().EquippedWeaponParent());
    Tap(8);
    ASSERT_TRUE(StepUntil([] { return !Struggle().IsShanking(); }));
    EXPECT_EQ(InHand(), Shotgun);
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(StruggleTest, ASwapThatItInterruptsEndsAfterwards)
{
    // BeGrabbed would otherwise wait for the first zombie itself, and the swap could be over
    // before the struggle had a chance to interrupt it.
    ASSERT_TRUE(StepUntil([] { return !Game().ZombieManager->Zombies().empty(); }));
    ASSERT_TRUE(Attack().SwapWeapons());
    BeGrabbed();
    EXPECT_TRUE(Attack().IsUnarmed());
    // The interrupted swap is not left pending in some middle state. Its outcome still counts,
    // though: the rifle that was on its way is in hand afterwards, not the weapon from before.
    EXPECT_EQ(Attack().CurrentSwapState(), PlayerAttack::SwapState::None);
    Tap(8);
    ASSERT_TRUE(StepUntil([] { return !Struggle().IsShanking(); }));
    EXPECT_EQ(InHand(), Rifle);
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(StruggleTest, EightTapsDriveTheKnifeHomeOnce)
{
    // Taken before the grab, when the list may still be empty. BeGrabbed then waits for a first
    // zombie, so the bound below is max(0, 1) = 1 and not 0.
    const int alive = static_cast<int>(Game().ZombieManager->Zombies().size());
    BeGrabbed();
    EXPECT_TRUE(Attack().IsUnarmed());
    EXPECT_FALSE(Game().PlayerMovement->Enabled());
    Tap(8);
    ASSERT_TRUE(StepUntil([] { return !Struggle().IsShanking(); }));
    EXPECT_THAT(m_story, ElementsAre("stabbed"));
    EXPECT_LE(static_cast<int>(Game().ZombieManager->Zombies().size()), std::max(alive, 1));
    EXPECT_EQ(InHand(), Pistol);
    EXPECT_TRUE(Game().PlayerMovement->Enabled());
    auto& contacts = *Game().PlayerMovement->GetComponent<PlayerCollisionHandler>();
    // The player stays invincible for a while after breaking free. The two waits bracket the end
    // of it: still so after 1.4 seconds, no longer after 1.4 + 0.2 = 1.6.
    Wait(1.4f);
    EXPECT_TRUE(contacts.Invincible());
    Wait(0.2f);
    EXPECT_FALSE(contacts.Invincible());

    // One stab uses up the only knife, and no other kind of last chance is left either. A new
    // knife makes the struggle available again.
    EXPECT_FALSE(Struggle().LastChanceAvailable().Any());
    Struggle().GiveNewShank();
    EXPECT_TRUE(Struggle().LastChanceAvailable().shank);
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(StruggleTest, LetsThePlayerRunOnWhomAClipOfTheWeaponHadStopped)
{
    // Calls what the weapon's clip would call to stop the player. The struggle takes that weapon
    // away, so the clip cannot be relied on to let the player go again; the struggle's end has to
    // restore the speed and the deaths at flat walls.
    Attack().EquippedWeapon()->GetComponent<WeaponAnimations>()->OnPlayerStopCalled();
    Wait(0.2f);
    EXPECT_EQ(Game().PlayerMovement->Speed(), 0.0f);
    BeGrabbed();
    Tap(8);
    ASSERT_TRUE(StepUntil([] { return !Struggle().IsShanking(); }));
    EXPECT_GT(Game().PlayerMovement->Speed(), 1.0f);
    EXPECT_FALSE(Game().PlayerMovement->DisableFlatWallDeath());
}

/// Whichever way the player steers. One thumb stays down until the other has tapped.
TEST_F(StruggleTest, CountsEachTapOfEitherThumbAnywhere)
{
    // Left and right name the thumbs, not the halves of the screen, so both places may lie on the
    // same side.
    const struct
    {
        const char* where;
        engine::Vector2 left, right;
    } cases[] = {
        {"both on the left", {200.0f, 300.0f}, {330.0f, 380.0f}},
        {"both on the right", {900.0f, 300.0f}, {1100.0f, 300.0f}},
        {"one on each side", {200.0f, 300.0f}, {1100.0f, 300.0f}},
    };
    // Six schemes with three placements make eighteen struggles in a single run. Whatever one of
    // them leaves behind would therefore disturb the next.
    for (int scheme = 0; scheme < 6; ++scheme)
        for (const auto& c : cases)
        {
            SCOPED_TRACE(std::string(c.where) + ", scheme " + std::to_string(scheme));
            Game().PlayerInputManager->SelectInputScheme(scheme);
            BeGrabbed();
            const auto touch = [](int finger, engine::TouchPhase phase, engine::Vector2 place) {
                engine::InputQueue::Add(engine::TouchEvent{finger, phase, place});
            };
            // This touch is the first tap, and the loop adds seven more, which makes eight.
            touch(0, engine::TouchPhase::Began, c.left);
            for (int tap = 1; tap < 8; ++tap)
            {
                Step(5);
                // Odd taps belong to finger 1 on the right, even ones to finger 0 on the left. For
                // tap 1, finger 1 goes down at c.right while finger 0 is still held, and three
                // frames later finger 0 is lifted at c.left. So there is a finger down all the
                // time, and a check for any touch at all would see a single long one.
                touch(tap % 2, engine::TouchPhase::Began, tap % 2 == 0 ? c.left : c.right);
                Step(3);
                touch((tap + 1) % 2, engine::TouchPhase::Ended, tap % 2 == 0 ? c.right : c.left);
                EXPECT_FALSE(Struggle().ShankUsed());
            }
            // The loop ends with tap 7, which is odd, so finger 1 is the one still down. Lifting
            // it keeps the next struggle from starting with a touch left over.
            touch(1, engine::TouchPhase::Ended, c.right);
            ASSERT_TRUE(StepUntil([] { return !Struggle().IsShanking(); }));
            ASSERT_THAT(m_story, ElementsAre("stabbed"));
            // The story is shared by all the cases, so it is emptied to let the next one expect a
            // single stab again.
            m_story.clear();
            Struggle().GiveNewShank();
        }
}

TEST_F(StruggleTest, HoldsThePlayerUntilTheBodyHasFallen)
{
    int steps = 0;
    // The second round shows that nothing remembered from the first stab shortens the hold or
    // starts the feet early.
    for (int knife = 0; knife < 2; ++knife)
    {
        BeGrabbed();
        Wait(0.2f);
        // Added only after 0.2 seconds, so that a step the player was just finishing when grabbed
        // does not count.
        Game().PlayerAnimation->OnFootstep.Add(&Struggle(), [&](bool) { ++steps; });
        Tap(8);
        ASSERT_TRUE(StepUntil([] { return Struggle().ShankUsed(); }));
        // The hold is measured from the stab: it still lasts after 1.2 seconds and is over after
        // 1.2 + 0.3 = 1.5.
        Wait(1.2f);
        EXPECT_TRUE(Struggle().IsShanking());
        EXPECT_EQ(steps, 0) << "nobody runs on the spot";
        Wait(0.3f);
        EXPECT_FALSE(Struggle().IsShanking());
        // Between the struggles the player runs again and may well take steps, so nobody listens
        // until the next one has begun.
        Game().PlayerAnimation->OnFootstep.Clear();
        steps = 0;
        Struggle().GiveNewShank();
    }
}

TEST_F(StruggleTest, AsksForTapsOnlyWhileTheyCount)
{
    const engine::SceneObject& prompt = *Game().HUD->LastChanceNode()->GetObject()->FindChild("Prompt");
    const engine::SceneObject& knife = *Game().HUD->LifesaverIcons()->GetObject();
    BeGrabbed();
    Step();
    EXPECT_TRUE(prompt.ActiveInHierarchy());
    Tap(8);
    Step(2);
    // The prompt goes in two stages: the words vanish within a few frames of the last tap, the
    // rest of it within the next 0.4 seconds.
    EXPECT_FALSE(prompt.FindChild("Words")->ActiveInHierarchy());
    Wait(0.4f);
    EXPECT_FALSE(prompt.ActiveInHierarchy());
    ASSERT_TRUE(StepUntil([] { return !Struggle().IsShanking(); }));
    EXPECT_FALSE(knife.ActiveInHierarchy());
    Struggle().GiveNewShank();
    Step(2);
    // A new knife brings back its icon but must not bring back the request to tap, as no struggle
    // is going on.
    EXPECT_FALSE(prompt.ActiveInHierarchy());
    EXPECT_TRUE(knife.ActiveInHierarchy());
}

/// Whatever the player takes up meanwhile, and in each language.
TEST_F(StruggleTest, SaysWhatToTapOnTheDeviceInUse)
{
    // Pairs an input script with the words expected after it. The order matters: the last entry
    // goes from the controller back to the mouse, so the words have to change in that direction
    // too.
    constexpr std::pair<const char*, std::string_view> devices[] = {
        {"0 press W", "Space or click"},
        {"0 touch 0 began 640 160\n0 touch 0 ended 640 160", "Anywhere on the screen"},
        {"0 press Joystick1Button2", "The A button"},
        {"0 press Mouse0", "Space or click"},
    };
    engine::InputQueue::Add(engine::GamepadEvent{0, "Xbox One Controller"});
    Wait(4.0f); // that is news, too
    for (const std::string& language : ShippedLanguages())
    {
        SCOPED_TRACE(language);
        MenuTour::Use(language);
        BeGrabbed();
        Wait(0.3f);
        for (const auto& [use, words] : devices)
        {
            engine::InputScript script(use);
            script.Play(0.0f);
            Step();
            script.Play(1.0f);
            Step();
            // Faults in the shown texts are looked for in each language, while the exact words are
            // compared in English only.
            EXPECT_THAT(ShownTexts().Faults(), IsEmpty());
            if (language == "english")
                EXPECT_EQ(TextOf("LastChance/Prompt/Words/Where"), words);
        }
        // Ends the struggle without a stab, so the knife is still there for the next language.
        Struggle().BreakFree();
        Step(5);
    }
}

/// The weapon comes back with its trigger pulled, and had aimed at whoever got hold of the player.
TEST_F(StruggleTest, WhoeverWasStabbedStaysDown)
{
    ZombieSpawnData wanted;
    wanted.NewZombiePos = Game().PlayerMovement->Transform().Position() + engine::Vector3(0.0f, 0.0f, 10.0f);
    wanted.ZombieProx = ZombieProxy::Easy;
    // With both chances at zero the zombie comes upright, which the check of its height at the end
    // depends on.
    wanted.LyingDownChanceOverride = wanted.EatingChanceOverride = 0.0f;
    const auto* zombie = Game().ZombieManager->SpawnZombie(wanted)->GetComponent<ZombieBehaviour>();
    // The weapon must have had this very zombie as its target before the struggle, or the test
    // would not show what happens to an old target when the weapon returns.
    ASSERT_TRUE(
        StepUntil([&] { return FirstTarget(Attack().EquippedWeapon()->CurrentTargets()) == zombie->GetObject(); }));
    BeGrabbed();
    // BeGrabbed takes the last zombie of the list. This makes sure that no other has been added
    // since.
    ASSERT_EQ(Struggle().ZombieAttackerGameobject(), zombie->GetObject());
    int kills = 0;
    Game().ZombieManager->OnZombieKilled.Add(&Struggle(), [&](engine::SceneObject&) { ++kills; });
    Tap(8);
    // Held from now on, so the weapon can fire as soon as it is back. A shot at the old target
    // would be a second kill, hence the count of exactly one.
    m_hands->Attacking = true;
    ASSERT_TRUE(StepUntil([] { return !Struggle().IsShanking(); }));
    Step(5);
    EXPECT_LT(zombie->Height(), 1.0f);
    EXPECT_EQ(kills, 1);
}

TEST_F(StruggleTest, EndsWithThreeKillersWhoFaceThePlayer)
{
    const auto& zombies = Game().ZombieManager->Zombies();
    BeGrabbed();
    CharacterDataManager::Current()->m_deathFadeDelayOverride = 0.5f;
    EXPECT_EQ(Game().PlayerDeath->DeathFadeDelay(), 0.5f);
    ASSERT_TRUE(StepUntil([] { return !Game().PlayerDeath->IsAlive(); }));
    const ZombieBehaviour& lead = *Game().PlayerDeath->KillerZombie();
    // The killers are counted by place and direction: each must stand exactly where the lead
    // stands, with Forward() within one degree of the line from the player to that place.
    const engine::Vector3 place = lead.Transform().Position();
    const engine::Vector3 away = (place - Game().PlayerMovement->Transform().Position()).Normalised();
    const auto killers = std::ranges::count_if(zombies, [&](const auto& zombie) {
        return zombie.Instance()->Transform().Position() == place &&
               Angle(zombie.Instance()->template GetComponent<ZombieBehaviour>()->Forward(), away) < 1.0f;
    });
    EXPECT_EQ(killers, 3);
    // Well beyond the fade delay of 0.5 seconds set above, so a button to skip the death would
    // have nothing left to skip.
    Wait(2.6f);
    EXPECT_FALSE(Game().HUD->SkipDeathButton()->ActiveSelf()) << "the picture fades already";
}

TEST_F(StruggleTest, SevenTapsAreTooFew)
{
    BeGrabbed();
    Tap(7);
    // One tap short of eight, the struggle runs to its end. Nothing has happened after 2.5
    // seconds, and by 4 seconds the player has died, once and of the struggle itself.
    Wait(2.5f);
    EXPECT_THAT(m_story, IsEmpty());
    Wait(1.5f);
    EXPECT_THAT(m_story, ElementsAre("LastChance"));
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(StruggleAtThirtyFramesTest, EndsWithItsTime)
{
    BeGrabbed();
    // At thirty frames a second, 85 frames are about 2.8 seconds and 95 about 3.2. The struggle
    // has to end between the two, as it would with shorter frames.
    Step(85);
    EXPECT_TRUE(Struggle().IsShanking());
    Step(10);
    EXPECT_FALSE(Struggle().IsShanking());
}

TEST_F(StruggleTest, HoldsBackWhoeverIsAboutToLeap)
{
    constexpr float TallestEyes = 1.9f; // metres
    ASSERT_TRUE(StepUntil([] { return !Game().ZombieManager->Zombies().empty(); }));
    Game().PlayerMovement->GapJump();
    BeGrabbed();
    const float ground = Game().PlayerMovement->Transform().Position().y;
    // The step comes after the check, so the very first height, right after the grab, is tested as
    // well. A jump that went on regardless would lift the camera above the limit within these
    // frames.
    for (int frame = 0; frame < 30; ++frame, Step())
        ASSERT_LT(engine::Camera::Main()->Transform().Position().y - ground, TallestEyes) << frame;
}

TEST_F(StruggleTest, HoldsBackWhoeverIsAboutToFall)
{
    ASSERT_TRUE(StepUntil([] { return !Game().ZombieManager->Zombies().empty(); }));
    // The fall is requested just before the grab, so both want the view in the same moments. Half
    // a second later the struggle must have won.
    Game().PlayerMovement->StartFalling();
    BeGrabbed();
    Wait(0.5f);
    EXPECT_TRUE(ViewDoes("Struggle"));
}

TEST_F(StruggleTest, LetsNobodyLeapWhoHasDiedAtAWall)
{
    Game().PlayerMovement->Jump();
    // Comes after the jump with no frame between them, so the jump is still pending when the
    // player dies and must not replace the view of the death.
    Game().PlayerDeath->BeginFlatWallDeath();
    Wait(0.5f);
    EXPECT_TRUE(ViewDoes("DeadAtWall"));
}

TEST_F(StruggleTest, AFallThatAStumbleCutsShortLeavesTheNextOneWhole)
{
    PlayerMovement& player = *Game().PlayerMovement;
    player.StartFalling();
    Step(2);
    player.StartStumble(1.0f, nullptr);
    Step(2);
    // The fall ends while the stumble is already showing. If that end were kept for later, it
    // would cut the next fall short, which is why the second fall is looked at four frames after
    // its start.
    player.StopFalling();
    Wait(1.0f);
    ASSERT_TRUE(ViewDoes("Run"));
    player.StartFalling();
    Step(4);
    EXPECT_TRUE(ViewDoes("Fall"));
}

TEST_F(StruggleTest, LastsAMomentWithoutAKnife)
{
    const engine::SceneObject& knife = *Game().HUD->LifesaverIcons()->LifesaverIcons().front().Object;
    EXPECT_TRUE(knife.ActiveSelf());
    // In this mode the player has no knife. The mode changes in the middle of a run, so the icon
    // has to be updated by hand.
    Game().PlayerProfile->SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Daily));
    Struggle().UpdateHUDShankIcon();
    EXPECT_FALSE(knife.ActiveSelf()) << "the display promises none";
    BeGrabbed();
    // Far more than the eight taps that are otherwise enough, and still no stab. The death counts
    // as an ordinary collision, not as a lost struggle.
    Tap(20);
    Wait(1.0f);
    EXPECT_THAT(m_story, ElementsAre("ZombieCollision"));
}

TEST_F(StruggleTest, NobodyElseStandsInTheWay)
{
    const engine::Transform& player = Game().PlayerMovement->Transform();
    ZombieSpawnData wanted;
    wanted.NewZombiePos = player.Position() + engine::Vector3(0.1f, 0.0f, 12.0f);
    wanted.ZombieProx = ZombieProxy::Easy;
    wanted.LyingDownChanceOverride = wanted.EatingChanceOverride = 0.0f;
    wanted.AlertOverride = 1.0f;
    const engine::Ref<engine::SceneObject> other = Game().ZombieManager->SpawnZombie(wanted);
    ASSERT_TRUE(StepUntil([&] { return other->Transform().Position().z - player.Position().z < 2.5f; }));
    engine::SceneObject* attacker = Game().ZombieManager->SpawnZombie(wanted);
    // The attacker stands straight ahead at arm's length, with the first zombie less than 2.5
    // behind that and almost in the same line. The third is put only about 0.28 from the first, so
    // the two must be moved apart as well as aside.
    attacker->Transform().SetPosition(player.Position() + engine::Vector3::Forward());
    const engine::Ref<engine::SceneObject> third = Game().ZombieManager->SpawnZombie(wanted);
    third->Transform().SetPosition(other->Transform().Position() + engine::Vector3(0.2f, 0.0f, 0.2f));
    Struggle().StartLastChance(*attacker->GetComponent<ZombieBehaviour>());
    Wait(0.5f);
    EXPECT_GT(std::abs(other->Transform().Position().x - player.Position().x), 1.2f);
    EXPECT_GT(std::abs(third->Transform().Position().x - player.Position().x), 1.2f);
    EXPECT_GT(Distance(other->Transform().Position(), third->Transform().Position()), 0.6f) << "nor in each other";
    EXPECT_LT(std::abs(attacker->Transform().Position().x - player.Position().x), 0.1f);
}

TEST_F(StruggleTest, FreesNobodyWhoDiedMeanwhile)
{
    BeGrabbed();
    Tap(8);
    // Between the stab and the end of the struggle there is a while in which the player can still
    // die. The end then must not switch the movement back on.
    ASSERT_TRUE(StepUntil([] { return Struggle().ShankUsed(); }));
    Game().PlayerDeath->BeginTriggeredDeath(PlayerDeath::PlayerDeathType::ZombieCollision);
    ASSERT_TRUE(StepUntil([] { return !Struggle().IsShanking(); }));
    Step(2);
    EXPECT_FALSE(Game().PlayerMovement->Enabled());
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(StruggleTest, TurnsThePlayerTowardsTheZombieButNotTooFar)
{
    struct Case
    {
        float heading, bearing, faced; // degrees to the right
    };
    const auto& zombies = Game().ZombieManager->Zombies();
    engine::Transform& player = Game().PlayerMovement->Transform();
    const auto turned = [](float degrees) { return engine::Quaternion::AngleAxis(degrees, engine::Vector3::Up()); };
    // The first case turns all the way to the zombie. In the second, 70 degrees are cut to 30. The
    // third starts at 10 and turns only 15 to reach 25, so the limit applies to the turn and not
    // to the final heading.
    for (const auto [heading, bearing, faced] : {Case{0, -20, -20}, {0, 70, 30}, {10, 25, 25}})
    {
        ASSERT_TRUE(StepUntil([&] { return !zombies.empty(); }));
        engine::Transform& zombie = zombies.back().Instance()->Transform();
        player.SetRotation(turned(heading));
        zombie.SetPosition(player.Position() + turned(bearing) * engine::Vector3::Forward());
        BeGrabbed();
        EXPECT_LT(Angle(player.Rotation(), turned(faced)), 0.5f) << bearing;
        // The zombie has to end up straight ahead even where the turn was cut short: at a bearing
        // of 70 it must itself be moved round to 30. Heights are left out of the comparison.
        EXPECT_LT(Angle((zombie.Position() - player.Position()).XZ(), player.Forward().XZ()), 0.5f) << bearing;
        Tap(8);
        ASSERT_TRUE(StepUntil([] { return !Struggle().IsShanking(); }));
        Struggle().GiveNewShank();
    }
}
