#include "content/weapons/WeaponDefinition.h"
#include "platform/MultiProfileManager.h"
#include "profile/money/CurrencyHandler.h"
#include "screens/HubFixture.h"
#include "screens/armory/ArmoryNotificationManager.h"
#include "screens/armory/lists/ArmoryWeaponSelectScreen.h"
#include "support/Fields.h"
#include "support/InboxMessages.h"
#include "ui/popups/Popups.h"
#include "ui/tabbar/FrameButtonUI.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/WeaponQueries.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{

class TabBar : public AtTheHub
{
protected:
    TabBar()
    {
        UI().OnTriggerOverride.Add(&Frame(),
                                   [this](UIManager::TriggerValue& value) { m_fired.push_back(value.Trigger); });
        UI().OnFocusRegainedEvent.Add(
            &Frame(), [this](std::string_view name) { m_fired.push_back("focus " + std::string(name)); });
    }

    /// The triggers that it fires, and who gets the focus back.
    std::vector<std::string> Goto(FrameButton tab)
    {
        m_fired.clear();
        Frame().GotoTab(tab);
        Step(20);
        return m_fired;
    }
    void OpenTwoMessages()
    {
        Utils::LaunchGeneralMessagePopup("GENERAL_OK");
        WaitForScreen("PopupGeneralMessage");
        Step();
        UI().Trigger("ConfirmationPopup");
        WaitForScreen("ConfirmationPopup");
        Step();
    }
    static ArmoryTab OpenList()
    {
        return dynamic_cast<ArmoryWeaponSelectScreen&>(*UI().GetTopMostPopup()).CurrentTab();
    }

    std::vector<std::string> m_fired;
};

TEST_F(TabBar, LeadsThroughTheArmoryAndBack)
{
    EXPECT_TRUE(IsShown("Frame/Run/Chosen"));
    Click("Frame/Companions");
    WaitForScreen("ArmoryWeaponSelect");
    EXPECT_EQ(OpenList(), ArmoryTab::Companion);
    EXPECT_FALSE(IsShown("Frame/Run/Chosen"));

    m_fired.clear();
    Click("Frame/Boosts");
    EXPECT_EQ(OpenList(), ArmoryTab::Perk);
    EXPECT_THAT(m_fired, IsEmpty()) << "the armory stays open";
    EXPECT_TRUE(IsShown("Boosts/Chosen"));
    EXPECT_FALSE(IsShown("Companions/Chosen"));

    Click("Frame/Run");
    WaitForScreen("Hub");
    Click("Frame/Menu");
    WaitForScreen("HamburgerMenu");
    Hit({engine::Key::Escape});
    WaitForScreen("Hub");
    EXPECT_FALSE(IsShown("Tabs/Menu/Chosen")) << "no tab stays chosen for a popup that is gone";
    EXPECT_TRUE(IsShown("Hub/Play"));
}

TEST_F(TabBar, FiresOnlyWhereThePlayerIsNotYet)
{
    using enum FrameButton;
    EXPECT_THAT(Goto(PlayerHub), IsEmpty());
    EXPECT_THAT(Goto(Daily), ElementsAre("FrameDailyOnClick"));
    EXPECT_THAT(Goto(Daily), IsEmpty());
    Frame().SetCurrentModeTab(Story); // as on a stage's details
    EXPECT_THAT(Goto(Story), ElementsAre("FrameStoryOnClick"));
    EXPECT_THAT(Goto(Story), IsEmpty());

    EXPECT_THAT(Goto(SideStories), ElementsAre("FrameSideStoriesOnClick"));
    BeginEvent(EventTrackType::SideStory, 100);
    EXPECT_THAT(Goto(EventStageSelect), ElementsAre("FrameEventStageSelect"));
    EXPECT_EQ(Frame().CurrentModeTab(), SideStories);
    EXPECT_THAT(Goto(Event), ElementsAre("FrameEventsOnClick", "LaunchPopupGeneralMessage")) << "no backend answers";
    EXPECT_EQ(Game::Events().ActiveTrack(), EventTrackType::Common);
    EXPECT_THAT(Goto(Event), ElementsAre("FramePlayerHubOnClick", "focus EventSelect")) << "back from that message";
    Goto(EventStageSelect);
    EXPECT_EQ(Frame().CurrentModeTab(), Event);
}

TEST_F(TabBar, ClosesThePopupsThatTheNewTabDoesNotKeep)
{
    GoOnline();
    Goto(FrameButton::Weapons);
    OpenTwoMessages();
    EXPECT_THAT(Goto(FrameButton::Companions), ElementsAre("focus ArmoryWeaponSelectScreen"));
    EXPECT_EQ(OpenList(), ArmoryTab::Companion);
    EXPECT_EQ(Frame().CurrentModeTab(), FrameButton::PlayerHub);

    OpenTwoMessages();
    EXPECT_THAT(Goto(FrameButton::Event), ElementsAre("FrameEventsOnClick"));
    EXPECT_FALSE(UI().IsCurrentStatePopup());

    Goto(FrameButton::Weapons);
    EXPECT_THAT(Goto(FrameButton::Event), ElementsAre("focus EventSelect", "FrameEventsOnClick"));
    Goto(FrameButton::PlayerHub);
    EXPECT_TRUE(IsShown("Hub/Play")) << "it was left under a popup";
}

