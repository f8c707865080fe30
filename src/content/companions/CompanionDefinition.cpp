#include "content/companions/CompanionDefinition.h"

#include "companions/LevelSquadData.h"
#include "companions/SquadAbilityData.h"
#include "core/text/StringUtils.h"
#include "engine/objects/SceneObject.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

using engine::TypeBuilder;

void CompanionDefinition::Describe(TypeBuilder<CompanionDefinition>& type)
{
    type.Field("m_companionIndex", &CompanionDefinition::m_companionIndex)
        .Field("m_sortingOrder", &CompanionDefinition::m_sortingOrder)
        .Field("m_equippable", &CompanionDefinition::m_equippable)
        .Field("m_id", &CompanionDefinition::m_id)
        .Field("m_companionClass", &CompanionDefinition::m_companionClass)
        .Field("m_initialState", &CompanionDefinition::m_initialState)
        .Field("m_companionSource", &CompanionDefinition::m_companionSource)
        .Field("m_minimumAppVersion", &CompanionDefinition::m_minimumAppVersion)
        .Field("m_skillIndex", &CompanionDefinition::m_skillIndex)
        .Field("m_rarity", &CompanionDefinition::m_rarity)
        .Field("m_partSelectionWeight", &CompanionDefinition::m_partSelectionWeight)
        .Field("m_companionType", &CompanionDefinition::m_companionType)
        .Field("m_alternativeLockText", &CompanionDefinition::m_alternativeLockText)
        .Field("m_prefabName", &CompanionDefinition::m_prefabName)
        .Field("m_uiPrefabName", &CompanionDefinition::m_uiPrefabName)
        .Field("m_audioPrefabName", &CompanionDefinition::m_audioPrefabName)
        .Field("m_productID", &CompanionDefinition::m_productID)
        .Field("m_companionAttackPreference", &CompanionDefinition::m_companionAttackPreference)
        .Field("baseCompanionData", &CompanionDefinition::baseCompanionData)
        .Field("m_companionLevels", &CompanionDefinition::m_companionLevels)
        .Field("m_numWhimperAudioClips", &CompanionDefinition::m_numWhimperAudioClips)
        .Field("m_hasStartAudio", &CompanionDefinition::m_hasStartAudio)
        .Field("m_continuousPant", &CompanionDefinition::m_continuousPant)
        .Field("m_numTakeDownAnims", &CompanionDefinition::m_numTakeDownAnims)
        .Field("m_takeDownAnimTrigger", &CompanionDefinition::m_takeDownAnimTrigger)
        .Field("m_takeDownAnimNameFormat", &CompanionDefinition::m_takeDownAnimNameFormat)
        .Field("m_takeDownScale", &CompanionDefinition::m_takeDownScale)
        .Field("m_attackAnimWeights", &CompanionDefinition::m_attackAnimWeights)
        .Field("m_attackZombieAnimGroup", &CompanionDefinition::m_attackZombieAnimGroup)
        .Field("m_attackIndexDirections", &CompanionDefinition::m_attackIndexDirections)
        .Field("m_maulingAttackIndices", &CompanionDefinition::m_maulingAttackIndices)
        .Field("m_attackAudioMappings", &CompanionDefinition::m_attackAudioMappings)
        .Field("m_randomZombieDeathAnim", &CompanionDefinition::m_randomZombieDeathAnim)
        .Field("m_audioFormatStringSuffix", &CompanionDefinition::m_audioFormatStringSuffix)
        .Field("m_menuAudioFormatStringSuffix", &CompanionDefinition::m_menuAudioFormatStringSuffix)
        .Field("m_flashlightLightingPrefab", &CompanionDefinition::m_flashlightLightingPrefab)
        .Field("m_canPurchaseWithGold", &CompanionDefinition::m_canPurchaseWithGold)
        .Field("m_initialUnlockCost", &CompanionDefinition::m_initialUnlockCost)
        .Field("m_goldCostPerPart", &CompanionDefinition::m_goldCostPerPart);
}

const CompanionLevelData& CompanionDefinition::GetLevelData(int level) const
{
    return m_companionLevels[static_cast<size_t>(std::clamp(level, 0, NumCompanionLevels() - 1))];
}

std::string CompanionDefinition::UIPrefabPath() const
{
    return StringUtils::Format("menu_companions:Companions/UI/Details/{0}", m_uiPrefabName);
}

void CompanionDefinition::ModifySquad(LevelSquadData& squad) const
{
    const std::vector<engine::Ref<SquadAbilityData>>& abilities = baseCompanionData.m_abilities;
    squad.m_abilities.insert(squad.m_abilities.end(), abilities.begin(), abilities.end());
}

void CompanionDefinition::OnCreate()
{
    for (const CompanionLevelData& level : m_companionLevels)
        if (ProgressionCondition* criteria = level.UnlockCriteria())
            criteria->SetContext(m_companionIndex);
}
