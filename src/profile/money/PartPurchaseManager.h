#pragma once

#include "engine/events/Event.h"
#include "profile/money/IncrementContext.h"

#include <string>

class CompanionDefinition;
class WeaponDefinition;

/// Unlocks weapons and companions by buying their parts, and builds them level by level. Parts cost nothing, so a
/// purchase never fails for want of gold.
class PartPurchaseManager
{
public:
    static int GetWeaponCostToUpgrade(const WeaponDefinition&) { return 0; }
    static int GetCompanionCostToUpgrade(const CompanionDefinition&) { return 0; }

    /// Spends premium currency, or tells the player that there is not enough. Analytics reports item and level.
    static bool TryPurchase(int cost, IncrementContext context, const std::string& id, int level);

    /// All at once; the item is unlocked then, but not built.
    static void BuyWeaponParts(const WeaponDefinition& weapon);
    static void BuyCompanionParts(const CompanionDefinition& companion);
    /// Whether there is a level to buy parts for, and the player may.
    static bool CanPurchaseWeaponParts(const WeaponDefinition& weapon);
    static bool CanPurchaseCompanionParts(const CompanionDefinition& companion);

    // One level up, or to the first. At the last level nothing changes, but everybody is told as usual.
    static void BuildWeapon(int weaponIndex);
    static void UpgradeWeapon(const WeaponDefinition& weapon);
    static void BuildCompanion(int companionIndex);
    /// The player may name the companion next.
    static void UpgradeCompanion(const CompanionDefinition& companion);

    // By index; the flag is always false.
    static inline engine::Event<bool, int> OnWeaponPartsBought;
    static inline engine::Event<bool, int> OnCompanionPartsBought;
};
