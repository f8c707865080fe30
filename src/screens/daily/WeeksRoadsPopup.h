#pragma once

#include "ui/UIPopup.h"

class SmartText;

/// The road of each day of the week, with today's marked.
class WeeksRoadsPopup : public UIPopup
{
    ENGINE_TYPE(WeeksRoadsPopup, UIPopup)

public:
    void OnPopupEnter() override;

private:
    engine::Ref<SmartText> m_roadsText;
};
