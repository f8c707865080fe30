#pragma once

#include "online/orbalt/User.h"
#include "online/requests/ServiceRequest.h"

namespace ZQ2User
{

/// Has the player signed in, if they are not yet.
class OrbaltLogin final : public ServiceRequest
{
public:
    Brenzo::Orbalt::UserPtr User; // none when it failed

private:
    engine::Routine ProcessRequest() override;
};

} // namespace ZQ2User
