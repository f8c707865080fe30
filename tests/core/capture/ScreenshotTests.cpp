/*
 * Checks that a screenshot is cut to the middle of the chosen area in the ratio asked for. An
 * engine of 80 by 40 draws off screen; a request is answered during the next Step, and the log
 * line tells which pixels were taken.
 */
#include "core/capture/Screenshot.h"
#include "engine/Engine.h"
#include "engine/log/Log.h"
#include "engine/picture/BuiltInShaders.h"
#include "engine/picture/Image.h"

#include <gmock/gmock.h>

namespace Brenzo::Core
{

TEST(ScreenshotTest, CutsEvenlyToTheShapeAskedFor)
{
    engine::Engine engine({.display = engine::EngineSettings::Display::OffScreen,
                           .width = 80,
                           .height = 40,
                           .title = {},
                           .contentFolder = "/nowhere",
                           .dataFolder = {}});
    const engine::test::BuiltInShaders shaders;
    std::string log;
    const int listener =
        engine::Log::AddListener(engine::Log::Thread::Any, [&](const engine::LogLine& line) { log = line.text; });

    struct Case
    {
        engine::Rect area;
        float ratio;
        int width, height;
        const char* place;
    };
    // The area is in fractions of the screen, and ratio 0 cuts nothing. Ratio 1 leaves 40 of the
    // 80 columns, 20 cut from each side; ratio 4 leaves 80 / 4 = 20 rows, 10 cut from above and
    // below.
    for (const Case& shot : {Case{{0, 0, 1, 1}, 0, 80, 40, "x: 0 to 80, y: 0 to 40"},
                             Case{{0, 0, 1, 1}, 1, 40, 40, "x: 20 to 60, y: 0 to 40"},
                             Case{{0, 0, 1, 1}, 4, 80, 20, "x: 0 to 80, y: 10 to 30"},
                             Case{{0.5f, 0.25f, 0.5f, 0.5f}, 2, 40, 20, "x: 40 to 80, y: 10 to 30"}})
    {
        engine::Image image;
        Screenshot::Instance()->GetScreenShot(shot.area, shot.ratio, [&](engine::Image taken) { image = taken; });
        EXPECT_TRUE(image.Empty());
        engine.Step(0.02f);
        EXPECT_EQ(image.width, shot.width);
        EXPECT_EQ(image.height, shot.height);
        EXPECT_THAT(log, testing::HasSubstr(shot.place));
    }
    // The listener writes to a local string, so it must be gone before that string is.
    engine::Log::RemoveListener(listener);
}

} // namespace Brenzo::Core
