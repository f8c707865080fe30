// What a frame of a run costs, drawn at 1280 × 720 while forty of the dead are kept alive ahead.
//
//     bench_Frames stages [low|high|max]         every stage, a few frames every three seconds: which is the heaviest
//     bench_Frames LEVEL [low|high|max] [cold]   all frames of this one; "cold" without the compiled shaders of earlier
//                                                benchmarks
#include "Crowd.h"
#include "KeptShaders.h"
#include "Stages.h"
#include "Stopwatch.h"
#include "Target.h"
#include "engine/device/Screen.h"
#include "engine/picture/Picture.h"
#include "engine/picture/drawing/DrawList.h"
#include "game/GameModeManager.h"
#include "support/ColdShaders.h"
#include "support/ScriptedPlayer.h"

#include <sys/resource.h>

#include <cstdio>
#include <optional>
#include <string_view>

using namespace engine;

namespace
{

constexpr size_t Company = 40;
constexpr size_t LongestRun = 4000; // frames
constexpr size_t FramesBetweenLooks = 90;
constexpr size_t FramesOfALook = 6;
constexpr size_t FramesToWarmUp = 3; // what was not seen takes its pose only after it was first drawn

struct Frame
{
    double time; // milliseconds
    double work; // of all threads
    double triangles;
    float distance; // metres
};

/// `isSample`: only some of the frames are drawn.
std::vector<Frame> Play(SteppedGame& game, const std::string& level, bool isSample)
{
    game.EnterRun(level);
    MakeInvincible();
    const Ref<GameModeManager> run = GameContext::Instance()->GameModeManager;
    const Ref<WorldManager> world = SteppedGame::World();
    ScriptedPlayer player;
    std::vector<Frame> frames;
    for (size_t frame = 0; frame < LongestRun && run && !run->m_runCompleted; ++frame)
    {
        const size_t sinceLook = frame % FramesBetweenLooks;
        Picture::SetDrawing(!isSample || sinceLook < FramesOfALook);
        FillUpCrowd(15.0f, 60.0f, Company);
        player.Play();
        const double work = ProcessTime();
        const double time = Milliseconds([&] { game.Step(); });
        if (!isSample || (sinceLook >= FramesToWarmUp && sinceLook < FramesOfALook))
            frames.push_back({time, ProcessTime() - work, static_cast<double>(Picture::Counters().triangles),
                              world->m_playerPhysics->Transform().Position().z});
    }
    Picture::SetDrawing(true);
    player.LetGo();
    game.LeaveRun();
    return frames;
}

double Share(const std::vector<Frame>& frames, double Frame::* what, double share)
{
    std::vector<double> values;
    for (const Frame& frame : frames)
        values.push_back(frame.*what);
    return Quantile(values, share);
}

void Tell(const std::string& level, const std::vector<Frame>& frames)
{
    const double median = Share(frames, &Frame::time, 0.5);
    std::printf("%s: %5zu frames, median %5.1f ms, a tenth above %5.1f, worst %5.1f; %5.1f ms of all threads; "
                "%6.0f triangles\n",
                level.c_str(), frames.size(), median, Share(frames, &Frame::time, 0.9), Share(frames, &Frame::time, 1),
                Share(frames, &Frame::work, 0.5), Share(frames, &Frame::triangles, 0.5));
    std::fflush(stdout);
}

void TellSlowFrames(const std::vector<Frame>& frames)
{
    const double median = Share(frames, &Frame::time, 0.5);
    for (size_t i = 0; i < frames.size(); ++i)
        if (frames[i].time > 2 * median)
            std::printf("    frame %4zu at %6.1f m: %5.1f ms, %.1f of all threads\n", i,
                        static_cast<double>(frames[i].distance), frames[i].time, frames[i].work);
}

QualitySetting QualityOf(std::string_view name)
{
    return name == "max" ? QualitySetting::Max : name == "high" ? QualitySetting::High : QualitySetting::Low;
}

/// Megabytes, since the program began.
double MostMemory()
{
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    return static_cast<double>(usage.ru_maxrss) * 1024 / 1e6;
}

void TellTargets(const std::string& level, QualitySetting quality, bool isCold, const std::vector<Frame>& frames)
{
    const std::string which = level + ", " + (quality == QualitySetting::Low ? "lowest" : "highest") + " tier";
    const double median = Share(frames, &Frame::time, 0.5);
    TellTarget("a frame of " + which, median, quality == QualitySetting::Low ? 14 : 50, "ms");
    if (isCold)
        TellTarget("its worst frame, with all shaders new", Share(frames, &Frame::time, 1) / median, 3, "medians");
    TellTarget("memory in " + which, MostMemory(), 400, "MB");
}

} // namespace

int main(int count, char** arguments)
{
    const std::string what = count > 1 ? arguments[1] : "stages";
    std::optional<ColdShaders> cold;
    if (count > 3)
        cold.emplace();
    else
        KeepShaders();
    SteppedGame game({.display = EngineSettings::Display::OffScreen, .frame = PhoneFrame});
    game.StartMenus();
    const QualitySetting quality = QualityOf(count > 2 ? arguments[2] : "");
    game.SelectQuality(quality);
    MakeRoomForCrowds();
    for (const std::string& level : LevelsToPlay(what))
    {
        const std::vector<Frame> frames = Play(game, level, what == "stages");
        Tell(level, frames);
        if (what != "stages")
        {
            TellSlowFrames(frames);
            TellTargets(level, quality, count > 3, frames);
        }
    }
}
