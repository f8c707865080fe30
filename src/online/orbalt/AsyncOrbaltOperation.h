#pragma once

#include "core/async/AsyncOperation.h"
#include "online/orbalt/Request.h"

#include <algorithm>
#include <memory>
#include <vector>

namespace Brenzo::Orbalt
{

/// What a service's call will have brought, once its reply was handled. Routines wait for it:
///
///     const auto scores = boards->RequestLeaderboard(…);
///     co_await scores;
///     if (scores->IsSuccessful()) …
template <typename T>
class AsyncOrbaltOperation : public Core::Async::AsyncOperation<T>
{
public:
    explicit AsyncOrbaltOperation(RequestPtr requestOrNone = nullptr) : m_request(std::move(requestOrNone)) {}

    /// Tells of the request only: what the reply held is in the data.
    virtual bool IsSuccessful() const { return this->IsComplete() && (!m_request || m_request->IsSuccessful()); }
    virtual RequestPtr Request() const { return m_request; }

    void Complete(T data) { this->CompleteWithData(std::move(data)); }

private:
    RequestPtr m_request;
};

/// A call that takes several requests.
template <typename T>
class MultiPartAsyncOrbaltOperation final : public AsyncOrbaltOperation<T>
{
public:
    explicit MultiPartAsyncOrbaltOperation(RequestPtr first) : m_requests{std::move(first)} {}

    void AddRequest(RequestPtr request) { m_requests.push_back(std::move(request)); }
    bool IsSuccessful() const override
    {
        return this->IsComplete() &&
               std::ranges::all_of(m_requests, [](const RequestPtr& request) { return request->IsSuccessful(); });
    }
    RequestPtr Request() const override { return m_requests.empty() ? nullptr : m_requests.front(); }

private:
    std::vector<RequestPtr> m_requests;
};

template <typename T>
using OrbaltOperation = std::shared_ptr<AsyncOrbaltOperation<T>>; // none: nothing was sent

} // namespace Brenzo::Orbalt
