#pragma once

#include "core/config/FirstOfType.h"

#include <string_view>

namespace Brenzo::Core
{

/// The settings of the game's libraries: one asset that holds theirs and gives them out by type.
///
///     if (const CrossPromoConfig* config = ConfigManager::Instance().GetConfig<CrossPromoConfig>())
class ConfigManager : public engine::DataAsset
{
    ENGINE_TYPE(ConfigManager, engine::DataAsset)

public:
    static constexpr std::string_view ASSET_NAME = "ConfigManagerData";

    /// An empty one when the game ships none.
    static ConfigManager& Instance();

    /// The first that is a T or derives from it; none when there is none.
    template <std::derived_from<engine::DataAsset> T>
    T* GetConfig() const
    {
        return FirstOfType<T>(AllConfigs);
    }
    /// Takes the place of those of exactly its type. The asset file stays as it is.
    void SetConfig(engine::DataAsset& newConfig);
    void Clear() { AllConfigs.clear(); }

    ConfigList AllConfigs;
};

} // namespace Brenzo::Core
