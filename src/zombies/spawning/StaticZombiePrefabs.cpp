/*
 * Picks the list of roadside zombies for a family and loads it when it is asked for.
 * GetStaticZombiesForType takes the first entry of that family or else the default one, and Unload
 * lets go of all entries, so a list that was handed out is not to be used after that.
 */
#include "zombies/spawning/StaticZombiePrefabs.h"

#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

void StaticZombiePrefabList::Describe(engine::TypeBuilder<StaticZombiePrefabList>& type)
{
    type.Field("m_prefabs", &StaticZombiePrefabList::m_prefabs);
}

void StaticZombiePrefabs::StaticZombiePrefabReference::Describe(engine::TypeBuilder<StaticZombiePrefabReference>& type)
{
    type.Field("ZombieType", &StaticZombiePrefabReference::ZombieType)
        .Field("Resource", &StaticZombiePrefabReference::Resource);
}

void StaticZombiePrefabs::Describe(engine::TypeBuilder<StaticZombiePrefabs>& type)
{
    type.Field("m_defaultListIndex", &StaticZombiePrefabs::m_defaultListIndex)
        .Field("m_staticZombiePrefabList", &StaticZombiePrefabs::m_staticZombiePrefabList);
}

StaticZombiePrefabList* StaticZombiePrefabs::GetStaticZombiesForType(ProxyZombiesType type)
{
    auto& lists = m_staticZombiePrefabList;
    const auto found = std::ranges::find(lists, type, &StaticZombiePrefabReference::ZombieType);
    if (found != lists.end())
        return found->Resource.Load(true);
    engine::Log::Error(
        "No static zombie prefab list could be found in ZombieManager.StaticZombiePrefabs for zombie type " +
        base::EnumToText(type) + ". Using default set.");
    // A negative index becomes a huge number here, so the one comparison below covers both ends:
    // with three lists, −1 and 3 both give none.
    const auto usual = static_cast<size_t>(m_defaultListIndex);
    return usual < lists.size() ? lists[usual].Resource.Load(true) : nullptr;
}

void StaticZombiePrefabs::Unload()
{
    // Nothing records which lists were loaded, so all are told.
    for (StaticZombiePrefabReference& list : m_staticZombiePrefabList)
        list.Resource.Unload();
}
