#pragma once

#include "online/orbalt/OnlineService.h"

namespace Brenzo::Orbalt::Services
{

class UserService;

/// Base of the services that speak for the player who is signed in.
class PlayerService : public OnlineService
{
public:
    void Start(IRequestManager& requestManager, IOnlineServiceManager& serviceManager) override;

protected:
    UserService* m_userService = nullptr; // none before the start
};

} // namespace Brenzo::Orbalt::Services
