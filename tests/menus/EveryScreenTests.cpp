/*
 * Goes through the screens of a started, online game and checks on each that texts fit, that
 * controls can be reached by keys, gamepad, mouse and finger, and that a page comes back intact
 * after something was opened over it. Visit does the walking: it lets a MenuTour go to each stop
 * and then calls the check it was given. Language and screen shape are set through MenuTour for
 * the whole game, so a test sets them before it looks. Input goes through the InputQueue and takes
 * effect with the next Step.
 */
#include "base/Text.h"
#include "engine/controls/Aim.h"
#include "engine/controls/Canvas.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/ScreenBox.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Selectable.h"
#include "engine/controls/TouchRelay.h"
#include "engine/input/InputEvents.h"
#include "engine/types/Type.h"
#include "presentation/sound/ButtonAudioTrigger.h"
#include "support/MenuTour.h"
#include "support/Shipped.h"
#include "support/ShownTexts.h"
#include "support/StartedGame.h"
#include "text/SmartText.h"
#include "ui/loading/LoadingScreenTipManager.h"

#include <gmock/gmock.h>

#include <map>
#include <set>
#include <span>

using engine::Aim;
using engine::InputQueue;
using engine::Key;
using engine::SceneObject;
using engine::Vector2;

namespace
{

class EveryScreen : public StartedGameTest
{
protected:
    EveryScreen() : StartedGameTest({.frame = 0.04f, .online = true}) { StartMenus(); }
    // Errors gathered at any time in a test make it fail, also those from opening a screen that no
    // check looks at.
    ~EveryScreen() override { EXPECT_THAT(m_errors, testing::IsEmpty()); }

