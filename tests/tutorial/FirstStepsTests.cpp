// The first ten minutes, played by somebody who knows nothing but what the screen tells them.

#include "TipTest.h"
#include "engine/controls/Aim.h"
#include "engine/controls/Canvas.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "game/WorldManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerDeath.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/NewPlayer.h"
#include "support/StartedGame.h"
#include "text/SmartText.h"
#include "tutorial/NUFManager.h"
#include "ui/hud/UIHUD.h"
#include "ui/hud/UIHudNufNodes.h"
#include "weapons/WeaponBehaviour.h"

#include <gmock/gmock.h>
#include <random>

using Brenzo::Core::Storage::KeyValueStorage;
using engine::Key;

namespace
{

// Turns seconds into frames wherever a loop or a wait is limited.
constexpr int FramesPerSecond = 50;

// What the tests of the opening share: questions about the state of the tutorial, which can also
// be asked while no run or no game context is there, and ways to play on until something holds. It
// starts no game by itself; a test calls StartGame or NewPlayer::BeginAt first.
class FirstSteps : public StartedGameTest
{
protected:
    explicit FirstSteps(NewPlayer::Device device = NewPlayer::Device::Keys, bool online = false)
        : StartedGameTest({.online = online, .tutorial = true}), m_device(device)
    {}

