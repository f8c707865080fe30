/*
 * Keeps a pool of zombies for each definition and spawns or removes them on request. OnCreate
 * prepares the pools; Spawn takes a zombie from one, places it and stores its reference in
 * m_poolReference, from which DespawnZombie gives back the newest. The nested pool supplies the
 * objects by copying an inactive template.
 */
#include "devtools/trials/ZombieMemTest.h"

#include "base/Errors.h"
#include "content/zombies/ZombieDefinition.h"
#include "engine/maths/Random.h"
#include "engine/objects/Objects.h"
#include "game/pools/PoolGameObjectBehaviour.h"
#include "utils/scene/AssetMemory.h"

using engine::Random;
using engine::SceneObject;

void ZombieMemTest::SimpleZombiePool::Init(SceneObject& parent, const ZombieDefinition& definition)
{
    m_parent = &parent;
    // The pool works from its own copy, so that culling mesh data and switching it off are done to
    // this object, not by calls on the definition's prefab.
    m_prefab = engine::Instantiate(*definition.m_zombiePrefab, &parent);
    Utils::CullUnusedMeshData(*m_prefab);
    m_prefab->SetName(definition.m_zombiePrefab->Name());
    m_prefab->SetActive(false);
}

GameObjectPool::Object ZombieMemTest::SimpleZombiePool::InstantiatePoolObject(int index)
{
    if (!m_prefab)
        throw base::ArgumentError("Prefab is null");
    if (!m_parent)
        return nullptr;
    SceneObject* instance = engine::Instantiate(*m_prefab, m_parent.get());
    // Stored under the object's pool index, so that activating and deactivating need no new
    // component search. The entry is empty for a prefab without this behaviour.
    m_behaviours[static_cast<size_t>(index)] = instance->GetComponent<PoolGameObjectBehaviour>();
    // The template is inactive, so its copy has to be switched on here.
    instance->SetActive(true);
    instance->Transform().SetLocalPosition(INACTIVE_POSITION);
    return instance;
}

void ZombieMemTest::SimpleZombiePool::ActivatePoolObject(int index, const Object&)
{
    if (PoolGameObjectBehaviour* behaviour = m_behaviours[static_cast<size_t>(index)].get())
        behaviour->OnActivated();
}

void ZombieMemTest::SimpleZombiePool::DeactivatePoolObject(int index, const Object& object)
{
    // Brings back a zombie that was moved under another parent while it was in use.
    if (m_parent)
        object->SetParent(m_parent.get());
    object->Transform().SetLocalPosition(INACTIVE_POSITION);
    if (PoolGameObjectBehaviour* behaviour = m_behaviours[static_cast<size_t>(index)].get())
        behaviour->OnDeactivated();
}

void ZombieMemTest::Describe(engine::TypeBuilder<ZombieMemTest>& type)
{
    type.Field("m_zombieDefinitions", &ZombieMemTest::m_zombieDefinitions)
        .Field("m_spawnBounds", &ZombieMemTest::m_spawnBounds)
        .Method("SpawnZombie", &ZombieMemTest::SpawnZombie)
        .Method("SpawnAllZombies", &ZombieMemTest::SpawnAllZombies)
        .Method("DespawnZombie", &ZombieMemTest::DespawnZombie)
        .Method("ClearAllZombies", &ZombieMemTest::ClearAllZombies);
}

void ZombieMemTest::OnCreate()
{
    for (const engine::Ref<ZombieDefinition>& definition : m_zombieDefinitions)
    {
        auto& pool = m_pools.emplace_back(std::make_unique<SimpleZombiePool>());
        pool->Init(*GetObject(), *definition);
        // Init has to come first, because InstantiatePoolObject throws as long as there is no
        // template.
        pool->Initialise(POOL_SIZE, false);
    }
}

engine::Vector3 ZombieMemTest::DrawPlace() const
{
    const engine::Vector3 from = m_spawnBounds.Min(), to = m_spawnBounds.Max();
    // Separate statements fix the order of the draws as x, y, z.
    const float x = Random::Range(from.x, to.x);
    const float y = Random::Range(from.y, to.y);
    const float z = Random::Range(from.z, to.z);
    return {x, y, z};
}

bool ZombieMemTest::Spawn(SimpleZombiePool& pool, const engine::Vector3& place)
{
    const GameObjectPoolReference zombie = pool.AllocateGameObject();
    // The pool may have nothing to give; then no reference is stored and the caller learns of it
    // by false.
    if (!zombie.IsValid())
        return false;
    zombie.Instance()->Transform().SetPosition(place);
    zombie.Instance()->SetActive(true);
    m_poolReference.push_back(zombie);
    return true;
}

void ZombieMemTest::SpawnZombie()
{
    // Both draws come before the check for pools, so random numbers are requested even when there
    // are none.
    const engine::Vector3 place = DrawPlace();
    const int pool = Random::Range(0, static_cast<int>(m_pools.size()));
    if (!m_pools.empty())
        Spawn(*m_pools[static_cast<size_t>(pool)], place);
}

// Asks each pool for POOL_SIZE zombies, each at a place of its own. The first failure ends the
// whole fill, including the pools that would follow.
void ZombieMemTest::SpawnAllZombies()
{
    for (const auto& pool : m_pools)
        for (int i = 0; i < POOL_SIZE; ++i)
            if (!Spawn(*pool, DrawPlace()))
                return;
}

void ZombieMemTest::DespawnZombie()
{
    if (m_poolReference.empty())
        return;
    // Disposed of before it is popped, since the reference is the last hold this list has on the
    // zombie.
    m_poolReference.back().Dispose();
    m_poolReference.pop_back();
}

void ZombieMemTest::ClearAllZombies()
{
    // Ends because each call removes one reference from the list.
    while (!m_poolReference.empty())
        DespawnZombie();
}
