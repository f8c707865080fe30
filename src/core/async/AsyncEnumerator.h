#pragma once

#include "core/async/AsyncOperation.h"

namespace Brenzo::Core::Async
{

/// An operation that brings the work it stands for. The first routine that waits for it does the work, and the work
/// ends with that routine. So the work may hold a plain reference to its operation:
///
///     auto operation = std::make_shared<AsyncEnumerator<bool>>();
///     operation->SetEnumerator(LoadManifest(*operation));
///     return operation;
///
/// The work completes the operation with its result, before it ends or later.
template <typename T = void>
class AsyncEnumerator : public AsyncOperation<T>
{
public:
    void SetEnumerator(engine::Routine enumerator) { m_enumerator = std::move(enumerator); }

protected:
    engine::Routine Wait() override
    {
        co_await engine::Until([this] { return m_enumerator || this->IsComplete(); });
        co_await std::exchange(m_enumerator, {});
        co_await AsyncOperation<>::Wait();
    }

private:
    engine::Routine m_enumerator;
};

/// Without a result the operation is complete as soon as its work has ended.
template <>
class AsyncEnumerator<void> : public AsyncOperation<>
{
public:
    void SetEnumerator(engine::Routine enumerator) { m_enumerator = std::move(enumerator); }

protected:
    engine::Routine Wait() override;

private:
    engine::Routine m_enumerator;
    bool m_isStarted = false;
};

} // namespace Brenzo::Core::Async
