#include "content/dailymode/DailyModeDefinitions.h"
#include "liveops/challenges/ChallengeManager.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "online/GameClock.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/PractisedPlayer.h"
#include "support/RandomPlayer.h"
#include "support/StartedGame.h"

#include <gmock/gmock.h>

namespace
{

/// Every road of the daily mode. Nobody dies on it, so that it shows whether its last goal can be counted and leads to
/// its prize; how hard it is, bench_DailyRoads tells.
class LongDailyRoads : public StartedGameTest, public testing::WithParamInterface<int>
{
protected:
    LongDailyRoads() : StartedGameTest({.frame = 1.0f / 30}) { StartMenus(); }
    ~LongDailyRoads() override { EXPECT_THAT(m_errors, testing::IsEmpty()); }

    static constexpr int Goals = 3;

    /// Which also says how many of the dead come.
    static int GoalsReached() { return World()->m_challengeManager->GetNumOfChallengesComplete(); }
};

TEST_P(LongDailyRoads, LeadToTheirLastGoal)
{
    Profile().SetValue(ProfileKeys::DailyModePrevDefinition,
                       DailyModeDefinition::DayProfileValue{Utils::GetCurrentDate(), GetParam()}.Serialize());
    CompetitiveEndgameModeManager::Instance()->m_hasShownBorrowedWeaponPopup = true;
    UI().Trigger("FrameDailyOnClick");
    WaitForScreen("DailyMode");
    Click("DailyMode/Play");
    WaitForLevel();
    World()->m_playerMovement->GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
    World()->m_playerMovement->SetDisableFlatWallDeath(true);
    PractisedPlayer player;
    WayAround wayAround;
    for (int frame = 0; frame < 20'000 && GoalsReached() < Goals; ++frame)
    {
        player.Play();
        wayAround.Check();
        Step();
    }
    player.LetGo();
    Hit({engine::Key::Escape});
    Click("PauseMenu/Quit");
    Click("PopupGeneralMessage/Second");
    WaitForScreen("DailyModeResults");
    EXPECT_EQ(Profile().GetValue(ProfileKeys::DailyModeProgress).ToInt32(), Goals);
}

INSTANTIATE_TEST_SUITE_P(Long, LongDailyRoads, testing::Range(0, 13));

} // namespace
