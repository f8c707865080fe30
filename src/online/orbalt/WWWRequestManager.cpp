/*
 * Posts signed requests to the backend and follows them to their end by polling. SendRequest
 * builds the envelope and adds an Exchange to m_activeRequests. UpdateRequests has each one
 * examined, then leaves it waiting, queues it in m_pendingRetryRequests, or passes it to End,
 * which reads the reply and completes the request. Completing runs callers' code that may send or
 * refuse requests in the middle of the loop, so entries are emptied first and erased afterwards.
 * Replies and timeouts go unnoticed unless UpdateRequests keeps being called.
 */
#include "online/orbalt/WWWRequestManager.h"

#include "base/Hex.h"
#include "core/device/Parameters.h"
#include "core/json/JSON.h"
#include "core/json/ReadJson.h"
#include "core/log/Log.h"
#include "core/log/LogID.h"
#include "engine/time/Time.h"
#include "engine/web/Web.h"
#include "online/orbalt/Helpers.h"
#include "telemetry/CrashTracking.h"

#include <span>

namespace Brenzo::Orbalt
{

using Core::JSON;
using Core::JsonMap;
using Core::JsonValue;
using Core::Logging::Log;
using engine::WebRequest;

namespace
{

constexpr const char* AcceptLanguageHeaderKey = "Accept-Language";

/// None for all that is no JSON object.
std::optional<JsonMap> ReadObject(const std::string& text)
{
    JsonValue value = Core::ReadJson(text);
    auto* map = value.As<JsonMap>();
    return map ? std::optional(std::move(*map)) : std::nullopt;
}

} // namespace

// Shared by all managers. SendRequest copies it, so a change affects later sends and not requests
// already on their way.
std::map<std::string, std::string> WWWRequestManager::s_headers = {{"content-type", "application/json"}};

WWWRequestManager::WWWRequestManager(engine::Ref<ConnectionConfig> config, const Core::Storage::HmacSha1& hasher,
                                     IRequestErrorHandler& errorHandler)
    : m_connectionConfig(config), m_hasher(hasher), m_errorHandler(errorHandler), m_random(std::random_device{}())
{}

WWWRequestManager::~WWWRequestManager()
{
    // The game has ended: whoever waited is gone.
    for (const Exchange& exchange : m_activeRequests)
        if (exchange.request)
            exchange.request->Forget();
    for (const RequestPtr& request : m_pendingRetryRequests)
        request->Forget();
}

std::string WWWRequestManager::AddressOf(const Request& request) const
{
    return (m_connectionConfig ? m_connectionConfig->ServerURL : std::string()) + request.URL;
}

std::string WWWRequestManager::Nonce()
{
    // One byte is kept from each random number, so 32 bytes give a text of 64 hex digits.
    std::array<uint8_t, 32> bytes;
    for (uint8_t& byte : bytes)
        byte = static_cast<uint8_t>(m_random());
    return base::ToHex(bytes);
}

JsonMap WWWRequestManager::MessageOf(const Request& request)
{
    const std::string& version = Core::Parameters::AppVersion();
    // Works on a copy, so the request keeps its plain arguments. A retry comes through here again
    // and gets a new nonce and the session that its user has by then.
    JsonMap message = request.RequestData;
    message.Set("app_version", version == Core::Parameters::UnknownParamString ? "1.0" : version);
    message.Set("nonce", Nonce());
    if (request.User)
        message.Set("session_id", request.User->SessionID);
    else if (request.RequiresSession)
        Log::Error(Core::LogID::CORE(), "A request has been created with no user, but requires session is set to True. "
                                        "This request will likely fail");
    return message;
}

std::string WWWRequestManager::SignedEnvelope(const Request& request)
{
    const JsonMap message = MessageOf(request);
    if (LogLevel == NetworkLogLevel::Full)
        Log::Verbose(Core::LogID::CORE(), "JSON Request: {0}", JSON::Serialise(Helpers::Masked(message), false, true));
    // The signature covers these very bytes.
    const std::string text = JSON::Serialise(message, false, true);
    const std::string key = m_connectionConfig ? m_connectionConfig->AppKey : std::string();
    // The envelope is joined by hand so that the signed text goes in unchanged; serialising it a
    // second time could yield other bytes than the hash covers.
    std::string envelope = "{\"msg\":" + text + ",\"key\":" + JSON::Serialise(JsonValue(key), false, true);
    if (request.VerifyMessage)
    {
        const auto* bytes = reinterpret_cast<const uint8_t*>(text.data());
        envelope += ",\"hash\":\"" + base::ToHex(m_hasher.Sign(std::span(bytes, text.size()))) + '"';
    }
    return envelope + '}';
}

void WWWRequestManager::SendRequest(const RequestPtr& request)
{
    const std::string address = AddressOf(*request);
    if (LogLevel >= NetworkLogLevel::Informational)
        Log::Info(Core::LogID::CORE(), "WWWRequestManager Sending Request: {0}", address);
    std::string body;
    try
    {
        body = SignedEnvelope(*request);
    }
    catch (const base::ArgumentError&) // half a character somewhere in the arguments
    {
        // The body stays empty and the request is still posted, so it is tracked and ended like
        // the others.
        CrashTracking::LogCustomException(
            CrashTracking::WWWRequestWithNullData("WWW request had null data: " + address));
    }
    const engine::Web::Headers headers(s_headers.begin(), s_headers.end());
    m_activeRequests.push_back({request, engine::Web::Post(address, headers, std::move(body))});
    request->Begin();
}

void WWWRequestManager::UpdateRequests()
{
    // Those who hear of an end may send more, which wait for the next frame.
    const size_t count = m_activeRequests.size();
    // Goes by index because a callback may append to the vector and move its elements, which would
    // break iterators and references.
    for (size_t i = 0; i < count; ++i)
    {
        // A copy, which keeps the request and the web request alive while callbacks change the
        // list.
        const Exchange exchange = m_activeRequests[i];
        // An entry without a request was refused by a callback earlier in this loop; it is skipped
        // here and erased below.
        const Outcome outcome = exchange.request ? Examine(exchange) : Outcome::Waiting;
        if (outcome == Outcome::Waiting)
            continue;
        // Emptied before End runs, so that a callback that refuses requests cannot complete this
        // one a second time.
        m_activeRequests[i].request = nullptr; // whatever happens next
        exchange.web->Abort();
        if (outcome != Outcome::SentAgain)
            End(exchange, outcome);
    }
    std::erase_if(m_activeRequests, [](const Exchange& exchange) { return !exchange.request; });
    // The queue is emptied before sending. What is sent again here is first examined in the next
    // call.
    for (const RequestPtr& request : std::exchange(m_pendingRetryRequests, {}))
        SendRequest(request);
}

WWWRequestManager::Outcome WWWRequestManager::Examine(const Exchange& exchange)
{
    // Asked before Done, so with a limit of 15 seconds a reply first seen at 15.1 is ignored. From
    // then on each call leads to WaitToSendAgain.
    if (exchange.request->RunTime() > m_requestTimeout) // a reply that comes now is too late
        return WaitToSendAgain(exchange.request);
    return exchange.web->Done() ? Outcome::Answered : Outcome::Waiting;
}

WWWRequestManager::Outcome WWWRequestManager::WaitToSendAgain(const RequestPtr& request)
{
    // A timer at or below zero means that no further attempt is due. Otherwise it runs down by the
    // frame time: with a limit of 15 seconds and a timer of 2, the request is sent again after
    // about 17 seconds.
    if (!(request->RetryTimer > 0.0f))
        return Outcome::TimedOut;
    request->RetryTimer -= engine::Time::Delta();
    if (request->RetryTimer > 0.0f)
        return Outcome::Waiting;
    request->SetRetryAttemptsMade(request->RetryAttemptsMade() + 1);
    Log::Info(Core::LogID::CORE(), "WWWRequestManager timed out. Retrying attempt {0}...\n{1}",
              request->RetryAttemptsMade(), AddressOf(*request));
    m_pendingRetryRequests.push_back(request);
    return Outcome::SentAgain;
}

void WWWRequestManager::End(const Exchange& exchange, Outcome outcome)
{
    const RequestPtr request = exchange.request;
    // Starts as an empty object, which is what a timeout, a failed exchange or an empty body hands
    // on. Read turns it into nullopt when the body is no JSON object.
    std::optional<JsonMap> response(JsonMap{});
    const RequestStatus status =
        outcome == Outcome::TimedOut
            ? RequestStatus(Error::OrbaltTimeOut, "Timed out Orbalt side", RequestStatus::NoHttpStatus)
            : Read(*exchange.web, response);
    if (LogLevel >= NetworkLogLevel::Informational)
        LogReply(exchange);
    request->Complete(status, std::move(response), LogLevel > NetworkLogLevel::Off);
    // Comes after Complete, so the handler sees a request that already has its status.
    m_errorHandler.HandleErrors(*request);
}

RequestStatus WWWRequestManager::Read(const WebRequest& web, std::optional<JsonMap>& response) const
{
    // Uses the constructor without a code, so the error stays Unknown and the text tells what
    // happened.
    if (web.Failed())
        return {web.Error(), web.Status()};
    if (!web.Body().empty())
        response = ReadObject(web.Body());
    // An "error" member decides even when the HTTP status is 200.
    if (const JsonValue* error = response ? response->Find("error") : nullptr)
        return {*error, web.Status()};
    // The constructor still checks the status: a 503 without an "error" member ends as
    // HTTPUnhandled.
    return {Error::None, "", web.Status()};
}

void WWWRequestManager::LogReply(const Exchange& exchange) const
{
    const WebRequest& web = *exchange.web;
    Log::Info(Core::LogID::CORE(), "WWWRequestManager Response Received: {0}, Time: {1}", AddressOf(*exchange.request),
              exchange.request->RunTime());
    // After a timeout the exchange may not be done, and then neither an error nor a body is
    // logged.
    if (web.Done() && web.Failed())
        Log::Info(Core::LogID::CORE(), "Error: {0}", web.Error());
    else if (web.Done() && LogLevel == NetworkLogLevel::Full)
    {
        const auto response = ReadObject(web.Body());
        Log::Info(Core::LogID::CORE(), "JSON Response: {0}",
                  response ? JSON::Serialise(Helpers::Masked(*response), false, true) : "no object");
    }
}

void WWWRequestManager::SetLanguageAcceptHeader(std::string_view header)
{
    if (header.empty())
        s_headers.erase(AcceptLanguageHeaderKey);
    else
        s_headers[AcceptLanguageHeaderKey] = header;
}

void WWWRequestManager::Refuse(Request& request, const std::string& reason)
{
    // The request ends without a response or an HTTP status, and the error handler is not told.
    request.Complete({Error::ServiceUnavailable, reason, RequestStatus::NoHttpStatus}, std::nullopt, false);
}

template <typename Condition>
void WWWRequestManager::RefuseIf(const Condition& condition)
{
    // Requests are gathered first and refused at the end, because completing them may run code
    // that changes both lists.
    std::vector<RequestPtr> refused;
    for (Exchange& exchange : m_activeRequests)
        if (exchange.request && condition(*exchange.request))
        {
            // The entry is emptied, not erased: this may run inside the loop of UpdateRequests,
            // whose indices must stay valid.
            refused.push_back(std::exchange(exchange.request, nullptr));
            exchange.web->Abort();
        }
    std::erase_if(m_pendingRetryRequests, [&](const RequestPtr& request) {
        if (!condition(*request))
            return false;
        refused.push_back(request);
        return true;
    });
    for (const RequestPtr& request : refused)
        Refuse(*request, "The connection was given up");
}

void WWWRequestManager::RefuseAll()
{
    RefuseIf([](const Request&) { return true; });
}

void WWWRequestManager::RefuseThoseOfUsers()
{
    // A sign-in goes on even when it carries a user.
    RefuseIf([](const Request& request) { return request.User && !request.IsSignIn; });
}

} // namespace Brenzo::Orbalt
