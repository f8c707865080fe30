#include "engine/maths/Random.h"
#include "player/dying/PlayerDeath.h"
#include "support/Shipped.h"
#include "support/StartedRun.h"
#include "support/StrollingPlayer.h"

namespace
{

using LongStrollTest = StartedRunTest;

TEST_F(LongStrollTest, NothingEndsARunThatLookedFree)
{
    StartMenus();
    for (const std::string& level : ShippedStory())
        for (const int side : {-1, 1, 0})
        {
            engine::Random::Seed(side);
            EnterRun(level);
            StrollingPlayer player(side);
            while (World())
            {
                const engine::Vector3 place = World()->m_playerPhysics->Transform().Position();
                if (!GameContext::Instance()->PlayerDeath->IsAlive())
                {
                    ADD_FAILURE() << level << " at " << place.x << ", " << place.z << ", side " << side;
                    break;
                }
                player.Play();
                Step();
            }
            LeaveRun();
        }
}

} // namespace
