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
    engine::TypeRegistry::Add<AlertPanel, DeepLinkNotificationsManager, NotificationsManager, SocialManager>();
}

} // namespace platform
