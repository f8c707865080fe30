#pragma once

#include "engine/Engine.h"
#include "platform/corvane/CorvaneResult.h"

namespace Corvane::Games
{

/// An answer that another thread makes, as the platform's library would.
template <typename T, typename Maker>
PendingPtr<T> Deferred(Maker maker)
{
    auto pending = std::make_shared<PendingResult<T>>();
    engine::Engine::InBackground([pending, maker = std::move(maker)] { pending->Complete(maker()); });
    return pending;
}

template <typename T>
PendingPtr<T> DeferredData(T data)
{
    return Deferred<T>([data = std::move(data)] { return CorvaneResult<T>{.Data = data, .Error = {}}; });
}

} // namespace Corvane::Games
