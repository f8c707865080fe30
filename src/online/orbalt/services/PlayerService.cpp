/*
 * Runs the base start and then fetches the UserService, so a service that overrides Start calls
 * this before it uses m_userService.
 */
#include "online/orbalt/services/PlayerService.h"

#include "online/orbalt/IOnlineServiceManager.h"
#include "online/orbalt/services/UserService.h"

namespace Brenzo::Orbalt::Services
{

void PlayerService::Start(IRequestManager& requestManager, IOnlineServiceManager& serviceManager)
{
    OnlineService::Start(requestManager, serviceManager);
    m_userService = serviceManager.GetService<UserService>();
}

} // namespace Brenzo::Orbalt::Services
