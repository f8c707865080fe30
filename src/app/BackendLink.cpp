#include "app/BackendLink.h"

#include "app/Options.h"
#include "backend/Server.h"
#include "base/Errors.h"
#include "core/config/ConfigManager.h"
#include "engine/assets/Folders.h"
#include "engine/device/Device.h"
#include "engine/log/Log.h"
#include "engine/web/Web.h"
#include "online/orbalt/SecretMask.h"

#include <cstdlib>

using Brenzo::Core::ConfigManager;
using Brenzo::Orbalt::ConnectionConfig;
using engine::Device;

namespace
{

std::string Environment(const char* name)
{
    const char* value = std::getenv(name);
    return value ? value : "";
}

} // namespace

BackendLink::BackendLink(const Options& options) : m_usualFolder(options.data)
{
    const bool isForTests = options.headless && options.backend.empty();
    if (options.offline || isForTests || (!options.scene.empty() && options.backend.empty()))
        return;
    m_isInside = options.backend.empty() || options.backend == Options::LocalBackend;
    if (!m_isInside)
        m_address = options.backend;
}

BackendLink::~BackendLink() = default;

std::filesystem::path BackendLink::DataFolder() const
{
    if (m_address.empty())
        return m_usualFolder;
    const std::filesystem::path usual = m_usualFolder.empty() ? engine::DataFolder() : m_usualFolder;
    return usual / "backends" / engine::Web::Escape(m_address);
}

void BackendLink::Open()
{
    if (m_isInside)
        OpenInside();
    else if (!m_address.empty())
        OpenShared();
    else
        GoOffline();
}

void BackendLink::GoOffline() const
{
    Device::SetInternet(engine::Reachability::None);
}

void BackendLink::OpenInside()
{
    Backend::Settings settings = Backend::Settings::Embedded(engine::DataFolder() / "backend.db",
                                                             engine::ContentFolder().parent_path() / "live");
    settings.log = [](const std::string& line) { engine::Log::Warning("Backend: " + line); };
    try
    {
        m_server = std::make_unique<Backend::Server>(settings);
        Use(m_server->Address(), settings.key, settings.secret);
    }
    catch (const std::exception& error)
    {
        engine::Log::Warning(std::string("The game is offline, as its backend cannot start: ") + error.what());
        GoOffline();
    }
}

void BackendLink::OpenShared()
{
    const std::string key = Environment("COLD_MILE_APP_KEY");
    const std::string secret = Environment("COLD_MILE_APP_SECRET");
    ConnectionConfig* shipped = ConfigManager::Instance().GetConfig<ConnectionConfig>();
    if (!key.empty() && !secret.empty())
        Use(m_address, key, secret);
    else if (shipped)
        shipped->ServerURL = m_address;
    else
        throw base::Error("--backend needs the backend's COLD_MILE_APP_KEY and COLD_MILE_APP_SECRET");
}

void BackendLink::Use(const std::string& address, const std::string& key, const std::string& secret)
{
    m_connection.SetName("Backend");
    m_connection.ServerURL = address;
    m_connection.AppKey = key;
    m_connection.AppSecretBytes.Bytes = Brenzo::Orbalt::SecretMask::Hide(secret);
    ConfigManager::Instance().SetConfig(m_connection);
    if (engine::Web::IsLoopback(address)) // which needs no route
        Device::SetInternet(engine::Reachability::Local);
}
