/*
 * Takes one asset out of a bundle, waiting first for the bundle and what it depends on. Run polls
 * the manager once a frame, then polls the engine's request, and stores the first fitting result.
 * Progress covers both stages, and the operation finishes even when nothing was found.
 */
#include "content/bundles/AssetBundleLoadAssetOperation.h"

#include "content/bundles/AssetBundleManager.h"
#include "content/bundles/BundleLog.h"

#include <algorithm>

using engine::Object;
using engine::Ref;

engine::Routine AssetBundleLoadAssetOperation::Run(std::shared_ptr<AssetBundleLoadAssetOperation> operation,
                                                   std::string bundleName, std::string assetName,
                                                   std::string subAssetName, const engine::Type* type)
{
    // The manager must have been initialised before this starts.
    const AssetBundleManager& manager = *AssetBundleManager::Instance();
    const auto downloads = manager.GetDownloadingBundleDependencies(bundleName);
    // The mean of all downloads and the load itself, each weighing the same. Two downloads at 0.5
    // and 1.0 with the load not begun give 1.5 / 3 = 0.5.
    const auto report = [&](float own) {
        float sum = own;
        for (const auto& download : downloads)
            sum += download->Progress();
        operation->SetProgress(sum / static_cast<float>(downloads.size() + 1));
    };

    std::string error;
    engine::AssetBundle* bundle = manager.GetLoadedAssetBundle(bundleName, &error);
    // Ends when the bundle is there, when the manager gives an error, or when it no longer knows
    // the bundle because it was unloaded meanwhile.
    while (!bundle && error.empty() && manager.IsAssetBundleLoadingOrLoaded(bundleName))
    {
        report(0.0f);
        co_await engine::NextFrame();
        bundle = manager.GetLoadedAssetBundle(bundleName, &error);
    }
    if (bundle)
    {
        const auto request = subAssetName.empty() ? bundle->LoadAsync(assetName, *type)
                                                  : bundle->LoadWithSubAssetsAsync(assetName, *type);
        while (!request->Done())
        {
            report(request->Progress());
            co_await engine::NextFrame();
        }
        // Empty references are passed over. Without a sub-asset name the first asset will do;
        // otherwise the name must match exactly.
        const auto found = std::ranges::find_if(request->Results(), [&](const Ref<Object>& asset) {
            return asset && (subAssetName.empty() || asset->Name() == subAssetName);
        });
        if (found != request->Results().end())
            operation->m_asset = *found;
    }
    else
        BundleLog::Error(error.empty() ? bundleName + " was unloaded before " + assetName + " came out of it" : error);
    operation->Finish();
}
