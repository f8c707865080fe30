#pragma once

#include "telemetry/AnalyticsProvider.h"

#include <string>

/// For the maker's own service. There is none yet that takes events.
class BrenzoAnalyticsProvider : public AnalyticsProvider
{
    ENGINE_TYPE(BrenzoAnalyticsProvider, AnalyticsProvider)

public:
    void ResumeSession() override {}
    void PauseSession() override {}
    void Send(const AnalyticEvent&) override {}
    void MonetisationEvent(const Purchase&) override {}
    void SetUserID(const std::string&) override {}

private:
    std::string m_serverAddress;
};
