/*
 * Builds the template for one kind of zombie and fills the pool with copies of it. Init makes the
 * template from the prefab, gives it skin, wounds, animations and effects, and switches it off.
 * InstantiatePoolObject then copies it for each slot and keeps the copy's behaviour in
 * m_behaviours under the same index, through which activation and deactivation reach it. Destroy
 * spreads the end of the waiting zombies over time, and the parent goes last.
 */
#include "zombies/spawning/ZombiePool.h"

#include "base/Errors.h"
#include "content/zombies/ZombieAnimationSet.h"
#include "content/zombies/ZombieDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/animation/AnimationClip.h"
#include "engine/assets/Assets.h"
#include "engine/objects/Objects.h"
#include "engine/picture/SkinnedMeshRenderer.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/pools/PoolGameObjectBehaviour.h"
#include "utils/scene/AssetMemory.h"
#include "zombies/ZombieAnimationManager.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"
#include "zombies/ZombieSkinDefinition.h"
#include "zombies/effects/ZombieParticleEffectOverride.h"
#include "zombies/gore/ZombieWoundController.h"

using engine::Material;
using engine::Ref;
using engine::SceneObject;

namespace
{

constexpr engine::Vector3 InactivePosition = {0.0f, -3000.0f, 0.0f};
constexpr float BetweenEnds = 1.0f / 60.0f; // seconds
constexpr std::string_view SkinPath = "level_zombies:Zombies/ZSKinDefinitions/{0}_{1}";

// The prefab's name and the skin type make up the name of the asset: Walker and Clown give
// Walker_Clown.
const ZombieSkinDefinition* FindSkin(const std::string& prefabName, ZombieSkinType type)
{
    return engine::Assets::Find<ZombieSkinDefinition>(
        StringUtils::Format(SkinPath, prefabName, base::EnumToText(type)));
}

} // namespace

void ZombiePool::Init(SceneObject& parent, const ZombieDefinition& definition, ZombieManager& manager)
{
    m_sharedMaterialsChanged = false;
    m_parent = &parent;
    // Skin and wounds go on this instance, so the definition's prefab stays as it is.
    SceneObject* prefab = engine::Instantiate(*definition.m_zombiePrefab, &parent);
    m_prefab = prefab;
    m_zombie = prefab->GetComponent<ZombieBehaviour>();
    SelectAndLoadSkin(definition, manager.ExtraMaterialData);
    // The wounds have to be in place before the first copy is made, so that each zombie brings its
    // own.
    SetupWounds(manager);
    Utils::CullUnusedMeshData(*prefab);
    prefab->SetName(definition.ZombiePrefabName());
    prefab->SetActive(false);
    m_anims = manager.ZombieAnimations()->GetAnimationSet(definition)->GetFilteredAnimationList();
    m_particleEffectOverride = prefab->GetComponent<ZombieParticleEffectOverride>();
    // The effect pools are made once, here. The copies only take references to them in
    // InstantiatePoolObject.
    if (m_particleEffectOverride)
        m_particleEffectOverride->InitialisePools(&parent);
}

void ZombiePool::SetupWounds(const ZombieManager& manager) const
{
    // A kind without the controller simply gets no wounds.
    if (auto* wounds = m_prefab->GetComponent<ZombieWoundController>())
        for (const std::string& group : manager.ZombieWoundGroups)
            wounds->LoadWoundGroup(group);
}

/// Levels may dress their zombies. Without a skin of their own they wear the usual one, or what their template has.
void ZombiePool::SelectAndLoadSkin(const ZombieDefinition& definition, const ZombieMaterialData* extra)
{
    const auto game = GameContext::Instance();
    const LevelDefinitionHeader* header =
        game && game->WorldManager ? game->WorldManager->m_levelDefinitionHeader.get() : nullptr;
    // Outside a level there is no header, and the zombies wear the default skin.
    const ZombieSkinType type = header ? header->m_zombieSkinType : ZombieSkinType::Default;
    m_changesClothes = type != ZombieSkinType::Clown; // they are known by what they wear
    const ZombieSkinDefinition* skin = FindSkin(definition.ZombiePrefabName(), type);
    // A kind without a clown skin gets the default one here, but still does not change its
    // clothes, as that goes by the level's type and not by the skin that was found.
    if (!skin && type != ZombieSkinType::Default)
        skin = FindSkin(definition.ZombiePrefabName(), ZombieSkinType::Default);
    if (!skin || !m_zombie || m_zombie->SkinnedMeshRenderers().empty())
        return;

    for (const auto& renderer : m_zombie->SkinnedMeshRenderers())
        ApplyMaterialChanges(*renderer, skin->m_material.get(), extra);
    // This comes after the loop on purpose: on the last renderer the fade material replaces
    // everything that ApplyMaterialChanges has just put there.
    if (skin->m_fadeMaterial)
        m_zombie->SkinnedMeshRenderers().back()->SetSharedMaterials({skin->m_fadeMaterial});
    m_zombie->SetMaterialCount(m_zombie->BaseMaterialCount() + (extra && extra->m_extraMaterial ? 1 : 0));
    if (skin->m_hairMaterial && m_zombie->HairRenderer())
        m_zombie->HairRenderer()->SetSharedMaterial(skin->m_hairMaterial.get());
}

