/*
 * Feeds scripted keys, touches, tilts, mouse and gamepad input into a running game and checks what
 * the input schemes make of it. Use stores a scheme in the profile and starts the run, Listen then
 * adds a probe that copies the player's wishes once a frame, and Ask plays a script and returns
 * the last copy. The order matters: without Listen, Ask would return an empty wish. A script line
 * begins with its time in seconds, and keys or fingers it leaves down stay down for the next
 * script.
 */
#include "PlayerFixture.h"

#include "engine/device/Screen.h"
#include "engine/input/InputEvents.h"
#include "player/input/InputAccelerator.h"
#include "player/input/PlayerInputSingleStick.h"
#include "profile/ProfileKeys.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{

/// What the schemes make of hands on a screen of 1280 × 720 with 96 dots per inch, on a device that feels how it is
/// held.
class Steering : public PlayerTest
{
protected:
    Steering()
    {
        // A first tilt event before the run makes the device one that feels tilt; the test for
        // other devices clears the queue to undo this.
        engine::InputQueue::Add(engine::TiltEvent{});
        Step();
    }

    // These numbers are stored in the profile and passed to the manager as they are. The
    // left-handed schemes follow in the same order, 3 higher, and the loops run from Tap to
    // TiltLeft.
    enum Scheme
    {
        Tap,
        Stick,
        Tilt,
        TapLeft,
        StickLeft,
        TiltLeft,
    };

    void Use(Scheme scheme, bool swipeBased = false)
    {
        m_game->PlayerProfile->SetValue(ProfileKeys::InputScheme, static_cast<int>(scheme));
        m_game->PlayerProfile->SetValue(ProfileKeys::InputSwipeBased, swipeBased);
        StartRun();
    }
    /// What the player wants after these lines, as read in the middle of the frame.
    struct Wish
    {
        float steering;
        bool attacking;
        bool grenade;
        bool swap;
        bool tapped;
        // Steering is compared exactly here, so values between the extremes are checked on their
        // own with a tolerance.
        bool operator==(const Wish&) const = default;
    };
    // What comes back is the last frame of the span, so a key pressed for one frame has to be
    // pressed near the end, as with "0.09 press G" in 0.1 seconds.
    Wish Ask(std::string_view script, float seconds = 0.1f)
    {
        Play(script, seconds);
        return m_last;
    }
    void Listen()
    {
        // Movement reads the hands in its update; whoever comes later in the frame sees the same.
        auto* reader = AddPart<engine::test::Probe>("Reader");
        reader->m_onUpdate = [this](engine::test::Probe&) {
            const PlayerInput& hands = Hands();
            m_last = {hands.HorizontalInput, hands.Attacking, hands.ThrowingGrenade, hands.SwappingWeapon,
                      hands.Tapped};
        };
        Step();
    }

    Wish m_last{};
};

TEST_F(Steering, WorksWithKeysInEveryScheme)
{
    Use(Tap);
    Listen();
    for (int scheme = Tap; scheme <= TiltLeft; ++scheme)
    {
        SCOPED_TRACE(scheme);
        m_game->PlayerInputManager->SelectInputScheme(scheme);
        EXPECT_EQ(Ask("0 hold LeftArrow"), (Wish{-1, false, false, false, false}));
        EXPECT_EQ(Ask("0 hold D"), (Wish{-1, false, false, false, false})) << "left wins";
        // D is still down from the line before and takes effect once the left arrow is let go.
        EXPECT_EQ(Ask("0 release LeftArrow\n0 hold Space\n0 hold R"), (Wish{1, true, false, true, true}));
        EXPECT_EQ(Ask("0 release D\n0 release Space\n0 release R"), (Wish{0, false, false, false, false}));
        EXPECT_TRUE(Ask("0.09 press G").grenade);
        EXPECT_FALSE(Ask("").grenade);
    }
    EXPECT_FALSE(PlayerInput::LastMovementInputFromGamepad);
}

