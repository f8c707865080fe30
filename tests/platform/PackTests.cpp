/*
 * Tests how AABPackDownloader gets the game's packs onto a phone before the boot scene may load.
 * ScriptedStore takes the place of the phone's store and answers state queries from a list that
 * the test writes. A test calls Begin with that list, which loads the scene and finds the
 * downloader, and then steps the game until the downloader reaches a state or the boot scene is
 * active.
 */
#include "core/device/NetworkState.h"
#include "engine/device/Device.h"
#include "engine/objects/Objects.h"
#include "platform/packs/AABPackDownloader.h"
#include "support/StartedGame.h"

#include <gmock/gmock.h>

#include <deque>

namespace
{

using State = AABPackDownloader::DownloaderState;

/// Says what a test has written down for it, one answer after the other. The last one stays.
class ScriptedStore : public AssetDelivery
{
public:
    ScriptedStore() { Use(this); }
    ~ScriptedStore() override { Use(nullptr); }

    std::shared_ptr<const States> QueryStates(const Names& packs) override
    {
        // The last answer is not taken off, so the downloader may ask as often as it likes. A list
        // of two waits and one Completed answers wait, wait, Completed, Completed and so on.
        const PackState next = states.front();
        if (states.size() > 1)
            states.pop_front();
        // The answer bears the name of the first pack that was asked for. The name written in the
        // script is not used.
        return std::make_shared<States>(States{true, {{packs.at(0), next.status, next.error}}});
    }
    std::shared_ptr<const MobileData> RequestMobileData() override
    {
        ++questions;
        return std::make_shared<MobileData>(MobileData{true, isMobileDataAllowed});
    }
    std::shared_ptr<const Download> Start(const Names&) override { return download; }

    // Needs at least one entry before the first query, as front() on an empty deque is undefined.
    // Begin sees to that.
    std::deque<PackState> states;
    // Each Start returns this same download, so a test can move its progress on while the
    // downloader watches it.
    std::shared_ptr<Download> download = std::make_shared<Download>();
    bool isMobileDataAllowed = false;
    int questions = 0;
};

class PacksTest : public StartedGameTest
{
protected:
    PacksTest()
    {
        engine::Device::SetInternet(engine::Reachability::Local);
        Step(2);
        Brenzo::Core::NetworkState::Instance().OnNetworkConnectivityChanged("true");
    }
    // Takes back the pretended reachability, which would otherwise last beyond this test.
    ~PacksTest() override { engine::Device::SetInternet(std::nullopt); }

    void Begin(std::deque<PackState> states)
    {
        // The script has to be there before the scene loads, because the downloader may ask in its
        // first frames.
        m_store.states = std::move(states);
        engine::Scenes::Load("Scenes/PhonePreBoot");
        Step(2);
        m_downloader = engine::FindComponent<AABPackDownloader>();
    }
    bool Reaches(State state)
    {
        return StepUntil([&] { return m_downloader->State() == state; });
    }
    static bool IsAtBoot() { return engine::Scenes::Active().Name() == "Boot"; }

    ScriptedStore m_store;
    engine::Ref<AABPackDownloader> m_downloader;
};

TEST_F(PacksTest, GoOnAtOnceWhenAllIsThere)
{
    Begin({{"", PackStatus::Completed}});
    EXPECT_TRUE(StepUntil(&IsAtBoot));
}

TEST_F(PacksTest, PhonesOfOldNeedNoFileBesideTheGame)
{
    engine::Scenes::Load("Scenes/PhoneExpansion");
    EXPECT_TRUE(StepUntil(&IsAtBoot));
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

TEST_F(PacksTest, AreFetchedWhileThePlayerSeesHowFarTheyAre)
{
    Begin({{"", PackStatus::NotInstalled}});
    ASSERT_TRUE(Reaches(State::Downloading));
    m_store.download->progress = 0.5f;
    Step(5);
    // The count is of finished packs, so half a pack still reads as 0.
    EXPECT_EQ(TextOf("Bar/Count"), "0 / 1");
    EXPECT_EQ(TextOf("Packs/Status"), "Fetching the road …");

    Brenzo::Core::NetworkState::Instance().OnNetworkConnectivityChanged("false");
    // The download is complete, but the network was reported lost just before. The downloader must
    // not go on until the network is back.
    m_store.download->isDone = true;
    m_store.download->downloaded = {"base_assets"};
    Step(50);
    EXPECT_EQ(m_downloader->State(), State::Downloading) << "without a network it stands still";
    EXPECT_EQ(TextOf("Packs/Status"), "No connection");
    Brenzo::Core::NetworkState::Instance().OnNetworkConnectivityChanged("true");
    EXPECT_TRUE(StepUntil(&IsAtBoot));
}

TEST_F(PacksTest, TellWhatIsWrongAndAreTriedAgain)
{
    // Completed comes with the second query. That the error stays for 50 steps shows that nothing
    // is asked again until the player clicks.
    Begin({{"", PackStatus::Failed, PackError::InsufficientStorage}, {"", PackStatus::Completed}});
    ASSERT_TRUE(Reaches(State::Error));
    EXPECT_THAT(TextOf("Packs/Status"), testing::HasSubstr("not enough room"));
    Step(50);
    EXPECT_EQ(m_downloader->State(), State::Error);
    Click("Packs/Retry");
    EXPECT_TRUE(StepUntil(&IsAtBoot));
}

TEST_F(PacksTest, AskOnceForMobileData)
{
    // Two waits in a row but one question: the player's answer, here a no, holds for the second
    // wait. The downloader goes on by itself once the store says Completed.
    Begin({{"", PackStatus::WaitingForWifi}, {"", PackStatus::WaitingForWifi}, {"", PackStatus::Completed}});
    ASSERT_TRUE(Reaches(State::PauseForDownload));
    EXPECT_TRUE(StepUntil(&IsAtBoot));
    EXPECT_EQ(m_store.questions, 1);
}

} // namespace
