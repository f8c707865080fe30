#include "online/orbalt/ServiceVersionConfig.h"

#include "engine/types/TypeBuilder.h"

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
    return {{"User", "1.0"},
            {"Time", "1.0"},
            {"Leaderboard", "1.0"},
            {"Reward", "1.0"},
            {"RemoteConfig", "1.0"},
            {"PublicUserState", "1.0"},
            {"PrivateUserState", "1.0"},
            {"Device", "1.0"},
            {"Blob", "1.0"},
            {"AWSServices", "1.0"},
            {"Messaging", "1.0"},
            {"Poll", "1.2"}};
}

} // namespace Brenzo::Orbalt
