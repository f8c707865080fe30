/*
 * Queues actions from other threads under one shared mutex and runs them in order on the thread
 * that drains the queue.
 */
#include "platform/corvane/ResponseManager.h"

namespace Corvane::Games
{

void ResponseManager::AddNewResponseFromAnyThread(std::function<void()> action)
{
    const std::lock_guard lock(s_mutex);
    responseQueue.push_back(std::move(action));
}

void ResponseManager::DispatchResponseOnUiThread()
{
    for (std::unique_lock lock(s_mutex); !responseQueue.empty(); lock.lock())
    {
        const std::function<void()> action = std::move(responseQueue.front());
        responseQueue.pop_front();
        // Unlocked before the action runs, so it may add another without deadlock.
        lock.unlock();
        if (action)
            action();
    }
}

void ResponseManager::StaticInit()
{
    const std::lock_guard lock(s_mutex);
    responseQueue.clear();
}

} // namespace Corvane::Games
