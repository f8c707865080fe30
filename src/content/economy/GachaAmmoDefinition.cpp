/*
 * Registers the fields of a kind of special ammunition and builds its translated name from the
 * weapon class and the string key of the ammunition type.
 */
#include "content/economy/GachaAmmoDefinition.h"

#include "engine/types/TypeBuilder.h"
#include "profile/SpecialAmmoHelpers.h"
#include "text/Localisation.h"

using engine::TypeBuilder;

void GachaAmmoDefinition::Describe(TypeBuilder<GachaAmmoDefinition>& type)
{
    type.Field("m_ammoType", &GachaAmmoDefinition::m_ammoType)
        .Field("m_weaponClass", &GachaAmmoDefinition::m_weaponClass)
        .Field("m_unlockData", &GachaAmmoDefinition::m_unlockData)
        .Field("m_rarity", &GachaAmmoDefinition::m_rarity);
}

std::string GachaAmmoDefinition::GetName(bool includePostfix) const
{
    const std::string title = SpecialAmmoHelpers::GetAmmoTypeStringTableKey(m_ammoType);
    const std::string weapons = base::EnumToText(m_weaponClass);
    // The two forms need different entries in the string table: for PISTOL one key that begins
    // with "PISTOL_", or else "WEAPON_CLASS_PISTOL" and the ammunition's own key, joined by a
    // space.
    if (includePostfix)
        return Localisation::Translate(weapons + "_" + title);
    return Localisation::Translate("WEAPON_CLASS_" + weapons) + " " + Localisation::Translate(title);
}
