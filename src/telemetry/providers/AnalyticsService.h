#pragma once

#include "base/Decimal.h"
#include "base/Enum.h"
#include "telemetry/AnalyticEvent.h"

#include <cstdint>
#include <memory>
#include <string>

/// The engine's own analytics. On a desktop they stay on the machine: see AnalyticsFile.
class AnalyticsService
{
public:
    enum class Result : int32_t
    {
        Ok,
        NotInitialized, // yet
        AnalyticsDisabled,
        TooManyItems,
        SizeLimitReached,
        TooManyRequests,
        InvalidData,
        UnsupportedPlatform,
    };
    ENUM_NAMES_IN_CLASS(Result, Ok, NotInitialized, AnalyticsDisabled, TooManyItems, SizeLimitReached, TooManyRequests,
                        InvalidData, UnsupportedPlatform)

    virtual ~AnalyticsService() = default;
    virtual Result CustomEvent(const std::string& name, const AnalyticEvent::Values& parameters) = 0;
    virtual Result Transaction(const std::string& productId, const base::Decimal& amount, const std::string& currency,
                               const std::string& receipt, const std::string& signature) = 0;

    static AnalyticsService& Current();
    /// For tests; none brings back the device's own.
    static void SetCurrent(std::unique_ptr<AnalyticsService> service);
};
