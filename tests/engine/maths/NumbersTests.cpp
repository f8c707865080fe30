/*
 * Checks scalar helpers, damping, noise, curves and colours against values worked out by hand.
 * Each test stands alone and passes its state, such as the damping velocity, by reference from one
 * call to the next. Exact comparisons are used where a result must be hit precisely, tolerances
 * where float steps add up.
 */
#include "Near.h"
#include "engine/maths/Colour.h"
#include "engine/maths/Curve.h"
#include "engine/maths/Numbers.h"

#include <algorithm>
#include <limits>

using namespace engine;

namespace
{
constexpr float Unlimited = std::numeric_limits<float>::infinity();
}

TEST(Numbers, ApproximatelyScalesWithTheLarger)
{
    // The permitted gap grows with the values: 0.5 passes at a million, while 0.00001 is too much
    // at 1. Against zero a fixed floor takes over, which 7 smallest floats stay under and 8 do
    // not.
    EXPECT_TRUE(Approximately(1000000, 1000000.5f));
    EXPECT_FALSE(Approximately(1, 1.00001f));
    EXPECT_TRUE(Approximately(0, 7 * SmallestFloat));
    EXPECT_FALSE(Approximately(0, 8 * SmallestFloat));
}

TEST(Numbers, AnglesTakeTheShortWay)
{
    EXPECT_FLOAT_EQ(DeltaAngle(350, 10), 20);
    EXPECT_FLOAT_EQ(DeltaAngle(10, 350), -20);
    // Exactly half a turn could go either way; the positive one is expected.
    EXPECT_FLOAT_EQ(DeltaAngle(0, 180), 180);
    EXPECT_FLOAT_EQ(LerpAngle(350, 10, 0.25f), 355);
    EXPECT_FLOAT_EQ(MoveTowardsAngle(350, 10, 5), 355);
    // The step of 50 exceeds the 20 degrees left, so the target comes back as it was given, 10 and
    // not 370.
    EXPECT_FLOAT_EQ(MoveTowardsAngle(350, 10, 50), 10);
    EXPECT_FLOAT_EQ(MoveTowards(3, -3, 2), 1);
    // A negative step moves away from the target, and nothing stops it there.
    EXPECT_FLOAT_EQ(MoveTowards(3, -3, -2), 5);
}

TEST(Numbers, RepeatStaysBelowItsLength)
{
    EXPECT_FLOAT_EQ(Repeat(-30, 360), 330);
    EXPECT_FLOAT_EQ(Repeat(720, 360), 0);
    // In float, 360 - 1e-9 rounds to 360 itself, so adding the length to a tiny negative value is
    // not enough to stay below it.
    EXPECT_LT(Repeat(-1e-9f, 360), 360);
    EXPECT_FLOAT_EQ(PingPong(3, 2), 1);
    EXPECT_FLOAT_EQ(PingPong(-0.5f, 2), 0.5f);
}

TEST(SmoothDamp, StandsStillWhileNoTimePasses)
{
    float velocity = 3;
    // The new velocity comes from a division by the time step, so a step of 0 needs its own way
    // out that leaves value and velocity untouched.
    EXPECT_EQ(SmoothDamp(1, 5, velocity, 0.3f, Unlimited, 0), 1);
    EXPECT_EQ(velocity, 3);
}

TEST(SmoothDamp, FollowsTheSpring)
{
    // One step by hand: omega 4, x 0.4, decay 1 / (1 + 0.4 + 0.0768 + 0.01504).
    float velocity = 1;
    const float decay = 1 / 1.49184f;
    // The offset from the target is -10, so the step is (1 - 40) * 0.1 = -3.9. The value becomes
    // 10 - 13.9 / 1.49184, about 0.683, and the velocity 16.6 / 1.49184, about 11.13.
    const float step = (1 + 4 * -10) * 0.1f;
    EXPECT_NEAR(SmoothDamp(0, 10, velocity, 0.5f, Unlimited, 0.1f), 10 + (-10 + step) * decay, 1e-4);
    EXPECT_NEAR(velocity, (1 - 4 * step) * decay, 1e-4);
}

TEST(SmoothDamp, ArrivesWithoutPassing)
{
    float value = 0;
    // Fast enough that the spring alone would land near 12.4 in the first frame, so the value has
    // to be stopped at the target.
    float velocity = 500;
    for (int frame = 0; frame < 200; ++frame)
    {
        value = SmoothDamp(value, 10, velocity, 0.2f, Unlimited, 1 / 30.0f);
        ASSERT_LE(value, 10);
    }
    EXPECT_NEAR(value, 10, 1e-4);
    EXPECT_NEAR(velocity, 0, 1e-3);
}

TEST(SmoothDamp, KeepsToTheSpeedLimit)
{
    Vector3 value;
    Vector3 velocity;
    for (int frame = 0; frame < 60; ++frame)
    {
        const Vector3 next = SmoothDamp(value, Vector3(300, 0, 400), velocity, 0.3f, 6, 1 / 60.0f);
        // Distance per frame times 60 frames gives units per second; the extra 0.01 allows for
        // rounding. One second at a limit of 6 can cover 6 units at most, of which more than 4 are
        // asked for below.
        ASSERT_LE(Distance(value, next) * 60, 6.01f);
        value = next;
    }
    EXPECT_GT(value.Length(), 4);
    float angleVelocity = 0;
    // From 10 to 350 the short way leads down through 0, so the first step has to go below 10.
    EXPECT_LT(SmoothDampAngle(10, 350, angleVelocity, 0.3f, Unlimited, 0.1f), 10);
}

