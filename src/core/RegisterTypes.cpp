#include "core/RegisterTypes.h"

#include "core/config/ConfigManager.h"
#include "core/config/ProjectConfig.h"
#include "core/log/AutoKrellLogInitializer.h"
#include "core/log/DebugCategories.h"
#include "core/log/LogConfigCollectionSO.h"
#include "engine/types/Type.h"

namespace Brenzo::Core
{

void RegisterTypes()
{
    engine::TypeRegistry::Add<ConfigManager, ProjectConfig, Logging::AutoKrellLogInitializer, Logging::DebugCategories,
                              Logging::LogConfigCollectionSO>();
}

} // namespace Brenzo::Core