    static NUFStep CurrentStep()
    {
        // While the game is still starting there is no manager to ask, and the first step stands
        // in, so that loops waiting for a later step go on.
        return GameContext::Initialised() ? GameContext::Instance()->NUFManager->CurrentNUFStep()
                                          : NUFStep::PlayFirstStage;
    }
    static bool HasShot()
    {
        // The order matters: the player can only be asked once there is a context and a run.
        return GameContext::Exists() && World() && GameContext::Instance()->PlayerAttack->Attacking();
    }
    // A lesson slows time to less than a tenth but does not stop it. A scale of 0 is a pause and
    // does not count.
    static bool IsTaught() { return engine::Time::Scale() > 0.0f && engine::Time::Scale() < 0.1f; }
    /// Tells the seconds since the game was started.
    float PlayUntil(const std::function<bool()>& isOver, float seconds)
    {
        NewPlayer player(*this, m_device);
        // The limit counts frames from this call, 60 seconds being 3000, whereas the time returned
        // runs from the start of the game. Nothing is played if the condition holds already.
        for (int frames = 0; !isOver() && frames < seconds * FramesPerSecond; ++frames)
            player.Play();
        // A failure here does not end the test; the caller still gets the time.
        EXPECT_TRUE(isOver()) << "still at " << base::EnumToText(CurrentStep()) << ", on " << TopScreen();
        return engine::Time::UnscaledGame();
    }
    /// Whoever has read a lesson can run on for so many metres.
    void ExpectWayFree(float metres)
    {
        PlayerMovement& player = *GameContext::Instance()->PlayerMovement;
        bool isTouched = false;
        // The handler writes to a local, so the subscription is kept in a local too and ends with
        // this method.
        const engine::Subscription touches =
            player.GetComponent<PlayerCollisionHandler>()->OnZombieCollisionEvent.Add([&] { isTouched = true; });
        const float end = player.Transform().Position().z + metres;
        // Nobody steers here. The wait ends with a touch as well as with the distance, and the
        // next line tells which it was.
        EXPECT_TRUE(StepUntil([&] { return isTouched || player.Transform().Position().z > end; }));
        EXPECT_FALSE(isTouched);
    }
    void ExpectEverythingGivenBack()
    {
        EXPECT_EQ(engine::Time::Scale(), 1.0f);
        EXPECT_TRUE(StepUntil([] { return !Profile().ProfileWritesPaused(); })) << "a run begins with a pause";
        EXPECT_TRUE(UI().BackButtonEnabled);
        // Weapons can only be swapped in a run, and some tests end in the menus.
        if (World())
            EXPECT_TRUE(GameContext::Instance()->PlayerAttack->SwappingEnabled());
    }

private:
    NewPlayer::Device m_device;
};

TEST_F(FirstSteps, ReachTheFirstShotSoonAfterTheWholeOpening)
{
    StartGame();
    NewPlayer player(*this);
    // Otherwise the player would skip the opening, and its whole length is the point here.
    player.WatchesCutscenes = true;
    while (!HasShot() && engine::Time::UnscaledGame() < 90)
        player.Play();
    EXPECT_TRUE(HasShot());
}

TEST_F(FirstSteps, CanBeInterruptedByKeysAndGoOnAsSlowlyAsTheyWere)
{
    StartGame();
    // A run exists before its level has loaded, so both are asked for.
    PlayUntil([] { return GameContext::Exists() && World() && World()->m_loaded; }, 60);
    Hit({Key::Escape});
    EXPECT_FALSE(CanClick("PauseMenu/Resume")) << "not the opening";
    PlayUntil(&IsTaught, 60);
    // The button on the display is out of reach during a lesson, but the key still opens the menu.
    EXPECT_FALSE(CanClick("Display/Pause"));
    Hit({Key::Escape});
    Click("PauseMenu/Resume");
    // Time runs again only after the countdown. It must then be as slow as the lesson had it, not
    // at full pace.
    ASSERT_TRUE(StepUntil([] { return !GameContext::Instance()->HUD->IsCountingDown(); }));
    EXPECT_TRUE(IsTaught()) << "the lesson is not over";
    EXPECT_FALSE(HasShot());

    Hit({Key::Escape});
    EXPECT_EQ(TextOf("PauseMenu/Quit"), "START AGAIN") << "there is nowhere else to go yet";
    Click("PauseMenu/Quit");
    // Gives the popup time to appear before its texts are read.
    Step(20);
    EXPECT_THAT(TextsOf("PopupGeneralMessage"), testing::ElementsAre("Start again", "KEEP RUNNING", "START AGAIN"));
    Click("PopupGeneralMessage/Buttons/Second");
    ASSERT_TRUE(StepUntil([] { return !World(); }));
    // The run was left in the middle of a slow lesson, and the sound must not stay slow after it.
    EXPECT_EQ(Pitch(), 1.0f);
    PlayUntil(&HasShot, 60);
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

/// What the tutorial says over the run.
std::vector<std::string> ShownLessons()
{
    // Lessons stay in the hierarchy when they are not shown, so the alpha of the groups above a
    // text decides. One that is still fading counts as shown.
    std::vector<std::string> shown;
    for (const SmartText* text :
         GameContext::Instance()->HUD->NUFNodes()->NUFNode()->GetComponentsInChildren<SmartText>())
        if (engine::CanvasGroup::Above(*text->GetObject()).alpha > 0.0f)
            shown.push_back(text->GetText());
    return shown;
}

TEST_F(FirstSteps, AreNotTakenAgainAfterAPause)
{
    StartGame();
    NewPlayer player(*this);
    // This is 100 frames, used both as the time a lesson has to vanish and as the distance between
    // two pauses.
    constexpr int TwoSeconds = 2 * FramesPerSecond;
    int sinceLesson = 0; // frames in which the run goes on
    int sincePause = 0;
    int pauses = 0;
    while (CurrentStep() == NUFStep::PlayFirstStage && engine::Time::UnscaledGame() < 600)
    {
        player.Play();
        const UIHUD* display = GameContext::Exists() ? GameContext::Instance()->HUD.get() : nullptr;
        // Frames without a loaded run, or with time held, count for neither of the two counters.
        if (!display || !World()->m_loaded || display->IsTimeHeld())
            continue;
        // A pace below 1 means a lesson is on and sets the count back. After more than 100 frames
        // at full pace no lesson may be left on the screen.
        sinceLesson = display->Pace() < 1.0f ? 0 : sinceLesson + 1;
        if (sinceLesson > TwoSeconds)
            ASSERT_THAT(ShownLessons(), testing::IsEmpty()) << "after " << pauses << " pauses";
        if (++sincePause < TwoSeconds)
            continue;
        sincePause = 0;
        // Pauses take turns: the odd ones come from the key, the even ones from the window losing
        // the focus for a frame. The key press below the branches ends either kind.
        if (++pauses % 2 == 0)
        {
            m_engine->SetFocus(false);
            Step();
            m_engine->SetFocus(true);
        }
        else
            Hit({Key::Escape});
        Hit({Key::Escape});
    }
    // Shows that the run really was interrupted often, since the check in the loop would also pass
    // without any pause.
    EXPECT_GT(pauses, 20);
    EXPECT_EQ(CurrentStep(), NUFStep::BuildFirstWeapon);
}

TEST_F(FirstSteps, GiveWhoeverHoldsTheTriggerTimeToRead)
{
    StartGame();
    NewPlayer player(*this);
    // The lessons are expected in this order, and each has to be over before the loop looks for
    // the next.
    for (const char* lesson : {"Shoot", "Steer", "A crate with a red light"})
    {
        while (!IsTaught() && engine::Time::UnscaledGame() < 600)
            player.Play();
        ASSERT_THAT(ShownLessons(), testing::Contains(lesson));
        HeldKeys keys;
        engine::InputQueue::Add(engine::MouseMoveEvent{{900.0f, 250.0f}}); // where thumbs have a button for it
        // The trigger is already held while the lesson is being read, and that must not end it.
        keys.Hold(Key::Mouse0, true);
        ExpectTimeToRead(*this);
        keys.LetGo();
        Hit({Key::G}); // the wrong key keeps nobody from the right one
        // The player now does what the lesson asks, which brings time back to its pace.
        while (IsTaught() && engine::Time::UnscaledGame() < 600)
            player.Play();
    }
    ExpectWayFree(30.0f); // the crate is nearer
}

/// Shoots at everybody in sight.
class WastefulPlayer : public NewPlayer
{
public:
    // Replaces only the hands that play the runs; in the menus this is still the usual new player.
    explicit WastefulPlayer(SteppedGame& game) : NewPlayer(game) { PlayRunsWith(std::make_unique<Hands>()); }

private:
    // Overrides the shooting alone, so steering and the rest stay as the scripted player has them.
    class Hands : public ScriptedPlayer
    {
        void Shoot(const engine::Vector3&, float ahead, float) override
        {
            constexpr float Sight = 30.0f; // metres
            // Also called when nobody is near enough, with false, so that the key does not go on
            // being pressed.
            m_keys.Drum(Key::Space, ahead < Sight);
        }
    };
};

TEST_F(FirstSteps, LeadWhoeverShootsAtEverybodyToACrateInTime)
{
    StartGame();
    WastefulPlayer player(*this);
    while (!HasShot() && engine::Time::UnscaledGame() < 90)
        player.Play();
    ASSERT_TRUE(HasShot());
    constexpr float SecondCrate = 330.0f; // metres
    int framesWithoutRounds = 0;
    for (const auto run = World(); run && run->m_playerPhysics->Transform().Position().z < SecondCrate; player.Play())
    {
        const WeaponBehaviour& pistol = *GameContext::Instance()->PlayerAttack->PrimaryWeapon();
        // Adds one for each frame in which the pistol has rounds neither loaded nor in store.
        framesWithoutRounds += pistol.AmmoCount() + pistol.AmmoStored() == 0;
    }
    EXPECT_TRUE(World()) << "the player was caught";
    // All such frames together must stay below 150, whether or not they follow one another.
    EXPECT_LT(framesWithoutRounds, 3 * FramesPerSecond);
}

TEST_F(FirstSteps, GiveWhoeverTapsFireTimeToReadOfTheCrate)
{
    StartGame();
    NewPlayer player(*this);
    const auto isTold = [] {
        // testing::Value only tells whether the matcher fits and records no failure, so this can
        // be asked in every frame.
        return IsTaught() && testing::Value(ShownLessons(), testing::Contains("A crate with a red light"));
    };
    while (!isTold() && engine::Time::UnscaledGame() < 600)
        player.Play();
    HeldKeys keys;
    // The same keys go on in the second call, so the taps add up: the lesson still stands after
    // 2.9 seconds and must be gone after 3.5.
    TapFire(*this, keys, 2.9f);
    EXPECT_TRUE(isTold());
    TapFire(*this, keys, 0.6f);
    EXPECT_FALSE(isTold()) << "whoever goes on for so long means it";
}

TEST_F(FirstSteps, DoNotTakeAKeyThatWasHeldAllAlongForAnAnswer)
{
    StartGame();
    HeldKeys keys;
    // Held from before the lesson appears, so the game sees no new press when it asks for one.
    keys.Hold(Key::LeftArrow, true);
    const auto isAsked = [] {
        // The card may not be there yet, so the list is checked before its first entry is used.
        const auto cards = engine::FindAllByPath("Move/Plate/Text");
        return !cards.empty() && cards.front()->ActiveInHierarchy() && engine::Time::Scale() < 1.0f;
    };
    PlayUntil(isAsked, 100);
    const auto aside = [] { return World()->m_playerPhysics->Transform().Position().x; };
    const float before = aside();
    // Two seconds of the old press must not count as an answer.
    Step(2 * FramesPerSecond);
    EXPECT_TRUE(isAsked());
    // Letting go is no answer either, and the player must stay where they are.
    keys.Hold(Key::LeftArrow, false);
    Step(5);
    EXPECT_NEAR(aside(), before, 0.1f) << "somebody may have pushed";

    // Only a press that begins after the question counts: within 25 frames the lesson is over and
    // the player has moved to the left, where x is smaller.
    keys.Hold(Key::LeftArrow, true);
    Step(FramesPerSecond / 2);
    EXPECT_FALSE(isAsked());
    EXPECT_LT(aside(), before - 1.0f);
}

TEST_F(FirstSteps, TeachTheSwapAlsoInAStageThatWasBegunAgainBefore)
{
    NewPlayer::BeginAt(*this, NUFStep::WeaponSwap);
    PlayUntil([] { return GameContext::Exists() && World() && World()->m_loaded; }, 100);
    WaitForLevel();
    // The death is brought about by code, so that the stage can be begun again before the swap has
    // been taught.
    GameContext::Instance()->PlayerDeath->BeginTriggeredDeath(PlayerDeath::PlayerDeathType::ZombieCollision);
    Click("Retry/First");
    // The lesson has to come in the second attempt as it would have in the first.
    PlayUntil(&IsTaught, 100);
    ExpectTimeToRead(*this);
    PlayUntil([] { return CurrentStep() > NUFStep::WeaponSwap; }, 200);
    ExpectWayFree(10.0f); // until the weapon is up
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

struct Hands
{
    const char* name;
    NewPlayer::Device device;
    bool online; // else nobody answers

    // googletest finds this by the type of its argument and prints the name instead of the bytes
    // of the struct.
    friend void PrintTo(const Hands& hands, std::ostream* stream) { *stream << hands.name; }
};

class LongFirstSteps : public FirstSteps, public testing::WithParamInterface<Hands>
{
protected:
    // googletest sets the parameter before it makes the test, so it can be read in the
    // constructor.
    LongFirstSteps() : FirstSteps(GetParam().device, GetParam().online) {}
};

TEST_P(LongFirstSteps, LeadWhoDoesOnlyWhatTheScreenSaysToADog)
{
    StartGame();
    // The 90 seconds only stop the loop; the real demand is the 30 seconds since the game was
    // started.
    EXPECT_LT(PlayUntil(&HasShot, 90), 30) << "cutscenes are skipped";
    EXPECT_LT(PlayUntil([] { return CurrentStep() > NUFStep::BuildFirstWeapon; }, 300), 5 * 60);
    PlayUntil([] { return CurrentStep() > NUFStep::UpgradeWeapon; }, 400);
    // By now the second weapon has been built and is still at level 0, while the first has been
    // raised to level 1.
    EXPECT_EQ(Profile().GetValue(ProfileKeys::WeaponLevel(13)).ToInt32(), 0);
    EXPECT_EQ(Profile().GetValue(ProfileKeys::WeaponLevel(1)).ToInt32(), 1);
    // The clock has been running since the start, so the 15 minutes cover all the steps before
    // this one too.
    EXPECT_LT(PlayUntil([] { return CurrentStep() > NUFStep::UnlockCompanion; }, 700), 15 * 60)
        << "most need eight minutes, and one more for each run they lose";
    PlayUntil([] { return CurrentStep() > NUFStep::PreRunEquipSelectDog; }, 200);
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

// Only the first plays with a backend that answers; the other two have to get through the tutorial
// without one.
INSTANTIATE_TEST_SUITE_P(Long, LongFirstSteps,
                         testing::Values(Hands{"KeysAndMouse", NewPlayer::Device::Keys, true},
                                         Hands{"Gamepad", NewPlayer::Device::Gamepad, false},
                                         Hands{"Touch", NewPlayer::Device::Touch, false}),
                         [](const auto& info) { return std::string(info.param.name); });

// Whatever happens while the player is told something

struct Misfortune
{
    NUFStep step;
    const char* name;
    // A plain function, so that a table row can hold it without a test object; the running test is
    // passed in when it happens.
    void (*happen)(FirstSteps&);

    friend void PrintTo(const Misfortune& misfortune, std::ostream* stream) { *stream << misfortune.name; }
};

// The deeds are public because pointers to them are taken outside the class.
class LongMisfortunes : public FirstSteps, public testing::WithParamInterface<Misfortune>
{
public:
    void CutPower()
    {
        // What is on the disk at this moment is all that would survive a power cut.
        const std::string written = Brenzo::Core::Storage::ReadFile(m_save.Journal());
        StartGameAgain([&] {
            // The storage is disposed of first and the old journal written after it, so whatever
            // closing adds to the file is lost again.
            KeyValueStorage::Dispose();
            Brenzo::Core::Storage::WriteFile(m_save.Journal(), written);
        });
    }
    // For a step whose lesson is read in the menus but whose run matters as well.
    void CutPowerOnTheRoad()
    {
        ReachTheRoad();
        CutPower();
    }
    void PressBack()
    {
        for (int i = 0; i < 5; ++i)
            Hit({Key::Escape});
    }
    void ReachTheRoad()
    {
        // In this step the run is entered directly. Otherwise the player plays on until the first
        // attack, and if a run is already on nothing needs to be done.
        if (CurrentStep() == NUFStep::PreRunEquipSelectDog)
            EnterRun("Level04"); // without the dog
        else if (!World())
            PlayUntil([] { return World() && GameContext::Instance()->PlayerAttack->Attacking(); }, 100);
    }
    void Die()
    {
        ReachTheRoad();
        GameContext::Instance()->PlayerDeath->BeginTriggeredDeath(PlayerDeath::PlayerDeathType::ZombieCollision);
        // The run can also end without offering a choice, so the wait accepts either, and the
        // click is made only if the run is still there.
        StepUntil([] { return !World() || CanClick("Retry/Second"); });
        if (World())
            Click("Retry/Second");
    }
    void Quit()
    {
        ReachTheRoad();
        Hit({Key::Escape});
        if (CanClick("PauseMenu/Quit"))
            Click("PauseMenu/Quit"), Click("PopupGeneralMessage/Buttons/Second");
    }
    void PressAnythingForAMinute()
    {
        // A fixed seed gives the same numbers each time, so a failure can be repeated.
        std::mt19937 random(7);
        for (int press = 0; press < 60 * 3; ++press) // three a second
        {
            // A third of 50 frames is 16 in whole numbers, so the 180 presses take 2880 frames, a
            // little less than a minute.
            Step(FramesPerSecond / 3);
            const auto controls =
                GameContext::Initialised() ? engine::Aim::ControlsInReach() : std::vector<engine::SceneObject*>();
            // During a run nothing is pressed, but the time still passes.
            if (!controls.empty() && !World())
                ClickAt(*controls[random() % controls.size()]);
        }
    }
};

TEST_P(LongMisfortunes, LeaveTheWayOpen)
{
    const NUFStep step = GetParam().step;
    NewPlayer::BeginAt(*this, step);
    NewPlayer player(*this);
    bool hasRead = false;
    // Only a lesson read during the step in question counts, not one from the step before or
    // after.
    player.OnRead = [&](const std::string&) { hasRead = CurrentStep() == step; };
    // Also ends when the step is passed or after 3000 frames; the assertions below then tell why.
    for (int frame = 0; !hasRead && CurrentStep() <= step && frame < 60 * FramesPerSecond; ++frame)
        player.Play();
    ASSERT_TRUE(hasRead);
    // The misfortune has to strike while the step is still open, or the test would prove nothing.
    ASSERT_EQ(CurrentStep(), step) << "the lesson is over";

    GetParam().happen(*this);
    // The step alone is not enough: time has to be running and the back button has to work, or the
    // player would still be stuck.
    const auto isOver = [step] {
        return CurrentStep() > step && engine::Time::Scale() > 0.0f && UI().BackButtonEnabled; // some lead back, too
    };
    PlayUntil(isOver, 400);
    ExpectEverythingGivenBack();
}

// Makes a plain function out of a method, to fit the pointer in Misfortune. The cast holds because
// only tests of LongMisfortunes call it.
template <void (LongMisfortunes::*Deed)()>
void Do(FirstSteps& test)
{
    (static_cast<LongMisfortunes&>(test).*Deed)();
}

// Short names for the table below, each an instance of Do for one deed.
constexpr auto CutPower = Do<&LongMisfortunes::CutPower>;
constexpr auto CutPowerOnTheRoad = Do<&LongMisfortunes::CutPowerOnTheRoad>;
constexpr auto PressBack = Do<&LongMisfortunes::PressBack>;
constexpr auto Die = Do<&LongMisfortunes::Die>;
constexpr auto Quit = Do<&LongMisfortunes::Quit>;
constexpr auto PressAnything = Do<&LongMisfortunes::PressAnythingForAMinute>;

// Pairs each step with what can go wrong in it: deaths and quitting belong to the steps that have
// a run, going back and pressing anything to those with menus.
INSTANTIATE_TEST_SUITE_P(, LongMisfortunes,
                         testing::ValuesIn(std::vector<Misfortune>{
                             {NUFStep::PlayFirstStage, "PowerCut", CutPower},
                             {NUFStep::PlayFirstStage, "Die", Die},
                             {NUFStep::PlayFirstStage, "Quit", Quit},
                             {NUFStep::BuildFirstWeapon, "PowerCut", CutPower},
                             {NUFStep::BuildFirstWeapon, "Back", PressBack},
                             {NUFStep::BuildFirstWeapon, "PressAnything", PressAnything},
                             {NUFStep::FirstPreRunEquip, "PowerCut", CutPower},
                             {NUFStep::FirstPreRunEquip, "Back", PressBack},
                             {NUFStep::FirstPreRunEquip, "PressAnything", PressAnything},
                             {NUFStep::WeaponSwap, "PowerCut", CutPower},
                             {NUFStep::WeaponSwap, "Die", Die},
                             {NUFStep::WeaponSwap, "Quit", Quit},
                             {NUFStep::PlaySecondStage, "PowerCut", CutPower},
                             {NUFStep::PlaySecondStage, "Die", Die},
                             {NUFStep::PlaySecondStage, "Quit", Quit},
                             {NUFStep::UpgradeWeapon, "PowerCut", CutPower},
                             {NUFStep::UpgradeWeapon, "Back", PressBack},
                             {NUFStep::UpgradeWeapon, "PressAnything", PressAnything},
                             {NUFStep::UnlockCompanion, "PowerCut", CutPowerOnTheRoad},
                             {NUFStep::UnlockCompanion, "Die", Die},
                             {NUFStep::UnlockCompanion, "Quit", Quit},
                             {NUFStep::PreRunEquipSelectDog, "PowerCut", CutPower},
                             {NUFStep::PreRunEquipSelectDog, "Die", Die},
                             {NUFStep::PreRunEquipSelectDog, "Quit", Quit},
                             {NUFStep::PreRunEquipSelectDog, "Back", PressBack},
                             {NUFStep::PreRunEquipSelectDog, "PressAnything", PressAnything},
                             {NUFStep::ShowSideStoryMode, "PowerCut", CutPower},
                             {NUFStep::ShowSideStoryMode, "Back", PressBack},
                             {NUFStep::ShowSideStoryMode, "PressAnything", PressAnything},
                         }),
                         [](const auto& info) {
                             // Step and name together make the test's name, such as
                             // "PlayFirstStageDie". googletest wants these to be unique, so a name
                             // may appear only once for each step.
                             return std::string(base::EnumToText(info.param.step)) + info.param.name;
                         });

} // namespace
