/*
 * Registers the private m_serverAddress with the type builder under that same name.
 */
#include "telemetry/providers/BrenzoAnalyticsProvider.h"

#include "engine/types/TypeBuilder.h"

void BrenzoAnalyticsProvider::Describe(engine::TypeBuilder<BrenzoAnalyticsProvider>& type)
{
    type.Field("m_serverAddress", &BrenzoAnalyticsProvider::m_serverAddress);
}
