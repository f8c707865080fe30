/*
 * Fills one pool from several templates in proportion to their weights. While the base pool
 * creates its objects it asks GetPrefab for a template by slot, which yields one block of slots
 * after another; Initialise then shuffles the finished objects if asked to. Without options
 * everything falls back on m_prefab.
 */
#include "game/pools/WeightedGameObjectPool.h"

#include "engine/types/TypeBuilder.h"
#include "game/pools/PoolGameObjectBehaviour.h"
#include "game/pools/WeightedGameObjectPoolDefinition.h"
#include "graphics/warmup/CappedCommandBufferList.h"
#include "graphics/warmup/GraphicsHelper.h"
#include "utils/collections/ListUtils.h"
#include "utils/scene/AssetMemory.h"

#include <set>

using engine::Camera;
using engine::SceneObject;
using engine::TypeBuilder;
using engine::Vector3;

void WeightedGameObjectPool::GameObjectDefinition::Describe(TypeBuilder<GameObjectDefinition>& type)
{
    type.Field("m_prefab", &GameObjectDefinition::m_prefab).Field("m_weight", &GameObjectDefinition::m_weight);
}

void WeightedGameObjectPool::Describe(TypeBuilder<WeightedGameObjectPool>& type)
{
    type.Field("m_prefabOptions", &WeightedGameObjectPool::m_prefabOptions)
        .Field("m_shuffleprefabs", &WeightedGameObjectPool::m_shuffleprefabs);
}

void WeightedGameObjectPoolDefinition::Describe(TypeBuilder<WeightedGameObjectPoolDefinition>& type)
{
    type.Field("m_objectPool", &WeightedGameObjectPoolDefinition::m_objectPool);
}

int WeightedGameObjectPool::TotalWeight() const
{
    int total = 0;
    for (const GameObjectDefinition& option : m_prefabOptions)
        total += option.Weight();
    return total;
}

// The caller's flag is ignored: m_prefab, if set, is always copied.
void WeightedGameObjectPool::Initialise(int maxSize, bool)
{
    GameObjectPool::Initialise(maxSize, true);
    if (m_shuffleprefabs)
        ShuffleObjects();
}

void WeightedGameObjectPool::ShuffleObjects()
{
    ListUtils::Shuffle(m_poolObjects);
    // m_behaviours goes by slot, so it must be rebuilt after the shuffle, or objects would be
    // judged by another's component.
    for (size_t slot = 0; slot < m_poolObjects.size(); ++slot)
        m_behaviours[slot] = m_poolObjects[slot]->GetComponent<PoolGameObjectBehaviour>();
}

void WeightedGameObjectPool::Destroy()
{
    // The options hold the owner's templates themselves, not copies, and must be dealt with before
    // the list is cleared.
    for (const GameObjectDefinition& option : m_prefabOptions)
        Utils::InitiateTheDestructionHack(option.Prefab());
    GameObjectPool::Destroy();
    m_prefabOptions.clear();
}

SceneObject* WeightedGameObjectPool::GetPrefab(int index)
{
    if (m_prefabOptions.empty())
        return GameObjectPool::GetPrefab(index);
    // A total of 0 would mean dividing by zero; each slot then takes a random option.
    if (const int total = TotalWeight(); total != 0)
    {
        int end = 0;
        for (const GameObjectDefinition& option : m_prefabOptions)
        {
            const float share = static_cast<float>(option.Weight()) / static_cast<float>(total);
            // Shares are rounded down. With 10 slots and weights 2 and 1 they are 6 and 3: slots 0
            // to 5 take the first option, 6 to 8 the second, and slot 9 falls through to the
            // random pick.
            end += static_cast<int>(share * static_cast<float>(Size()));
            if (index < end)
                return option.Prefab();
        }
    }
    return ListUtils::RandomItem(m_prefabOptions).Prefab();
}

void WeightedGameObjectPool::OnPrewarmSubmitMeshes(Camera&, CappedCommandBufferList& buffers, const Vector3& position,
                                                   SceneObject&)
{
    // The base draws a single child of the holder, which would cover one template only. Here the
    // first object of each name is drawn, so templates that share a name count as one.
    std::set<std::string> drawn; // copies bear their template's name
    for (const Object& object : m_poolObjects)
        if (object && drawn.insert(object->Name()).second)
            GraphicsHelper::RenderNode(buffers.GetNextRenderCommandBuffer(), position, object.get());
}
