#pragma once

#include "engine/routines/Routine.h"

#include <concepts>
#include <memory>
#include <utility>

namespace Brenzo::Core::Async
{

template <typename T = void>
class AsyncOperation;

/// Something that will be complete one day, and then stays so. Routines wait for it, others ask:
///
///     const std::shared_ptr<AsyncOperation<bool>> ready = manager.Initialise();
///     co_await ready;
///     if (ready->Data()) …
template <>
class AsyncOperation<void>
{
public:
    AsyncOperation() = default;
    AsyncOperation(const AsyncOperation&) = delete;
    AsyncOperation& operator=(const AsyncOperation&) = delete;
    virtual ~AsyncOperation() = default;

    bool IsComplete() const { return m_isComplete; }
    AsyncOperation& Complete()
    {
        m_isComplete = true;
        return *this;
    }

protected:
    /// Runs as part of each routine that waits, to its end.
    virtual engine::Routine Wait();

private:
    friend engine::Routine WaitFor(std::shared_ptr<AsyncOperation> operation);

    bool m_isComplete = false;
};

/// One that has a result. A failure is a result too.
template <typename T>
class AsyncOperation : public AsyncOperation<>
{
public:
    /// The type's default until the operation is complete.
    const T& Data() const { return m_data; }
    AsyncOperation& CompleteWithData(T data)
    {
        m_data = std::move(data);
        Complete();
        return *this;
    }

private:
    T m_data{};
};

/// Keeps the operation alive while it waits.
engine::Routine WaitFor(std::shared_ptr<AsyncOperation<>> operation);

template <std::derived_from<AsyncOperation<>> Operation>
engine::RoutineAwaiter operator co_await(std::shared_ptr<Operation> operation)
{
    return engine::RoutineAwaiter(WaitFor(std::move(operation)));
}

} // namespace Brenzo::Core::Async
