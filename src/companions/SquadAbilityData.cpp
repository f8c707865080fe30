/*
 * Binds the settings that all squad abilities share to their field names; the kinds of ability
 * data derived from it list just their own in their Describe.
 */
#include "companions/SquadAbilityData.h"

#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void SquadAbilityData::Describe(TypeBuilder<SquadAbilityData>& type)
{
    type.Field("m_cooldownAfterUse", &SquadAbilityData::m_cooldownAfterUse)
        .Field("m_initialCooldown", &SquadAbilityData::m_initialCooldown)
        .Field("m_hudButtonPrefabPath", &SquadAbilityData::m_hudButtonPrefabPath)
        .Field("m_duration", &SquadAbilityData::m_duration)
        .Field("m_isHandledByPlayer", &SquadAbilityData::m_isHandledByPlayer);
}
