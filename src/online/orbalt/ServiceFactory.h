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
    /// For a game that does not choose.
    const std::vector<ServiceVersion>& Defaults() const { return m_defaults; }

private:
    ServiceFactory();
    template <typename... Classes>
    std::vector<ServiceVersion> Add();

    std::map<ServiceVersion, Constructor> m_constructors;
    std::vector<ServiceVersion> m_defaults;
};

} // namespace Brenzo::Orbalt
