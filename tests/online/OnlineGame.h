#pragma once

#include "backend/Server.h"
#include "core/application/Application.h"
#include "core/config/ConfigManager.h"
#include "engine/device/Device.h"
#include "engine/time/Time.h"
#include "engine/web/Web.h"
#include "game/GameContext.h"
#include "online/CloudSaveManager.h"
#include "online/GameClock.h"
#include "online/OnlineServiceManager.h"
#include "online/orbalt/SecretMask.h"
#include "online/requests/UserPoll.h"
#include "profile/money/CurrencyHandler.h"
#include "support/StartedGame.h"

#include <atomic>
#include <fstream>
#include <gmock/gmock.h>
#include <optional>

/// The whole game with the real backend, over HTTP. The backend's clock stands still unless a test moves it.
class OnlineGameTest : public StartedGameTest
{
protected:
    static constexpr int64_t Monday = 20822; // 4 January 2027, since 1970
    static constexpr int64_t Day = 86400;    // seconds

    explicit OnlineGameTest(const SteppedGameSettings& settings = {}) : StartedGameTest(settings)
    {
        engine::Web::WaitForAnswers(5.0f);
        engine::Device::SetInternet(engine::Reachability::Local);
        std::filesystem::create_directories(m_folder);
        m_backend.clock = [this] { return m_now.load(); };
        m_backend.log = [](const std::string& line) { ADD_FAILURE() << line; };
    }
    ~OnlineGameTest() override
    {
        UserPoll::ForgetCurrentPollAndVote(); // for the next test, whose clock may be behind
        engine::Device::SetInternet(std::nullopt);
        engine::Web::WaitForAnswers(0.0f);
    }

    /// Writes a file of the backend's content, which it reads when it starts.
    void WriteLive(const std::string& file, const std::string& json)
    {
        const std::filesystem::path own = m_folder / "live";
        if (m_backend.live != own)
            std::filesystem::copy(std::exchange(m_backend.live, own), own, std::filesystem::copy_options::recursive);
        std::ofstream(own / file) << json;
    }
    /// From the backend's next start on.
    void BanPlayer()
    {
        WriteLive("config.json", base::Format(R"({{"minimum_version": "0", "banned_users": [{0}], "resources": {{}}}})",
                                              Online().User()->OrbaltID));
    }
    /// Before the game starts, or between two starts.
    void StartServer()
    {
        m_server.reset();
        m_server.emplace(m_backend);
        m_connection.ServerURL = m_server->Address();
        m_connection.AppKey = m_backend.key;
        m_connection.AppSecretBytes.Bytes = Brenzo::Orbalt::SecretMask::Hide(m_backend.secret);
    }
    /// While the game runs, with what has been written since. Players keep their sessions.
    void RestartServer()
    {
        m_backend.port = m_server->Port();
        StartServer();
    }
    /// The backend's, which then begins anew.
    void LoseDatabase()
    {
        m_server.reset();
        for (const char* ending : {"", "-wal", "-shm"})
            std::filesystem::remove(m_backend.database.string() + ending);
        StartServer();
    }
    void StartOnline()
    {
        StartMenus();
        ASSERT_TRUE(StepUntil([] { return Online().Ready(); }));
    }

    static OnlineServiceManager& Online() { return *GameContext::Instance()->OnlineServiceManager; }
    static int Gold() { return GameContext::Instance()->CurrencyHandler->Get(CurrencyType::Premium); }

    /// That much is theirs now, and the backend hears of it if it can.
    void EarnAndSave(int gold)
    {
        GameContext::Instance()->CurrencyHandler->Set(CurrencyType::Premium, gold, true);
        CloudSaveManager::Save();
        Step(10);
    }

    /// While the game runs.
    void GoOffline(bool offline)
    {
        engine::Device::SetInternet(offline ? engine::Reachability::None : engine::Reachability::Local);
        Brenzo::Core::NetworkState::Instance().OnNetworkConnectivityChanged(offline ? "false" : "true");
        Step(2);
    }
    /// Of the backend, and of the game as soon as it asks.
    void LetDaysPass(int days)
    {
        m_now += days * Day;
        TimeService::Current().LocalToServerOffsetRaw += days * Day;
    }
    void MinimiseFor(int64_t seconds)
    {
        Brenzo::Core::Application::ApplicationPaused().Raise(true);
        m_now += seconds;
        engine::Time::SetUtcNow(engine::Time::UtcNow().AddSeconds(static_cast<double>(seconds)));
        Brenzo::Core::Application::ApplicationPaused().Raise(false);
    }

    /// Another device, whose data were copied from this one's at some time, or that is new.
    void ChangeDevice(const std::string& name)
    {
        BeginOnDevice(name);
        ASSERT_TRUE(StepUntil([] { return Online().Ready(); }));
        Step(10);
    }
    void BeginOnDevice(const std::string& name)
    {
        Restart([&] {
            namespace fs = std::filesystem;
            Brenzo::Core::Storage::KeyValueStorage::Dispose();
            fs::create_directories(m_folder / name);
            fs::remove_all(m_folder / m_device);
            fs::copy(m_save.Path(), m_folder / m_device, fs::copy_options::recursive);
            m_save.Clear();
            fs::copy(m_folder / name, m_save.Path(), fs::copy_options::recursive);
            m_device = name;
        });
    }
    void CopyDevice(const std::string& name) const
    {
        std::filesystem::copy(m_save.Path(), m_folder / name, std::filesystem::copy_options::recursive);
    }

    std::filesystem::path m_folder = ScratchFolder() / testing::UnitTest::GetInstance()->current_test_info()->name();
    std::string m_device = "first";
    std::atomic<int64_t> m_now = Monday * Day + 3600;
    Backend::Settings m_backend = Backend::Settings::Embedded(m_folder / "backend.db", SourceRoot() / "live");
    std::optional<Backend::Server> m_server;
};
