/*
 * Translates between prize kinds, crate items and ammunition types by searching two tables of
 * pairs, either of which can be read from both sides. A value without a pair gives NOTHING, Max or
 * STANDARD, depending on the type returned. Special ammunition goes through the second table and
 * becomes one crate item, so the way back also needs an index into the gacha manager's ammunition
 * list.
 */
#include "profile/prizes/ItemKinds.h"

#include "content/economy/GachaAmmoDefinition.h"
#include "game/GameContext.h"
#include "profile/prizes/GachaManager.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace
{

// Each value stands here once per side, which keeps both directions unambiguous. Of weapon and
// companion parts only the general item is listed, so one of a particular rarity converts to Max.
constexpr std::pair<PrizeType, GachaItem> SameThings[] = {
    {PrizeType::SoftCurrency, GachaItem::SOFT_CURRENCY},
    {PrizeType::PremiumCurrency, GachaItem::PREMIUM_CURRENCY},
    {PrizeType::CompanionFood, GachaItem::COMPANION_FOOD},
    {PrizeType::Grenade, GachaItem::GRENADE},
    {PrizeType::Shank, GachaItem::SHANK},
    {PrizeType::Companion, GachaItem::COMPANION},
    {PrizeType::WeaponPart, GachaItem::WEAPON_PART_ANY},
    {PrizeType::CompanionPart, GachaItem::COMPANION_PART_ANY},
    {PrizeType::CompanionPremiumCurrency, GachaItem::COMPANION_PREMIUM_CURRENCY},
    {PrizeType::Weapon, GachaItem::WEAPON},
    {PrizeType::EventToken, GachaItem::EVENT_TOKEN},
};

// STANDARD must stay out of this table, because the lookup returns it to say that a prize is no
// ammunition.
constexpr std::pair<AmmoType, PrizeType> AmmoPrizes[] = {
    {AmmoType::EXPLOSIVE, PrizeType::AmmoExplosive},
    {AmmoType::INCENDIARY, PrizeType::AmmoIncendiary},
    {AmmoType::PIERCING, PrizeType::AmmoPiercing},
    {AmmoType::FASTER_FIRING, PrizeType::AmmoFasterFiring},
    {AmmoType::MORE_CAPACITY, PrizeType::AmmoMoreCapacity},
    {AmmoType::CRITICAL, PrizeType::AmmoCritical},
    {AmmoType::MORE_STARTING_AMMO, PrizeType::AmmoMoreStartingAmmo},
    {AmmoType::MORE_CRATE_AMMO, PrizeType::AmmoMoreCrateAmmo},
    {AmmoType::FASTER_RELOAD, PrizeType::AmmoFasterReload},
    {AmmoType::EXPLOSIVE_SHOTGUN, PrizeType::AmmoExplosiveShotgun},
};

} // namespace

GachaItem Utils::ConvertPrizeTypeToGachaType(PrizeType prize)
{
    // Comes first because ammunition has no pair in SameThings. The type is lost here.
    if (ConvertPrizeTypeToAmmoType(prize) != AmmoType::STANDARD)
        return GachaItem::SPECIAL_AMMO;
    if (prize == PrizeType::ModPoints) // there is no way back
        return GachaItem::MOD_POINT;
    const auto* found = std::ranges::find(SameThings, prize, &std::pair<PrizeType, GachaItem>::first);
    return found != std::end(SameThings) ? found->second : GachaItem::NOTHING;
}

PrizeType Utils::ConvertGachaTypeToPrizeType(GachaItem item, int data)
{
    if (item == GachaItem::SPECIAL_AMMO)
    {
        // The index has to lie within the list: at() throws for one past the end, and for −1 too,
        // which the cast turns into a huge number.
        const auto& ammunition = GameContext::Instance()->GachaManager->GetGachaAmmoDefinitions();
        return ConvertAmmoTypeToPrizeType(ammunition.at(static_cast<size_t>(data)).m_ammoType);
    }
    const auto* found = std::ranges::find(SameThings, item, &std::pair<PrizeType, GachaItem>::second);
    return found != std::end(SameThings) ? found->first : PrizeType::Max;
}

PrizeType Utils::ConvertAmmoTypeToPrizeType(AmmoType ammo)
{
    const auto* found = std::ranges::find(AmmoPrizes, ammo, &std::pair<AmmoType, PrizeType>::first);
    return found != std::end(AmmoPrizes) ? found->second : PrizeType::Max;
}

AmmoType Utils::ConvertPrizeTypeToAmmoType(PrizeType prize)
{
    const auto* found = std::ranges::find(AmmoPrizes, prize, &std::pair<AmmoType, PrizeType>::second);
    return found != std::end(AmmoPrizes) ? found->first : AmmoType::STANDARD;
}
