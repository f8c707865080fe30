/*
 * Names the parts of the balance catalogue for the engine's type description. Five are single
 * references and two, the weapons and the companions, are lists of them.
 */
#include "content/GameBalanceCatalogue.h"

#include "content/companions/CompanionDefinition.h"
#include "content/companions/CompanionSkills.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "content/economy/GachaDefinitions.h"
#include "content/economy/RewardsDatabase.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/types/TypeBuilder.h"
#include "profile/RecommendedWeaponLevelDefinitions.h"

using engine::TypeBuilder;

void GameBalanceCatalogue::Describe(TypeBuilder<GameBalanceCatalogue>& type)
{
    // A part added to the catalogue needs a line here, and also an Apply call in
    // GameBalancingManager::ApplyNewConfig, or it never becomes part of the balance in force.
    type.Field("m_gachaDefinitions", &GameBalanceCatalogue::m_gachaDefinitions)
        .Field("m_dailyModeDefinitions", &GameBalanceCatalogue::m_dailyModeDefinitions)
        .Field("m_weaponDefinitions", &GameBalanceCatalogue::m_weaponDefinitions)
        .Field("m_companionDefinitions", &GameBalanceCatalogue::m_companionDefinitions)
        .Field("m_companionSkills", &GameBalanceCatalogue::m_companionSkills)
        .Field("m_rewardsDatabase", &GameBalanceCatalogue::m_rewardsDatabase)
        .Field("m_recommendedWeaponLevelDefinitions", &GameBalanceCatalogue::m_recommendedWeaponLevelDefinitions);
}
