/*
 * Makes one inactive copy of each weapon's prefab under a common holder and keeps it in a map
 * keyed by the definition's address. Initialise has to run first, because it creates the holder
 * that the other methods hang models on. GetFromCache and ReturnToCache then only switch the model
 * on and off. The entry stays in the map while its model is out, so asking twice for a weapon
 * gives the same object both times.
 */
#include "weapons/models/WeaponModelCache.h"

#include "content/bundles/BundledObject.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/log/Log.h"
#include "core/log/LogID.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Objects.h"
#include "utils/scene/AssetMemory.h"
#include "weapons/WeaponQueries.h"
#include "weapons/abilities/EquipTempWeaponComponent.h"

using Brenzo::Core::LogID;
using Brenzo::Core::Logging::Log;
using engine::SceneObject;

void WeaponModelCache::Initialise(const std::vector<WeaponDefinition*>& weapons)
{
    m_parent = SceneObject::Create("WeaponCache");
    for (const WeaponDefinition* weapon : weapons)
        if (weapon)
            AddToCache(*weapon);
}

void WeaponModelCache::Destroy()
{
    Utils::InitiateTheDestructionHack(m_parent.get());
    // Goes by the map and not by the holder's children, since a model that is out may have another
    // parent.
    for (const auto& [weapon, model] : m_weaponCache)
        if (model)
            engine::Destroy(model.get());
    m_weaponCache.clear();
}

void WeaponModelCache::AddToCache(const WeaponDefinition& weapon)
{
    // This also ends the recursion below: the entry is made before the lent weapon is added, so
    // two weapons that lend each other stop at the first one.
    if (InCache(weapon))
        return;
    const SceneObject* prefab = BundledObject::CreateFromPath<PrefabResource>(weapon.PrefabPath()).Load(false);
    if (!prefab)
        return;
    SceneObject* model = engine::Instantiate(*prefab, m_parent.get());
    model->SetActive(false);
    m_weaponCache[&weapon] = model;
    Log::Verbose(LogID::CORE(), "Added Weapon Model {0} to Cache.", weapon.Name());
    const auto* other = model->GetComponent<EquipTempWeaponComponent>();
    if (const WeaponDefinition* lent = other ? Utils::GetWeaponDefinition(other->WeaponIndex()) : nullptr)
        AddToCache(*lent); // made during the run, it would stall it
}

SceneObject* WeaponModelCache::GetFromCache(const WeaponDefinition& weapon)
{
    if (!InCache(weapon))
    {
        Log::Warning(LogID::CORE(), "Weapon {0} not found in Cache.  Adding now.", weapon.Name());
        AddToCache(weapon);
    }
    // Asks again because AddToCache leaves no entry when the prefab doesn't load. Indexing the map
    // without the check would insert an empty entry, and InCache would report the weapon as
    // present from then on.
    SceneObject* model = InCache(weapon) ? m_weaponCache[&weapon].get() : nullptr;
    if (model)
        model->SetActive(true);
    return model;
}

void WeaponModelCache::ReturnToCache(const WeaponDefinition& weapon)
{
    const auto entry = m_weaponCache.find(&weapon);
    if (entry == m_weaponCache.end())
    {
        Log::Warning(LogID::CORE(), "Returning weapon that isn't in the cache");
        return;
    }
    SceneObject* model = entry->second.get();
    if (!model)
        return;
    // The search takes in inactive parts, so an animator on a child that is switched off is reset
    // as well.
    if (engine::Animator* animator = model->GetComponentInChildren<engine::Animator>(engine::Inactive::Include))
        animator->Reset();
    model->SetActive(false);
    model->SetParent(m_parent.get(), engine::Keep::Local);
}
