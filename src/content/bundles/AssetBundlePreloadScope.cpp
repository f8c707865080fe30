/*
 * Requests a set of bundles from the manager, waits for their downloads and gives the requests
 * back together. Names are collected first, LoadAssetBundles then moves the state from None
 * through Loading to Loaded, and UnloadAssetBundles returns it to None. The list must stay the
 * same between loading and unloading, since both walk it to keep the manager's counts even.
 */
#include "content/bundles/AssetBundlePreloadScope.h"

#include "content/bundles/AssetBundleManager.h"
#include "content/bundles/BundleLog.h"

#include <algorithm>

void AssetBundlePreloadScope::AddAssetBundle(const std::string& bundleName)
{
    if (m_state != State::None)
        BundleLog::Error("Cannot add new asset bundle to an already started scope.");
    else if (std::ranges::find(m_usedAssetBundles, bundleName) == m_usedAssetBundles.end())
        m_usedAssetBundles.push_back(bundleName);
}

engine::Routine AssetBundlePreloadScope::LoadAssetBundles()
{
    BundleLog::Info("Load {0}  State = {1}", m_scopeName, m_state);
    m_state = State::Loading;
    co_await engine::Until([] { return AssetBundleManager::Instance() != nullptr; });

    AssetBundleManager& manager = *AssetBundleManager::Instance();
    for (const std::string& bundleName : m_usedAssetBundles)
    {
        manager.LoadAssetBundle(bundleName);
        // Bundles can share dependencies, so each download is kept once; otherwise it would weigh
        // more than once in Progress.
        for (const auto& download : manager.GetDownloadingBundleDependencies(bundleName))
            if (std::ranges::find(m_uniqueDownloads, download) == m_uniqueDownloads.end())
                m_uniqueDownloads.push_back(download);
    }
    co_await engine::Until([this] {
        return std::ranges::all_of(m_uniqueDownloads, [](const auto& download) { return download->Done(); });
    });
    m_uniqueDownloads.clear();
    m_state = State::Loaded;
}

void AssetBundlePreloadScope::UnloadAssetBundles()
{
    BundleLog::Info("Unload {0}  State = {1}", m_scopeName, m_state);
    for (const std::string& bundleName : m_usedAssetBundles)
        AssetBundleManager::Instance()->UnloadAssetBundle(bundleName);
    m_state = State::None;
}

std::string AssetBundlePreloadScope::MissingBundle() const
{
    for (const std::string& bundleName : m_usedAssetBundles)
        if (!AssetBundleManager::Instance()->GetLoadedAssetBundle(bundleName))
            return bundleName;
    return {};
}

float AssetBundlePreloadScope::Progress() const
{
    if (m_state != State::Loading)
        return m_state == State::Loaded ? 1.0f : 0.0f;
    // Nothing has been requested yet, or everything was in memory already; this also avoids
    // dividing by zero.
    if (m_uniqueDownloads.empty())
        return 0.0f;
    float sum = 0.0f;
    // Each download weighs the same whatever its size, and finished ones stay in the list: 1.0 and
    // 0.5 give 0.75.
    for (const auto& download : m_uniqueDownloads)
        sum += download->Progress();
    return sum / static_cast<float>(m_uniqueDownloads.size());
}
