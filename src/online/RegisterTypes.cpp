#include "online/RegisterTypes.h"

#include "online/OnlineServiceManager.h"
#include "online/RemoteConsentPopupOverride.h"
#include "online/RemoteDailyCarnageOverride.h"
#include "online/RemoteDailyResultsBonusOverride.h"
#include "online/RemoteKeyValueConfig.h"
#include "online/RemoteSpotlightOverride.h"
#include "online/RemoteStaticBackgroundController.h"
#include "online/promotion/CrossPromo.h"
#include "online/promotion/CrossPromoConfig.h"

void RegisterOnlineTypes()
{
    engine::TypeRegistry::Add<Brenzo::Core::CrossPromo>();
    engine::TypeRegistry::Add<Brenzo::Core::CrossPromoConfig>();
    engine::TypeRegistry::Add<OnlineServiceManager>();
    engine::TypeRegistry::Add<RemoteConsentPopupOverride>();
    engine::TypeRegistry::Add<RemoteDailyCarnageOverride>();
    engine::TypeRegistry::Add<RemoteDailyResultsBonusOverride>();
    engine::TypeRegistry::Add<RemoteKeyValueConfig>();
    engine::TypeRegistry::Add<RemoteSpotlightOverride>();
    engine::TypeRegistry::Add<RemoteStaticBackgroundController>();
}
