#pragma once

#include "engine/types/Type.h"
#include "profile/money/IncrementContext.h"

#include <string>
#include <vector>

/// A price in premium currency.
struct GoldPurchase
{
    ENGINE_RECORD(GoldPurchase)

    static constexpr int Free = -1;
    static constexpr int BigPurchaseThreshhold = 300; // gold; from here on it sounds like one

    int Cost() const { return m_goldCost; }
    bool CanAfford() const;
    /// Takes the gold, or tells the player that there is not enough. The profile is not flushed: the buyer does that
    /// once the goods are in it too.
    bool CompletePurchase(IncrementContext context, const std::vector<std::string>& contextParameters) const;

    int m_goldCost = 0;
};
