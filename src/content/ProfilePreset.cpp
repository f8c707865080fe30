/*
 * Names the fields of a profile preset for the engine's type description: a list of entries with
 * key, text and kind.
 */
#include "content/ProfilePreset.h"

#include "engine/types/TypeBuilder.h"

void ProfilePresetValue::Describe(engine::TypeBuilder<ProfilePresetValue>& type)
{
    type.Field("m_key", &ProfilePresetValue::m_key)
        .Field("m_value", &ProfilePresetValue::m_value)
        .Field("m_valueType", &ProfilePresetValue::m_valueType);
}

void ProfilePreset::Describe(engine::TypeBuilder<ProfilePreset>& type)
{
    type.Field("m_values", &ProfilePreset::m_values);
}
