#include "game/behaviours/ChosenTemplates.h"

#include "content/Definitions.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "engine/assets/Assets.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/PrefabInstantiationHelpers.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"

#include <algorithm>
#include <utility>

void ModeSpecificLoader::ModePrefab::Describe(engine::TypeBuilder<ModePrefab>& type)
{
    type.Field("m_modes", &ModePrefab::m_modes)
        .Field("m_flashlight", &ModePrefab::m_flashlight)
        .Field("m_prefab", &ModePrefab::m_prefab);
}

void ModeSpecificLoader::Describe(engine::TypeBuilder<ModeSpecificLoader>& type)
{
    type.Field("m_options", &ModeSpecificLoader::m_options);
}

void ModeSpecificLoader::OnCreate()
{
    for (const ModePrefab& option : std::exchange(m_options, {})) // copies of this object have it already
        if (option.IsAvailable())
            engine::Instantiate(*option.m_prefab)->SetParent(GetObject());
}

bool ModeSpecificLoader::ModePrefab::IsAvailable() const
{
    if (!GameContext::Initialised())
        return false;
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    const auto* header = Utils::GetLevelHeader(profile.GetValue(ProfileKeys::RunLevelHeaderSelected).ToString());
    if (!header)
        return false;
    const bool fitsLight = m_flashlight == FlashLightOption::Any ||
                           (m_flashlight == FlashLightOption::FlashLightOnly) == header->m_isFlashlight;
    return fitsLight && (m_modes.empty() || std::ranges::find(m_modes, profile.GetCurrentGameMode()) != m_modes.end());
}

void PrefabInstantiatorConditional::PrefabDefiniton::Describe(engine::TypeBuilder<PrefabDefiniton>& type)
{
    type.Field("m_prefab", &PrefabDefiniton::m_prefab).Field("m_path", &PrefabDefiniton::m_path);
}

const engine::SceneObject* PrefabInstantiatorConditional::PrefabDefiniton::Prefab() const
{
    if (m_prefab || m_path.empty())
        return m_prefab.get();
    return engine::Resources::Load<engine::SceneObject>(m_path);
}

void PrefabInstantiatorConditional::RuleSet::Describe(engine::TypeBuilder<RuleSet>& type)
{
    type.Field("Conditions", &RuleSet::Conditions).Field("PrefabDefiniton", &RuleSet::PrefabDefiniton);
}

void PrefabInstantiatorConditional::Describe(engine::TypeBuilder<PrefabInstantiatorConditional>& type)
{
    type.Field("m_ruleSets", &PrefabInstantiatorConditional::m_ruleSets)
        .Field("m_defaultPrefab", &PrefabInstantiatorConditional::m_defaultPrefab)
        .Field("m_removeTransforms", &PrefabInstantiatorConditional::m_removeTransforms)
        .Field("m_refreshTrigger", &PrefabInstantiatorConditional::m_refreshTrigger)
        .Field("m_instantiatedObject", &PrefabInstantiatorConditional::m_instantiatedObject)
        .Method("InitialisePrefab", &PrefabInstantiatorConditional::InitialiseFor);
}

void PrefabInstantiatorConditional::OnEnable()
{
    if (m_refreshTrigger == RefreshTrigger::OnEnable)
        InitialisePrefab({});
}

void PrefabInstantiatorConditional::InitialisePrefab(const ConditionContext& context)
{
    const engine::SceneObject* prefab = ChoosePrefab(context);
    if (!prefab)
        return;
    engine::Destroy(m_instantiatedObject.get());
    const PrefabInstantiationHelpers::Reset reset{m_removeTransforms, m_removeTransforms, m_removeTransforms, false};
    m_instantiatedObject = PrefabInstantiationHelpers::CreatePrefab(*prefab, GetObject(), reset);
}

const engine::SceneObject* PrefabInstantiatorConditional::ChoosePrefab(const ConditionContext& context) const
{
    const auto rules = std::ranges::find_if(
        m_ruleSets, [&](const RuleSet& ruleSet) { return ruleSet.Conditions.ConditionMet(context); });
    return rules != m_ruleSets.end() ? rules->PrefabDefiniton.Prefab() : m_defaultPrefab.Prefab();
}
