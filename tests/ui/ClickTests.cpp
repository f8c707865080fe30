// Tests and scripts can press what a player can, and nothing else.

#include "base/Errors.h"
#include "engine/controls/Aim.h"
#include "engine/controls/Canvas.h"
#include "engine/controls/Selectable.h"
#include "engine/input/InputScript.h"
#include "engine/objects/Objects.h"
#include "support/StartedGame.h"
#include "ui/popups/PopupGeneralMessage.h"
#include "ui/shield/InputShieldScreen.h"

#include <gmock/gmock.h>

namespace
{

// Starts the game with its menus and raises a confirmation popup in front of them. Its yes button
// is the object called Second, and a press on it adds one to m_answers, so a test can tell whether
// a click got through.
class Clicks : public StartedGameTest
{
protected:
    Clicks() { StartMenus(); }

    // The 20 steps after the popup is found give it time to settle, so that a click is not refused
    // because it is still arriving.
    void Ask()
    {
        PopupGeneralMessage::LaunchAsUserConfirmationMessage("Title", "Sure?", "No", "Yes", [this] { ++m_answers; });
        WaitForScreen("PopupGeneralMessage");
        Step(20);
    }
    // Looks the button up afresh at each call, as a test may raise the popup several times. It has
    // to find an inactive button too: a case below switches it off and on again through here.
    static engine::SceneObject& Yes() { return *engine::FindAllByPath("PopupGeneralMessage/Second").at(0); }

    int m_answers = 0;
};

TEST_F(Clicks, ComeByMouseFingerAndScript)
{
    for (const Pointer pointer : {Pointer::Mouse, Pointer::Finger})
    {
        Ask();
        ClickWith(pointer);
        Click("Second");
        Step(20);
    }
    // One line gives the path and a trailing remark, the other the bare name. With the two
    // pointers above that makes four popups and four answers.
    for (const char* line : {"0 click PopupGeneralMessage/Second  # yes", "0 tap Second"})
    {
        Ask();
        engine::InputScript(line).Play(0.0f);
        Step(20);
    }
    EXPECT_EQ(m_answers, 4);
    EXPECT_THAT(m_errors, testing::IsEmpty());

    // The last answer has closed the popup. A script reports the failed click in m_errors, while
    // Click in the next test throws.
    engine::InputScript("0 click PopupGeneralMessage/Second").Play(0.0f);
    EXPECT_THAT(m_errors, testing::ElementsAre(testing::HasSubstr("Second is hidden")));
}

TEST_F(Clicks, FailWhereAPlayerWould)
{
    Ask();
    auto& group = *Yes().AddComponent<engine::CanvasGroup>();
    // Each pair holds the words expected in the error and a function that puts the obstacle up
    // with true and takes it away with false.
    const std::pair<const char*, std::function<void(bool)>> cases[] = {
        {"Second is hidden", [](bool on) { Yes().SetActive(!on); }},
        {"Second is hidden", [&](bool on) { group.SetAlpha(on ? 0.0f : 1.0f); }},
        {"Second is disabled", [](bool on) { Yes().GetComponent<engine::Button>()->SetInteractable(!on); }},
        {"Second is covered by InputShield", [](bool on) { UI().InputShield()->EnableInputShield(on, false); }},
        {"Second is off the screen",
         [](bool on) {
             Yes().Root()->FindBelowByName("Buttons")->GetComponent<engine::RectTransform>()->SetPositionX(on ? 3000
                                                                                                              : 0);
         }},
    };
    for (const auto& [obstacle, raise] : cases)
    {
        // Shows that the button can be clicked before the obstacle is raised, so the error must
        // come from this obstacle and not from one left by the case before.
        ASSERT_TRUE(CanClick("Second")) << obstacle;
        raise(true);
        EXPECT_THAT([&] { Click("PopupGeneralMessage/Second"); },
                    testing::ThrowsMessage<base::Error>(testing::HasSubstr(obstacle)));
        raise(false);
        // Lets the removal take effect before the next case asks whether the button can be
        // clicked.
        Step(2);
    }
    EXPECT_EQ(m_answers, 0);
}

TEST_F(Clicks, TellNamesakesApart)
{
    Ask();
    EXPECT_EQ(engine::Aim::ControlsInReach().size(), 2u) << "nothing of the screen below";
    // A label inside the button is no control itself, and a path whose parent does not match finds
    // nothing.
    EXPECT_FALSE(CanClick("Second/Label"));
    EXPECT_FALSE(CanClick("Hub/Second"));

    // With both buttons called Second, the bare name is refused as ambiguous. The index counts
    // from 1: [1] is the button that was First and reads NO, and [2] is the yes button, which
    // gives the one answer.
    engine::SceneObject& no = *Yes().Parent()->FindChild("First");
    no.SetName("Second");
    EXPECT_EQ(engine::Aim::At("Second").obstacle, "several controls are called Second");
    EXPECT_THROW(TextOf("Second"), base::Error);
    EXPECT_EQ(TextOf("Second[1]"), "NO");
    Click("Second[2]");
    Step(20);
    EXPECT_EQ(m_answers, 1);
}

} // namespace
