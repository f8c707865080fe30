/*
 * Turns the records of one weapon level into the component list of a weapon. A build starts with
 * what the model carries, adds the firing component, those of the records that ask for one, and
 * the extras of skin and level, then applies the modifiers meant for all weapons. The order of the
 * list is the order in which components are initialised and later told of events. Initialisation
 * comes last, so a step that adds to the list must run before it. Components point at records
 * inside this loader, which must therefore stay in place as long as they use them.
 */
#include "weapons/WeaponComponentLoader.h"

#include "content/bundles/BundledObject.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "content/weapons/GlobalWeaponComponentList.h"
#include "core/text/StringUtils.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "weapons/ConditionalComponentModifier.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/models/SkinLoaderComponent.h"

#include <algorithm>

using engine::SceneObject;

namespace
{

// The name of a set fills the placeholder: "Ice" would give
// "level_weapons:Weapons/Prefabs/ExternalWeaponComponents/Ice".
constexpr const char* WeaponExternalComponentsLocation = "level_weapons:Weapons/Prefabs/ExternalWeaponComponents/{0}";
constexpr const char* GlobalWeaponComponentListLocation =
    "level_weapons:Weapons/Prefabs/ExternalWeaponComponents/Global/GlobalWeaponComponentList";

} // namespace

void WeaponComponentLoader::Describe(engine::TypeBuilder<WeaponComponentLoader>& type)
{
    // Each string equals the name of its member, odd spelling included. The kept model components
    // and the replacing flag are not registered, as they are state of the running game and not
    // tuning.
    type.Field("m_burstData", &WeaponComponentLoader::m_burstData)
        .Field("m_singleShotData", &WeaponComponentLoader::m_singleShotData)
        .Field("m_intervalTriggerData", &WeaponComponentLoader::m_intervalTriggerData)
        .Field("m_ammoData", &WeaponComponentLoader::m_ammoData)
        .Field("m_targetingData", &WeaponComponentLoader::m_targetingData)
        .Field("m_targetDamageData", &WeaponComponentLoader::m_targetDamageData)
        .Field("m_splashData", &WeaponComponentLoader::m_splashData)
        .Field("m_pointBlankData", &WeaponComponentLoader::m_pointBlankData)
        .Field("m_dismemberData", &WeaponComponentLoader::m_dismemberData)
        .Field("m_critHitData", &WeaponComponentLoader::m_critHitData)
        .Field("m_focusingCritHitData", &WeaponComponentLoader::m_focusingCritHitData)
        .Field("m_ammoRecoveryComponent", &WeaponComponentLoader::m_ammoRecoveryComponent)
        .Field("m_knockbackData", &WeaponComponentLoader::m_knockbackData)
        .Field("m_overheatingData", &WeaponComponentLoader::m_overheatingData)
        .Field("m_tracerData", &WeaponComponentLoader::m_tracerData)
        .Field("m_penetratingShotData", &WeaponComponentLoader::m_penetratingShotData)
        .Field("m_ExplosiveProjectiletData", &WeaponComponentLoader::m_ExplosiveProjectiletData)
        .Field("m_windUpComponent", &WeaponComponentLoader::m_windUpComponent)
        .Field("m_freeAimData", &WeaponComponentLoader::m_freeAimData)
        .Field("m_weaponAudioData", &WeaponComponentLoader::m_weaponAudioData)
        .Field("m_delayData", &WeaponComponentLoader::m_delayData)
        .Field("m_ammoRechargeData", &WeaponComponentLoader::m_ammoRechargeData)
        .Field("m_whipAbilityData", &WeaponComponentLoader::m_whipAbilityData)
        .Field("m_electricArcChainedData", &WeaponComponentLoader::m_electricArcChainedData)
        .Field("m_flamethrowerConeData", &WeaponComponentLoader::m_flamethrowerConeData)
        .Field("m_proximityGibbingData", &WeaponComponentLoader::m_proximityGibbingData);
}

