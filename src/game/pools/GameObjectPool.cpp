/*
 * Keeps copies of a template switched off under a holder and lends them out. Initialise readies
 * the template and lets the base pool fill its slots through InstantiatePoolObject; handing out
 * and taking back pass through ActivatePoolObject and DeactivatePoolObject, which also send the
 * object its messages. A borrower holds a GameObjectPoolReference, whose copies share one loan
 * record, so ending the loan through one ends it for all.
 */
#include "game/pools/GameObjectPool.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/objects/Objects.h"
#include "engine/physics/MeshCollider.h"
#include "engine/types/TypeBuilder.h"
#include "game/pools/PoolGameObjectBehaviour.h"
#include "graphics/warmup/CappedCommandBufferList.h"
#include "graphics/warmup/GraphicsHelper.h"
#include "graphics/warmup/InGameGraphicsPrewarmer.h"
#include "utils/scene/AssetMemory.h"

using engine::Camera;
using engine::ClipPlayer;
using engine::Inactive;
using engine::MeshCollider;
using engine::SceneObject;
using engine::TypeBuilder;
using engine::Vector3;

// The names must match those that the pool sends. The pointers are to virtual methods, so a
// message reaches the override of the derived class.
void PoolGameObjectBehaviour::Describe(TypeBuilder<PoolGameObjectBehaviour>& type)
{
    type.Method("OnActivated", &PoolGameObjectBehaviour::OnActivated)
        .Method("OnDeactivated", &PoolGameObjectBehaviour::OnDeactivated);
}

void GameObjectPool::Describe(TypeBuilder<GameObjectPool>& type)
{
    type.Field("m_prefab", &GameObjectPool::m_prefab).Field("m_parent", &GameObjectPool::m_parent);
}

void GameObjectPool::Initialise(int maxSize, bool createNewPrefab)
{
    m_poolActive = maxSize > 0;
    // Taken now, since PreparePrefab may replace m_prefab with a copy that has another id.
    if (m_prefab)
        m_originalPrefabId = m_prefab->InstanceId();
    if (m_prefab && m_poolActive)
        PreparePrefab(createNewPrefab);

    // InstantiatePoolObject writes here by index, so the slots must exist before the base pool is
    // set up.
    m_behaviours.assign(static_cast<size_t>(maxSize), nullptr);
    ObjectPool::Initialise(maxSize, createNewPrefab);

    if (m_poolActive)
    {
        // The callback holds a bare `this`: the subscription must not outlive the pool, and
        // Destroy ends it.
        m_prewarming = InGameGraphicsPrewarmer::GraphicsPrewarmer().OnSubmitMeshes.Add(
            [this](Camera& camera, CappedCommandBufferList& buffers, const Vector3& position, SceneObject& root) {
                OnPrewarmSubmitMeshes(camera, buffers, position, root);
            });
        return;
    }
    // Size 0: PreparePrefab was skipped, so this is the owner's own template, not a copy.
    Utils::InitiateTheDestructionHack(m_prefab.get());
    m_prefab = nullptr;
}

void GameObjectPool::PreparePrefab(bool createNewPrefab)
{
    m_prefabName = m_prefab->Name();
    if (createNewPrefab)
    {
        // From here on m_prefab is the pool's copy, and the changes below leave the owner's
        // template alone.
        m_prefab = Instantiate(*m_prefab);
        m_prefab->SetName(m_prefabName);
    }
    if (!m_parent)
        MakeHolder(m_prefabName);
    m_prefab->SetParent(m_parent.get());
    Utils::CullUnusedMeshData(*m_prefab);
    for (MeshCollider* collider : m_prefab->GetComponentsInChildren<MeshCollider>(Inactive::Include))
        collider->Prepare();
    m_prefab->SetActive(false);
}

void GameObjectPool::MakeHolder(const std::string& prefabName)
{
    m_instantiatedParent = SceneObject::Create(prefabName + "_pool");
    m_parent = m_instantiatedParent;
}

void GameObjectPool::Destroy()
{
    ObjectPool::Destroy();
    // A pool of size 0 gave up its template in Initialise and never subscribed, so nothing is left
    // to do.
    if (!m_poolActive)
        return;
    Utils::InitiateTheDestructionHack(m_prefab.get());
    // Only a holder that the pool made is destroyed; one given by the owner is merely let go
    // below.
    engine::Destroy(m_instantiatedParent.get());
    m_prewarming.End();
    m_prefabName.clear();
    m_instantiatedParent = m_prefab = m_parent = nullptr;
    m_behaviours.clear();
}

