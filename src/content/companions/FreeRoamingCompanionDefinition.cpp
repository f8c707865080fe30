/*
 * Names the fields of the free-roaming companion's data to the type builder. The types nest: the
 * definition holds the roaming data, which holds sets of places, which hold the single places, and
 * each level describes just its own fields.
 */
#include "content/companions/FreeRoamingCompanionDefinition.h"

#include "companions/SquadAbilityData.h"
#include "engine/types/TypeBuilder.h"

void FreeRoamingCompanionData::MovementOverride::Describe(engine::TypeBuilder<MovementOverride>& type)
{
    type.Field("TargetDistanceAhead", &MovementOverride::TargetDistanceAhead)
        .Field("XDistanceMinimum", &MovementOverride::XDistanceMinimum);
}

void FreeRoamingCompanionData::PositionSet::Describe(engine::TypeBuilder<PositionSet>& type)
{
    type.Field("Positions", &PositionSet::Positions);
}

void FreeRoamingCompanionData::Describe(engine::TypeBuilder<FreeRoamingCompanionData>& type)
{
    // This "Positions" is the list of sets; the field of the same name in PositionSet is the list
    // of places within one set. At() indexes the two in that order.
    type.Field("Positions", &FreeRoamingCompanionData::Positions)
        .Field("m_minDurationAtPosition", &FreeRoamingCompanionData::m_minDurationAtPosition)
        .Field("m_maxDurationAtPosition", &FreeRoamingCompanionData::m_maxDurationAtPosition)
        .Field("m_ability", &FreeRoamingCompanionData::m_ability);
}

void FreeRoamingCompanionDefinition::Describe(engine::TypeBuilder<FreeRoamingCompanionDefinition>& type)
{
    type.Field("m_freeRoamingCompanionData", &FreeRoamingCompanionDefinition::m_freeRoamingCompanionData);
}
