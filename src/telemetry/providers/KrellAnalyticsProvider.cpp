/*
 * Passes events and purchases to AnalyticsService as closures that can be run again. Send filters
 * and renames the attributes, MonetisationEvent gathers the product, price and receipt, and both
 * hand the call to Try. Try runs it at once and, while the service answers NotInitialized, lets
 * TryLater call Try again through a routine of Analytics.
 */
#include "telemetry/providers/KrellAnalyticsProvider.h"

#include "core/log/Log2.h"
#include "telemetry/Analytics.h"

void KrellAnalyticsProvider::Send(const AnalyticEvent& event)
{
    AnalyticEvent::Values parameters;
    for (const auto& [name, value] : event.Attributes)
    {
        if (s_keysToSkip.contains(name))
            continue;
        const std::string* replacement = s_keyReplacements.Find(name);
        parameters.Set(replacement ? *replacement : name, value);
    }
    Try(
        event.Name,
        [name = event.Name, parameters] { return AnalyticsService::Current().CustomEvent(name, parameters); }, 0);
}

void KrellAnalyticsProvider::MonetisationEvent(const Purchase& purchase)
{
    const auto entry = [&purchase](std::string_view name) {
        const std::string* text = purchase.transactionData.Find(name);
        return text ? *text : std::string();
    };
    Try(
        "Krell.Transaction",
        [product = purchase.type, amount = base::Decimal(purchase.price), currency = purchase.currencyCode,
         receipt = entry("Receipt"), signature = entry("Signature")] {
            return AnalyticsService::Current().Transaction(product, amount, currency, receipt, signature);
        },
        0);
}

// The count starts at 0 and a retry is started while it is below 5, so a call runs at most six
// times. Other errors are not retried, and each attempt writes its own log line, even when another
// follows.
void KrellAnalyticsProvider::Try(const std::string& name, const Attempt& attempt, int retries)
{
    const AnalyticsService::Result result = attempt();
    if (result == AnalyticsService::Result::NotInitialized && retries < NUM_RETRIES_ON_FAILURE && Analytics::Instance())
        Analytics::Instance()->StartRoutine(TryLater(name, attempt, retries + 1));
    if (result == AnalyticsService::Result::Ok)
        Log2::Log(LogLevel::Info, Log2::Analytics, "[Krell Analytics] Sent Event {0}", name);
    else
        Log2::Log(LogLevel::Warning, Log2::Analytics, "[Krell Analytics] Failed to send event {0}, Error {1}", name,
                  result);
}

// Takes its arguments by value, because the references held by Try are gone when the wait ends.
engine::Routine KrellAnalyticsProvider::TryLater(std::string name, Attempt attempt, int retries)
{
    co_await engine::Seconds(1.0f);
    Try(name, attempt, retries);
}
