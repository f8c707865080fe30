#include "telemetry/RegisterTypes.h"

#include "telemetry/Analytics.h"
#include "telemetry/SessionTracking.h"
#include "telemetry/Tracking.h"
#include "telemetry/log/BrenzoLog.h"

void RegisterTelemetryTypes()
{
    engine::TypeRegistry::Add<Analytics>();
    engine::TypeRegistry::Add<AnalyticsProvider>();
    engine::TypeRegistry::Add<BrenzoLog>();
    engine::TypeRegistry::Add<SessionTracking>();
    engine::TypeRegistry::Add<Tracking>();
}
