// What the backend inside the game costs the player: at the start, while idle, and in the frames that speak to it.

#include "Stopwatch.h"
#include "Target.h"

#include "backend/Server.h"
#include "content/GameBalanceCatalogue.h"
#include "content/GameBalancingManager.h"
#include "core/config/ConfigManager.h"
#include "engine/assets/AssetBundle.h"
#include "engine/device/Device.h"
#include "engine/web/Web.h"
#include "game/GameContext.h"
#include "online/CloudSaveManager.h"
#include "online/OnlineServiceManager.h"
#include "online/cloudsave/CloudSaveHelper.h"
#include "online/orbalt/SecretMask.h"
#include "online/orbalt/services/LimitedTimeEventService.h"
#include "online/orbalt/services/MessagingService.h"
#include "online/orbalt/services/RemoteConfigService.h"
#include "profile/PlayerProfile.h"
#include "support/SteppedGame.h"

#include <cstdio>
#include <fstream>
#include <string>
#include <thread>

using namespace Brenzo::Orbalt;

namespace
{

// Odd, so that one round lies in the middle.
constexpr int Rounds = 21;

// Of the whole process, so only a difference between two calls tells about one part of it. Counts
// on pages of 4096 bytes: 1000 of them are 4.1 MB.
double MegabytesInUse()
{
    std::ifstream memory("/proc/self/statm");
    size_t size = 0, resident = 0; // pages
    memory >> size >> resident;
    return static_cast<double>(resident) * 4096 / 1e6;
}

// Only the median is held against the limit; the worst is printed for information, since one
// disturbed round is enough to raise it.
void Print(const std::string& what, const std::vector<double>& milliseconds, double limit)
{
    std::printf("%-34s median %6.2f, worst %6.2f ms\n", what.c_str(), Quantile(milliseconds, 0.5),
                Quantile(milliseconds, 1.0));
    TellTarget(what, Quantile(milliseconds, 0.5), limit, "ms");
}

void MeasureServer(const Backend::Settings& settings)
{
    std::vector<double> first, later;
    const double before = MegabytesInUse();
    for (int round = 0; round < Rounds; ++round)
    {
        // The database goes together with the side files that SQLite puts next to it. Where there
        // are none, as perhaps in the first round, remove does nothing.
        for (const char* ending : {"", "-wal", "-shm"})
            std::filesystem::remove(settings.database.string() + ending);
        // The order matters: the first start finds no database, the second the one that the first
        // left behind.
        for (std::vector<double>* start : {&first, &later})
        {
            // Lives for one pass, so the server has shut down before the next start, and its end
            // is not timed.
            std::optional<Backend::Server> server;
            start->push_back(Milliseconds([&] { server.emplace(settings); }));
        }
    }
    Print("a first start of the server", first, 100);
    Print("a later start of it", later, 20);

    const Backend::Server server(settings);
    const double start = ProcessTime();
    // This thread uses no processor time while it sleeps, so what the process spends is the
    // server's. 3 ms in these 5 seconds would be told as 0.6 ms/s.
    std::this_thread::sleep_for(std::chrono::seconds(5));
    TellTarget("an idle server", (ProcessTime() - start) / 5, 1, "ms/s");
    // Compared with the time before the first start, so what the 42 starts above left in memory
    // counts as well.
    TellTarget("memory of the server", MegabytesInUse() - before, 10, "MB");
}

class OnlineGame : public SteppedGame
{
public:
    // The server is a member, so it is running before this body asks for its address. The
    // connection is complete before StartMenus, and measuring can begin only when the services are
    // ready and 50 more frames have passed.
    explicit OnlineGame(const Backend::Settings& settings) : m_server(settings)
    {
        engine::Web::WaitForAnswers(5.0f);
        engine::Device::SetInternet(engine::Reachability::Local);
        m_connection.ServerURL = m_server.Address();
        m_connection.AppKey = settings.key;
        m_connection.AppSecretBytes.Bytes = SecretMask::Hide(settings.secret);
        Brenzo::Core::ConfigManager::Instance().SetConfig(m_connection);
        StartMenus();
        StepUntil([] { return Online().Ready(); });
        Step(50);
    }

    /// Of the thread that draws, in the most expensive frame after the question, and beyond an idle one.
    void MeasureFrames(const char* what, const std::function<void()>& ask)
    {
        std::vector<double> extra;
        for (int round = 0; round < Rounds; ++round)
        {
            // Taken anew in each round, right before the question, so that a slow change of the
            // game's own cost does not count as the backend's.
            const double idle = CostliestOf(20);
            const double asking = ThreadTime();
            ask();
            const double asked = ThreadTime() - asking;
            // The question itself or the worst frame after it, whichever cost more. With 3 ms
            // idle, 1 ms for asking and 4.5 ms for the worst later frame, 1.5 is noted. As asking
            // never takes less than no time, noise cannot make the figure negative. Work that
            // comes later than 20 frames is not seen.
            extra.push_back(std::max(asked, CostliestOf(20) - idle));
        }
        Print(std::string("a frame while ") + what, extra, 2);
    }

    static OnlineServiceManager& Online() { return *GameContext::Instance()->OnlineServiceManager; }

private:
    // Really steps the game on, so answers are handled within these frames. The maximum is taken
    // because a single long frame is what a player notices; a mean would hide it.
    double CostliestOf(int frames)
    {
        double worst = 0.0;
        for (int frame = 0; frame < frames; ++frame)
        {
            const double start = ThreadTime();
            Step();
            worst = std::max(worst, ThreadTime() - start);
        }
        return worst;
    }

    // In the same process as the game; its own threads stay out of ThreadTime, which looks at the
    // calling thread.
    Backend::Server m_server;
};

} // namespace

int main()
{
    Backend::Settings settings = Backend::Settings::Embedded(ScratchFolder() / "backend.db", SourceRoot() / "live");
    MeasureServer(settings);

    // Uses the same database as before. The last server of MeasureServer has ended by now, so the
    // two do not share it.
    OnlineGame game(settings);
    OnlineServiceManager& backend = OnlineGame::Online();
    game.MeasureFrames("saving", [] { CloudSaveManager::Save(); });
    game.MeasureFrames("reading the inbox",
                       [&] { backend.GetService<Services::MessagingService>()->RefreshMessages(); });
    game.MeasureFrames("reading all events",
                       [&] { backend.GetService<Services::LimitedTimeEventService>()->RefreshInboxEvents(true); });
    game.MeasureFrames("reading the configuration",
                       [&] { backend.GetService<Services::RemoteConfigService>()->RequestLatestConfig(true); });

    // Made once, outside the timing, and applied again in each round, so that only the applying is
    // measured.
    const auto save = CloudSaveHelper::GeneratePrivateCloudSave();
    std::vector<double> applying;
    for (int round = 0; round < Rounds; ++round)
        applying.push_back(Milliseconds([&] { CloudSaveHelper::UpdateProfileFromCloudSave(save, true); }));
    Print("applying a save", applying, 100);
    // The list is used again; without this the times of the saves would go into the next median.
    applying.clear();
    // Loaded beforehand, so reading the bundle does not count as applying.
    const auto* balance = engine::AssetBundle::Find("definitions")->Load<GameBalanceCatalogue>("GameBalancingData");
    for (int round = 0; round < Rounds; ++round)
        applying.push_back(Milliseconds([&] { GameContext::Instance()->BalancingManager->ApplyNewConfig(*balance); }));
    Print("applying another balance", applying, 100);
}
