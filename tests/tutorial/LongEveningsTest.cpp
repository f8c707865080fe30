#include "profile/PlayerProfile.h"
#include "support/BrowsingPlayer.h"
#include "support/SteppedGame.h"

#include <gmock/gmock.h>

#include <set>

namespace
{

/// What is done on one evening may be in the way of the next one's lessons, so all are played in one game.
TEST(LongEvenings, LeadOnWhoeverLooksAtEverythingInBetween)
{
    constexpr int Evenings = 6;
    constexpr int LongestEvening = 10'000; // frames
    SteppedGame game({.online = true, .tutorial = true});
    BrowsingPlayer player(game);
    std::string words;
    player.OnRead = [&words](const std::string& read) { words = read; };
    std::set<std::string> pages;
    const auto playsUntil = [&](bool isRunning) {
        const auto isOver = [isRunning] { return (SteppedGame::TopScreen() == "Game") == isRunning; };
        for (int frame = 0; frame < LongestEvening && !isOver(); ++frame)
        {
            player.Play();
            pages.insert(SteppedGame::TopScreen());
        }
        return isOver();
    };

    game.StartGame();
    player.WinRun();
    for (int evening = 1; evening <= Evenings; ++evening)
    {
        pages.clear();
        ASSERT_TRUE(playsUntil(false) && playsUntil(true))
            << "stuck on " << SteppedGame::TopScreen() << " on evening " << evening << ", last told: " << words;
        EXPECT_EQ(SteppedGame::Profile().GetNumStoryStagesCompleted(), evening);
        EXPECT_THAT(pages, testing::IsSupersetOf({"HamburgerMenu", "ArmoryWeaponDetails", "ArmoryCompanionDetails"}));
        player.WinRun();
    }
}

} // namespace
