/*
 * Tests the character capsule, which moves by calls of Move instead of by forces and settles its
 * collisions inside each call. The fixture puts a walker on flat ground, and tests run it against
 * walls, slopes, kerbs and crates. The walker's radius is 0.4, so against a straight wall its
 * position stops 0.4 short of the face. Contacts are told through the probe, apart from the last
 * test's, in which a rigid body brings the contact about in a physics step.
 */
#include "engine/physics/PhysicsTest.h"

#include "engine/maths/Numbers.h"

#include <algorithm>
#include <cmath>

namespace engine::test
{

class CapsuleTest : public PhysicsTest
{
protected:
    CapsuleTest()
    {
        m_ground = MakeBox("ground", {0, -1, 0}, {200, 2, 200}, 8);
        m_walker = MakeWalker({0, 0.1f, 0});
        m_walker->GetObject()->AddComponent<ContactProbe>();
        // Starting 0.1 above the ground, a move of 0.2 down lands the walker, so tests begin
        // grounded. Taking the story afterwards throws away the contact with the ground that this
        // made.
        m_walker->Move({0, -0.2f, 0});
        TakeStory();
    }
    Vector3 Feet() const { return m_walker->Transform().Position(); }
    /// As a runner moves: ahead, then pressed to the ground.
    void Run(const Vector3& ahead, int frames)
    {
        for (int i = 0; i < frames; ++i)
        {
            m_walker->Move(ahead);
            // Pressing down by the length of the way holds the walker on slopes up to 45 degrees:
            // down 30 degrees, 0.2 ahead needs a drop of only 0.12.
            m_walker->Move({0, -ahead.Length(), 0});
        }
    }
    BoxCollider* MakeSlope(float degrees)
    {
        BoxCollider* slope = MakeBox("slope", {0, 0, 0}, {20, 2, 40});
        // The rotation comes first because the position is worked out from it: the box is shifted
        // so that its upper front edge, 1 up and 20 back from its centre, lies at z = 5 on the
        // ground.
        slope->Transform().SetRotation(Quaternion::Euler(-degrees, 0, 0));
        // Its upper face rises from the ground at z = 5.
        slope->Transform().SetPosition(Vector3(0, 0, 5) + slope->Transform().Rotation() * Vector3(0, -1, 20));
        return slope;
    }

