/*
 * Keeps a table from pairs of service name and version to functions that make the service. The
 * private constructor fills it once, on the first call of Instance, and notes which pairs a game
 * gets without choosing. ConstructService then looks up a pair and runs its function.
 */
#include "online/orbalt/ServiceFactory.h"

#include "online/orbalt/services/AWSServicesService.h"
#include "online/orbalt/services/BlobService.h"
#include "online/orbalt/services/DeprecatedMessagingService.h"
#include "online/orbalt/services/DeviceService.h"
#include "online/orbalt/services/LeaderboardService.h"
#include "online/orbalt/services/LimitedTimeEventService.h"
#include "online/orbalt/services/MessagingService.h"
#include "online/orbalt/services/PollService.h"
#include "online/orbalt/services/PrivateUserStateService.h"
#include "online/orbalt/services/PublicUserStateService.h"
#include "online/orbalt/services/RemoteConfigService.h"
#include "online/orbalt/services/RewardService.h"
#include "online/orbalt/services/TimeService.h"
#include "online/orbalt/services/UserService.h"

namespace Brenzo::Orbalt
{

namespace
{

// Gives services of different classes one signature, so that they fit the same map.
template <typename Service>
std::shared_ptr<OnlineService> Make()
{
    return std::make_shared<Service>();
}

} // namespace

ServiceFactory& ServiceFactory::Instance()
{
    static ServiceFactory s_instance;
    return s_instance;
}

// Registers the classes from left to right and returns their pairs in the same order. Each class
// needs a static Name with service and version, and a constructor without arguments.
template <typename... Classes>
std::vector<ServiceVersion> ServiceFactory::Add()
{
    (RegisterServiceConstructor(Classes::Name.service, Classes::Name.version, Make<Classes>), ...);
    return {{Classes::Name.service, Classes::Name.version}...};
}

ServiceFactory::ServiceFactory()
{
    using namespace Services;
    m_defaults = Add<UserService, TimeService, LeaderboardService, RewardService, RemoteConfigService,
                     PublicUserStateService, PrivateUserStateService, DeviceService, BlobService, AWSServicesService,
                     Deprecated::V1::MessagingService, PollService>();
    // The returned pairs are dropped, so these can be constructed but are absent from Defaults.
    Add<MessagingService, LimitedTimeEventService>(); // only for who chooses them
}

void ServiceFactory::RegisterServiceConstructor(const std::string& service, const std::string& version,
                                                Constructor constructor)
{
    // A second registration of the same pair replaces the first one; m_defaults is not touched.
    m_constructors[{service, version}] = std::move(constructor);
}

std::shared_ptr<OnlineService> ServiceFactory::ConstructService(const std::string& service,
                                                                const std::string& version) const
{
    const auto found = m_constructors.find({service, version});
    // The stored function runs on each call, so the services registered here come out as new
    // objects every time.
    return found == m_constructors.end() ? nullptr : found->second();
}

} // namespace Brenzo::Orbalt
