#include "liveops/EventTracks.h"
#include "liveops/events/SurvivalEventManager.h"
#include "menus/PlayedStage.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/money/CurrencyHandler.h"
#include "support/MenuTour.h"
#include "support/StartedGame.h"

#include <gmock/gmock.h>

using engine::Key;
using testing::IsSupersetOf;

namespace
{

/// A player whom the story has brought far enough, and nobody who answers on the web.
class SideStoryTest : public StartedGameTest
{
protected:
    explicit SideStoryTest(int stagesWon) : StartedGameTest({.frame = 1.0f / 30})
    {
        StartMenus();
        MenuTour::WinStages(stagesWon, 1);
        Profile().SetValue(ProfileKeys::NextSideStoryUnlockPopUpIndex, 3);
        Profile().Flush();
        Restart();
    }
    ~SideStoryTest() override { EXPECT_THAT(m_errors, testing::IsEmpty()); }

    static int Gold() { return GameContext::Instance()->CurrencyHandler->Get(CurrencyType::Premium); }
    static int Stage()
    {
        return GameContext::Instance()->SurvivalEventManager->SideStoryEventProgress().CurrentStage();
    }

    void Open()
    {
        Click("Hub/SideStories");
        WaitForScreen("SideStorySelect");
        Step(60);
    }
    void ExpectNoNewsOnMap()
    {
        Restart();
        Click("Hub/Story");
        WaitForScreen("StageSelect");
        for (int look = 0; look < 10; ++look) // there may be other things to tell
        {
            ASSERT_NO_FATAL_FAILURE(GoOnTo("StageSelect"));
            Step(60);
        }
        EXPECT_THAT(m_seen, testing::Not(testing::Contains("SideStoryUnlock")));
    }
    void StartStage()
    {
        WaitForScreen("EventStageSelect");
        Click("Play");
        MenuTour::ArmAndPlay(*this);
        WaitForLevel();
    }
    void StartAgain()
    {
        const engine::Ref<WorldManager> before = World();
        Hit({Key::Escape});
        Click("PauseMenu/Restart");
        ASSERT_TRUE(StepUntil([&] { return !before; }));
        WaitForLevel();
        Step(20);
    }
    /// Takes the main button of whatever comes.
    void GoOnTo(std::string_view screen)
    {
        for (int wait = 0; TopScreen() != screen; ++wait)
        {
            ASSERT_LT(wait, 200) << "stuck on " << TopScreen();
            m_seen.push_back(TopScreen());
            Agree();
            Step(15);
            StepUntil([] { return !UI().IsChangingPhase(); });
        }
    }

    std::vector<std::string> m_seen;
};

class HouseCalls : public SideStoryTest
{
protected:
    HouseCalls() : SideStoryTest(4) {}

    /// Who jumps to the end may stand where one should be.
    void ForgetCrates()
    {
        std::erase_if(m_errors, [](const std::string& line) { return line.find("weapon crate") != line.npos; });
    }
    void SeeAllPrizes()
    {
        for (int wait = 0; Stage() >= 0; ++wait)
        {
            ASSERT_LT(wait, 50) << "the story cannot be played anew";
            Step(15);
            ASSERT_NO_FATAL_FAILURE(GoOnTo("SideStorySelect"));
        }
    }
};

TEST_F(HouseCalls, IsPlayedToItsLastPrizeWithoutTheWebAndPaysOnce)
{
    const int before = Gold();
    Open();
    Click("SideStorySelect/Content/Below/Enter");
    for (int stage = 0; stage < 3; ++stage)
    {
        StartStage();
        Step(20);
        if (stage == 1)
            ASSERT_NO_FATAL_FAILURE(StartAgain());
        MenuTour::Arrive();
        WaitForScreen("EventStageResults");
        ForgetCrates();
        ASSERT_NO_FATAL_FAILURE(GoOnTo(stage < 2 ? "EventStageSelect" : "SideStorySelect"));
    }
    ASSERT_NO_FATAL_FAILURE(SeeAllPrizes());
    EXPECT_THAT(m_seen, IsSupersetOf({"CompanionReveal", "WeaponBuildPopup", "GenericRewardPopup"}));
    EXPECT_EQ(Gold(), before + 100);

    Profile().SetValue(ExtensionMethods::EventCurrentLevelIndexKey(EventTrackType::SideStory), 3); // told once more
    Click("SideStorySelect/Content/Back");
    WaitForScreen("Hub");
    m_seen.clear();
    Open();
    ASSERT_NO_FATAL_FAILURE(SeeAllPrizes());
    EXPECT_THAT(m_seen, testing::IsEmpty());
    EXPECT_EQ(Gold(), before + 100);
}

/// The last stage was won on another device.
TEST_F(HouseCalls, ShowsItsPrizesAlsoToWhoeverLookedInBefore)
{
    Open();
    Click("SideStorySelect/Content/Back");
    WaitForScreen("Hub");
    Profile().SetValue(ExtensionMethods::EventCurrentLevelIndexKey(EventTrackType::SideStory), 3);
    Open();
    ASSERT_NO_FATAL_FAILURE(SeeAllPrizes());
    EXPECT_THAT(m_seen, IsSupersetOf({"CompanionNameEntryPopup", "WeaponBuildPopup", "GenericRewardPopup"}));
}

/// The game was closed before the map could tell of it, and the hub leads there.
TEST_F(HouseCalls, IsNoNewsToWhoeverHasEnteredIt)
{
    Profile().SetValue(ProfileKeys::NextSideStoryUnlockPopUpIndex, 0);
    Open();
    Click("SideStorySelect/Content/Below/Enter");
    WaitForScreen("EventStageSelect");
    ExpectNoNewsOnMap();
}

/// Half way through one story, with the next in reach.
class BetweenTwoStories : public SideStoryTest
{
protected:
    BetweenTwoStories() : SideStoryTest(16)
    {
        MenuTour::OwnEverything();
        Open();
        Click("SideStorySelect/Content/Below/Enter");
        WaitForScreen("EventStageSelect");
        Profile().SetValue(ExtensionMethods::EventCurrentLevelIndexKey(EventTrackType::SideStory), 1);
        Click("EventStageSelect/Content/Back");
        WaitForScreen("SideStorySelect");
        Click("Row/SecondCornet(Clone)/Card");
        Step(60);
        Click("SideStorySelect/Content/Below/Enter");
        WaitForScreen("PopupGeneralMessage");
    }

