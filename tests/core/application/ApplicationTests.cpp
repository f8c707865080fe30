/*
 * Checks what the application layer tells the game about pausing, picture size and platform. The
 * pause test drives the engine and records each event. The resolution test describes a device and
 * then applies limits one after another, each step starting from the picture the last one left, so
 * their order matters. The flag test needs no engine.
 */
#include "core/application/Application.h"
#include "core/application/PlatformUtility.h"
#include "core/application/ScreenUtils.h"
#include "engine/Probe.h"
#include "engine/device/Screen.h"

namespace Brenzo::Core
{

using ApplicationTest = engine::test::EngineTest;
using Platform = PlatformUtility::Platform;

TEST_F(ApplicationTest, TellsOfEveryPauseAndOfTheEnd)
{
    std::vector<bool> heard;
    const auto subscription = Application::ApplicationPaused().Add([&](bool paused) { heard.push_back(paused); });
    m_engine.SetPaused(true);
    m_engine.SetPaused(false);
    EXPECT_EQ(heard, (std::vector<bool>{true, false}));

    // Closed while it is in the background: what changed there must be saved as well.
    m_engine.SetPaused(true);
    m_engine.Quit();
    Step();
    // The third true is the pause and the fourth the end. Quitting is told as a pause even when
    // the game is already paused, so listeners must bear two in a row.
    EXPECT_EQ(heard, (std::vector<bool>{true, false, true, true}));
}

TEST_F(ApplicationTest, DrawsLessOnLargeScreensAndKeepsInches)
{
    engine::Screen::SetDevice({.width = 2400, .height = 1080, .safeArea = {}, .dotsPerInch = 400.0f});
    int changes = 0;
    const auto subscription = ScreenUtils::OnScreenResolutionChanged.Add([&] { ++changes; });
    const auto expectPicture = [](int width, int height, float dpi) {
        EXPECT_EQ(engine::Screen::Width(), width);
        EXPECT_EQ(engine::Screen::Height(), height);
        EXPECT_FLOAT_EQ(ScreenUtils::DPI(), dpi);
        EXPECT_EQ(ScreenUtils::NativeWidth(), 2400);
        EXPECT_EQ(ScreenUtils::NativeHeight(), 1080);
    };

    ScreenUtils::ResetToNativeResolution();
    ScreenUtils::SetMaxWidthScreenResolution(2400);
    EXPECT_EQ(changes, 0);
    ScreenUtils::SetMaxWidthScreenResolution(1920);
    // 1920 / 2400 is 0.8, so 1080 becomes 864 and 400 dots per inch become 320. The width stays at
    // 6 inches.
    expectPicture(1920, 864, 320.0f);
    ScreenUtils::SetMaxHeightScreenResolution(540);
    expectPicture(1200, 540, 200.0f);
    ScreenUtils::SetMaxWidthScreenResolution(2400);
    // The picture is already narrower than 2400; a limit shrinks it but does not enlarge it.
    expectPicture(1200, 540, 200.0f);
    ScreenUtils::ResetToNativeResolution();
    expectPicture(2400, 1080, 400.0f);
    EXPECT_EQ(changes, 3);
    // The device is shared static state, so the default goes back for the tests that follow.
    engine::Screen::SetDevice({});
}

TEST(PlatformUtilityTest, NamesAndTestsFlags)
{
    const auto flags = [](int bits) { return static_cast<Platform>(bits); };
    EXPECT_EQ(PlatformUtility::ToString(Platform::Everything), "Android, iOS, XBoxOne, PS4, PC, Switch, tvOS");
    EXPECT_EQ(PlatformUtility::ToString(flags(1 | 16)), "Android, PC");
    EXPECT_EQ(PlatformUtility::ToString(flags(0)), "Unknown");
    // A bit without a name gives empty text, whereas no bits at all give "Unknown".
    EXPECT_EQ(PlatformUtility::ToString(flags(128)), "");

    EXPECT_TRUE(PlatformUtility::IsAllPlatform(Platform::Everything));
    EXPECT_TRUE(PlatformUtility::IsAllPlatform(flags(0x7F)));
    EXPECT_FALSE(PlatformUtility::IsAllPlatform(flags(0x3F)));
    EXPECT_TRUE(PlatformUtility::IsValidForActivePlatform(flags(1 | 16)));
    // PC alone fails and PC with Android passes, so Android counts as the active platform here.
    EXPECT_FALSE(PlatformUtility::IsValidForActivePlatform(Platform::PC));
}

} // namespace Brenzo::Core
