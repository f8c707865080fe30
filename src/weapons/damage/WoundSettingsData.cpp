/*
 * Ties the names of a wound group's two fields to its members for the engine's type description.
 */
#include "weapons/damage/WoundSettingsData.h"

#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void WoundSettingsData::Describe(TypeBuilder<WoundSettingsData>& type)
{
    type.Field("m_woundGroupName", &WoundSettingsData::m_woundGroupName)
        .Field("m_allowedForNonlethalDamage", &WoundSettingsData::m_allowedForNonlethalDamage);
}
