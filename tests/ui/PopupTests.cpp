/*
 * Drives the shipped popups through the started game: what they say, which answers act, and what
 * lies on top of what. A message is set first and opened by a trigger, and an earlier trigger in
 * the same frame can keep it from opening. The helpers let 20 frames pass after a launch or a
 * click, so that the popup has opened or gone before the test reads on.
 */
#include "engine/controls/EventSystem.h"
#include "engine/controls/Graphic.h"
#include "support/StartedGame.h"
#include "ui/popups/PopupGeneralMessage.h"
#include "ui/popups/Popups.h"
#include "ui/shield/InputShield.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace
{

/// The popups that any part of the game may open, as they ship.
class PopupTest : public StartedGameTest
{
protected:
    PopupTest() { StartMenus(); }

    /// All that the player can read in the popup on top, from top to bottom and from left to right.
    static std::vector<std::string> Read() { return TextsOf(UI().CurrentScreenOrPopup()->Name()); }
    void Answer(const std::string& button)
    {
        Click(button);
        Step(20);
    }
    void Open(const std::function<void()>& launch)
    {
        launch();
        Step(20);
    }
    // Launches a question with two buttons: "First" leaves things as they are, "Second" runs the
    // callback and so adds to m_done.
    void Ask(const std::string& what)
    {
        PopupGeneralMessage::LaunchAsUserConfirmationMessage("Quit run", "You will lose your progress.", "Keep running",
                                                             what, [this, what] { m_done.push_back(what); });
        Step(20);
    }

    std::vector<std::string> m_done;
};

TEST_F(PopupTest, TellSomething)
{
    Open([] { Utils::LaunchGeneralMessagePopup("COMPANION_LEVEL", false, "", {7}); });
    EXPECT_THAT(Read(), ElementsAre("Level 7", "DONE"));
    Answer("First");
    EXPECT_FALSE(UI().IsCurrentStatePopup());
    Open([] { Utils::LaunchGeneralMessagePopup("Already in words", true, "GENERAL_CANCEL"); });
    // The text is taken as it is, but the button's label is still a key to look up.
    EXPECT_THAT(Read(), ElementsAre("Already in words", "CANCEL"));
    UI().OnBackButtonHit();
    Step(20);
    EXPECT_FALSE(UI().IsCurrentStatePopup());
    // The button must be back to its usual label, not the CANCEL of the message before.
    Open([] { Utils::LaunchGeneralMessagePopup("Once more", true); });
    EXPECT_THAT(Read(), ElementsAre("Once more", "DONE"));
}

TEST_F(PopupTest, AskBeforeTheyAct)
{
    Utils::LaunchOfflineGoToFacebookPopup(); // whose trigger the question's takes away
    Step(0);
    PopupGeneralMessage::SetOfflineGoToFacebookMessage();
    UI().CloseAllPopups(true);
    Step(2);
    Ask("Quit");
    EXPECT_THAT(Read(), ElementsAre("Quit run", "You will lose your progress.", "KEEP RUNNING", "QUIT"));
    Answer("First");
    EXPECT_THAT(m_done, ElementsAre());
    // Raises the trigger without setting a message, so what opens is whatever was still waiting.
    Open([] { UI().Trigger("LaunchPopupGeneralMessage"); });
    EXPECT_THAT(Read(), ElementsAre("Our service is down", testing::_, "GO BACK")) << "it waited";
    Answer("Second");

    // It does not take the place of another message.
    UI().Trigger("Something else");
    Utils::LaunchOfflineGoToFacebookPopup();
    Step(2);
    // The offline message lost its frame to the trigger above, and this newer message must be
    // shown instead of it.
    Open([] { Utils::LaunchGeneralMessagePopup("Saved", true); });
    EXPECT_THAT(Read(), ElementsAre("Saved", "DONE"));
    Answer("First");

    Ask("Quit");
    Answer("Second");
    EXPECT_THAT(m_done, ElementsAre("Quit"));
    EXPECT_FALSE(UI().IsCurrentStatePopup());

    // A question whose trigger came too late in its frame is not asked later.
    UI().Trigger("Something else");
    Ask("Delete");
    EXPECT_FALSE(UI().IsCurrentStatePopup());
    // A new message must not bring up the lost question, nor may its answer run the question's
    // callback.
    Open([] { Utils::LaunchGeneralMessagePopup("Saved", true); });
    EXPECT_THAT(Read(), ElementsAre("Saved", "DONE"));
    Answer("First");
    EXPECT_THAT(m_done, ElementsAre("Quit"));

    // Nor is one that a change of screens took away.
    Ask("Delete");
    Open([] { UI().Trigger("FrameStoryOnClick"); });
    // With only the bare trigger, the last plain message opens again, since the question has been
    // dropped.
    Open([] { UI().Trigger("LaunchPopupGeneralMessage"); });
    EXPECT_THAT(Read(), ElementsAre("Saved", "DONE"));
}

TEST_F(PopupTest, LieUnderTheShieldAndOverTheScreens)
{
    const auto whatIsTouched = [] {
        const engine::Vector2 middleOfTheRightButton(812, 272);
        // The first graphic is the topmost, and its root tells which screen or popup would get the
        // touch.
        return engine::EventSystem::GraphicsAt(middleOfTheRightButton).front()->GetObject()->Root()->Name();
    };
    Ask("Quit");
    EXPECT_EQ(whatIsTouched(), "PopupGeneralMessage");
    Utils::EnableInputShield(true, false);
    Step();
    EXPECT_EQ(whatIsTouched(), "InputShield");
    Utils::EnableInputShield(false, false);
    UI().ShowExitGamePopup();
    Step();
    EXPECT_EQ(whatIsTouched(), "ExitGamePopup");
    // Both popups have a "First" button, so the path names the one meant.
    Click("ExitGamePopup/First");
    EXPECT_EQ(whatIsTouched(), "PopupGeneralMessage");
}

TEST_F(PopupTest, OfferAnswers)
{
    bool wasClosed = false;
    Open([&] {
        // The false on the second option keeps the popup open after its click, and that option has
        // no callback to run.
        Utils::LaunchPopupMessageWithOptions(
            "Which way?", {{"Left", [&] { wasClosed = !UI().IsCurrentStatePopup(); }}, {"GENERAL_CANCEL", {}, false}});
    });
    EXPECT_THAT(Read(), ElementsAre("Which way?", "LEFT", "CANCEL"));
    Answer("Second");
    EXPECT_TRUE(UI().IsCurrentStatePopup());
    Answer("First");
    EXPECT_TRUE(wasClosed) << "before its answer was heard";
    EXPECT_THAT(m_errors, ElementsAre());
}

} // namespace
