/*
 * Fills two small icons, one for a weapon's blueprint and one for a special ammunition, each with
 * a picture and a name. Init can be called again to show another item, as it sets both parts anew.
 */
#include "screens/armory/ItemIcons.h"

#include "content/Definitions.h"
#include "content/economy/GachaAmmoDefinition.h"
#include "content/sprites/WeaponSpriteDefinitions.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/types/TypeBuilder.h"
#include "profile/SpecialAmmoHelpers.h"
#include "text/LocaliseTextExtensions.h"
#include "text/TextKeys.h"

void BlueprintIconUI::Describe(engine::TypeBuilder<BlueprintIconUI>& type)
{
    type.Field("m_blueprintImage", &BlueprintIconUI::m_blueprintImage)
        .Field("m_weaponText", &BlueprintIconUI::m_weaponText);
}

void BlueprintIconUI::Init(const WeaponDefinition& weapon)
{
    LocaliseTextExtensions::SetText(m_weaponText,
                                    StringUtils::Format(Constants::WeaponNameKeyFormat, weapon.m_weaponIndex));
    const WeaponSprites* sprites = Utils::GetWeaponSpritesDefinition().FindByName(weapon.Name());
    // A weapon without sprites gets a null sprite, so a reused icon does not keep the blueprint of
    // the weapon before. The image itself must be assigned, as it is used unchecked.
    m_blueprintImage->SetSprite(sprites ? sprites->BluePrintSprite() : nullptr);
}

void PerkIconUI::Describe(engine::TypeBuilder<PerkIconUI>& type)
{
    type.Field("m_perkImage", &PerkIconUI::m_perkImage).Field("m_perkText", &PerkIconUI::m_perkText);
}

void PerkIconUI::Init(const GachaAmmoDefinition& ammo)
{
    LocaliseTextExtensions::SetText(m_perkText, ammo.GetName(true));
    // Unlike the text, the image is not optional.
    m_perkImage->SetSprite(SpecialAmmoHelpers::GetSpecialAmmoSprite(ammo.m_weaponClass, ammo.m_ammoType, true, false));
}
