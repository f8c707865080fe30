/*
 * Tests what reaches a player from outside the game: reminders planned for when they are away,
 * permission for pushed messages, and links that lead to a place in the menus. The reminder tests
 * swap the platform for a Recorder, move the clock by hand and pause the engine to play a player
 * who leaves. The two phone tests run the Android classes against a FakePhone and look at the
 * calls that arrive there. The link tests hand links to the NotificationsManager, or set one
 * before the start, and look at which screen ends on top.
 */
#include "engine/input/InputNames.h"
#include "engine/log/Log.h"
#include "engine/time/Time.h"
#include "game/WorldManager.h"
#include "platform/DeepLinkNotificationsManager.h"
#include "platform/FakePhone.h"
#include "platform/NotificationsManager.h"
#include "platform/PushNotifications.h"
#include "screens/armory/lists/ArmoryWeaponSelectScreen.h"
#include "support/Fields.h"
#include "support/StartedGame.h"
#include "ui/loading/LoadingScreen.h"
#include "ui/tabbar/ArmoryTab.h"
#include "ui/tabbar/FrameScreen.h"

#include <gmock/gmock.h>

using namespace Brenzo::Notifications;
using testing::ElementsAre;
using testing::IsEmpty;

namespace
{

/// Notes what the player would be shown, and when.
class Recorder : public ILocalNotificationsPlatform
{
public:
    // Writes into a map that the test owns, so the test can still read the plan after it has given
    // the recorder away to LocalNotifications.
    explicit Recorder(std::map<int32_t, LocalNotification>& planned) : m_planned(planned) {}
    void SetApplicationIconBadgeNumber(int32_t) override {}
    void CancelNotification(int32_t identifier) override { m_planned.erase(identifier); }
    void CancelAllNotifications() override { m_planned.clear(); }
    void ScheduleNotification(const LocalNotification& notification) override
    {
        // A second notification with the same identifier replaces the first, so the map holds one
        // for each identifier.
        m_planned[notification.Identifier] = notification;
    }

private:
    std::map<int32_t, LocalNotification>& m_planned;
};

class RemindersTest : public StartedGameTest
{
protected:
    RemindersTest()
    {
        StartMenus();
        LocalNotifications::Use(std::make_unique<Recorder>(m_planned));
    }
    // The recorder refers to m_planned, so it has to go before that member does. The body of a
    // destructor runs before the members are destroyed.
    ~RemindersTest() override { LocalNotifications::Use(nullptr); }

    /// What is planned, with the hours until then.
    std::vector<std::string> Planned() const
    {
        std::vector<std::string> planned;
        // Goes by identifier, since that is the order of the map. The division is one of whole
        // numbers: 90 minutes would read as 1 hour.
        for (const auto& [id, notification] : m_planned)
            planned.push_back(notification.Title + " in " +
                              std::to_string((notification.ScheduledTime - engine::Time::Now()).Ticks() /
                                             base::TimeSpan::TicksPerHour));
        return planned;
    }
    static NotificationsManager& Manager() { return *GameContext::Instance()->NotificationsManager; }

