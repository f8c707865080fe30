/*
 * Fills a card with a skin's name, its weapon's title and up to three pictures. Initialise looks
 * everything up from the weapon's index and the skin's id, and passes over a part that the card
 * lacks.
 */
#include "screens/armory/weapons/SkinUI.h"

#include "content/Definitions.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/controls/Images.h"
#include "engine/types/TypeBuilder.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "text/Localisation.h"
#include "text/SmartText.h"
#include "text/TextKeys.h"
#include "weapons/WeaponQueries.h"

void SkinUI::Describe(engine::TypeBuilder<SkinUI>& type)
{
    type.Field("m_skinName", &SkinUI::m_skinName)
        .Field("m_weaponName", &SkinUI::m_weaponName)
        .Field("m_icon", &SkinUI::m_icon)
        .Field("m_fullImage", &SkinUI::m_fullImage)
        .Field("m_noSkinFullImage", &SkinUI::m_noSkinFullImage);
}

void SkinUI::Initialise(const WeaponDefinition& weapon, const WeaponSkinData& skin)
{
    const int index = weapon.m_weaponIndex;
    const WeaponSpriteDefinitions& sprites = Utils::GetWeaponSpritesDefinition();
    if (m_skinName)
        m_skinName->SetText(
            Localisation::Translate(StringUtils::Format(Constants::WeaponSkinNameKey, index, skin.m_id)));
    if (m_weaponName)
        m_weaponName->SetText(Utils::GetWeaponTitle(index));
    if (m_icon)
        m_icon->SetSprite(skin.m_skinIcon.get());
    if (m_fullImage)
    {
        m_fullImage->SetSprite(Utils::GetWeaponDetailsSprite(weapon, sprites, skin.m_id));
        // Reading the sprite back tells whether the lookup found one. If not, the whole card goes
        // off, and nothing here turns it on again.
        if (!m_fullImage->GetSprite())
            GetObject()->SetActive(false);
    }
    // WithoutSkin takes the place of the skin's id, so the same lookup gives the weapon's bare
    // look.
    if (m_noSkinFullImage)
        m_noSkinFullImage->SetSprite(Utils::GetWeaponDetailsSprite(weapon, sprites, Utils::WithoutSkin));
}
