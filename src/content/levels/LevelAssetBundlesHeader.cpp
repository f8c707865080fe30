/*
 * Adds bundle names to a level's list without duplicates: a name is appended only when no exact
 * match is there yet, so the order of first adding stays.
 */
#include "content/levels/LevelAssetBundlesHeader.h"

#include "engine/types/TypeBuilder.h"

#include <algorithm>

using engine::TypeBuilder;

void LevelAssetBundlesHeader::Describe(TypeBuilder<LevelAssetBundlesHeader>& type)
{
    type.Field("m_assetBundles", &LevelAssetBundlesHeader::m_assetBundles);
}

void LevelAssetBundlesHeader::AddAssetBundle(const std::string& bundleName)
{
    if (std::ranges::find(m_assetBundles, bundleName) == m_assetBundles.end())
        m_assetBundles.push_back(bundleName);
}
