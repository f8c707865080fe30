/*
 * Sells the parts of weapons and companions for premium currency and raises their levels in the
 * profile. A buyer first asks one of the CanPurchase methods, then buys, which brings a locked
 * item to the unlocked level, and then builds or upgrades, which takes it one level further.
 * Levels live in the profile and not here, so each method reads the current one afresh and tells
 * the others through events.
 */
#include "profile/money/PartPurchaseManager.h"

#include "companions/CompanionQueries.h"
#include "content/companions/CompanionDefinition.h"
#include "content/weapons/WeaponDefinition.h"
#include "game/GameContext.h"
#include "presentation/sound/Audio.h"
#include "profile/ArmoryEvents.h"
#include "profile/ProfileKeys.h"
#include "profile/money/CurrencyHandler.h"
#include "profile/money/GoldPurchase.h"
#include "ui/popups/Popups.h"
#include "utils/Constants.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>

// The balance is checked first because Increment does not refuse: it would stop at 0 and the goods
// would be handed out for too little. A cost of 0 still goes through Increment, so the purchase is
// made known with its item and level.
bool PartPurchaseManager::TryPurchase(int cost, IncrementContext context, const std::string& id, int level)
{
    const engine::Ref<CurrencyHandler> currency = GameContext::Instance()->CurrencyHandler;
    if (currency->Get(CurrencyType::Premium) < cost)
    {
        Audio::PlaySoundEvent(Audio::ButtonDefault);
        Utils::LaunchNotEnoughPremiumCurrencyPopup();
        return false;
    }
    // An item that is still locked has a lower level than this, but the purchase unlocks it, so
    // the unlocked level is the one reported.
    const int reportedLevel = std::max(level, Constants::WeaponLevelUnlocked);
    currency->Increment(CurrencyType::Premium, -cost, context, false, {id, std::to_string(reportedLevel)});
    Audio::PlaySoundEvent(cost < GoldPurchase::BigPurchaseThreshhold ? Audio::ButtonPCPurchaseSmall
                                                                     : Audio::ButtonPCPurchaseLarge);
    return true;
}

void PartPurchaseManager::BuyWeaponParts(const WeaponDefinition& weapon)
{
    const int level = Utils::GetWeaponCurrentLevel(weapon, false);
    if (!TryPurchase(GetWeaponCostToUpgrade(weapon), IncrementContext::PC_weapon, weapon.Name(), level))
        return;
    OnWeaponPartsBought.Raise(false, weapon.m_weaponIndex);
    if (level < Constants::WeaponLevelUnlocked)
        GameContext::Instance()->PlayerProfile->SetValue(ProfileKeys::WeaponLevel(weapon.m_weaponIndex),
                                                         Constants::WeaponLevelUnlocked);
}

void PartPurchaseManager::BuyCompanionParts(const CompanionDefinition& companion)
{
    const int index = companion.m_companionIndex;
    const int level = Utils::GetCompanionLevel(index, false);
    if (!TryPurchase(GetCompanionCostToUpgrade(companion), IncrementContext::PC_companion, companion.Name(), level))
        return;
    if (level < Constants::CompanionLevelUnlocked)
    {
        const engine::Ref<PlayerProfile> profile = GameContext::Instance()->PlayerProfile;
        profile->SetCompanionLevel(index, Constants::CompanionLevelUnlocked, false);
        profile->Flush();
    }
    // Raised after the level is written and flushed, so listeners already find the companion
    // unlocked.
    OnCompanionPartsBought.Raise(false, index);
}

bool PartPurchaseManager::CanPurchaseWeaponParts(const WeaponDefinition& weapon)
{
    const int level = Utils::GetWeaponCurrentLevel(weapon, false);
    // A locked weapon needs permission to be bought with gold; an unlocked one does not. Levels
    // count from 0: with 5 of them the last is 4, and 4 + 1 = 5 means that there is nothing left
    // to buy parts for.
    return (level >= Constants::WeaponLevelUnlocked || weapon.m_canPurchaseWithGold) &&
           level + 1 != weapon.NumWeaponLevels();
}

bool PartPurchaseManager::CanPurchaseCompanionParts(const CompanionDefinition& companion)
{
    const int level = Utils::GetCompanionLevel(companion.m_companionIndex, false);
    return (level >= Constants::CompanionLevelUnlocked || companion.m_canPurchaseWithGold) &&
           level + 1 != companion.NumCompanionLevels() && Utils::CompanionsUnlocked();
}

void PartPurchaseManager::BuildWeapon(int weaponIndex)
{
    if (const WeaponDefinition* weapon = Utils::GetWeaponDefinition(weaponIndex))
        UpgradeWeapon(*weapon);
}

void PartPurchaseManager::UpgradeWeapon(const WeaponDefinition& weapon)
{
    const int current = Utils::GetWeaponCurrentLevel(weapon, false);
    const int last = weapon.NumWeaponLevels() - 1;
    // With 5 levels, last is 4: a weapon at -1 goes to 0, one at 3 to 4, and one at 4 stays. A
    // level already beyond the last is kept, not lowered.
    const int level = std::max({current, std::min(current + 1, last), 0});
    const engine::Ref<PlayerProfile> profile = GameContext::Instance()->PlayerProfile;
    profile->SetValue(ProfileKeys::WeaponLevel(weapon.m_weaponIndex), level);
    profile->Flush();
    ArmoryEvents::OnWeaponUpgraded.Raise(weapon, &weapon.GetWeaponLevel(level), level);
}

void PartPurchaseManager::BuildCompanion(int companionIndex)
{
    if (const CompanionDefinition* companion = Utils::GetCompanionDefinition(companionIndex))
        UpgradeCompanion(*companion);
}

void PartPurchaseManager::UpgradeCompanion(const CompanionDefinition& companion)
{
    const int index = companion.m_companionIndex;
    const int level = Utils::GetCompanionLevel(index, false) + 1;
    const engine::Ref<PlayerProfile> profile = GameContext::Instance()->PlayerProfile;
    profile->SetCompanionLevel(index, level, false);
    profile->Flush();
    ArmoryEvents::OnCompanionUpgraded.Raise(companion, level);

    ArmoryEvents::CompanionUnlockID = companion.Name();
    ArmoryEvents::CompanionUnlockIndexID = index;
}
