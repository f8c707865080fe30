/*
 * Names the online component types to the engine's type registry, with one template call for each
 * type. There is no state and no branching here. A component joins by having its header included
 * above and its own line in the list.
 */
#include "online/RegisterTypes.h"

#include "online/CloudSaveManager.h"
#include "online/ForceUpgradeLocalised.h"
#include "online/OnlineServiceManager.h"
#include "online/RemoteConsentPopupOverride.h"
#include "online/RemoteDailyCarnageOverride.h"
#include "online/RemoteDailyResultsBonusOverride.h"
#include "online/RemoteDailyRotationOverride.h"
#include "online/RemoteKeyValueConfig.h"
#include "online/RemotePayloads.h"
#include "online/RemoteSpotlightOverride.h"
#include "online/RemoteStaticBackgroundController.h"
#include "online/WWWRequestErrorHandler.h"
#include "online/orbalt/ConnectionConfig.h"
#include "online/orbalt/ForceUpgradeHandler.h"
#include "online/orbalt/OrbaltManager.h"
#include "online/orbalt/ServiceVersionConfig.h"
#include "online/orbalt/WWWDownloader.h"
#include "online/orbalt/tasks/AuthServiceManager.h"
#include "online/orbalt/tasks/ServerTaskMachineRunner.h"
#include "online/promotion/CrossPromo.h"
#include "online/promotion/CrossPromoConfig.h"

// The types are template arguments, so one that is renamed or removed stops the build here instead
// of failing at run time. The reverse is not caught: a new component that nobody lists still
// compiles.
void RegisterOnlineTypes()
{
    engine::TypeRegistry::Add<Brenzo::Orbalt::AppIntegration::AuthServiceHandler>();
    engine::TypeRegistry::Add<Brenzo::Orbalt::AppIntegration::AuthServiceManager>();
    engine::TypeRegistry::Add<Brenzo::Orbalt::ConnectionConfig>();
    engine::TypeRegistry::Add<Brenzo::Orbalt::ForceUpgradeHandler>();
    engine::TypeRegistry::Add<Brenzo::Orbalt::AppIntegration::GUIDAuthHandler>();
    engine::TypeRegistry::Add<Brenzo::Orbalt::OrbaltManager>();
    engine::TypeRegistry::Add<Brenzo::Orbalt::Tasks::ServerTaskMachineRunner>();
    engine::TypeRegistry::Add<Brenzo::Orbalt::ServiceVersionConfig>();
    engine::TypeRegistry::Add<Brenzo::Orbalt::WWWDownloader>();
    engine::TypeRegistry::Add<CloudSaveManager>();
    engine::TypeRegistry::Add<Brenzo::Core::CrossPromo>();
    engine::TypeRegistry::Add<Brenzo::Core::CrossPromoConfig>();
    engine::TypeRegistry::Add<ForceUpgradeLocalised>();
    engine::TypeRegistry::Add<OnlineServiceManager>();
    engine::TypeRegistry::Add<RemoteConsentPopupOverride>();
    engine::TypeRegistry::Add<RemoteDailyCarnageOverride>();
    engine::TypeRegistry::Add<RemoteDailyResultsBonusOverride>();
    engine::TypeRegistry::Add<RemoteDailyRotationOverride>();
    // This type, RemoteGameConfig and RemoteLocalisation share the header RemotePayloads.h. Their
    // base RemotePayload has pure virtual methods, so no object of it can exist, and it is not
    // listed.
    engine::TypeRegistry::Add<RemoteEventConfig>();
    engine::TypeRegistry::Add<RemoteGameConfig>();
    // Listed beside the classes derived from it, because it also serves as it is, for the table
    // named "KeyValueConfig".
    engine::TypeRegistry::Add<RemoteKeyValueConfig>();
    engine::TypeRegistry::Add<RemoteLocalisation>();
    engine::TypeRegistry::Add<RemoteSpotlightOverride>();
    engine::TypeRegistry::Add<RemoteStaticBackgroundController>();
    engine::TypeRegistry::Add<WWWRequestErrorHandler>();
}
