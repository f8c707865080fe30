#include "telemetry/Tracking.h"

#include "engine/time/Time.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/OnlineServiceManager.h"
#include "profile/ProfileKeys.h"
#include "screens/menu/prompts/RateGamePopup.h"
#include "support/StartedGame.h"
#include "telemetry/Analytics.h"
#include "telemetry/TrackingHelper.h"
#include "telemetry/TrackingStorage.h"
#include "telemetry/WrittenEvents.h"
#include "telemetry/log/BrenzoLog.h"

#include <gmock/gmock.h>

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::StartsWith;

namespace
{

class TrackingTest : public StartedGameTest
{
protected:
    explicit TrackingTest(const SteppedGameSettings& settings = {}) : StartedGameTest(settings) {}

    void SetUp() override
    {
        StartMenus();
        TakeEvents();
    }
    void TearDown() override { EXPECT_THAT(m_errors, IsEmpty()); }

    static std::vector<std::string> Change(int gold, IncrementContext context,
                                           const std::vector<std::string>& parameters = {})
    {
        GameContext::Instance()->CurrencyHandler->OnCurrencyIncremented.Raise(CurrencyType::Premium, gold, context,
                                                                              parameters);
        return TakeEvents();
    }
    static std::string LevelParameters(bool isStart)
    {
        AnalyticEvent event("Level");
        TrackingHelper::AppendLevelParams(event, isStart);
        event.Send();
        return TakeEvents().front();
    }
};

TEST_F(TrackingTest, TellsOfMoneyThatIsEarnedAndOfUpgrades)
{
    using enum IncrementContext;
    EXPECT_THAT(Change(-10, WeaponUpgrade, {"1", "2"}),
                ElementsAre(AllOf(StartsWith("Currency Spent"), HasSubstr(" Amount=10, ExchangedFor=WeaponUpgrade_1_2"),
                                  HasSubstr("ov:Gained=0, ov:Spent=10"))));
    EXPECT_THAT(Change(-10, StoryRetry), IsEmpty());
    EXPECT_THAT(Change(10, TimePassing), IsEmpty());
    EXPECT_THAT(Change(0, StoryRun), ElementsAre(AllOf(StartsWith("Currency Spent"), HasSubstr("Amount=0"),
                                                       HasSubstr("ExchangedFor=StoryStage_{0}_{1}"))));
    Profile().SetValue(ProfileKeys::RunDailyModeIndex, 1234567890);
    Profile().SetValue(ProfileKeys::DailyModeProgress, 1234567);
    EXPECT_THAT(Change(7, DailyPrize), ElementsAre(AllOf(HasSubstr("ExchangedFor=DailyCarnage_1234567890_123456,"),
                                                         HasSubstr("ov:Gained=7, ov:Spent=10"))));
}

TEST_F(TrackingTest, CountsQuestionsAndTheirSuccess)
{
    RateGamePopup::OnThumbsUpImpression.Raise();
    RateGamePopup::OnThumbsUpImpression.Raise();
    RateGamePopup::OnThumbsUpConversion.Raise();
    const std::vector<std::string> events = TakeEvents();
    ASSERT_EQ(events.size(), 3u);
    EXPECT_THAT(events[0], AllOf(StartsWith("CTA_Event: CountType=Impression, ImpressionName=Thumbs Up, "
                                            "CTA_Category=Rate Game, CTA_SubCategory=Pre Rate Game, "
                                            "ImpressionVersion=1, ImpressionsThisSession=1, FlowPlacement=Menus"),
                                 HasSubstr("RecentGameMode=None, ov:ImpressionCount=1, ov:ConversionCount=0")));
    EXPECT_THAT(events[1], HasSubstr("ImpressionsThisSession=2"));
    EXPECT_THAT(events[2], AllOf(HasSubstr("CountType=Conversion"), HasSubstr("ImpressionsThisSession=2"),
                                 HasSubstr("ov:ImpressionCount=2, ov:ConversionCount=1")));
}

TEST_F(TrackingTest, TellsASecondWeaponWithoutAFirstByItsComma)
{
    Profile().SetValue(ProfileKeys::RunWeaponSlotContents(0), std::string("Sold"));
    Profile().SetValue(ProfileKeys::RunWeaponSlotContents(1), std::string("Pistol01"));
    Profile().SetValue(ProfileKeys::WeaponLevel(1), 2);
    EXPECT_THAT(LevelParameters(true), HasSubstr("Weapons=,Pistol01, WeaponLevels=,3, WeaponPerks=,STANDARD"));
}

TEST_F(TrackingTest, NamesModesAndResults)
{
    Profile().SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Event));
    GameContext::Instance()->SurvivalEventManager->SwitchEventTrack(EventTrackType::SideStory);
    EXPECT_THAT(LevelParameters(false),
                AllOf(StartsWith("Level: Mode=Side_Stories, LevelIndex="), Not(HasSubstr("TotalScore"))));
    GameContext::Instance()->SurvivalEventManager->SwitchEventTrack(EventTrackType::Easy);
    EXPECT_THAT(LevelParameters(false), AllOf(StartsWith("Level: Mode=Event, "), HasSubstr("TotalScore=0")));

    Profile().ChapterProgress()[0].SetHighestStageCompleted(1);
    struct
    {
        int result;
        GameMode mode;
        int chapter, level;
        int told;
    } const runs[] = {
        {0, GameMode::Daily, 1, 1, 1},  {0, GameMode::Story, 1, 1, 1}, {1, GameMode::Event, 1, 1, 0},
        {1, GameMode::Story, 1, 2, 4},  {1, GameMode::Story, 1, 3, 0}, {1, GameMode::Story, 99, 1, 0},
        {1, GameMode::Story, 0, 1, -1}, {2, GameMode::Story, 1, 1, 3}, {7, GameMode::Story, 1, 1, -1},
    };
    for (const auto& run : runs)
        EXPECT_EQ(TrackingHelper::GetRunResultParam(run.result, Profile(), run.mode, run.chapter, run.level), run.told);
    Profile().SetValue(ProfileKeys::RunChallengeComplete(0), 1);
    EXPECT_EQ(TrackingHelper::GetRunResultParam(0, Profile(), GameMode::Story, 1, 1), 2);
}

