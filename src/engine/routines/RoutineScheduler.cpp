/*
 * Drives started coroutines as tasks, each a stack of frames of which the innermost is resumed.
 * Start runs a routine at once up to its first wait; Resume then either ends the task or files its
 * handle under the kind of wait. The steps of the frame go through these lists, resume what is
 * over and keep the rest in order. Handles left in a list by an ended task no longer match its
 * generation and are skipped. A task that ends moves those that await it to g_ready.
 */
#include "engine/routines/RoutineScheduler.h"

#include "base/Errors.h"
#include "engine/log/Log.h"
#include "engine/objects/Component.h"
#include "engine/time/Clock.h"

#include <deque>

namespace engine
{

struct RoutineScheduler::Task
{
    std::vector<Routine::Frame> frames; // the innermost awaited routine last
    Ref<Component> host;
    uint32_t generation = 1;
    // Tasks of one host form a doubly linked list by index, starting at its m_firstRoutine; 0 ends
    // it.
    uint32_t previousOfHost = 0;
    uint32_t nextOfHost = 0;
    bool alive = false;
    bool running = false; // somewhere on the thread's stack
    bool stopped = false; // while running: ends at its next wait
    Wait wait;
    bool waits = false;
    // Clock time at which a wait in seconds is over; for a physics wait, the step it began in.
    double due = 0.0;
    int waitsSinceFrame = 0;
    // Set by SuspendOn while a frame runs; Resume moves it onto the stack as soon as that frame
    // has suspended.
    Routine child;
    std::exception_ptr childError;
    std::vector<RoutineHandle> waiters; // those that await this one's end
};

namespace
{

// Tasks stay where they are while others are added: a running routine may start more.
std::vector<uint32_t> g_free;
std::vector<RoutineHandle> g_frameWaits; // in the order they began to wait
std::vector<RoutineHandle> g_physicsWaits;
std::vector<RoutineHandle> g_endOfFrameWaits;
std::vector<RoutineHandle> g_operationWaits;
std::vector<RoutineHandle> g_ready; // what they awaited has ended
// The task whose code is running, 0 for none.
uint32_t g_current = 0;

} // namespace

RoutineScheduler::Task* RoutineScheduler::Find(RoutineHandle handle)
{
    if (handle.m_index == 0 || handle.m_index >= Tasks().size())
        return nullptr;
    Task& task = Tasks()[handle.m_index];
    return task.alive && task.generation == handle.m_generation ? &task : nullptr;
}

bool RoutineScheduler::IsRunning(RoutineHandle handle)
{
    const Task* task = Find(handle);
    // A stopped task may still be on the thread's stack until its next wait, but counts as over
    // already.
    return task && !task->stopped;
}

RoutineHandle RoutineScheduler::Start(Component& host, Routine routine)
{
    if (!routine)
        return {};
    if (host.IsDestroyed() || !host.GetObject()->ActiveInHierarchy())
    {
        Log::Error("A routine was not started: " + host.Path() + " is not active.");
        return {};
    }
    auto& tasks = Tasks();
    if (tasks.empty())
        tasks.emplace_back(); // index 0 names none
    if (g_free.empty())
    {
        g_free.push_back(static_cast<uint32_t>(tasks.size()));
        tasks.emplace_back();
    }
    const uint32_t index = g_free.back();
    g_free.pop_back();

    Task& task = tasks[index];
    task.alive = true;
    task.host = &host;
    task.frames.push_back(routine.Release());
    task.nextOfHost = host.m_firstRoutine;
    task.previousOfHost = 0;
    if (task.nextOfHost)
        tasks[task.nextOfHost].previousOfHost = index;
    host.m_firstRoutine = index;

    // Made before the first stretch runs: should the routine end in it, the generation moves on
    // and the handle returned names nothing that runs.
    const RoutineHandle handle(index, task.generation);
    Resume(index);
    return handle;
}

// Loops instead of recursing: an awaited routine is pushed and run in the next round, and when it
// is done the frame below it is resumed and picks up its error.
void RoutineScheduler::Resume(uint32_t index)
{
    Task& task = Tasks()[index];
    // Resumes can nest, as a routine may start another; the outer one becomes current again
    // afterwards.
    const uint32_t outer = std::exchange(g_current, index);
    task.running = true;
    task.waits = false;
    while (!task.waits && !task.frames.empty())
    {
        const Routine::Frame frame = task.frames.back();
        frame.resume();
        if (task.child)
        {
            task.frames.push_back(task.child.Release());
            continue;
        }
        if (!frame.done())
            continue; // it waits
        task.frames.pop_back();
        // Taken out before destroy, which ends the promise along with the frame.
        task.childError = std::move(frame.promise().error);
        frame.destroy();
    }
    task.running = false;
    g_current = outer;
    // No frame is left to rethrow the error in, so it is logged under the host's path.
    if (task.frames.empty() && task.childError)
    {
        const Component* host = task.host.get();
        try
        {
            std::rethrow_exception(std::exchange(task.childError, nullptr));
        }
        catch (...)
        {
            Log::CurrentException(host ? host->Path() : "A routine");
        }
    }
    // A routine stopped while it ran has got as far as its next wait and ends here instead of
    // being listed.
    if (task.frames.empty() || task.stopped)
        End(index);
    else
        ListWait(index);
}

void RoutineScheduler::ListWait(uint32_t index)
{
    Task& task = Tasks()[index];
    const Clock::Values& clock = Clock::State();
    const RoutineHandle handle(index, task.generation);
    // Waits for frames, seconds and predicates are never over in the frame they began: Seconds(0)
    // begun in frame 7 goes on in frame 8 at the earliest.
    task.waitsSinceFrame = clock.frame;
    switch (task.wait.kind)
    {
    case Wait::Kind::Seconds:
        task.due = clock.game + task.wait.seconds;
        break;
    case Wait::Kind::RealSeconds:
        task.due = clock.real + task.wait.seconds;
        break;
    case Wait::Kind::EndOfFrame:
        g_endOfFrameWaits.push_back(handle);
        return;
    case Wait::Kind::PhysicsStep:
        // Begun inside a step, the wait lasts until physics time has moved on, say from 0.02 to
        // 0.04. Begun outside, -1 lets the coming step end it.
        task.due = clock.inPhysicsStep ? clock.physics : -1.0;
        g_physicsWaits.push_back(handle);
        return;
    case Wait::Kind::Operation:
        g_operationWaits.push_back(handle);
        return;
    case Wait::Kind::Handle:
        // Enters none of the lists: only the end of the awaited task wakes this one.
        Find(task.wait.handle)->waiters.push_back(handle);
        return;
    default:
        break;
    }
    g_frameWaits.push_back(handle);
}

bool RoutineScheduler::IsOver(const Task& task)
{
    const Clock::Values& clock = Clock::State();
    switch (task.wait.kind)
    {
    case Wait::Kind::Frame:
        return task.waitsSinceFrame != clock.frame;
    case Wait::Kind::Seconds:
        return task.waitsSinceFrame != clock.frame && clock.game >= task.due;
    case Wait::Kind::RealSeconds:
        return task.waitsSinceFrame != clock.frame && clock.real >= task.due;
    case Wait::Kind::Predicate:
        try
        {
            return task.waitsSinceFrame != clock.frame && task.wait.predicate();
        }
        catch (...)
        {
            // The error belongs to the routine that asked: it comes out of its wait.
            const_cast<Task&>(task).childError = std::current_exception();
            // Counts as over, so that the routine is resumed and its awaiter rethrows the error.
            return true;
        }
    case Wait::Kind::Operation:
        return task.wait.operation->Done();
    case Wait::Kind::PhysicsStep:
        return clock.physics != task.due;
    // End-of-frame waits are over whenever they are looked at, as only RunEndOfFrameWaits goes
    // through their list.
    default:
        return true;
    }
}

void RoutineScheduler::RunList(std::vector<RoutineHandle>& list)
{
    // The list is taken away first, because resumed routines add new waits to it. Those are left
    // for the next run, and the loop's own vector doesn't change beneath it.
    std::vector<RoutineHandle> waiting = std::exchange(list, {});
    std::vector<RoutineHandle> kept;
    for (size_t i = 0; i < waiting.size(); ++i)
    {
        Task* task = Find(waiting[i]);
        if (!task)
            continue;
        task->running = true; // the question is code of the game, which may stop this very routine
        const bool isOver = IsOver(*task);
        task->running = false;
        // The predicate may have stopped its own routine; Stop only marked it, as it counted as
        // running.
        if (task->stopped)
            End(waiting[i].m_index);
        else if (isOver)
            Resume(waiting[i].m_index);
        else
            kept.push_back(waiting[i]);
        // Those that awaited a routine go on right after its end, before the next entry of the
        // list.
        RunReady();
    }
    // Those that still wait began to wait before those added meanwhile.
    if (!kept.empty())
    {
        kept.insert(kept.end(), list.begin(), list.end());
        list = std::move(kept);
    }
    else if (list.empty())
    {
        waiting.clear();
        list = std::move(waiting); // keeps the memory
    }
}

// Repeats until nothing is added: if A awaits B and B awaits C, the end of C resumes B, whose end
// puts A into g_ready for another round.
void RoutineScheduler::RunReady()
{
    while (!g_ready.empty())
        for (const RoutineHandle& handle : std::exchange(g_ready, {}))
            if (Find(handle))
                Resume(handle.m_index);
}

void RoutineScheduler::RunFrameWaits()
{
    // Picks up waiters of routines that were ended by Stop since the last step.
    RunReady();
    RunList(g_frameWaits);
    RunList(g_operationWaits);
}

void RoutineScheduler::RunPhysicsWaits()
{
    RunList(g_physicsWaits);
    RunReady();
}

void RoutineScheduler::RunEndOfFrameWaits()
{
    RunList(g_endOfFrameWaits);
    RunReady();
}

void RoutineScheduler::RunFinishedOperations()
{
    RunList(g_operationWaits);
    RunReady();
}

void RoutineScheduler::Stop(RoutineHandle handle)
{
    Task* task = Find(handle);
    if (!task)
        return;
    // A frame can't be destroyed while its own code runs, so a running task is only marked and
    // Resume or RunList ends it.
    if (task->running)
        task->stopped = true;
    else
        End(handle.m_index);
}

void RoutineScheduler::StopAll(Component& host)
{
    // By handle: ending one runs the destructors of its locals, which may stop others and start new ones.
    std::vector<RoutineHandle> handles;
    for (uint32_t index = host.m_firstRoutine; index; index = Tasks()[index].nextOfHost)
        handles.push_back(RoutineHandle(index, Tasks()[index].generation));
    for (const RoutineHandle& handle : handles)
        Stop(handle);
}

// Unlinks the task from its host, releases its waiters and makes its handles invalid before any
// frame is destroyed, so code run by destructors finds it already over.
void RoutineScheduler::End(uint32_t index)
{
    Task& task = Tasks()[index];
    if (Component* host = task.host.get(); host && host->m_firstRoutine == index)
        host->m_firstRoutine = task.nextOfHost;
    if (task.previousOfHost)
        Tasks()[task.previousOfHost].nextOfHost = task.nextOfHost;
    if (task.nextOfHost)
        Tasks()[task.nextOfHost].previousOfHost = task.previousOfHost;
    g_ready.insert(g_ready.end(), task.waiters.begin(), task.waiters.end());
    task.waiters.clear();
    task.alive = false;
    task.stopped = false;
    ++task.generation;
    task.host = nullptr;
    task.wait = Wait();
    task.childError = nullptr;

    // The locals go last: their destructors may start and stop routines.
    std::vector<Routine::Frame> frames = std::exchange(task.frames, {});
    // Innermost first, since an awaited routine may refer to locals of the one that awaits it.
    while (!frames.empty())
    {
        frames.back().destroy();
        frames.pop_back();
    }
    frames.clear();
    // Hands the emptied vector back so that the next routine in this slot reuses its memory.
    task.frames = std::move(frames);
    // Freed only now: a routine started by one of those destructors must not get this slot while
    // it is being cleared.
    g_free.push_back(index);
}

void RoutineScheduler::Clear()
{
    for (uint32_t index = 1; index < Tasks().size(); ++index)
        if (Tasks()[index].alive)
            End(index);
    g_frameWaits.clear();
    g_physicsWaits.clear();
    g_endOfFrameWaits.clear();
    g_operationWaits.clear();
    g_ready.clear();
}

// Only notes the wait; Resume acts on it once the coroutine has suspended and returned.
void RoutineScheduler::SuspendOn(Wait wait)
{
    if (!g_current)
        throw base::InvalidOperationError("Only a started routine can wait.");
    Task& task = Tasks()[g_current];
    task.wait = std::move(wait);
    task.waits = true;
}

void RoutineScheduler::SuspendOn(Routine child)
{
    if (!g_current)
        throw base::InvalidOperationError("Only a started routine can await another.");
    // Leaves waits false, which keeps the loop in Resume going with the child.
    Tasks()[g_current].child = std::move(child);
}

// Takes the error out, so that a later wait of the same task doesn't throw it again.
std::exception_ptr RoutineScheduler::TakeChildError()
{
    return g_current ? std::exchange(Tasks()[g_current].childError, nullptr) : nullptr;
}

// Must stay a container like deque, whose emplace_back leaves references valid: Resume holds a
// Task& while the routine may start others.
std::deque<RoutineScheduler::Task>& RoutineScheduler::Tasks()
{
    static std::deque<Task> tasks;
    return tasks;
}

bool RoutineHandle::Running() const
{
    return RoutineScheduler::IsRunning(*this);
}

} // namespace engine
