#pragma once

#include "content/bundles/BundledObject.h"
#include "content/spawning/ProxyZombiesType.h"
#include "engine/assets/Asset.h"

#include <vector>

/// Zombies that only stand beside the road.
class StaticZombiePrefabList : public engine::DataAsset
{
    ENGINE_TYPE(StaticZombiePrefabList, engine::DataAsset)

public:
    const std::vector<engine::Ref<engine::SceneObject>>& Prefabs() const { return m_prefabs; }
    int Count() const { return static_cast<int>(m_prefabs.size()); }

    std::vector<engine::Ref<engine::SceneObject>> m_prefabs;
};

/// Who stands beside the road for each family of zombies.
class StaticZombiePrefabs
{
    ENGINE_RECORD(StaticZombiePrefabs)

public:
    using StaticZombiePrefabListResource = BundledObjectOf<StaticZombiePrefabList>;
    struct StaticZombiePrefabReference
    {
        ENGINE_RECORD(StaticZombiePrefabReference)

        ProxyZombiesType ZombieType = ProxyZombiesType::Zombies;
        StaticZombiePrefabListResource Resource;
    };

    /// Stays loaded until Unload. None when there are no lists at all.
    StaticZombiePrefabList* GetStaticZombiesForType(ProxyZombiesType type);
    void Unload();

    int m_defaultListIndex = 0;
    std::vector<StaticZombiePrefabReference> m_staticZombiePrefabList;
};