TEST(PerlinNoise, IsSmoothAndHeldWithin0And1)
{
    float least = 1;
    float most = 0;
    for (int i = 0; i < 20000; ++i)
    {
        // Runs from -300 to about 440, so cells on both sides of zero are sampled.
        const float x = i * 0.037f - 300;
        const float y = i * 0.0113f;
        const float value = PerlinNoise(x, y);
        least = std::min(least, value);
        most = std::max(most, value);
        ASSERT_NEAR(value, PerlinNoise(x + 0.001f, y), 0.01f) << x << ", " << y;
    }
    EXPECT_GE(least, 0);
    EXPECT_LE(most, 1);
    EXPECT_LT(least, 0.2f);
    EXPECT_GT(most, 0.8f);
    EXPECT_EQ(PerlinNoise(3, 8), 0.5f) << "grid corners lie in the middle";
    // Coordinates far beyond the range of int must still give a number; NaN would fail this
    // comparison.
    EXPECT_GE(PerlinNoise(3e30f, -3e30f), 0);
}

TEST(Curve, HeldAtBothEnds)
{
    const Curve curve({{3, 30}, {1, 10}}); // out of order
    EXPECT_EQ(curve.Evaluate(-5), 10);
    EXPECT_EQ(curve.Evaluate(99), 30);
    EXPECT_FLOAT_EQ(curve.Evaluate(2), 20);
    EXPECT_EQ(curve.Duration(), 3);
    EXPECT_FALSE(Curve().HasKeys());
    EXPECT_EQ(Curve().Evaluate(1), 0);
}

TEST(Curve, TangentsShapeThePieces)
{
    const Curve straight = Curve::Linear(0, 0, 4, 8);
    for (float t = 0; t <= 4; t += 0.5f)
        EXPECT_NEAR(straight.Evaluate(t), t * 2, 1e-5);

    const Curve eased = Curve::EaseInOut(0, 0, 1, 1);
    // Flat tangents at both ends give 3t² - 2t³, which at 0.25 is 0.1875 - 0.03125.
    EXPECT_FLOAT_EQ(eased.Evaluate(0.25f), 0.15625f);

    // An infinite tangent turns the piece into a step: 1 is held until the key at time 1 takes
    // over.
    const Curve stepped({{0, 1, 0, Unlimited}, {1, 2}});
    EXPECT_EQ(stepped.Evaluate(0.99f), 1);
    EXPECT_EQ(stepped.Evaluate(1), 2);
}

TEST(Curve, AddedKeysFindTheirPlace)
{
    Curve curve = Curve::Constant(4);
    curve.AddKey(2, 8);
    curve.AddKey({1, 100, 0, 0});
    // Three after two additions, so a constant curve consists of a single key.
    EXPECT_EQ(curve.KeyCount(), 3);
    EXPECT_EQ(curve.Evaluate(1), 100);
    EXPECT_EQ(curve.Evaluate(2), 8);
}

TEST(Colour, ParsesHtml)
{
    const struct
    {
        const char* text;
        const char* rgba; // null: refused
    } cases[] = {{"#f80", "FF8800FF"},   {"#F808", "FF880088"}, {"#12aBf0", "12ABF0FF"}, {"#12ABF07f", "12ABF07F"},
                 {"Orange", "FFA500FF"}, {"#12345", nullptr},   {"#12345g", nullptr},    {"", nullptr},
                 {"#", nullptr},         {"nocolour", nullptr}, {"re", nullptr},         {"redd", nullptr}};
    for (const auto& [text, rgba] : cases)
    {
        // Set anew for each case, since a refused text must leave the colour as it was: 01020304.
        Colour colour = Colour::FromBytes(1, 2, 3, 4);
        ASSERT_EQ(Colour::TryParseHtml(text, colour), rgba != nullptr) << text;
        EXPECT_EQ(colour.ToHtmlRgba(), rgba ? rgba : "01020304") << text;
    }
}

TEST(Colour, HueSaturationValueAndBack)
{
    // The greys and black have no hue to recover. In FF00FE red is largest and blue exceeds green,
    // where the hue comes out negative unless it is wrapped.
    for (const uint32_t rgb : {0xFF0000u, 0x00FF00u, 0x0000FFu, 0xDE3328u, 0x4A545Bu, 0x808080u, 0x000000u, 0xFF00FEu})
    {
        const Colour colour = Colour::FromBytes(rgb >> 16 & 255, rgb >> 8 & 255, rgb & 255);
        float hue = 0, saturation = 0, value = 0;
        colour.ToHsv(hue, saturation, value);
        EXPECT_EQ(Colour::FromHsv(hue, saturation, value).ToHtmlRgba(), colour.ToHtmlRgba());
        EXPECT_EQ(colour.Linear().Srgb().ToHtmlRgba(), colour.ToHtmlRgba());
    }
    EXPECT_EQ(Colour::FromHsv(1.0f / 3, 1, 1), Colour(0, 1, 0));
    EXPECT_NEAR(Colour(0.5f, 0, 0, 0.5f).Linear().r, 0.2140f, 1e-4);
    EXPECT_EQ(Colour(0.5f, 0, 0, 0.5f).Linear().a, 0.5f);
}
