/*
 * Steers a player off the road in many ways and checks that the land holds them. A steering is a
 * function from seconds to a side; Stray asks it once a frame, turns the answer into held keys and
 * records in m_end where and how the run ended. Zombies are cleared away and the player is
 * invincible, so that the ground alone decides.
 */
#include "player/dying/PlayerDeath.h"
#include "player/running/PlayerCollisionHandler.h"
#include "support/HeldKeys.h"
#include "support/Shipped.h"
#include "support/StartedRun.h"

#include <cmath>
#include <functional>
#include <utility>

using engine::Key;

namespace
{

/// Somebody alone on the road, who does not keep to it.
class StrayTest : public StartedRunTest, public testing::WithParamInterface<std::string>
{
protected:
    using Steering = std::function<int(float seconds)>; // −1 is left, 1 right

    // One side until the time is up, then straight on. The values are captured as copies, so the
    // function can outlive this call.
    static Steering Hold(int side, float seconds)
    {
        return [=](float now) { return now < seconds ? side : 0; };
    }
    // Changes sides at equal intervals: with 3 seconds it is side from 0 to 3, the other from 3 to
    // 6, and then it starts again.
    static Steering Weave(int side, float seconds)
    {
        return [=](float now) { return std::fmod(now, 2.0f * seconds) < seconds ? side : -side; };
    }

    struct End
    {
        bool arrived = false;
        engine::Vector3 place;
        int jolts = 0; // frames in which the player is thrown up or down
    };

    /// To the end, wherever that is.
    void Stray(const Steering& steering)
    {
        constexpr float Lowest = -5.0f; // metres: every road lies higher
        constexpr float Jolt = 0.1f;    // metres
        constexpr int LongestRun = 12'000;
        EnterRun(GetParam());
        World()->m_playerPhysics->GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
        const auto context = GameContext::Instance();
        HeldKeys keys;
        // Starts from the real place, so the first frame has a rise of 0 and no jolt.
        m_end = {.place = World()->m_playerPhysics->Transform().Position()};
        float rise = 0.0f;
        // Ends when the world is gone, which means arrival, or when the player has died. The limit
        // of 12,000 frames is 240 seconds.
        for (int frame = 0; World() && context->PlayerDeath->IsAlive(); ++frame)
        {
            ASSERT_LT(frame, LongestRun);
            const engine::Vector3 place = World()->m_playerPhysics->Transform().Position();
            ASSERT_GT(place.y, Lowest) << "fell out of the world at " << place.x << ", " << place.z;
            // The inner exchange stores the new place and gives the last one, the outer does the
            // same for the rise. A jolt is a sudden change of rise, not a slope: heights of 0, 0,
            // 0.3 and 0.3 give rises of 0, 0, 0.3 and 0, so two jolts, while a steady climb gives
            // none once it is under way.
            const float riseBefore = std::exchange(rise, place.y - std::exchange(m_end.place, place).y);
            m_end.jolts += std::abs(rise - riseBefore) > Jolt;
            ClearTheRoad();
            const int side = steering(static_cast<float>(frame) * 0.02f);
            // Both keys are set in each frame, so side 0 lets go of both.
            keys.Hold(Key::A, side < 0);
            keys.Hold(Key::D, side > 0);
            Step();
        }
        m_end.arrived = !World();
        keys.LetGo();
        LeaveRun();
    }
    void Stray(const std::vector<Steering>& ways)
    {
        StartMenus();
        for (size_t way = 0; way < ways.size(); ++way)
        {
            SCOPED_TRACE("way " + std::to_string(way));
            // A failed ASSERT leaves only the inner Stray. This passes it on, so the remaining
            // ways are not tried after it.
            ASSERT_NO_FATAL_FAILURE(Stray(ways[way]));
        }
    }

    End m_end;
};
// A type of its own lets the longer tests be instantiated under another name than the short one.
class LongStrayTest : public StrayTest
{};

TEST_P(StrayTest, WhoeverLeavesTheRoadStaysOnTheLand)
{
    Stray({Hold(-1, 4.0f), Hold(1, 4.0f)});
}

TEST_P(LongStrayTest, StaysOnTheLandInOtherWaysToo)
{
    // Two sides, with three ways of holding and three of weaving each: twelve runs for every
    // level.
    std::vector<Steering> ways;
    for (const int side : {-1, 1})
    {
        for (const float seconds : {2.0f, 3.0f, 6.0f})
            ways.push_back(Hold(side, seconds));
        for (const float seconds : {3.0f, 6.0f, 9.0f})
            ways.push_back(Weave(side, seconds));
    }
    Stray(ways);
}

TEST_P(LongStrayTest, ArrivesUnshakenWithAKeyHeldAllTheWay)
{
    StartMenus();
    for (const int side : {-1, 1})
    {
        // 1000 seconds is more than the longest run allowed, so the key is held to the end.
        ASSERT_NO_FATAL_FAILURE(Stray(Hold(side, 1000.0f)));
        EXPECT_TRUE(m_end.arrived) << "held at " << m_end.place.x << ", " << m_end.place.z;
        EXPECT_LT(m_end.jolts, 20) << "a kerb here and there may shake them; side " << side;
    }
}

INSTANTIATE_TEST_SUITE_P(On, StrayTest, testing::ValuesIn(ShippedStory()));
INSTANTIATE_TEST_SUITE_P(LongOn, LongStrayTest, testing::ValuesIn(ShippedStory()));

} // namespace
