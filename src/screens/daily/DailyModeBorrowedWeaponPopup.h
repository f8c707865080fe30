#pragma once

#include "ui/UIPopup.h"

/// Tells a player with few weapons that the run will lend them some.
class DailyModeBorrowedWeaponPopup : public UIPopup
{
    ENGINE_TYPE(DailyModeBorrowedWeaponPopup, UIPopup)

public:
    /// The run starts once the popup has gone.
    void PlayOnClick();
};
