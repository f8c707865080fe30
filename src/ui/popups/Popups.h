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

// The shield that keeps touches from the screen, and carries what the tutorial points at. A locked one stays as it is.
// Without an interface the first two do nothing.

void EnableInputShield(bool enable, bool lockShield);
void SetInputShieldLock(bool locked);
bool IsInputShieldEnabled();
bool IsInputShieldLocked();
/// Sets a flag of the tutorial's animator.
void EnableNUFUI(const std::string& animatorFlag, bool enable);

} // namespace Utils
