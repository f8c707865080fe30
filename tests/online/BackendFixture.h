/*
 * Gives tests an embedded backend with an in-memory database and a client that reaches it over
 * HTTP. A test calls StartServer first, since that fills m_connection with the key, the hidden
 * secret and the address, then StartClient, which builds the manager from it, then SignIn if it
 * needs a user. Service and Await use the manager that StartClient has made, so they must not run
 * before it. The backend reads its time from m_now.
 */
#pragma once

#include "backend/Server.h"
#include "core/config/ConfigManager.h"
#include "core/device/Parameters.h"
#include "core/storage/SaveFolder.h"
#include "engine/Probe.h"
#include "engine/data/ObjectJson.h"
#include "engine/device/Device.h"
#include "engine/time/Time.h"
#include "engine/web/Web.h"
#include "online/orbalt/OrbaltManager.h"
#include "online/orbalt/SecretMask.h"
#include "online/orbalt/ServiceFactory.h"
#include "online/orbalt/services/UserService.h"
#include "support/Folders.h"

#include <atomic>
#include <gmock/gmock.h>
#include <optional>

namespace Brenzo::Orbalt
{

/// The client's services against the real backend, over HTTP. The backend's clock stands still unless a test moves it.
class BackendTest : public engine::test::EngineTest
{
protected:
    static constexpr int64_t Monday = 20822; // 4 January 2027, since 1970
    static constexpr int64_t Day = 86400;    // seconds

    BackendTest()
    {
        engine::Web::WaitForAnswers(5.0f);
        engine::Device::SetInternet(engine::Reachability::Local);
        // Reads m_now at every call, so storing a new value there moves the backend's clock at
        // once. The engine's clock is set from it just once, below, and has to be moved
        // separately.
        m_settings.clock = [this] { return m_now.load(); };
        // A line that the backend logs through this fails the running test.
        m_settings.log = [](const std::string& line) { ADD_FAILURE() << line; };
        m_logListener = engine::Log::AddListener(engine::Log::Thread::Any,
                                                 [this](const engine::LogLine& line) { m_log += line.text + '\n'; });
        engine::Time::SetUtcNow(base::DateTime::FromUnixSeconds(static_cast<double>(m_now.load())));
    }
    ~BackendTest() override
    {
        // The listener writes to m_log through this, so it has to go before the members do.
        engine::Log::RemoveListener(m_logListener);
        Core::ConfigManager::Instance().Clear();
        Core::Parameters::Forget();
        engine::Device::SetInternet(std::nullopt);
        engine::Web::WaitForAnswers(0.0f);
    }

    void StartServer()
    {
        m_server.emplace(m_settings);
        m_connection.AppKey = m_settings.key;
        m_connection.AppSecretBytes.Bytes = SecretMask::Hide(m_settings.secret);
        // The address can be asked for only once the server exists.
        m_connection.ServerURL = m_server->Address();
    }

    void StartClient()
    {
        Core::ConfigManager::Instance().SetConfig(m_connection);
        m_errors.clear(); // the one that there is no content
        engine::SceneObject* object = engine::SceneObject::Create("Online");
        // The object stays inactive until the log level is set, so the manager does not become
        // active with another one.
        object->SetActive(false);
        m_manager = object->AddComponent<OrbaltManager>();
        engine::OverwriteFromJson(R"({"m_logLevel": "Full"})", *m_manager);
        object->SetActive(true);
        for (const auto& [service, version] : {std::pair("Messaging", "1.1"), {"LimitedTimeEvent", "1.0"}})
            m_manager->AddService(ServiceFactory::Instance().ConstructService(service, version));
        Step(5);
        // A failed ASSERT leaves just this helper; the test that called it goes on.
        ASSERT_TRUE(m_manager->IsReady());
    }

    void SignIn()
    {
        auto& users = Service<Services::UserService>();
        const UserPtr user = Await(users.CreateAnonymousUser()).User;
        const std::string token = user->PrimaryAuthService()->Token;
        ASSERT_TRUE(Await(users.Login({}, "guid", token, true)).Success);
        // The session exists only after the login, so the three secrets are gathered last.
        m_secrets = {token, users.CurrentUser()->SessionID, m_settings.secret};
    }

    template <typename T>
    T& Service()
    {
        return *m_manager->GetService<T>();
    }

    /// What the call has brought. It must have succeeded.
    template <typename T>
    T Await(const OrbaltOperation<T>& operation)
    {
        // Gives up after 100 frames. The failure is then recorded, but Data() is still read.
        for (int frame = 0; frame < 100 && !operation->IsComplete(); ++frame)
            Step();
        EXPECT_TRUE(operation->IsSuccessful()) << (operation->Request() ? operation->Request()->ToString() : "");
        return operation->Data();
    }

    Core::Storage::SaveFolder m_save;
    // One in the morning of that Monday: 20822 * 86400 + 3600 = 1799024400. It is declared before
    // m_server, so it outlives the server that reads it.
    std::atomic<int64_t> m_now = Monday * Day + 3600;
    Backend::Settings m_settings = Backend::Settings::Embedded(":memory:", SourceRoot() / "live");
    std::optional<Backend::Server> m_server;
    ConnectionConfig m_connection;
    engine::Ref<OrbaltManager> m_manager;
    std::string m_log; // all of it
    std::vector<std::string> m_secrets;

private:
    int m_logListener = 0;
};

} // namespace Brenzo::Orbalt
