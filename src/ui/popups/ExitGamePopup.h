#pragma once

#include "ui/UIPopup.h"

/// Asks whether to leave the game. The back button shows it over everything and takes it away again.
class ExitGamePopup : public UIPopup
{
    ENGINE_TYPE(ExitGamePopup, UIPopup)

public:
    void OnExit();
};
