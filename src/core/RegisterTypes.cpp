/*
 * Adds the core library's types to the engine's TypeRegistry, one call for each type, when
 * RegisterTypes is called.
 */
#include "core/RegisterTypes.h"

#include "core/config/ConfigManager.h"
#include "core/config/ProjectConfig.h"
#include "core/developer/ConsoleViewer.h"
#include "core/developer/FPSCounter.h"
#include "core/layout/InverseTitleSafeArea.h"
#include "core/layout/MaxSizeLayoutElement.h"
#include "core/layout/TitleSafeArea.h"
#include "core/log/AutoKrellLogInitializer.h"
#include "core/log/DebugCategories.h"
#include "core/log/LogConfigCollectionSO.h"
#include "engine/types/Type.h"

namespace Brenzo::Core
{

// Registration is by hand: a new core type that content should know needs its include above and
// its own line here. Types from the Logging namespace are written with that qualifier.
void RegisterTypes()
{
    engine::TypeRegistry::Add<ConfigManager>();
    engine::TypeRegistry::Add<ConsoleViewer>();
    engine::TypeRegistry::Add<FPSCounter>();
    engine::TypeRegistry::Add<InverseTitleSafeArea>();
    engine::TypeRegistry::Add<Logging::AutoKrellLogInitializer>();
    engine::TypeRegistry::Add<Logging::DebugCategories>();
    engine::TypeRegistry::Add<Logging::LogConfigCollectionSO>();
    engine::TypeRegistry::Add<MaxSizeLayoutElement>();
    engine::TypeRegistry::Add<ProjectConfig>();
    engine::TypeRegistry::Add<TitleSafeArea>();
}

} // namespace Brenzo::Core
