/*
 * Describes the fields of a prize to the engine's type system, each under its member's name, so a
 * new field needs an entry too.
 */
#include "profile/Prize.h"

#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void Prize::Describe(TypeBuilder<Prize>& type)
{
    type.Field("m_type", &Prize::m_type)
        .Field("m_quantity", &Prize::m_quantity)
        .Field("m_prizeData", &Prize::m_prizeData)
        .Field("m_weaponClass", &Prize::m_weaponClass)
        .Field("m_minimumWeaponRarity", &Prize::m_minimumWeaponRarity)
        .Field("m_gachaItemTag", &Prize::m_gachaItemTag);
}
