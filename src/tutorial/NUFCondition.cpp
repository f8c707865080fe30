#include "tutorial/NUFCondition.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "ui/OnScreen.h"
#include "ui/UIManager.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>

void NUFOnSceneCondition::Describe(engine::TypeBuilder<NUFOnSceneCondition>& type)
{
    type.Field("m_validScenes", &NUFOnSceneCondition::m_validScenes);
}

void NUFStageCompleteCondition::Describe(engine::TypeBuilder<NUFStageCompleteCondition>& type)
{
    type.Field("m_stageIndex", &NUFStageCompleteCondition::m_stageIndex);
}

void NUFWeaponCountCondition::Describe(engine::TypeBuilder<NUFWeaponCountCondition>& type)
{
    type.Field("m_weaponCountRequired", &NUFWeaponCountCondition::m_weaponCountRequired);
}

bool NUFOnSceneCondition::IsConditionMet() const
{
    const auto game = GameContext::Instance();
    return game && game->UIManager && game->UIManager->CurrentScreen() &&
           std::ranges::any_of(m_validScenes, [](const std::string& name) { return Utils::IsOnTop(name); });
}

bool NUFStageCompleteCondition::IsConditionMet() const
{
    return GameContext::Instance()->PlayerProfile->GetNumStoryStagesCompleted() >= m_stageIndex;
}

bool NUFWeaponCountCondition::IsConditionMet() const
{
    return Utils::GetNumWeaponsUnlocked() >= m_weaponCountRequired;
}