    // A stop that cannot be opened ends the visit, since the way to the next ones is then
    // uncertain. A failure within look does not: the remaining stops are still visited.
    void Visit(const std::function<void()>& look)
    {
        MenuTour tour(*this);
        for (const MenuTour::Stop& stop : tour.Stops())
        {
            SCOPED_TRACE(stop.name);
            ASSERT_NO_THROW(tour.GoTo(stop));
            look();
        }
    }
};

// Texts

class EveryScreensTexts : public EveryScreen, public testing::WithParamInterface<std::string>
{};

TEST_P(EveryScreensTexts, FitInEveryShape)
{
    MenuTour::Use(GetParam());
    Visit([this] {
        // Backwards, so that the first shape is the one in use when the tour moves on.
        for (const MenuTour::Shape& shape : MenuTour::Shapes | std::views::reverse)
        {
            MenuTour::Use(shape);
            // The texts need some frames to settle in the new shape before they are judged.
            Step(10);
            for (const std::string& fault : ShownTexts().Faults())
                ADD_FAILURE() << shape.name << ": " << fault;
        }
    });
}

TEST_P(EveryScreensTexts, FitWithEveryTipWhileLoading)
{
    MenuTour::Use(GetParam());
    LoadingScreenTipManager& tips = *GameContext::Instance()->LoadingScreenTipManager;
    UI().EnableLoadingScreen(true, false, false);
    std::string last;
    // The number of tips is not asked for: past the last one the key stays as it was, which ends
    // the loop. Two neighbouring tips with the same key would end it early.
    for (int tip = 0; tips.SetTip(tip), tips.CurrentTipKey() != last; ++tip)
    {
        SCOPED_TRACE(last = tips.CurrentTipKey());
        tips.TriggerExternalAction();
        for (const MenuTour::Shape& shape : MenuTour::Shapes)
        {
            MenuTour::Use(shape);
            Step(3);
            for (const std::string& fault : ShownTexts().Faults())
                ADD_FAILURE() << shape.name << ": " << fault;
        }
    }
    // Without a single tip the first key equals the empty start value and the loop checks nothing,
    // which would otherwise pass.
    EXPECT_FALSE(last.empty());
}

// The language becomes part of the test's name, for which the test library takes only letters,
// digits and underscores.
constexpr auto NameOf = [](const auto& language) { return language.param; };
// The first three languages run under a name of their own, so that a filter can leave out the
// others, which begin with "Long". At least three must be shipped.
INSTANTIATE_TEST_SUITE_P(In, EveryScreensTexts, testing::ValuesIn(std::span(ShippedLanguages()).first(3)), NameOf);
INSTANTIATE_TEST_SUITE_P(LongIn, EveryScreensTexts, testing::ValuesIn(std::span(ShippedLanguages()).subspan(3)),
                         NameOf);

/// Without numbers: the time goes on.
std::set<std::string> WordsInSight()
{
    std::set<std::string> words;
    for (std::string text : ShownTexts().All())
    {
        std::erase_if(text, base::IsDigit);
        words.insert(std::move(text));
    }
    return words;
}

TEST_F(EveryScreen, FollowsALanguageThatIsChosenInTheMenuAboveIt)
{
    MenuTour tour(*this);
    int visited = 0;
    for (const MenuTour::Stop& stop : tour.Stops())
    {
        SCOPED_TRACE(stop.name);
        // The page is built in English each time, so that the change to German has something to
        // replace.
        MenuTour::Use("english");
        tour.GoTo(stop);
        const std::string page = TopScreen();
        if (!CanClick("Frame/Menu") || page == "HamburgerMenu")
            continue;
        Click("Frame/Menu");
        WaitForScreen("HamburgerMenu");
        MenuTour::Use("german");
        Click("HamburgerMenu/Content/Back");
        tour.Rest();
        if (TopScreen() != page) // the menu takes the place of some
            continue;
        ++visited;
        // These words come from the page that was open during the change. The page is then opened
        // afresh in German, and a word left in English would be missing there. A subset is enough,
        // as a fresh page may show more.
        const std::set<std::string> words = WordsInSight();
        tour.GoTo(stop);
        EXPECT_THAT(words, testing::IsSubsetOf(WordsInSight()));
    }
    // Pages without the menu are skipped above, so without this the test could pass having
    // compared next to nothing.
    EXPECT_GT(visited, 10);
}

// Tests the checker that the tests above rely on: each kind of bad text is put into one label of
// the hub and has to be reported, while markup for colour has to pass.
TEST_F(EveryScreen, FaultsOfTextsAreNoticed)
{
    SmartText& label = *engine::FindAllByPath("Hub/Subtitle").at(0)->GetComponent<SmartText>();
    const auto faultsOf = [&](const std::string& text) {
        label.SetText(text);
        Step(2);
        return testing::PrintToString(ShownTexts().Faults());
    };
    using testing::HasSubstr;
    EXPECT_THAT(faultsOf("#PLAY"), HasSubstr("no text for players"));
    EXPECT_THAT(faultsOf("<c=#ffb347>Play</c>"), "{}");
    label.SetHorizontalOverflow(HorizontalWrapMode::Wrap);
    // A word of 60 letters has no place to break, so the label either splits it or cuts it.
    EXPECT_THAT(faultsOf(std::string(60, 'W')), testing::AnyOf(HasSubstr("breaks a word"), HasSubstr("cut short")));
    label.SetVerticalOverflow(VerticalWrapMode::Overflow);
    std::string tall;
    for (int line = 0; line < 30; ++line)
        tall += "WW WW WW\n";
    EXPECT_THAT(faultsOf(tall), testing::AllOf(HasSubstr("leaves its box"), HasSubstr("lies under")));
}

// What comes and goes

TEST_F(EveryScreen, ShowsAgainWhenWhatOpensOverItIsLeftInTheSameFrame)
{
    const auto controls = [] {
        std::set<std::string> paths;
        for (const SceneObject* control : Aim::ControlsInReach())
            paths.insert(control->Path());
        return paths;
    };
    Visit([] {}); // from now on all is loaded
    MenuTour tour(*this);
    for (const MenuTour::Stop& stop : tour.Stops())
    {
        // Goes only as far as the place from which the stop is opened; opening it is left to the
        // lines below.
        tour.Approach(stop);
        if (stop.isPanel || World())
            continue;
        SCOPED_TRACE(stop.name);
        tour.Rest();
        const std::string page = TopScreen();
        const std::set<std::string> before = controls();
        // No frame passes between opening and Escape, so the page beneath is covered and uncovered
        // before it could come to rest. Its controls have to be in reach again all the same.
        stop.open();
        Hit({Key::Escape});
        tour.Rest();
        if (TopScreen() == page)
            EXPECT_THAT(before, testing::IsSubsetOf(controls()));
    }
}

// Keys and gamepads

// Each way of input meets another shape and language; the whole story is played in the usual ones.
struct Buttons
{
    const char* name;
    const MenuTour::Shape& shape;
    std::string_view language;
    // Clockwise from up. The walk takes them by index modulo 4, so there have to be four.
    std::array<Key, 4> directions;
    Key submit, back;