void WeaponComponentLoader::InitComponents(WeaponBehaviour& weapon) const
{
    SetupInitialComponents(weapon);
    CreateFireTypeComponent(weapon, weapon.FiringType());
    CreateDataComponents(weapon);
    AddSkinComponents(weapon);
    LoadExternalComponents(weapon);
    // Comes after the steps above so that the modifiers are applied to the full list, and before
    // initialisation so that whatever they add to it still gets PreInit and Init.
    LoadComponentModifiers(weapon);
    InitialiseAllComponents(weapon);
}

void WeaponComponentLoader::SetupInitialComponents(WeaponBehaviour& weapon) const
{
    // Empty entries go first, so that a list of nothing else counts as empty and the model is read
    // anew.
    std::erase(m_initialComponents, nullptr);
    // While components are kept from an earlier build, the model is not read again. By then it
    // also carries those that records added, and they would be taken for its own.
    if (m_initialComponents.empty())
        for (WeaponComponent* component : weapon.WeaponModel->GetComponents<WeaponComponent>())
            m_initialComponents.push_back(component);
    auto& components = weapon.WeaponComponents();
    components.insert(components.end(), m_initialComponents.begin(), m_initialComponents.end());
}

void WeaponComponentLoader::CreateFireTypeComponent(WeaponBehaviour& weapon, WeaponFireType fireType) const
{
    // Fire types other than these two get no component from this step.
    if (fireType == WeaponFireType::BURST)
        AddComponent(weapon, m_burstData);
    else if (fireType == WeaponFireType::SINGLE)
        AddComponent(weapon, m_singleShotData);
}

void WeaponComponentLoader::CreateDataComponents(WeaponBehaviour& weapon) const
{
    // Typed as the common base, so that the choice between the two kinds of critical hit below has
    // one pointer type.
    const WeaponComponentData* luckyHits = &m_critHitData;
    // The sequence here decides the order in the weapon's list, so moving an entry changes which
    // component acts first. An active focusing record takes the place of the plain critical hit
    // record, which is then not used even if it is active itself.
    const WeaponComponentData* const records[] = {
        &m_intervalTriggerData,
        &m_ammoData,
        &m_targetingData,
        &m_targetDamageData,
        &m_splashData,
        &m_pointBlankData,
        &m_dismemberData,
        m_focusingCritHitData.m_active ? &m_focusingCritHitData : luckyHits,
        &m_ammoRecoveryComponent,
        &m_knockbackData,
        &m_overheatingData,
        &m_tracerData,
        &m_penetratingShotData,
        &m_ExplosiveProjectiletData,
        &m_windUpComponent,
        &m_freeAimData,
        &m_weaponAudioData,
        &m_delayData,
        &m_ammoRechargeData,
        &m_whipAbilityData,
        &m_electricArcChainedData,
        &m_flamethrowerConeData,
        &m_proximityGibbingData,
    };
    for (const WeaponComponentData* record : records)
        AddComponent(weapon, *record);
}

bool WeaponComponentLoader::AddComponent(WeaponBehaviour& weapon, const WeaponComponentData& record) const
{
    if (!record.ShouldCreateComponent())
        return false;
    const engine::Type& kind = record.GetComponentType();
    SceneObject& model = *weapon.WeaponModel;
    // Normally a component of this kind that is already on the model is taken over and tuned by
    // this record. After PreventComponentReplacing the record gets a new component, so that the
    // present one keeps its tuning for the other firing mode. A record with KeepAltModeInstance is
    // the exception and still takes the present one.
    const bool reuse = !m_preventComponentReplacing || record.KeepAltModeInstance();
    engine::Component* present = reuse ? model.GetComponent(kind) : nullptr;
    auto* component = static_cast<WeaponComponent*>(present ? present : model.AddComponent(kind));
    auto& components = weapon.WeaponComponents();
    // One that came with the model may be listed already. A second entry would initialise it
    // twice.
    if (std::ranges::find(components, component) == components.end())
        components.push_back(component);
    // Stores the address of the record, not a copy. A component carried over into another firing
    // mode keeps the record that it has.
    if (!(m_preventComponentReplacing && record.KeepAltModeInstance()))
        component->SetData(&record);
    return true;
}

