/*
 * Pins down the limits at which vector functions change their behaviour: vectors too short to have
 * a direction, steps that overshoot, negative steps and opposite directions. The vector form of
 * RotateTowards takes radians, while Angle answers in degrees.
 */
#include "Near.h"
#include "engine/maths/Numbers.h"
#include "engine/maths/Vector.h"

using namespace engine;

TEST(Vector, TooShortToNormaliseGivesZero)
{
    // A length of 1e-5 still counts as zero; the next line is just above the limit.
    EXPECT_EQ(Vector3(0, 1e-5f, 0).Normalised().Length(), 0.0f);
    EXPECT_FLOAT_EQ(Vector3(0, 1.1e-5f, 0).Normalised().y, 1.0f);
    EXPECT_EQ(Vector2(1e-5f, 0).Normalised().Length(), 0.0f);
}

TEST(Vector, EqualWithinAHundredThousandth)
{
    // Vector equality has a tolerance, so each EXPECT_EQ on vectors in these tests is a near
    // comparison as well.
    EXPECT_EQ(Vector3(1, 2, 3), Vector3(1, 2, 3.000005f));
    EXPECT_NE(Vector3(1, 2, 3), Vector3(1, 2, 3.00002f));
}

TEST(Vector, AngleIsZeroWhereOneHasNoDirection)
{
    EXPECT_FLOAT_EQ(Angle(Vector3(0, 0, 2), Vector3(5, 0, 0)), 90.0f);
    EXPECT_FLOAT_EQ(Angle(Vector3(0, 0, 2), Vector3(0, 0, -1)), 180.0f);
    EXPECT_FLOAT_EQ(Angle(Vector2(1, 0), Vector2(1, 1)), 45.0f);
    // The limit here is much lower than for Normalised: a vector of length 4e-8 still has an
    // angle.
    EXPECT_EQ(Angle(Vector3(0, 0, 1), Vector3(3e-8f, 0, 0)), 0.0f);
    EXPECT_FLOAT_EQ(Angle(Vector3(0, 0, 1), Vector3(4e-8f, 0, 0)), 90.0f);
}

TEST(Vector, MoveTowardsNeverPasses)
{
    EXPECT_EQ(MoveTowards(Vector3(0, 0, 0), Vector3(0, 10, 0), 4), Vector3(0, 4, 0));
    EXPECT_EQ(MoveTowards(Vector3(0, 8, 0), Vector3(0, 10, 0), 4), Vector3(0, 10, 0));
    EXPECT_EQ(MoveTowards(Vector3(0, 8, 0), Vector3(0, 10, 0), -4), Vector3(0, 4, 0)) << "away";
    // At the target there is no direction to move away in, so even a negative step stays put.
    EXPECT_EQ(MoveTowards(Vector3(1, 1, 1), Vector3(1, 1, 1), -4), Vector3(1, 1, 1));
}

TEST(Vector, RotateTowardsLimitsAngleAndLength)
{
    const Vector3 ahead(0, 0, 2);
    const Vector3 right(4, 0, 0);
    const float half = Pi / 4;
    EXPECT_TRUE(IsNear(RotateTowards(ahead, right, half, 0), Vector3(1, 0, 1).Normalised() * 2));
    // Angle and length have separate limits: the direction turns by 45 degrees while the length
    // goes from 2 towards 4 by 1.
    EXPECT_TRUE(IsNear(RotateTowards(ahead, right, half, 1), Vector3(1, 0, 1).Normalised() * 3));
    EXPECT_TRUE(IsNear(RotateTowards(ahead, right, 10, 10), right));
    // A zero target has no direction to turn to, so only the length shrinks, from 2 to 1.5.
    EXPECT_TRUE(IsNear(RotateTowards(ahead, Vector3(), 1, 0.5f), Vector3(0, 0, 1.5f)));

    const Vector3 turned = RotateTowards(ahead, -ahead, half, 0);
    EXPECT_NEAR(Angle(ahead, turned), 45, 1e-3) << "opposite directions still turn by the step";
    EXPECT_NEAR(Angle(ahead, RotateTowards(ahead, right, -half, 0)), 45, 1e-3);
    EXPECT_NEAR(Angle(right, RotateTowards(ahead, right, -half, 0)), 135, 1e-3) << "away";
}

TEST(Vector, SlerpKeepsToTheArc)
{
    EXPECT_TRUE(IsNear(Slerp(Vector3(0, 0, 1), Vector3(3, 0, 0), 0.5f), Vector3(1, 0, 1).Normalised() * 2));
    EXPECT_TRUE(IsNear(Slerp(Vector3(0, 0, 1), Vector3(3, 0, 0), 7), Vector3(3, 0, 0)));
    // A straight blend of opposite vectors would pass through zero; the arc keeps the length.
    EXPECT_NEAR(Slerp(Vector3(0, 0, 1), Vector3(0, 0, -1), 0.5f).Length(), 1, 1e-5);
}

TEST(Vector, PlanesAndLengths)
{
    // The normal has length 3, so it need not be normalised beforehand.
    EXPECT_EQ(ProjectOnPlane(Vector3(1, 5, 2), Vector3(0, 3, 0)), Vector3(1, 0, 2));
    EXPECT_EQ(Project(Vector3(1, 5, 2), Vector3()), Vector3());
    EXPECT_EQ(Reflect(Vector3(1, -1, 0), Vector3::Up()), Vector3(1, 1, 0));
    EXPECT_EQ(ClampLength(Vector3(0, 6, 8), 5), Vector3(0, 3, 4));
    EXPECT_EQ(ClampLength(Vector3(0, 3, 4), 5), Vector3(0, 3, 4));
}
