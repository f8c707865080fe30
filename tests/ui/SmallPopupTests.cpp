/*
 * Tests the small popups: the answers a question gives, what can be pressed while one fades, the
 * connecting spinner, the motion of buttons and typing. Ask starts a question as a coroutine,
 * which writes its answer into the fixture; the tests press something in between and step frames.
 * The text entry popup is built straight from its asset, so its enter call is made by hand. Frame
 * counts stand for time, and the button test works out at 20 ms a frame.
 */
#include "engine/controls/PressMotion.h"
#include "engine/controls/TextField.h"
#include "engine/input/InputEvents.h"
#include "engine/objects/Objects.h"
#include "support/StartedGame.h"
#include "text/SmartText.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/popups/ConnectingPopup.h"
#include "ui/popups/OpenPopup.h"
#include "ui/popups/TextEntryPopup.h"

#include <gmock/gmock.h>

using engine::Key;

namespace
{

class SmallPopups : public StartedGameTest
{
protected:
    using Response = ConfirmationPopup::Response;

    SmallPopups() { StartMenus(); }
    // Checked after each test of this fixture, so a logged error fails a test whose own checks
    // hold.
    ~SmallPopups() override { EXPECT_THAT(m_errors, testing::IsEmpty()); }

    // The title is taken by value because the coroutine can outlive the call that starts it. The
    // answer pointer must stay valid until it ends, which a fixture member does.
    static engine::Routine AskAndRemember(std::optional<std::string> title, std::optional<Response>* answer)
    {
        *answer = co_await Popups::Open<ConfirmationPopup>(std::move(title));
    }
    // Clears the former answer so that it can't pass for the new one, and returns with the
    // question still open after 20 frames for the popup to settle.
    engine::RoutineHandle Ask(std::optional<std::string> title = {})
    {
        m_answer.reset();
        const engine::RoutineHandle question = UI().StartRoutine(AskAndRemember(std::move(title), &m_answer));
        WaitForScreen("ConfirmationPopup");
        Step(20);
        return question;
    }