void WeaponComponentLoader::AddSkinComponents(WeaponBehaviour& weapon) const
{
    const WeaponDefinition& definition = weapon.Definition();
    // Either the skin's changes apply or, with no skin in this run, those that the definition
    // holds for that case, never both. For a skin, its own elements come before its prefabs.
    if (WeaponSkinData* skin = SkinLoaderComponent::SkinInRun(definition))
    {
        for (ComponentModification& modification : skin->m_modificationElement)
            modification.AddExternalComponents(weapon);
        for (PrefabResource& modifiers : skin->m_modificationPrefabResources)
            ConditionalComponentModifier::ApplyAll(modifiers.Load(false), weapon);
    }
    else if (definition.m_skinsDefinition)
        for (ComponentModification& modification : definition.m_skinsDefinition->m_noSkinModificationElement)
            modification.AddExternalComponents(weapon);
}

void WeaponComponentLoader::LoadExternalComponents(WeaponBehaviour& weapon) const
{
    // Without a world or a level header there is no set to look up, and the weapon is built
    // without one.
    const auto world = GameContext::Instance()->WorldManager;
    if (weapon.Definition().m_excludeExternalComponents || !world || !world->m_levelDefinitionHeader)
        return;
    const std::string& setName = world->m_levelDefinitionHeader->m_externalWeaponComponentsName;
    if (!setName.empty())
        AddExternalComponent(weapon, setName);
}

void WeaponComponentLoader::AddExternalComponent(WeaponBehaviour& weapon, std::string_view setName) const
{
    const std::string path = StringUtils::Format(WeaponExternalComponentsLocation, setName);
    const SceneObject* prefab = BundledObject::CreateFromPath<PrefabResource>(path).Load(false);
    // A set that cannot be loaded is left out, and the build goes on.
    if (!prefab)
        return;
    SceneObject* set = engine::Instantiate(*prefab, weapon.WeaponModel.get());
    // Drops any offset saved in the prefab, so that the set sits at the origin of the model.
    set->Transform().SetLocalPosition(engine::Vector3::Zero());
    // These bypass AddComponent: one of the same kind may be listed already, and no record is
    // assigned, so each keeps what it carries.
    for (WeaponComponent* component : set->GetComponents<WeaponComponent>())
        weapon.WeaponComponents().push_back(component);
}

void WeaponComponentLoader::AddExternalComponent(WeaponBehaviour& weapon,
                                                 const std::vector<std::string>& setNames) const
{
    for (const std::string& setName : setNames)
        AddExternalComponent(weapon, setName);
}

void WeaponComponentLoader::LoadComponentModifiers(WeaponBehaviour& weapon) const
{
    using ListResource = BundledObjectOf<GlobalWeaponComponentList>;
    const GlobalWeaponComponentList* list =
        BundledObject::CreateFromPath<ListResource>(GlobalWeaponComponentListLocation).Load(false);
    if (list)
        for (const auto& modifiers : list->GlobalComponentList)
            ConditionalComponentModifier::ApplyAll(modifiers.get(), weapon);
}

void WeaponComponentLoader::InitialiseAllComponents(WeaponBehaviour& weapon,
                                                    const std::vector<WeaponComponent*>& exclude) const
{
    // Because the walk uses this copy, components that join the weapon's list during the two
    // passes get neither call from here.
    const auto components = weapon.WeaponComponents(); // one of them may give the weapon another list
    const auto forEach = [&](const auto& visit) {
        for (const engine::Ref<WeaponComponent>& component : components)
            if (component && std::ranges::find(exclude, component.get()) == exclude.end())
                visit(*component);
    };
    // Each PreInit is done before the first Init, so an Init can build on what any PreInit has set
    // up, whatever their order in the list.
    forEach([&weapon](WeaponComponent& component) { component.PreInit(weapon); });
    // Hands each component its own record back. For one without, this is null, and the base Init
    // then leaves the record alone.
    forEach([&weapon](WeaponComponent& component) { component.Init(&weapon, component.GetData()); });
}
