/*
 * Decides from the options which backend the game uses, and acts on that in two steps. The
 * constructor settles the kind of backend and the address, on which DataFolder depends. Open later
 * starts a server inside the process, points the connection at a shared one, or reports that there
 * is no internet. Where a key and a secret are at hand, Use fills m_connection and registers it
 * with ConfigManager.
 */
#include "app/BackendLink.h"

#include "app/FolderLock.h"
#include "app/Options.h"
#include "backend/Server.h"
#include "base/Errors.h"
#include "core/config/ConfigManager.h"
#include "engine/assets/Folders.h"
#include "engine/device/Device.h"
#include "engine/log/Log.h"
#include "engine/web/Web.h"
#include "online/orbalt/SecretMask.h"

#include <charconv>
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

/// What engine::Web::Escape made of it.
std::string Unescape(const std::string& text)
{
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i)
    {
        uint8_t byte = 0;
        const char* digits = text.data() + i + 1;
        // Both characters after the percent sign must be hex digits: "%3A" gives 0x3A, a colon,
        // and skips two further characters, while "%G1" or a trailing "%3" stays as written.
        const bool isEscaped =
            text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2;
        plain += isEscaped ? static_cast<char>(byte) : text[i];
        i += isEscaped ? 2 : 0;
    }
    return plain;
}

} // namespace

BackendLink::BackendLink(const Options& options) : m_usualFolder(options.data)
{
    // Returning early keeps m_isInside false and m_address empty, which Open reads as offline.
    // Tests and single scenes go offline only when no backend is named, but --offline wins even
    // over a named one.
    const bool isForTests = options.headless && options.backend.empty();
    if (options.offline || isForTests || (!options.scene.empty() && options.backend.empty()))
        return;
    m_isInside = options.backend.empty() || options.backend == Options::LocalBackend;
    if (m_isInside)
        return;
    // TakeOverFolder calls DataFolder, which needs the address, so this comes first.
    m_address = ConnectionConfig::Normalise(options.backend);
    TakeOverFolder();
}

BackendLink::~BackendLink() = default;

std::filesystem::path BackendLink::DataFolder() const
{
    if (m_address.empty())
        return m_usualFolder;
    const std::filesystem::path usual = m_usualFolder.empty() ? engine::DataFolder() : m_usualFolder;
    return usual / "backends" / engine::Web::Escape(m_address);
}

/// Earlier versions had one for each way to write the same address. The latest save counts.
void BackendLink::TakeOverFolder() const
{
    namespace fs = std::filesystem;
    const fs::path folder = DataFolder();
    std::error_code error;
    fs::path latest;
    fs::file_time_type latestTime = fs::file_time_type::min();
    for (const fs::directory_entry& entry : fs::directory_iterator(folder.parent_path(), error))
    {
        // The folder under today's name exists already, so nothing may be moved onto it.
        if (entry.path() == folder)
            return;
        // Entries without a readable shared.storage set the error and are passed over.
        const fs::file_time_type time = fs::last_write_time(entry.path() / "shared.storage", error);
        if (!error && time > latestTime && ConnectionConfig::Normalise(Unescape(entry.path().filename())) == m_address)
        {
            latest = entry.path();
            latestTime = time;
        }
    }
    if (latest.empty())
        return;
    // Throws TakenError if a running game holds the old folder, instead of moving it away under
    // that game.
    const FolderLock lock(latest);
    fs::rename(latest, folder, error);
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
    // A backend that fails to start costs only the connection: the exception ends here and the
    // game goes on offline.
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
    // Key and secret from the environment count only as a pair. Otherwise the shipped config keeps
    // its own and just gets the new address.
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