TEST_F(TabBar, ObeysTheTutorialAndThePlatform)
{
    int switches = 0;
    FrameScreen::OnFrameSwitched.Add(&Frame(), [&](FrameButton, FrameButton) { ++switches; });
    Frame().GoToTabOverride.Add(&Frame(), [](FrameScreen::TabOverride& wish) {
        wish.PreventTabChange = wish.Button == FrameButton::SideStories;
        wish.Button = FrameButton::Daily;
    });
    EXPECT_THAT(Goto(FrameButton::SideStories), IsEmpty());
    EXPECT_EQ(Frame().CurrentTab(), FrameButton::PlayerHub);
    EXPECT_EQ(Game::Events().ActiveTrack(), EventTrackType::Common);

    MultiProfileManager::CorvaneOverlayOpen = true;
    Click("Frame/Weapons");
    MultiProfileManager::CorvaneOverlayOpen = false;
    EXPECT_EQ(switches, 0);
    EXPECT_THAT(Goto(FrameButton::Story), ElementsAre("FrameDailyOnClick"));
    EXPECT_EQ(switches, 1);

    Step(100); // the daily screen takes no touch at first
    const auto teach = [](bool isLesson) {
        for (const auto& tab : Frame().FrameButtons())
            tab->SetInteractableNUF(!isLesson, true);
        Frame().RefreshTabs();
    };
    teach(true);
    EXPECT_FALSE(CanClick("Frame/Weapons"));
    EXPECT_FALSE(CanClick("Frame/Menu"));
    SetField(*Frame().FrameButtons().front(), "m_interactableWhenNUFLocked", true);
    Frame().RefreshTabs();
    EXPECT_TRUE(CanClick("Frame/Menu")) << "content may leave it open";
    teach(false);
    EXPECT_TRUE(CanClick("Frame/Weapons"));
    Frame().SetCoveredState(true);
    Step(20);
    EXPECT_FALSE(CanClick("Frame/Menu"));
}

TEST_F(TabBar, ShowsGoldMessagesAndWhatWaitsElsewhere)
{
    GameContext::Instance()->CurrencyHandler->Set(CurrencyType::Premium, 1250, false);
    for (const auto& [messages, text] : {std::pair(12, "9+"), {9, "9+"}, {8, "8"}})
    {
        InboxMessages::ShowUnseen(messages);
        UI().RefreshFrame();
        EXPECT_EQ(TextOf("Tabs/Menu/Badge"), text);
    }
    EXPECT_EQ(TextOf("Frame/Gold"), "1,250");
    EXPECT_TRUE(IsShown("Tabs/Weapons/Badge")) << "a weapon can be built";

    CompleteStages(4);
    ComeBack();
    GoOnline();
    Profile().SetValue(ProfileKeys::UINextSideStoryCTA, 1);
    UI().RefreshFrame();
    EXPECT_FALSE(IsShown("Frame/Run/New")) << "the hub shows that itself";
    Click("Frame/Weapons");
    EXPECT_FALSE(IsShown("Tabs/Weapons/Badge"));
    EXPECT_TRUE(IsShown("Frame/Run/New"));
    Click("Frame/Menu");
    WaitForScreen("HamburgerMenu");
    EXPECT_FALSE(IsShown("Tabs/Menu/Badge"));
}

TEST_F(TabBar, BadgesAWeaponOnceForEachLevel)
{
    struct Case
    {
        int level, viewed;
        bool buildOnly, badge;
    };
    WeaponDefinition& pistol = *Utils::GetWeaponDefinition(1);
    pistol.m_weaponLevels[0].m_unlockData.ProgressionType =
        ProgressionConditionData::ProgressType::KillWeapon; // none yet
    for (const Case& c : std::initializer_list<Case>{{-3, -2, true, true},
                                                     {-2, -2, false, false},
                                                     {-1, 5, true, true},
                                                     {0, -2, false, true},
                                                     {0, -2, true, false},
                                                     {0, 0, false, false},
                                                     {1, 0, false, false},
                                                     {3, -2, false, false}})
    {
        Profile().SetValue(ProfileKeys::WeaponLevel(1), c.level);
        Profile().SetValue(ProfileKeys::NotificationWeaponLastUpgradableLevelViewed(1), c.viewed);
        EXPECT_EQ(ArmoryNotificationManager::ShouldShowWeaponNotification(pistol, Profile(), c.buildOnly), c.badge)
            << "level " << c.level << ", viewed " << c.viewed;
    }
    Profile().SetValue(ProfileKeys::WeaponLevel(1), -1);
    pistol.m_class = WeaponClass::WRAITHBANE;
    EXPECT_FALSE(ArmoryNotificationManager::ShouldShowWeaponNotification(pistol, Profile()));
}

TEST_F(TabBar, BadgesOnlyCompanionsThatWereAdopted)
{
    CompleteStages(3);
    Profile().SetValue(ProfileKeys::StatZombiesKilledByCompanion(0), 1000);
    const auto isBadgedAt = [](int level) {
        Profile().SetCompanionLevel(0, level, true);
        UI().RefreshFrame();
        return IsShown("Tabs/Companions/Badge");
    };
    EXPECT_FALSE(isBadgedAt(-1));
    EXPECT_TRUE(isBadgedAt(0));
    Profile().SetValue(ProfileKeys::NotificationCompanionLastUpgradableLevelViewed(0), 0);
    EXPECT_FALSE(isBadgedAt(0));
    EXPECT_TRUE(isBadgedAt(1));
    EXPECT_FALSE(isBadgedAt(2));
}

} // namespace
