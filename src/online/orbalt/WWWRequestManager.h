#pragma once

#include "base/Enum.h"
#include "core/storage/HmacSha1.h"
#include "engine/objects/Ref.h"
#include "online/orbalt/ConnectionConfig.h"
#include "online/orbalt/IRequestErrorHandler.h"
#include "online/orbalt/IRequestManager.h"

#include <map>
#include <random>
#include <string>
#include <vector>

namespace engine
{
class WebRequest;
}

namespace Brenzo::Orbalt
{

enum class NetworkLogLevel : int32_t
{
    Off,
    Informational,
    Full, // with the texts of requests and replies, without sessions and tokens
};
ENUM_NAMES(NetworkLogLevel, Off, Informational, Full)

/// Speaks HTTP with the backend: signs each request, sends it again when no reply comes in time, and reads the reply.
///
/// A request is the object {"msg": …, "key": …, "hash": …}: arguments, the application's key, and the signature of the
/// very text of "msg".
class WWWRequestManager final : public IRequestManager
{
public:
    /// The error handler outlives this.
    WWWRequestManager(engine::Ref<ConnectionConfig> config, const Core::Storage::HmacSha1& hasher,
                      IRequestErrorHandler& errorHandler);
    ~WWWRequestManager() override;

    bool IsReady() const override { return true; }
    float RequestTimeout() const override { return m_requestTimeout; }
    void SetRequestTimeout(float seconds) override { m_requestTimeout = seconds; }
    void SendRequest(const RequestPtr& request) override;
    /// Once a frame.
    void UpdateRequests() override;
    void SetLanguageAcceptHeader(std::string_view header) override;

    /// Ends all requests on their way as if they had never been sent.
    void RefuseAll();
    /// Only those that run in a player's session, but not sign-ins.
    void RefuseThoseOfUsers();
    static void Refuse(Request& request, const std::string& reason);

    NetworkLogLevel LogLevel = NetworkLogLevel::Off;

private:
    struct Exchange
    {
        RequestPtr request; // none once it is over
        std::shared_ptr<engine::WebRequest> web;
    };

    std::string SignedEnvelope(const Request& request);
    Core::JsonMap MessageOf(const Request& request);
    std::string Nonce();
    enum class Outcome
    {
        Waiting,
        SentAgain,
        TimedOut,
        Answered, // or failed on the way
    };
    Outcome Examine(const Exchange& exchange);
    Outcome WaitToSendAgain(const RequestPtr& request);
    void End(const Exchange& exchange, Outcome outcome);
    RequestStatus Read(const engine::WebRequest& web, std::optional<Core::JsonMap>& response) const;
    void LogReply(const Exchange& exchange) const;
    template <typename Condition>
    void RefuseIf(const Condition& condition);
    std::string AddressOf(const Request& request) const;

    static std::map<std::string, std::string> s_headers; // of every request

    engine::Ref<ConnectionConfig> m_connectionConfig;
    Core::Storage::HmacSha1 m_hasher;
    IRequestErrorHandler& m_errorHandler;
    std::mt19937_64 m_random;
    std::vector<Exchange> m_activeRequests;
    std::vector<RequestPtr> m_pendingRetryRequests;
    float m_requestTimeout = 15.0f; // seconds
};

} // namespace Brenzo::Orbalt
