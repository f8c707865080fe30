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
        engine::Random::Seed(side);
        EnterRun(GetParam());
        StrollingPlayer player(side);
        for (int frame = 0; World(); ++frame)
        {
            const engine::Vector3 place = World()->m_playerPhysics->Transform().Position();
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

INSTANTIATE_TEST_SUITE_P(LongOn, LongStrollTest, testing::ValuesIn(ShippedStory()));

} // namespace
