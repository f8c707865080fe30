// What tracking and the capture of the log add to the start and to a frame of a run. Both are far too little to show in
// the time of a whole frame, so it counts the lines and events of a start and of a run, and times each kind by itself.
//
//     bench_Telemetry [level]
#include "Crowd.h"
#include "Stages.h"
#include "Stopwatch.h"
#include "Target.h"
#include "engine/assets/Folders.h"
#include "engine/log/Log.h"
#include "support/ScriptedPlayer.h"
#include "telemetry/SessionTracking.h"
#include "telemetry/Tracking.h"
#include "telemetry/log/BrenzoLog.h"
#include "ui/hud/UIHUD.h"

#include <cstdio>
#include <fstream>

using namespace engine;

namespace
{

constexpr double StartBudget = 20;   // ms
constexpr double FrameBudget = 0.05; // ms
constexpr int FramesOfARun = 1500;
constexpr int Repeats = 300;

double EachOf(int count, const std::function<void()>& work)
{
    work(); // the first loads what the others use
    const double start = ThreadTime();
    for (int i = 0; i < count; ++i)
        work();
    return (ThreadTime() - start) / count;
}

/// What a line costs more because somebody keeps it.
double CostOfALine()
{
    const Engine engine{EngineSettings{}};
    const auto line = [] { Log::Plain("[Analytics]<09:41:07.250> [Krell Analytics] Sent Event Currency Gained"); };
    const double alone = EachOf(10'000, line);
    SceneObject::Create("Log")->AddComponent<BrenzoLog>();
    return EachOf(10'000, line) - alone;
}

int EventsSoFar()
{
    int lines = 0;
    std::ifstream file(CacheFolder() / "analytics.jsonl");
    for (std::string line; std::getline(file, line);)
        ++lines;
    return lines;
}

} // namespace

int main(int count, char** arguments)
{
    Log::SetEcho(false);
    const double line = CostOfALine();
    int lines = 0;
    const int listener = Log::AddListener(Log::Thread::Any, [&lines](const LogLine&) { ++lines; });

    SteppedGame game({.frame = PhoneFrame});
    game.StartMenus();
    const int linesOfStart = std::exchange(lines, 0);
    const int eventsOfStart = EventsSoFar();
    const double event = EachOf(Repeats, [] { Tracking::OnProgress("Skin", "1_2", 1); });
    const double session = EachOf(Repeats, [] { SessionTracking::Instance()->BootFinished(); });
    TellTarget("telemetry in the start", linesOfStart * line + eventsOfStart * event + session, StartBudget, "ms");

    game.EnterRun(count > 1 ? arguments[1] : "Level02");
    MakeInvincible();
    lines = 0;
    const int eventsBefore = EventsSoFar();
    ScriptedPlayer player;
    for (int frame = 0; frame < FramesOfARun; ++frame)
    {
        player.Play();
        game.Step();
    }
    const int linesOfRun = std::exchange(lines, 0);
    const int eventsOfRun = EventsSoFar() - eventsBefore;
    const double end = EachOf(Repeats, [] { UIHUD::OnRunOver.Raise(true); });
    TellTarget("telemetry in a frame of a run", (linesOfRun * line + eventsOfRun * event + 2 * end) / FramesOfARun,
               FrameBudget, "ms");

    std::printf("a line %.1f µs, an event %.1f µs, a run's end %.1f µs, a session %.1f µs\n", line * 1e3, event * 1e3,
                end * 1e3, session * 1e3);
    std::printf("%d lines and %d events at the start, %d and %d in %d frames\n", linesOfStart, eventsOfStart,
                linesOfRun, eventsOfRun, FramesOfARun);
    Log::RemoveListener(listener);
}
