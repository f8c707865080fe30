/*
 * Names the fields of the project's configuration asset to the engine, loads that asset when it is
 * first asked for, and looks up single configurations in its list.
 */
#include "core/config/ProjectConfig.h"

#include "engine/assets/Assets.h"
#include "engine/types/TypeBuilder.h"

namespace Brenzo::Core
{

void ProjectConfig::Describe(engine::TypeBuilder<ProjectConfig>& type)
{
    type.Field("AppName", &ProjectConfig::AppName)
        .Field("AppShortName", &ProjectConfig::AppShortName)
        .Field("BuildNumber", &ProjectConfig::BuildNumber)
        .Field("BuildTime", &ProjectConfig::BuildTime)
        .Field("BuildBundleIdentifier", &ProjectConfig::BuildBundleIdentifier)
        .Field("BuildVersion", &ProjectConfig::BuildVersion)
        .Field("iTunesApplicationIdentifier", &ProjectConfig::iTunesApplicationIdentifier)
        .Field("GooglePlayProjectIdentifier", &ProjectConfig::GooglePlayProjectIdentifier)
        .Field("Languages", &ProjectConfig::Languages)
        .Field("Configs", &ProjectConfig::Configs);
}

ProjectConfig* ProjectConfig::Instance()
{
    // Once loaded, the asset is held for the rest of the run. As long as loading gives nothing,
    // every call tries again.
    static engine::Ref<ProjectConfig> s_instance;
    if (!s_instance)
        s_instance = engine::Resources::Load<ProjectConfig>("ProjectConfig");
    return s_instance.get();
}

engine::DataAsset* ProjectConfig::GetConfig(const engine::Type& type) const
{
    // Unlike the template of the same name, this passes over derived types. Empty entries are
    // skipped before their type is asked.
    for (const engine::Ref<engine::DataAsset>& config : Configs)
        if (config && config->GetType() == type)
            return config.get();
    return nullptr;
}

} // namespace Brenzo::Core
