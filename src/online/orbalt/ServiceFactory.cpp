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

ServiceFactory::ServiceFactory()
    : m_constructors{{{"User", "1.0"}, Make<Services::UserService>},
                     {{"Time", "1.0"}, Make<Services::TimeService>},
                     {{"Leaderboard", "1.0"}, Make<Services::LeaderboardService>},
                     {{"Reward", "1.0"}, Make<Services::RewardService>},
                     {{"RemoteConfig", "1.0"}, Make<Services::RemoteConfigService>},
                     {{"PublicUserState", "1.0"}, Make<Services::PublicUserStateService>},
                     {{"PrivateUserState", "1.0"}, Make<Services::PrivateUserStateService>},
                     {{"Device", "1.0"}, Make<Services::DeviceService>},
                     {{"Blob", "1.0"}, Make<Services::BlobService>},
                     {{"AWSServices", "1.0"}, Make<Services::AWSServicesService>},
                     {{"Messaging", "1.0"}, Make<Services::Deprecated::V1::MessagingService>},
                     {{"Messaging", "1.1"}, Make<Services::MessagingService>},
                     {{"LimitedTimeEvent", "1.0"}, Make<Services::LimitedTimeEventService>},
                     {{"Poll", "1.2"}, Make<Services::PollService>}}
{}

void ServiceFactory::RegisterServiceConstructor(const std::string& service, const std::string& version,
                                                Constructor constructor)
{
    m_constructors[{service, version}] = std::move(constructor);
}

std::shared_ptr<OnlineService> ServiceFactory::ConstructService(const std::string& service,
                                                                const std::string& version) const
{
    const auto found = m_constructors.find({service, version});
    return found == m_constructors.end() ? nullptr : found->second();
}

} // namespace Brenzo::Orbalt