TEST_F(Steering, WorksWithGamepadsInEveryScheme)
{
    Use(Tap);
    Listen();
    Ask("0 gamepad 0 PS4 Controller");
    EXPECT_EQ(m_game->GamepadManager->CurrentGamePadType(), GamePadType::PlayStation);
    for (int scheme = Tap; scheme <= TiltLeft; ++scheme)
    {
        SCOPED_TRACE(scheme);
        m_game->PlayerInputManager->SelectInputScheme(scheme);
        EXPECT_EQ(Ask("0 axis 0 0 -1\n0 axis 0 5 1"), (Wish{-1, true, false, false, false}));
        EXPECT_TRUE(PlayerInput::LastMovementInputFromGamepad);
        EXPECT_EQ(Ask("0 axis 0 0 0\n0 axis 0 5 0"), (Wish{0, false, false, false, false}));
        EXPECT_TRUE(Ask("0.09 press Joystick1Button1").grenade);
        EXPECT_TRUE(Ask("0.09 press Joystick1Button3").swap);
        EXPECT_TRUE(Ask("0.09 press Joystick1Button0").tapped);
    }
    EXPECT_EQ(Ask("0 axis 0 0 1\n0 hold A").steering, -1.0f) << "keys win";
}

TEST_F(Steering, FollowsTheThumbOnAStick)
{
    Use(Stick);
    Listen();
    // Full deflection takes 0.45 inches, 43.2 pixels.
    EXPECT_EQ(Ask("0 touch 3 began 200 200"), (Wish{0, false, false, false, false}));
    // 21.6 pixels are half of 43.2, and a single frame is enough.
    EXPECT_NEAR(Ask("0 touch 3 moved 221.6 200", 0.02f).steering, 0.5f, 0.01f) << "in the same frame";
    // The thumb goes far beyond full deflection and drags the stick's centre to 500 - 43.2 =
    // 456.8, which is why the next line reads zero there.
    EXPECT_EQ(Ask("0 touch 3 moved 500 200").steering, 1.0f);
    EXPECT_NEAR(Ask("0 touch 3 moved 456.8 200").steering, 0.0f, 0.01f) << "the stick came along: no dead way back";

    EXPECT_TRUE(Ask("0 touch 4 began 1000 200").attacking) << "the other thumb shoots meanwhile";
    EXPECT_EQ(Ask("0 touch 3 moved 400 200"), (Wish{-1, true, false, false, false}));
    EXPECT_EQ(Ask("0 touch 3 ended 400 200").steering, 0.0f);
    EXPECT_TRUE(Ask("0 touch 5 began 200 200").attacking);
    EXPECT_FALSE(Ask("0 touch 4 ended 1000 200").attacking);
    EXPECT_EQ(Ask("0 touch 5 moved 260 200").steering, 1.0f) << "letting go of the trigger leaves the stick";
    Ask("0 touch 5 ended 260 200");

    EXPECT_TRUE(Ask("0 touch 3 began 1012 84").grenade);
    EXPECT_FALSE(Ask("0 touch 3 ended 1012 84").grenade);
}

TEST_F(Steering, IsLeftAloneByTheMouseWhichShootsAllOverThePicture)
{
    Use(Tap);
    Listen();
    for (const bool swipeBased : {false, true})
    {
        m_game->PlayerInputManager->SetControlType(swipeBased);
        for (int scheme = Tap; scheme <= TiltLeft; ++scheme)
        {
            m_game->PlayerInputManager->SelectInputScheme(scheme);
            // The steering buttons lie on the left for the first three schemes and on the right
            // for the others.
            const char* steeringButton = scheme < TapLeft ? "250 90" : "1190 90";
            for (const char* place : {"90 90", "400 300", "640 360", "900 400", "1040 90", steeringButton})
            {
                SCOPED_TRACE(std::to_string(scheme) + " at " + place + (swipeBased ? ", by swipes" : ""));
                const Wish shot = Ask(std::string("0 mouse ") + place + "\n0.02 hold Mouse0");
                EXPECT_TRUE(shot.attacking);
                EXPECT_EQ(shot.steering, 0.0f);
                // With the button held, this would be a drag: from 90 to 500 is 410 pixels
                // upwards, well over the 140 that throw a grenade by touch in swipe mode.
                const Wish moved = Ask("0 mouse 640 500");
                EXPECT_TRUE(moved.attacking);
                EXPECT_EQ(moved.steering, 0.0f);
                EXPECT_EQ(Ask("0 hold D").steering, 1.0f) << "the other hand has the keys";
                EXPECT_EQ(Ask("0 release D\n0.02 release Mouse0"), Wish()) << "nobody throws a grenade";
            }
        }
    }
}

