// What the menus cost, drawn at 1280 × 720 on the lowest quality tier: the start, each screen and the change to it, the
// way out of a run, and what a hundred runs leave in memory. The clock is scripted, so waits take no time; the frames
// that are drawn meanwhile are told apart from the work. The driver keeps the shaders that it compiled, which the very
// first start has to wait for; so on a new machine, and after a change of a shader, all screens are shown once before
// anything is measured.
//
//     bench_Menus [screens [SCREEN] | memory [runs]]
#include "KeptShaders.h"
#include "Stages.h"
#include "Stopwatch.h"
#include "Target.h"
#include "engine/controls/ScrollView.h"
#include "engine/device/Screen.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Picture.h"
#include "engine/picture/drawing/DrawList.h"
#include "graphics/quality/DeviceQualityPC.h"
#include "support/MenuTour.h"
#include "ui/UIManager.h"

#include <GLES3/gl3.h>
#include <malloc.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <fstream>
#include <numeric>

using namespace engine;

namespace
{

constexpr double FrameBudget = 12; // ms
constexpr double ChangeBudget = 100;
constexpr double ScrollBudget = 25;
constexpr double LoadBudget = 1000;
constexpr double GrowthBudget = 5; // per cent
constexpr int FramesOfAMedian = 41;
constexpr int Runs = 100;
constexpr int RunToCompareWith = 10;

const char* Verdict(double figure, double budget)
{
    return figure <= budget ? "    " : "OVER";
}

Worst g_frame, g_scrolling, g_change, g_load;

/// Times each frame, from the end of the one before, with all that the driver still has to draw of it.
class FrameTimes final : public EngineModule
{
public:
    /// Milliseconds.
    std::vector<double> Of(const std::function<void()>& work)
    {
        EndFrame();
        m_frames.clear();
        work();
        return m_frames;
    }
    void EndFrame() override
    {
        glFinish();
        const auto now = std::chrono::steady_clock::now();
        m_frames.push_back(std::chrono::duration<double, std::milli>(now - std::exchange(m_last, now)).count());
    }

private:
    std::chrono::steady_clock::time_point m_last;
    std::vector<double> m_frames;
};

double Sum(const std::vector<double>& values)
{
    return std::accumulate(values.begin(), values.end(), 0.0);
}

/// Most frames of a load only show that it waits: the work is what they all take beyond the median one.
void TellLoad(const std::string& what, const std::vector<double>& frames, double before = 0)
{
    const double all = before + Sum(frames);
    const double work = all - Quantile(frames, 0.5) * static_cast<double>(frames.size());
    std::printf("%s: %.0f ms of work %s (%.0f ms with the drawing of its %zu frames)\n", what.c_str(), work,
                Verdict(work, LoadBudget), all, frames.size());
    g_load.Add(what, work);
}

/// None where nothing scrolls up and down.
ScrollView* LongestList()
{
    ScrollView* longest = nullptr;
    float most = 0;
    for (ScrollView* list : FindComponents<ScrollView>())
        if (const float height = list->Content()->Size().y - list->Viewport().Size().y; height > most)
        {
            longest = list;
            most = height;
        }
    return longest;
}

void MeasureScreen(SteppedGame& game, FrameTimes& times, MenuTour& tour, const MenuTour::Stop& stop)
{
    Picture::SetDrawing(false);
    tour.Approach(stop);
    Picture::SetDrawing(true);
    game.Step(3);
    const bool leavesRun = SteppedGame::World() && !stop.isPanel;
    Picture::SetDrawing(!stop.isPanel);
    const std::vector<double> change = times.Of([&] {
        stop.open();
        game.Step();
    });
    if (leavesRun)
        TellLoad("from a run to " + stop.name, change);

    Picture::SetDrawing(false);
    tour.Rest();
    Picture::SetDrawing(true);
    game.Step(3);
    const std::clock_t start = std::clock();
    const double frame = Quantile(times.Of([&] { game.Step(FramesOfAMedian); }), 0.5);
    const double allThreads = 1e3 * static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC / FramesOfAMedian;
    std::printf("%-26s frame %5.1f ms %s (%5.1f of all threads)", stop.name.c_str(), frame, Verdict(frame, FrameBudget),
                allThreads);
    g_frame.Add(stop.name, frame);
    if (!leavesRun && !stop.isPanel)
        g_change.Add(stop.name, Sum(change));
    if (!leavesRun && !stop.isPanel)
        std::printf("   change %4.0f ms %s", Sum(change), Verdict(Sum(change), ChangeBudget));
    if (ScrollView* list = LongestList())
    {
        const std::vector<double> frames = times.Of([&] {
            for (int frame = 1; frame <= FramesOfAMedian; ++frame, game.Step())
                list->SetVerticalPosition(1 - static_cast<float>(frame) / FramesOfAMedian);
        });
        list->SetVerticalPosition(1);
        const double longest = *std::ranges::max_element(frames);
        std::printf("   scrolls at %4.0f ms at most %s", longest, Verdict(longest, ScrollBudget));
        g_scrolling.Add(stop.name, longest);
    }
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

void MeasureMemory(SteppedGame& game, int runs)
{
    const auto draw = [&] {
        Picture::SetDrawing(true);
        game.Step(2);
        Picture::SetDrawing(false);
    };
    Memory early{};
    draw();
    for (int run = 1; run <= runs; ++run)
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
    const auto tell = [runs](const char* what, double first, double last) {
        const double growth = 100 * (last / first - 1);
        std::printf("%s: %.1f MB after run %d, %.1f MB after run %d: %+.1f %% %s\n", what, first, RunToCompareWith,
                    last, runs, growth, Verdict(growth, GrowthBudget));
        TellTarget(std::string("growth of the ") + what + " in " + std::to_string(runs) + " runs", growth, GrowthBudget,
                   "%");
    };
    const Memory late = Memory::Now();
    tell("resident memory", early.resident, late.resident);
    tell("heap in use", early.heap, late.heap);
}

} // namespace

int main(int count, char** arguments)
{
    const std::string_view only = count > 1 ? arguments[1] : "";
    if (KeepShaders() && std::system((std::string(arguments[0]) + " screens > /dev/null").c_str()) != 0)
        return EXIT_FAILURE;
    std::optional<SteppedGame> game;
    const double engine = Milliseconds([&] {
        game.emplace(
            SteppedGameSettings{.display = EngineSettings::Display::OffScreen, .frame = PhoneFrame, .online = true});
    });
    FrameTimes& times = Engine::Instance().AddModule(std::make_unique<FrameTimes>());
    DeviceQualityPC chosen;
    chosen.ApplyQualitySetting(QualitySetting::Low);
    chosen.SaveProfileQuality();
    TellLoad("from the start to the hub", times.Of([&] { game->StartMenus(); }), engine);
    std::printf("%d x %d, quality %s\n", Screen::Width(), Screen::Height(),
                QualityLevels::Names().at(QualityLevels::Selected()).c_str());
    if (only != "screens")
        MeasureMemory(*game, count > 2 ? std::atoi(arguments[2]) : Runs);
    if (only == "memory")
        return 0;
    Picture::SetDrawing(false);
    MenuTour tour(*game);
    for (const MenuTour::Stop& stop : tour.Stops())
        if (count < 3 || stop.name.find(arguments[2]) != std::string::npos)
            MeasureScreen(*game, times, tour, stop);
    g_load.Tell("work of a load", LoadBudget, "ms");
    g_frame.Tell("a frame of a menu", FrameBudget, "ms");
    g_change.Tell("a change of screen", ChangeBudget, "ms");
    g_scrolling.Tell("the worst frame while a list scrolls", ScrollBudget, "ms");
}