void ZombiePool::ApplyMaterialChanges(engine::SkinnedMeshRenderer& renderer, Material* skin,
                                      const ZombieMaterialData* extra)
{
    // The new list replaces all materials of the renderer, with the skin first and the extra one
    // behind it.
    std::vector<Ref<Material>> materials = {skin};
    if (extra && extra->m_active)
    {
        m_sharedMaterialsChanged = true;
        if (extra->m_extraMaterial)
            materials.push_back(extra->m_extraMaterial);
    }
    renderer.SetSharedMaterials(std::move(materials));
}

ZombiePool::Object ZombiePool::InstantiatePoolObject(int index)
{
    if (!m_prefab)
        throw base::ArgumentError("Prefab is null");
    if (!m_parent)
        return nullptr;
    SceneObject* instance = engine::Instantiate(*m_prefab, m_parent.get());
    auto* zombie = instance->GetComponent<ZombieBehaviour>();
    // Kept by slot, so that activating and deactivating need not search for the component each
    // time.
    m_behaviours[static_cast<size_t>(index)] = instance->GetComponent<PoolGameObjectBehaviour>();
    // The template is switched off, and so is a fresh copy of it.
    instance->SetActive(true);
    if (zombie)
        zombie->PrewarmAnimations(m_anims);
    // A copy has the same components as the template, so the override is there whenever the
    // template has one.
    if (m_particleEffectOverride)
        instance->GetComponent<ZombieParticleEffectOverride>()->CopyPoolReferences(*m_particleEffectOverride);
    instance->Transform().SetLocalPosition(InactivePosition);
    return instance;
}

void ZombiePool::ActivatePoolObject(int index, const Object&)
{
    PoolGameObjectBehaviour* behaviour = m_behaviours[static_cast<size_t>(index)].get();
    // The count goes up with each life, not with each zombie, so one that comes back gets another
    // number than before. The clothes are changed before OnActivated runs.
    if (auto* body = dynamic_cast<ZombieBody*>(behaviour); body && m_changesClothes)
        body->ChangeClothes(m_lives++);
    if (behaviour)
        behaviour->OnActivated();
}

void ZombiePool::DeactivatePoolObject(int index, const Object& object)
{
    // Something may have taken the zombie below itself while it was in use. It has to be back
    // below the parent first, as the position that follows is counted from there.
    if (m_parent)
        object->SetParent(m_parent.get());
    object->Transform().SetLocalPosition(InactivePosition);
    if (PoolGameObjectBehaviour* behaviour = m_behaviours[static_cast<size_t>(index)].get())
        behaviour->OnDeactivated();
}

/// Those about go at once. With the hundreds that nobody sees, that would hold up the picture: they follow one by one.
void ZombiePool::DestroyPoolObject(int index, const Object& object)
{
    // The delay grows with the slot: number 30 goes after half a second, number 120 after two.
    if (object && !object->ActiveSelf())
        engine::Destroy(object.get(), BetweenEnds * static_cast<float>(index));
    else
        engine::Destroy(object.get());
}

void ZombiePool::Destroy()
{
    // One step later than the last slot. With 300 zombies the last waiting one goes after 299/60
    // seconds and the parent after 5; an earlier end of the parent would take all those still
    // below it at once.
    const float lastEnd = BetweenEnds * static_cast<float>(Size());
    // Takes the template's renderers back to a single material, as ApplyMaterialChanges may have
    // added the extra one.
    if (m_sharedMaterialsChanged && m_zombie)
        for (const auto& renderer : m_zombie->SkinnedMeshRenderers())
            renderer->SetSharedMaterials({renderer->SharedMaterial()});
    const Ref<SceneObject> holder = m_parent;
    GameObjectPool::Destroy();
    engine::Destroy(holder.get(), lastEnd); // with the template and its effects
    m_anims.clear();
}