TEST_F(Steering, IsForOneHandOnTheScreenWhileTheOtherShootsByMouse)
{
    Use(Stick);
    Listen();
    for (const char* place : {"400 300", "900 400"})
    {
        SCOPED_TRACE(place);
        const std::string press = std::string("0 mouse ") + place + "\n0.02 hold Mouse0";
        Ask("0 touch 0 began 200 200\n0.02 touch 0 moved 300 200");
        EXPECT_EQ(Ask(press).steering, 1.0f);
        const Wish shot = Ask("0 touch 0 ended 300 200");
        EXPECT_TRUE(shot.attacking);
        EXPECT_EQ(shot.steering, 0.0f);
        EXPECT_EQ(Ask("0 touch 0 began 200 200\n0.02 touch 0 moved 100 200").steering, -1.0f) << "the mouse came first";
        EXPECT_EQ(Ask("0 release Mouse0").steering, -1.0f);
        EXPECT_EQ(Ask("0 touch 0 ended 100 200"), Wish());
    }
}

TEST_F(Steering, WorksWithButtonsAndForBothHands)
{
    Use(Tap);
    Listen();
    EXPECT_EQ(Ask("0 touch 0 began 96 96").steering, -1.0f);
    EXPECT_EQ(Ask("0 touch 1 began 248 96").steering, 0.0f) << "both";
    EXPECT_EQ(Ask("0 touch 0 ended 96 96"), (Wish{1, false, false, false, false}));
    Ask("0 touch 1 ended 248 96");

    m_game->PlayerInputManager->SelectInputScheme(TapLeft);
    // Mirrored for the other hand: what lay 248 from the left edge now lies at 1280 - 248 = 1032,
    // where the button steers left.
    EXPECT_EQ(Ask("0 touch 0 began 1032 96").steering, -1.0f);
    EXPECT_EQ(Ask("0 touch 1 began 116 116"), (Wish{-1, true, false, false, false}));
    Ask("0 touch 0 ended 1032 96\n0 touch 1 ended 116 116");

    m_game->PlayerInputManager->SelectInputScheme(StickLeft);
    EXPECT_EQ(Ask("0 touch 0 began 1100 100\n0.04 touch 0 moved 1200 100").steering, 1.0f);
}

TEST_F(Steering, CountsOnlyWhatBeginsOnceItIsAskedFor)
{
    const struct
    {
        const char* hands;
        Scheme scheme;
        const char* push;
        const char* letGo;
    } cases[] = {
        {"a key", Stick, "0 hold A", "0 release A"},
        {"a gamepad", Stick, "0 axis 0 0 -1", "0 axis 0 0 0"},
        {"a thumb", Stick, "0 touch 0 began 300 200\n0.02 touch 0 moved 200 200", "0 touch 0 ended 200 200"},
        {"a button", Tap, "0 touch 0 began 96 96", "0 touch 0 ended 96 96"},
        {"a tilt", Tilt, "0 tilt -0.8 -0.5 0", "0 tilt 0 -1 0"},
    };
    Use(Tap);
    Listen();
    Ask("0 gamepad 0 PS4 Controller");
    for (const auto& [hands, scheme, push, letGo] : cases)
    {
        SCOPED_TRACE(hands);
        m_game->PlayerInputManager->SelectInputScheme(scheme);
        EXPECT_EQ(Ask(push, 0.3f).steering, -1.0f);
        // What is held at this moment stops counting until it is let go, while fresh input from
        // elsewhere does count. That is why D steers right below even in the key case, where A is
        // still down and left would win otherwise.
        Hands().AwaitNewSteering();
        EXPECT_EQ(Ask("", 1.0f).steering, 0.0f);
        EXPECT_EQ(Ask("0 hold D").steering, 1.0f) << "in the other direction";
        Ask("0 release D");
        EXPECT_EQ(Ask(letGo, 0.3f).steering, 0.0f);
        EXPECT_EQ(Ask(push, 0.3f).steering, -1.0f);
        Ask(letGo, 0.3f);
    }
}

