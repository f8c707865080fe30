/*
 * Checks where rectangles end up: by their anchors, in a line that shares out its room, under an
 * aspect fitter and on a scaled canvas. The tests change a size or a child, let the layout run and
 * compare sizes and positions with numbers worked out by hand. Layout runs in Step, or at once
 * through LayoutQueue::LayoutNow; plain anchors need neither. Pivots are central unless a test
 * sets them, so a parent 200 wide reaches from -100 to 100.
 */
#include "engine/Probe.h"

#include "engine/controls/Canvas.h"
#include "engine/controls/Layout.h"
#include "engine/data/ObjectJson.h"
#include "engine/device/Screen.h"

namespace engine::test
{

using LayoutTest = EngineTest;

// Offsets are measured from the anchors, here the parent's lower left and upper right corners. The
// width is 200 - 10 - 30 = 160 and the height 100 - 20 - 40 = 40; the lower left corner is (-100 +
// 10, -50 + 20).
TEST_F(LayoutTest, RectanglesHangOnTheirAnchors)
{
    auto* parent = SceneObject::Create("parent")->AddComponent<RectTransform>();
    parent->SetSizeDelta({200, 100});
    auto* child = SceneObject::Create("child", parent->GetObject())->AddComponent<RectTransform>();
    child->SetAnchors({0, 0}, {1, 1});
    child->SetOffsets({10, 20}, {-30, -40});
    EXPECT_EQ(child->Size(), Vector2(160, 40));
    EXPECT_EQ(child->WorldCorners()[0], Vector3(-90, -30, 0));
    EXPECT_EQ(child->WorldCorners()[2], Vector3(70, 10, 0));

    parent->SetSizeDelta({400, 100});
    EXPECT_EQ(child->Size(), Vector2(360, 40));
    EXPECT_EQ(child->OffsetMin(), Vector2(10, 20));
    EXPECT_EQ(child->OffsetMax(), Vector2(-30, -40));

    // All anchors now meet in the parent's upper right corner at (200, 50). A square of 50 placed
    // 50 to the left and below touches that corner with its own.
    child->SetPivot({0, 0});
    child->SetAnchors({1, 1}, {1, 1});
    child->SetSizeDelta({50, 50});
    child->SetAnchoredPosition({-50, -50});
    EXPECT_EQ(child->WorldCorners()[2], Vector3(200, 50, 0));

    // Moved by its transform, it keeps that place when the parent grows.
    child->Transform().SetLocalPosition({100, 0, 0});
    // The local position counts from the parent's centre and the anchored one from the anchor at
    // (200, 50), hence 100 - 200 and 0 - 50. Once the parent is 600 wide the anchor lies at 300,
    // and 300 - 100 gives 200.
    EXPECT_EQ(child->AnchoredPosition(), Vector2(-100, -50));
    parent->SetSizeDelta({600, 100});
    EXPECT_EQ(child->Transform().LocalPosition(), Vector3(200, 0, 0));

    SceneObject* copy = Instantiate(*child->GetObject(), parent->GetObject());
    EXPECT_EQ(copy->Transform().LocalPosition(), Vector3(200, 0, 0));
}

// Each child gets its smallest width first, then room up to the preferred one, and what is left
// goes to the flexible ones.
TEST_F(LayoutTest, LineSharesItsRoomByWishes)
{
    const auto make = [](SceneObject* parent, float min, float preferred, float flexible) {
        SceneObject* child = SceneObject::Create("child", parent);
        auto* rect = child->AddComponent<RectTransform>();
        auto* element = child->AddComponent<LayoutElement>();
        element->SetMinSize({min, 10});
        element->SetPreferredWidth(preferred);
        element->SetFlexibleSize({flexible, -1});
        return rect;
    };
    SceneObject* line = SceneObject::Create("line");
    auto* rect = line->AddComponent<RectTransform>();
    auto* layout = line->AddComponent<LineLayout>();
    layout->SetSpacing(10);
    const RectTransform* a = make(line, 20, 50, 0);
    const RectTransform* b = make(line, 20, 50, 1);
    const auto widths = [&](float width) {
        rect->SetSizeDelta({width, 100});
        // Lays out at once, so that the widths can be read without a frame in between.
        LayoutQueue::LayoutNow(*rect);
        return Vector2(a->Size().x, b->Size().x);
    };
    EXPECT_EQ(widths(110), Vector2(50, 50));
    EXPECT_EQ(widths(210), Vector2(50, 150)) << "the flexible one takes the rest";
    // Without the gap 70 remain. The smallest widths take 40 and the preferred ones would take
    // 100, so each child gets half of its way from 20 to 50.
    EXPECT_EQ(widths(80), Vector2(35, 35)) << "both shrink towards their smallest size";
    // From the line's left edge at -40 come the first child, the gap and half of the second child,
    // since the position is that of its centre.
    EXPECT_EQ(b->Transform().LocalPosition().x, -40 + 35 + 10 + 17.5f);

    a->GetObject()->SetActive(false);
    Step();
    EXPECT_EQ(b->Size().x, 80) << "the next frame closes the gap";
}

// At a height of 200 the two children share the width, 400 / 2. From 300 on, that value included,
// they share the height instead, 300 / 2. The last check shows that the switch also works
// backwards.
TEST_F(LayoutTest, RowBecomesAColumnWhereItIsHigh)
{
    SceneObject* line = SceneObject::Create("line");
    auto* rect = line->AddComponent<RectTransform>();
    OverwriteFromJson(R"({"columnFrom": 300, "expandWidth": true, "expandHeight": true})",
                      *line->AddComponent<LineLayout>());
    const RectTransform* card = SceneObject::Create("first", line)->AddComponent<RectTransform>();
    SceneObject::Create("second", line)->AddComponent<RectTransform>();
    const auto sizeAt = [&](float height) {
        rect->SetSizeDelta({400, height});
        Step();
        return card->Size();
    };
    EXPECT_EQ(sizeAt(200), Vector2(200, 200));
    EXPECT_EQ(sizeAt(300), Vector2(400, 150));
    EXPECT_EQ(sizeAt(200), Vector2(200, 200));
}

// The picture takes the smallest size of its aspect that leaves no part of the parent bare. For
// 400 by 100 the width decides and the height becomes 200; for 200 by 150 the height decides and
// the width becomes 300. It stays centred, so its corner lies at minus half its size.
TEST_F(LayoutTest, PictureGoesOnToCoverWhatIsResized)
{
    auto* parent = SceneObject::Create("parent")->AddComponent<RectTransform>();
    auto* picture = SceneObject::Create("picture", parent->GetObject())->AddComponent<RectTransform>();
    OverwriteFromJson(R"({"mode": "CoverParent", "aspect": 2})", *picture->GetObject()->AddComponent<AspectFitter>());
    for (const auto& [room, size] : {std::pair(Vector2(200, 100), Vector2(200, 100)),
                                     {Vector2(400, 100), Vector2(400, 200)},
                                     {Vector2(200, 150), Vector2(300, 150)}})
    {
        parent->SetSizeDelta(room);
        Step();
        EXPECT_EQ(picture->Size(), size);
        EXPECT_EQ(picture->WorldCorners()[0], Vector3(size * -0.5f));
    }
}

// The rows keep their own width of 50 and are only placed, starting at the line's left edge, -150.
// The last of four has its centre at -150 + 3 * 50 + 25 = 25, and each row that is switched off,
// destroyed or moved away brings it 50 further left.
TEST_F(LayoutTest, GroupClosesTheGapOfWhateverLeavesIt)
{
    SceneObject* line = SceneObject::Create("line");
    line->AddComponent<RectTransform>()->SetSizeDelta({300, 100});
    auto* layout = line->AddComponent<LineLayout>();
    OverwriteFromJson(R"({"controlWidth": false})", *layout);
    std::vector<SceneObject*> rows;
    for (int i = 0; i < 4; ++i)
    {
        rows.push_back(SceneObject::Create("row", line)); // nothing on it but its rectangle
        rows.back()->AddComponent<RectTransform>()->SetSizeDelta({50, 100});
    }
    const auto last = [&] {
        Step();
        return rows[3]->Transform().LocalPosition().x;
    };
    EXPECT_EQ(last(), 25);
    rows[0]->SetActive(false);
    EXPECT_EQ(last(), -25);
    DestroyNow(rows[1]);
    EXPECT_EQ(last(), -75);
    rows[2]->SetParent(nullptr);
    EXPECT_EQ(last(), -125);
    rows[2]->SetParent(line);
    // Back in front, this row again takes 50 before the last one. The first row is still switched
    // off and takes nothing.
    rows[2]->SetSiblingIndex(0);
    EXPECT_EQ(last(), -75);
}

// Twice the resolution doubles the scale and leaves the canvas size alone, while a wider screen of
// the same height makes the canvas wider. The screen's origin is the canvas's lower left corner,
// minus half its size from the centre.
TEST_F(LayoutTest, CanvasFitsEveryScreen)
{
    SceneObject* object = SceneObject::Create("canvas");
    auto* canvas = object->AddComponent<Canvas>();
    object->AddComponent<CanvasScaler>();
    for (const auto& [width, height, size] :
         {std::tuple{1280, 720, Vector2(1280, 720)}, std::tuple{2560, 1440, Vector2(1280, 720)},
          std::tuple{1680, 720, Vector2(1680, 720)}})
    {
        Screen::SetDevice({width, height, {}, 96});
        Step();
        EXPECT_EQ(canvas->Rect().Size(), size);
        EXPECT_EQ(*canvas->PointOnCanvas({0, 0}), size * -0.5f);
    }
}

} // namespace engine::test
