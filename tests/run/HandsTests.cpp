#include "engine/controls/Canvas.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/ScreenBox.h"
#include "engine/device/Screen.h"
#include "engine/device/Window.h"
#include "engine/input/InputScript.h"
#include "game/RunOutcome.h"
#include "player/attacking/PlayerAttack.h"
#include "player/input/PlayerInputManager.h"
#include "player/running/PlayerCollisionHandler.h"
#include "run/RunFixture.h"

#include <gmock/gmock.h>

namespace
{

/// A run that follows what the player has in hand.
class HandsInARun : public RunTest
{
protected:
    HandsInARun()
    {
        EnterRun("Country", [] { Profile().SetValue(ProfileKeys::RunWeaponSlotContents(0), std::string("Pistol01")); });
        StandStill();
    }

    void Do(const char* script, float seconds)
    {
        engine::InputScript input(script);
        for (int frame = 0; frame * 0.02f < seconds; ++frame, Step())
            input.Play(frame * 0.02f);
    }
    static engine::SceneObject& StickScheme()
    {
        return *Display().InputNode()->FindChild("RightHand")->FindChild("Stick");
    }
    static float Opacity(const engine::SceneObject* object) { return engine::CanvasGroup::Above(*object).alpha; }
};

TEST_F(HandsInARun, DecideWhetherTouchControlsAndCursorShow)
{
    World()->m_playerPhysics->GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
    const struct
    {
        const char* what;
        const char* script;
        float seconds;
        bool controls, cursor;
    } steps[] = {
        {"keys", "0 press D 0.1", 0.5f, false, false},
        {"the mouse is nudged", "0 mouse 700 300", 0.5f, false, true},
        {"and left alone", "", 1.5f, false, false},
        {"a click on the pause button", "0 click Display/Pause", 0.5f, false, true},
        {"keys in the pause", "0 press DownArrow", 2.0f, false, true},
        {"a click on Resume", "0 click PauseMenu/Resume", 4.0f, false, true},
        {"a shot by mouse", "0 click 800 300", 0.5f, false, true},
        {"the other hand steers", "0 press A 0.1", 2.0f, false, false},
        {"a finger", "0 touch 0 began 200 300\n0.1 touch 0 ended 200 300", 6.0f, true, false},
        {"a gamepad's stick", "0 axis 0 0 1\n0.1 axis 0 0 0", 6.0f, false, false},
    };
    for (const auto& step : steps)
    {
        SCOPED_TRACE(step.what);
        Do(step.script, step.seconds);
        EXPECT_EQ(Opacity(StickScheme().FindChild("Stick")), step.controls ? 1.0f : 0.0f);
        EXPECT_EQ(Opacity(StickScheme().FindChild("Fire")->FindChild("Ring")), step.controls ? 1.0f : 0.0f);
        EXPECT_EQ(engine::Window::ShowsCursor(), step.cursor);
    }
    UI().Trigger("ExitGameLose");
    ASSERT_TRUE(StepUntil([] { return !World(); }));
    EXPECT_TRUE(engine::Window::ShowsCursor());
}

TEST_F(HandsInARun, ShootByMouseOnBothSidesOfTheScreenButNotThroughButtons)
{
    const PlayerAttack& attack = *GameContext::Instance()->PlayerAttack;
    const struct
    {
        const char* click;
        int rounds;
    } clicks[] = {
        {"0 click 800 300", 1},          {"0 click 200 300", 1}, {"0 click Display/Pause", 0},
        {"0 click PauseMenu/Resume", 0}, {"0 click 100 500", 1},
    };
    World()->m_playerPhysics->GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
    GameContext::Instance()->PlayerMovement->SetEnabled(true);
    Do("", 1.5f); // until the weapon is at hand
    for (const auto& [click, rounds] : clicks)
    {
        SCOPED_TRACE(click);
        const int before = attack.AmmoCount();
        Do(click, 4.0f); // with the countdown after a pause
        EXPECT_EQ(before - attack.AmmoCount(), rounds);
    }
}

TEST_F(HandsInARun, LeaveTheCornersToButtonsWhileNoThumbNeedsThem)
{
    World()->m_playerPhysics->GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
    const auto left = [](const engine::SceneObject& of) { return engine::ScreenBox(of).corner.x; };
    const auto below = [](const engine::SceneObject& of) { return engine::ScreenBox(of).corner.y; };
    const engine::SceneObject& squad = *Display().UINode()->FindChild("Squad1");
    engine::SceneObject& fireMode = *Display().UINode()->FindChild("FireMode");
    engine::SceneObject& pressed = *StickScheme().FindChild("FireMode");
    const struct
    {
        const char* what;
        const char* script;
        float seconds;
        int scheme;
        float grenade, fireMode, squad; // from the left, the same, from below
    } steps[] = {
        {"keys", "0 press D 0.1", 0.5f, 1, 1144, 1148, 52},
        {"a finger", "0 touch 0 began 200 300\n0.1 touch 0 ended 200 300", 0.5f, 1, 936, 1008, 240},
        {"a gamepad", "0 axis 0 0 1\n0.1 axis 0 0 0", 6.0f, 1, 1144, 1148, 52},
        {"keys, for the left hand", "0 press D 0.1", 0.5f, 4, 240, 176, 240},
        {"keys again", "0 press D 0.1", 0.5f, 1, 1144, 1148, 52},
    };
    for (const auto& step : steps)
    {
        SCOPED_TRACE(step.what);
        GameContext::Instance()->PlayerInputManager->SelectInputScheme(step.scheme);
        fireMode.SetActive(true);
        pressed.SetActive(true);
        Do(step.script, step.seconds);
        const bool isRight = step.scheme == 1;
        const engine::SceneObject& scheme =
            *Display().InputNode()->FindChild(isRight ? "RightHand/Stick" : "LeftHand/Stick");
        EXPECT_FLOAT_EQ(left(*scheme.FindChild("Grenade")), step.grenade);
        EXPECT_FLOAT_EQ(left(fireMode), step.fireMode);
        EXPECT_FLOAT_EQ(left(*scheme.FindChild("FireMode")), step.fireMode) << "what is pressed lies elsewhere";
        EXPECT_FLOAT_EQ(below(squad), step.squad);
    }
}

TEST_F(HandsInARun, FindTheTouchZonesOverTheDisplayInALowWindow)
{
    engine::Screen::SetDevice({1580, 600, {}, 96});
    Step(2);
    EXPECT_FLOAT_EQ(engine::Canvas::Of(StickScheme())->ScaleFactor(), 600.0f / 720.0f);
    EXPECT_FLOAT_EQ(engine::Canvas::Of(*Display().UINode())->ScaleFactor(), 600.0f / 720.0f);
    engine::Screen::SetDevice({});
}

TEST_F(HandsInARun, ThatStillHammerDoNotAnswerTheQuestionAfterADeath)
{
    int answers = 0;
    Display().OnRunExit.Add(World().get(), [&] { ++answers; });
    Profile().SetValue(ProfileKeys::RunResult, RunOutcome::Lost);
    Display().ShowGameOver(true, true);
    Do("0 press Space\n0.08 press Return\n0.16 press Joystick1Button0\n0.24 click 800 270\n0.32 click 480 270\n"
       "0.4 press Space 0.3\n0.8 press Space\n1.2 press Space\n1.6 press Return\n2 press Joystick1Button0",
       2.8f);
    EXPECT_EQ(answers, 0);
    const engine::SceneObject* focused = engine::EventSystem::Current()->Selected();
    ASSERT_NE(focused, nullptr);
    EXPECT_EQ(focused->Name(), "First");

    Do("0 press Space", 0.1f);
    EXPECT_EQ(answers, 1);
}

TEST_F(HandsInARun, LeaveALostStageWithTheKeyThatGoesBack)
{
    Profile().SetValue(ProfileKeys::RunResult, RunOutcome::Lost);
    const std::string left = TextOf("Display/Distance/Number");
    Display().ShowGameOver(true, true);
    Do("", 1.0f);
    EXPECT_EQ(TextOf("Retry/Distance/Metres"), left);
    Hit({engine::Key::Escape});
    WaitForScreen("StageSelect");
}

} // namespace
