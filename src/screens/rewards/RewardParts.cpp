/*
 * Gives the prize screens their shared lookups and conversions: crates, ammunition, weapon
 * pictures and abilities, a prize in the form of a drawn item, and gold and colours for display.
 * The functions keep no state; crates, money and palette are read from GameContext at each call,
 * so it must exist by then. A lookup that finds nothing answers with the small crate, −1, null or
 * an empty text, and callers rely on that to hide or replace things.
 */
#include "screens/rewards/RewardParts.h"

#include "base/Text.h"
#include "content/Definitions.h"
#include "content/colours/MasterColourItem.h"
#include "content/economy/GachaAmmoDefinition.h"
#include "content/sprites/WeaponSpriteDefinitions.h"
#include "content/weapons/WeaponAdditionalDetails.h"
#include "content/weapons/WeaponDefinition.h"
#include "game/GameContext.h"
#include "profile/SpecialAmmoHelpers.h"
#include "profile/money/CurrencyHandler.h"
#include "profile/prizes/ItemKinds.h"
#include "profile/prizes/Prize.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <utility>

using DrawnItem = GachaManager::DrawnItem;

// The small crate has to be defined, as its result is dereferenced untested. The caller gets a
// reference to the box that was found, not a copy.
const GachaBox& RewardParts::CrateOrSmall(std::string_view crateName)
{
    const GachaManager& gacha = *GameContext::Instance()->GachaManager;
    const GachaBox* box = gacha.FindGachaBox(crateName);
    return box ? *box : *gacha.FindGachaBox(SmallCrate);
}

int RewardParts::IndexOfAmmo(AmmoType ammo, WeaponClass weaponClass)
{
    const auto& ammunition = GameContext::Instance()->GachaManager->GetGachaAmmoDefinitions();
    // Runs from the back, so the last of several equal entries wins. The index is unsigned and is
    // tested before it is lowered: a size of 3 visits 2, 1, 0, and an empty list is never entered.
    for (size_t i = ammunition.size(); i-- > 0;)
        if (ammunition[i].m_ammoType == ammo && ammunition[i].m_weaponClass == weaponClass)
            return static_cast<int>(i);
    return -1;
}

// What m_data01 holds depends on the item: the weapon class for ammunition, the prize's own data
// for parts and treats. For other items it keeps its default.
GachaManager::DrawnItemDetails RewardParts::DetailsOf(const Prize& prize, IncrementContext source)
{
    const GachaItem item = Utils::ConvertPrizeTypeToGachaType(prize.m_type);
    GachaOption option;
    option.m_item = item;
    option.m_minQuantity = prize.m_quantity;
    int data = prize.m_prizeData;
    std::string name = prize.GetName(1);
    if (item == GachaItem::SPECIAL_AMMO)
    {
        const AmmoType ammo = Utils::ConvertPrizeTypeToAmmoType(prize.m_type);
        option.m_data01 = static_cast<int>(prize.m_weaponClass);
        option.m_data02 = static_cast<int>(ammo);
        // For ammunition the data becomes the place in the crates' list. When that is −1, the −1
        // is passed on and the prize's own name stays.
        data = IndexOfAmmo(ammo, prize.m_weaponClass);
        if (data >= 0) // the prize itself has no name for some that only the ladders give
            name = GameContext::Instance()->GachaManager->GetAmmoByIndex(data).GetName(true);
    }
    else if (ExtensionMethods::IsWeaponPart(item) || ExtensionMethods::IsCompanionTreat(item))
        option.m_data01 = data;
    return {{option, item, prize.m_quantity, source, false, prize.m_gachaItemTag}, std::move(name), data};
}

void RewardParts::ShowGold(engine::Ref<engine::Graphic> counter, int64_t unseen)
{
    const int gold = GameContext::Instance()->CurrencyHandler->Get(CurrencyType::Premium);
    // With 100 gold and 30 unseen it shows 70. With 150 unseen the −50 becomes 0, and a negative
    // unseen cannot push it above 100. The bounds need gold to be at least 0.
    const auto seen = static_cast<int>(std::clamp<int64_t>(gold - unseen, 0, gold));
    LocaliseTextExtensions::SetText(counter, CurrencyHandler::GetCurrencyString(seen, true));
}

void RewardParts::Paint(engine::Ref<MasterColourItem> item, std::string_view colour)
{
    if (!item)
        return;
    // The name is stored as well as the colour applied, because ShowQuantity later asks the item
    // for its name.
    item->SetMasterColour(std::string(colour));
    item->ApplyColour(GameContext::Instance()->MasterColourList->GetColour(colour));
}

// Goes from index to definition, then from the definition's name to the pictures; either step can
// end in null.
const WeaponSprites* RewardParts::SpritesOf(int weaponIndex)
{
    const WeaponDefinition* weapon = Utils::GetWeaponDefinition(weaponIndex);
    return weapon ? Utils::GetWeaponSpritesDefinition().FindByName(weapon->Name()) : nullptr;
}

std::string RewardParts::AbilityOf(const WeaponDefinition& weapon)
{
    // Written details take precedence, even when the weapon also has built-in special ammunition.
    if (weapon.m_additionalDetails)
        return Localisation::Translate(weapon.m_additionalDetails->m_abilityStringKey);
    if (weapon.m_permanentSpecialAmmo == AmmoType::STANDARD)
        return {};
    const std::string key = SpecialAmmoHelpers::GetAmmoTypeStringTableKey(weapon.m_permanentSpecialAmmo);
    // The sentence is translated first, then its placeholder is replaced with the translated name
    // of the ammunition.
    return base::Replace(Localisation::Translate("WEAPON_BUILTIN_BOOST"), "[perk_name]", Localisation::Translate(key));
}
