#include "online/orbalt/Request.h"

#include "base/Format.h"
#include "core/log/Log.h"
#include "core/log/LogID.h"
#include "engine/time/Time.h"

#include <algorithm>
#include <cmath>

namespace Brenzo::Orbalt
{

namespace
{

float RealTime()
{
    return static_cast<float>(engine::Time::Real());
}

} // namespace

Request::Request(std::string url, UserPtr user, Callback callback)
    : URL(std::move(url)), User(std::move(user)), m_onCompleteCallback(std::move(callback))
{}

void Request::Begin()
{
    StartTime = RealTime();
}

void Request::Complete(RequestStatus status, std::optional<Core::JsonMap> response, bool logFinalState)
{
    if (m_isComplete)
        return;
    EndTime = RealTime();
    Status = std::move(status);
    ResponseData = std::move(response);
    m_isComplete = true;
    if (logFinalState)
        Core::Logging::Log::Info(Core::LogID::CORE(), "Final request: {0}", ToString());
    // What the callback holds may hold the request.
    if (const Callback callback = std::exchange(m_onCompleteCallback, {}))
        callback(*this);
}

float Request::RunTime() const
{
    if (EndTime > StartTime)
        return EndTime - StartTime;
    return StartTime > 0.0f ? RealTime() - StartTime : 0.0f;
}

void Request::SetRetryAttemptsMade(int attempts)
{
    m_retryAttemptsMade = attempts;
    RetryTimer =
        attempts < MAX_RETRY_ATTEMPTS - 1 ? std::min(std::exp2(static_cast<float>(attempts)), MAX_BACKOFF) : -1.0f;
}

std::string Request::ToString() const
{
    return base::Format("[Request: VerifyMessage={0}, RequiresSession={1}, URL={2}, Status={3}, IsComplete={4}, "
                        "IsSuccessful={5}, User={6}, StartTime={7}, EndTime={8}, RunTime={9}]",
                        VerifyMessage, RequiresSession, URL, Status ? Status->ToString() : std::string(), m_isComplete,
                        IsSuccessful(), User ? User->OrbaltID : int64_t{-1}, StartTime, EndTime, RunTime());
}

} // namespace Brenzo::Orbalt
