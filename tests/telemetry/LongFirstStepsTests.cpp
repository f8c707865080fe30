#include "game/GameModeManager.h"
#include "player/running/PlayerCollisionHandler.h"
#include "support/NewPlayer.h"
#include "support/StartedRun.h"
#include "telemetry/WrittenEvents.h"
#include "tutorial/NUFManager.h"

#include <gmock/gmock.h>

using testing::AllOf;
using testing::HasSubstr;
using testing::StartsWith;

namespace
{

/// As the tutorial leads: the game begins with a run, and then the first weapon is built.
class LongFirstSteps : public StartedRunTest
{
protected:
    LongFirstSteps() : StartedRunTest({.tutorial = true}) { TakeEvents(); }

    void PlayUntil(NUFStep step)
    {
        constexpr int longest = 15'000; // frames
        StartGame();
        NewPlayer player(*this);
        for (int frame = 0; frame < longest; ++frame)
        {
            player.Play();
            if (!GameContext::Initialised())
                continue;
            if (GameContext::Instance()->NUFManager->CurrentNUFStep() >= step)
                return;
            if (World() && World()->m_loaded)
                GameContext::Instance()->GameModeManager->m_playerCollisionHandler->SetDebugInvincible(true);
        }
        FAIL() << "the player is stuck in " << TopScreen();
    }
};

TEST_F(LongFirstSteps, AreToldFromTheStartToTheFirstWeapon)
{
    PlayUntil(NUFStep::FirstPreRunEquip);
    m_engine->Quit();
    while (!m_engine->HasEnded())
        Step();
    std::vector<std::string> events = TakeEvents();
    std::erase_if(events, [](const std::string& event) { // how many, depends on the stars
        return event.starts_with("Currency Gained") || event.starts_with("Progress");
    });
    EXPECT_THAT(events,
                testing::ElementsAre(
                    AllOf(StartsWith("Load:"), HasSubstr("LoadType=Boot, LoadDetail=Initial")),
                    AllOf(StartsWith("Level Start:"), HasSubstr("WorldIndex=1, LevelIndex=1")),
                    StartsWith("User Info:"), "Timer: Name=Load_Story_1.1_Level01, Seconds=#",
                    AllOf(StartsWith("Load:"), HasSubstr("LoadType=Story, LoadDetail=Level01")),
                    AllOf(StartsWith("Level End:"), HasSubstr("ov:SurvivedAttemptsOnThisLevel=1")),
                    "Experiment: Name=FPS_Story_1.1_Level01, Frames=#, Seconds=#", "Timer: Name=Load_Menu, Seconds=#",
                    AllOf(StartsWith("Level Up:"), HasSubstr("Level=1, SubjectID=13, SubjectType=Weapon, "
                                                             "SubjectAcquiredThisSession=True"))));
}

} // namespace
