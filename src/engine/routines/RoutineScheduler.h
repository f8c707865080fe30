#pragma once

#include "engine/routines/Routine.h"

#include <deque>

namespace engine
{

class Component;

/// Advances started routines at their places in the frame. A routine that awaits another one keeps it on a stack of its
/// own: resuming one from inside the other would use up the thread's stack.
class RoutineScheduler
{
public:
    static RoutineHandle Start(Component& host, Routine routine);
    static void Stop(RoutineHandle handle);
    static void StopAll(Component& host);
    static bool IsRunning(RoutineHandle handle);

    // Steps of the frame. Each also resumes those whose awaited routine or operation has ended.
    static void RunFrameWaits();
    static void RunPhysicsWaits();
    static void RunEndOfFrameWaits();
    static void RunFinishedOperations();

    /// Ends everything: with the engine.
    static void Clear();

    // For the awaiters of the routine that is running.
    static void SuspendOn(Wait wait);
    static void SuspendOn(Routine child);
    static std::exception_ptr TakeChildError();

private:
    struct Task;
    static std::deque<Task>& Tasks();
    static Task* Find(RoutineHandle handle);
    static void Resume(uint32_t index);
    static void End(uint32_t index);
    static void ListWait(uint32_t index);
    static void RunList(std::vector<RoutineHandle>& list);
    static void RunReady();
    static bool IsOver(const Task& task);
};

} // namespace engine
