#include "core/RegisterTypes.h"

#include "core/config/ConfigManager.h"
#include "core/config/ProjectConfig.h"
#include "engine/types/Type.h"

namespace Brenzo::Core
{

void RegisterTypes()
{
    engine::TypeRegistry::Add<ConfigManager, ProjectConfig>();
}

} // namespace Brenzo::Core
