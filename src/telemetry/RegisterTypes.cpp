/*
 * Adds the telemetry components and the analytics providers to the type registry of the engine,
 * one by one.
 */
#include "telemetry/RegisterTypes.h"

#include "telemetry/Analytics.h"
#include "telemetry/SessionTracking.h"
#include "telemetry/Tracking.h"
#include "telemetry/log/BrenzoLog.h"
#include "telemetry/providers/BrenzoAnalyticsProvider.h"
#include "telemetry/providers/CloudAnalyticsProvider.h"
#include "telemetry/providers/KrellAnalyticsProvider.h"

void RegisterTelemetryTypes()
{
    engine::TypeRegistry::Add<Analytics>();
    // The abstract base is added as well as the providers made from it; Analytics::Providers
    // refers to its entries by this type.
    engine::TypeRegistry::Add<AnalyticsProvider>();
    engine::TypeRegistry::Add<BrenzoAnalyticsProvider>();
    engine::TypeRegistry::Add<BrenzoLog>();
    engine::TypeRegistry::Add<CloudAnalyticsProvider>();
    engine::TypeRegistry::Add<KrellAnalyticsProvider>();
    engine::TypeRegistry::Add<SessionTracking>();
    engine::TypeRegistry::Add<Tracking>();
}
