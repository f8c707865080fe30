#pragma once

#include "engine/routines/Routine.h"

#include <atomic>
#include <cstdint>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <utility>

namespace Corvane::Games
{

/// ErrorCodes lists the codes.
struct CorvaneError
{
    /// What went wrong on this side.
    static CorvaneError InternalError(std::string message) { return {-1, std::move(message)}; }
    bool operator==(const CorvaneError&) const = default;

    int32_t code = 0;
    std::optional<std::string> message = std::nullopt;
};

/// What an operation of the platform answers: an error, else data.
template <typename T = void>
struct CorvaneResult
{
    T Data{};
    std::optional<CorvaneError> Error;
};

template <>
struct CorvaneResult<void>
{
    std::optional<CorvaneError> Error;
};

/// An answer that comes later, from any thread, or never. Routines wait for it:
///
///     const auto friends = CorvaneGamesSdk::Instance()->SocialApi().GetFriends();
///     co_await friends;
///     if (!friends->Result().Error) …
template <typename T = void>
class PendingResult
{
public:
    /// Only the first answer counts.
    void Complete(CorvaneResult<T> result)
    {
        const std::lock_guard lock(m_mutex);
        if (m_isComplete)
            return;
        m_result = std::move(result);
        m_isComplete = true;
    }
    bool IsComplete() const { return m_isComplete; }
    /// Once it is complete.
    const CorvaneResult<T>& Result() const { return m_result; }

private:
    std::mutex m_mutex;
    CorvaneResult<T> m_result;
    std::atomic<bool> m_isComplete = false;
};

template <typename T = void>
using PendingPtr = std::shared_ptr<PendingResult<T>>;

template <typename T>
engine::WaitAwaiter operator co_await(PendingPtr<T> pending)
{
    return engine::Until([pending = std::move(pending)] { return pending->IsComplete(); });
}

template <typename T>
PendingPtr<T> Completed(CorvaneResult<T> result)
{
    auto pending = std::make_shared<PendingResult<T>>();
    pending->Complete(std::move(result));
    return pending;
}

} // namespace Corvane::Games
