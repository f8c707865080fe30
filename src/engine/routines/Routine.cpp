/*
 * Supplies the memory of coroutine frames and the suspending half of the awaiters. Awaiters ignore
 * the coroutine handle they are given: they pass what is awaited to RoutineScheduler, which
 * resumes the routine later. On waking they fetch an error from it and rethrow it inside the
 * routine that waited.
 */
#include "engine/routines/Routine.h"

#include "engine/routines/RoutineScheduler.h"

#include <array>
#include <new>

namespace engine
{

namespace
{

// Frames come and go by the hundred each second, in few sizes: freed ones are kept by size. Not where addresses are
// checked, or nobody would hear of one that is used after its end.
#ifdef CHECKS_ADDRESSES
constexpr size_t KeptSizes = 0;
#else
constexpr size_t KeptSizes = 16;
#endif
constexpr size_t SizeStep = 64;
struct FreeFrame
{
    FreeFrame* next;
};
std::array<FreeFrame*, KeptSizes> g_freeFrames{};

// Sizes 1 to 64 are class 0, 65 to 128 class 1; with 16 classes, frames up to 1024 bytes are kept.
size_t ClassOf(size_t size)
{
    return (size - 1) / SizeStep;
}

} // namespace

void* Routine::promise_type::operator new(size_t size)
{
    const size_t sizeClass = ClassOf(size);
    if (sizeClass >= g_freeFrames.size())
        return ::operator new(size);
    if (FreeFrame* frame = g_freeFrames[sizeClass])
    {
        g_freeFrames[sizeClass] = frame->next;
        return frame;
    }
    // Rounded up to the whole class, as the block may later serve a larger frame of it: 70 bytes
    // take 128.
    return ::operator new((sizeClass + 1) * SizeStep);
}

void Routine::promise_type::operator delete(void* memory, size_t size)
{
    const size_t sizeClass = ClassOf(size);
    if (sizeClass >= g_freeFrames.size())
        return ::operator delete(memory);
    auto* frame = static_cast<FreeFrame*>(memory);
    // The link is written into the freed block itself, so the list needs no memory of its own.
    frame->next = g_freeFrames[sizeClass];
    g_freeFrames[sizeClass] = frame;
}

bool WaitAwaiter::await_ready() const
{
    switch (m_wait.kind)
    {
    case Wait::Kind::Predicate:
        return m_wait.predicate();
    case Wait::Kind::Handle:
        return !m_wait.handle.Running();
    // Waiting for a routine that is over doesn't suspend; ListWait relies on this when it looks
    // that routine up.
    case Wait::Kind::Operation:
        return !m_wait.operation || m_wait.operation->Done();
    default:
        return false;
    }
}

void WaitAwaiter::await_suspend(std::coroutine_handle<>) const
{
    RoutineScheduler::SuspendOn(std::move(m_wait));
}

void WaitAwaiter::await_resume() const
{
    if (const std::exception_ptr error = RoutineScheduler::TakeChildError())
        std::rethrow_exception(error);
}

void RoutineAwaiter::await_suspend(std::coroutine_handle<>)
{
    RoutineScheduler::SuspendOn(std::move(m_routine));
}

void RoutineAwaiter::await_resume() const
{
    if (const std::exception_ptr error = RoutineScheduler::TakeChildError())
        std::rethrow_exception(error);
}

} // namespace engine
