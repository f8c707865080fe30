/*
 * Leads the player from one question to either a review or a support screen, showing one of three
 * screens at a time. Each button handler switches the screen or closes the popup, and
 * ShouldSkipRateGame is stored on a dislike or once the review link has been opened.
 */
#include "screens/menu/prompts/RateGamePopup.h"

#include "core/config/Links.h"
#include "engine/device/Device.h"
#include "engine/types/TypeBuilder.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"

using Brenzo::Core::Links;

void RateGamePopup::Describe(engine::TypeBuilder<RateGamePopup>& type)
{
    type.Field("m_promptScreen", &RateGamePopup::m_promptScreen)
        .Field("m_reviewScreen", &RateGamePopup::m_reviewScreen)
        .Field("m_feedbackScreenAndroid", &RateGamePopup::m_feedbackScreenAndroid)
        .Method("HavingFun", &RateGamePopup::HavingFun)
        .Method("NotHavingFun", &RateGamePopup::NotHavingFun)
        .Method("Review", &RateGamePopup::Review)
        .Method("SkipReview", &RateGamePopup::SkipReview)
        .Method("Contact", &RateGamePopup::Contact)
        .Method("DontContact", &RateGamePopup::DontContact);
}

void RateGamePopup::OnPopupEnter()
{
    UIPopup::OnPopupEnter();
    // All three are set, so a popup that is entered again starts from the question whichever
    // screen it was closed on.
    m_promptScreen->SetActive(true);
    m_reviewScreen->SetActive(false);
    m_feedbackScreenAndroid->SetActive(false);
    OnThumbsUpImpression.Raise();
}

void RateGamePopup::HavingFun()
{
    OnThumbsUpConversion.Raise();
    OnRateGameImpression.Raise();
    m_promptScreen->SetActive(false);
    m_reviewScreen->SetActive(true);
}

void RateGamePopup::NotHavingFun()
{
    // Stored before the check for support, so it holds whether the popup closes here or goes on to
    // the feedback screen.
    m_playerProfile->SetValue(ProfileKeys::ShouldSkipRateGame, true);
    if (!Links::HasCustomerSupport()) // nobody would hear it
        return ClosePopup();
    m_promptScreen->SetActive(false);
    m_feedbackScreenAndroid->SetActive(true);
}

void RateGamePopup::Review()
{
    OnRateGameConversion.Raise();
    engine::Device::OpenLink(Links::RateGame());
    m_playerProfile->SetValue(ProfileKeys::ShouldSkipRateGame, true);
    ClosePopup();
}

void RateGamePopup::Contact()
{
    engine::Device::OpenLink(Links::CustomerSupport(-1));
    ClosePopup();
}