GameObjectPoolReference GameObjectPool::AllocateGameObject()
{
    const Object instance = Allocate();
    return instance ? GameObjectPoolReference(this, instance.get()) : GameObjectPoolReference();
}

GameObjectPoolReference GameObjectPool::AllocateGameObject(const Vector3& position, const engine::Quaternion& rotation)
{
    // Placed before it is switched on, so that OnActivated already finds it in position. This
    // counts on Allocate handing out the very object that NextObject names.
    if (HasFreeObject() && NextObject())
        NextObject()->Transform().SetPositionAndRotation(position, rotation);
    return AllocateGameObject();
}

void GameObjectPool::DeallocateGameObject(GameObjectPoolReference& reference)
{
    // The instance must be read before Reset, which clears it in the shared loan.
    Deallocate(reference.Instance());
    reference.Reset();
}

GameObjectPool::Object GameObjectPool::InstantiatePoolObject(int index)
{
    const SceneObject* prefab = GetPrefab(index);
    if (!prefab)
        return nullptr;
    // Reached without a holder when GetPrefab supplies templates but m_prefab is not set, as
    // PreparePrefab did not run then. The first template names the holder: "Crate" gives
    // "Crate_pool".
    if (!m_parent)
        MakeHolder(prefab->Name());
    SceneObject* instance = Instantiate(*prefab, m_parent.get());
    // Stays null for an object without such a component; the slot then gets no messages.
    m_behaviours[static_cast<size_t>(index)] = instance->GetComponent<PoolGameObjectBehaviour>();
    return instance;
}

void GameObjectPool::DestroyPoolObject(int, const Object& object)
{
    engine::Destroy(object.get());
}

void GameObjectPool::ActivatePoolObject(int index, const Object& object)
{
    // Switched on first, then told; DeactivatePoolObject goes the other way round, so both
    // messages meet an object that is on.
    object->SetActive(true);
    if (m_behaviours[static_cast<size_t>(index)])
        Send(*object, "OnActivated");
}

void GameObjectPool::DeactivatePoolObject(int index, const Object& object)
{
    if (m_behaviours[static_cast<size_t>(index)])
        Send(*object, "OnDeactivated");
    // The game may have hung the object elsewhere; this brings it back to the holder.
    if (m_parent)
        object->SetParent(m_parent.get());
    object->SetActive(false);
}

void GameObjectPool::SetPoolObjectsActive(bool active)
{
    for (const Object& object : m_poolObjects)
        object->SetActive(active);
}

void GameObjectPool::PrewarmAnimations()
{
    // Objects at rest are switched off, so inactive ones must be included.
    for (const Object& object : m_poolObjects)
        for (ClipPlayer* player : object->GetComponentsInChildren<ClipPlayer>(Inactive::Include))
            for (const std::string& clip : player->ClipNames())
            {
                player->Play(clip);
                player->Sample();
                player->Stop();
            }
}

void GameObjectPool::OnPrewarmSubmitMeshes(Camera&, CappedCommandBufferList& buffers, const Vector3& position,
                                           SceneObject&)
{
    // Under a holder that the pool made, the first child is the template, put there before any
    // copy.
    if (m_parent && m_parent->ChildCount() > 0)
        GraphicsHelper::RenderNode(buffers.GetNextRenderCommandBuffer(), position, m_parent->Child(0));
}

GameObjectPoolReference::GameObjectPoolReference(GameObjectPool* pool, SceneObject* instance)
    : m_loan(std::make_shared<Loan>())
{
    // The loan keeps only a weak pointer, which runs out when the pool object itself ends.
    if (pool)
        m_loan->pool = pool->m_self;
    m_loan->instance = instance;
}

void GameObjectPoolReference::Dispose()
{
    if (!m_loan)
        return;
    // A living pool takes back a valid object and resets the loan itself. Without a pool the
    // object is destroyed; if only the object is gone, the loan just ends.
    GameObjectPool* pool = Pool();
    if (!pool)
        Destroy(Instance());
    else if (IsValid())
        return pool->DeallocateGameObject(*this);
    Reset();
}

void GameObjectPoolReference::Reset()
{
    // Overwrites the shared record instead of dropping m_loan, so that every copy sees the end of
    // the loan.
    if (m_loan)
        *m_loan = {.pool = {}, .instance = nullptr, .disposed = true};
}
