#include "core/async/AsyncOperation.h"

namespace Brenzo::Core::Async
{

engine::Routine AsyncOperation<>::Wait()
{
    co_await engine::Until([this] { return m_isComplete; });
}

engine::Routine WaitFor(std::shared_ptr<AsyncOperation<>> operation)
{
    co_await operation->Wait();
}

} // namespace Brenzo::Core::Async
