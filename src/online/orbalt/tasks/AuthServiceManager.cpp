#include "online/orbalt/tasks/AuthServiceManager.h"

#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "online/orbalt/CoreObjectManager.h"
#include "online/orbalt/IOnlineServiceManager.h"
#include "online/orbalt/services/UserService.h"

namespace Brenzo::Orbalt::AppIntegration
{

void AuthServiceManager::Describe(engine::TypeBuilder<AuthServiceManager>& type)
{
    type.Field("m_authServiceHandlers", &AuthServiceManager::m_authServiceHandlers);
}

AuthServiceManager& AuthServiceManager::Instance()
{
    if (!s_instance)
        s_instance = engine::FindComponent<AuthServiceManager>();
    if (!s_instance)
        s_instance = engine::SceneObject::Create("Orbalt Auth Service Manager")->AddComponent<AuthServiceManager>();
    return *s_instance;
}

AuthServiceHandler* AuthServiceManager::GetAuthService(std::string_view name) const
{
    for (const engine::Ref<AuthServiceHandler>& handler : m_authServiceHandlers)
        if (handler && handler->AuthServiceName() == name)
            return handler.get();
    return nullptr;
}

void AuthServiceManager::OnStart()
{
    for (const engine::Ref<AuthServiceHandler>& handler : m_authServiceHandlers)
        if (handler)
            handler->AuthTokenInvalidated.Add(this, [this, name = handler->AuthServiceName()](
                                                        const std::string& token) { OnTokenInvalidated(name, token); });
}

void AuthServiceManager::OnTokenInvalidated(const std::string& provider, const std::string& token)
{
    AuthTokenInvalidated.Raise(provider, token);
    const auto services = CoreObjectManager::ServiceManager;
    auto* users = services ? services->GetService<Services::UserService>() : nullptr;
    const UserAuthService* primary =
        users && users->CurrentUser() ? users->CurrentUser()->PrimaryAuthService() : nullptr;
    if (primary && primary->Type == provider)
        users->Logout();
}

} // namespace Brenzo::Orbalt::AppIntegration
