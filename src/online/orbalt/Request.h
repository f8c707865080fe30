#pragma once

#include "online/orbalt/RequestStatus.h"
#include "online/orbalt/User.h"

#include <functional>
#include <limits>
#include <memory>
#include <optional>
#include <string>

namespace Brenzo::Orbalt
{

/// One call of the backend.
class Request
{
public:
    using Callback = std::function<void(const Request& request)>;

    static constexpr float MAX_BACKOFF = 8.0f; // seconds
    static constexpr int MAX_RETRY_ATTEMPTS = 3;

    /// The path begins with "/"; the server's address comes before it.
    explicit Request(std::string url, UserPtr user = nullptr, Callback callback = {});

    void SetArgument(std::string_view key, Core::JsonValue value)
    {
        RequestData.Set(std::string(key), std::move(value));
    }
    void SetCompleteCallback(Callback callback) { m_onCompleteCallback = std::move(callback); }

    void Begin();
    /// Only the first time counts. The callback runs inside. The response is none when the reply was no JSON object.
    void Complete(RequestStatus status, std::optional<Core::JsonMap> response, bool logFinalState);
    /// Nobody is interested any more.
    void Forget() { m_onCompleteCallback = {}; }

    bool IsComplete() const { return m_isComplete; }
    bool IsSuccessful() const { return m_isComplete && (!Status || Status->OrbaltError == Error::None); }
    /// None unless the request succeeded, too.
    const Core::JsonMap* SuccessfulData() const { return IsSuccessful() && ResponseData ? &*ResponseData : nullptr; }
    float RunTime() const; // seconds

    /// How often it was sent again. Sets the time until it is sent again after the next time-out.
    int RetryAttemptsMade() const { return m_retryAttemptsMade; }
    void SetRetryAttemptsMade(int attempts);

    std::string ToString() const;

    std::string URL;
    Core::JsonMap RequestData; // the arguments, in the order in which they are sent
    UserPtr User;              // in whose session it runs, if any
    bool VerifyMessage = true; // signed
    bool RequiresSession = true;
    bool IsSignIn = false;   // goes on when the player changes
    float RetryTimer = 1.0f; // seconds of game time; not positive: it is not sent again
    std::optional<RequestStatus> Status;
    std::optional<Core::JsonMap> ResponseData;
    float StartTime = std::numeric_limits<float>::lowest(); // real time
    float EndTime = std::numeric_limits<float>::lowest();

private:
    int m_retryAttemptsMade = 0;
    bool m_isComplete = false;
    Callback m_onCompleteCallback;
};

using RequestPtr = std::shared_ptr<Request>;

} // namespace Brenzo::Orbalt
