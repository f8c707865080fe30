// What the menus cost, drawn at 1280 × 720 on the lowest quality tier: the start, each screen and the change to it, the
// way out of a run, and what a hundred runs leave in memory. The clock is scripted, so waits take no time; the frames
// that are drawn meanwhile are told apart from the work.
//
//     bench_Menus [screens | memory]
#include "Stages.h"
#include "Stopwatch.h"
#include "engine/picture/Picture.h"
#include "engine/picture/drawing/DrawList.h"
#include "support/MenuTour.h"
#include "ui/UIManager.h"

#include <malloc.h>
#include <unistd.h>

#include <cstdio>
#include <ctime>
#include <fstream>

using namespace engine;

namespace
{

constexpr double FrameBudget = 12; // ms
constexpr double ChangeBudget = 100;
constexpr double LoadBudget = 1000;
constexpr double GrowthBudget = 5; // per cent
constexpr int FramesOfAMedian = 41;
constexpr int Runs = 100;
constexpr int RunToCompareWith = 10;

const char* Verdict(double figure, double budget)
{
    return figure <= budget ? "    " : "OVER";
}

void TellLoad(const char* what, const std::function<void()>& load)
{
    const uint32_t before = Picture::FrameNumber();
    const double work = Milliseconds(load);
    std::printf("%s: %.0f ms with its %u frames %s\n", what, work, Picture::FrameNumber() - before,
                Verdict(work, LoadBudget));
}

void MeasureScreen(SteppedGame& game, MenuTour& tour, const MenuTour::Stop& stop)
{
    Picture::SetDrawing(false);
    tour.Approach(stop);
    Picture::SetDrawing(true);
    game.Step(3);
    const bool isInMenus = !SteppedGame::World();
    const bool isLoad = !isInMenus && !stop.isPanel;
    if (isLoad)
        TellLoad(("from a run to " + stop.name).c_str(), stop.open);
    Picture::SetDrawing(!stop.isPanel);
    const double change = isLoad ? 0.0 : Milliseconds([&] {
        stop.open();
        game.Step();
    });

    Picture::SetDrawing(false);
    tour.Rest();
    Picture::SetDrawing(true);
    game.Step(3);
    std::vector<double> frames;
    const std::clock_t start = std::clock();
    while (frames.size() < FramesOfAMedian)
        frames.push_back(Milliseconds([&] { game.Step(); }));
    const double allThreads = 1e3 * static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC / FramesOfAMedian;
    const double frame = Quantile(frames, 0.5);
    std::printf("%-26s frame %5.1f ms %s (%5.1f of all threads)", stop.name.c_str(), frame, Verdict(frame, FrameBudget),
                allThreads);
    if (!isLoad && !stop.isPanel)
        std::printf("   change %4.0f ms %s", change, Verdict(change, ChangeBudget));
    std::printf("\n");
}

/// Megabytes.
struct Memory
{
    static Memory Now()
    {
        const struct mallinfo2 heap = mallinfo2();
        double pages = 0;
        std::ifstream("/proc/self/statm") >> pages >> pages;
        return {pages * getpagesize() / 1e6, static_cast<double>(heap.uordblks + heap.hblkhd) / 1e6};
    }

    double resident;
    double heap;
};

void MeasureMemory(SteppedGame& game)
{
    const auto draw = [&] {
        Picture::SetDrawing(true);
        game.Step(2);
        Picture::SetDrawing(false);
    };
    Memory early{};
    draw();
    for (int run = 1; run <= Runs; ++run)
    {
        game.EnterRun("Level01");
        game.Step(30);
        draw();
        game.LeaveRun();
        SteppedGame::UI().Trigger("FramePlayerHubOnClick");
        game.WaitForScreen("Hub");
        game.Step(10);
        draw();
        if (run == RunToCompareWith)
            early = Memory::Now();
    }
    const auto tell = [](const char* what, double first, double last) {
        const double growth = 100 * (last / first - 1);
        std::printf("%s: %.1f MB after run %d, %.1f MB after run %d: %+.1f %% %s\n", what, first, RunToCompareWith,
                    last, Runs, growth, Verdict(growth, GrowthBudget));
    };
    const Memory late = Memory::Now();
    tell("resident memory", early.resident, late.resident);
    tell("heap in use", early.heap, late.heap);
}

} // namespace

int main(int count, char** arguments)
{
    const std::string_view only = count > 1 ? arguments[1] : "";
    std::optional<SteppedGame> game;
    TellLoad("from the start to the hub", [&] {
        game.emplace(SteppedGameSettings{.display = EngineSettings::Display::OffScreen, .frame = PhoneFrame});
        game->StartMenus();
    });
    QualityLevels::Select(0);
    if (only != "screens")
        MeasureMemory(*game);
    if (only == "memory")
        return 0;
    Picture::SetDrawing(false);
    MenuTour tour(*game);
    for (const MenuTour::Stop& stop : tour.Stops())
        MeasureScreen(*game, tour, stop);
}
