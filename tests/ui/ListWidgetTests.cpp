/*
 * Lays out grids and lists, scrolls them, and moves through them with simulated fingers and keys,
 * along with popups and breadcrumbs. Most tests share a list whose content is three times as wide
 * as its view, and compare scroll positions that run from 0 at the left to 1 at the right. Layout,
 * gliding and focus take frames to follow, so the tests step between an input and its check.
 */
#include "engine/controls/Controls.h"
#include "engine/controls/FocusArea.h"
#include "engine/controls/Mask.h"
#include "engine/controls/TextLabel.h"
#include "engine/data/ObjectJson.h"
#include "support/Fields.h"
#include "ui/layout/AutoScrollController.h"
#include "ui/layout/DisableContentOutsideView.h"
#include "ui/layout/ScrollRectEx.h"
#include "ui/layout/SimpleGridLayout.h"
#include "ui/widgets/Breadcrumbs.h"
#include "ui/widgets/buttons/ClickTrigger.h"
#include "ui/widgets/gestures/UIDragDropHandler.h"

#include <gmock/gmock.h>

using namespace engine;
using namespace engine::test;

namespace
{

class ListWidgets : public ControlTest
{
protected:
    /// 200 wide and high, with buttons "0" to "5" of 100 each in a row.
    ScrollView* MakeList(bool withButtons = true)
    {
        m_canvas->GetObject()->AddComponent<FocusArea>();
        SceneObject* view = Make({100, 100, 200, 200});
        view->AddComponent<Mask>();
        // The content is 600 wide in a view of 200, which leaves 400 to scroll. A position of 0.25
        // therefore means 100 units.
        SceneObject* content = Make({0, 0, 600, 200}, view);
        for (int item = 0; withButtons && item < 6; ++item)
            MakeButton(std::to_string(item), {100.0f * static_cast<float>(item), 50, 100, 100}, content);
        auto* list = view->AddComponent<ScrollView>();
        list->SetAxes(true, false);
        list->SetContent(content->GetComponent<RectTransform>());
        Step();
        return list;
    }
    // Goes by the order of the children. The buttons are made in the order of their names, so item
    // 3 is the button "3".
    static SceneObject& Item(const ScrollView* list, int index) { return *list->Content()->GetObject()->Child(index); }
    // Sends a key down and a key up for each press: even passes press and odd ones release, so two
    // presses make four events. The steps after each event let selection and scrolling follow.
    void Press(Key key, int times = 1)
    {
        for (int press = 0; press < 2 * times; ++press)
        {
            InputQueue::Add(KeyEvent{key, press % 2 == 0});
            Step(15);
        }
    }
    static std::string Selected()
    {
        const SceneObject* selected = EventSystem::Current()->Selected();
        return selected ? selected->Name() : "";
    }
};

TEST_F(ListWidgets, GridsPlaceTheirChildren)
{
    // Positions are the centres of cells, with y going down from 0. A column takes 40 + 10 and a
    // row 20 + 5, so the fifth child of three columns lies at 50 + 20 = 70 and -(25 + 10) = -35.
    // The fitted size has room for three columns and three rows, 140 x 70, though five children
    // fill only two rows.
    const struct
    {
        const char* fields;
        int children;
        Vector2 first, last, size;
    } cases[] = {
        {R"("m_sizeFitContentHorizontal": true, "m_sizeFitContentVertical": true)", 5, {20, -10}, {70, -35}, {140, 70}},
        {R"("m_constraint": "FixedColumnCount")", 7, {20, -10}, {20, -60}, {200, 100}},
        {R"("m_constraint": "FixedColumnCount", "m_startCorner": "LowerRight")", 7, {120, -60}, {120, -10}, {200, 100}},
        {R"("m_constraint": "FixedRowCount", "m_startAxis": "Vertical")", 5, {20, -10}, {70, -35}, {200, 100}},
        {R"("m_childAlignment": "MiddleRight")", 1, {180, -50}, {180, -50}, {200, 100}},
    };
    for (const auto& test : cases)
    {
        SceneObject* object = Make({0, 0, 200, 100});
        auto* grid = object->AddComponent<SimpleGridLayout>();
        grid->ArrangeChildren(); // none yet
        OverwriteFromJson(std::string(R"({"m_cellSize": [40, 20], "m_spacing": [10, 5], "m_columnOrGridCount": 3, )") +
                              test.fields + "}",
                          *grid);
        // The first child is inactive and still takes up its cell, as the positions below show.
        for (int child = 0; child < test.children; ++child)
            Make({}, object)->SetActive(child != 0);
        grid->ArrangeChildren();
        const auto rectOf = [&](int child) { return object->Child(child)->GetComponent<RectTransform>(); };
        EXPECT_EQ(rectOf(0)->AnchoredPosition(), test.first) << test.fields;
        EXPECT_EQ(rectOf(test.children - 1)->AnchoredPosition(), test.last) << test.fields;
        EXPECT_EQ(rectOf(0)->Size(), Vector2(40, 20));
        EXPECT_EQ(grid->RectTransform().Size(), test.size) << test.fields;
    }
}

TEST_F(ListWidgets, GridsFillTheirWidth)
{
    SceneObject* object = Make({0, 0, 100, 100});
    auto* grid = object->AddComponent<SimpleGridLayout>();
    OverwriteFromJson(R"({"m_cellSize": [40, 20], "m_spacing": [10, 5], "m_constraint": "FixedColumnCount",
                          "m_widenLastRow": true})",
                      *grid);
    for (int child = 0; child < 5; ++child)
        Make({}, object);
    const auto rectOf = [&](int child) { return object->Child(child)->GetComponent<RectTransform>(); };
    for (const float width : {136.0f, 180.0f}) // the first is slightly too narrow for three
    {
        grid->FillWidth(width, grid->ColumnsIn(width));
        grid->ArrangeChildren();
        // Three cells share the width less two gaps: at 136 they get 38.67 each, and at 180 they
        // get 53.33. The last row has two children and one gap, so its cells grow to 63 and 85.
        // Children 2 and 4 end their rows, so their right edges have to meet the full width.
        const float cell = (width - 20) / 3;
        const float wideCell = (width - 10) / 2;
        EXPECT_NEAR(rectOf(2)->Size().x, cell, 0.01f);
        EXPECT_NEAR(rectOf(2)->AnchoredPosition().x, width - cell / 2, 0.01f);
        EXPECT_NEAR(rectOf(4)->Size().x, wideCell, 0.01f);
        EXPECT_NEAR(rectOf(4)->AnchoredPosition().x, width - wideCell / 2, 0.01f);
    }
}

