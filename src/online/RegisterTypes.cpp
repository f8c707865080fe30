#include "online/RegisterTypes.h"

#include "online/OnlineServiceManager.h"
#include "online/RemoteConsentPopupOverride.h"
#include "online/RemoteDailyCarnageOverride.h"
#include "online/RemoteDailyResultsBonusOverride.h"
#include "online/RemoteKeyValueConfig.h"
#include "online/RemoteSpotlightOverride.h"
#include "online/RemoteStaticBackgroundController.h"

void RegisterOnlineTypes()
{
    engine::TypeRegistry::Add<OnlineServiceManager, RemoteConsentPopupOverride, RemoteDailyCarnageOverride,
                              RemoteDailyResultsBonusOverride, RemoteKeyValueConfig, RemoteSpotlightOverride,
                              RemoteStaticBackgroundController>();
}
