#pragma once

#include "core/config/FirstOfType.h"

#include <string>
#include <vector>

namespace Brenzo::Core
{

/// The game's names and the facts of this build. Most are read through Parameters.
class ProjectConfig : public engine::DataAsset
{
    ENGINE_TYPE(ProjectConfig, engine::DataAsset)

public:
    /// None, and a log line, while the game ships none.
    static ProjectConfig* Instance();

    /// The first that is a T or derives from it; none when there is none.
    template <std::derived_from<engine::DataAsset> T>
    T* GetConfig() const
    {
        return FirstOfType<T>(Configs);
    }
    /// The first of exactly this type.
    engine::DataAsset* GetConfig(const engine::Type& type) const;

    std::string AppName;
    std::string AppShortName; // as services and store pages know the game
    std::string BuildNumber;
    std::string BuildTime;
    std::string BuildBundleIdentifier;
    std::string BuildVersion;
    std::string iTunesApplicationIdentifier;
    std::string GooglePlayProjectIdentifier;
    std::vector<std::string> Languages;
    ConfigList Configs; // whose values DebugConfig may override
};

} // namespace Brenzo::Core
