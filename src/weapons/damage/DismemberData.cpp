/*
 * Registers the three dismemberment chances by name and ties the record to DismemberComponent,
 * which rolls against them when a target is damaged.
 */
#include "weapons/damage/DismemberData.h"

#include "engine/types/TypeBuilder.h"
#include "weapons/damage/DismemberComponent.h"

using engine::TypeBuilder;

void DismemberData::Describe(TypeBuilder<DismemberData>& type)
{
    type.Field("m_armDismemberChance", &DismemberData::m_armDismemberChance)
        .Field("m_legDismemberChance", &DismemberData::m_legDismemberChance)
        .Field("m_torsoDismemberChance", &DismemberData::m_torsoDismemberChance);
}

const engine::Type& DismemberData::GetComponentType() const
{
    return DismemberComponent::StaticType();
}
