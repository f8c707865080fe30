#include "online/EventGame.h"
#include "profile/prizes/UnopenedCrates.h"
#include "utils/Constants.h"

using engine::Key;
using Game::Events;
using testing::Contains;
using testing::IsSupersetOf;

namespace
{

struct Unlock
{
    const char* name;
    const char* card;
    int killPoints; // for its rung and the two with gold below it, in one stage
    const char* page;
};

constexpr Unlock Weapon{"AWeapon", "Hub/EventEasy", 4500, "WeaponBuildPopup"};
constexpr Unlock Dog{"ADog", "Hub/EventEasyMedium", 3000, "CompanionReveal"};

/// The weapon or dog of an event's ladder, for a player who has neither.
class EventUnlock : public EventGameTest
{
protected:
    EventUnlock()
    {
        Profile().SetValue(ProfileKeys::WeaponLevel(15), Constants::WeaponLevelLocked);
        Profile().SetValue(ProfileKeys::CompanionLevel(4), Constants::CompanionLevelLocked);
    }

    void Win(const Unlock& unlock)
    {
        EnterForTheFirstTime(unlock.card);
        PlayStage(unlock.killPoints);
    }
    void GoOnTo(std::string_view screen)
    {
        for (int wait = 0; TopScreen() != screen; ++wait)
        {
            ASSERT_LT(wait, 200) << "stuck on " << TopScreen();
            Hit({Key::Return});
            Step(10);
        }
    }
};

class EventUnlockWithGold : public EventUnlock, public testing::WithParamInterface<Unlock>
{};

TEST_P(EventUnlockWithGold, ComesAfterAllTheGoldWasCounted)
{
    const int before = Gold();
    Win(GetParam());
    GoOnTo("GenericRewardPopup");
    EXPECT_THAT(TextsOf("GenericRewardPopup"), Contains(std::to_string(before)));
    Step(80);
    EXPECT_THAT(TextsOf("GenericRewardPopup"), Contains(std::to_string(before + 30)));
    Click("GenericRewardPopup/Done");
    WaitForScreen(GetParam().page);
    GoOnToMap();
    EXPECT_EQ(Gold(), before + 30);
}

INSTANTIATE_TEST_SUITE_P(Being, EventUnlockWithGold, testing::Values(Weapon, Dog),
                         [](const auto& unlock) { return unlock.param.name; });

TEST_F(EventUnlock, IsShownAlsoToWhoeverPressesBackUntilItsGoldComes)
{
    Win(Dog);
    GoOnTo("EventLeaderboardPopup");
    for (int frame = 0; TopScreen() == "EventLeaderboardPopup"; ++frame)
    {
        ASSERT_LT(frame, 500);
        engine::InputQueue::Add(engine::KeyEvent{Key::Escape, frame % 2 == 0});
        engine::InputQueue::Add(engine::KeyEvent{engine::JoystickButton(0, 1), frame % 2 != 0}); // B, in between
        Step();
    }
    ASSERT_EQ(TopScreen(), "GenericRewardPopup");
    Click("GenericRewardPopup/Done");
    WaitForScreen(Dog.page);
}

class EventUnlockCutShort : public EventUnlock, public testing::WithParamInterface<const char*>
{};

TEST_P(EventUnlockCutShort, IsWonOnceWithItsGold)
{
    const int before = Gold();
    Win(Dog);
    GoOnTo(GetParam());
    CopyDevice("killed");
    ChangeDevice("killed");
    WaitForEvents();
    for (int visit = 0; visit < 2; ++visit)
    {
        ReturnToMap("EventStageSelect", Dog.card);
        Step(200);
        EXPECT_EQ(TopScreen(), "EventStageSelect");
        EXPECT_EQ(Gold(), before + 30);
        EXPECT_EQ(Profile().GetCompanionLevel(4), 0);
        Restart();
        WaitForEvents();
    }
}

INSTANTIATE_TEST_SUITE_P(On, EventUnlockCutShort,
                         testing::Values("EventStageResults", "EventLeaderboardPopup", "GenericRewardPopup",
                                         "CompanionReveal", "CompanionNameEntryPopup"),
                         [](const auto& screen) { return screen.param; });

class EventPrize : public EventGameTest, public testing::WithParamInterface<int>
{};

TEST_P(EventPrize, IsNotLostByAStartWithAWrongDate)
{
    EnterForTheFirstTime();
    PlayStage(3200);
    GoOnToMap();
    WaitAWeek(GetParam());
    WaitAWeek(-GetParam());
    for (int visit = 0; visit < 2; ++visit)
    {
        Click("Hub/EventEasy");
        WaitForScreen("EventSelect");
        Step(60);
        EXPECT_EQ(TopScreen(), "EventSelect") << "the event still runs";
        Click("EventSelect/Content/Back");
        WaitForScreen("Hub");
    }

    WaitAWeek();
    const int before = Gold();
    Click("Hub/EventEasy");
    WaitForScreen("EventEndedPopup");
    Click("EventEndedPopup/Content/Collect");
    WaitForScreen("GenericRewardPopup");
    EXPECT_EQ(Gold(), before + 100);
}

INSTANTIATE_TEST_SUITE_P(By, EventPrize, testing::Values(1, -1, 60), [](const auto& weeks) {
    return std::to_string(std::abs(weeks.param)) + (weeks.param < 0 ? "WeeksBehind" : "WeeksAhead");
});

/// The last stage is won without a connection, which brings two rungs of the ladder.
class EventPrizes : public EventGameTest
{
protected:
    EventPrizes()
    {
        EnterForTheFirstTime();
        GoOnWithStage(3, 900, 2);
        m_before = Gold();
        PlayStage(2000, [this] { GoOffline(true); });
        Click("Continue");
        Click("Continue");
        ReadThatNobodyAnswers();
    }

    int m_before = 0;
};

TEST_F(EventPrizes, AreShownAndPaidWhenTheConnectionReturns)
{
    GoOffline(false);
    Click("Hub/EventEasy");
    std::set<std::string> seen;
    for (int wait = 0; Progress().JourneyComplete(); ++wait)
    {
        ASSERT_LT(wait, 200) << "stuck on " << TopScreen();
        seen.insert(TopScreen());
        Hit({TopScreen() == "EventLeaderboardPopup" ? Key::Escape : Key::Return});
        Step(10);
    }
    EXPECT_THAT(seen, IsSupersetOf({"EventLeaderboardPopup", "GenericRewardPopup"}));
    EXPECT_EQ(Gold(), m_before + 30);
}

TEST_F(EventPrizes, ArePaidWhenTheWeekIsOver)
{
    Profile().SetValue(ExtensionMethods::EventMilestoneCratesOpenedKey(EventTrackType::Easy), 0);
    GoOffline(false);
    const int last = Events().CurrentEvent()->ID();
    LetDaysPass(7);
    ASSERT_TRUE(StepUntil([last] { return Events().CurrentEvent() && Events().CurrentEvent()->ID() != last; }));
    EXPECT_EQ(Gold(), m_before + 30);
    EXPECT_EQ(UnopenedCrates::All().size(), 2) << "they lay on the map";
}

TEST_F(EventPrizes, ArePaidAtTheNextStartThoughTheWeekIsOver)
{
    GoOffline(false);
    WaitAWeek(4);
    EXPECT_EQ(Gold(), m_before + 30);
    EXPECT_EQ(Progress().JourneyPoints(), 0);
}

} // namespace
