/*
 * Names the support companion's fields to the type builder: its definition holds one nested
 * record, which in turn holds the movement speed.
 */
#include "content/companions/SupportCompanionDefinition.h"

#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void SupportCompanionData::Describe(TypeBuilder<SupportCompanionData>& type)
{
    type.Field("m_movementSpeed", &SupportCompanionData::m_movementSpeed);
}

void SupportCompanionDefinition::Describe(TypeBuilder<SupportCompanionDefinition>& type)
{
    type.Field("m_supportCompanionData", &SupportCompanionDefinition::m_supportCompanionData);
}
