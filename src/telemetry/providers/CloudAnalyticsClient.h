#pragma once

#include "base/OrderedMap.h"

#include <functional>
#include <memory>
#include <string>

/// A service in the cloud that keeps events. Measures are apart from texts there.
class CloudAnalyticsClient
{
public:
    /// How the service knows the game. Nothing of it is a secret: it ships with the game.
    struct Settings
    {
        std::string address; // of the service; without one nothing is ever sent
        std::string accountIdentifier;
        std::string applicationIdentifier;
        std::string identityPoolIdentifier;
        std::string unauthenticatedRole;
        std::string authenticatedRole;
        std::string identityRegion;
        std::string mobileAnalyticsRegion;
        float sessionTimeout = 60.0f; // seconds in the background after which a session is over
    };
    struct CustomEvent
    {
        std::string type;
        base::OrderedMap<std::string, double> metrics;
        base::OrderedMap<std::string, std::string> attributes;
    };
    struct PurchaseEvent
    {
        std::string productId;
        double price = 0.0;
        double quantity = 1.0;
        std::string currency;
        std::string formattedPrice;
        std::string transactionId;
        std::string store;
    };

    virtual ~CloudAnalyticsClient() = default;
    virtual void ResumeSession() = 0;
    virtual void PauseSession() = 0;
    virtual void RecordEvent(const CustomEvent& event) = 0;
    virtual void RecordEvent(const PurchaseEvent& event) = 0;

    using Maker = std::function<std::unique_ptr<CloudAnalyticsClient>(const Settings&)>;
    static Maker Make;
};
