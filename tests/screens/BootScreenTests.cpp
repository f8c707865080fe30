/*
 * Checks where the boot screen sends the player: to the hub, to a screen named by a link, or
 * straight into a run. Start loads the game to the point of decision and hooks callbacks that
 * record triggers and exits. A test then sets its link or launch flag, and Arrive steps the game
 * on and sums up the way as text, such as "ContinueOnClick to Hub".
 */
#include "screens/boot/BootScreen.h"

#include "engine/objects/Objects.h"
#include "platform/DeepLinkNotificationsManager.h"
#include "platform/NotificationsManager.h"
#include "profile/GameMode.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/StartedGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace
{

class BootScreenTest : public StartedGameTest
{
protected:
    /// Starts the game up to the point where the boot screen is about to decide.
    void Start()
    {
        engine::Scenes::Load("Scenes/Start");
        // FollowLink reaches through the notifications manager, so the wait covers it as well as
        // the context.
        ASSERT_TRUE(StepUntil([] { return GameContext::Exists() && GameContext::Instance()->NotificationsManager; }));
        m_screen = engine::FindComponent<BootScreen>();
        m_screen->BootScreenOnExit.Add(m_screen.get(), [this] { ++m_exits; });
        // The callback gets the trigger by reference but only reads it, so recording does not
        // change where the game goes.
        UI().OnTriggerOverride.Add(m_screen.get(),
                                   [this](UIManager::TriggerValue& value) { m_triggers.push_back(value.Trigger); });
    }
    static void FollowLink(const std::string& trigger, FrameButton destination)
    {
        DeepLinkDefinition link;
        link.m_bootFlowNodeTrigger = trigger;
        link.m_frameDestination = destination;
        const auto notifications = GameContext::Instance()->NotificationsManager;
        notifications->GetComponent<DeepLinkNotificationsManager>()->m_destination = link;
    }
    /// Which way the game goes, and where it arrives.
    std::string Arrive()
    {
        StepUntil([this] { return !m_triggers.empty(); });
        const std::string begin = UI().CurrentFlowID();
        // Waiting for both a new flow id and the end of the phase change keeps a half-finished
        // transition out of the result.
        StepUntil([&] { return UI().CurrentFlowID() != begin && !UI().IsChangingPhase(); });
        EXPECT_EQ(m_exits, 1);
        return (m_triggers.empty() ? "" : m_triggers.front()) + " to " + UI().CurrentFlowID();
    }

    engine::Ref<BootScreen> m_screen;
    std::vector<std::string> m_triggers;
    int m_exits = 0;
};

TEST_F(BootScreenTest, LeadsToTheMenusInStoryMode)
{
    using Brenzo::Core::Storage::KeyValueStorage;
    // Written before Start, so the boot finds an event mode and a daily flag left behind, and has
    // to turn them into Story and false.
    KeyValueStorage::SetValue(ProfileKeys::CurrentMode, static_cast<int32_t>(GameMode::Event));
    KeyValueStorage::SetValue(ProfileKeys::ZQ1EDaily, true);
    Start();
    EXPECT_EQ(Arrive(), "ContinueOnClick to Hub");
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    EXPECT_EQ(profile.GetValue(ProfileKeys::CurrentMode).ToInt32(), static_cast<int32_t>(GameMode::Story));
    EXPECT_FALSE(profile.GetValue(ProfileKeys::ZQ1EDaily).ToBoolean());
    Step(50);
    EXPECT_FALSE(UI().GetUIScreen("Loading")->GetObject()->ActiveSelf());
    EXPECT_THAT(m_errors, ElementsAre());
}

TEST_F(BootScreenTest, FollowsLinksToScreens)
{
    Start();
    FollowLink("FrameDailyOnClick", FrameButton::Daily);
    EXPECT_EQ(Arrive(), "FrameDailyOnClick to DailyMode");
}

TEST_F(BootScreenTest, LeavesLinksToPopupsForLater)
{
    Start();
    FollowLink("FrameArmoryOnClick", FrameButton::Armoury);
    // The destination decides: a Daily link replaces the trigger, while this one leaves the usual
    // way to the hub.
    EXPECT_EQ(Arrive(), "ContinueOnClick to Hub");
}

TEST_F(BootScreenTest, LaunchesTheFirstRunWhateverLinksSay)
{
    Start();
    FollowLink("FrameDailyOnClick", FrameButton::Daily);
    // The link is already in place here, so the flag has to win over it.
    m_screen->SetLaunchStraightIntoGame(true);
    EXPECT_EQ(Arrive(), "LaunchIntoGame to Game");
}

} // namespace
