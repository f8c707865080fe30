#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"

#include <functional>
#include <string>

namespace Brenzo::Orbalt::AppIntegration
{

/// Gets what proves who a player is, from one kind of provider.
class AuthServiceHandler : public engine::Component
{
    ENGINE_TYPE(AuthServiceHandler, engine::Component)

public:
    using Authenticated = std::function<void(bool success, const std::string& token)>;

    virtual std::string AuthServiceName() const { return {}; }
    /// Answers in its own time.
    virtual void AuthenticateUser([[maybe_unused]] bool presentUI, const Authenticated& callback)
    {
        callback(false, {});
    }

    /// What it gave out holds no more.
    engine::Event<const std::string&> AuthTokenInvalidated;

protected:
    void InvokeAuthInvalidated(const std::string& token) { AuthTokenInvalidated.Raise(token); }
};

/// For accounts that the backend made for this device: their own stored token is all there is.
class GUIDAuthHandler : public AuthServiceHandler
{
    ENGINE_TYPE_PLAIN(GUIDAuthHandler, AuthServiceHandler)

public:
    std::string AuthServiceName() const override { return "guid"; }
    void AuthenticateUser(bool presentUI, const Authenticated& callback) override;
};

} // namespace Brenzo::Orbalt::AppIntegration
