#pragma once

#include "engine/objects/Ref.h"
#include "engine/routines/Routine.h"
#include "engine/scenes/Scene.h"

#include <memory>
#include <string>
#include <vector>

namespace engine
{
class AssetBundle;
class Type;
} // namespace engine
class AssetBundleDownloadOperation;

/// Something on its way out of a bundle that is loaded, or about to be.
class AssetBundleLoadOperation : public engine::Operation
{
protected:
    /// Ends when the bundle and all that it depends on are there, or never will be; the log then knows why.
    engine::Routine AwaitBundle(std::string bundleName, std::string what);
    /// Reports the progress of the load itself together with that of the bundles.
    engine::Routine AwaitLoad(std::shared_ptr<engine::Operation> load);

    engine::Ref<engine::AssetBundle> m_bundle;

private:
    void Report(float progressOfLoad);

    std::vector<std::shared_ptr<AssetBundleDownloadOperation>> m_downloads;
};

class AssetBundleLoadAssetOperation final : public AssetBundleLoadOperation
{
public:
    /// None until it is done, and when there is no such asset.
    template <typename T>
    T* GetAsset() const
    {
        engine::Object* asset = m_asset.get();
        return asset && asset->GetType().IsOrDerivesFrom(T::StaticType()) ? static_cast<T*>(asset) : nullptr;
    }

private:
    friend class AssetBundleManager;
    static engine::Routine Run(std::shared_ptr<AssetBundleLoadAssetOperation> operation, std::string bundleName,
                               std::string assetName, std::string subAssetName, const engine::Type* type);

    engine::Ref<engine::Object> m_asset;
};

class AssetBundleLoadLevelOperation final : public AssetBundleLoadOperation
{
private:
    friend class AssetBundleManager;
    static engine::Routine Run(std::shared_ptr<AssetBundleLoadLevelOperation> operation, std::string bundleName,
                               std::string levelName, engine::LoadMode mode);
};
