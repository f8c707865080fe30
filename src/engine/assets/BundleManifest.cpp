/*
 * Registers the manifest's members under their field names, and lists the bundles from the same
 * map that Find searches.
 */
#include "engine/assets/BundleManifest.h"

#include "engine/types/TypeBuilder.h"

namespace engine
{

void AssetBundleManifest::Describe(TypeBuilder<AssetBundleManifest>& type)
{
    type.Field("bundles", &AssetBundleManifest::m_bundles);
}

void AssetBundleManifest::Bundle::Describe(TypeBuilder<Bundle>& type)
{
    type.Field("hash", &Bundle::hash).Field("checksum", &Bundle::checksum).Field("dependencies", &Bundle::dependencies);
}

std::vector<std::string> AssetBundleManifest::Names() const
{
    std::vector<std::string> names;
    // Names are copied in the map's order, so they stay valid without the manifest.
    for (const auto& [name, bundle] : m_bundles)
        names.push_back(name);
    return names;
}

} // namespace engine
