#include "platform/RegisterTypes.h"

#include "engine/types/Type.h"
#include "platform/DeepLinkNotificationsManager.h"
#include "platform/NotificationsManager.h"
#include "platform/SocialManager.h"
#include "platform/desktop/AlertPanel.h"

namespace platform
{

void RegisterTypes()
{
    engine::TypeRegistry::Add<AlertPanel>();
    engine::TypeRegistry::Add<DeepLinkNotificationsManager>();
    engine::TypeRegistry::Add<NotificationsManager>();
    engine::TypeRegistry::Add<SocialManager>();
}

} // namespace platform
