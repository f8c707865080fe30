#pragma once

#include "base/Format.h"
#include "base/StandIn.h"
#include "ui/UIPopup.h"

#include <functional>
#include <span>
#include <string>

/// Tells the player something, or asks whether to go on. Whoever opens it first stores what it shall say. It says
/// nothing yet.
STAND_IN class PopupGeneralMessage : public UIPopup
{
    ENGINE_TYPE_PLAIN(PopupGeneralMessage, UIPopup)

public:
    /// For the next launch. The message is a text key, which the parameters fill in, or a text already. Without one of
    /// its own the button has its usual text.
    static void SetMessage(const std::string&, bool, const std::string&, std::span<const base::FormatArgument>) {}
    static void SetOfflineGoToFacebookMessage() {}
    /// Opens it with two buttons, and runs the action if the player confirms.
    static void LaunchAsUserConfirmationMessage(const std::string& titleMessage, const std::string& bodyMessage,
                                                const std::string& backButtonText, const std::string& confirmButtonText,
                                                std::function<void()> onConfirm);
};