TEST_F(Steering, FollowsTheTiltOfTheDevice)
{
    Use(Tilt);
    Listen();
    // The x value is divided by 0.35 as it comes, and anything beyond that is full steering, as
    // -0.8 on the next line.
    EXPECT_NEAR(Ask("0 tilt 0.1 -0.9 0").steering, 0.1f / 0.35f, 0.01f);
    EXPECT_EQ(Ask("0 tilt -0.8 -0.5 0").steering, -1.0f);
}

TEST_F(Steering, GivesTheStickToWhoeverTiltsAnotherDevice)
{
    // Must come before the run starts, as the scheme is settled then.
    engine::InputQueue::Clear(); // this one feels nothing
    Use(TiltLeft);
    Listen();
    EXPECT_EQ(m_game->PlayerInputManager->SelectedInputSchemeIndex(), StickLeft);
    EXPECT_EQ(Ask("0 touch 0 began 1100 100\n0.04 touch 0 moved 1200 100").steering, 1.0f);
    // The profile keeps the player's choice, 5, though scheme 4 is in use.
    EXPECT_EQ(Stored("InputScheme").ToInt32(), TiltLeft);
}

TEST_F(Steering, TellsTapsHoldsAndSwipesApart)
{
    Use(Stick, true);
    Listen();
    int shots = 0;
    float thrown = 0.0f;
    AddPart<engine::test::Probe>("Counter")->m_onUpdate = [&](engine::test::Probe&) {
        // Adds one for a frame of shooting, so this counts frames and not bullets.
        shots += Hands().Attacking;
        if (Hands().InstantGrenade)
            thrown = Hands().SwipeLength;
    };
    // Gestures are told apart by real time, so that is kept out of play: a swipe is long at once.
    Play("0 touch 1 began 1000 200\n0.02 touch 1 moved 1000 340\n0.04 touch 1 ended 1000 340", 0.2f);
    EXPECT_EQ(shots, 0);
    // 140 pixels are 1.46 inches; less the first 0.4 and over a range of 1.75 that gives about
    // 0.60.
    EXPECT_NEAR(thrown, (140.0f / 96.0f - 0.4f) / 1.75f, 0.01f);

    thrown = 0.0f;
    Play("0 touch 1 began 1000 400\n0.02 touch 1 moved 1000 200\n0.04 touch 1 ended 1000 200", 0.2f);
    EXPECT_EQ(shots, 1) << "downwards is none";
    EXPECT_EQ(thrown, 0.0f);

    shots = 0;
    Play("0 touch 1 began 1000 400\n0.5 touch 1 ended 1000 400", 0.7f);
    // 0.5 seconds held less the 0.2 that tell a hold from a tap leave 0.3, which is 15 frames of
    // 0.02 seconds.
    EXPECT_NEAR(shots, 15, 1) << "held still for longer than 0.2 seconds";
}

TEST_F(Steering, ShootsAndThrowsByGesturesInEveryScheme)
{
    Use(Tap, true);
    Listen();
    for (const Scheme scheme : {Tap, Stick, Tilt})
    {
        SCOPED_TRACE(scheme);
        m_game->PlayerInputManager->SelectInputScheme(scheme);
        Step();
        EXPECT_TRUE(Ask("0 touch 1 began 1000 400", 0.3f).attacking);
        Ask("0 touch 1 ended 1000 400");
        // The finger leaves at 0.09, so the throw falls into the last frame, the one that Ask
        // returns.
        EXPECT_TRUE(Ask("0 touch 1 began 1000 200\n0.02 touch 1 moved 1000 340\n0.09 touch 1 ended 1000 340").grenade);
        EXPECT_TRUE(Ask("0.09 press G").grenade);
        EXPECT_FALSE(Ask("").grenade) << "one press, one grenade";
    }
}

TEST_F(Steering, ForgetsAThumbThatLeftWhileAnotherSchemeWasInUse)
{
    Use(Stick);
    Listen();
    EXPECT_EQ(Ask("0 touch 3 began 200 200\n0.02 touch 3 moved 400 200").steering, 1.0f);
    m_game->PlayerInputManager->SelectInputScheme(Tilt);
    // The finger goes up while the tilt scheme is in use, so the stick scheme must find out on its
    // return that it has gone.
    Ask("0 touch 3 ended 400 200");
    m_game->PlayerInputManager->SelectInputScheme(Stick);
    EXPECT_EQ(Ask("").steering, 0.0f);
}

