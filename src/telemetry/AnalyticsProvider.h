#pragma once

#include "engine/assets/Asset.h"
#include "telemetry/AnalyticEvent.h"

#include <cstdint>
#include <string>

/// Brings what Analytics hears to one service.
class AnalyticsProvider : public engine::DataAsset
{
    ENGINE_TYPE_PLAIN(AnalyticsProvider, engine::DataAsset)

public:
    struct Purchase
    {
        std::string type; // the product
        float price = 0.0f;
        std::string currencyCode;
        std::string formattedPrice;
        int32_t quantity = 1;
        base::OrderedMap<std::string, std::string> transactionData;
        std::string processType;
        std::string userID;
    };

    virtual void InitialiseProvider() {}
    virtual void ResumeSession() = 0;
    virtual void PauseSession() = 0;
    virtual void Send(const AnalyticEvent& event) = 0;
    virtual void MonetisationEvent(const Purchase& purchase) = 0;
    virtual void SetUserID(const std::string&) {}

    // Measuring speed: one experiment at a time counts frames, timers take the time of loads.

    virtual void BeginExperiment(const std::string&) {}
    virtual void EndExperiment() {}
    virtual void StartTimer(const std::string&) {}
    virtual void StopAllTimers() {}
};
