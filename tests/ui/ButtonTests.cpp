/*
 * Puts buttons, tabs and a swipe detector through simulated frames and finger movements, and
 * checks what reaches an animator or a listener. The push buttons and the tab are built on an
 * inactive object, given their fields and then switched on, so they first become active with their
 * settings in place. What listeners hear goes into a shared story. TakeStory hands it over and
 * empties it, so a check sees what came since the last one.
 */
#include "engine/animation/Clips.h"
#include "engine/controls/Controls.h"
#include "support/Fields.h"
#include "ui/widgets/buttons/BrenzoButton.h"
#include "ui/widgets/buttons/TabButton.h"
#include "ui/widgets/gestures/SwipeRegisterComponent.h"

#include "engine/data/ObjectJson.h"

using namespace engine;
using namespace engine::test;

namespace
{

class Buttons : public ControlTest
{
protected:
    Animator* MakeAnimator(std::string_view controller)
    {
        // The animator gets a bare pointer, so the fixture has to keep the controller. The list
        // holds unique_ptrs, so a controller stays where it is when the list grows.
        m_controllers.push_back(m_clips.ReadController(controller));
        auto* animator = SceneObject::Create("Art")->AddComponent<Animator>();
        animator->SetController(m_controllers.back().get());
        return animator;
    }
    /// One that tells each click.
    BrenzoButton* MakePushButton(const Rect& place, Animator* animator, std::string_view fields = "{}")
    {
        SceneObject* object = Make(place);
        object->SetActive(false);
        auto* button = object->AddComponent<BrenzoButton>();
        OverwriteFromJson(fields, *button);
        button->SetAnimator(animator);
        button->OnClick().AddListener(m_ear, &Ear::Click);
        object->SetActive(true);
        return button;
    }

    ClipShelf m_clips;
    std::vector<std::unique_ptr<AnimatorController>> m_controllers;
};

TEST_F(Buttons, TellTheirAnimatorHowTheyAre)
{
    Animator* animator = MakeAnimator(R"({ "ints": { "State": 0 }, "states": { "Any": {} } })");
    BrenzoButton* button = MakePushButton({0, 0, 100, 100}, animator);
    Step();
    // The numbers in State, as the checks below use them, are 1 at rest, 2 pressed and 3 not
    // interactable.
    EXPECT_EQ(animator->GetInt("State"), 1);
    button->SetInteractable(false);
    Step();
    EXPECT_EQ(animator->GetInt("State"), 3);

    // The first release comes while the button is not interactable and is not accepted, so State
    // still says 2 after it is enabled again. A second release brings it back to 1, without
    // waiting for a step.
    button->SetInteractable(true);
    button->OnPressedStart();
    button->SetInteractable(false);
    button->OnPressedEnd();
    Step(2);
    EXPECT_EQ(animator->GetInt("State"), 2) << "who pressed it has to let go while it can be pressed";
    button->SetInteractable(true);
    button->OnPressedEnd();
    EXPECT_EQ(animator->GetInt("State"), 1);
}

TEST_F(Buttons, ClickOnceWhereTheFingerIsLiftedIfThatIsNear)
{
    // 96 dots per inch
    MakePushButton({0, 0, 400, 100}, nullptr, R"({ "m_clickTriggerMode": true })");
    Tap({50, 50});
    EXPECT_EQ(TakeStory(), Lines{"click"});
    // Two inches are 192 pixels. A drag of 1.9 inches, about 182 pixels, is still a click and one
    // of 192 is not. Both end inside the 400 wide button, so it is the distance that decides and
    // not leaving the button.
    Drag({10, 50}, {10 + 1.9f * 96, 50});
    EXPECT_EQ(TakeStory(), Lines{"click"});
    Drag({10, 50}, {10 + 2.0f * 96, 50});
    EXPECT_EQ(TakeStory(), Lines{});
}

TEST_F(Buttons, TabsChangeTheirLookOnceAndKeepItWhileHidden)
{
    // Again can be reached only by a second Pressed while in In, and it has no way out, so a
    // doubled trigger would be caught there.
    Animator* animator = MakeAnimator(R"({
        "triggers": ["Pressed", "Normal", "HeldStart", "HeldEnd"],
        "states": { "Start": { "to": { "Out": "Normal", "In": "Pressed" } }, "Out": { "to": { "In": "Pressed", "Held": "HeldStart" } },
                    "Held": { "to": { "Out": "HeldEnd" } }, "In": { "to": { "Out": "Normal", "Again": "Pressed" } }, "Again": {} }
    })");
    SceneObject* object = Make({0, 0, 100, 100});
    object->SetActive(false);
    object->AddComponent<Button>();
    auto* tab = object->AddComponent<TabButton>();
    SetField(*tab, "m_animator", Ref<Animator>(animator));
    object->SetActive(true);
    Step(2);
    EXPECT_TRUE(animator->CurrentState().Is("Out"));

    // Held has to be ignored while the tab is locked, or the animator would go from Out to Held.
    tab->SetLocked(true);
    tab->Held(true);
    Step(2);
    EXPECT_TRUE(animator->CurrentState().Is("Out"));
    tab->SetLocked(false);
    tab->Held(true);
    Step(2);
    EXPECT_TRUE(animator->CurrentState().Is("Held"));
    tab->Held(false);
    Step(2);

    tab->Press(true);
    tab->Press(true);
    Step(4);
    EXPECT_TRUE(animator->CurrentState().Is("In"));

    // The animator sits on an object of its own and stays active while the tab is hidden. The
    // change to unpressed is made in that time and has to show once the tab is back.
    object->SetActive(false);
    tab->Press(false);
    object->SetActive(true);
    Step(2);
    EXPECT_TRUE(animator->CurrentState().Is("Out"));
    EXPECT_EQ(m_errors, Lines{});
}

TEST_F(Buttons, EachDragIsOneStepToItsSide)
{
    auto* swipes = Make({0, 0, 400, 400})->AddComponent<SwipeRegisterComponent>();
    swipes->OnSwiped.Add(m_ear, [](int direction) { Story().push_back(std::to_string(direction)); });
    // The first drag goes 60 to the right and 200 along the other axis, yet gives a single 1. The
    // last has no sideways part at all and counts as 1 too.
    Drag({100, 100}, {160, 300});
    Drag({160, 100}, {100, 100});
    Drag({100, 100}, {100, 180});
    EXPECT_EQ(TakeStory(), (Lines{"1", "-1", "1"}));
}

} // namespace
