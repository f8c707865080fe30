#include "core/config/ConfigManager.h"
#include "core/config/ProjectConfig.h"
#include "core/device/FakePhone.h"
#include "core/device/Parameters.h"
#include "core/storage/SaveFolder.h"
#include "engine/assets/Content.h"
#include "engine/input/InputEvents.h"
#include "engine/time/Time.h"
#include "engine/web/LocalServer.h"
#include "game/GameContext.h"
#include "online/promotion/CrossPromo.h"
#include "online/promotion/CrossPromoConfig.h"

#include <bit>
#include <chrono>
#include <gmock/gmock.h>

namespace Brenzo::Core
{

using Storage::KeyValueStorage;
using testing::HasSubstr;

class CrossPromoTest : public engine::test::EngineTest
{
protected:
    CrossPromoTest()
    {
        engine::TypeRegistry::Add<ProjectConfig, ConfigManager>();
        const std::string project = R"({"type": "ProjectConfig", "AppShortName": "Game"})";
        engine::AssetBundle::LoadFromMemory(
            engine::test::Pack("resources", {{"ProjectConfig.asset", project},
                                             {"ConfigManagerData.asset", R"({"type": "ConfigManager"})"}}));
        engine::Time::SetUtcNow(base::DateTime::FromUnixSeconds(1'000'000));
        Parameters::Forget(); // what another test's device was
        m_config.UrlBase = m_server.Address("/xpromo/?games[]=");
        ConfigManager::Instance().SetConfig(m_config);
    }
    ~CrossPromoTest() override { ConfigManager::Instance().Clear(); }

    /// Frames until it has come to pass; gives up after some seconds.
    void StepUntil(const std::function<bool()>& predicate)
    {
        const auto start = std::chrono::steady_clock::now();
        while (!predicate() && std::chrono::steady_clock::now() - start < std::chrono::seconds(10))
        {
            Step(1, 0.0f);
            std::this_thread::yield();
        }
        EXPECT_TRUE(predicate());
    }
    void StepUntilPageLoads()
    {
        StepUntil([this] { return !m_phone.m_calls.empty(); });
    }
    void Tell(const char* what) { engine::Send(*engine::FindByName(m_phone.m_receivers.back()), what); }

    const Storage::SaveFolder m_save;
    FakePhone m_phone;
    CrossPromoConfig m_config;
    std::mutex m_hearing; // the server has a thread of its own
    std::string m_answer = R"({"ResponseObject": {"url": "https://page", "id": 12}})";
    std::string m_request;
    std::atomic<int> m_timesAsked = 0;
    engine::test::LocalServer m_server{[this](const std::string& request) {
        const std::scoped_lock lock(m_hearing);
        m_request = request;
        ++m_timesAsked;
        return engine::test::Found(m_answer);
    }};
};

TEST_F(CrossPromoTest, ShowsThePageOnceAllowedAndRemembersIt)
{
    CrossPromo& promo = *CrossPromo::Instance();
    StepUntilPageLoads();
    EXPECT_EQ(m_phone.m_calls, engine::test::Lines{"load https://page"});
    EXPECT_THAT(m_request, HasSubstr("/xpromo/?games[]=Game&sessions=1&last_id=0&platform=android&hardware="));
    EXPECT_THAT(m_request, HasSubstr("&seconds_since_last=1000000&os_version=unknown&locale=unknown"
                                     "&xpromo_version=2&language=en HTTP"));

    Tell("OnWebViewLoaded");
    EXPECT_TRUE(promo.Ready());
    engine::SceneObject* game = engine::SceneObject::Create("Game");
    game->SetTag("GameContext");
    const engine::Ref<engine::Component> level = MakeProbe("Level"); // what it is does not matter here
    GameContext::Instance()->WorldManager = std::bit_cast<engine::Ref<WorldManager>>(level);
    promo.Resume();
    EXPECT_FALSE(promo.Shown());
    engine::DestroyNow(level->GetObject());
    promo.Show();
    EXPECT_TRUE(promo.Shown());

    engine::InputQueue::Add(engine::KeyEvent{engine::Key::Escape, true});
    Step(1, 0.0f);
    EXPECT_FALSE(promo.Shown());
    EXPECT_EQ(KeyValueStorage::TryGetValue<int32_t>("xp:li"), 12);
    EXPECT_EQ(KeyValueStorage::TryGetValue<int64_t>("xp:lt"), 1'000'000);

    engine::Time::SetUtcNow(base::DateTime::FromUnixSeconds(1'000'060));
    m_phone.m_calls.clear();
    promo.Start();
    StepUntilPageLoads();
    EXPECT_THAT(m_request, HasSubstr("&last_id=12&"));
    EXPECT_THAT(m_request, HasSubstr("&seconds_since_last=60&"));
    Tell("OnWebViewLoaded");
    promo.Resume();
    promo.Stop(); // not the player's doing
    EXPECT_EQ(m_phone.m_calls.back(), "hide");
    EXPECT_EQ(KeyValueStorage::TryGetValue<int64_t>("xp:lt"), 1'000'000);

    // Back in the game, a page that is missing is asked for again, unless it was held back.
    const int asked = m_timesAsked;
    promo.OnApplicationPaused(true);
    promo.OnApplicationPaused(false);
    StepUntil([&] { return m_timesAsked == asked + 1; });
    promo.OnApplicationPaused(false);
    EXPECT_EQ(m_timesAsked, asked + 1);
}

TEST_F(CrossPromoTest, KeepsQuietWithoutAPromotion)
{
    CrossPromo& promo = *CrossPromo::Instance();
    int asked = 0;
    for (const char* answer :
         {"", "[]", "{}", R"({"ResponseObject": {"url": "https://page"}})", R"({"a": "\u00zz"})",
          R"({"ResponseObject": {"url": 5, "id": 1}})", R"({"ResponseObject": {"url": "x", "id": 99999999999}})"})
    {
        {
            const std::scoped_lock lock(m_hearing);
            m_answer = answer;
        }
        promo.Start();
        StepUntil([&] { return m_timesAsked > asked; });
        asked = m_timesAsked;
        for (int i = 0; i < 100; ++i)
            Step(1, 0.0f);
        EXPECT_TRUE(m_phone.m_calls.empty()) << answer;
    }
    EXPECT_EQ(m_errors, engine::test::Lines{});
}

} // namespace Brenzo::Core