TEST_F(ListWidgets, ListsGlideToAnItem)
{
    using enum ScrollRectEx::TargetAlignment;
    ScrollView* list = MakeList();
    const auto position = [&](int item, ScrollRectEx::TargetAlignment alignment) {
        return ScrollRectEx::GetNormalisedPositionToTarget(*list, Item(list, item), alignment, alignment);
    };
    // Item 2 covers 200 to 300. Its left edge at the start of the view needs a scroll of 200 out
    // of 400, which is 0.5, and its right edge at the end needs 100, which is 0.25. Centring item
    // 5 would take 450, more than there is, so it is held at 1.
    EXPECT_EQ(position(2, Start), Vector2(0.5f, 0)) << "it is exactly as high as its view";
    EXPECT_EQ(position(2, End).x, 0.25f);
    EXPECT_EQ(position(5, Middle).x, 1.0f);

    auto* scroller = list->GetObject()->AddComponent<AutoScrollController>();
    SetField(*scroller, "m_scrollRect", Ref(list));
    SetField(*scroller, "m_scrollContent", Ref(list->Content()));
    scroller->ScrollTo(*Item(list, 5).GetComponent<RectTransform>());
    Step(24);
    // Switched off on its way, the scroller leaves the list where it is, well short of item 5, and
    // the next 50 steps do not move it on.
    scroller->SetEnabled(false);
    Step(50);
    EXPECT_NEAR(list->HorizontalPosition(), 0.5f, 0.05f);
    // A new target sets it going again although it was switched off. Centring item 2 takes 250 -
    // 100 = 150 out of 400, which is 0.375.
    scroller->ScrollTo(*Item(list, 2).GetComponent<RectTransform>());
    Step(55);
    EXPECT_NEAR(list->HorizontalPosition(), 0.375f, 0.001f);
}

