#pragma once

#include "online/orbalt/OnlineService.h"

#include <functional>

namespace Brenzo::Orbalt::Services
{

class UserService;

/// Lets a player into a public cloud's file storage.
class AWSServicesService final : public OnlineService
{
public:
    struct CognitoAuthDetails
    {
        std::string ToString() const; // without the token

        std::string IdentityID;
        std::string Token;
        std::string RoleARN;
    };
    using Details = std::optional<CognitoAuthDetails>;

    void Start(IRequestManager& requestManager, IOnlineServiceManager& serviceManager) override;
    /// None, and nothing is sent, while nobody is signed in.
    OrbaltOperation<Details> LoginToCognito(
        std::function<void(const Details&, const Orbalt::RequestStatus&)> callback = {});

private:
    UserService* m_userService = nullptr;
};

} // namespace Brenzo::Orbalt::Services