    std::map<int32_t, LocalNotification> m_planned;
};

TEST_F(RemindersTest, ArePlannedWhenThePlayerLeavesAndForgottenWhenTheyAreBack)
{
    engine::Engine& engine = engine::Engine::Instance();
    // The clock is set by hand, so the hours come out exactly: three days are 72 and seven days
    // are 168.
    engine::Time::SetUtcNow(base::DateTime(2027, 1, 4, 12, 0, 0, 0, base::DateTimeKind::Utc));
    engine.SetPaused(true);
    EXPECT_THAT(Planned(), ElementsAre("Ready to build in 0", "The lamps are still burning in 72",
                                       "The dog is sitting at the gate in 168"));
    EXPECT_EQ(m_planned.at(11).DeepLink, "/hub");
    engine.SetPaused(false);
    EXPECT_THAT(Planned(), IsEmpty());

    // Opening a video pauses the game as well, but the player has not left. The pause that follows
    // must plan nothing.
    Manager().OnVideoLaunched();
    engine.SetPaused(true);
    EXPECT_THAT(Planned(), IsEmpty());
    engine.SetPaused(false);
}

TEST_F(RemindersTest, ReachOnlyPlayersWhoAreAwayForLong)
{
    engine::Engine& engine = engine::Engine::Instance();
    base::DateTime now(2027, 1, 4, 12, 0, 0, 0, base::DateTimeKind::Utc);
    // One absence: the player leaves, the clock moves on, and whatever is due by then counts as
    // shown. The plan has to be read before the engine goes on, because coming back clears it. The
    // clock keeps its new time for the next absence.
    const auto shownWhileAway = [&](double hours) {
        engine::Time::SetUtcNow(now);
        engine.SetPaused(true);
        now = now.AddHours(hours);
        engine::Time::SetUtcNow(now);
        std::vector<std::string> shown;
        for (const auto& [id, notification] : m_planned)
            if (notification.ScheduledTime <= engine::Time::Now())
                shown.push_back(notification.Title);
        engine.SetPaused(false);
        return shown;
    };
    const std::string parts = "Ready to build", lamps = "The lamps are still burning",
                      dog = "The dog is sitting at the gate";
    EXPECT_THAT(shownWhileAway(1), ElementsAre(parts));
    // 1 and 71 hours make 72, which would bring the second reminder if the count went on from the
    // first absence.
    EXPECT_THAT(shownWhileAway(71), ElementsAre(parts)) << "counted anew each time";
    EXPECT_THAT(shownWhileAway(73), ElementsAre(parts, lamps));
    // Seven days are exactly the 168 hours of the last reminder, and one that falls due at this
    // very moment counts as shown.
    EXPECT_THAT(shownWhileAway(24 * 7), ElementsAre(parts, lamps, dog));
}

// Within a stack, a reminder is dropped when a later one has a lower priority than an earlier one.
// The six definitions below share two stacks, 2 and 7, and are added out of order of their days,
// so the outcome cannot rest on the order in the database.
TEST_F(RemindersTest, OfOneStackTheLaterGivesWayToTheMoreImportant)
{
    auto database = std::make_unique<NotificationDatabase>();
    const auto add = [&](int id, int day, int stack, int priority) {
        auto& reminder = database->m_reEngagementDefinitions.emplace_back();
        reminder.m_daysGone = day;
        reminder.m_data.m_id = id;
        reminder.m_data.m_stack = stack;
        reminder.m_data.m_priority = priority;
        reminder.m_data.m_stringId = "NOTIFY_AWAY_3";
    };
    add(1, 3, 2, 3); // dropped: the first of its stack matters more
    // First of stack 2, on day 1 with priority 5. It outweighs number 1, which comes on day 3 with
    // 3.
    add(2, 1, 2, 5);
    // Stays although number 4 matters more, because it comes a day earlier.
    add(3, 1, 7, 3);
    add(4, 2, 7, 5);
    // Stays with a priority of -1, although number 2 of the same stack comes earlier with 5: a
    // negative priority is not weighed against the others.
    add(5, 4, 2, -1);
    // The same priority as number 4, which comes earlier. Equals do not give way.
    add(6, 5, 7, 5);
    SetField(Manager(), "m_notificationData", engine::Ref<const NotificationDatabase>(database.get()));
    Manager().RefreshNotifications();
    std::vector<int> ids;
    for (const auto& [id, notification] : m_planned)
        ids.push_back(id);
    // The identifiers come out of a map in rising order, so this says which reminders are left and
    // not in what order they were planned.
    EXPECT_THAT(ids, ElementsAre(2, 3, 4, 5, 6));
    EXPECT_FALSE(m_planned.at(5).DeepLink) << "it has none";
}

TEST(RemindersOnAPhone, AreHandedToItsOwnSide)
{
    FakePhone phone;
    const auto side = std::make_shared<FakeObject>();
    phone.classes["com.brenzo.notifications.LocalNotifications"] = side;
    // These are the methods that the phone's side knows here. A call by another name would fail
    // the test in FakeObject.
    for (const char* method : {"Initialise", "ScheduleNotification", "CancelNotification", "CancelAllNotifications"})
        side->Answer(method, true);
    LocalNotificationsPlatform_Android reminders;
    // The time is one day after the start of 1970, which makes the expected milliseconds easy to
    // follow: 24 * 60 * 60 * 1000 = 86'400'000.
    LocalNotification notification{.Identifier = 7,
                                   .Icon = "icon",
                                   .Title = "Title",
                                   .Message = "Text",
                                   .ScheduledTime = base::DateTime(1970, 1, 2, 0, 0, 0, 0, base::DateTimeKind::Utc),
                                   .DeepLink = "/hub",
                                   .AndroidChannel = "news"};
    reminders.ScheduleNotification(notification);
    // The arguments are the identifier, the one for Android, the time and the rest as JSON. With
    // no identifier for Android set, 7 stands in both places. The JSON is compared as text, so the
    // order of its keys counts too.
    EXPECT_EQ(side->calls.back().arguments,
              (Android::Arguments{7, 7, int64_t{86'400'000},
                                  R"({"title":"Title","message":"Text","small_icon":"icon","badge_number":0,)"
                                  R"("notification_id":7,"channel_id":"news","deep_link":"/hub"})"}));
    notification.AndroidNotificationIdentifier = 4;
    notification.DeepLink.reset();
    reminders.ScheduleNotification(notification);
    EXPECT_EQ(side->calls.back().arguments[1], Android::Value(4));
    // A notification without a link leaves the key out altogether.
    EXPECT_THAT(side->calls.back().arguments[3].As<std::string>(), testing::Not(testing::HasSubstr("deep_link")));
}

// A plain Denied may be asked about again, while DeniedForGood ends the asking. Of the three calls
// that follow, the first two bring a question and the third does not.
TEST(PushedMessages, AskForPermissionUntilTheAnswerIsFinal)
{
    FakePhone phone;
    PushNotificationsPlatform_Android messages;
    phone.answer = Android::PermissionAnswer::Denied;
    messages.RegisterDevice();
    EXPECT_FALSE(messages.Enabled());
    phone.answer = Android::PermissionAnswer::DeniedForGood;
    messages.RegisterDevice();
    messages.RegisterDevice();
    EXPECT_EQ(phone.questions, 2);
    messages.UnregisterDevice();
    // The permission now comes from elsewhere, such as the phone's settings. It brings no further
    // question, and after the final refusal the messages stay off.
    phone.isPermitted = true;
    messages.RegisterDevice();
    EXPECT_EQ(phone.questions, 2);
    EXPECT_FALSE(messages.Enabled());
}

/// Links from outside, for a player who is past the first steps.
class LinksTest : public StartedGameTest
{
protected:
    // The link is static and would outlast the test, so a later start of the game would follow it.
    ~LinksTest() override { DeepLinkNotificationsManager::ActivationLink.clear(); }

