#pragma once

#include "telemetry/providers/AnalyticsService.h"

/// Keeps events on the machine, each a line of JSON in "analytics.jsonl" of the cache folder. A full file becomes
/// "analytics.previous.jsonl", so both together never take more than twice its size. Where nothing can be written,
/// events are lost.
class AnalyticsFile : public AnalyticsService
{
public:
    static constexpr const char* FileName = "analytics.jsonl";
    static constexpr const char* PreviousFileName = "analytics.previous.jsonl";
    static constexpr int64_t MostBytes = 1 << 20;

    Result CustomEvent(const std::string& name, const AnalyticEvent::Values& parameters) override;
    /// Nothing is sold on a desktop.
    Result Transaction(const std::string& productId, const base::Decimal& amount, const std::string& currency,
                       const std::string& receipt, const std::string& signature) override;
};
