#include "content/GameBalancingManager.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "engine/controls/TextField.h"
#include "engine/input/InputEvents.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "game/StoryRun.h"
#include "liveops/EventTracks.h"
#include "liveops/events/EventTrackUnlock.h"
#include "online/RemoteSpotlightOverride.h"
#include "presentation/sound/Audio.h"
#include "presentation/sound/AudioManager.h"
#include "screens/HubFixture.h"
#include "screens/hub/HubModeButton.h"
#include "screens/hub/HubSpotlightDefinitions.h"
#include "screens/hub/HubSpotlightUI.h"
#include "screens/hub/SpotlightManager.h"

using testing::ElementsAre;

namespace
{

class HubTest : public AtTheHub
{
protected:
    static SpotlightManager& Spotlight() { return *Hub().GetComponent<SpotlightManager>(); }
    /// "Story 12, Daily 0, …"
    static std::string Weights()
    {
        std::string text;
        for (const auto& mode : Spotlight().GetSpotlightPriorityList())
            text += base::Format("{0}{1} {2}", text.empty() ? "" : ", ", mode.SpotlightModePriority.SpotlightMode,
                                 mode.SpotlightWeight);
        return text;
    }
    static void LendADogToday()
    {
        for (auto& day : GameContext::Instance()->BalancingManager->DailyModeDefinitions()->m_definitions)
        {
            day.m_prefabUIName = "CompanionBorderCollie";
            day.m_isZQ1Mode = true;
        }
    }
};

TEST_F(HubTest, OffersANewPlayerTheStoryAndSaysWhatOpensTheRest)
{
    EXPECT_EQ(TextOf("Hub/Title"), "Story");
    EXPECT_EQ(TextOf("Hub/Subtitle"), "Play chapter 1");
    EXPECT_FALSE(IsShown("Hub/Countdown"));
    for (const auto& [card, requirement] : {std::pair("Daily", "Always open\nafter stage 8"),
                                            {"SideStories", "Complete\nstage 4"},
                                            {"EventEasy", "Complete\nstage 5"},
                                            {"EventEasyMedium", "Complete\nstage 9"},
                                            {"EventMedium", "Complete\nstage 15"},
                                            {"EventHard", "Complete\nstage 21"}})
        EXPECT_EQ(TextOf(std::string(card) + "/Requirement"), requirement);
    Hub().GetPlayButtonByType(FrameButton::Daily)->SetInteractableNUF(true, true);
    EXPECT_FALSE(CanClick("Cards/Daily"));
    EXPECT_FALSE(CanClick("Cards/SideStories"));

    std::vector<std::string> reports;
    PlayerHubScreen::OnHubButtonClickedAnx.Add(&Hub(), [&](const std::string& spotlight, const std::string& button) {
        reports.push_back(spotlight + " " + button);
    });
    CompleteStages(4);
    Hub().RefreshHub();
    EXPECT_EQ(TextOf("Hub/Subtitle"), "Continue chapter 1");
    Click("Cards/SideStories");
    EXPECT_THAT(reports, ElementsAre("Story_5 SideStories_HouseCalls"));
}

TEST_F(HubTest, LeadsToEveryModeAndEveryInputLeadsBack)
{
    GoOnline();
    Profile().SetValue(ProfileKeys::UserNameDefined, true);
    CompleteStages(8);
    ComeBack();
    Step(100);
    for (const auto& [card, screen] :
         {std::pair("Daily", "DailyMode"), {"SideStories", "SideStorySelect"}, {"EventEasy", "EventSelect"}})
        for (const std::string_view wayBack : {"Back", "Frame/Run", ""})
        {
            Click(std::string("Cards/") + card);
            WaitForScreen(screen);
            Step(100); // the daily screen takes no touch at first
            wayBack.empty() ? Hit({engine::Key::Escape}) : Click(wayBack);
            WaitForScreen("Hub");
        }
    EXPECT_EQ(Game::Events().ActiveTrack(), EventTrackType::Easy);
    ClickWith(Pointer::Finger);
    Click("Hub/Play");
    WaitForScreen("DailyMode");
}

TEST_F(HubTest, CanBeWorkedByKeysAlone)
{
    using enum engine::Key;
    CompleteStages(4);
    ComeBack();
    Hit({DownArrow, DownArrow, RightArrow, Return}); // past the locked daily run
    WaitForScreen("SideStorySelect");
    Step(20);
    Hit({Escape});
    WaitForScreen("Hub");
    Step(20);
    Hit({UpArrow, LeftArrow, Return});
    WaitForScreen("ArmoryWeaponSelect");
}

TEST_F(HubTest, BringsTheLastEventsIntoViewForWheelAndGamepad)
{
    GoOnline();
    for (auto& track : Game::Events().m_eventTrackUnlock->m_unlockData)
        track.m_unlockData.Criteria()->Target = 0;
    Hub().RefreshHub();
    for (const float lines : {-10.0f, 10.0f})
    {
        engine::InputQueue::Add(engine::MouseMoveEvent{{700, 140}});
        engine::InputQueue::Add(engine::MouseScrollEvent{lines});
        Step(50);
        EXPECT_EQ(CanClick("Cards/EventHard"), lines < 0);
    }
    const auto pad = [](int button) { return engine::JoystickButton(1, button); };
    const engine::Key a = pad(0), b = pad(1), down = pad(12), right = pad(14);
    Hit({down, down, right, right, right, right, right, right, a});
    WaitForScreen("EventSelect");
    EXPECT_EQ(Game::Events().ActiveTrack(), EventTrackType::Hard);
    Hit({b});
    WaitForScreen("Hub");
}

TEST_F(HubTest, KeepsAModeLockedUntilThePlayerHasSeenItOpen)
{
    const std::string key = "HubModeButtonLockedDailyCommon";
    CompleteStages(8);
    Hub().RefreshHub();
    Step(30);
    EXPECT_TRUE(IsShown("Daily/Locked"));
    Click("Frame/Weapons");
    Step(200);
    EXPECT_TRUE(Profile().GetValue(key).ToBoolean()) << "nobody saw it";

    Click("Frame/Run");
    Step(30);
    Hub().RefreshHub();
    EXPECT_TRUE(IsShown("Daily/Locked"));
    Step(60);
    EXPECT_FALSE(Profile().GetValue(key).ToBoolean());
    EXPECT_FALSE(IsShown("Daily/Locked"));
    ComeBack();
    EXPECT_FALSE(IsShown("Daily/Locked"));
}

TEST_F(HubTest, LetsANewPlayerHaveOneLookAtAModeAheadOfTime)
{
    const auto daily = [] { return Hub().GetPlayButtonByType(FrameButton::Daily); };
    daily()->OpenForALook(true);
    EXPECT_TRUE(CanClick("Cards/Daily"));
    EXPECT_FALSE(IsShown("Daily/Requirement"));
    Hub().RefreshHub(); // an event has come
    EXPECT_TRUE(CanClick("Cards/Daily"));
    daily()->OpenForALook(false);
    ComeBack();
    EXPECT_FALSE(CanClick("Cards/Daily"));
    EXPECT_TRUE(IsShown("Daily/Requirement"));
    EXPECT_FALSE(daily()->IsUnlocked()) << "that is shown after the stage";
}

TEST_F(HubTest, TellsHowAnEventStands)
{
    CompleteStages(5);
    Profile().SetValue("HubModeButtonLockedEventEasy", false);
    ComeBack();
    EXPECT_EQ(TextOf("EventEasy/Note"), "No connection");
    GoOnline();
    Hub().RefreshHub();
    EXPECT_EQ(TextOf("EventEasy/Note"), "Begins again\nsoon");
    EXPECT_FALSE(IsShown("EventEasy/New"));

    EventDefinition& event = BeginEvent(EventTrackType::Easy, 3);
    BeginEvent(EventTrackType::Common, 1000).m_minimumAppVersion = "999.0.0";
    Game::Events().OnEventLoaded.Raise();
    Hub().RefreshBadgeNotifications();
    EXPECT_FALSE(IsShown("EventEasy/Note"));
    EXPECT_EQ(TextOf("EventEasy/Difficulty"), "Easy");
    EXPECT_TRUE(IsShown("EventEasy/New"));
    Hub().EnablePlayButtonNotification(FrameButton::Event, false);
    EXPECT_FALSE(IsShown("EventEasy/New"));

    TimeService::Current().LocalToServerOffsetRaw += 4;
    Step();
    EXPECT_EQ(TextOf("EventEasy/Note"), "Begins again\nsoon") << "by its own clock";
    event.m_minimumAppVersion = "999.0.0";
    Hub().RefreshHub();
    EXPECT_EQ(TextOf("EventEasy/Note"), "Update the\ngame to play");
}

TEST_F(HubTest, TheKeyThatPlaysTheUnlockingIsALetterToWhoeverTypes)
{
    const auto isLockedAfterKey = [this] {
        Hit({engine::Key::K});
        Step(100);
        return Profile().GetValue("HubModeButtonLockedDailyCommon").ToBoolean();
    };
    auto* field = engine::SceneObject::Create("Name", Hub().GetObject())->AddComponent<engine::TextField>();
    field->Activate();
    EXPECT_TRUE(isLockedAfterKey());
    engine::DestroyNow(field->GetObject());
    EXPECT_FALSE(isLockedAfterKey());
}

TEST_F(HubTest, SoundsAsItDidBeforeTheRun)
{
    const engine::Ref<AudioManager> before = GameContext::Instance()->AudioManager;
    before->SetSFXVolume(0.25f);
    Audio::ToggleMuteMusic();
    const float music = before->GetMusicVolume();
    ComeBack();
    ASSERT_FALSE(before) << "the menus bring their own";
    EXPECT_NEAR(GameContext::Instance()->AudioManager->GetSFXVolume(), 0.25f, 0.001f);
    EXPECT_NEAR(GameContext::Instance()->AudioManager->GetMusicVolume(), music, 0.001f);
}

TEST_F(HubTest, WeighsTheModesByHowFarThePlayerIs)
{
    EXPECT_EQ(Weights(), "Story 13, Event 10, SideStories 4, Daily 0");
    CompleteStages(8);
    EXPECT_EQ(Weights(), "Daily 11, Event 10, Story 8, SideStories 4");
    Hub().RefreshHub();
    EXPECT_EQ(Spotlight().CurrentPriority(), SpotlightModes::Daily) << "events have nothing to show";

    Profile().SetValue(ProfileKeys::DailyModeNumAttempts, 1);
    Profile().SetValue(ExtensionMethods::EventHasPlayedCurrentKey(EventTrackType::Common), true);
    EXPECT_EQ(Weights(), "Story 8, Daily 7, SideStories 4, Event 1");
    Game::Events().SideStoryEventProgress().StartJourney();
    EXPECT_EQ(Weights(), "SideStories 9, Story 8, Daily 7, Event 1");
    Game::Events().SideStoryEventProgress().RestartEvent();
    Profile().SetValue(ProfileKeys::DailyModeProgress, 3);
    CompleteStages(StoryStage::Final().IndexInStory() + 1);
    Profile().SetValue(ProfileKeys::HasSeenEndGameCutscene(3), true);
    GameContext::Instance()->RemoteSpotlightOverride->SetKeyValues({{"EventOverride", "12"}, {"DailyOverride", "0"}});
    EXPECT_EQ(Weights(), "Event 13, SideStories 4, Story 3, Daily 2");

    BeginEvent(EventTrackType::Easy, -1).m_eventUIPrefabName = "StrawWeek";
    Hub().RefreshHub();
    EXPECT_EQ(Spotlight().CurrentPriority(), SpotlightModes::SideStories) << "the event is over";
}

TEST_F(HubTest, ShowsTheRunningEventThatThePlayerMayEnter)
{
    GoOnline();
    CompleteStages(9);
    Profile().SetValue(ProfileKeys::DailyModeNumAttempts, 1);
    using enum EventTrackType;
    for (const auto& [track, look, title] : {std::tuple(Hard, "TheAppeal", "EVENTS_TITLE_APPEAL"),
                                             {EasyMedium, "SheepdogTrials", "EVENTS_TITLE_TRIALS"},
                                             {Easy, "StrawWeek", "EVENTS_TITLE_STRAW"}})
    {
        EventDefinition& event = BeginEvent(track, 1000);
        event.m_eventUIPrefabName = look;
        event.m_eventPrefabName = title;
    }
    const auto shown = [] { return TextOf("Hub/Title") + ": " + TextOf("Hub/Subtitle"); };
    Game::Events().OnEventLoaded.Raise();
    EXPECT_EQ(shown(), "Straw Week: A new event has begun");
    EXPECT_TRUE(IsShown("Hub/Countdown"));

    Profile().SetValue(ExtensionMethods::EventHasPlayedCurrentKey(Easy), true);
    Hub().RefreshHub();
    EXPECT_EQ(shown(), "Sheepdog Trials: A new event has begun") << "and the hardest is still closed";
    Click("Hub/Play");
    WaitForScreen("EventStageSelect");
    EXPECT_EQ(Game::Events().ActiveTrack(), EasyMedium);
}

TEST_F(HubTest, CountsDownANewDayByTheServersClock)
{
    GoOnline();
    const base::DateTime now = Utils::GetServerTime();
    TimeService::Current().LocalToServerOffsetRaw =
        5 * 86400 + (21 - now.Hour()) * 3600 + (29 - now.Minute()) * 60 - now.Second();
    CompleteStages(8);
    RemoteSpotlightOverride& spotlight = *GameContext::Instance()->RemoteSpotlightOverride;
    spotlight.SetKeyValues({{"ModeOverride", "Story"}});
    ComeBack();
    EXPECT_TRUE(IsShown("Cards/Daily/New"));

    spotlight.SetKeyValues({});
    LendADogToday();
    Hub().RefreshHub();
    EXPECT_EQ(TextOf("Hub/Title"), "Lost Property");
    EXPECT_EQ(TextOf("Hub/Subtitle"), "Today’s road is open");
    EXPECT_THAT(TextOf("Hub/Countdown"), testing::ContainsRegex("2.*30"));
    EXPECT_FALSE(IsShown("Cards/Daily/New")) << "its title has shown it";
    for (int visit = 0; visit < 2; ++visit)
    {
        Click("Hub/Play");
        WaitForScreen("DailyMode");
        Step(100);
        Hit({engine::Key::Escape});
        WaitForScreen("Hub");
    }
}

TEST_F(HubTest, ShowsEverySpotlightThatShips)
{
    auto* spotlights = AssetBundleManager::Instance()->LoadAsset<HubSpotlightDefinitions>("ui", "Hub/Spotlights");
    for (const std::string& id : spotlights->GetAllDataIds())
    {
        Hub().RefreshSpotlight(id);
        Step(5);
        const auto panels = engine::FindComponents<HubSpotlightUI>();
        ASSERT_EQ(panels.size(), 1u) << id;
        EXPECT_EQ(panels[0]->Name() == "Story(Clone)", id.empty() || id == "story") << id;
    }

    LendADogToday();
    GameContext::Instance()->RemoteSpotlightOverride->SetKeyValues({{"ModeOverride", "Daily"}});
    Hub().RefreshHub();
    EXPECT_EQ(PlayerHubScreen::SpotlightType, FrameButton::Daily) << "the backend's wish beats the weights";
    Spotlight().SetModeOverride(SpotlightModes::Story);
    Spotlight().SetIsUsingOverride(true);
    Hub().RefreshHub();
    EXPECT_EQ(PlayerHubScreen::SpotlightType, FrameButton::Story);
}

} // namespace