    static std::string Story() { return Profile().GetValue(ProfileKeys::LastSideStory); }
};

TEST_F(BetweenTwoStories, OneIsGivenUpOnlyIfThePlayerSaysSo)
{
    const std::string first = Story();
    Click("PopupGeneralMessage/Buttons/First");
    WaitForScreen("SideStorySelect");
    EXPECT_EQ(Story(), first);
    EXPECT_EQ(Stage(), 1);

    Click("SideStorySelect/Content/Below/Enter");
    WaitForScreen("PopupGeneralMessage");
    Click("PopupGeneralMessage/Buttons/Second");
    WaitForScreen("EventStageSelect");
    EXPECT_NE(Story(), first);
    EXPECT_EQ(Stage(), 0);
}

TEST_F(BetweenTwoStories, NeitherIsNewsToWhoeverHasEnteredTheSecond)
{
    Profile().SetValue(ProfileKeys::NextSideStoryUnlockPopUpIndex, 0);
    Click("PopupGeneralMessage/Buttons/Second");
    WaitForScreen("EventStageSelect");
    ExpectNoNewsOnMap();
}

/// Its second stage runs along the road of one that the player has yet to win.
TEST_F(BetweenTwoStories, WinningOneDoesNotMakeTheStoryHarder)
{
    Profile().SetValue(ProfileKeys::AdaptiveDifficultyLosses, 4);
    Click("PopupGeneralMessage/Buttons/Second");
    for (int stage = 0; stage < 2; ++stage)
    {
        StartStage();
        Step(20);
        MenuTour::Arrive();
        WaitForScreen("EventStageResults");
        ASSERT_NO_FATAL_FAILURE(GoOnTo("EventStageSelect"));
    }
    EXPECT_EQ(Profile().GetValue(ProfileKeys::AdaptiveDifficultyLosses).ToInt32(), 4);
}

// Every stage to its end

struct ToldStory
{
    const char* name;
    int stagesWon;
};

class LongSideStories : public SideStoryTest, public testing::WithParamInterface<ToldStory>
{
protected:
    LongSideStories() : SideStoryTest(GetParam().stagesWon) { MenuTour::OwnEverything(); }
};

TEST_P(LongSideStories, ArePlayedToTheirEnd)
{
    Open();
    for (const std::string& story :
         std::vector<std::string>{"HouseCalls", "SecondCornet", "WrensTale"}) // each brings the next into reach
    {
        if (story != "HouseCalls") // it is in the middle already
            Click("Row/" + story + "(Clone)/Card");
        Step(60);
        if (story == GetParam().name)
            break;
    }
    Click("SideStorySelect/Content/Below/Enter");
    for (int stage = 0; stage < 3; ++stage)
    {
        SCOPED_TRACE(stage + 1);
        StartStage();
        ASSERT_NO_FATAL_FAILURE(PlayUntilWon(*this));
        WaitForScreen("EventStageResults");
        ASSERT_NO_FATAL_FAILURE(GoOnTo(stage < 2 ? "EventStageSelect" : "SideStorySelect"));
        std::printf("%s, stage %d is won\n", GetParam().name, stage + 1);
    }
}

INSTANTIATE_TEST_SUITE_P(Long, LongSideStories,
                         testing::Values(ToldStory{"HouseCalls", 4}, ToldStory{"SecondCornet", 16},
                                         ToldStory{"WrensTale", 18}),
                         [](const auto& story) { return story.param.name; });

} // namespace
