#pragma once

#include "ui/UIScreen.h"

class UINodeEnableRules;

/// Tells the player that an event's next stage is run by torchlight.
class FlashLightStageDetails : public UIScreen
{
    ENGINE_TYPE(FlashLightStageDetails, UIScreen)

public:
    void OnScreenEnter() override;
    void OnBackButtonHit() override { Trigger("BackOnClick"); }
    void NextOnClicked() { Trigger("NextOnClick"); }

private:
    engine::Ref<UINodeEnableRules> m_nodeEnableRules; // "Default", and the event's tags or else "Normal"
};
