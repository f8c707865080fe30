#include "core/config/ConfigManager.h"

#include "engine/assets/Assets.h"
#include "engine/types/TypeBuilder.h"

#include <memory>

namespace Brenzo::Core
{

void ConfigManager::Describe(engine::TypeBuilder<ConfigManager>& type)
{
    type.Field("AllConfigs", &ConfigManager::AllConfigs);
}

ConfigManager& ConfigManager::Instance()
{
    static engine::Ref<ConfigManager> s_instance;
    static std::unique_ptr<ConfigManager> s_empty;
    if (!s_instance)
        s_instance = engine::Resources::Load<ConfigManager>(ASSET_NAME);
    if (!s_instance)
    {
        s_empty = std::make_unique<ConfigManager>();
        s_instance = s_empty.get();
    }
    return *s_instance;
}

void ConfigManager::SetConfig(engine::DataAsset& newConfig)
{
    std::erase_if(AllConfigs, [&](const engine::Ref<engine::DataAsset>& config) {
        return config && config->GetType() == newConfig.GetType();
    });
    AllConfigs.emplace_back(&newConfig);
}

} // namespace Brenzo::Core