    // Found by the test library when it prints a parameter, which would otherwise come out as
    // bytes.
    friend void PrintTo(const Buttons& buttons, std::ostream* out) { *out << buttons.name; }
};

constexpr Key PadButton(int number)
{
    return engine::JoystickButton(0, number);
}

constexpr Buttons Keyboard{"Keyboard",  MenuTour::Shapes[1],
                           "german",    {Key::UpArrow, Key::RightArrow, Key::DownArrow, Key::LeftArrow},
                           Key::Return, Key::Escape};
constexpr Buttons Gamepad{"Gamepad",    MenuTour::Shapes[2],
                          "arabic",     {PadButton(11), PadButton(14), PadButton(12), PadButton(13)},
                          PadButton(0), PadButton(1)};

SceneObject* Focused()
{
    return engine::EventSystem::Current()->Selected();
}

/// Empty when the player sees where the focus is.
std::string WhyFocusIsUnseen()
{
    auto* control = Focused() ? Focused()->GetComponent<engine::Selectable>() : nullptr;
    if (!control)
        return "nothing has the focus";
    // The field is looked up by name, as the base class offers no access to it. Each type of
    // control therefore needs a field "focus" holding a Ref<SceneObject>; the cast does not check
    // that.
    const auto& mark = *static_cast<engine::Ref<SceneObject>*>(control->GetType().FindField("focus")->In(control));
    if (!mark || !mark->ActiveInHierarchy())
        return Focused()->Path() + " does not show that it has the focus";
    // A control that cannot be used may hold the focus without being free to hit; for the others
    // the obstacle is empty when nothing covers them.
    return control->IsInteractable() ? Aim::At(*Focused()).obstacle : "";
}

/// Those in sight, and all others of the lists in sight.
std::vector<engine::Ref<SceneObject>> ControlsToReach()
{
    // A set, because an item in sight is found twice, once by itself and once through its list.
    std::set<SceneObject*> controls;
    for (SceneObject* inReach : Aim::ControlsInReach())
        if (inReach->GetComponent<engine::Selectable>())
        {
            controls.insert(inReach);
            // Items scrolled out of sight are not in reach yet, but the focus has to be able to
            // get to them.
            if (const auto* list = inReach->GetComponentInParents<engine::ScrollView>())
                for (const auto* item : list->GetObject()->GetComponentsInChildren<engine::Selectable>())
                    if (item->Enabled() && item->IsInteractable())
                        controls.insert(item->GetObject());
        }
    return {controls.begin(), controls.end()};
}

class EveryScreensControls : public EveryScreen, public testing::WithParamInterface<Buttons>
{
protected:
    /// Straight on while it finds new controls. A known one sends the focus on in the next direction each time, so in
    /// the end it comes wherever it can.
    void WalkOverAllControls()
    {
        constexpr size_t stepsForAControl = 60;
        std::vector<engine::Ref<SceneObject>> missing = ControlsToReach();
        EXPECT_FALSE(missing.empty());
        std::map<const SceneObject*, size_t> visits;
        size_t direction = 0;
        // A limit for the walk: with 3 controls missing it ends after 180 steps at the latest, and
        // what is left then is reported.
        for (size_t steps = stepsForAControl * missing.size(); steps > 0 && !missing.empty(); --steps)
        {
            // A first visit keeps the direction. The second gives visit 1 and goes right, the
            // third down, the fourth left, the fifth up, so a focus going in circles gets out by
            // another side.
            if (const size_t visit = visits[Focused()]++; visit > 0)
                direction = visit % 4;
            Tap(GetParam().directions[direction]);
            for (int frame = 0; frame < 50 && !WhyFocusIsUnseen().empty(); ++frame) // a list may have to follow
                Step();
            ASSERT_EQ(WhyFocusIsUnseen(), "");
            // Moving the focus may remove controls; those no longer exist and are not counted as
            // missed.
            std::erase_if(missing, [](const auto& control) { return !control || control == Focused(); });
        }
        for (const auto& control : missing)
            ADD_FAILURE() << control->Path() << " cannot be reached";
    }
    /// By back, or where that is refused, by what has the focus then.
    void LeaveForTheHub()
    {
        for (int tries = 0; tries < 20 && !CanClick("Hub/Play"); ++tries)
        {
            const std::vector<SceneObject*> before = Aim::ControlsInReach();
            Hit({GetParam().back});
            // Back changed nothing, so the page refuses it, and the focused control is pressed
            // instead.
            if (Aim::ControlsInReach() == before)
                Hit({GetParam().submit});
            // While one screen gives way to another nothing is in reach, and the focus cannot be
            // judged yet.
            StepUntil([] { return !Aim::ControlsInReach().empty(); });
            Step(10);
            ASSERT_EQ(WhyFocusIsUnseen(), "") << "on the way back, on " << TopScreen();
        }
        EXPECT_TRUE(CanClick("Hub/Play")) << "stuck on " << TopScreen();
    }
    void Tap(Key key)
    {
        // Press and release go into separate frames, so that the key is seen as held for one of
        // them.
        for (const bool down : {true, false})
        {
            InputQueue::Add(engine::KeyEvent{key, down});
            Step();
        }
    }
};

TEST_P(EveryScreensControls, AreReachedWithTheFocusInSightAndLeadBack)
{
    MenuTour::Use(GetParam().shape);
    MenuTour::Use(GetParam().language);
    Visit([this] {
        WalkOverAllControls();
        // From a level the way back does not lead straight to the hub, so only the reach is
        // checked there.
        if (!World())
            LeaveForTheHub();
    });
}

INSTANTIATE_TEST_SUITE_P(By, EveryScreensControls, testing::Values(Keyboard, Gamepad),
                         [](const auto& buttons) { return buttons.param.name; });

// Mouse and fingers

class EveryScreensPointer : public EveryScreen, public testing::WithParamInterface<SteppedGame::Pointer>
{
protected:
    static bool IsMouse() { return GetParam() == Pointer::Mouse; }

