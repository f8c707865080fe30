#pragma once

#include "online/orbalt/services/PlayerService.h"

#include <functional>

namespace Brenzo::Orbalt::Services
{

/// Lets a player into a public cloud's file storage.
class AWSServicesService final : public PlayerService
{
public:
    static constexpr ServiceName Name{"AWSServices", "1.0"};

    struct CognitoAuthDetails
    {
        std::string ToString() const; // without the token

        std::string IdentityID;
        std::string Token;
        std::string RoleARN;
    };
    using Details = std::optional<CognitoAuthDetails>;

    /// None, and nothing is sent, while nobody is signed in.
    OrbaltOperation<Details> LoginToCognito(
        std::function<void(const Details&, const Orbalt::RequestStatus&)> callback = {});
};

} // namespace Brenzo::Orbalt::Services
