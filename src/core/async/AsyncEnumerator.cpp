/*
 * Runs the stored work once, for the first waiter, then completes the operation.
 */
#include "core/async/AsyncEnumerator.h"

namespace Brenzo::Core::Async
{

engine::Routine AsyncEnumerator<>::Wait()
{
    // The flag is set before suspending, so later waiters skip the work.
    if (!std::exchange(m_isStarted, true))
    {
        if (m_enumerator)
            co_await std::exchange(m_enumerator, {});
        else
            co_await engine::NextFrame();
        Complete();
    }
    co_await AsyncOperation::Wait();
}

} // namespace Brenzo::Core::Async
