/*
 * Checks that the band does not block the player's view of the road. One test reads how much of a
 * soldier is drawn at a given distance; the others stand houses on the left and count the frames
 * in which somebody runs in the way. They allow a few such frames, since changing sides takes
 * time.
 */
#include "SquadRun.h"

#include "engine/picture/ContactShade.h"
#include "engine/picture/Renderer.h"

#include <algorithm>
#include <cmath>

namespace
{

class FadesBeforeEyesTest : public SquadRunTest
{
protected:
    /// Of the first soldier's models, once that stands there, seen from the player.
    static float ShareSeenAt(SteppedGame& game, const engine::Vector3& offset)
    {
        CompanionBehaviour& soldier = *Squad().Companions.front();
        // Paused, so that it stays where it is put while the one frame is stepped that updates its
        // material.
        soldier.SetCompanionPaused(true);
        soldier.Transform().SetPosition(Player() + offset);
        game.Step();
        const engine::Material& material =
            *soldier.ModelNode()->GetComponentInChildren<engine::Renderer>()->SharedMaterial();
        // A material without the keyword is drawn whole, which counts as 1.
        return material.HasKeyword("FADES") ? material.Values().GetFloat("_DitherValue") : 1.0f;
    }
    // Ten metres wide around -6.5, so solid from -11.5 to -1.5, which takes the left side from the
    // band.
    static void StandHousesOnTheLeft() { StandProp({-6.5f, 2.0f, 0.0f}, {10.0f, 4.0f, 1000.0f}); }
};

TEST_F(FadesBeforeEyesTest, WhoeverRunsRightBeforeThePlayerLetsThemSeeTheRoad)
{
    Run({}, {"Mason"});
    Wait(3.0f);
    EXPECT_LT(ShareSeenAt(*this, {0.0f, 0.0f, 0.5f}), 0.1f);
    EXPECT_EQ(ShareSeenAt(*this, {0.0f, 0.0f, 2.0f}), 1.0f) << "nobody dissolves in full view";

    const auto* shade = Squad().Companions.front()->GetComponentInChildren<engine::ContactShade>();
    ASSERT_TRUE(shade);
    EXPECT_FALSE(shade->SharedMaterial()) << "a soft spot is not painted like a model";
}

TEST_F(FadesBeforeEyesTest, WhoeverHasNoRoomOnTheirSideOfThePlayerGoesToTheOther)
{
    Run({}, {"Mason"});
    StandHousesOnTheLeft();
    int framesInTheWay = 0, framesAhead = 0;
    for (int frame = 0; frame < 800; ++frame)
    {
        Step();
        const engine::Vector3 offset = Squad().Companions.front()->Transform().Position() - Player();
        // The first 2 seconds are for changing sides. The count ahead begins after 8, and shows
        // that they did not just stay behind.
        framesInTheWay += frame > 100 && offset.z > 0.0f && std::abs(offset.x) < 1.5f;
        framesAhead += frame > 400 && offset.z > 0.0f;
    }
    EXPECT_LT(framesInTheWay, 50);
    EXPECT_GT(framesAhead, 200);
}

TEST_F(FadesBeforeEyesTest, WhoeverGoesToTheOtherSideDoesNotHideWhomeverRunsThere)
{
    Run({}, {"Mason", "Cutter"});
    StandHousesOnTheLeft();
    int framesInLine = 0;
    for (int frame = 0; frame < 800; ++frame)
    {
        Step();
        const engine::Vector3 first = Squad().Companions[0]->Transform().Position() - Player();
        const engine::Vector3 second = Squad().Companions[1]->Transform().Position() - Player();
        // Equal x / z means one line of sight: (-1, 4) and (-2, 8) both give -0.25. The test for z
        // comes first, so nothing is divided by zero.
        framesInLine += std::min(first.z, second.z) > 0.0f && std::abs(first.x / first.z - second.x / second.z) < 0.1f;
    }
    EXPECT_LT(framesInLine, 50);
}

} // namespace
