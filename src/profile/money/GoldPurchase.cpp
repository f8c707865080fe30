/*
 * Weighs a price against the player's premium currency, takes it and plays the fitting sound;
 * CompletePurchase answers true once the goods may be handed over.
 */
#include "profile/money/GoldPurchase.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "presentation/sound/Audio.h"
#include "profile/money/CurrencyHandler.h"
#include "ui/popups/Popups.h"

#include <string>
#include <vector>

void GoldPurchase::Describe(engine::TypeBuilder<GoldPurchase>& type)
{
    type.Field("m_goldCost", &GoldPurchase::m_goldCost);
}

bool GoldPurchase::CanAfford() const
{
    return GameContext::Instance()->CurrencyHandler->Get(CurrencyType::Premium) >= m_goldCost;
}

bool GoldPurchase::CompletePurchase(IncrementContext context, const std::vector<std::string>& contextParameters) const
{
    // Free is -1, so without this branch the negation below would give the player 1 gold. A cost
    // of 0 is not Free: it goes through as an increment of 0.
    if (m_goldCost == Free)
    {
        Audio::PlaySoundEvent(Audio::ButtonDefault);
        return true;
    }
    if (!CanAfford())
    {
        Audio::PlaySoundEvent(Audio::ButtonDefault);
        Utils::LaunchNotEnoughPremiumCurrencyPopup();
        return false;
    }
    GameContext::Instance()->CurrencyHandler->Increment(CurrencyType::Premium, -m_goldCost, context, false,
                                                        contextParameters);
    // A cost of 299 still gets the small sound, 300 the large one.
    Audio::PlaySoundEvent(m_goldCost < BigPurchaseThreshhold ? Audio::ButtonPCPurchaseSmall
                                                             : Audio::ButtonPCPurchaseLarge);
    return true;
}
