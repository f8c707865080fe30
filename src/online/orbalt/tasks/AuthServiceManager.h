#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "online/orbalt/tasks/AuthServiceHandler.h"

#include <string>
#include <string_view>
#include <vector>

namespace Brenzo::Orbalt::AppIntegration
{

/// Knows the providers that players can sign in with.
class AuthServiceManager : public engine::Component
{
    ENGINE_TYPE(AuthServiceManager, engine::Component)

public:
    /// That of the scenes, else a new one without providers.
    static AuthServiceManager& Instance();

    /// None for an unknown name.
    AuthServiceHandler* GetAuthService(std::string_view name) const;

    engine::Event<const std::string&, const std::string&> AuthTokenInvalidated; // the provider's name, the token

protected:
    void OnStart() override;

private:
    void OnTokenInvalidated(const std::string& provider, const std::string& token);

    static inline engine::Ref<AuthServiceManager> s_instance;

    std::vector<engine::Ref<AuthServiceHandler>> m_authServiceHandlers;
};

} // namespace Brenzo::Orbalt::AppIntegration
