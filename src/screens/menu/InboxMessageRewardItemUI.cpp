#include "screens/menu/InboxMessageRewardItemUI.h"

#include "companions/CompanionQueries.h"
#include "content/colours/MasterColourItem.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/SpecialAmmoHelpers.h"
#include "profile/prizes/Prize.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "text/Localisation.h"
#include "text/SmartText.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>

namespace
{

/// With its number; a skin is its quantity.
std::string RewardText(const Prize& prize)
{
    if (prize.m_type == PrizeType::WeaponSkin)
        return Utils::GetWeaponTitle(prize.m_prizeData) + " - " + prize.GetName(prize.m_quantity);
    const std::string quantity = StringUtils::Format("{0:N0}", prize.m_quantity);
    if (prize.IsSpecialAmmo() && prize.m_weaponClass != WeaponClass::NONE)
        return quantity + " (" + Localisation::Translate("WEAPON_CLASS_" + base::EnumToText(prize.m_weaponClass)) + ")";
    if (prize.m_type == PrizeType::CompanionPart)
        return quantity + " (" + Utils::GetCompanionBreedName(prize.m_prizeData, true) + ")";
    if (prize.m_type == PrizeType::WeaponPart)
        return quantity + " (" + Utils::GetWeaponTitle(prize.m_prizeData) + ")";
    return quantity;
}

engine::Sprite* SkinIcon(const Prize& prize)
{
    const WeaponDefinition* weapon = Utils::GetWeaponDefinition(prize.m_prizeData);
    const WeaponSkinData* skin =
        weapon && weapon->m_skinsDefinition ? weapon->m_skinsDefinition->GetSkinById(prize.m_quantity) : nullptr;
    return skin ? skin->m_skinIcon.get() : nullptr;
}

engine::Sprite* AmmoIcon(const Prize& prize)
{
    const AmmoType ammo = prize.GetSpecialAmmoType();
    const bool forShotguns = ammo == AmmoType::EXPLOSIVE && prize.m_weaponClass == WeaponClass::SHOTGUN;
    return SpecialAmmoHelpers::GetSpecialAmmoSprite(prize.m_weaponClass,
                                                    forShotguns ? AmmoType::EXPLOSIVE_SHOTGUN : ammo, true, true);
}

} // namespace

void InboxMessageRewardItemUI::ItemIcons::Describe(engine::TypeBuilder<ItemIcons>& type)
{
    type.Field("m_amountSprite", &ItemIcons::m_amountSprite).Field("m_itemType", &ItemIcons::m_itemType);
}

bool InboxMessageRewardItemUI::ItemIcons::IsCorrectIcon(GachaItem item) const
{
    return std::ranges::count(m_itemType, item) > 0;
}

void InboxMessageRewardItemUI::Describe(engine::TypeBuilder<InboxMessageRewardItemUI>& type)
{
    type.Field("m_titleText", &InboxMessageRewardItemUI::m_titleText)
        .Field("m_logoImage", &InboxMessageRewardItemUI::m_logoImage)
        .Field("m_icons", &InboxMessageRewardItemUI::m_icons)
        .Field("m_color", &InboxMessageRewardItemUI::m_color);
}

void InboxMessageRewardItemUI::Invalidate(const Prize& prize)
{
    const bool isWeapon = dynamic_cast<const WeaponPrize*>(&prize);
    if (isWeapon || dynamic_cast<const CompanionPrize*>(&prize))
    {
        m_logoImage->GetObject()->SetActive(false);
        return ShowTitle(isWeapon ? Utils::GetWeaponTitle(prize.m_prizeData)
                                  : Utils::GetCompanionBreedName(prize.m_prizeData, true),
                         "BodyText");
    }
    ShowLogo(prize);
    ShowTitle(RewardText(prize), prize.m_type == PrizeType::PremiumCurrency ? "PremiumCurrencyText" : "BodyText");
}

void InboxMessageRewardItemUI::ShowLogo(const Prize& prize) const
{
    engine::Sprite* sprite = nullptr;
    if (prize.m_type == PrizeType::WeaponSkin)
        sprite = SkinIcon(prize);
    else if (prize.IsSpecialAmmo())
        sprite = AmmoIcon(prize);
    else
    {
        const GachaItem item = prize.GetGachaItem();
        const auto icons =
            std::ranges::find_if(m_icons, [&](const ItemIcons& entry) { return entry.IsCorrectIcon(item); });
        sprite = icons == m_icons.end() ? nullptr : icons->m_amountSprite.get();
    }
    m_logoImage->GetObject()->SetActive(sprite != nullptr);
    m_logoImage->SetSprite(sprite);
}

void InboxMessageRewardItemUI::ShowTitle(const std::string& text, const std::string& colour) const
{
    m_color->SetMasterColour(colour);
    m_color->ApplyColour(GameContext::Instance()->MasterColourList->GetColour(colour));
    m_titleText->SetText(text);
}
