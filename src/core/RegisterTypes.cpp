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
#include "core/promotion/CrossPromo.h"
#include "core/promotion/CrossPromoConfig.h"
#include "engine/types/Type.h"

namespace Brenzo::Core
{

void RegisterTypes()
{
    engine::TypeRegistry::Add<ConfigManager, ConsoleViewer, CrossPromo, CrossPromoConfig, FPSCounter,
                              InverseTitleSafeArea, MaxSizeLayoutElement, ProjectConfig, TitleSafeArea>();
    engine::TypeRegistry::Add<Logging::AutoKrellLogInitializer, Logging::DebugCategories,
                              Logging::LogConfigCollectionSO>();
}

} // namespace Brenzo::Core
