/*
 * Loads assets and levels out of bundles that may still be on their way. Both kinds of operation
 * go through AwaitBundle, which sets m_bundle and m_downloads, then AwaitLoad, which follows the
 * engine's own work. Report joins the two stages into one progress. AwaitBundle has to come first,
 * since the later steps use what it stored, and each Run finishes its operation whether or not the
 * load came about.
 */
#include "content/bundles/AssetBundleLoadOperations.h"

#include "content/bundles/AssetBundleManager.h"
#include "content/bundles/BundleLog.h"

#include <algorithm>

using engine::Object;
using engine::Ref;
using engine::Routine;

// Leaves m_bundle empty on failure, after logging it, so callers test m_bundle rather than an
// error. `what` serves only the message.
Routine AssetBundleLoadOperation::AwaitBundle(std::string bundleName, std::string what)
{
    // Held as a Ref, so the manager stays while this waits from frame to frame.
    const Ref<AssetBundleManager> manager = AssetBundleManager::Instance();
    // Kept in the operation, since Report still counts these downloads while the asset or level
    // loads.
    m_downloads = manager->GetDownloadingBundleDependencies(bundleName);
    std::string error;
    m_bundle = manager->GetLoadedAssetBundle(bundleName, &error);
    while (!m_bundle && error.empty() && manager->IsAssetBundleLoadingOrLoaded(bundleName))
    {
        Report(0.0f);
        co_await engine::NextFrame();
        m_bundle = manager->GetLoadedAssetBundle(bundleName, &error);
    }
    if (!m_bundle)
        BundleLog::Error(error.empty() ? bundleName + " was unloaded before " + what + " came out of it" : error);
}

Routine AssetBundleLoadOperation::AwaitLoad(std::shared_ptr<engine::Operation> load)
{
    while (!load->Done())
    {
        Report(load->Progress());
        co_await engine::NextFrame();
    }
}

// Three downloads at 1.0 and a load at 0.5 give 3.5 / 4 = 0.875. With no downloads the sum is
// divided by 1, and the load's progress stands alone.
void AssetBundleLoadOperation::Report(float progressOfLoad)
{
    float sum = progressOfLoad;
    for (const auto& download : m_downloads)
        sum += download->Progress();
    SetProgress(sum / static_cast<float>(m_downloads.size() + 1));
}

Routine AssetBundleLoadAssetOperation::Run(std::shared_ptr<AssetBundleLoadAssetOperation> operation,
                                           std::string bundleName, std::string assetName, std::string subAssetName,
                                           const engine::Type* type)
{
    co_await operation->AwaitBundle(bundleName, assetName);
    // Without a bundle the asset stays unset, and the operation still finishes.
    if (engine::AssetBundle* bundle = operation->m_bundle.get())
    {
        const auto request = subAssetName.empty() ? bundle->LoadAsync(assetName, *type)
                                                  : bundle->LoadWithSubAssetsAsync(assetName, *type);
        co_await operation->AwaitLoad(request);
        // The request may bring several results; the first that exists and bears the wanted name
        // is kept, or simply the first that exists if no sub-asset was named.
        const auto found = std::ranges::find_if(request->Results(), [&](const Ref<Object>& asset) {
            return asset && (subAssetName.empty() || asset->Name() == subAssetName);
        });
        if (found != request->Results().end())
            operation->m_asset = *found;
    }
    operation->Finish();
}

Routine AssetBundleLoadLevelOperation::Run(std::shared_ptr<AssetBundleLoadLevelOperation> operation,
                                           std::string bundleName, std::string levelName, engine::LoadMode mode)
{
    co_await operation->AwaitBundle(bundleName, levelName);
    // The engine is given only the level's name, not the bundle, so the load must not start before
    // the bundle is in.
    if (operation->m_bundle)
        co_await operation->AwaitLoad(engine::Scenes::Load(levelName, mode));
    operation->Finish();
}
