#pragma once

#include "backend/Calendar.h"
#include "backend/Database.h"
#include "engine/controls/TextField.h"
#include "game/GameParts.h"
#include "liveops/EventTracks.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/OnlineGame.h"
#include "player/dying/PlayerDeath.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/MenuTour.h"

#include <functional>
#include <set>

/// The weekly events, for a player whom the story has brought far enough.
class EventGameTest : public OnlineGameTest
{
protected:
    EventGameTest() : OnlineGameTest({.frame = 0.04f})
    {
        engine::Time::SetUtcNow(base::DateTime::FromUnixSeconds(static_cast<double>(m_now.load())));
        StartServer();
        AddRival();
        StartOnline();
        MenuTour::WinStages(MenuTour::StagesWithStars(), 1);
        MenuTour::OwnEverything();
        Profile().Flush();
        Restart();
        WaitForEvents();
    }
    ~EventGameTest() override { EXPECT_THAT(m_errors, testing::IsEmpty()); }

    static EventProgress& Progress() { return Game::Events().EventProgress(); }

    void AddRival() const
    {
        Backend::Database database(m_backend.database);
        database.Run("INSERT INTO users (id, alias) VALUES (900, 'Odile')", {});
        database.Run("INSERT INTO scores VALUES (?, 900, 1, 4000, 1, '')",
                     {Backend::Slot::RunningAt(m_now, static_cast<int>(EventTrackType::Easy)).Id()});
    }
    void WaitForEvents()
    {
        ASSERT_TRUE(StepUntil([] { return Game::Events().GetEvent(EventTrackType::Easy).EventDefinition != nullptr; }));
    }
    void WaitAWeek(int weeks = 1)
    {
        m_now += weeks * 7 * Day;
        engine::Time::SetUtcNow(engine::Time::UtcNow().AddDays(weeks * 7));
        Restart();
        WaitForEvents();
    }
    void EnterName(const std::string& name)
    {
        WaitForScreen("NameEntryPopup");
        StepUntil([] { return CanClick("NameEntryPopup/Content/Panel/Space/Field"); });
        const auto fields = engine::FindAllByPath("NameEntryPopup/Content/Panel/Space/Field");
        fields.at(0)->GetComponent<engine::TextField>()->SetText(name);
        Hit({engine::Key::Return});
        Click("NameEntryPopup/Content/Panel/Buttons/First");
    }
    void EnterForTheFirstTime(std::string_view card = "Hub/EventEasy")
    {
        Click(card);
        WaitForScreen("EventSelect");
        Click("Enter");
        EnterName("Marit");
        WaitForScreen("EventStageSelect");
    }
    /// Until its points are counted.
    void PlayStage(int killPoints, const std::function<void()>& meanwhile = {})
    {
        Click("Play");
        MenuTour::ArmAndPlay(*this);
        WaitForLevel();
        Step(20);
        if (meanwhile)
            meanwhile();
        Profile().SetValue(ProfileKeys::EventRunPointsOtherKills, killPoints); // as if the fight had been long
        MenuTour::Arrive();
        WaitForScreen("EventStageResults");
        StepUntil([] { return CanClick("Continue"); });
    }
    /// Past whatever the results bring.
    void GoOnToMap()
    {
        for (int wait = 0; TopScreen() != "EventStageSelect" || !CanClick("Next/Play"); ++wait)
        {
            ASSERT_LT(wait, 200) << "stuck on " << TopScreen();
            Hit({TopScreen() == "EventLeaderboardPopup" ? engine::Key::Escape : engine::Key::Return});
            Step(10);
        }
    }
    /// The same, when the week is over.
    void GoOnToEvents()
    {
        for (int wait = 0; TopScreen() != "EventSelect" || !CanClick("Enter"); ++wait)
        {
            ASSERT_LT(wait, 200) << "stuck on " << TopScreen();
            if (TopScreen() == "PopupGeneralMessage")
                m_alerts.insert(TextsOf("PopupGeneralMessage/Content/Panel").front());
            Hit({engine::Key::Return});
            Step(10);
        }
    }
    void EndWeekOverCrate()
    {
        LetDaysPass(7);
        ++TimeService::Current().LocalToServerOffsetRaw; // the map looks once a second
        Step(200);
        EXPECT_EQ(TopScreen(), "GachaRewards") << "its prizes are still to be seen";
    }
    /// On the stage that is next.
    void Die()
    {
        Lose([] { GameContext::Instance()->PlayerDeath->BeginFlatWallDeath(); });
    }
    void Lose(const std::function<void()>& how)
    {
        Click("Next/Play");
        MenuTour::ArmAndPlay(*this);
        WaitForLevel();
        Step(20);
        how();
        WaitForScreen("EventStageSelect");
        Step(60);
    }
    /// Or to what opens over it at once.
    void ReturnToMap(std::string_view screen = "EventStageSelect", std::string_view card = "Hub/EventEasy")
    {
        Click(card);
        WaitForScreen("EventSelect");
        Click("Enter");
        WaitForScreen(screen);
    }
    /// As if the stages before it had been won, and their crates opened.
    void GoOnWithStage(int stage, int journeyPoints, int cratesOpened, std::string_view screen = "EventStageSelect")
    {
        using namespace ExtensionMethods;
        const auto set = [](const EventTrackKey& key, int value) {
            Profile().SetValue(key(EventTrackType::Easy), value);
        };
        set(EventCurrentLevelIndexKey, stage);
        set(EventJourneyPointsKey, journeyPoints);
        set(EventBestJourneyPointsKey, journeyPoints);
        set(EventMilestoneCratesOpenedKey, cratesOpened);
        Profile().Flush();
        Restart();
        WaitForEvents();
        ReturnToMap(screen);
    }
    void ReadThatNobodyAnswers()
    {
        WaitForScreen("PopupGeneralMessage");
        EXPECT_THAT(
            TextsOf("PopupGeneralMessage"),
            testing::ElementsAre("Our service is down", "You can go on playing. Please try again later.", "GO BACK"));
        Click("PopupGeneralMessage/Buttons/Second");
        WaitForScreen("Hub");
    }
    void ReadWhyNotRanked()
    {
        WaitForScreen("PopupGeneralMessage");
        EXPECT_THAT(TextsOf("PopupGeneralMessage"), testing::Contains(testing::HasSubstr("5005")));
        Click("PopupGeneralMessage/Buttons/First");
    }

    std::set<std::string> m_alerts; // on the way to the events
};
