#include "content/bundles/SharedAsset.h"

#include "content/bundles/AssetBundleManager.h"
#include "content/bundles/BundleLog.h"
#include "utils/timing/RaisedFlag.h"

namespace
{

engine::Ref<AssetBundleManager> OpenBundles(const AssetPlace& wanted)
{
    const engine::Ref<AssetBundleManager> bundles = AssetBundleManager::Instance();
    if (!bundles)
        BundleLog::Error("Cannot load {0} from {1} bundle! The game has not opened its bundles yet!", wanted.path,
                         wanted.bundle);
    return bundles;
}

} // namespace

void SharedAsset::Load(const AssetPlace& place, const engine::Type& type)
{
    if (LoadedAsset)
        return;
    if (const auto bundles = OpenBundles(place))
        LoadedAsset = bundles->LoadAsset(place.bundle, place.path, place.subAsset, type);
}

engine::Routine SharedAsset::LoadAsync(std::shared_ptr<SharedAsset> shared, AssetPlace place, const engine::Type* type)
{
    co_await engine::Until([shared] { return !shared->IsLoading; });
    if (shared->LoadedAsset)
        co_return;

    const AssetBundleManager::LoadCounterScope keepsUnusedAssets;
    const RaisedFlag loading(shared->IsLoading);
    const auto bundles = OpenBundles(place);
    const auto operation = bundles ? bundles->LoadAssetAsync(place.bundle, place.path, place.subAsset, *type) : nullptr;
    if (!operation)
        co_return;
    co_await operation;
    if (shared->Count > 0)
        shared->LoadedAsset = operation->GetAsset<engine::Object>();
}
