#pragma once

#include <deque>
#include <functional>
#include <mutex>

namespace Corvane::Games
{

/// Work that other threads leave for the main one.
class ResponseManager
{
public:
    static void AddNewResponseFromAnyThread(std::function<void()> action);
    /// Also what is added meanwhile. An error leaves the rest for the next frame.
    static void DispatchResponseOnUiThread();
    /// Forgets what waits.
    static void StaticInit();

private:
    static inline std::mutex s_mutex;
    static inline std::deque<std::function<void()>> responseQueue;
};

} // namespace Corvane::Games
