#include "engine/controls/Canvas.h"
#include "engine/device/Screen.h"
#include "support/StartedGame.h"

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
    } screens[] = {{1024, 768},  {1280, 800}, {1920, 1080}, {2160, 1080}, {2280, 1080}, {2400, 1080}, {2520, 1080},
                   {3840, 1600}, {1280, 548}, {1480, 634},  {1680, 720},  {1580, 600},  {1200, 450},  {5120, 1440}};
    for (const auto& screen : screens)
    {
        engine::Screen::SetDevice({screen.width, screen.height, {}, 96});
        Step(2);
        const float height = static_cast<float>(screen.height) / canvas->ScaleFactor();
        EXPECT_GE(height, 699.0f) << screen.width << " x " << screen.height;
        EXPECT_LE(height, 961.0f) << screen.width << " x " << screen.height;
    }
    engine::Screen::SetDevice({});
}

} // namespace
