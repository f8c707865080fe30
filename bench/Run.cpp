// What a run costs when it is at its fullest: a scripted player shoots through each level while sixty of the dead are
// kept alive ahead. Tells how long the level takes to load, what a frame takes, and how much memory the game needed.
// With "picture" it is drawn at 1280 × 720 on the lowest quality tier.
//
//     bench_Run [picture] [level]
#include "Crowd.h"
#include "Stages.h"
#include "Stopwatch.h"
#include "Target.h"
#include "engine/picture/Picture.h"
#include "engine/picture/drawing/DrawList.h"
#include "game/GameModeManager.h"
#include "support/ScriptedPlayer.h"

#include <sys/resource.h>

#include <cstdio>
#include <ctime>
#include <vector>

using namespace engine;

namespace
{

constexpr size_t LongestRun = 3000; // frames
constexpr size_t LongestDrawnRun = 600;

Worst g_median, g_worst;

void Measure(SteppedGame& game, const std::string& level, bool draws)
{
    const double load = Milliseconds([&] { game.EnterRun(level); });
    const Ref<WorldManager> world = SteppedGame::World();
    MakeInvincible();

    const Ref<GameModeManager> run = GameContext::Instance()->GameModeManager;
    ScriptedPlayer player;
    std::vector<double> frames, alive, triangles;
    const std::clock_t start = std::clock();
    while (!run->m_runCompleted && frames.size() < (draws ? LongestDrawnRun : LongestRun))
    {
        FillUpCrowd();
        alive.push_back(static_cast<double>(GameContext::Instance()->ZombieManager->Zombies().size()));
        player.Play();
        frames.push_back(Milliseconds([&] { game.Step(); }));
        triangles.push_back(static_cast<double>(Picture::Counters().triangles));
    }
    const double allThreads = 1e3 * static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;

    std::printf("%s: loads in %4.0f ms; %4zu frames with %.0f alive: median %.2f ms, worst of a thousand %.2f ms",
                world->m_levelDefinition->Name().c_str(), load, frames.size(), Quantile(alive, 0.5),
                Quantile(frames, 0.5), Quantile(frames, 0.999));
    if (draws) // the time of all threads tells more on a busy machine
        std::printf("; %.1f ms of all threads, %.0f triangles", allThreads / static_cast<double>(frames.size()),
                    Quantile(triangles, 0.5));
    std::printf("\n");
    if (!draws)
    {
        g_median.Add(level, Quantile(frames, 0.5));
        g_worst.Add(level, Quantile(frames, 0.999));
    }
    player.LetGo();
    game.LeaveRun();
}

} // namespace

int main(int count, char** arguments)
{
    const bool draws = count > 1 && std::string_view(arguments[1]) == "picture";
    SteppedGame game(
        {.display = draws ? EngineSettings::Display::OffScreen : EngineSettings::Display::None, .frame = PhoneFrame});
    game.StartMenus();
    game.SelectQuality(QualitySetting::Low);
    MakeRoomForCrowds();

    for (const std::string& level : LevelsToPlay(arguments[count - 1]))
        Measure(game, level, draws);
    g_median.Tell("a step with sixty of the dead", 2, "ms");
    g_worst.Tell("its worst in a thousand", 5, "ms");
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    std::printf("memory at its highest: %ld MB\n", usage.ru_maxrss * 1024 / 1'000'000);
}
