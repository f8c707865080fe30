/*
 * Turns the game's analytic events and purchases into the two event kinds of CloudAnalyticsClient
 * and passes them on. The described fields hold the settings, and the session, event and purchase
 * calls first go through CreateManagerIfNeeded, which builds the client from them on demand. While
 * ServiceAddress is empty there is no client, and those calls are dropped without being stored.
 * Event attributes are split by type on the way: numbers become metrics, the rest becomes text
 * through AddEventString.
 */
#include "telemetry/providers/CloudAnalyticsProvider.h"

#include "base/Text.h"
#include "engine/types/TypeBuilder.h"

#include <type_traits>

void CloudAnalyticsProvider::Describe(engine::TypeBuilder<CloudAnalyticsProvider>& type)
{
    type.Field("ServiceAddress", &CloudAnalyticsProvider::ServiceAddress)
        .Field("AccountIdentifier", &CloudAnalyticsProvider::AccountIdentifier)
        .Field("MobileAnalyticsApplicationIdentifier", &CloudAnalyticsProvider::MobileAnalyticsApplicationIdentifier)
        .Field("IdentityPoolIdentifier", &CloudAnalyticsProvider::IdentityPoolIdentifier)
        .Field("UnauthenticatedRole", &CloudAnalyticsProvider::UnauthenticatedRole)
        .Field("AuthenticatedRole", &CloudAnalyticsProvider::AuthenticatedRole)
        .Field("IdentityRegion", &CloudAnalyticsProvider::IdentityRegion)
        .Field("MobileAnalyticsRegion", &CloudAnalyticsProvider::MobileAnalyticsRegion);
}

// The fields are read just once, when the client is made, so changing one later has no effect on a
// client that exists. If Make throws, m_manager stays null and the next call tries again.
CloudAnalyticsClient* CloudAnalyticsProvider::CreateManagerIfNeeded()
{
    if (!m_manager && !ServiceAddress.empty())
        m_manager = CloudAnalyticsClient::Make({.address = ServiceAddress,
                                                .accountIdentifier = AccountIdentifier,
                                                .applicationIdentifier = MobileAnalyticsApplicationIdentifier,
                                                .identityPoolIdentifier = IdentityPoolIdentifier,
                                                .unauthenticatedRole = UnauthenticatedRole,
                                                .authenticatedRole = AuthenticatedRole,
                                                .identityRegion = IdentityRegion,
                                                .mobileAnalyticsRegion = MobileAnalyticsRegion});
    return m_manager.get();
}

void CloudAnalyticsProvider::ResumeSession()
{
    if (auto* client = CreateManagerIfNeeded())
        client->ResumeSession();
}

void CloudAnalyticsProvider::PauseSession()
{
    if (auto* client = CreateManagerIfNeeded())
        client->PauseSession();
}

void CloudAnalyticsProvider::Send(const AnalyticEvent& event)
{
    auto* client = CreateManagerIfNeeded();
    if (!client)
        return;
    CloudAnalyticsClient::CustomEvent custom{.type = event.Name, .metrics = {}, .attributes = {}};
    for (const auto& [name, value] : event.Attributes)
        std::visit(
            [&](const auto& scalar) {
                using Scalar = std::decay_t<decltype(scalar)>;
                // bool counts as arithmetic in C++, so it is ruled out by name; otherwise true
                // would become the metric 1.0 instead of a text.
                if constexpr (std::is_arithmetic_v<Scalar> && !std::is_same_v<Scalar, bool>)
                    custom.metrics.Set(name, static_cast<double>(scalar));
                else
                    AddEventString(custom, name, AnalyticEvent::ToText(scalar));
            },
            value);
    client->RecordEvent(custom);
}

void CloudAnalyticsProvider::AddEventString(CloudAnalyticsClient::CustomEvent& event, const std::string& name,
                                            std::string value)
{
    if (name.empty())
        return;
    if (value.empty())
        value = " "; // the service refuses empty ones
    // Length is measured in UTF-16 units, not in bytes of UTF-8: 200 letters "é" take 400 bytes
    // but count as 200 and stay in one piece.
    const std::u16string characters = base::ToUtf16(value);
    if (characters.size() <= LongestText)
    {
        event.attributes.Set(name, std::move(value));
        return;
    }
    // With 600 units the loop runs for pieces 0, 1 and 2, taking 255, 255 and 90. Piece 3 would
    // start at 765, so it ends there; 510 units give exactly two pieces and no empty third.
    for (size_t piece = 0; piece * LongestText < characters.size(); ++piece)
        event.attributes.Set(name + std::to_string(piece),
                             base::ToUtf8(std::u16string_view(characters).substr(piece * LongestText, LongestText)));
}

void CloudAnalyticsProvider::MonetisationEvent(const Purchase& purchase)
{
    auto* client = CreateManagerIfNeeded();
    // A purchase without this entry is skipped, though the client may already have been made by
    // the line above.
    const std::string* transaction = purchase.transactionData.Find("TransactionId");
    if (client && transaction)
        client->RecordEvent(CloudAnalyticsClient::PurchaseEvent{.productId = purchase.type,
                                                                .price = purchase.price,
                                                                .quantity = static_cast<double>(purchase.quantity),
                                                                .currency = purchase.currencyCode,
                                                                .formattedPrice = purchase.formattedPrice,
                                                                .transactionId = *transaction,
                                                                .store = "Google Play"});
}