TEST_F(ListWidgets, ItemsOutOfSightAreSwitchedOff)
{
    ScrollView* list = MakeList();
    list->GetObject()->AddComponent<DisableContentOutsideView>();
    const auto shownAt = [&](float position) {
        list->SetHorizontalPosition(position);
        Step(2);
        std::string shown;
        for (int item = 0; item < 6; ++item)
            shown += Item(list, item).ActiveSelf() ? Item(list, item).Name() : "";
        return shown;
    };
    // At 0.125 the view shows 50 to 250, which touches items 0, 1 and 2. At 0.875 it shows 350 to
    // 550, and so items 3, 4 and 5. An item that is partly visible has to stay on.
    EXPECT_EQ(shownAt(0.125f), "012");
    EXPECT_EQ(shownAt(0.875f), "345");
}

TEST_F(ListWidgets, CardsWithCanvasesAreJudgedByOneAxis)
{
    ScrollView* list = MakeList();
    for (int item = 0; item < 6; ++item)
        Item(list, item).AddComponent<Canvas>();
    SetField(*list->GetObject()->AddComponent<DisableContentOutsideView>(), "m_useCanvasMode", true);
    const Canvas& last = *Item(list, 5).GetComponent<Canvas>();
    Step(2);
    EXPECT_TRUE(Item(list, 0).GetComponent<Canvas>()->Enabled());
    // In this mode the canvas is switched off and the object stays active.
    EXPECT_TRUE(!last.Enabled() && last.GetObject()->ActiveSelf());
    // With both axes free, only the vertical one is judged, so the last card counts as visible
    // although it lies far to the right.
    list->SetAxes(true, true);
    Step(2);
    EXPECT_TRUE(last.Enabled()) << "beside the view, but neither above nor below it";
}

TEST_F(ListWidgets, APanelFollowsTheFingerThatDragsIt)
{
    auto* panel = Make({0, 0, 200, 200})->AddComponent<UIDragDropHandler>();
    RectTransform* rect = panel->GetComponent<RectTransform>();
    // The panel moves itself here. Another rect could be given as the root.
    SetField(*panel, "m_movementRoot", Ref(rect));
    const Vector2 before = rect->AnchoredPosition();
    Vector2 told;
    panel->OnMovement.Add(panel, [&](Vector2 position) { told = position; });
    Drag({50, 50}, {250, 150});
    // The panel moves by exactly as much as the finger, 200 and 100, and the listener is told the
    // position it ends at.
    EXPECT_EQ(rect->AnchoredPosition(), before + Vector2(200, 100));
    EXPECT_EQ(told, rect->AnchoredPosition());
}

TEST_F(ListWidgets, KeysWalkThroughAListBeforeTheyLeaveIt)
{
    ScrollView* list = MakeList();
    // Lies just to the right of the view. The keys must not go there while the list still has
    // items further on, even though those are out of sight at first.
    MakeButton("Beside", {310, 150, 60, 100});
    EventSystem::Current()->Select(&Item(list, 0));
    Press(Key::RightArrow, 5);
    EXPECT_EQ(Selected(), "5");
    EXPECT_NEAR(list->HorizontalPosition(), 1.0f, 0.001f);
    Press(Key::RightArrow);
    EXPECT_EQ(Selected(), "Beside");
    // One press leads back from Beside to item 5, and five more lead to item 0.
    Press(Key::LeftArrow, 6);
    EXPECT_EQ(Selected(), "0");
    EXPECT_NEAR(list->HorizontalPosition(), 0.0f, 0.001f);
}

