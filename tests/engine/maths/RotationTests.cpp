/*
 * Fixes the conventions of quaternions, matrices and bounds: which way positive angles turn, in
 * which order rotations combine and which depth range projections produce. Expected rotations are
 * mostly built with Euler, so the first two tests carry the rest: they tie Euler to plain axes and
 * to AngleAxis. Angles are in degrees throughout.
 */
#include "Near.h"
#include "engine/maths/Geometry.h"
#include "engine/maths/Matrix.h"
#include "engine/maths/Numbers.h"

using namespace engine;

TEST(Rotation, AxesOfLeftHandedSpace)
{
    EXPECT_TRUE(IsNear(Quaternion::Euler(0, 90, 0) * Vector3::Forward(), Vector3::Right())) << "yaw turns right";
    EXPECT_TRUE(IsNear(Quaternion::Euler(90, 0, 0) * Vector3::Forward(), -Vector3::Up())) << "pitch looks down";
    EXPECT_TRUE(IsNear(Quaternion::Euler(0, 0, 90) * Vector3::Right(), Vector3::Up())) << "roll lifts the right side";
}

TEST(Rotation, EulerAppliesRollThenPitchThenYaw)
{
    // The rightmost factor acts first, so this rolls by 50, pitches by 40 and then yaws by 30.
    // Euler takes the same angles in x, y, z order.
    const Quaternion parts = Quaternion::AngleAxis(30, Vector3::Up()) * Quaternion::AngleAxis(40, Vector3::Right()) *
                             Quaternion::AngleAxis(50, Vector3::Forward());
    EXPECT_TRUE(IsNear(Quaternion::Euler(40, 30, 50), parts));
}

TEST(Rotation, EulerAnglesComeBackFrom0To360)
{
    // At a pitch of 90 or 270, yaw and roll turn about the same axis and only their combination is
    // defined, so these cases expect all of it as yaw and a roll of 0. The angles are compared as
    // plain numbers, so 359.99 must not come back as -0.01.
    const Vector3 cases[] = {{0, 0, 0},   {10, 20, 30},  {350, 200, 359}, {271, 90, 180}, {89, 300, 45},
                             {90, 30, 0}, {270, 200, 0}, {0, 180, 0},     {0, 0, 180},    {0.01f, 359.99f, 0}};
    for (const Vector3& degrees : cases)
    {
        const Vector3 back = Quaternion::Euler(degrees).EulerAngles();
        EXPECT_TRUE(IsNear(back, degrees, 0.02f));
    }
    for (float yaw = -720; yaw <= 720; yaw += 7.5f)
    {
        const Vector3 back = Quaternion::Euler(0, yaw, 0).EulerAngles();
        EXPECT_TRUE(back.y >= 0 && back.y < 360) << back.y;
        // The yaw put in runs from -720 to 720, so only the difference modulo a full turn can be
        // compared.
        EXPECT_NEAR(DeltaAngle(back.y, yaw), 0, 1e-3);
    }
}

TEST(Rotation, LookRotation)
{
    EXPECT_EQ(Quaternion::LookRotation(Vector3()), Quaternion::Identity());
    const Vector3 directions[] = {{0, 0, 1},        {0, 0, -1}, {1, 0, 0}, {-3, 2, -1},
                                  {0.1f, -5, 0.2f}, {0, 1, 0},  {0, -1, 0}};
    for (const Vector3& direction : directions)
    {
        const Quaternion look = Quaternion::LookRotation(direction);
        EXPECT_TRUE(IsNear(look * Vector3::Forward(), direction.Normalised()));
        // Straight up and straight down have no horizontal part, so there is no level to hold them
        // to.
        if (direction.XZ().Length() > 0)
        {
            EXPECT_GT((look * Vector3::Up()).y, 0);
            EXPECT_NEAR((look * Vector3::Right()).y, 0, 1e-5) << "level";
        }
    }
}

TEST(Rotation, FromToTurnsOneOntoTheOther)
{
    // Every pair is tried, including opposite ones such as (0, 0, 2) and (0, 0, -1), whose cross
    // product is zero and gives no axis to turn about. The lengths differ on purpose: only the
    // direction may count.
    const Vector3 vectors[] = {{0, 0, 2}, {0, 0, -1}, {1, 0, 0}, {-1, 0, 0}, {0, 1, 0}, {0, -1, 0}, {1, 2, -3}};
    for (const Vector3& from : vectors)
        for (const Vector3& to : vectors)
            EXPECT_TRUE(IsNear(Quaternion::FromTo(from, to) * from.Normalised(), to.Normalised()));
}

