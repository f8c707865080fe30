#include "ui/popups/Popups.h"

#include "game/GameContext.h"
#include "ui/UIManager.h"
#include "ui/popups/PopupGeneralMessage.h"

namespace
{

void Trigger(std::string_view name)
{
    GameContext::Instance()->UIManager->Trigger(name);
}

} // namespace

void Utils::LaunchGeneralMessagePopup(const std::string& message, bool alreadyTranslated, const std::string& buttonText,
                                      std::initializer_list<base::FormatArgument> parameters)
{
    PopupGeneralMessage::SetMessage(message, alreadyTranslated, buttonText, {parameters.begin(), parameters.end()});
    Trigger("LaunchPopupGeneralMessage");
}

void Utils::LaunchPopupMessageWithOptions(const std::string& message,
                                          std::vector<PopupMessageWithOptions::PopupButton> buttons)
{
    PopupMessageWithOptions::SetContents(message, std::move(buttons));
    Trigger("LaunchPopupMessageWithOptions");
}

void Utils::LaunchOfflineGoToFacebookPopup()
{
    PopupGeneralMessage::SetOfflineGoToFacebookMessage();
    Trigger("LaunchPopupGeneralMessage");
}

void Utils::LaunchNotEnoughPremiumCurrencyPopup()
{
    Trigger("LaunchNotEnoughPremiumCurrency");
}
