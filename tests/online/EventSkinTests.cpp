// A skin that an event brings, for the weapon that the player may only get weeks later.

#include "engine/input/InputEvents.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/OnlineGame.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/MenuTour.h"

using engine::Key;

namespace
{

/// Somebody who has come just far enough for the events, and not yet for skins.
class EventSkin : public OnlineGameTest
{
protected:
    static constexpr int Surveyor = 4;

    EventSkin() : OnlineGameTest({.frame = 0.04f})
    {
        engine::Time::SetUtcNow(base::DateTime::FromUnixSeconds(static_cast<double>(m_now.load())));
        StartServer();
        StartOnline();
        MenuTour::WinStages(5, 1);
        Profile().SetValue(ProfileKeys::UserNameDefined, true);
        ComeBack();
    }
    ~EventSkin() override { EXPECT_THAT(m_errors, testing::IsEmpty()); }

    void ComeBack(int weeks = 0)
    {
        m_now += weeks * 7 * Day;
        engine::Time::SetUtcNow(engine::Time::UtcNow().AddDays(weeks * 7));
        Profile().Flush();
        Restart();
        ASSERT_TRUE(StepUntil([] {
            return GameContext::Instance()->SurvivalEventManager->GetEvent(EventTrackType::Easy).EventDefinition !=
                   nullptr;
        }));
    }
    void PlayStage()
    {
        Click("Next/Play");
        MenuTour::ArmAndPlay(*this);
        WaitForLevel();
        Step(20);
        MenuTour::Arrive();
        WaitForScreen("EventStageResults");
    }
    /// Past whatever the results bring, to the next stage or, after the last, to the hub.
    void GoOn()
    {
        for (int wait = 0; !CanClick("Next/Play") && !CanClick("Hub/EventEasy"); ++wait)
        {
            ASSERT_LT(wait, 200) << "stuck on " << TopScreen();
            Hit({TopScreen() == "EventLeaderboardPopup" ? Key::Escape : Key::Return});
            Step(10);
        }
    }
    void EnterEvent()
    {
        Click("Hub/EventEasy");
        WaitForScreen("EventSelect");
        Click("Enter");
    }
    /// All but the results of the last stage.
    void PlayJourney()
    {
        WaitForScreen("EventStageSelect");
        for (int stage = 1; stage < 4; ++stage)
        {
            PlayStage();
            ASSERT_NO_FATAL_FAILURE(GoOn());
        }
        PlayStage();
    }
    void WinOnMedium()
    {
        EnterEvent();
        ASSERT_NO_FATAL_FAILURE(PlayJourney());
        ASSERT_NO_FATAL_FAILURE(GoOn());
        EnterEvent();
        WaitForScreen("EventDifficultyPopup");
        Click("Card/Next");
        Step(30);
        Click("Card/Start");
        ASSERT_NO_FATAL_FAILURE(PlayJourney());
    }
    /// The rifle, and what else it takes.
    void GetRifle()
    {
        MenuTour::WinStages(12, 1);
        Profile().SetValue(ProfileKeys::WeaponLevel(Surveyor), 0);
        ComeBack();
        Click("Frame/Weapons");
        WaitForScreen("ArmoryWeaponSelect");
        Step(80); // it scrolls to the first badge
        engine::InputQueue::Add(engine::MouseMoveEvent{{640, 360}});
        ASSERT_TRUE(StepUntil([] {
            engine::InputQueue::Add(engine::MouseScrollEvent{1.0f});
            return CanClick("Cards/Surveyor");
        }));
        Click("Cards/Surveyor");
        WaitForScreen("ArmoryWeaponDetails");
        Click("Panel/SkinsTab");
        Click("Rows/Dowser");
    }
};

TEST_F(EventSkin, WaitsForTheWeaponWhenItsWeekIsLongOver)
{
    ASSERT_NO_FATAL_FAILURE(WinOnMedium());
    ASSERT_NO_FATAL_FAILURE(GoOn());
    ComeBack(2);
    GetRifle();
    Click("Skins/Equip");
}

TEST_F(EventSkin, IsWonByWhoeverSeesNoMoreThanTheLastResultsInItsWeek)
{
    ASSERT_NO_FATAL_FAILURE(WinOnMedium());
    ComeBack(1);
    GetRifle();
    Click("Skins/Equip");
}

} // namespace
