#pragma once

#include <algorithm>
#include <string_view>

namespace engine
{

/// Where an asset is, as code and content write it: "level_weapons:Weapons/Prefabs/Pistol01".
struct AssetName
{
    /// Looks into the text, and keeps nothing of it.
    explicit AssetName(std::string_view text)
        : bundle(text.substr(0, text.find(':'))), path(text.substr(std::min(bundle.size() + 1, text.size())))
    {}

    std::string_view bundle;
    std::string_view path;
};

} // namespace engine
