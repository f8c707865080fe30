#pragma once

#include "game/pools/GameObjectPool.h"

/// A pool of several templates, each with its share of the objects. What a share leaves over goes to any of them.
class WeightedGameObjectPool : public GameObjectPool
{
    ENGINE_RECORD(WeightedGameObjectPool, GameObjectPool)

public:
    class GameObjectDefinition
    {
        ENGINE_RECORD(GameObjectDefinition)

    public:
        GameObjectDefinition() = default;
        GameObjectDefinition(engine::SceneObject* prefab, int weight) : m_prefab(prefab), m_weight(weight) {}
        engine::SceneObject* Prefab() const { return m_prefab.get(); }
        void SetPrefab(engine::SceneObject* prefab) { m_prefab = prefab; }
        int Weight() const { return m_weight; }

    private:
        engine::Ref<engine::SceneObject> m_prefab;
        int m_weight = 0;
    };

    void Initialise(int maxSize, bool createNewPrefab = true) override;
    void Destroy() override;

    /// Without options this is a pool of `m_prefab`.
    const std::vector<GameObjectDefinition>& PrefabOptions() const { return m_prefabOptions; }
    void SetPrefabOptions(std::vector<GameObjectDefinition> options) { m_prefabOptions = std::move(options); }
    int TotalWeight() const;

protected:
    engine::SceneObject* GetPrefab(int index) override;
    void OnPrewarmSubmitMeshes(engine::Camera& camera, CappedCommandBufferList& buffers,
                               const engine::Vector3& position, engine::SceneObject& rootRenderNode) override;

private:
    void ShuffleObjects();

    std::vector<GameObjectDefinition> m_prefabOptions;
    bool m_shuffleprefabs = true; // else the templates come out one after the other
};
