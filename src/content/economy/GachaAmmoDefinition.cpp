#include "content/economy/GachaAmmoDefinition.h"

#include "engine/types/TypeBuilder.h"
#include "text/Localisation.h"
#include "utils/StringUtils.h"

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
    const std::string title = StringUtils::Format("SPECIAL_AMMO_TITLE_{0, 2:00}", static_cast<int>(m_ammoType));
    const std::string weapons = base::EnumToText(m_weaponClass);
    if (includePostfix)
        return Localisation::Translate(weapons + "_" + title);
    return Localisation::Translate("WEAPON_CLASS_" + weapons) + " " + Localisation::Translate(title);
}
