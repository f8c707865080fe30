/*
 * Checks the effects that work on a camera's finished picture: colour lookup, overlay, night
 * vision, bloom and blur. Each test adds the effect as a component to the fixture's camera object
 * and compares the picture with the effect in different states. Effects with a fade or a kept
 * picture also depend on the engine's time, so the number of steps and the time scale are part of
 * those tests.
 */
#include "SceneFixture.h"

#include "engine/device/Screen.h"
#include "engine/picture/Texture.h"
#include "engine/picture/effects/Bloom.h"
#include "engine/picture/effects/Blur.h"
#include "engine/picture/effects/ColourGrading.h"
#include "engine/picture/effects/NightVision.h"
#include "engine/picture/effects/ScreenOverlay.h"
#include "engine/time/Time.h"

using namespace engine;
using test::At;
using test::Seen;

namespace
{

using EffectOnScreen = test::PictureOfScene;

/// A lookup of squares 16 high that makes of each colour what `exchange` says.
template <typename Exchange>
Image LookupOf(Exchange exchange)
{
    constexpr int size = 16;
    Image image(size * size, size);
    for (int blue = 0; blue < size; ++blue)
        for (int green = 0; green < size; ++green)
            for (int red = 0; red < size; ++red)
            {
                // Divides by 15, not 16, so that the first and the last value give exactly 0 and
                // 1.
                const auto share = [](int value) { return static_cast<float>(value) / (size - 1); };
                // Blue chooses the square, red the column in it and green the row. Red 3, green 5
                // and blue 2 go to x = 35, y = 5, which stands for the colour (0.2, 0.33, 0.13).
                image.Set(blue * size + red, green, exchange(Colour(share(red), share(green), share(blue))));
            }
    return image;
}

} // namespace

TEST_F(EffectOnScreen, ColoursAreExchangedByALookupTexture)
{
    Show({0, 0, 2}, 10);
    const Colour before = Step().At(32, 32);
    Texture same(LookupOf([](const Colour& colour) { return colour; }));
    Texture swapped(LookupOf([](const Colour& colour) { return Colour(colour.g, colour.r, colour.b); }));
    ColourGrading* grading = m_eye->AddComponent<ColourGrading>();
    grading->SetLookup(&same);
    grading->SetContribution(1);
    const Colour unchanged = Step().At(32, 32);
    EXPECT_NEAR(unchanged.r, before.r, 0.02f);
    EXPECT_NEAR(unchanged.g, before.g, 0.02f);

    // Fades in over 0.1 seconds. Seven steps of 0.02 make 0.14, so the exchange is complete when
    // it is checked; ending it with 0 must bring the first lookup back in the very next frame.
    grading->Override(&swapped, 1, 0.1f);
    for (int i = 0; i < 7; ++i)
        Step();
    EXPECT_EQ(At(Step(), 32, 32), Seen::Green);
    grading->EndOverride(0);
    EXPECT_EQ(At(Step(), 32, 32), Seen::Red);
}

TEST_F(EffectOnScreen, OverlaysAndNightVisionCoverTheWholePicture)
{
    Texture green(Image(1, 1, Colour(0, 1, 0)));
    ScreenOverlay* overlay = m_eye->AddComponent<ScreenOverlay>();
    overlay->SetOverlayTexture(&green);
    // Nothing stands in the scene yet, so the green near the corner can come from the overlay
    // alone.
    EXPECT_EQ(At(Step(), 5, 60), Seen::Green);
    overlay->SetIntensity(0);
    EXPECT_EQ(At(Step(), 5, 60), Seen::Nothing);

    Show({0, 0, 2}, 10);
    NightVision* vision = m_eye->AddComponent<NightVision>();
    EXPECT_EQ(At(Step(), 32, 32), Seen::Red);
    vision->SetOn(true);
    const Colour seen = Step().At(32, 32);
    EXPECT_GT(seen.g, seen.r);
    EXPECT_GT(seen.g, seen.b);

    // The lowest quality may simplify the effect but must not drop it: green still has to lead
    // clearly.
    Picture::Quality() = QualityLevels::Settings(0);
    const Colour cheap = Step().At(32, 32);
    EXPECT_GT(cheap.g, 1.5f * cheap.r) << "nobody plays on blindly";
    vision->SetOn(false);
    EXPECT_EQ(At(Step(), 32, 32), Seen::Red);
    Picture::Quality() = {};
}

TEST_F(EffectOnScreen, BrightThingsShineBeyondTheirEdges)
{
    Material lamp;
    lamp.Values().Set("_Glow", 20.0f);
    // Covers pixels 28 to 36, so pixel 20 is well outside and gets red through the bloom alone.
    Show({0, 0, 4}).SetSharedMaterial(&lamp);
    Bloom* bloom = m_eye->AddComponent<Bloom>();
    bloom->SetStrength(0);
    EXPECT_EQ(At(Step(), 20, 32), Seen::Nothing);
    bloom->SetStrength(1);
    EXPECT_EQ(At(Step(), 20, 32), Seen::Red);
}

TEST_F(EffectOnScreen, ABlurredPictureIsKeptWhileTimeStandsStill)
{
    MeshRenderer& thing = Show({0, 0, 2}, 10);
    Blur* blur = m_eye->AddComponent<Blur>();
    Time::SetScale(0);
    const Image drawn = Step();
    EXPECT_EQ(At(drawn, 32, 32), Seen::Red);
    thing.SetEnabled(false);
    // The square is gone, but with time at a standstill the picture must be the kept one, pixel
    // for pixel, and not one drawn afresh.
    EXPECT_EQ(Step().pixels, drawn.pixels);

    Screen::SetResolution(48, 48);
    EXPECT_EQ(At(Step(), 24, 24), Seen::Nothing) << "another size needs another picture";
    thing.SetEnabled(true);
    blur->SetEnabled(false);
    EXPECT_EQ(At(Step(), 24, 24), Seen::Red);

    blur->SetEnabled(true);
    // Keeps a picture with the square in it. Once time runs again, it must not be shown in place
    // of the empty scene.
    Step();
    thing.SetEnabled(false);
    Time::SetScale(1);
    EXPECT_EQ(At(Step(), 24, 24), Seen::Nothing);
}
