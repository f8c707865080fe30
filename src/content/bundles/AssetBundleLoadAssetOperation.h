#pragma once

#include "engine/objects/Ref.h"
#include "engine/routines/Routine.h"

#include <memory>
#include <string>

namespace engine
{
class Type;
}

/// An asset on its way out of a bundle that is loaded, or about to be.
class AssetBundleLoadAssetOperation final : public engine::Operation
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
