#pragma once

#include "engine/events/Event.h"
#include "engine/types/Type.h"
#include "game/pools/GameObjectPoolReference.h"
#include "utils/collections/ObjectPool.h"

#include <memory>
#include <string>
#include <vector>

class CappedCommandBufferList;
class PoolGameObjectBehaviour;
namespace engine
{
class Camera;
}

/// Copies of one template, made while the level loads: zombies, props, projectiles, effects. Its owner sets the
/// template, perhaps a holder and a spawn limit, then calls Initialise, and Destroy when the level ends.
class GameObjectPool : public ObjectPool<engine::Ref<engine::SceneObject>>
{
    ENGINE_RECORD(GameObjectPool)

public:
    /// With size 0 the pool stays empty, and the template's meshes and materials leave the memory. Without a new prefab
    /// the owner's own template is taken under the holder, thinned out and switched off.
    void Initialise(int maxSize, bool createNewPrefab = true) override;
    void Destroy() override;

    /// Not valid when the pool has nothing to give.
    GameObjectPoolReference AllocateGameObject();
    /// The same for what must know its place when it is switched on.
    GameObjectPoolReference AllocateGameObject(const engine::Vector3& position, const engine::Quaternion& rotation);
    void DeallocateGameObject(GameObjectPoolReference& reference);

    /// Plays every clip of every object for a moment, so that none is met for the first time during the run.
    void PrewarmAnimations();
    /// Switches all objects without telling them.
    void SetPoolObjectsActive(bool active);

    /// Of the template that the owner gave, not of the pool's copy.
    int32_t GetPrefabId() const { return m_originalPrefabId; }
    const std::string& PrefabName() const { return m_prefabName; }

    engine::Ref<engine::SceneObject> m_prefab;
    engine::Ref<engine::SceneObject> m_parent; // holds the objects that are not in use; made when none is given

protected:
    using Object = engine::Ref<engine::SceneObject>;

    Object InstantiatePoolObject(int index) override;
    void DestroyPoolObject(int index, const Object& object) override;
    void ActivatePoolObject(int index, const Object& object) override;
    void DeactivatePoolObject(int index, const Object& object) override;

    virtual engine::SceneObject* GetPrefab([[maybe_unused]] int index) { return m_prefab.get(); }
    /// Draws one object for each template beside the picture, so that its first real draw does not stall the game.
    virtual void OnPrewarmSubmitMeshes(engine::Camera& camera, CappedCommandBufferList& buffers,
                                       const engine::Vector3& position, engine::SceneObject& rootRenderNode);

    std::vector<engine::Ref<PoolGameObjectBehaviour>> m_behaviours; // by slot; none for objects that want no messages

private:
    friend GameObjectPoolReference;

    void PreparePrefab(bool createNewPrefab);
    void MakeHolder(const std::string& prefabName);

    engine::Ref<engine::SceneObject> m_instantiatedParent; // the holder, if the pool made it
    int32_t m_originalPrefabId = 0;
    bool m_poolActive = true;
    std::string m_prefabName;
    engine::Subscription m_prewarming;
    std::shared_ptr<GameObjectPool> m_self{this, [](GameObjectPool*) {}}; // tells loans that the pool is gone
};
