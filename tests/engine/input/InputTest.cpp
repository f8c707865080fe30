/*
 * Checks how queued device events become the state that Input shows for a frame. Events wait in
 * InputQueue until Engine::Step takes them. A second change of the same finger or key is held back
 * for a later step, and whatever was queued behind it waits too, so nothing short is lost and the
 * order stays. The tests therefore queue, step and then read, often over several frames.
 */
#include "engine/Probe.h"

#include "engine/input/InputEvents.h"
#include "engine/input/InputNames.h"

namespace engine::test
{

class InputTest : public testing::Test
{
protected:
    // The queue is shared by the whole program, so events left by an earlier test are dropped
    // before the first step.
    InputTest() { InputQueue::Clear(); }

    // Writes each touch as its finger, or "mouse", and a letter for its phase. The letters are
    // picked by the enum's value and must stand in the order of TouchPhase; S is what a finger
    // shows that stays where it is.
    static std::string Touches()
    {
        std::string text;
        for (const Touch& touch : Input::Touches())
            text += (touch.isMouse ? "mouse " : std::to_string(touch.finger)) + "BMSEC"[static_cast<int>(touch.phase)] +
                    " ";
        return text;
    }
    Engine m_engine{EngineSettings{}};
};

// The first step stops at the second event, since finger 3 has already changed. The second step
// takes the release and the space key going down, and the third the key going up.
TEST_F(InputTest, TapWithinOneFrameIsSeenDownAndThenUp)
{
    InputQueue::Add(TouchEvent{3, TouchPhase::Began, {10, 20}});
    InputQueue::Add(TouchEvent{3, TouchPhase::Ended, {10, 20}});
    InputQueue::Add(KeyEvent{Key::Space, true});
    InputQueue::Add(KeyEvent{Key::Space, false});
    m_engine.Step(0.02f);
    EXPECT_EQ(Touches(), "3B ");
    EXPECT_TRUE(Input::MouseButtonDown(0)) << "the first touch is the left mouse button";
    EXPECT_EQ(Input::MousePosition(), Vector2(10, 20));
    m_engine.Step(0.02f);
    EXPECT_EQ(Touches(), "3E ");
    EXPECT_TRUE(Input::MouseButtonUp(0));
    EXPECT_TRUE(Input::Down(Key::Space));
    m_engine.Step(0.02f);
    EXPECT_EQ(Touches(), "");
    EXPECT_TRUE(Input::Up(Key::Space));
    EXPECT_FALSE(Input::Held(Key::Space));
}

// Touches are listed in the order in which they began, not by number, so finger 5 stays before
// finger 2. The mouse button follows finger 5 and goes up with it.
TEST_F(InputTest, FingersKeepTheirOrderAndTheMouseActsAsOne)
{
    InputQueue::Add(TouchEvent{5, TouchPhase::Began, {1, 1}});
    InputQueue::Add(TouchEvent{2, TouchPhase::Began, {2, 2}});
    m_engine.Step(0.02f);
    InputQueue::Add(TouchEvent{2, TouchPhase::Moved, {4, 6}});
    m_engine.Step(0.02f);
    EXPECT_EQ(Touches(), "5S 2M ");
    EXPECT_EQ(Input::Touches()[1].delta, Vector2(2, 4));
    InputQueue::Add(TouchEvent{5, TouchPhase::Ended, {1, 1}});
    m_engine.Step(0.02f);
    EXPECT_TRUE(Input::MouseButtonUp(0));
    InputQueue::Add(TouchEvent{2, TouchPhase::Moved, {5, 6}});
    m_engine.Step(0.02f);
    EXPECT_FALSE(Input::MouseButton(0)) << "the second finger does not take over the mouse";
    // Releasing takes two frames: one in which the touches end and one in which they are gone.
    InputQueue::Release();
    m_engine.Step(0.02f);
    m_engine.Step(0.02f);
    EXPECT_EQ(Touches(), "");

    InputQueue::Add(MouseMoveEvent{{7, 8}});
    InputQueue::Add(KeyEvent{Key::Mouse0, true});
    // A pressed left button without a finger appears as a touch of its own at the mouse position,
    // and it stays separate from finger 0, which joins later.
    m_engine.Step(0.02f);
    EXPECT_EQ(Touches(), "mouse B ");
    EXPECT_EQ(Input::Touches()[0].position, Vector2(7, 8));

    InputQueue::Add(TouchEvent{0, TouchPhase::Began, {1, 1}});
    m_engine.Step(0.02f);
    InputQueue::Add(TouchEvent{0, TouchPhase::Moved, {2, 1}});
    m_engine.Step(0.02f);
    EXPECT_EQ(Touches(), "mouse S 0M ") << "each goes its own way";
    InputQueue::Release();
    m_engine.Step(0.02f);
    m_engine.Step(0.02f);
    EXPECT_EQ(Touches(), "");
}

TEST_F(InputTest, EachClickIsNoticedThoughAFingerIsOnTheScreen)
{
    InputQueue::Add(TouchEvent{0, TouchPhase::Began, {1, 1}});
    m_engine.Step(0.02f);
    // Down, up, down, up: four changes of one button are spread over four frames, so both clicks
    // are seen from beginning to end.
    for (int change = 0; change < 4; ++change) // within a frame
        InputQueue::Add(KeyEvent{Key::Mouse0, change % 2 == 0});
    for (int click = 0; click < 2; ++click)
    {
        m_engine.Step(0.02f);
        EXPECT_EQ(Touches(), "0S mouse B ");
        m_engine.Step(0.02f);
        EXPECT_EQ(Touches(), "0S mouse E ");
    }
}

TEST_F(InputTest, NamedAxesSmoothKeysAndTakeSticksAsTheyAre)
{
    auto* names = new InputNames();
    names->m_names.resize(2);
    // Two entries share one name, the first for keys and the second for a stick; asking for the
    // name takes both into account.
    names->m_names[0] = {.name = "Horizontal", .positive = {"RightArrow", "D"}, .negative = {"LeftArrow", "A"}};
    names->m_names[1] = {.name = "Horizontal", .positive = {}, .negative = {}, .gamepadAxis = 0};
    names->Use();

    InputQueue::Add(KeyEvent{Key::D, true});
    m_engine.Step(0.1f);
    // The smoothed value climbs by 3 a second, 0.3 after a tenth, while the raw one jumps to 1.
    EXPECT_FLOAT_EQ(Input::Axis("Horizontal"), 0.3f);
    EXPECT_FLOAT_EQ(Input::AxisRaw("Horizontal"), 1.0f);
    EXPECT_TRUE(Input::ButtonDown("Horizontal"));
    InputQueue::Add(KeyEvent{Key::D, false});
    InputQueue::Add(GamepadEvent{0, "Pad"});
    InputQueue::Add(GamepadAxisEvent{0, 0, -0.8f});
    m_engine.Step(0.1f);
    // The stick's value arrives in full in the same frame, neither smoothed nor rescaled, but a
    // small deflection such as 0.1 counts as none.
    EXPECT_FLOAT_EQ(Input::Axis("Horizontal"), -0.8f);
    InputQueue::Add(GamepadAxisEvent{0, 0, 0.1f});
    m_engine.Step(0.1f);
    EXPECT_FLOAT_EQ(Input::Axis("Horizontal"), 0.0f) << "a stick at rest";
    delete names;
}

// Gamepad events count from 0 and JoystickButton counts from 1, so slot 1 is joystick 2; joystick
// 0 stands for whichever gamepad it is. The empty first name keeps the slots in place.
TEST_F(InputTest, UnpluggedGamepadLetsGoOfItsButtons)
{
    InputQueue::Add(GamepadEvent{1, "Pad"});
    InputQueue::Add(KeyEvent{JoystickButton(2, 3), true});
    m_engine.Step(0.02f);
    EXPECT_EQ(Input::GamepadNames(), (std::vector<std::string>{"", "Pad"}));
    EXPECT_TRUE(Input::Held(JoystickButton(0, 3)));
    EXPECT_EQ(KeyName(JoystickButton(2, 3)), "Joystick2Button3");
    EXPECT_EQ(KeyFromName("Joystick2Button3"), JoystickButton(2, 3));
    // An empty name means unplugged. The held button is let go and reported as up, although no key
    // event came for it.
    InputQueue::Add(GamepadEvent{1, ""});
    m_engine.Step(0.02f);
    EXPECT_FALSE(Input::Held(JoystickButton(0, 3)));
    EXPECT_TRUE(Input::Up(JoystickButton(2, 3)));
}

} // namespace engine::test
