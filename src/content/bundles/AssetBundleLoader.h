#pragma once

#include "core/components/SingletonBehaviour.h"

/// Loads run on this object, so that they outlive scenes.
class AssetBundleLoader : public Brenzo::Core::SingletonBehaviour<AssetBundleLoader>
{
    ENGINE_TYPE_PLAIN(AssetBundleLoader, engine::Component)
};
