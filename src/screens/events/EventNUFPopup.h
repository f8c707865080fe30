#pragma once

#include "ui/UIPopup.h"

class UIStateRules;

/// Tells a player who sees events for the first time what they are about, or how the harder ones differ.
class EventNUFPopup : public UIPopup
{
    ENGINE_TYPE(EventNUFPopup, UIPopup)

public:
    void OnPopupEnter() override;

private:
    engine::Ref<UIStateRules> m_stateRules; // "NormalEvent", "HardEvent"
};