    BoxCollider* m_ground = nullptr;
    CharacterCapsule* m_walker = nullptr;
};

TEST_F(CapsuleTest, StandsAndSlidesAlongAWall)
{
    EXPECT_TRUE(m_walker->Grounded());
    ExpectNear(Feet(), {0, 0, 0}, 0.01f);
    // The near face is at x = 2, so the walker stops at 1.6. Along the wall it loses nothing: 50
    // frames of 0.2 make 10.
    MakeBox("wall", {3, 2, 0}, {2, 4, 100});
    Run({0.1f, 0, 0.2f}, 50);
    ExpectNear(Feet(), {1.6f, 0, 10}, 0.02f);
    EXPECT_TRUE(m_walker->Grounded());
}

TEST_F(CapsuleTest, ReportsEachColliderOnceAMoveInsideTheCall)
{
    MakeBox("wall", {0, 2, 2}, {10, 4, 1});
    MakeBox("zone", {0, 1, 0}, {10, 4, 10})->SetTrigger(true);
    Vector3 normal, direction;
    m_walker->GetComponent<ContactProbe>()->m_onCapsuleContact = [&](const CapsuleContact& contact) {
        // The ground is touched in the same move and would overwrite the values kept for the wall.
        if (contact.OtherObject()->Name() != "wall")
            return;
        normal = contact.normal;
        direction = contact.moveDirection;
    };
    m_walker->Move({0, 0, 0.5f});
    EXPECT_EQ(TakeStory(), Lines());
    m_walker->Move({0.3f, -0.1f, 3});
    EXPECT_EQ(TakeStory(), Lines({"walker: capsule wall", "walker: capsule ground"}));
    ExpectNear(normal, {0, 0, -1}, 0.01f);
    // The direction told is that of the move's level part: the downward 0.1 is left out.
    ExpectNear(direction, Vector3(0.1f, 0, 1).Normalised(), 0.01f);
}

TEST_F(CapsuleTest, RunsUpAndDownAGentleSlopeAtFullSpeed)
{
    MakeSlope(30);
    Run({0, 0, 0.2f}, 60);
    // Twelve metres ahead pass the foot at z = 5 by 7, and 7 * tan 30 is about 4. The slope must
    // not shorten the level way.
    const float height = 7.0f * std::tan(30 * DegreesToRadians);
    EXPECT_NEAR(Feet().z, 12.0f, 0.05f);
    EXPECT_NEAR(Feet().y, height, 0.1f);
    EXPECT_TRUE(m_walker->Grounded());
    for (int i = 0; i < 60; ++i)
    {
        Run({0, 0, -0.2f}, 1);
        ASSERT_TRUE(m_walker->Grounded()) << "frame " << i << " at height " << Feet().y;
    }
    ExpectNear(Feet(), {0, 0, 0}, 0.1f);
}

TEST_F(CapsuleTest, SlidesDownASteepSlopeAndCannotClimbIt)
{
    MakeSlope(65);
    Run({0, 0, 0.2f}, 100);
    EXPECT_LT(Feet().y, 0.35f);
    m_walker->Transform().SetPosition({0, 12, 9});
    // Twenty metres of pushing straight down must turn into sliding, from above the slope to its
    // foot.
    for (int i = 0; i < 100; ++i)
        m_walker->Move({0, -0.2f, 0});
    EXPECT_NEAR(Feet().y, 0.0f, 0.02f);
    EXPECT_LT(Feet().z, 5.1f);
}

TEST_F(CapsuleTest, StepsOverKerbsAndStopsAtCrates)
{
    MakeBox("kerb", {0, 0.1f, 3}, {10, 0.2f, 1});
    MakeBox("crate", {0, 0.5f, 8}, {10, 1, 1});
    Run({0, 0, 0.2f}, 60);
    // The kerb of 0.2 is climbed, the crate of 1 is not: its face at 7.5 less the radius gives
    // 7.1.
    EXPECT_NEAR(Feet().z, 7.1f, 0.02f);
    EXPECT_NEAR(Feet().y, 0.0f, 0.01f);
    const Lines story = TakeStory();
    EXPECT_TRUE(std::ranges::count(story, "walker: capsule crate"));
}

TEST_F(CapsuleTest, FallsFromEdgesAndLandsWithoutPassingThrough)
{
    m_walker->Transform().SetPosition({0, 30, 0});
    m_walker->Move({0, -1, 0});
    EXPECT_FALSE(m_walker->Grounded());
    // One move of 100 is far longer than the ground is thick, so the way has to be swept and not
    // just its end tested.
    m_walker->Move({0, -100, 0});
    EXPECT_TRUE(m_walker->Grounded());
    ExpectNear(Feet(), {0, 0, 0}, 0.01f);
    m_walker->Move({0, 1, 0});
    EXPECT_FALSE(m_walker->Grounded());
    EXPECT_NEAR(Feet().y, 1.0f, 0.01f);
}

TEST_F(CapsuleTest, SwitchedOffItNeitherMovesNorIsSeen)
{
    EXPECT_EQ(Physics::CastRay({0, 1, -9}, Vector3::Forward())->collider, m_walker);
    m_walker->SetEnabled(false);
    EXPECT_FALSE(Physics::CastRay({0, 1, -9}, Vector3::Forward()));
    m_walker->Move({0, 0, 5});
    ExpectNear(Feet(), {0, 0, 0}, 0.01f);
    m_walker->SetEnabled(true);
    m_walker->Move({0, 0, 5});
    ExpectNear(Feet(), {0, 0, 5}, 0.01f);
}

TEST_F(CapsuleTest, LeavesWhatItWasPutIntoAndPassesWhatItIgnores)
{
    BoxCollider* crate = MakeBox("crate", {0, 0.5f, 0.5f}, {1, 1, 1});
    m_walker->Move({0, -0.01f, 0});
    // The walker starts overlapping the crate. Freed, its axis is 0.5 + 0.4 from the crate's
    // middle along x or z; 0.01 is allowed for error.
    EXPECT_GE(std::abs(Feet().z - 0.5f) + std::abs(Feet().x), 0.89f);
    crate->IgnoreContacts(*m_walker);
    m_walker->Transform().SetPosition({0, 0, -3});
    Run({0, 0, 0.2f}, 30);
    ExpectNear(Feet(), {0, 0, 3}, 0.02f);
}

TEST_F(CapsuleTest, BodiesBumpIntoIt)
{
    SphereCollider* ball = MakeSphere("ball", {0, 1, -3}, 0.3f);
    auto* body = ball->GetObject()->AddComponent<Rigidbody>();
    body->SetUsesGravity(false);
    body->SetVelocity({0, 0, 8});
    StepPhysics(20);
    // The ball has no probe, so one line appears. It comes as a plain contact because the walker
    // itself did not move, and the walker must not be shoved.
    EXPECT_EQ(TakeStory(), Lines({"walker: contact ball"}));
    EXPECT_LT(ball->Transform().Position().z, 0.0f);
    ExpectNear(Feet(), {0, 0, 0}, 0.01f);
}

} // namespace engine::test
