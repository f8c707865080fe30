/*
 * Chooses the service that receives events: the one given through SetCurrent or, while there is
 * none, a file service made at first use.
 */
#include "telemetry/providers/AnalyticsService.h"

#include "telemetry/providers/AnalyticsFile.h"

#include <utility>

namespace
{

std::unique_ptr<AnalyticsService>& GivenService()
{
    static std::unique_ptr<AnalyticsService> service;
    return service;
}

} // namespace

AnalyticsService& AnalyticsService::Current()
{
    static AnalyticsFile ofDesktop;
    return GivenService() ? *GivenService() : ofDesktop;
}

void AnalyticsService::SetCurrent(std::unique_ptr<AnalyticsService> service)
{
    GivenService() = std::move(service);
}
