/*
 * Gives the rest of the game plain functions for opening popups, so that callers need to know
 * neither the trigger names nor the order of storing contents and opening.
 */
#include "ui/popups/Popups.h"

#include "ui/popups/OpenPopup.h"
#include "ui/popups/PopupGeneralMessage.h"

using Popups::Trigger;

void Utils::LaunchGeneralMessagePopup(const std::string& message, bool alreadyTranslated, const std::string& buttonText,
                                      std::initializer_list<base::FormatArgument> parameters)
{
    Popups::Open<PopupGeneralMessage>(message, alreadyTranslated, buttonText, std::span(parameters));
}

void Utils::LaunchPopupMessageWithOptions(const std::string& message,
                                          std::vector<PopupMessageWithOptions::PopupButton> buttons)
{
    Popups::Open<PopupMessageWithOptions>(message, std::move(buttons));
}

void Utils::LaunchOfflineGoToFacebookPopup()
{
    // Has to come before the trigger, since the popup looks at this flag when it is entered.
    PopupGeneralMessage::SetOfflineGoToFacebookMessage();
    Trigger(PopupGeneralMessage::OpenedBy);
}

void Utils::LaunchNotEnoughPremiumCurrencyPopup()
{
    Trigger("LaunchNotEnoughPremiumCurrency");
}
