#pragma once

#include "base/StandIn.h"
#include "engine/events/Event.h"
#include "ui/UIPopup.h"

/// The player's settings. So far it only knows the way to play.
STAND_IN class SettingsOverlay : public UIPopup
{
    ENGINE_TYPE_PLAIN(SettingsOverlay, UIPopup)

public:
    engine::Event<int> OnInputSchemeChanged;

    void SelectInputScheme(int index);
};
