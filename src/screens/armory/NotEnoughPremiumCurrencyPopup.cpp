/*
 * Fills the popup's texts on entry and handles its two ways to more gold: one button closes the
 * popup with parameters, the other leads to the offer wall. The balance is read from the currency
 * handler.
 */
#include "screens/armory/NotEnoughPremiumCurrencyPopup.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/money/CurrencyHandler.h"
#include "screens/armory/ArmoryParts.h"
#include "text/LocaliseTextExtensions.h"
#include "ui/UIManager.h"
#include "ui/tabbar/FrameScreen.h"

using LocaliseTextExtensions::SetText;

void NotEnoughPremiumCurrencyPopup::Describe(engine::TypeBuilder<NotEnoughPremiumCurrencyPopup>& type)
{
    // Methods and fields are registered under these strings, which do not follow when a C++ member
    // is renamed.
    type.Method("GetCurrencyClicked", &NotEnoughPremiumCurrencyPopup::GetCurrencyClicked)
        .Method("OfferwallOnClick", &NotEnoughPremiumCurrencyPopup::OfferwallOnClick)
        .Method("OnOfferWallFailed", &NotEnoughPremiumCurrencyPopup::OnOfferWallFailed)
        .Field("m_buttonText", &NotEnoughPremiumCurrencyPopup::m_buttonText)
        .Field("m_titleText", &NotEnoughPremiumCurrencyPopup::m_titleText)
        .Field("m_descriptionText", &NotEnoughPremiumCurrencyPopup::m_descriptionText)
        .Field("m_currentPC", &NotEnoughPremiumCurrencyPopup::m_currentPC);
}

void NotEnoughPremiumCurrencyPopup::OnPopupEnter()
{
    SetText(m_buttonText, "GENERAL_GET_GOLD");
    SetText(m_titleText, "POPUP_NOT_ENOUGH_PREMIUM_CURRENCY_MSG");
    SetText(m_descriptionText, "POPUP_NOT_ENOUGH_PREMIUM_CURRENCY_HOW_TO");
    // Read on entry only, so the amount does not change while the popup stays open.
    SetText(m_currentPC, ArmoryParts::Thousands(m_currencyHandler->Get(CurrencyType::Premium)));
}

void NotEnoughPremiumCurrencyPopup::GetCurrencyClicked()
{
    ClosePopupWithParams(true, true);
    // Uncovers the frame once the popup has been told to close.
    GameContext::Instance()->UIManager->Frame()->SetCoveredState(false);
}

void NotEnoughPremiumCurrencyPopup::OfferwallOnClick()
{
    OfferWallConversion.Raise("Find offers");
    // This popup is not closed here; OnOfferWallFailed does that if it is called.
    Trigger("LaunchLoadingOfferWallPopup");
}
