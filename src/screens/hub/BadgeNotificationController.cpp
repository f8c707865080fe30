/*
 * Decides which badge a hub mode button wears. Init stores the button's kind and track and listens
 * for spotlight changes; Refresh then works out a single answer from the profile, the event
 * manager and the server's clock, and sets both badge objects by it.
 */
#include "screens/hub/BadgeNotificationController.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/EventTracks.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/GameClock.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/hub/HubModeButton.h"
#include "screens/hub/SpotlightManager.h"
#include "tutorial/BadgeSuppressions.h"

void BadgeNotificationController::Describe(engine::TypeBuilder<BadgeNotificationController>& type)
{
    type.Field("m_newBage", &BadgeNotificationController::m_newBage)
        .Field("m_excalamationBadge", &BadgeNotificationController::m_excalamationBadge)
        .Field("m_spotlightManager", &BadgeNotificationController::m_spotlightManager);
}

void BadgeNotificationController::Init(FrameButton buttonType, EventTrackType eventTrackType, bool interactable)
{
    m_buttonType = buttonType;
    m_eventTrackType = eventTrackType;
    m_isInteractable = interactable;
    // Until the first change of mode arrives the button counts as not being in the spotlight.
    if (m_spotlightManager)
        m_spotlightManager->OnSpotlightModeChange.Add(this, &BadgeNotificationController::CheckIfButtonIsSpotlight);
    Refresh();
}

void BadgeNotificationController::CheckIfButtonIsSpotlight(SpotlightModes mode)
{
    // Event buttons share one tab and differ by their track, so for them the tab alone is not
    // enough; for other modes the track plays no part.
    const bool isSameEvent = mode != SpotlightModes::Event || m_eventTrackType == SurvivalEventManager::EventOverride;
    m_isButtonSpotlight = TabOf(mode) == m_buttonType && isSameEvent;
}

void BadgeNotificationController::Refresh()
{
    // With one of the two objects missing, neither is touched.
    if (!m_newBage || !m_excalamationBadge)
        return;
    const Badge badge = ChooseBadge();
    m_newBage->SetActive(badge == Badge::New);
    m_excalamationBadge->SetActive(badge == Badge::Exclamation);
}

BadgeNotificationController::Badge BadgeNotificationController::ChooseBadge() const
{
    // The choices below compare days and end times, so without a reliable server time no badge is
    // shown.
    if (m_isDisabled || !m_isInteractable || BadgeSuppressions::ShouldSuppressBadging(m_buttonType) ||
        !Utils::GetServerTimeReliable())
        return Badge::None;
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    switch (m_buttonType)
    {
    case FrameButton::Daily:
    {
        const bool isNewDay = Utils::GetCurrentDay() != profile.GetValue(ProfileKeys::DailyModeEpochPrevDay).ToInt32();
        // Being different is enough: with 120 stored and 121 today the badge shows, and it goes
        // once the stored day is 121.
        return isNewDay && !m_isButtonSpotlight ? Badge::New : Badge::None;
    }
    case FrameButton::Event:
        return ChooseEventBadge();
    case FrameButton::SideStories:
        // -1 means that no story waits to be announced. Unlike the daily and event badges, this
        // one does not ask about the spotlight.
        return profile.GetValue(ProfileKeys::UINextSideStoryCTA).ToInt32() != -1 ? Badge::New : Badge::None;
    default:
        return Badge::None;
    }
}

// The order sets the priority: an expired event shows nothing, a finished one shows "!" even if it
// is new, and the spotlight holds back just the "new" badge.
BadgeNotificationController::Badge BadgeNotificationController::ChooseEventBadge() const
{
    const auto game = GameContext::Instance();
    if (HubModeButton::IsCurrentEventExipired(m_eventTrackType))
        return Badge::None;
    if (game->SurvivalEventManager->HasFinishedEvents())
        return Badge::Exclamation;
    const bool wasSeen = game->PlayerProfile->GetValue(ExtensionMethods::EventHasSeenCurrentKey(m_eventTrackType));
    return wasSeen || m_isButtonSpotlight ? Badge::None : Badge::New;
}
