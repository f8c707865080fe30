#pragma once

#include "online/orbalt/OnlineService.h"
#include "online/orbalt/ServiceVersionConfig.h"

#include <functional>
#include <map>
#include <memory>

namespace Brenzo::Orbalt
{

/// Makes services by their names and versions.
class ServiceFactory
{
public:
    using Constructor = std::function<std::shared_ptr<OnlineService>()>;

    static ServiceFactory& Instance();

    void RegisterServiceConstructor(const std::string& service, const std::string& version, Constructor constructor);
    /// None for an unknown pair.
    std::shared_ptr<OnlineService> ConstructService(const std::string& service, const std::string& version) const;

private:
    ServiceFactory();

    std::map<ServiceVersion, Constructor> m_constructors;
};

} // namespace Brenzo::Orbalt
