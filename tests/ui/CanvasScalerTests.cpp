/*
 * Checks the scale that the bracketed scaler gives its canvas on devices of different shapes. The
 * same canvas serves for all cases: the device and the setting are changed, one step is taken, and
 * then the factor is read. The quality manager is added after these cases, so its own factor plays
 * no part in them.
 */
#include "support/GameFixture.h"

#include "engine/device/Screen.h"
#include "graphics/quality/DeviceQualityManager.h"
#include "ui/layout/BzBracketedCanvasScaler.h"

using namespace engine;

namespace
{

using CanvasScaling = GameTest;

TEST_F(CanvasScaling, FollowsTheShapeOfTheScreen)
{
    SceneObject* object = SceneObject::Create("Canvas");
    auto* canvas = object->AddComponent<Canvas>();
    auto* scaler = object->AddComponent<BzBracketedCanvasScaler>();
    // The numbers fit a reference of 1280 x 720. 1920 / 1280 is 1.5, while 1440 x 720 takes 720 /
    // 720 = 1.0 and not the 1.125 of its width. 1440 x 600 is the case where the ultrawide setting
    // makes the difference.
    const struct
    {
        int width, height;
        bool ultrawideScaling;
        float scale;
        const char* why;
    } cases[] = {
        {1920, 1080, true, 1.5f, "the width fits"},
        {1024, 768, true, 0.8f, "the width fits"},
        {1440, 720, true, 1.0f, "the height fits"},
        {1440, 600, true, 0.91f * 1.17f, "a very wide but small screen"},
        {1440, 600, false, 1440.0f / 1280.0f, "the width fits when very wide screens are nothing special"},
        {2960, 1440, true, 2.0f, "as wide as the height still fits"},
    };
    for (const auto& test : cases)
    {
        Screen::SetDevice({test.width, test.height, {}, 96});
        OverwriteFromJson(test.ultrawideScaling ? R"({ "m_useUltrawideScaling": true })"
                                                : R"({ "m_useUltrawideScaling": false })",
                          *scaler);
        Step();
        EXPECT_NEAR(canvas->ScaleFactor(), test.scale, 1e-4f) << test.width << " x " << test.height << ": " << test.why;
    }

    // The setting is still true from the last case, so 2960 x 1300 is scaled as a very wide
    // screen, and the result is multiplied by the quality factor.
    m_game->DeviceQualityManager = AddPart<DeviceQualityManager>("DeviceQualityManager");
    const float quality = m_game->DeviceQualityManager->DeviceQuality().GetGameScaleFactor(QualitySetting::Max);
    Screen::SetDevice({2960, 1300, {}, 96});
    Step();
    EXPECT_NEAR(canvas->ScaleFactor(), 2.0f * 1.17f * quality, 1e-4f);
}

} // namespace
