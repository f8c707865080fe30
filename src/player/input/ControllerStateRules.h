#pragma once

#include "ui/widgets/states/UIStateRules.h"

/// Gives a part of the interface the look for keys, or that for fingers.
class ControllerStateRules : public UIStateRules
{
    ENGINE_TYPE_PLAIN(ControllerStateRules, UIStateRules)

protected:
    void OnEnable() override;
};
