/*
 * Checks the ranges, repeatability and distribution of the shared random generator, and that a
 * scripted source can replace it. The generator is global, so each test runs inside a fixture that
 * saves its state, seeds it with a fixed number and puts everything back afterwards. With the
 * fixed seed the statistical checks give the same result on each run.
 */
#include "Near.h"
#include "engine/maths/Random.h"

#include <algorithm>
#include <limits>
#include <set>

using namespace engine;

namespace
{

/// Leaves the generator as it was for other tests.
class RandomTest : public ::testing::Test
{
protected:
    // The state has to be saved before seeding overwrites it.
    RandomTest() : m_before(Random::GetState()) { Random::Seed(1234); }
    ~RandomTest() override
    {
        // Also needed when a test ends early, because the script it installed is a local variable
        // that is gone by now.
        Random::SetSource(nullptr);
        Random::SetState(m_before);
    }

private:
    Random::State m_before;
};

// Each kind of draw gives a recognisable answer: the lower end plus one, the upper end, or 0.25.
class Script : public Random::Source
{
public:
    int Range(int min, int) override { return min + 1; }
    float Range(float, float max) override { return max; }
    float Value() override { return 0.25f; }
};

} // namespace

TEST_F(RandomTest, IntegersLeaveOutTheUpperEnd)
{
    std::set<int> seen;
    for (int i = 0; i < 500; ++i)
        seen.insert(Random::Range(-2, 3));
    EXPECT_EQ(seen, (std::set<int>{-2, -1, 0, 1, 2}));
    EXPECT_EQ(Random::Range(7, 7), 7);

    // The width of this range is 4294967295, which does not fit in an int, so a plain signed
    // subtraction would overflow.
    constexpr int Least = std::numeric_limits<int>::min();
    constexpr int Most = std::numeric_limits<int>::max();
    bool negative = false;
    bool positive = false;
    for (int i = 0; i < 100; ++i)
        (Random::Range(Least, Most) < 0 ? negative : positive) = true;
    EXPECT_TRUE(negative && positive);
}

TEST_F(RandomTest, FractionsReachBothEnds)
{
    float least = 1;
    float most = 0;
    // Stops as soon as both ends have been seen; the limit only keeps a generator that misses one
    // from running forever.
    for (int i = 0; i < 60'000'000 && (least > 0 || most < 1); ++i)
    {
        const float value = Random::Value();
        least = std::min(least, value);
        most = std::max(most, value);
    }
    EXPECT_EQ(least, 0);
    EXPECT_EQ(most, 1);
    for (int i = 0; i < 1000; ++i)
    {
        const float value = Random::Range(0.1f, 0.3f);
        ASSERT_TRUE(value >= 0.1f && value <= 0.3f);
    }
}

TEST_F(RandomTest, EveryRangeIsOneDraw)
{
    // Compares the state after the draw with the state after one Value from the same seed. Even
    // the empty range 4 to 4 must use up a draw, so that later numbers do not depend on the
    // arguments.
    const auto drawsOnce = [](auto draw) {
        Random::Seed(5);
        draw();
        const Random::State after = Random::GetState();
        Random::Seed(5);
        Random::Value();
        return after == Random::GetState();
    };
    EXPECT_TRUE(drawsOnce([] { Random::Range(0, 10); }));
    EXPECT_TRUE(drawsOnce([] { Random::Range(4, 4); }));
    EXPECT_TRUE(drawsOnce([] { Random::Range(0.0f, 10.0f); }));
}

TEST_F(RandomTest, StateBringsTheSameDrawsBack)
{
    Random::Value();
    const Random::State state = Random::GetState();
    const float first = Random::Value();
    const int second = Random::Range(0, 1000000);
    Random::SetState(state);
    EXPECT_EQ(Random::Value(), first);
    EXPECT_EQ(Random::Range(0, 1000000), second);
    Random::Seed(0);
    // A generator whose state stays at zero would give the same number twice.
    EXPECT_NE(Random::Range(0, 1000000), Random::Range(0, 1000000)) << "a seed of 0 works too";
}

TEST_F(RandomTest, PointsFillTheirShapes)
{
    Vector2 discSum;
    Vector3 sphereSum;
    int outerHalfOfDisc = 0;
    constexpr int Count = 20000;
    for (int i = 0; i < Count; ++i)
    {
        const Vector2 disc = Random::InsideUnitCircle();
        const Vector3 sphere = Random::InsideUnitSphere();
        ASSERT_LE(disc.Length(), 1.00001f);
        ASSERT_LE(sphere.Length(), 1.00001f);
        ASSERT_NEAR(Random::OnUnitSphere().Length(), 1, 1e-5);
        const Quaternion rotation = Random::Rotation();
        ASSERT_NEAR(rotation.Dot(rotation), 1, 1e-5);
        discSum += disc;
        sphereSum += sphere;
        // A circle of radius 0.707 holds half the area of the disc, so half the points should lie
        // outside it. A radius drawn evenly would put only about 29% there.
        outerHalfOfDisc += disc.LengthSquared() > 0.5f;
    }
    EXPECT_LT(discSum.Length() / Count, 0.02f);
    EXPECT_LT(sphereSum.Length() / Count, 0.02f);
    EXPECT_NEAR(outerHalfOfDisc / double(Count), 0.5, 0.02) << "evenly over the area";
}

TEST_F(RandomTest, AScriptTakesItsPlace)
{
    Script script;
    EXPECT_EQ(Random::SetSource(&script), nullptr);
    EXPECT_EQ(Random::Range(5, 100), 6);
    EXPECT_EQ(Random::Range(0.0f, 9.0f), 9);
    // Matches 0.25 taken as a quarter turn, which points along y, and a radius of 0.5, the square
    // root of 0.25.
    EXPECT_TRUE(IsNear(Vector3(Random::InsideUnitCircle()), Vector3(0, 0.5f, 0)));
    EXPECT_EQ(Random::SetSource(nullptr), &script);
}
