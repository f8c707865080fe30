#include "telemetry/RegisterTypes.h"

#include "telemetry/Analytics.h"
#include "telemetry/SessionTracking.h"
#include "telemetry/Tracking.h"

void RegisterTelemetryTypes()
{
    engine::TypeRegistry::Add<Analytics>();
    engine::TypeRegistry::Add<AnalyticsProvider>();
    engine::TypeRegistry::Add<SessionTracking>();
    engine::TypeRegistry::Add<Tracking>();
}
