#pragma once

#include "base/OrderedMap.h"
#include "engine/assets/Asset.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine
{

/// What the packer says about all bundles of one build.
class AssetBundleManifest final : public DataAsset
{
    ENGINE_TYPE(AssetBundleManifest, DataAsset)

public:
    struct Bundle
    {
        ENGINE_RECORD(Bundle)
        std::string hash; // see AssetBundle::ContentHash
        uint32_t checksum = 0;
        std::vector<std::string> dependencies; // direct or through others
    };

    std::vector<std::string> Names() const;
    /// None for a bundle that is not part of the build.
    const Bundle* Find(std::string_view name) const { return m_bundles.Find(name); }

private:
    base::OrderedMap<std::string, Bundle> m_bundles;
};

} // namespace engine
