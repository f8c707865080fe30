/*
 * Registers a whip's damage and box size as fields, and ties them to WhipAbilityComponent, which
 * takes the damage in Init and reads the box at each lash.
 */
#include "weapons/abilities/WhipAbilityData.h"

#include "engine/types/TypeBuilder.h"
#include "weapons/abilities/WhipAbilityComponent.h"

void WhipAbilityData::Describe(engine::TypeBuilder<WhipAbilityData>& type)
{
    type.Field("m_whipDamage", &WhipAbilityData::m_whipDamage)
        .Field("m_whipBoxWidth", &WhipAbilityData::m_whipBoxWidth)
        .Field("m_whipBoxLength", &WhipAbilityData::m_whipBoxLength);
}

const engine::Type& WhipAbilityData::GetComponentType() const
{
    return WhipAbilityComponent::StaticType();
}
