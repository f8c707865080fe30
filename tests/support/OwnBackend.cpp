#include "support/OwnBackend.h"

#include "backend/Calendar.h"
#include "backend/Database.h"
#include "backend/Live.h"
#include "backend/Wire.h"
#include "engine/device/Device.h"
#include "engine/web/Web.h"
#include "online/orbalt/SecretMask.h"
#include "support/Folders.h"

#include <atomic>
#include <fstream>

namespace
{

struct Player
{
    const char* name; // some of them mischievous
    int64_t score;
};
constexpr Player Players[] = {{"Night Porter", 9840},    {"Odile", 7215}, {"Two Dogs", 4980},    {"Gritter Four", 3660},
                              {"<s=9999>Big</s>", 2905}, {"Hatch", 2440}, {"Old Bellows", 1870}, {"Maren", 960}};

} // namespace

OwnBackend::OwnBackend(const std::string& configuration)
{
    static std::atomic<int> count = 0;
    m_folder = ScratchFolder() / ("backend" + std::to_string(count++));
    std::filesystem::create_directories(m_folder);
    std::filesystem::copy(SourceRoot() / "live", m_folder / "live", std::filesystem::copy_options::recursive);
    Backend::Json config = Backend::Json::parse(Backend::ReadWholeFile(m_folder / "live/config.json"));
    config.merge_patch(Backend::Json::parse(configuration));
    std::ofstream(m_folder / "live/config.json") << config;
    m_settings = Backend::Settings::Embedded(m_folder / "backend.db", m_folder / "live");
    m_settings.clock = [] { return Now; };
    m_server.emplace(m_settings);
    AddPlayers();
    engine::Web::WaitForAnswers(5.0f);
    engine::Device::SetInternet(engine::Reachability::Local);
}

OwnBackend::~OwnBackend()
{
    engine::Device::SetInternet(std::nullopt);
    engine::Web::WaitForAnswers(0.0f);
}

void OwnBackend::AddPlayers() const
{
    Backend::Database database(m_settings.database);
    for (int track = Backend::FirstWeeklyTrack; track <= Backend::LastWeeklyTrack; ++track)
    {
        int64_t number = 0;
        for (const Player& player : Players)
        {
            const int64_t user = ++number + 100 * track;
            database.Run("INSERT INTO users (id, alias) VALUES (?, ?)", {user, std::string(player.name)});
            database.Run("INSERT INTO scores VALUES (?, ?, 1, ?, ?, '')",
                         {Backend::Slot::RunningAt(Now, track).Id(), user, player.score, number});
        }
    }
}

void OwnBackend::ConnectTo(Brenzo::Orbalt::ConnectionConfig& connection) const
{
    connection.ServerURL = m_server->Address();
    connection.AppKey = m_settings.key;
    connection.AppSecretBytes.Bytes = Brenzo::Orbalt::SecretMask::Hide(m_settings.secret);
}
