/*
 * Checks how a dog finds its way: on planks, beside and over walls and barriers, to its prey and
 * back to the player. Most tests start a run, wait until the dog is ahead, place props or zombies
 * by where it is at that moment, then step frame by frame. What they judge is its place, heading,
 * state or pose. Many waits end on either of two outcomes, such as a leap or having passed the
 * obstacle, and the line after them tells which one came; so a dog that does the wrong thing fails
 * at once.
 */
#include "SquadDog.h"

#include "game/triggers/JumpAcross.h"
#include "game/world/Raycasts.h"
#include "support/HeldKeys.h"
#include "zombies/ZombieDamage.h"

#include <algorithm>

namespace
{

/// How dogs find their way, on the road and to their prey.
class DogWayTest : public SquadDogTest
{
protected:
    /// Somebody ahead of the dog, who is far to the left as soon as it is after them.
    void LureAside()
    {
        // The lure is measured from the dog, so it has to have taken its place ahead of the player
        // first.
        ASSERT_TRUE(StepUntil(RunsAhead));
        const engine::Vector3 offset = Dog().Transform().Position() - Player();
        // Call() counts from the player, forward first and sideways second. With the dog 5 m ahead
        // and 1 m to the left, offset is (-1, 0, 5) and the prey stands 19 m ahead and 1 m to the
        // left, which is 14 m straight before the dog.
        ZombieBehaviour& prey = Call(offset.z + 14.0f, offset.x);
        ASSERT_TRUE(StepUntil([] { return Dog().State() == CompanionState::AttackingZombieMoving; }));
        // Moved only after the dog has set out, so that it chooses prey that stands in its own
        // lane. The prey was called with no speed.
        prey.Transform().SetPosition(prey.Transform().Position() - 8.0f * engine::Vector3::Right());
    }
    static void TakeFencesAway()
    {
        // With the fences in place the Mongrel gives up prey lured aside, as
        // LetsGoOfWhoeverStandsBeyondAFenceAlongTheRoad checks. Tests about the chase itself
        // therefore call this before LureAside().
        for (const JumpAcross* fence : engine::FindComponents<JumpAcross>())
            fence->GetObject()->SetActive(false);
    }
    /// Twenty metres along the road.
    static void BuildWall(const engine::Vector3& start) { Place("Tiles/StoneWallRow", start); }
    /// By such a wall, with the dog beyond it. Tells where it begins.
    static engine::Vector3 PartFromPlayer()
    {
        // With the dog at (-1, 0, 50) the wall begins at (-3, 0, 48) and runs to z = 68. The dog
        // then goes to (-5, 0, 50): 4 m to the left of where it was, 2 m beyond the wall and 2 m
        // past its beginning, with 18 m of it still ahead.
        const engine::Vector3 wall = Dog().Transform().Position() - engine::Vector3(2.0f, 0.0f, 2.0f);
        BuildWall(wall);
        Dog().Transform().SetPosition(wall + engine::Vector3(-2.0f, 0.0f, 2.0f));
        return wall;
    }
    /// Ahead of the dog. They are 2.6 m wide.
    static engine::Vector3 LaySandbags(float aside)
    {
        // Eight metres leave the dog a stretch of road in which to notice them. A negative aside
        // lays them to its left.
        const engine::Vector3 place = Dog().Transform().Position() + engine::Vector3(aside, 0.0f, 8.0f);
        Place("Props/Sandbags", place);
        return place;
    }
};

TEST_F(DogWayTest, KeepsToThePlanksFromTheirBeginningToTheirEnd)
{
    // No band and no abilities, just the dog, so nobody else's shots decide where it runs.
    Run({}, {}, "Level10", "Mastiff");
    const auto isFirm = [](const engine::Vector3& place) { return !Utils::IsGroundUnderwater(place); };
    int framesOnPlanks = 0, framesBeside = 0;
    for (int frame = 0; frame < 2500; ++frame)
    {
        Step();
        // While it bites or leaps it may be anywhere, so such frames count for neither side.
        if (!Dog().IsRunning())
            continue;
        const engine::Vector3 dog = Dog().Transform().Position();
        const engine::Vector3 player = Player();
        // Planks are where the ground in the player's lane is firm but 6 m to the right is under
        // water. Both places are looked up at the dog's z, not the player's, because the dog may
        // already be on the planks, or past them, while the player is not.
        const bool hasPlanks = isFirm({player.x, player.y, dog.z}) && !isFirm({player.x + 6.0f, player.y, dog.z});
        framesOnPlanks += hasPlanks && isFirm(dog);
        framesBeside += hasPlanks && !isFirm(dog);
    }
    // Without this lower bound a level with no planks at all would pass the next check. The 200
    // frames allowed there are 4 seconds of the 50 that are run.
    EXPECT_GT(framesOnPlanks, 1000);
    EXPECT_LT(framesBeside, 200) << "it comes back from whom it has bitten in the water";
}

/// On whose planks stand the posts of a weir.
TEST_F(DogWayTest, RunsBetweenPostsWithoutFallingIntoTheWater)
{
    Run({}, {}, "Level11", "ChurchGrim");
    // Just the stretch from 100 m to 150 m is judged; what happens on the way there does not
    // count.
    ASSERT_TRUE(StepUntil([] { return Player().z > 100.0f; }));
    int framesInWater = 0;
    // A running dog lower than 0.4 m below zero counts as having fallen in. A single such frame
    // fails the test.
    for (; Player().z < 150.0f; Step()) // it may step aside before one of the dead
        framesInWater += Dog().IsRunning() && !Dog().IsDodging() && Dog().Transform().Position().y < -0.4f;
    EXPECT_EQ(framesInWater, 0);
}

TEST_F(DogWayTest, TurnsBackSmoothlyWhenSomebodyElseKillsItsPreyFarAside)
{
    Run({}, {}, "Country", "Mongrel");
    TakeFencesAway();
    LureAside();
    // A sideways part of -0.4 means that it has turned about 24 degrees to the left. Before that
    // there would be no turn back worth measuring.
    ASSERT_TRUE(StepUntil([] {
        return Dog().State() == CompanionState::AttackingZombieMoving && Dog().Transform().Forward().x < -0.4f;
    }));
    const float start = Dog().Transform().Position().x;
    const float heading = Dog().Transform().Forward().x;
    // Takes the prey away while the dog is still on its way to it.
    KeepRoadEmpty();
    Step(2);
    ASSERT_TRUE(Dog().IsRunning());
    // Both values are negative. From a heading of -0.5 it must still be below -0.25 two frames
    // later; a dog that snapped round to face the road would be near 0.
    EXPECT_LT(Dog().Transform().Forward().x, heading / 2.0f);
    float farthest = start;
    // Left is negative, so the smallest x is the farthest point. Within 2 seconds its turn may
    // carry it less than 3 m further out.
    for (int frame = 0; frame < 100; ++frame, Step())
        farthest = std::min(farthest, Dog().Transform().Position().x);
    EXPECT_GT(farthest, start - 3.0f);
}

TEST_F(DogWayTest, GallopsAsSoonAsItLeavesItsPrey)
{
    RunWith("GermanShepherd");
    ASSERT_TRUE(StepUntil(RunsAhead));
    // In the dog's own lane, so that it need not swerve and loses no speed by turning.
    Call(26.0f, Dog().Transform().Position().x - Player().x);
    ASSERT_TRUE(StepUntil([] { return Poses("Maul"); }));
    ASSERT_TRUE(StepUntil([] { return Dog().IsRunning(); }));
    // Two frames are all it gets: the speed shown by the animator has to be that of a gallop at
    // once, not grow from a standstill.
    Step(2);
    EXPECT_GT(Dog().Animator()->GetFloat(CompanionBehaviour::PARAM_SPEED), 7.0f);
}

TEST_F(DogWayTest, LeavesItsPreyWhenTheRunEnds)
{
    RunWith("GermanShepherd");
    Call(25.0f);
    ASSERT_TRUE(StepUntil([] { return Poses("Maul"); }));
    // Raised by hand in the middle of a bite, since the end of the run must break off the mauling
    // and not wait for it to finish. Afterwards the dog stands still, and a second later it sits.
    Game().GameModeManager->OnRunCompleted.Raise();
    Step(2);
    EXPECT_FALSE(Poses("Maul"));
    ASSERT_TRUE(StepUntil([] { return Dog().State() == CompanionState::EndOfLevelStill; }));
    Wait(1.0f);
    EXPECT_TRUE(Poses("Sit"));
}

TEST_F(DogWayTest, RunsOnWhileSomebodyFarAheadIsShotAt)
{
    RunWith("Mongrel");
    ASSERT_TRUE(StepUntil(RunsAhead));
    ZombieBehaviour& zombie = Call(40.0f, Dog().Transform().Position().x - Player().x);
    int framesAtRest = 0;
    for (int frame = 0; frame < 50; ++frame)
    {
        // A graze in each of the 50 frames keeps the zombie under fire for a whole second, with
        // damage of just 0.01 a time.
        DamageInfo graze;
        graze.damageAmount = 0.01f;
        Game().ZombieDamage->WeaponDamageZombie(*zombie.GetObject(), graze);
        const float before = Dog().Transform().Position().z;
        Step();
        // Less than 0.02 m in a frame of 0.02 s is slower than 1 m/s, which counts as standing.
        // The place is read right before Step(), so each frame is judged alone.
        framesAtRest += Dog().Transform().Position().z < before + 0.02f;
    }
    EXPECT_EQ(framesAtRest, 0);
}

TEST_F(DogWayTest, LetsGoOfWhoeverStandsBeyondAFenceAlongTheRoad)
{
    Run({}, {}, "Country", "Mongrel");
    // The fences stay this time. The prey is suddenly on the far side of one that runs along the
    // road, and within two frames the dog must have no target.
    LureAside();
    Step(2);
    EXPECT_FALSE(Dog().HasAttackTarget()) << "it leaps only over what lies across";
}

TEST_F(DogWayTest, HuntsAlsoPastTheEndOfABarrier)
{
    Run({}, {}, "Country", "Mongrel");
    TakeFencesAway();
    LureAside();
    // With the dog at (0, 0, 10) and the prey at (-8, 0, 24) the middle is (-4, 0, 17), and the
    // barrier goes to (-5.3, 0, 18.1). It is near their line but shifted along it, so that the way
    // leads past its end and the target must be kept.
    const engine::Vector3 middle =
        Lerp(Dog().Transform().Position(), Dog().ZombieAttackTarget()->Transform().Position(), 0.5f);
    StandBarrier(middle + engine::Vector3(-1.3f, 0.0f, 1.1f));
    Step(2);
    EXPECT_TRUE(Dog().HasAttackTarget());
}

TEST_F(DogWayTest, RunsBesideAWallThatBeginsInItsLane)
{
    Run({}, {}, "Country", "Mongrel");
    KeepRoadEmpty();
    ASSERT_TRUE(StepUntil(RunsAhead));
    // The end of the wall is 0.3 m left of the dog's line, too close for it to run straight on. It
    // has to move over to the right, the side on which the loop below expects it.
    const engine::Vector3 wall = Dog().Transform().Position() + engine::Vector3(-0.3f, 0.0f, 12.0f);
    BuildWall(wall);
    ASSERT_TRUE(StepUntil([&] { return Dog().Transform().Position().z > wall.z; }));
    // Follows it along the whole 20 m of the wall: it must stay more than 0.5 m to the right and
    // never leap.
    while (Dog().Transform().Position().z < wall.z + 20.0f)
    {
        ASSERT_GT(Dog().Transform().Position().x, wall.x + 0.5f);
        ASSERT_FALSE(IsLeaping());
        Step();
    }
}

TEST_F(DogWayTest, StaysOnThePlayersSideOfAHedgeAlongTheField)
{
    // A fixed x in the level, not a distance from the player, who is steered left all the while
    // and draws the dog towards the hedge.
    constexpr float Hedge = -11.5f; // metres aside
    Run({}, {}, "Level01", "Mongrel");
    HeldKeys keys;
    keys.Hold(engine::Key::A, true);
    int framesBeyond = 0;
    for (; Player().z < 300.0f; Step())
        framesBeyond += Dog().IsRunning() && Dog().Transform().Position().x < Hedge;
    EXPECT_LT(framesBeyond, 200) << "it comes back from whom it has bitten there";
}

TEST_F(DogWayTest, LeapsOverTheWallThatPartsItFromThePlayer)
{
    Run({}, {}, "Country", "Mongrel");
    KeepRoadEmpty();
    ASSERT_TRUE(StepUntil(RunsAhead));
    const engine::Vector3 wall = PartFromPlayer();
    // Stops in the first frame in which the dog is back across the line of the wall. It must be in
    // the air just then; one that ran round the end or through the stones would not be.
    ASSERT_TRUE(StepUntil([&] { return Dog().Transform().Position().x > wall.x; }));
    EXPECT_TRUE(IsLeaping());
}

TEST_F(DogWayTest, DraughtRunsThroughWalls)
{
    Run({}, {}, "Country", "Draught");
    KeepRoadEmpty();
    ASSERT_TRUE(StepUntil(RunsAhead));
    const engine::Vector3 wall = PartFromPlayer();
    // Waits until 0.7 m past the wall and not just to its line, so that a leap begun late, inside
    // the wall, would be noticed too.
    ASSERT_TRUE(StepUntil([&] { return IsLeaping() || Dog().Transform().Position().x > wall.x + 0.7f; }));
    EXPECT_FALSE(IsLeaping());
}

TEST_F(DogWayTest, LeapsOnItsWayToItsPreyToo)
{
    Run({}, {}, "Country", "Mongrel");
    ASSERT_TRUE(StepUntil(RunsAhead));
    const engine::Vector3 offset = Dog().Transform().Position() - Player();
    Call(offset.z + 18.0f, offset.x);
    ASSERT_TRUE(StepUntil([] { return Dog().State() == CompanionState::AttackingZombieMoving; }));
    // Laid across the way by the quarter turn, between the dog and prey that was called 18 m
    // before it.
    Place("Props/FallenTrunk", Dog().Transform().Position() + engine::Vector3(0.0f, 0.0f, 8.0f), 90.0f);
    // A dog that reaches its prey without a leap changes its state, which ends the wait and fails
    // the next line.
    EXPECT_TRUE(StepUntil([] { return IsLeaping() || Dog().State() != CompanionState::AttackingZombieMoving; }));
    EXPECT_TRUE(IsLeaping());
}

TEST_F(DogWayTest, BitesWhoeverStandsRightBehindWhatItLeapsOver)
{
    Run({}, {}, "Country", "Mongrel");
    ASSERT_TRUE(StepUntil(RunsAhead));
    const engine::Vector3 offset = Dog().Transform().Position() - Player();
    Call(offset.z + 14.0f, offset.x);
    ASSERT_TRUE(StepUntil([] {
        // Reports something to leap over before each look at the state, up to the very frame in
        // which it bites. The bite has to win: five frames later no leap may be playing.
        Dog().OnJumpableCollision();
        return Dog().State() == CompanionState::AttackingZombie;
    }));
    Step(5);
    EXPECT_FALSE(IsLeaping());
}

TEST_F(DogWayTest, LeapsAlsoWhileItWaitsForThePlayer)
{
    RunWith("Mongrel");
    KeepRoadEmpty();
    ASSERT_TRUE(StepUntil(RunsAhead));
    // So far ahead it slows down to let the player catch up. With the player at 8 m/s the wait
    // below ends once the dog is slower than 4.8 m/s; then the barrier is set 5 m before it.
    Dog().Transform().SetPosition(Dog().Transform().Position() + engine::Vector3(0.0f, 0.0f, 20.0f));
    ASSERT_TRUE(StepUntil([] { return Dog().ForwardSpeed() < 0.6f * Game().PlayerMovement->Speed(); }));
    const engine::Vector3 place = Dog().Transform().Position() + engine::Vector3(0.0f, 0.0f, 5.0f);
    StandBarrier(place);
    ASSERT_TRUE(StepUntil([&] { return IsLeaping() || Dog().Transform().Position().z > place.z; }));
    EXPECT_TRUE(IsLeaping());
}

TEST_F(DogWayTest, LeapsOverSandbags)
{
    RunWith("Mongrel");
    KeepRoadEmpty();
    ASSERT_TRUE(StepUntil(RunsAhead));
    const engine::Vector3 place = LaySandbags(0.0f);
    ASSERT_TRUE(StepUntil(IsLeaping));
    // Looked at in the first frame of the leap, which must begin within 3 m of the sandbags and
    // not somewhere earlier on the road.
    EXPECT_NEAR(Dog().Transform().Position().z, place.z, 3.0f);
}

TEST_F(DogWayTest, LeapsOverNothingThatLiesBesideItsWay)
{
    RunWith("Mongrel");
    KeepRoadEmpty();
    ASSERT_TRUE(StepUntil(RunsAhead));
    // More than half of their width of 2.6 m to the left of the dog's line.
    const engine::Vector3 place = LaySandbags(-1.8f);
    EXPECT_TRUE(StepUntil([&] { return IsLeaping() || Dog().Transform().Position().z > place.z; }));
    EXPECT_FALSE(IsLeaping());
}

TEST_F(DogWayTest, ComesBackFromPreyFarAside)
{
    Run({}, {}, "Country", "Draught");
    // The fences are left standing, yet this dog has to get as far as biting, unlike the Mongrel,
    // which gives up.
    LureAside();
    ASSERT_TRUE(StepUntil([] { return Dog().State() == CompanionState::AttackingZombie; }));
    ASSERT_TRUE(StepUntil([] { return Dog().IsRunning(); }));
    const float start = Dog().Transform().Position().x;
    // Makes sure that it is really far out when it lets go; from beside the player there would be
    // nothing to come back from.
    ASSERT_LT(start, Player().x - 5.0f);
    Wait(0.1f);
    EXPECT_GT(Dog().Transform().Position().x, start);
}

/// It looks back as it lets the player come nearer.
TEST_F(DogWayTest, DraughtDoesNotLeapOverWhatItHasPassed)
{
    RunWith("Draught");
    ASSERT_TRUE(StepUntil(RunsAhead));
    Dog().Transform().SetPosition(Player() + engine::Vector3(-2.0f, 0.0f, 25.0f));
    // Turned to within about 26 degrees of straight back.
    ASSERT_TRUE(StepUntil([] { return Dog().Transform().Forward().z < -0.9f; }));
    // Half a metre nearer to the player: in front of its nose as it looks back, but already behind
    // it on the road. It must then run 4 m on without a leap.
    const engine::Vector3 place = Dog().Transform().Position() - engine::Vector3(0.0f, 0.0f, 0.5f);
    StandBarrier(place);
    ASSERT_TRUE(StepUntil([&] { return IsLeaping() || Dog().Transform().Position().z > place.z + 4.0f; }));
    EXPECT_FALSE(IsLeaping());
}

} // namespace
