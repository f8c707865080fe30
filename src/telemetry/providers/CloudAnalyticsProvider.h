#pragma once

#include "telemetry/AnalyticsProvider.h"
#include "telemetry/providers/CloudAnalyticsClient.h"

#include <memory>
#include <string>

/// Sends all to a service in the cloud, once somebody sets its address.
class CloudAnalyticsProvider : public AnalyticsProvider
{
    ENGINE_TYPE(CloudAnalyticsProvider, AnalyticsProvider)

public:
    void ResumeSession() override;
    void PauseSession() override;
    void Send(const AnalyticEvent& event) override;
    /// Only what has a "TransactionId".
    void MonetisationEvent(const Purchase& purchase) override;

private:
    static constexpr size_t LongestText = 255;

    CloudAnalyticsClient* CreateManagerIfNeeded();
    /// Longer texts go in pieces: "Detail0", "Detail1", …
    static void AddEventString(CloudAnalyticsClient::CustomEvent& event, const std::string& name, std::string value);

    std::string ServiceAddress;
    std::string AccountIdentifier;
    std::string MobileAnalyticsApplicationIdentifier;
    std::string IdentityPoolIdentifier;
    std::string UnauthenticatedRole;
    std::string AuthenticatedRole;
    std::string IdentityRegion = "us-east-1";
    std::string MobileAnalyticsRegion = "us-east-1";
    std::unique_ptr<CloudAnalyticsClient> m_manager; // from its first use on
};
