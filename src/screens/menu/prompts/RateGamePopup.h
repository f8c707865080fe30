#pragma once

#include "engine/events/Event.h"
#include "ui/UIPopup.h"

/// Asks whether the player enjoys the game, and leads on to a review or to support.
class RateGamePopup : public UIPopup
{
    ENGINE_TYPE(RateGamePopup, UIPopup)

public:
    static inline engine::Event<> OnThumbsUpImpression;
    static inline engine::Event<> OnThumbsUpConversion;
    static inline engine::Event<> OnRateGameImpression;
    static inline engine::Event<> OnRateGameConversion;

    void OnPopupEnter() override;

    void HavingFun();
    void NotHavingFun();
    void Review();
    void SkipReview() { ClosePopup(); } // it may be asked again
    void Contact();
    void DontContact() { ClosePopup(); }

private:
    engine::Ref<engine::SceneObject> m_promptScreen;
    engine::Ref<engine::SceneObject> m_reviewScreen;
    engine::Ref<engine::SceneObject> m_feedbackScreenAndroid;
};
