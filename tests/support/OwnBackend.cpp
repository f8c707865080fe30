/*
 * Sets up a backend for a test in a folder of its own and fills its boards with invented rivals.
 * The constructor copies the live files, merges the test's configuration into them, derives the
 * settings and starts the server from these; only then are the players added, through a second
 * connection to the same database file. A game reaches the server once ConnectTo has filled in its
 * connection.
 */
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

// The score counts on weekly boards only; daily ones go by the player's number.
struct Player
{
    const char* name;
    int64_t score;
};
constexpr Player Players[] = {{"Night Porter", 9840}, {"Odile", 7215}, {"Two Dogs", 4980},    {"Gritter Four", 3660},
                              {"Hatch", 2905},        {"Maren", 2440}, {"Old Bellows", 1870}, {"Kettle", 960}};
constexpr int PlayersOfABoard = 99;
constexpr int64_t FirstPlayer = 1000;
constexpr int64_t BestOfADay = 141; // kills, or metres

} // namespace

OwnBackend::OwnBackend(const std::string& configuration)
{
    static std::atomic<int> count = 0;
    m_folder = ScratchFolder() / ("backend" + std::to_string(count++));
    std::filesystem::create_directories(m_folder);
    using enum std::filesystem::copy_options;
    // Overwriting restores the shipped configuration, so patches from an earlier use of the folder
    // don't pile up.
    std::filesystem::copy(SourceRoot() / "live", m_folder / "live", recursive | overwrite_existing);
    Backend::Json config = Backend::Json::parse(Backend::ReadWholeFile(m_folder / "live/config.json"));
    config.merge_patch(Backend::Json::parse(configuration));
    // The temporary stream closes with this statement, so the file is complete before the settings
    // are made.
    std::ofstream(m_folder / "live/config.json") << config;
    m_settings = Backend::Settings::Embedded(m_folder / "backend.db", m_folder / "live");
    m_settings.clock = [this] { return m_now.load(); };
    m_server.emplace(m_settings);
    AddPlayers();
    engine::Web::WaitForAnswers(5.0f);
    engine::Device::SetInternet(engine::Reachability::Local);
}

OwnBackend::~OwnBackend()
{
    // The server still runs here; declared last, it goes first, before the clock it reads.
    engine::Device::SetInternet(std::nullopt);
    engine::Web::WaitForAnswers(0.0f);
}

/// Every board has one place left, for the player.
void OwnBackend::AddPlayers() const
{
    Backend::Database database(m_settings.database);
    if (database.First("SELECT id FROM users WHERE id > ?", {FirstPlayer}))
        return;
    // One transaction, since a half-filled board would pass the check above as finished.
    database.Run("BEGIN", {});
    for (int number = 1; number <= PlayersOfABoard; ++number)
    {
        // Stragglers stay below the last named player: number 9 gets 960 - 9 = 951, number 99 gets
        // 861.
        const Player player =
            number <= std::ssize(Players) ? Players[number - 1] : Player{"Straggler", Players[7].score - number};
        database.Run("INSERT INTO users (id, alias) VALUES (?, ?)", {FirstPlayer + number, std::string(player.name)});
        for (int track = Backend::DailyTrack; track <= Backend::LastWeeklyTrack; ++track)
        {
            // Daily scores run from 140 down to 42.
            const int64_t score = track < Backend::FirstWeeklyTrack ? BestOfADay - number : player.score;
            database.Run("INSERT INTO scores VALUES (?, ?, 1, ?, ?, '')",
                         {Backend::Slot::RunningAt(Now, track).Id(), FirstPlayer + number, score, number});
        }
    }
    database.Run("COMMIT", {});
}

void OwnBackend::ConnectTo(Brenzo::Orbalt::ConnectionConfig& connection) const
{
    connection.ServerURL = m_server->Address();
    connection.AppKey = m_settings.key;
    connection.AppSecretBytes.Bytes = Brenzo::Orbalt::SecretMask::Hide(m_settings.secret);
}
