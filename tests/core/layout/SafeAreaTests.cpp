/*
 * Places controls on a canvas under a made-up screen and compares their corners with the safe
 * area, then checks a layout element that grows with its content. The screen is 2600 by 1000, with
 * margins of 100 left, 100 right, 50 below and 20 above. It is set before the canvas is made, and
 * the destructor puts the default back because later tests share the device.
 */
#include "core/layout/InverseTitleSafeArea.h"
#include "core/layout/MaxSizeLayoutElement.h"
#include "core/layout/TitleSafeArea.h"
#include "engine/Probe.h"
#include "engine/controls/Canvas.h"
#include "engine/data/ObjectJson.h"
#include "engine/device/Screen.h"

namespace Brenzo::Core
{

class SafeAreaTest : public engine::test::EngineTest
{
protected:
    SafeAreaTest()
    {
        engine::Screen::SetDevice(
            {.width = 2600, .height = 1000, .safeArea = {100, 50, 2400, 930}, .dotsPerInch = 400});
        m_canvas = engine::SceneObject::Create("Canvas");
        m_canvas->AddComponent<engine::Canvas>();
        Step();
    }
    ~SafeAreaTest() override { engine::Screen::SetDevice({}); }

    static engine::SceneObject* MakeControl(engine::SceneObject* parent)
    {
        engine::SceneObject* control = engine::SceneObject::Create("Control", parent);
        control->AddComponent<engine::RectTransform>()->SetSizeDelta({10, 10});
        return control;
    }
    static void ExpectCorners(const engine::SceneObject& control, engine::Vector2 min, engine::Vector2 max)
    {
        // Corner 0 is the lower left and corner 2 the upper right.
        const auto corners = control.GetComponent<engine::RectTransform>()->WorldCorners();
        EXPECT_NEAR(corners[0].x, min.x, 0.01f);
        EXPECT_NEAR(corners[0].y, min.y, 0.01f);
        EXPECT_NEAR(corners[2].x, max.x, 0.01f);
        EXPECT_NEAR(corners[2].y, max.y, 0.01f);
    }

    engine::SceneObject* m_canvas;
};

TEST_F(SafeAreaTest, ControlsStayInsideAndPicturesReachTheGlass)
{
    const engine::Vector3 origin = m_canvas->GetComponent<engine::RectTransform>()->WorldCorners()[0];
    const engine::Vector2 corner(origin.x, origin.y);
    engine::SceneObject* safe = MakeControl(m_canvas);
    auto* area = safe->AddComponent<TitleSafeArea>();
    EXPECT_TRUE(area->HaveSafeArea());
    ExpectCorners(*safe, corner + engine::Vector2(100, 50), corner + engine::Vector2(2500, 980));

    // A child of the safe control, so it has to reach beyond its parent to cover the screen.
    engine::SceneObject* picture = MakeControl(safe);
    picture->AddComponent<InverseTitleSafeArea>();
    ExpectCorners(*picture, corner, corner + engine::Vector2(2600, 1000));
    engine::SceneObject* bar = MakeControl(safe);
    auto* inverse = bar->AddComponent<InverseTitleSafeArea>();
    // The edges are written while the component is off, and enabling it again applies them.
    inverse->SetEnabled(false);
    engine::OverwriteFromJson(R"({"m_edge": "Left, Right"})", *inverse);
    inverse->SetEnabled(true);
    // Only left and right reach the glass: x runs from 0 to 2600, while y keeps the safe 50 to
    // 980.
    ExpectCorners(*bar, corner + engine::Vector2(0, 50), corner + engine::Vector2(2600, 980));

    engine::Screen::SetResolution(1300, 500); // a smaller picture has the same notch
    const TitleSafeArea::Edges bounds = TitleSafeArea::GetCurrentBounds();
    // Left, right, top and bottom as shares of the screen: the top is (1000 - 980) / 1000 = 0.02,
    // the bottom 50 / 1000 = 0.05.
    EXPECT_TRUE(bounds.IsEqual({100.0f / 2600, 100.0f / 2600, 0.02f, 0.05f}));
    EXPECT_FALSE(bounds.IsEqual({}));

    engine::Screen::SetDevice({.width = 2600, .height = 1000, .safeArea = {0, 0, 2600, 1000}, .dotsPerInch = 400});
    area->ForceRefresh();
    EXPECT_FALSE(area->HaveSafeArea());
}

TEST_F(SafeAreaTest, ElementsGrowWithTheirContentUpToTheirLimit)
{
    struct Case
    {
        float limit, content, expected;
    };
    // With a preferred width of 100 the results follow max(100, min(content, limit)): content of
    // 500 stops at 300, 50 is raised to 100, and a limit of 0 stops the growth instead of lifting
    // the limit.
    for (const Case& size : {Case{300, 500, 300}, Case{300, 200, 200}, Case{300, 50, 100}, Case{0, 500, 100}})
    {
        // The limit goes into the template, so the instance starts with it.
        engine::SceneObject* control = engine::SceneObject::CreateTemplate("Label");
        control->AddComponent<engine::LayoutElement>()->SetPreferredWidth(size.content);
        auto* element = control->AddComponent<MaxSizeLayoutElement>();
        element->SetPreferredWidth(100);
        *static_cast<float*>(element->GetType().FindField("m_maxWidth")->In(element)) = size.limit;
        const auto* made = engine::Instantiate(*control)->GetComponent<MaxSizeLayoutElement>();
        EXPECT_EQ(made->GetLayoutSize(engine::Axis::Horizontal).preferred, size.expected);
        engine::DestroyNow(control);
    }
}

} // namespace Brenzo::Core