    /// Only the lists of the developers' pages are silent.
    static bool IsHeard(const SceneObject& control)
    {
        if (control.Path().starts_with("Debug"))
            return true;
        // Only buttons and toggles have to make a sound; other controls, such as sliders, pass.
        const bool isPressed = control.GetComponent<engine::Button>() || control.GetComponent<engine::Toggle>();
        return !isPressed || control.GetComponent<ButtonAudioTrigger>();
    }
    /// Whether the control goes down. It is let go elsewhere, so that it does nothing.
    bool Presses(const SceneObject& control, Vector2 point)
    {
        const Vector2 outside(-10, -10);
        Send({engine::MouseMoveEvent{point}, engine::KeyEvent{Key::Mouse0, true}},
             engine::TouchEvent{0, engine::TouchPhase::Began, point});
        // Has to be asked between press and release. The member is protected in Selectable; named
        // through Insight it can still be called on any Selectable, without a cast.
        const bool isPressed = (control.GetComponent<engine::Selectable>()->*&Insight::IsPressed)();
        Send({engine::MouseMoveEvent{outside}, engine::KeyEvent{Key::Mouse0, false}},
             engine::TouchEvent{0, engine::TouchPhase::Cancelled, point});
        return isPressed || control.GetComponentInParents<engine::TouchRelay>(); // those show it in their own way
    }
    /// By the wheel or by dragging.
    void ScrollTowards(const SceneObject& control, const engine::ScrollView& list)
    {
        const Vector2 middle = engine::ScreenBox(*list.Viewport().GetObject()).Middle();
        const Vector2 way = engine::ScreenBox(control).Middle() - middle;
        // Upwards is positive, so a control below the middle has a negative way.y and gives 1. The
        // finger then moves up by pull and takes the list along, while the wheel turns by -1 for
        // the same effect.
        const float onward = (list.ScrollsVertically() ? -way.y : way.x) > 0.0f ? 1.0f : -1.0f;
        const Vector2 pull = (list.ScrollsVertically() ? Vector2(0, 60) : Vector2(-60, 0)) * onward;
        Send({engine::MouseMoveEvent{middle}, engine::MouseScrollEvent{-onward}},
             engine::TouchEvent{0, engine::TouchPhase::Began, middle});
        // The finger goes 60 and then 120 units and stays there for three more frames, so that the
        // list is not flung when it lifts.
        for (const float far : {1.0f, 2.0f, 2.0f, 2.0f, 2.0f})
            Send({}, engine::TouchEvent{0, engine::TouchPhase::Moved, middle + pull * far});
        Send({}, engine::TouchEvent{0, engine::TouchPhase::Ended, middle + pull * 2.0f});
    }

private:
    struct Insight : engine::Selectable
    {
        using Selectable::IsPressed;
    };

