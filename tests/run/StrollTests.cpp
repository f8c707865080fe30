/*
 * Sends players along the shipped levels to find places that stop or kill them without a visible
 * reason. One test lets a strolling player go the whole way, the other holds a single key near the
 * start until the edge of the road is reached. Both move the game one frame at a time and leave
 * each run before they enter the next.
 */
#include "engine/maths/Random.h"
#include "player/dying/PlayerDeath.h"
#include "support/Shipped.h"
#include "support/StartedRun.h"
#include "support/StrollingPlayer.h"

namespace
{

class LongStrollTest : public StartedRunTest, public testing::WithParamInterface<std::string>
{};

TEST_P(LongStrollTest, NothingEndsARunThatLookedFree)
{
    constexpr int LongestRun = 12'000; // frames: more, and something holds the player
    StartMenus();
    for (const int side : {-1, 1, 0})
    {
        // The same side gives the same seed, so what is drawn from engine::Random begins alike
        // each time the test is run.
        engine::Random::Seed(side);
        EnterRun(GetParam());
        StrollingPlayer player(side);
        for (int frame = 0; World(); ++frame)
        {
            const engine::Vector3 place = World()->m_playerPhysics->Transform().Position();
            // Only a world that is gone counts as a good end. Death or the 12,000th frame is
            // reported with its place, and the break still leads to LeaveRun, so the other sides
            // get their turn.
            if (!GameContext::Instance()->PlayerDeath->IsAlive() || frame == LongestRun)
            {
                ADD_FAILURE() << "at " << place.x << ", " << place.z << ", side " << side;
                break;
            }
            player.Play();
            Step();
        }
        LeaveRun();
    }
}

class LongFirstStepsTest : public LongStrollTest
{
protected:
    static constexpr float Far = 45.0f; // metres: by then they have long come to the road's edge

    /// Where that ends.
    engine::Vector3 HoldFrom(engine::Key key, float from)
    {
        EnterRun(GetParam());
        HeldKeys keys;
        engine::Vector3 place;
        // Stops at 45 metres, at death or after 1000 frames, which is 20 seconds. The caller tells
        // these apart by the distance: less than Far means that the player died or was held up.
        for (int frame = 0; frame < 1000 && place.z < Far && GameContext::Instance()->PlayerDeath->IsAlive(); ++frame)
        {
            ClearTheRoad();
            // The key stays up until the player has come as far as from, and is held from then on.
            keys.Hold(key, place.z >= from);
            Step();
            place = World()->m_playerPhysics->Transform().Position();
        }
        keys.LetGo();
        LeaveRun();
        return place;
    }
};

TEST_P(LongFirstStepsTest, MayLeadAsideAsFarAsTheEdgeWithoutAnEnd)
{
    constexpr float Widest = 14.0f; // metres from the middle
    StartMenus();
    // This level is excused from the check of the width, but its players must still get as far as
    // the others.
    const bool isOpen = GetParam() == "LostProperty"; // ice without an end
    for (const engine::Key key : {engine::Key::A, engine::Key::D})
        for (const float from : {0.0f, 1.0f, 2.0f, 3.0f, 5.0f, 8.0f}) // metres
        {
            // Six starting points for each key, since an obstacle may catch only those who turn
            // aside at a certain spot.
            const engine::Vector3 end = HoldFrom(key, from);
            EXPECT_GE(end.z, Far) << engine::KeyName(key) << " from " << from << " m on ends at " << end.x;
            EXPECT_TRUE(isOpen || std::abs(end.x) < Widest) << "they met no edge, and got to " << end.x;
        }
}

INSTANTIATE_TEST_SUITE_P(LongOn, LongStrollTest, testing::ValuesIn(ShippedStory()));
// The tests belong to the fixture they name, so the strolls are not repeated here although this
// class derives from theirs. It also has its own list of levels.
INSTANTIATE_TEST_SUITE_P(LongOn, LongFirstStepsTest, testing::ValuesIn(ShippedRoads()));

} // namespace
