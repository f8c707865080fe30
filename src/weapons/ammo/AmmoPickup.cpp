/*
 * Names the pickup's fields to the engine's type description and writes a pickup as one line of
 * text.
 */
#include "weapons/ammo/AmmoPickup.h"

#include "core/text/StringUtils.h"
#include "engine/types/TypeBuilder.h"

void AmmoPickup::Describe(engine::TypeBuilder<AmmoPickup>& type)
{
    type.Field("m_weapon", &AmmoPickup::m_weapon)
        .Field("m_amount", &AmmoPickup::m_amount)
        .Field("m_sound", &AmmoPickup::m_sound)
        .Field("m_allowBonusPickup", &AmmoPickup::m_allowBonusPickup);
}

std::string AmmoPickup::ToString() const
{
    // A pickup without a weapon prints an empty name, since there is no object to ask for one.
    return StringUtils::Format("AmmoPickup:Weapon{0};Amount{1};AllowBonusPickup{2}", m_weapon ? m_weapon->Name() : "",
                               m_amount, m_allowBonusPickup);
}
