/*
 * Gives the started game different device shapes and checks the layout after each: the height left
 * to the canvas, and a control that lies elsewhere on tablets. Two frames pass after a change
 * before anything is measured. Each test sets the device back at its end, so that later ones do
 * not inherit a shape.
 */
#include "engine/controls/Canvas.h"
#include "engine/data/ObjectJson.h"
#include "engine/device/Screen.h"
#include "engine/objects/Objects.h"
#include "support/StartedGame.h"
#include "ui/layout/TabletPlace.h"

namespace
{

using ScreenShapes = StartedGameTest;

TEST_F(ScreenShapes, EveryScreenIsHighEnoughForTheLayouts)
{
    StartMenus();
    const auto* canvas = UI().CurrentScreen()->GetComponent<engine::Canvas>();
    const struct
    {
        int width, height;
        float below = 0.0f; // outside the safe area
    } screens[] = {{1024, 768},  {1280, 800},  {1920, 1080},    {2160, 1080},    {2280, 1080}, {2400, 1080},
                   {2520, 1080}, {3840, 1600}, {1280, 548},     {1480, 634},     {1680, 720},  {1580, 600},
                   {1200, 450},  {5120, 1440}, {1680, 720, 20}, {2400, 1080, 63}};
    for (const auto& screen : screens)
    {
        // The part below the safe area does not count, so 2400 x 1080 with 63 below leaves 1017
        // pixels.
        const auto width = static_cast<float>(screen.width), safe = static_cast<float>(screen.height) - screen.below;
        engine::Screen::SetDevice({screen.width, screen.height, {0, screen.below, width, safe}, 96});
        Step(2);
        const float height = safe / canvas->ScaleFactor();
        // Heights are in canvas units, with one unit of slack around 700 to 960. For 1017 pixels
        // the scale factor has to lie between about 1.06 and 1.45.
        EXPECT_GE(height, 699.0f) << screen.width << " x " << screen.height;
        EXPECT_LE(height, 961.0f) << screen.width << " x " << screen.height;
    }
    engine::Screen::SetDevice({});
}

TEST_F(ScreenShapes, ControlsCanLieElsewhereOnTablets)
{
    StartMenus();
    engine::SceneObject* object = engine::SceneObject::Create("Panel");
    auto* panel = object->AddComponent<engine::RectTransform>();
    panel->SetAnchoredPosition({-300, 20});
    engine::OverwriteFromJson(R"({"pivot": [0, 1], "position": [30, 40], "size": [500, 200]})",
                              *object->AddComponent<TabletPlace>());
    const auto isAt = [&](int width, int height) {
        engine::Screen::SetDevice({width, height, {}, 96});
        Step(2);
        return std::pair(panel->AnchoredPosition(), panel->SizeDelta());
    };
    const std::pair onTablets(engine::Vector2(30, 40), engine::Vector2(500, 200));
    // The test sets no size itself, so 100 x 100 is what the new RectTransform starts with.
    const std::pair elsewhere(engine::Vector2(-300, 20), engine::Vector2(100, 100));
    // Shapes of 4:3 and 3:2 count as tablets and 16:9 does not. Going back and forth shows that
    // the first place is restored.
    EXPECT_EQ(isAt(1024, 768), onTablets);
    EXPECT_EQ(isAt(1280, 720), elsewhere) << "a window took another shape";
    EXPECT_EQ(isAt(1536, 1024), onTablets);
    engine::Screen::SetDevice({});
}

} // namespace