    std::optional<Response> m_answer;
};

TEST_F(SmallPopups, OnlyConfirmIsAYes)
{
    using enum ConfirmationPopup::Response;
    const Key padA = engine::JoystickButton(0, 0);
    const Key padLeft = engine::JoystickButton(0, 13);
    // The actions are stored here and run later, once Ask has opened a fresh popup. Closing the
    // popups from outside must also end the coroutine, with Cancel, or its caller would go on
    // waiting.
    const std::pair<std::function<void()>, ConfirmationPopup::Response> cases[] = {
        {[&] { Hit({Key::Return}); }, Cancel},         {[&] { Hit({padLeft, padA, padA}); }, Confirm},
        {[&] { Hit({Key::Escape}); }, Cancel},         {[&] { Click("ConfirmationPopup/Second"); }, Confirm},
        {[&] { UI().CloseAllPopups(false); }, Cancel},
    };
    for (const auto& [answer, expected] : cases)
    {
        const engine::RoutineHandle question = Ask();
        EXPECT_EQ(TextOf("ConfirmationPopup/Title"), "Are you sure?");
        EXPECT_TRUE(question.Running());
        answer();
        Step(20);
        EXPECT_FALSE(question.Running());
        EXPECT_EQ(m_answer, expected);
    }
    Ask("GENERAL_DONE");
    EXPECT_EQ(TextOf("ConfirmationPopup/Title"), "Done");
}

TEST_F(SmallPopups, WhatFadesOutTakesNoSecondPress)
{
    Ask();
    // Without this the last check would prove little, as the button might never have been
    // clickable.
    ASSERT_TRUE(CanClick("ConfirmationPopup/Second"));
    const engine::SceneObject& popup = *UI().CurrentScreenOrPopup();
    UI().OnBackButtonHit();
    Step(2);
    EXPECT_TRUE(popup.ActiveSelf());
    EXPECT_FALSE(CanClick("ConfirmationPopup/Second"));
}

TEST_F(SmallPopups, ConnectingSpinsAlsoAfterAFailure)
{
    auto& popup = *UI().GetUIPopup("ConnectingPopup", true)->GetComponent<ConnectingPopup>();
    const engine::SceneObject& spinner = *popup.GetObject()->FindBelowByName("Spinner");
    // The second round shows that a new launch undoes what Failed did: the spinner turns again and
    // the button is locked.
    for (int attempt = 0; attempt < 2; ++attempt)
    {
        popup.GetObject()->SetActive(true);
        popup.OnLaunch();
        const engine::Quaternion before = spinner.Transform().LocalRotation();
        Step(25);
        EXPECT_TRUE(spinner.ActiveInHierarchy());
        // 25 frames of 20 ms are half a second, so the spinner turns at 120 degrees a second.
        EXPECT_NEAR(Angle(before, spinner.Transform().LocalRotation()), 60.0f, 0.1f);
        EXPECT_FALSE(CanClick("ConnectingPopup/First"));
        popup.Failed();
        EXPECT_EQ(TextOf("ConnectingPopup/Message"), "No connection. Try again later.");
        Click("ConnectingPopup/First");
        EXPECT_FALSE(popup.GetObject()->ActiveSelf());
    }
}

TEST_F(SmallPopups, ButtonsGoDownIn60MillisecondsAndComeUpIn120)
{
    Ask();
    engine::SceneObject& button = *UI().GetUIPopup("ConfirmationPopup", true)
                                       ->GetComponent<ConfirmationPopup>()
                                       ->GetObject()
                                       ->FindBelowByName("Second");
    const auto& label = *button.FindBelowByName("Label")->GetComponent<engine::RectTransform>();
    const auto& face = *button.FindBelowByName("Face")->GetComponent<engine::Graphic>();
    const float height = label.AnchoredPosition().y, blue = face.GetColour().b;
    // Depth 0 is up and 1 is down: at 0.5 the label sits 1.5 lower and the blue is 6% less. Each
    // call steps first, so the frames of successive calls add up.
    const auto expectDepth = [&](int frames, float depth) {
        Step(frames);
        EXPECT_NEAR(label.AnchoredPosition().y, height - 3 * depth, 0.01f);
        EXPECT_NEAR(face.GetColour().b, blue * (1 - 0.12f * depth), 0.003f);
    };
    button.GetComponent<engine::Button>()->PointerDown({});
    button.GetComponent<engine::PressMotion>()->PointerDown({});
    // 20 of 60 ms make a third. Three more frames reach 80 ms, where the depth stays at 1.
    expectDepth(1, 1 / 3.0f);
    expectDepth(3, 1);
    button.GetComponent<engine::Button>()->PointerUp({});
    button.GetComponent<engine::PressMotion>()->PointerUp({});
    // Three frames are 60 of 120 ms, hence half. After seven, at 140 ms, the button rests at 0.
    expectDepth(3, 0.5f);
    expectDepth(4, 0);
}

TEST_F(SmallPopups, ArabicIsTypedJoinedAndFromTheRight)
{
    const auto* original = AssetBundleManager::Instance()->LoadAsset<engine::SceneObject>("ui", "TextEntry");
    engine::SceneObject& popup = *engine::Instantiate(*original);
    popup.GetComponent<TextEntryPopup>()->OnPopupEnter();
    Step(20);
    const auto& caret = *popup.FindBelowByName("Caret")->GetComponent<engine::RectTransform>();
    const auto& line = *caret.GetObject()->Parent()->GetComponent<SmartText>();
    const auto type = [&](const char* text) {
        engine::InputQueue::Add(engine::TextEvent{text});
        Step(2);
        return caret.AnchoredPosition().x;
    };
    const float afterOne = type("س");
    EXPECT_GT(afterOne, line.Rect().GetRect().width - 60);
    const float afterAll = type("لام");
    EXPECT_LT(afterAll, afterOne);
    const auto& corners = line.CachedSmartTextGenerator().Verts();
    // Four letters were typed, but the joined pair leaves three glyphs with four corners each, 12
    // in all.
    ASSERT_EQ(corners.size(), 3u * 4) << "lam and alef are one";
    // The corner is scaled to layout units and measured from the line's left edge, like the caret.
    // The first glyph in the list is the leftmost, thus the last one typed.
    EXPECT_NEAR(corners.front().position.x / line.PixelsPerUnit() - line.Rect().GetRect().x, afterAll, 5);
    Hit({Key::RightArrow});
    EXPECT_GT(caret.AnchoredPosition().x, afterAll);
}

TEST_F(SmallPopups, TextEntryHandsOverWhatWasTyped)
{
    const auto* original = AssetBundleManager::Instance()->LoadAsset<engine::SceneObject>("ui", "TextEntry");
    auto& popup = *engine::Instantiate(*original)->GetComponent<TextEntryPopup>();
    std::vector<std::string> entered;
    // The event is static and outlives the test, while the handler writes to a local list. The
    // variable listening is declared after entered and so goes out of scope first.
    const auto listening =
        TextEntryPopup::ContinueOnClickEvent.Add([&](const std::string& text) { entered.push_back(text); });
    // Set before OnPopupEnter, which puts it into the field. That one character keeps the button
    // clickable until Backspace removes it; "Juno" then just fits the limit of 4.
    TextEntryPopup::DefaultText = "J";
    popup.InputField()->SetCharacterLimit(4);
    popup.OnPopupEnter();
    Step(20);
    EXPECT_TRUE(CanClick("Panel/Buttons/First"));
    Hit({Key::Backspace});
    EXPECT_FALSE(CanClick("Panel/Buttons/First"));
    engine::InputQueue::Add(engine::TextEvent{"Juno"});
    Step(2);
    const Key padA = engine::JoystickButton(0, 0);
    Hit({padA, padA});
    EXPECT_THAT(entered, testing::ElementsAre("Juno"));
    EXPECT_EQ(TextEntryPopup::DefaultText, "");
    EXPECT_EQ(popup.InputField()->CharacterLimit(), 0);
}

} // namespace