    static void Open(const std::string& link) { GameContext::Instance()->NotificationsManager->OnOpenURL(link); }
    // The steps give the screens time to change before the top one is read.
    std::string PlaceOf(const std::string& link)
    {
        Open(link);
        Step(100);
        return TopScreen();
    }
};

TEST_F(LinksTest, LeadToTheirPlaceInTheMenus)
{
    StartMenus();
    std::vector<std::string> excess;
    // The subscription is kept in a variable so that it lasts until the end of the test.
    const auto subscription = DeepLinkNotificationsManager::OnDeepLinkInfoRecieved.Add(
        [&](const std::string& data) { excess.push_back(data); });
    EXPECT_EQ(PlaceOf("/story"), "StageSelect");
    // The place ends at the first underscore. What follows goes to the subscribers whole, with the
    // underscores inside it.
    EXPECT_EQ(PlaceOf("/weapons_from_a_mail"), "ArmoryWeaponSelect");
    EXPECT_EQ(PlaceOf("inbox"), "HamburgerMenu");
    EXPECT_EQ(PlaceOf("hub"), "Hub");
    EXPECT_EQ(PlaceOf("stories"), "SideStorySelect");
    EXPECT_THAT(m_errors, IsEmpty());

    // A link to no known place leaves the player where the last good one led. Capitals count:
    // "Story" is not "story".
    for (const char* wrong : {"", "/", "_only", "Story", "nowhere"})
        EXPECT_EQ(PlaceOf(wrong), "SideStorySelect") << wrong;
    // One entry for each of the ten links, in the order in which they were opened. Links that lead
    // nowhere are reported as well.
    EXPECT_THAT(excess, ElementsAre("", "from_a_mail", "", "", "", "", "", "only", "", ""));
}

TEST_F(LinksTest, OpenTheArmoryAtTheirTab)
{
    StartMenus();
    const std::pair<const char*, FrameButton> places[] = {
        {"/companions", FrameButton::Companions}, {"/boosts", FrameButton::Boosts}, {"/weapons", FrameButton::Weapons}};
    // Three tabs, once from the hub and once from an armory that is open already, where the screen
    // has to change its tab in place.
    for (const char* before : {"hub", "/weapons"})
        for (const auto& [link, tab] : places)
        {
            Open(before);
            Step(100);
            EXPECT_EQ(PlaceOf(link), "ArmoryWeaponSelect");
            const auto* armory = engine::FindComponent<ArmoryWeaponSelectScreen>();
            // The armory and the frame around it each keep a current tab, and both must follow the
            // link.
            EXPECT_EQ(armory->CurrentTab(), FrameScreen::GetArmoryTab(tab)) << before << link;
            EXPECT_EQ(UI().Frame()->CurrentTab(), tab) << before << link;
        }
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(LinksTest, LeaveALevelCoveredWhileItLoads)
{
    StartMenus();
    AskForRun("Level01");
    ASSERT_TRUE(StepUntil([] { return static_cast<bool>(World()); }));
    // Begins as true, since the event tells of changes: if none comes, the cover has stayed.
    bool isCovered = true;
    const auto subscription = LoadingScreen::OnLoadingScreenActive.Add([&](bool active) { isCovered = active; });
    // Opens the link in each step for as long as the world exists but is not yet set up, so that
    // it hits the load at different points. It stops at once if the cover is lifted.
    ASSERT_TRUE(StepUntil([&] {
        if (!World()->m_inited)
            Open("/weapons");
        return !isCovered || World()->m_inited;
    }));
    EXPECT_TRUE(isCovered);
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(LinksTest, WaitForTheMenusAtTheStart)
{
    // Set before the start scene loads, as when a link starts the game. It has to wait until there
    // are menus to lead through.
    DeepLinkNotificationsManager::ActivationLink = "/companions";
    engine::Resources::Load<engine::InputNames>("Controls")->Use();
    engine::Scenes::Load("Scenes/Start");
    WaitForScreen("ArmoryWeaponSelect");
    EXPECT_EQ(UI().Frame()->CurrentTab(), FrameButton::Companions);
    EXPECT_THAT(m_errors, IsEmpty());
}

} // namespace
