/*
 * Describes two pairs of sprite and text key to the type builder, one for the primary and one for
 * the alternative way to fire.
 */
#include "content/weapons/WeaponFireModeUIDefinition.h"

#include "engine/controls/Sprite.h"
#include "engine/types/TypeBuilder.h"

void WeaponFireModeUIDefinition::Describe(engine::TypeBuilder<WeaponFireModeUIDefinition>& type)
{
    type.Field("m_primarySprite", &WeaponFireModeUIDefinition::m_primarySprite)
        .Field("m_primaryTextKey", &WeaponFireModeUIDefinition::m_primaryTextKey)
        .Field("m_alternativeSprite", &WeaponFireModeUIDefinition::m_alternativeSprite)
        .Field("m_alternativeTextKey", &WeaponFireModeUIDefinition::m_alternativeTextKey);
}
