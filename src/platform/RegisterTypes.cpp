#include "platform/RegisterTypes.h"

#include "engine/types/Type.h"
#include "platform/NotificationsManager.h"
#include "platform/SocialManager.h"
#include "platform/desktop/AlertPanel.h"

namespace platform
{

void RegisterTypes()
{
    engine::TypeRegistry::Add<AlertPanel, NotificationsManager, SocialManager>();
}

} // namespace platform
