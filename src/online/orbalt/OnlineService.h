#pragma once

#include "online/orbalt/AsyncOrbaltOperation.h"
#include "online/orbalt/IRequestManager.h"

#include <string>
#include <string_view>

namespace Brenzo::Orbalt
{

class IOnlineServiceManager;

/// By which content chooses a service. Its class says so as `static constexpr ServiceName Name`.
struct ServiceName
{
    const char* service;
    const char* version;
};

/// Base of the services: each speaks with one area of the backend.
class OnlineService
{
public:
    OnlineService() = default;
    OnlineService(const OnlineService&) = delete;
    OnlineService& operator=(const OnlineService&) = delete;
    virtual ~OnlineService() = default;

    // Paths of a service that has a name begin with it. Others give whole paths.
    virtual std::string_view ServiceURLName() const { return {}; }
    virtual std::string_view ServiceVersionString() const { return {}; }
    /// The managers outlive the service.
    virtual void Start(IRequestManager& requestManager, IOnlineServiceManager& serviceManager);

    std::string GetServiceURL(std::string_view subPath) const;

protected:
    IRequestManager* m_requestManager = nullptr; // none before the start
};

} // namespace Brenzo::Orbalt
