#pragma once

#include "engine/objects/Object.h"

#include <coroutine>
#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

namespace engine
{

/// Something that ends by itself, in its own time: a load, a web request. Made by the engine, awaited by routines.
class Operation
{
public:
    virtual ~Operation() = default;
    bool Done() const { return m_done; }
    /// 0 to 1
    float Progress() const { return m_done ? 1.0f : m_progress; }

    void SetProgress(float progress) { m_progress = progress; }
    /// Whoever waits goes on in the engine's present or next step.
    void Finish() { m_done = true; }

private:
    bool m_done = false;
    float m_progress = 0.0f;
};

/// Names a started routine, also after it has ended.
class RoutineHandle
{
public:
    RoutineHandle() = default;
    /// False once it has ended, was stopped, or never ran past its first stretch.
    bool Running() const;
    bool operator==(const RoutineHandle&) const = default;

private:
    friend class RoutineScheduler;
    RoutineHandle(uint32_t index, uint32_t generation) : m_index(index), m_generation(generation) {}
    uint32_t m_index = 0;
    uint32_t m_generation = 0;
};

/// What a routine waits for. The scheduler reads it; game code uses the waits below.
struct Wait
{
    enum class Kind : uint8_t
    {
        Frame,
        Seconds,
        RealSeconds,
        EndOfFrame,
        PhysicsStep,
        Predicate,
        Handle,
        Operation,
    };
    Kind kind = Kind::Frame;
    float seconds = 0.0f;
    RoutineHandle handle{};
    std::shared_ptr<engine::Operation> operation{};
    std::function<bool()> predicate{};
};

/// Long work that is advanced once per frame: `Routine Gate::Open() { co_await Seconds(0.5f); … }`. Parameters are
/// taken by value, and a lambda with captures is never itself a routine. Dropped unstarted, it does nothing.
class [[nodiscard]] Routine
{
public:
    struct promise_type;
    using Frame = std::coroutine_handle<promise_type>;

    Routine() = default; // empty: counts as over
    Routine(Routine&& other) noexcept : m_frame(std::exchange(other.m_frame, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept
    {
        std::swap(m_frame, other.m_frame);
        return *this;
    }
    ~Routine()
    {
        if (m_frame)
            m_frame.destroy();
    }

    explicit operator bool() const { return m_frame != nullptr; }
    Frame Release() { return std::exchange(m_frame, nullptr); }

private:
    explicit Routine(Frame frame) : m_frame(frame) {}
    Frame m_frame;
};

struct Routine::promise_type
{
    // The object whose member function this is stays in memory as long as the routine. This must remain an
    // unconstrained template: any other form is passed over without a word.
    template <typename... Arguments>
    explicit promise_type(Arguments&... arguments)
    {
        if constexpr (sizeof...(arguments) > 0)
            PinFirst(arguments...);
    }
    promise_type() = default;
    ~promise_type()
    {
        if (pinned)
            pinned->Unpin();
    }

    static void* operator new(size_t size);
    static void operator delete(void* memory, size_t size);

    Routine get_return_object() { return Routine(Frame::from_promise(*this)); }
    std::suspend_always initial_suspend() const noexcept { return {}; }
    std::suspend_always final_suspend() const noexcept { return {}; }
    void return_void() const {}
    void unhandled_exception() { error = std::current_exception(); }

    template <typename First, typename... Rest>
    void PinFirst(First& first, Rest&...)
    {
        if constexpr (std::is_base_of_v<Object, std::remove_cv_t<First>>)
        {
            pinned = &first;
            pinned->Pin();
        }
    }

    const Object* pinned = nullptr;
    std::exception_ptr error;
};

/// Suspends the running routine until the wait is over.
class WaitAwaiter
{
public:
    explicit WaitAwaiter(Wait wait) : m_wait(std::move(wait)) {}
    bool await_ready() const;
    void await_suspend(std::coroutine_handle<>) const;
    void await_resume() const;

private:
    mutable Wait m_wait;
};

/// Runs another routine as part of this one, to its end; its error comes out here.
class RoutineAwaiter
{
public:
    explicit RoutineAwaiter(Routine routine) : m_routine(std::move(routine)) {}
    bool await_ready() const { return !m_routine; }
    void await_suspend(std::coroutine_handle<>);
    void await_resume() const;

private:
    Routine m_routine;
};

inline WaitAwaiter NextFrame()
{
    return WaitAwaiter({});
}
/// Scaled time: it stands still while the time scale is 0.
inline WaitAwaiter Seconds(float seconds)
{
    return WaitAwaiter({.kind = Wait::Kind::Seconds, .seconds = seconds});
}
inline WaitAwaiter RealSeconds(float seconds)
{
    return WaitAwaiter({.kind = Wait::Kind::RealSeconds, .seconds = seconds});
}
/// After rendering.
inline WaitAwaiter EndOfFrame()
{
    return WaitAwaiter({.kind = Wait::Kind::EndOfFrame});
}
inline WaitAwaiter PhysicsStep()
{
    return WaitAwaiter({.kind = Wait::Kind::PhysicsStep});
}
/// Asked at once and then every frame.
inline WaitAwaiter Until(std::function<bool()> predicate)
{
    return WaitAwaiter({.kind = Wait::Kind::Predicate, .predicate = std::move(predicate)});
}
inline RoutineAwaiter operator co_await(Routine routine)
{
    return RoutineAwaiter(std::move(routine));
}
inline WaitAwaiter operator co_await(RoutineHandle handle)
{
    return WaitAwaiter({.kind = Wait::Kind::Handle, .handle = handle});
}
template <typename T>
    requires std::derived_from<T, Operation>
WaitAwaiter operator co_await(std::shared_ptr<T> operation)
{
    return WaitAwaiter({.kind = Wait::Kind::Operation, .operation = std::move(operation)});
}

} // namespace engine
