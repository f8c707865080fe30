/*
 * Drives the game frame by frame: Step advances the clock and takes modules, components, routines
 * and timed calls through one frame in a fixed order, and Run calls it by the real clock until the
 * quit has been sent. Other threads hand work in through the queue behind Post, which RunPosted
 * empties on the main thread. A module's step has its own error barrier, so a failure is logged
 * and the frame goes on. Quit only sets a flag, which a later Step turns into the pause and quit
 * callbacks.
 */
#include "engine/Engine.h"

#include "base/Errors.h"
#include "engine/log/Log.h"
#include "engine/objects/ComponentCallbacks.h"
#include "engine/objects/ObjectLife.h"
#include "engine/objects/TimedCalls.h"
#include "engine/routines/RoutineScheduler.h"
#include "engine/scenes/Scene.h"
#include "engine/time/Clock.h"
#include "engine/time/FramePart.h"
#include "engine/time/Time.h"

#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>
#include <utility>

namespace engine
{

void RunLaterDestructions();

namespace
{

Engine* g_engine = nullptr;
// Guards g_posted and g_background together. It is not recursive, so Post and WaitForBackground
// must not be called while it is held.
std::mutex g_postMutex;
std::vector<std::function<void()>> g_posted;
int g_background = 0; // jobs that still run
std::condition_variable g_backgroundEnded;

FramePart g_physics("PreUpdate.PhysicsUpdate");
FramePart g_updates("BehaviourUpdate");
FramePart g_lateUpdates("LateBehaviourUpdate");
FramePart g_frameWaits("CoroutinesDelayedCalls");

// Returns at once when no job runs. Jobs count down under the same mutex, so the last one cannot
// end unnoticed between the test and the wait.
void WaitForBackground()
{
    std::unique_lock lock(g_postMutex);
    g_backgroundEnded.wait(lock, [] { return g_background == 0; });
}

/// One step of a module, inside the error barrier.
template <typename Step>
void ForEachModule(const std::vector<std::unique_ptr<EngineModule>>& modules, Step&& step)
{
    // The size is read anew on each round, so a module that a step adds still gets this step. The
    // try lies inside the loop: one module's error does not keep the later ones from their turn.
    for (size_t i = 0; i < modules.size(); ++i)
        try
        {
            step(*modules[i]);
        }
        catch (...)
        {
            Log::CurrentException("The engine");
        }
}

template <typename Call, typename... Arguments>
void ForEachListener(Callback callback, Call call, Arguments... arguments)
{
    for (const Ref<Component>& listener : ObjectLife::Listeners(callback))
        if (listener)
            call(*listener, arguments...);
}

} // namespace

// Sets g_engine before the modules are made, so that their constructors can already use Instance.
// A second engine is refused before it touches the clock of the first.
Engine::Engine(EngineSettings settings) : m_settings(std::move(settings))
{
    if (g_engine)
        throw base::InvalidOperationError("There is an engine already.");
    g_engine = this;
    Clock::Reset(m_settings.realClock);
    AddStandardModules();
}

Engine::~Engine()
{
    Scenes::Clear();
    ForEachModule(m_modules, [](EngineModule& module) { module.ScenesReplaced(); });
    RoutineScheduler::Clear();
    TimedCalls::Clear();
    ObjectLife::Clear();
    // The module added last goes first, the reverse of the order in AddStandardModules.
    while (!m_modules.empty())
        m_modules.pop_back();
    {
        // A running job still posts the end of its operation, so the queue is cleared only after
        // the last one is done. The wait comes before the lock because it takes the same mutex.
        WaitForBackground();
        const std::lock_guard lock(g_postMutex);
        g_posted.clear();
    }
    Graveyard::Sweep();
    // Comes last, so that what is torn down above can still reach Instance.
    g_engine = nullptr;
}

Engine& Engine::Instance()
{
    if (!g_engine)
        throw base::InvalidOperationError("There is no engine.");
    return *g_engine;
}

bool Engine::Exists()
{
    return g_engine != nullptr;
}

void Engine::Step(float seconds)
{
    Clock::Advance(seconds);
    FramePart::BeginFrame();

    if (!m_settings.realClock)
        WaitForBackground(); // else the same run would load something earlier or later each time
    RunPosted();
    Log::DeliverToMainThread();
    ForEachModule(m_modules, [](EngineModule& module) { module.ReadInput(); });
    // Stands after ReadInput, so a quit requested there is sent in the same frame. m_quitSent
    // keeps later frames from sending it again.
    if (m_quit && !m_quitSent)
        SendQuit();

    // Loads end before the routines that wait for finished operations go on, and the starts come
    // after both, ahead of physics and updates.
    ForEachModule(m_modules, [](EngineModule& module) { module.FinishLoads(); });
    Scenes::FinishLoads();
    RoutineScheduler::RunFinishedOperations();
    ObjectLife::RunStarts();

    g_physics.Measure([this] { RunPhysics(); });

    ForEachModule(m_modules, [](EngineModule& module) { module.SendInput(); });
    g_updates.Measure([] { ObjectLife::RunUpdates(); });

    g_frameWaits.Measure([] {
        RoutineScheduler::RunFrameWaits();
        TimedCalls::Run();
    });

    ForEachModule(m_modules, [](EngineModule& module) { module.Animate(); });

    ObjectLife::RunStarts();
    g_lateUpdates.Measure([] { ObjectLife::RunLateUpdates(); });
    ObjectLife::RunStarts(); // of what those brought: nothing is drawn unstarted

    ForEachModule(m_modules, [](EngineModule& module) { module.Layout(); });
    ForEachModule(m_modules, [](EngineModule& module) { module.Render(); });

    RoutineScheduler::RunEndOfFrameWaits();
    ForEachModule(m_modules, [](EngineModule& module) { module.EndFrame(); });

    RunLaterDestructions();
    ObjectLife::RunDestruction();
    Graveyard::Sweep();
}

void Engine::RunPhysics()
{
    Clock::Values& clock = Clock::State();
    // A step may be as good as due: frame lengths rarely add up to it exactly.
    const double tolerance = clock.physicsStep * 1e-3;
    // With a step of 0.02 and physics 0.05 behind, two steps run and 0.01 is left for a later
    // frame. A gap of 0.01999 counts as a step too, since the tolerance is 0.00002; physics is
    // then slightly ahead, and the next comparison makes up for it.
    while (clock.game - clock.physics >= clock.physicsStep - tolerance)
    {
        clock.physics += clock.physicsStep;
        clock.inPhysicsStep = true;
        ForEachModule(m_modules, [](EngineModule& module) { module.PrepareStep(); });
        ObjectLife::RunPhysicsSteps();
        ForEachModule(m_modules, [&](EngineModule& module) { module.Simulate(clock.physicsStep); });
        RoutineScheduler::RunPhysicsWaits();
        clock.inPhysicsStep = false;
    }
}

void Engine::Run()
{
    using Device = std::chrono::steady_clock;
    auto last = Device::now();
    while (!m_quitSent)
    {
        // A requested quit leaves this branch even during a pause, because it is Step that sends
        // it.
        if (m_paused && !m_quit)
        {
            // The game stands still while nobody sees it; the window tells when it is back.
            std::this_thread::sleep_for(std::chrono::milliseconds(50));
            ForEachModule(m_modules, [](EngineModule& module) { module.ReadInput(); });
            // Without this the whole pause would count as the length of the next frame.
            last = Device::now();
            continue;
        }
        const int rate = Time::TargetFrameRate();
        // A rate of 50 lets a frame begin 20 ms after the one before began; zero or less means no
        // waiting.
        if (rate > 0)
            std::this_thread::sleep_until(
                last + std::chrono::duration_cast<Device::duration>(std::chrono::duration<double>(1.0 / rate)));
        const auto now = Device::now();
        Step(std::chrono::duration<float>(now - last).count());
        last = now;
    }
}

void Engine::Quit()
{
    m_quit = true;
}

void Engine::SendQuit()
{
    m_quitSent = true;
    m_paused = false; // what changed since an earlier pause must be saved as well
    SetPaused(true);
    OnQuit.Raise();
    ForEachListener(Callback::AppQuit, ComponentCallbacks::AppQuit);
}

void Engine::SetPaused(bool paused)
{
    if (m_paused == paused)
        return;
    // Stored before anybody is told, so a callback that sets the same state again returns at once.
    m_paused = paused;
    OnPause.Raise(paused);
    ForEachListener(Callback::AppPause, ComponentCallbacks::AppPause, paused);
}

void Engine::SetFocus(bool focused)
{
    if (m_focused == focused)
        return;
    m_focused = focused;
    OnFocus.Raise(focused);
    ForEachListener(Callback::AppFocus, ComponentCallbacks::AppFocus, focused);
}

void Engine::Post(std::function<void()> function)
{
    const std::lock_guard lock(g_postMutex);
    g_posted.push_back(std::move(function));
}

void Engine::RunPosted()
{
    // The queue is taken over under the lock but run without it, so that posted functions may call
    // Post themselves. What they add waits for the next frame.
    std::vector<std::function<void()>> posted;
    {
        const std::lock_guard lock(g_postMutex);
        posted.swap(g_posted);
    }
    for (const std::function<void()>& function : posted)
        try
        {
            function();
        }
        catch (...)
        {
            Log::CurrentException("Posted work");
        }
}

std::shared_ptr<Operation> Engine::InBackground(std::function<void()> work)
{
    auto operation = std::make_shared<Operation>();
    // Held until the job is counted below, so even a very short job cannot count down before the
    // count has gone up.
    const std::lock_guard lock(g_postMutex);
    std::thread([operation, work = std::move(work)]() mutable {
        try
        {
            std::exchange(work, nullptr)(); // what it holds goes before its end is told
        }
        catch (...)
        {
            Log::CurrentException("Background work");
        }
        // Posted before the count falls, so whoever waited for zero finds it in the queue. The
        // operation finishes after an error as well, and routines that await it do not hang.
        Post([operation] { operation->Finish(); });
        const std::lock_guard lock(g_postMutex);
        --g_background;
        g_backgroundEnded.notify_all();
    }).detach();
    ++g_background; // only now: where no thread is to be had, nobody would count it down
    return operation;
}

} // namespace engine
