/*
 * Describes a pickup's weapon, amount, sound and bonus setting to the type builder, under their
 * member names.
 */
#include "weapons/AmmoPickup.h"

#include "engine/types/TypeBuilder.h"

void AmmoPickup::Describe(engine::TypeBuilder<AmmoPickup>& type)
{
    type.Field("m_weapon", &AmmoPickup::m_weapon)
        .Field("m_amount", &AmmoPickup::m_amount)
        .Field("m_sound", &AmmoPickup::m_sound)
        .Field("m_allowBonusPickup", &AmmoPickup::m_allowBonusPickup);
}
