/*
 * Plays touches, keys and typed text against controls on a canvas 1000 wide and 500 high, and
 * compares what they tell, hold or show. Input takes effect with a step, so tests send it, step,
 * and then read the story, which is emptied by each reading. Positions count from the lower left
 * corner. Later controls lie over earlier ones, and many tests rest on that order. Some stop the
 * game time to show that controls do not depend on it.
 */
#include "engine/animation/Clips.h"

#include "engine/controls/Controls.h"
#include "engine/controls/DropDown.h"
#include "engine/controls/PagedList.h"
#include "engine/controls/Slider.h"
#include "engine/controls/TextField.h"
#include "engine/data/ObjectJson.h"
#include "engine/time/Time.h"

namespace engine::test
{

TEST_F(ControlTest, ButtonIsClickedByATouchButNotBesideItNorAfterADrag)
{
    SceneObject* list = Make({0, 0, 400, 400});
    list->AddComponent<ScrollView>()->SetContent(Make({0, 0, 400, 800}, list)->GetComponent<RectTransform>());
    auto* button = Make({100, 100, 200, 50}, list->Child(0))->AddComponent<Button>();
    button->OnClick().AddListener(m_ear, &Ear::Click);

    Tap({150, 120});
    EXPECT_EQ(TakeStory(), (Lines{"click"}));
    Tap({500, 120});
    EXPECT_TRUE(TakeStory().empty());
    // The press starts on the button, but the finger travels 20, which makes it a drag of the list
    // and takes the click away.
    Drag({150, 120}, {150, 140});
    EXPECT_TRUE(TakeStory().empty()) << "the list was scrolled";

    // Holds for the rest of the test, so both the ignored tap and the accepted one happen in
    // stopped time.
    Time::SetScale(0.0f);
    button->SetInteractable(false);
    Tap({150, 140});
    EXPECT_TRUE(TakeStory().empty());
    button->SetInteractable(true);
    Tap({150, 140});
    EXPECT_EQ(TakeStory(), (Lines{"click"})) << "controls work while the game stands still";
}

TEST_F(ControlTest, ADoubleClickIsForOneControl)
{
    MakeButton("under", {0, 0, 100, 100});
    SceneObject* popup = Make({0, 0, 500, 500});
    MakeButton("close", {0, 0, 100, 100}, popup);
    Tap({50, 50});
    popup->SetActive(false);
    // Close enough in time and place to count as the second half of a double click. The first half
    // hit another control, so the button now uncovered must not be clicked.
    Tap({52, 50});
    EXPECT_EQ(TakeStory(), (Lines{"click close"}));
    // Lets the time for a double click run out. After that two quick taps on one button count as
    // two clicks.
    Step(15);
    Tap({52, 50});
    Tap({52, 50});
    EXPECT_EQ(TakeStory(), (Lines{"click under", "click under"}));
}

TEST_F(ControlTest, WhatCoversAControlKeepsTouchesFromIt)
{
    Make({0, 0, 100, 100})->AddComponent<Button>()->OnClick().AddListener(m_ear, &Ear::Click);
    // A plain image without any listener is enough to catch the touch.
    SceneObject* cover = Make({0, 0, 100, 100});
    Tap({50, 50});
    EXPECT_TRUE(TakeStory().empty());
    cover->AddComponent<CanvasGroup>()->SetBlocksTouches(false);
    Tap({50, 50});
    EXPECT_EQ(TakeStory(), (Lines{"click"}));
    cover->GetComponent<CanvasGroup>()->SetBlocksTouches(true);
    // The first sibling is painted first and so lies below the button, where its blocking no
    // longer matters.
    cover->SetSiblingIndex(0);
    Tap({50, 50});
    EXPECT_EQ(TakeStory(), (Lines{"click"}));
}

TEST_F(ControlTest, ScrollViewFollowsTheFingerGlidesOnAndComesToRestAtItsEnd)
{
    SceneObject* view = Make({0, 0, 200, 200});
    auto* scroll = view->AddComponent<ScrollView>();
    auto* content = Make({0, 0, 200, 1000}, view)->GetComponent<RectTransform>();
    scroll->SetContent(content);
    scroll->SetVerticalPosition(1.0f);
    // The content is 1000 high in a view of 200, which leaves 800 to scroll: position 1 is -800
    // and position 0 is 0.
    EXPECT_NEAR(content->AnchoredPosition().y, -800, 0.1f);
    Touch(TouchPhase::Began, {100, 50});
    Step();
    Touch(TouchPhase::Moved, {100, 80});
    Step();
    Touch(TouchPhase::Moved, {100, 150});
    Step();
    // The finger moved 100 in total, but the first 30 went into noticing the drag. The other 70
    // count: -800 + 70 = -730.
    EXPECT_NEAR(content->AnchoredPosition().y, -730, 0.1f) << "from where the drag was noticed";
    Touch(TouchPhase::Ended, {100, 150});
    Step(10);
    EXPECT_GT(content->AnchoredPosition().y, -725) << "it glides on";
    scroll->SetVerticalPosition(0.0f);
    Drag({100, 20}, {100, 190});
    // The finger pulls 170 past the end. The content follows by less than 120, and returns to 0
    // once it is let go.
    EXPECT_GT(content->AnchoredPosition().y, 0) << "beyond the end it gives way";
    EXPECT_LT(content->AnchoredPosition().y, 120);
    Step(100);
    EXPECT_NEAR(content->AnchoredPosition().y, 0, 0.5f);
}

TEST_F(ControlTest, BarAndScrollViewMoveEachOther)
{
    SceneObject* view = Make({0, 0, 200, 200});
    auto* bar = Make({200, 0, 20, 200})->AddComponent<Slider>();
    auto* scroll = view->AddComponent<ScrollView>();
    auto* content = Make({0, 0, 200, 1000}, view)->GetComponent<RectTransform>();
    scroll->SetContent(content);
    scroll->SetBars(nullptr, bar);
    bar->SetValue(0.5f);
    // Half of the 800 that can be scrolled.
    EXPECT_NEAR(content->AnchoredPosition().y, -400, 0.1f);
    scroll->SetVerticalPosition(0.25f);
    // The bar is read after a step, while the content above followed the bar at once.
    Step();
    EXPECT_NEAR(bar->Value(), 0.25f, 1e-3f);
}

TEST_F(ControlTest, PagedListRestsOnWholePages)
{
    SceneObject* view = Make({0, 0, 200, 200});
    auto* pages = view->AddComponent<PagedList>();
    pages->SetAxes(true, false);
    SceneObject* content = Make({0, 0, 800, 200}, view);
    pages->SetContent(content->GetComponent<RectTransform>());
    for (int i = 0; i < 4; ++i)
        Make({200.0f * static_cast<float>(i), 0, 200, 200}, content);
    // A pull of 130 to the left on pages 200 wide is enough to go on to the next page, which rests
    // at -200.
    Drag({190, 100}, {60, 100});
    Step(60);
    EXPECT_EQ(pages->CurrentPage(), 1);
    EXPECT_NEAR(content->GetComponent<RectTransform>()->AnchoredPosition().x, -200, 0.5f);
    // There are four pages, counted from 0, so a number that is too high ends at 3.
    pages->GlideToPage(9);
    Step(100);
    EXPECT_EQ(pages->CurrentPage(), 3);
}

TEST_F(ControlTest, ValuesTellOnlyWhenTheyDiffer)
{
    auto* slider = Make({0, 0, 100, 20})->AddComponent<Slider>();
    slider->OnValueChanged().AddListener(m_ear, &Ear::Hear);
    slider->SetValue(0.5f);
    slider->SetValue(0.5f);
    // Brought into the range first, so the listener hears 1 and not 7.
    slider->SetValue(7.0f);
    EXPECT_EQ(TakeStory(), (Lines{"value 0.500000", "value 1.000000"}));
    slider->SetSteps(3);
    // Three steps are 0, 0.5 and 1, and 0.6 goes to the nearest.
    slider->SetValue(0.6f);
    EXPECT_EQ(TakeStory(), (Lines{"value 0.500000"}));

    auto* group = m_canvas->GetObject()->AddComponent<ToggleGroup>();
    auto* first = Make({0, 100, 50, 50})->AddComponent<Toggle>();
    auto* second = Make({100, 100, 50, 50})->AddComponent<Toggle>();
    first->SetGroup(group);
    second->SetGroup(group);
    first->OnValueChanged().AddListener(m_ear, &Ear::HearOn);
    first->SetIsOn(true);
    first->SetIsOn(true);
    // Switching the second on switches the first off, which gives the "off" in the story. Only the
    // first has a listener.
    Tap({120, 120});
    EXPECT_TRUE(second->IsOn());
    Tap({120, 120});
    EXPECT_TRUE(second->IsOn()) << "one of the group stays on";
    EXPECT_EQ(TakeStory(), (Lines{"on", "off"}));
}

TEST_F(ControlTest, TextFieldTakesWhatIsTypedUpToItsLimit)
{
    auto* field = Make({0, 0, 100, 20})->AddComponent<TextField>();
    field->SetCharacterLimit(4);
    Tap({50, 10});
    ASSERT_TRUE(field->IsEditing());
    Type("ab");
    Type("\U0001F9DF");
    Type("c");
    // The limit counts code units. The two letters and the two units of the third character make
    // 4, so the "c" finds no room.
    EXPECT_EQ(field->GetText(), "ab\U0001F9DF");
    InputQueue::Add(KeyEvent{Key::Backspace, true});
    Step();
    EXPECT_EQ(field->GetText(), "ab") << "a character of two code units goes as a whole";
    InputQueue::Add(KeyEvent{Key::Return, true});
    Step();
    EXPECT_FALSE(field->IsEditing());
    field->SetText("half of \xED\xA0\xBD");
    // Text set by code is cut to four units as well.
    EXPECT_EQ(field->GetText(), "half") << "the limit holds for all texts";
    field->SetText("\xFF");
    EXPECT_EQ(field->GetText(), "\uFFFD") << "who takes it need not mend it";
}

TEST_F(ControlTest, KeysBelongToTheTextWhileItIsWritten)
{
    MakeButton("left", {0, 0, 50, 20});
    auto* field = Make({200, 0, 100, 20})->AddComponent<TextField>();
    EventSystem::Current()->Select(field->GetObject());
    InputQueue::Add(KeyEvent{Key::Return, true});
    // Return on a selected field begins the editing. The same press must not also count as the
    // Return that ends it.
    Step();
    EXPECT_TRUE(field->IsEditing()) << "the key that begins it does not end it";
    InputQueue::Add(KeyEvent{Key::Return, false});
    Type("ac");
    // Moves the caret between "a" and "c" instead of moving the selection to the button on the
    // left.
    InputQueue::Add(KeyEvent{Key::LeftArrow, true});
    Step();
    Type("b");
    EXPECT_EQ(field->GetText(), "abc");
    EXPECT_EQ(EventSystem::Current()->Selected(), field->GetObject());
}

TEST_F(ControlTest, WhoeverTypesMeansTheLineInFrontOfThem)
{
    auto* name = Make({200, 0, 100, 20})->AddComponent<TextField>();
    // Nothing is selected, yet the only field in reach takes the text and begins to be edited.
    Type("a");
    Hit(Key::Return);
    EXPECT_FALSE(name->IsEditing());
    // Typing opens the field again and goes on at its end. The Backspace after Return reaches it
    // too, so "abc" becomes "ab".
    Type("bc");
    Hit(Key::Return);
    Hit(Key::Backspace);
    EXPECT_EQ(name->GetText(), "ab");
    EventSystem::Current()->Select(MakeButton("done", {0, 0, 50, 20})->GetObject());
    // A selected button has no use for letters, so the field still gets them.
    Type("c");
    EXPECT_EQ(name->GetText(), "abc");
    Tap({500, 10}); // beside both

    // Covers the whole canvas, so the letter has no field to go to and is lost.
    SceneObject* popup = Make({0, 0, 1000, 500});
    Type("d");
    popup->SetActive(false);
    EXPECT_EQ(name->GetText(), "abc") << "it was covered";

    auto* town = Make({200, 100, 100, 20})->AddComponent<TextField>();
    // With two fields in reach and neither selected, the letter goes to none of them.
    Type("d");
    EXPECT_EQ(name->GetText() + town->GetText(), "abc") << "it could be either";
    EventSystem::Current()->Select(town->GetObject());
    Type("d");
    EXPECT_EQ(name->GetText() + '+' + town->GetText(), "abc+d");
}

TEST_F(ControlTest, DropDownShowsItsListOverTheRestAndClosesWithAChoice)
{
    SceneObject* object = Make({100, 300, 200, 40});
    // Lies below the object, from 180 to 300 in height.
    SceneObject* list = Make({0, -120, 200, 120}, object);
    list->SetName("list");
    OverwriteFromJson(R"({"vertical": true, "controlWidth": false, "controlHeight": false})",
                      *list->AddComponent<LineLayout>());
    // The pattern for the rows, 40 high. Three options fill the 120 of the list.
    Make({0, 0, 200, 40}, list)->AddComponent<Button>();
    list->SetActive(false);
    auto* drop = object->AddComponent<DropDown>();
    drop->SetList(list);
    drop->SetOptions({"low", "middle", "high"});
    // Made last and in the same place as the list, so it would take the touches if the open list
    // were not brought to the front. The empty story at the end proves that it never did.
    MakeButton("covered", {100, 180, 200, 120});

    Tap({200, 320});
    ASSERT_TRUE(drop->IsOpen());
    Step();
    // The rows run from the top: "low" from 300 to 260, "middle" from 260 to 220. A touch at 240
    // therefore picks the option with index 1.
    Tap({200, 240});
    EXPECT_EQ(drop->Value(), 1);
    EXPECT_FALSE(drop->IsOpen());
    Tap({200, 320});
    EXPECT_TRUE(drop->IsOpen());
    Tap({600, 100});
    EXPECT_FALSE(drop->IsOpen()) << "a touch elsewhere closes it";
    EXPECT_TRUE(TakeStory().empty());
}

class Shield : public Component, public PointerDownHandler
{
    ENGINE_TYPE_PLAIN(Shield, Component)
public:
    // Switches the event system off from within its own call, while it is still handing out the
    // touch.
    void PointerDown(const PointerEvent&) override { EventSystem::Current()->SetEnabled(false); }
};

TEST_F(ControlTest, ControlMaySwitchTouchesOffWhileItAnswersToOne)
{
    SceneObject* shield = MakeButton("shield", {0, 0, 50, 50})->GetObject();
    shield->AddComponent<Shield>();
    Tap({20, 20});
    // The system went off at the press, so no click follows. A disabled system is no longer the
    // current one either.
    EXPECT_TRUE(TakeStory().empty());
    EXPECT_EQ(EventSystem::Current(), nullptr);
}

TEST_F(ControlTest, SelectionMovesByKeysAndSubmits)
{
    auto* left = Make({0, 0, 50, 50})->AddComponent<Button>();
    auto* right = Make({200, 0, 50, 50})->AddComponent<Button>();
    right->OnClick().AddListener(m_ear, &Ear::Click);
    EventSystem::Current()->Select(left->GetObject());
    InputQueue::Add(KeyEvent{Key::RightArrow, true});
    Step();
    EXPECT_EQ(EventSystem::Current()->Selected(), right->GetObject());
    // The button of a joystick submits the selected control just as Return does.
    InputQueue::Add(KeyEvent{JoystickButton(1, 0), true});
    Step();
    EXPECT_EQ(TakeStory(), (Lines{"click"}));
}

TEST_F(ControlTest, KeysBeginAtTheMainButtonAndReachNothingThatIsCovered)
{
    OverwriteFromJson(R"({"main": true})", *MakeButton("resume", {800, 0, 50, 50}));
    MakeButton("quit", {500, 0, 50, 50});
    // Nothing is selected yet, so Return goes to the button marked as main.
    Hit(Key::Return);
    Hit(Key::LeftArrow);
    Hit(Key::Return);
    EXPECT_EQ(TakeStory(), (Lines{"click resume", "click quit"}));

    SceneObject* popup = Make({0, 0, 1000, 500});
    // The earlier selection now lies under the popup, which has no button yet. The key must do
    // nothing.
    Hit(Key::Return);
    EXPECT_TRUE(TakeStory().empty());
    OverwriteFromJson(R"({"main": true})", *MakeButton("stay", {600, 0, 50, 50}, popup));
    MakeButton("go", {100, 0, 50, 50}, popup);
    Hit(Key::LeftArrow); // only shows where the keys are
    Hit(Key::Return);
    // The selection is visible by now, so this press moves it, from 600 to the button at 100.
    Hit(Key::LeftArrow);
    Hit(Key::Return);
    EXPECT_EQ(TakeStory(), (Lines{"click stay", "click go"}));
}

TEST_F(ControlTest, PictureIsPutTogetherOnlyWhenSomethingChanged)
{
    SceneObject* image = Make({0, 0, 50, 50});
    SceneObject* group = SceneObject::Create("group", m_canvas->GetObject());
    group->AddComponent<RectTransform>();
    Step();
    const auto version = [&] { return m_canvas->Picture().Version(); };
    // The version changes when the picture is put together again, so an equal number means that no
    // work was done.
    uint32_t before = version();
    Step(3);
    EXPECT_EQ(version(), before);
    image->GetComponent<RectTransform>()->SetPositionX(10);
    Step();
    EXPECT_NE(version(), before);
    // The canvas is 1000 by 500, so its lower left corner is at (-500, -250), and the image was
    // moved 10 to the right.
    EXPECT_EQ(m_canvas->Picture().Corners()[0].position, Vector3(-490, -250, 0)) << "from the canvas's middle";

    auto* fade = image->GetComponent<SpriteImage>();
    Time::SetScale(0.0f);
    fade->FadeAlpha(0.5f, 0.1f);
    Step(10);
    // Half of 255 is 127.5 and rounds up to 128. The fade has run to its end although the game
    // time stands still.
    EXPECT_EQ(m_canvas->Picture().Corners()[0].colour >> 24, 128u);
    before = version();
    Step();
    // A finished fade must not go on causing rebuilds.
    EXPECT_EQ(version(), before);
    image->SetActive(false);
    Step();
    EXPECT_TRUE(m_canvas->Picture().Empty());
}

TEST_F(ControlTest, AnimatedControlsKeepToTheirAnchors)
{
    SceneObject* panel = Make({-60, 0, 50, 50});
    panel->SetName("panel");
    // Tied to the right edge, so the panel starts 60 to the left of it, wherever that edge is.
    panel->GetComponent<RectTransform>()->SetAnchors({1, 0}, {1, 0});
    ClipShelf clips;
    auto* player = m_canvas->GetObject()->AddComponent<ClipPlayer>();
    player->AddClip(clips.Add("slide", 1.0f, true, "panel", 20, 20));
    player->AddClip(clips.Add("rest", 1.0f, true));
    // Measured from the right edge of the wider screen set below.
    const auto fromEdge = [&] { return 2000 - panel->GetComponent<RectTransform>()->WorldCorners()[0].x; };
    player->Play("slide");
    Step();
    Screen::SetDevice({2000, 500, {0, 0, 2000, 500}, 96});
    Step(2);
    // The 20 of the clip is added to the place of the panel: 60 - 20 = 40. It stays so after the
    // screen has grown, as the place hangs on the anchor.
    EXPECT_EQ(fromEdge(), 40);
    player->Play("rest");
    Step();
    // This clip moves nothing, so the panel returns to its own place. Nothing of the earlier shift
    // may remain.
    EXPECT_EQ(fromEdge(), 60);

    // One that content brings switched off, and a clip switches on.
    SceneObject* popup = SceneObject::Create("popup", m_canvas->GetObject());
    popup->SetActive(false);
    auto* rect = popup->AddComponent<RectTransform>();
    RectTransform::StaticType().ReadFields(rect, ParseJson(R"({ "position": [30, 0] })", "popup"), clips);
    ClipData enter = clips.Add("enter", 1.0f, true, "popup", 5, 5)->Data();
    enter.values = {{"popup", "active", Curve::Constant(1)}};
    player->AddClip(clips.Add(enter));
    player->Play("enter");
    Step(3);
    // Place 30 plus 5 from the clip. The place was read while the object was switched off, and it
    // must still be the starting point once the clip switches the object on.
    EXPECT_EQ(rect->AnchoredPosition().x, 35);
}

TEST_F(ControlTest, ClipsChangeWhatIsSeen)
{
    SceneObject* control = Make({0, 0, 50, 50});
    control->GetComponent<SpriteImage>()->SetKind(SpriteImage::Kind::Filled);
    control->AddComponent<CanvasGroup>();
    Step();
    ClipData fill{.name = "fill", .length = 1.0f, .loops = true, .nodes = {}, .values = {}, .events = {}};
    // Copied before the values are set, so the two clips share length and looping but not their
    // curves.
    ClipData fade = fill;
    fade.name = "fade";
    fill.values = {{"", "SpriteImage.fillAmount", Curve::Constant(0.5f)}, {"", "Graphic.colour.r", Curve::Constant(0)}};
    fade.values = {{"", "CanvasGroup.alpha", Curve::Constant(0)}};
    ClipShelf clips;
    auto* player = control->AddComponent<ClipPlayer>();
    player->AddClip(clips.Add(fill));
    player->AddClip(clips.Add(fade));

    const auto corner = [&] { return m_canvas->Picture().Corners()[2]; };
    const float right = corner().position.x;
    player->Play("fill");
    Step();
    // Half of a width of 50 is cut off at the right.
    EXPECT_EQ(corner().position.x, right - 25);
    // Red is the lowest byte, so taking it away turns opaque white into 0xffffff00.
    EXPECT_EQ(corner().colour, 0xffffff00);
    player->Play("fade");
    Step();
    // What is fully transparent is left out of the picture, not painted with alpha 0.
    EXPECT_TRUE(m_canvas->Picture().Empty());
}

} // namespace engine::test