TEST_F(Steering, KeepsAPressThatAButtonTookOutOfTheGame)
{
    Use(Stick);
    Listen();
    EXPECT_TRUE(Ask("0 hold Space").attacking);
    // The lock covers keys as well, in spite of its name: Space stays down but counts again after
    // a release.
    Hands().LockGamepadStates();
    EXPECT_FALSE(Ask("").attacking);
    Ask("0 release Space");
    EXPECT_TRUE(Ask("0 hold Space").attacking);
}

TEST_F(Steering, RemembersWhatThePlayerChose)
{
    // Out of the range 0 to 5, so the manager falls back to its default.
    m_game->PlayerProfile->SetValue(ProfileKeys::InputScheme, 17);
    StartRun();
    PlayerInputManager& manager = *m_game->PlayerInputManager;
    EXPECT_EQ(manager.SelectedInputSchemeIndex(), PlayerInputManager::DefaultScheme) << "a damaged choice";

    std::vector<int> told;
    manager.OnInputSchemeChanged.Add(&manager, [&](int index) { told.push_back(index); });
    // Set before the switch to show that such settings are carried over to the hands of the new
    // scheme.
    Hands().UnlimitedAmmo = true;
    manager.SelectInputScheme(Tilt);
    manager.ToggleControlType();
    EXPECT_THAT(told, ElementsAre(Tilt));
    EXPECT_TRUE(Hands().UnlimitedAmmo);
    EXPECT_TRUE(Hands().SwipeControls);
    EXPECT_EQ(Stored("InputScheme").ToInt32(), Tilt);
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(Steering, IsLeftOutOfMenusAndCutscenes)
{
    Use(Stick);
    m_world->m_loaded = false; // nobody runs, so nobody else asks
    engine::InputScript("0 hold Space\n0 hold D\n0 hold R").Play(0.0f);
    bool skips = false;
    AddPart<engine::test::Probe>("Cutscene")->m_onUpdate = [&](engine::test::Probe&) {
        // The menu reading takes the held keys as a wish to go on but leaves steering, shooting
        // and swapping at rest.
        Hands().UpdateInputMenu();
        skips = Hands().ControllerContinue;
        EXPECT_EQ(Hands().HorizontalInput, 0.0f);
        EXPECT_FALSE(Hands().Attacking || Hands().SwappingWeapon);
    };
    Step(2);
    EXPECT_TRUE(skips);
}

TEST(Accelerator, CountsQuickMovementsForMore)
{
    InputAccelerator accelerator;
    accelerator.RegistorMovement(1.0f);
    EXPECT_EQ(accelerator.GetAcceleration(), 1.0f) << "switched off";

    accelerator.m_accelerationEnabled = true;
    accelerator.m_accelerationCurve = engine::Curve::Linear(0, 0, 1, 1);
    accelerator.m_minAccerlationMultiplier = 0.5f;
    accelerator.RegistorMovement(0.0f);
    // Multipliers run from 0.5 to 1.5 here, and 1.0 is the middle of that.
    EXPECT_FLOAT_EQ(accelerator.GetAcceleration(), 1.0f) << "half as fast as counts fully";
    accelerator.RegistorMovement(-0.2f);
    // Just the new 0.2 counts after the change of direction: 0.5 + 0.2 × 1.0 = 0.7.
    EXPECT_FLOAT_EQ(accelerator.GetAcceleration(), 0.7f) << "turning round begins anew";
    accelerator.m_minSamplespeed = 0.3f;
    EXPECT_EQ(accelerator.GetAcceleration(), 0.5f);
    // Equal limits leave no range to divide by; a speed of 0.2 lies above both, so it gets the
    // maximum.
    accelerator.m_minSamplespeed = accelerator.m_maxSampleSpeed = 0.1f;
    EXPECT_EQ(accelerator.GetAcceleration(), 1.5f) << "no range to lie in";
    accelerator.ClearMovement();
    EXPECT_EQ(accelerator.GetAcceleration(), 0.5f);
}

} // namespace
