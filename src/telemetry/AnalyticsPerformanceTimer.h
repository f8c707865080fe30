#pragma once

#include "core/log/Log2.h"

#include <string_view>

/// Marks how far something long has come. The marks are lines of the log, whose times tell how long each part took.
class AnalyticsPerformanceTimer
{
public:
    explicit AnalyticsPerformanceTimer(std::string_view) {}

    void LogProgress(std::string_view tag) const { Log2::Log(LogLevel::Info, Log2::Analytics, tag); }
    void End() const {}
};
