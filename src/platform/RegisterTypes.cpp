/*
 * Adds the platform's component and data types to the engine's type registry, one explicit call
 * for each. Nothing is found by itself: a new type needs its header above and its own line in
 * RegisterTypes(). The calls pass nothing to one another and keep no result.
 */
#include "platform/RegisterTypes.h"

#include "engine/types/Type.h"
#include "platform/DeepLinkNotificationsManager.h"
#include "platform/MultiProfileManager.h"
#include "platform/NotificationsManager.h"
#include "platform/PermissionsManager.h"
#include "platform/PushNotifications.h"
#include "platform/ScreenBroadcast.h"
#include "platform/SharingManager.h"
#include "platform/SocialManager.h"
#include "platform/SocialSharing.h"
#include "platform/corvane/CorvaneGamesSdkTicker.h"
#include "platform/desktop/AlertPanel.h"
#include "platform/packs/AABPackDownloader.h"
#include "platform/packs/AndroidHubSrinker.h"
#include "platform/packs/OBBDownloader.h"
#include "platform/profiles/BrenzoCorvaneBridge.h"
#include "platform/profiles/CorvaneButtonDisplayManager.h"
#include "platform/profiles/CorvanesManager.h"
#include "platform/profiles/FakeCorvaneMenu.h"
#include "platform/profiles/MultiProfileCorvane.h"
#include "platform/profiles/MultiProfileEmulator.h"

namespace platform
{

void RegisterTypes()
{
    engine::TypeRegistry::Add<AABPackDownloader>();
    engine::TypeRegistry::Add<AlertPanel>();
    engine::TypeRegistry::Add<AndroidHubSrinker>();
    engine::TypeRegistry::Add<DeepLinkNotificationsManager>();
    engine::TypeRegistry::Add<BrenzoCorvaneBridge>();
    engine::TypeRegistry::Add<CorvaneButtonDisplayManager>();
    engine::TypeRegistry::Add<CorvaneDeprecated>();
    engine::TypeRegistry::Add<CorvaneGamesSdkTicker>();
    engine::TypeRegistry::Add<CorvanesManager>();
    engine::TypeRegistry::Add<FakeCorvaneButton>();
    engine::TypeRegistry::Add<FakeCorvaneMenu>();
    engine::TypeRegistry::Add<MultiProfileCorvane>();
    engine::TypeRegistry::Add<MultiProfileEmulator>();
    engine::TypeRegistry::Add<MultiProfileManager>();
    // Has no include of its own above; its header comes in with NotificationsManager.h.
    engine::TypeRegistry::Add<NotificationDatabase>();
    engine::TypeRegistry::Add<NotificationsManager>();
    engine::TypeRegistry::Add<OBBDownloader>();
    // ConsentManager shares this type's header but is not listed, being a plain class of static
    // members without ENGINE_TYPE.
    engine::TypeRegistry::Add<PermissionsManager>();
    // The one type from its header that is an engine component. The platform implementations
    // beside it are plain C++ objects which PushNotifications makes itself.
    engine::TypeRegistry::Add<Brenzo::Notifications::PushNotificationsComponent>();
    engine::TypeRegistry::Add<Brenzo::Social::ScreenBroadcast>();
    // Its nested PostData is a record and has no line here; SharingManager's own description names
    // the field that holds the list of them.
    engine::TypeRegistry::Add<SharingManager>();
    engine::TypeRegistry::Add<SocialAchievements>();
    engine::TypeRegistry::Add<SocialLeaderBoards>();
    engine::TypeRegistry::Add<SocialManager>();
    engine::TypeRegistry::Add<SocialSharing>();
}

} // namespace platform
