/*
 * Describes the two fields of the ability details to the type builder, a text key and an icon
 * reference.
 */
#include "content/weapons/WeaponAdditionalDetails.h"

#include "engine/controls/Sprite.h"
#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void WeaponAdditionalDetails::Describe(TypeBuilder<WeaponAdditionalDetails>& type)
{
    type.Field("m_abilityStringKey", &WeaponAdditionalDetails::m_abilityStringKey)
        .Field("m_abilityIcon", &WeaponAdditionalDetails::m_abilityIcon);
}
