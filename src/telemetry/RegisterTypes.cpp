#include "telemetry/RegisterTypes.h"

#include "telemetry/Analytics.h"
#include "telemetry/Tracking.h"

void RegisterTelemetryTypes()
{
    engine::TypeRegistry::Add<Analytics>();
    engine::TypeRegistry::Add<Tracking>();
}
