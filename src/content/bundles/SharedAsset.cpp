#include "content/bundles/SharedAsset.h"

#include "content/bundles/AssetBundleManager.h"

void SharedAsset::Load(const AssetPlace& place, const engine::Type& type)
{
    const AssetBundleManager* bundles = AssetBundleManager::Instance(); // none before the game has opened its bundles
    if (!LoadedAsset && bundles)
        LoadedAsset = bundles->LoadAsset(place.bundle, place.path, place.subAsset, type);
}

engine::Routine SharedAsset::LoadAsync(std::shared_ptr<SharedAsset> shared, AssetPlace place, const engine::Type* type)
{
    co_await engine::Until([shared] { return !shared->IsLoading; });
    if (shared->LoadedAsset)
        co_return;

    // However this ends, nobody may wait for it forever.
    struct Loading
    {
        explicit Loading(SharedAsset& shared) : shared(shared) { shared.IsLoading = true; }
        Loading(const Loading&) = delete;
        Loading& operator=(const Loading&) = delete;
        ~Loading() { shared.IsLoading = false; }
        SharedAsset& shared;
        AssetBundleManager::LoadCounterScope keepsUnusedAssets;
    };
    const Loading loading(*shared);
    const auto operation =
        AssetBundleManager::Instance()->LoadAssetAsync(place.bundle, place.path, place.subAsset, *type);
    if (!operation)
        co_return;
    co_await operation;
    if (shared->Count > 0)
        shared->LoadedAsset = operation->GetAsset<engine::Object>();
}