TEST(Rotation, BlendsTakeTheShortWay)
{
    const Quaternion left = Quaternion::Euler(0, 350, 0);
    const Quaternion right = Quaternion::Euler(0, 50, 0);
    // From 350 to 50 the short way is 60 degrees through 0. A quarter of it is 15, which ends at
    // 5; one and a half times it is 90, which ends at 80.
    EXPECT_TRUE(IsNear(Slerp(left, right, 0.25f), Quaternion::Euler(0, 5, 0)));
    EXPECT_TRUE(IsNear(Lerp(left, right, 0.5f), Quaternion::Euler(0, 20, 0)));
    EXPECT_TRUE(IsNear(SlerpUnclamped(left, right, 1.5f), Quaternion::Euler(0, 80, 0)));
    EXPECT_TRUE(IsNear(Slerp(left, right, 1.5f), right));
}

TEST(Rotation, RotateTowardsStopsAtTheTarget)
{
    const Quaternion from = Quaternion::Euler(0, 0, 0);
    const Quaternion to = Quaternion::Euler(0, 100, 0);
    EXPECT_NEAR(Angle(from, to), 100, 1e-3);
    EXPECT_TRUE(IsNear(RotateTowards(from, to, 30), Quaternion::Euler(0, 30, 0)));
    EXPECT_TRUE(IsNear(RotateTowards(from, to, 300), to));
    // There is no angle left to divide the step by, and the result must still be the target.
    EXPECT_TRUE(IsNear(RotateTowards(to, to, 1), to));
}

TEST(Matrix, InverseUndoesPlacement)
{
    const Matrix4 placement = Matrix4::TRS({4, -5, 600}, Quaternion::Euler(10, 200, 33), {0.001f, 2, -50});
    const Vector3 point(3, 0.5f, -0.2f);
    const Vector3 placed = placement.TransformPoint(point);
    // Spells out the order within TRS: scale first, then rotate, then move.
    EXPECT_TRUE(
        IsNear(placed, Quaternion::Euler(10, 200, 33) * (point * Vector3(0.001f, 2, -50)) + Vector3(4, -5, 600)));
    // Near 600 a float is rounded by up to about 3e-5, and undoing the scale of 0.001 magnifies
    // that to about 0.03.
    EXPECT_TRUE(IsNear(placement.Inverse().TransformPoint(placed), point, 0.05f));

    const Matrix4 round = placement * placement.Inverse();
    for (int row = 0; row < 4; ++row)
        for (int column = 0; column < 4; ++column)
            EXPECT_NEAR(round.At(row, column), row == column ? 1 : 0, 2e-4);
    EXPECT_EQ(Matrix4::Scale({1, 0, 1}).Inverse().At(1, 1), 1) << "no inverse: the identity";
}

TEST(Matrix, ProjectionsReachFromNearToFar)
{
    const auto project = [](const Matrix4& m, const Vector3& p) {
        // Clip coordinates become comparable only after division by w; the near plane then lies at
        // z = -1 and the far plane at 1.
        const Vector4 clip = m * Vector4(p, 1);
        return clip.XYZ() / clip.w;
    };
    const Matrix4 perspective = Matrix4::Perspective(90, 2, 0.5f, 100);
    EXPECT_TRUE(IsNear(project(perspective, {0, 0, 0.5f}), {0, 0, -1}));
    // With 90 degrees of height, half the view at depth 100 is 100 high, and at an aspect of 2 it
    // is 200 wide, so this is the upper right far corner.
    EXPECT_TRUE(IsNear(project(perspective, {200, 100, 100}), {1, 1, 1}));
    const Matrix4 flat = Matrix4::Orthographic(0, 800, 0, 600, -1, 1);
    EXPECT_TRUE(IsNear(project(flat, {0, 0, -1}), {-1, -1, -1}));
    EXPECT_TRUE(IsNear(project(flat, {800, 300, 1}), {1, 0, 1}));
}

TEST(Bounds, GrowToHoldWhatIsAdded)
{
    // The second vector is half the size: centre 1 and extent 1 reach from 0 to 2. The box added
    // later reaches from 9 to 11 in y in the same way.
    Bounds bounds{{1, 1, 1}, {1, 1, 1}};
    bounds.Encapsulate(Vector3(-2, 1, 5));
    EXPECT_EQ(bounds.Min(), Vector3(-2, 0, 0));
    EXPECT_EQ(bounds.Max(), Vector3(2, 2, 5));
    bounds.Encapsulate(Bounds{{0, 10, 0}, {0, 1, 0}});
    EXPECT_EQ(bounds.Max(), Vector3(2, 11, 5));
}
