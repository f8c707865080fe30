#pragma once

#include "ui/popups/PopupMessageWithOptions.h"

#include <initializer_list>
#include <string>
#include <vector>

namespace base
{
class FormatArgument;
}

namespace Utils
{

// Popups that any part of the game may open. They do not wait for the player.

/// The message is a text key, which the parameters fill in, or a text already. Without one of its own the button has
/// its usual text.
void LaunchGeneralMessagePopup(const std::string& message, bool alreadyTranslated = false,
                               const std::string& buttonText = {},
                               std::initializer_list<base::FormatArgument> parameters = {});
void LaunchPopupMessageWithOptions(const std::string& message,
                                   std::vector<PopupMessageWithOptions::PopupButton> buttons);
void LaunchOfflineGoToFacebookPopup();
void LaunchNotEnoughPremiumCurrencyPopup();

} // namespace Utils