    // Callers describe one gesture for both hands, and only the one under test is queued. The
    // events of one call arrive in the same frame; an empty list for the mouse just lets a frame
    // pass.
    void Send(std::initializer_list<engine::InputEvent> ofMouse, const engine::TouchEvent& ofFinger)
    {
        if (IsMouse())
            std::ranges::for_each(ofMouse, InputQueue::Add);
        else
            InputQueue::Add(ofFinger);
        Step();
    }
};

TEST_P(EveryScreensPointer, ReachesAllControlsAlsoDownTheLists)
{
    MenuTour::Use(MenuTour::Shapes[IsMouse() ? 2 : 1]);
    MenuTour::Use(IsMouse() ? "german" : "arabic");
    Visit([this] {
        std::vector<engine::Ref<SceneObject>> controls = ControlsToReach();
        // The controls come ordered by address, which differs between runs. Sorting by place and
        // path makes a failure repeatable.
        std::ranges::sort(controls, {},
                          [](const auto& control) { return std::pair(control->SiblingIndex(), control->Path()); });
        for (const auto& control : controls)
        {
            const auto* list = control->GetComponentInParents<engine::ScrollView>();
            // A control outside a list is not scrolled to. Within one, up to 200 pulls are made
            // until some point of it can be hit.
            for (int tries = 0; list && tries < 200 && !Aim::At(*control).point; ++tries)
                ScrollTowards(*control, *list);
            EXPECT_TRUE(IsHeard(*control)) << control->Path() << " makes no sound when it is pressed";
            // Taken again after the scrolling, since the point found before may have moved.
            const Aim aim = Aim::At(*control);
            EXPECT_TRUE(aim.point && Presses(*control, *aim.point)) << control->Path() << ": " << aim.obstacle;
            // Gives the control time to come up again before the next one is pressed.
            Step(15);
        }
    });
}

INSTANTIATE_TEST_SUITE_P(By, EveryScreensPointer,
                         testing::Values(SteppedGame::Pointer::Mouse, SteppedGame::Pointer::Finger),
                         [](const auto& hand) {
                             return hand.param == SteppedGame::Pointer::Mouse ? "Mouse" : "Finger";
                         });

} // namespace
