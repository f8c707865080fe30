#pragma once

#include "content/bundles/BundledObject.h"
#include "engine/assets/Asset.h"
#include "game/pools/WeightedGameObjectPool.h"

/// Templates and their shares, for whoever fills a pool with them.
class WeightedGameObjectPoolDefinition final : public engine::DataAsset
{
    ENGINE_TYPE(WeightedGameObjectPoolDefinition, engine::DataAsset)

public:
    const WeightedGameObjectPool& ObjectPool() const { return m_objectPool; }

private:
    WeightedGameObjectPool m_objectPool;
};

using WeightedGameObjectPoolResource = BundledObjectOf<WeightedGameObjectPoolDefinition>;