TEST_F(TrackingTest, KnowsPlayersBeyondFourBillion)
{
    const auto user = std::make_shared<Brenzo::Orbalt::User>();
    user->OrbaltID = 5'000'000'000;
    GameContext::Instance()->Tracking->OnUserLogin(user);
    GameContext::Instance()->Tracking->OnUserLogin(nullptr);
    EXPECT_THAT(Change(1, IncrementContext::Results), ElementsAre(HasSubstr("OrbaltID=5000000000")));
}

TEST_F(TrackingTest, TheCohortIsTheFirstDayForEver)
{
    TrackingStorage::SetValue(TrackingStorage::CohortKey, "soon");
    engine::Time::SetUtcNow(base::DateTime(2026, 3, 7, 12));
    EXPECT_EQ(Tracking::GetCohortDate(), "2026-03-07 00:00:00");
    engine::Time::SetUtcNow(base::DateTime(2026, 5, 7, 12));
    EXPECT_EQ(Tracking::GetCohortDate(), "2026-03-07 00:00:00");
}

class SignedInTest : public TrackingTest
{
protected:
    SignedInTest() : TrackingTest({.online = true}) {}
};

TEST_F(SignedInTest, TellsWhoPlaysButNoSecret)
{
    ASSERT_TRUE(StepUntil([] { return TrackingStorage::GetValue<int64_t>(TrackingStorage::OrbaltIDKey, 0) > 0; }));
    const Brenzo::Orbalt::User& user = *GameContext::Instance()->OnlineServiceManager->User();
    std::vector<std::string> secrets = {user.SessionID, m_connection.AppKey};
    for (const auto& service : user.AllAuthServices())
        secrets.push_back(service.Token);

    std::string told = LevelParameters(true);
    for (const std::string& event : Change(1, IncrementContext::Results))
        told += event;
    EXPECT_THAT(told, HasSubstr("OrbaltID=" + std::to_string(user.OrbaltID)));
    for (const auto& message : GameContext::Instance()->BrenzoLog->Messages().GetMessages(true, true, true))
        told += message->Message();
    for (const std::string& secret : secrets)
        if (!secret.empty())
            EXPECT_THAT(told, Not(HasSubstr(secret)));
    EXPECT_GE(std::ranges::count_if(secrets, [](const auto& secret) { return secret.size() > 8; }), 2);
}

} // namespace
