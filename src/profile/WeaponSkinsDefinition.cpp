/*
 * Describes the list of skins and the fields of each skin to the engine's type system, under the
 * same names as the members.
 */
#include "profile/WeaponSkinsDefinition.h"

#include "engine/controls/Sprite.h"
#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void WeaponSkinsDefinition::WeaponSkinData::Describe(TypeBuilder<WeaponSkinData>& type)
{
    type.Field("m_id", &WeaponSkinData::m_id)
        .Field("m_skinIcon", &WeaponSkinData::m_skinIcon)
        .Field("m_ammoType", &WeaponSkinData::m_ammoType);
}

void WeaponSkinsDefinition::Describe(TypeBuilder<WeaponSkinsDefinition>& type)
{
    type.Field("m_skins", &WeaponSkinsDefinition::m_skins);
}
