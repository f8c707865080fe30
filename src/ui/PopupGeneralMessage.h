#pragma once

#include "base/Format.h"
#include "base/StandIn.h"

#include <span>
#include <string>

/// Tells the player something. It cannot be opened yet.
STAND_IN class PopupGeneralMessage
{
public:
    static void SetMessage(const std::string&, bool, const std::string&, std::span<const base::FormatArgument>) {}
    static void SetOfflineGoToFacebookMessage() {}
};
