#pragma once

#include "engine/objects/Ref.h"
#include "engine/routines/Routine.h"

#include <memory>
#include <string>

/// Where an asset is: in a bundle, perhaps inside another asset.
struct AssetPlace
{
    std::string bundle;
    std::string path;
    std::string subAsset;
};

/// An asset that several hold by name, and how many do.
struct SharedAsset
{
    /// Loads it unless it is there. A bundle that was released has taken its assets along.
    void Load(const AssetPlace& place, const engine::Type& type);
    /// The same; whoever finds it on its way waits for it.
    static engine::Routine LoadAsync(std::shared_ptr<SharedAsset> shared, AssetPlace place, const engine::Type* type);

    engine::Ref<engine::Object> LoadedAsset;
    bool IsLoading = false;
    int Count = 0;
};
