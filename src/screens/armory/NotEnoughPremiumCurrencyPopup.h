#pragma once

#include "engine/controls/Graphic.h"
#include "engine/events/Event.h"
#include "ui/UIPopup.h"

/// Tells the player that something costs more gold than they have, and where gold comes from.
class NotEnoughPremiumCurrencyPopup : public UIPopup
{
    ENGINE_TYPE(NotEnoughPremiumCurrencyPopup, UIPopup)

public:
    static inline engine::Event<std::string_view> OfferWallConversion;

    void GetCurrencyClicked();
    void OfferwallOnClick();
    void OnOfferWallFailed() { ClosePopup(); }

    void OnPopupEnter() override;

private:
    engine::Ref<engine::Graphic> m_buttonText;
    engine::Ref<engine::Graphic> m_titleText;
    engine::Ref<engine::Graphic> m_descriptionText;
    engine::Ref<engine::Graphic> m_currentPC;
};
