#pragma once

#include "engine/assets/Asset.h"

#include <string>
#include <vector>

/// The bundles of a level.
class LevelAssetBundlesHeader : public engine::DataAsset
{
    ENGINE_TYPE(LevelAssetBundlesHeader, engine::DataAsset)

public:
    /// Each name once.
    void AddAssetBundle(const std::string& bundleName);

    std::vector<std::string> m_assetBundles;
};
