/*
 * Fills one row that shows a weapon skin, or the weapon's own look when there is no skin.
 * Initialize sets everything that depends on the skin and its marks and can be called again for
 * another skin, so it hides what does not apply as well as showing what does. The highlight is
 * kept apart, since the selection changes more often than the content.
 */
#include "screens/armory/weapons/SkinListItemUI.h"

#include "content/Definitions.h"
#include "content/colours/MasterColourItem.h"
#include "content/colours/MasterColourList.h"
#include "content/sprites/WeaponSpriteDefinitions.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/SpecialAmmoHelpers.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "screens/armory/ArmoryParts.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "text/TextKeys.h"
#include "utils/Constants.h"
#include "weapons/WeaponQueries.h"

using LocaliseTextExtensions::SetText;

using ArmoryParts::Show;

void SkinListItemUI::Describe(engine::TypeBuilder<SkinListItemUI>& type)
{
    type.Field("m_nameText", &SkinListItemUI::m_nameText)
        .Field("m_abilityText", &SkinListItemUI::m_abilityText)
        .Field("m_rarityText", &SkinListItemUI::m_rarityText)
        .Field("m_taskText", &SkinListItemUI::m_taskText)
        .Field("m_lockedNode", &SkinListItemUI::m_lockedNode)
        .Field("m_badgeNew", &SkinListItemUI::m_badgeNew)
        .Field("m_badgeExclamation", &SkinListItemUI::m_badgeExclamation)
        .Field("m_selectedNode", &SkinListItemUI::m_selectedNode)
        .Field("m_highlightStateNode", &SkinListItemUI::m_highlightStateNode)
        .Field("m_image", &SkinListItemUI::m_image)
        .Field("m_rarityColor", &SkinListItemUI::m_rarityColor)
        .Field("m_button", &SkinListItemUI::m_button)
        .Field("m_factoryIssueIcon", &SkinListItemUI::m_factoryIssueIcon);
}

// Without a skin the marks passed in are dropped and the defaults of Marks used. The skin is read
// without a check where a row is not owned, so those defaults have to count as owned.
void SkinListItemUI::Initialize(const WeaponDefinition& weapon, WeaponSkinData* skin, Marks marks)
{
    // Kept for the page, which compares it with the selection and takes it from a clicked row.
    m_skin = skin;
    if (!skin)
        marks = {};
    SetText(m_nameText, skin ? StringUtils::Format(Constants::WeaponSkinNameKey, weapon.m_weaponIndex, skin->m_id)
                             : "SKIN_DEFAULT");
    SetText(m_rarityText, skin ? skin->GetRarityKey() : Constants::SkinRarityCommonKey);
    for (const auto& coloured : m_rarityColor)
    {
        coloured->SetMasterColour(skin ? skin->GetRarityColorId() : Constants::SkinCommonColorId);
        coloured->ApplyColour(GameContext::Instance()->MasterColourList->GetColour(coloured->MasterColour()));
    }
    // Two steps down: the skin's own icon, or the factory icon for the default look, and if that
    // is not set, the weapon's sprite without a skin.
    const engine::Sprite* icon = skin ? skin->m_skinIcon.get() : m_factoryIssueIcon.get();
    m_image->SetSprite(
        icon ? icon : Utils::GetWeaponDetailsSprite(weapon, Utils::GetWeaponSpritesDefinition(), Utils::WithoutSkin));

    // Skins with standard ammo add nothing, so their line is hidden.
    const bool addsBoost = skin && skin->m_ammoType != AmmoType::STANDARD;
    Show(m_abilityText, addsBoost);
    if (addsBoost)
        SetText(m_abilityText, "COLLECTIONS_ADDS_BOOST",
                {Localisation::Translate(SpecialAmmoHelpers::GetAmmoTypeStringTableKey(skin->m_ammoType))});
    Show(m_taskText, !marks.owned);
    if (!marks.owned)
        SetText(m_taskText, skin->m_unlockCondition.GetTranslatedConditionString());
    Show(m_lockedNode, !marks.owned);
    // Marks the equipped skin, despite its name; the row the player clicked is marked by
    // SetHighlighted.
    Show(m_selectedNode, marks.equipped);
    Show(m_badgeNew, marks.badgeNew);
    // Like the tab badges, the one for new skins wins if both apply.
    Show(m_badgeExclamation, marks.badgeUnlocked && !marks.badgeNew);
}

void SkinListItemUI::SetHighlighted(bool highlighted) const
{
    Show(m_highlightStateNode, highlighted);
}
