/*
 * Collects events as JSON in a shared outbox and posts them in batches. Both RecordEvent methods
 * go through Add, which stamps type, time and session and calls SendAll once 20 are waiting; a
 * pause calls it as well. Post empties the outbox, waits for the answer and puts the events back
 * on failure, and isSending keeps a second request from starting meanwhile.
 */
#include "telemetry/providers/WebAnalyticsClient.h"

#include "base/Errors.h"
#include "base/Format.h"
#include "core/json/JSON.h"
#include "core/storage/RandomBytes.h"
#include "engine/time/Time.h"
#include "engine/web/Web.h"
#include "telemetry/Analytics.h"

#include <utility>

using Brenzo::Core::JsonList;
using Brenzo::Core::JsonMap;

CloudAnalyticsClient::Maker CloudAnalyticsClient::Make = [](const Settings& settings) {
    return std::make_unique<WebAnalyticsClient>(settings);
};

WebAnalyticsClient::WebAnalyticsClient(Settings settings) : m_outbox(std::make_shared<Outbox>())
{
    if (!settings.address.starts_with("https://") && !engine::Web::IsLoopback(settings.address))
        throw base::ArgumentError("analytics need an address with https, not '" + settings.address + "'");
    m_outbox->settings = std::move(settings);
    BeginSession();
}

void WebAnalyticsClient::BeginSession()
{
    m_session = base::Format("{0:x16}", Brenzo::Core::Storage::DrawRandomBytes());
}

void WebAnalyticsClient::ResumeSession()
{
    // With the default timeout a pause of 60 seconds or less keeps the session; only a longer one
    // draws a new identifier.
    if (engine::Time::Real() - m_pauseTime > m_outbox->settings.sessionTimeout)
        BeginSession();
}

void WebAnalyticsClient::PauseSession()
{
    m_pauseTime = engine::Time::Real();
    SendAll();
}

void WebAnalyticsClient::RecordEvent(const CustomEvent& event)
{
    Add(event.type, {{"attributes", event.attributes}, {"metrics", event.metrics}});
}

void WebAnalyticsClient::RecordEvent(const PurchaseEvent& event)
{
    Add("Purchase", {{"product", event.productId},
                     {"price", event.price},
                     {"quantity", event.quantity},
                     {"currency", event.currency},
                     {"formattedPrice", event.formattedPrice},
                     {"transaction", event.transactionId},
                     {"store", event.store}});
}

void WebAnalyticsClient::Add(const std::string& type, JsonMap content)
{
    content.Set("type", type);
    content.Set("time", engine::Time::UtcNow().ToString("yyyy-MM-ddTHH:mm:ssZ"));
    content.Set("session", m_session);
    JsonList& waiting = m_outbox->waiting;
    if (waiting.size() >= MostEventsWaiting)
        waiting.erase(waiting.begin());
    waiting.push_back(std::move(content));
    if (waiting.size() >= EventsOfABatch)
        SendAll();
}

void WebAnalyticsClient::SendAll()
{
    // When a condition fails the events just stay in the outbox, and the next Add that reaches the
    // batch size or the next pause tries again.
    if (!m_outbox->waiting.empty() && !m_outbox->isSending && Analytics::Instance())
        Analytics::Instance()->StartRoutine(Post(m_outbox));
}

// Holds its own share of the outbox, so that settings and waiting remain valid if the client is
// destroyed during the request.
engine::Routine WebAnalyticsClient::Post(std::shared_ptr<Outbox> outbox)
{
    outbox->isSending = true;
    const Settings& settings = outbox->settings;
    // Taking the whole list lets Add fill an empty one while the request runs; sent is kept for
    // the case of failure.
    JsonList sent = std::exchange(outbox->waiting, {});
    const JsonMap batch = {{"application", settings.applicationIdentifier},
                           {"account", settings.accountIdentifier},
                           {"identityPool", settings.identityPoolIdentifier},
                           {"region", settings.mobileAnalyticsRegion},
                           {"events", sent}};
    const auto request = engine::Web::Post(settings.address, {{"Content-Type", "application/json"}},
                                           Brenzo::Core::Json::Serialize(batch), settings.sessionTimeout);
    co_await request;
    outbox->isSending = false;
    if (!request->Failed())
        co_return;
    // The failed events are older, so they go in front. With 20 of them and 490 new ones there are
    // 510, and the first 10 are given up.
    sent.insert(sent.end(), outbox->waiting.begin(), outbox->waiting.end());
    if (sent.size() > MostEventsWaiting)
        sent.erase(sent.begin(), sent.end() - MostEventsWaiting);
    outbox->waiting = std::move(sent);
}
