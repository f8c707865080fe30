/*
 * Registers the core and UI categories on first use and keeps their numbers for later calls. They
 * are placeholders, so a configuration installed for the same name decides how their lines look,
 * whether it comes before or after.
 */
#include "core/log/LogID.h"

#include "core/log/KrellLog.h"

using Brenzo::Core::Logging::KrellLog;

namespace Brenzo::Core
{

const LogID::Ids& LogID::All()
{
    static const Ids ids = {
        .core = KrellLog::CreateCategory("Core", {0, 0.5f, 1}),
        .gameObjectPool = KrellLog::CreateCategory("GameObjectPool", {0.7173107f, 0.3820755f, 1}),
        .platform = KrellLog::CreateCategory("Platform", {0, 0.4f, 1}),
        .analytics = KrellLog::CreateCategory("Analytics"),
        .purchaseFlow = KrellLog::CreateCategory("PurchaseFlow"),
        .store = KrellLog::CreateCategory("Store"),
        .iapManager = KrellLog::CreateCategory("IAPManager"),
    };
    return ids;
}

} // namespace Brenzo::Core

namespace Brenzo::UI
{

int32_t LogID::UI()
{
    static const int32_t id = KrellLog::CreateCategory("UI");
    return id;
}

} // namespace Brenzo::UI
