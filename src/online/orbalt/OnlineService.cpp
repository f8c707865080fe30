#include "online/orbalt/OnlineService.h"

#include "base/Format.h"

namespace Brenzo::Orbalt
{

void OnlineService::Start(IRequestManager& requestManager, IOnlineServiceManager&)
{
    m_requestManager = &requestManager;
}

std::string OnlineService::GetServiceURL(std::string_view subPath) const
{
    if (ServiceURLName().empty())
        return std::string(subPath);
    if (ServiceVersionString().empty())
        return base::Format("/{0}/{1}", ServiceURLName(), subPath);
    return base::Format("/{0}/{1}/{2}", ServiceURLName(), ServiceVersionString(), subPath);
}

} // namespace Brenzo::Orbalt
