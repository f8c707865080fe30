/*
 * Tells the engine's type description which fields the two types have, and passes on the factory's
 * default services.
 */
#include "online/orbalt/ServiceVersionConfig.h"

#include "engine/types/TypeBuilder.h"
#include "online/orbalt/ServiceFactory.h"

namespace Brenzo::Orbalt
{

void ServiceVersion::Describe(engine::TypeBuilder<ServiceVersion>& type)
{
    type.Field("Service", &ServiceVersion::Service).Field("Version", &ServiceVersion::Version);
}

void ServiceVersionConfig::Describe(engine::TypeBuilder<ServiceVersionConfig>& type)
{
    type.Field("SelectedServices", &ServiceVersionConfig::SelectedServices);
}

std::vector<ServiceVersion> ServiceVersionConfig::DefaultConfig()
{
    // Returns a copy, so a caller may change its list without touching the factory's.
    return ServiceFactory::Instance().Defaults();
}

} // namespace Brenzo::Orbalt
