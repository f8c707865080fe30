#pragma once

#include "engine/assets/Asset.h"

#include <string>
#include <vector>

namespace Brenzo::Orbalt
{

struct ServiceVersion
{
    ENGINE_RECORD(ServiceVersion)

    auto operator<=>(const ServiceVersion&) const = default;

    std::string Service;
    std::string Version;
};

/// Which services the game speaks with.
class ServiceVersionConfig : public engine::DataAsset
{
    ENGINE_TYPE(ServiceVersionConfig, engine::DataAsset)

public:
    /// For a game that does not choose.
    static std::vector<ServiceVersion> DefaultConfig();

    std::vector<ServiceVersion> SelectedServices;
};

} // namespace Brenzo::Orbalt