TEST_F(ListWidgets, KeysScrollWhatHasNothingToSelect)
{
    ScrollView* list = MakeList(false);
    MakeButton("Close", {0, 0, 50, 50});
    // Nothing is selected yet, so the first key only brings up a selection. It must not click the
    // button as well.
    Press(Key::Return);
    EXPECT_EQ(Selected(), "Close");
    EXPECT_THAT(Story(), testing::IsEmpty()) << "it was not seen selected";
    // The list has no buttons to go to, so the keys move its content: two presses scroll 100 of
    // the 400 units.
    Press(Key::RightArrow, 2);
    EXPECT_NEAR(list->HorizontalPosition(), 0.25f, 0.01f);
}

TEST_F(ListWidgets, TheFocusGoesIntoAPopupAndComesBack)
{
    ScrollView* list = MakeList();
    EventSystem::Current()->Select(&Item(list, 0));
    Press(Key::RightArrow, 3);
    // The popup covers the list, so the focus has to move into it by itself, without a key.
    SceneObject* popup = Make({0, 0, 1000, 500});
    MakeButton("Close", {0, 0, 50, 50}, popup);
    Step(15);
    EXPECT_EQ(Selected(), "Close");
    // A button marked as main takes the focus from Close even when it is added after Close was
    // selected.
    SetField(*MakeButton("Collect", {900, 0, 50, 50}, popup), "main", true);
    Step(15);
    EXPECT_EQ(Selected(), "Collect") << "the main button came late";
    popup->SetActive(false);
    Step(15);
    // Item 3 was selected when the popup came, and it is selected again once the popup is gone.
    EXPECT_EQ(Selected(), "3");
}

TEST_F(ListWidgets, TapsSurviveAnUnsteadyFinger)
{
    Make({0, 0, 100, 100})->AddComponent<ClickTrigger>()->OnClick().AddListener(m_ear, &Ear::Click);
    // At 96 dots per inch this is a drag of one inch. It ends outside the 100 wide control and
    // still clicks, while the two inches after it do not.
    Drag({50, 50}, {50 + 96, 50});
    Drag({50, 50}, {50 + 2 * 96, 50});
    EXPECT_THAT(Story(), testing::ElementsAre("click"));
}

TEST_F(ListWidgets, CrumbsLeadBackToTheirPages)
{
    auto* manager = SceneObject::Create("Pages")->AddComponent<BreadcrumbManager>();
    SceneObject* bar = Make({});
    SceneObject* original = Make({}, bar);
    auto* crumb = original->AddComponent<BreadcrumbUIPage>();
    // The arrow is made before the name and is therefore child 0 of the crumb, which is where
    // trail looks for it.
    SetField(*crumb, "m_arrow", Ref(Make({}, original)));
    SetField(*crumb, "m_name", Ref(SceneObject::Create("Name", original)->AddComponent<TextLabel>()));
    SetField(*bar->AddComponent<BreadcrumbUI>(), "m_template", Ref(crumb));
    Step();
    // Steps once so that the bar can catch up, then joins the names of the crumbs, with ">" after
    // those whose arrow is shown. The last crumb is expected to have none.
    const auto trail = [&] {
        Step();
        std::string words;
        for (const auto* shown : bar->GetComponentsInChildren<BreadcrumbUIPage>())
            words += shown->GetComponentInChildren<TextLabel>()->GetText() +
                     (shown->GetObject()->Child(0)->ActiveSelf() ? ">" : "");
        return words;
    };
    std::vector<SceneObject*> pages;
    for (const char* name : {"A", "B", "C", "D"})
        pages.push_back(SceneObject::Create(name)->AddComponent<BreadcrumbPage>()->GetObject());
    // Only D is added by hand. The trail holds it once, after the three pages that were created
    // before it.
    manager->AddBreadcrumb(*pages[3]);
    EXPECT_EQ(trail(), "A>B>C>D");
    pages[3]->GetComponent<BreadcrumbPage>()->OnClose();
    EXPECT_EQ(trail(), "A>B>C");
    // The click and the step back together leave A alone in the trail, with its page active and
    // that of B switched off.
    bar->Child(1)->GetComponent<BreadcrumbUIPage>()->OnClick();
    manager->GoBack();
    EXPECT_EQ(trail(), "A");
    EXPECT_TRUE(pages[0]->ActiveSelf());
    EXPECT_FALSE(pages[1]->ActiveSelf());
}

} // namespace
