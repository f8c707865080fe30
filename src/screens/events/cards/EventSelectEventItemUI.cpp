/*
 * Fills the card of one event and answers its buttons. Init stores the event, its screen, the
 * target time and the version the event needs, then sets the texts, the countdown, the difficulty
 * and the mark for something new. After that a call each second renews the time left, reckoned by
 * the server's clock. Entering passes the choice on to the EventSelectScreen, or explains that the
 * app is too old. The handlers rely on what Init has stored, so it has to come first.
 */
#include "screens/events/cards/EventSelectEventItemUI.h"

#include "content/EventDefinitions.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "liveops/EventTracks.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/GameClock.h"
#include "presentation/sound/ButtonAudioTrigger.h"
#include "profile/PlayerProfile.h"
#include "screens/events/EventLeaderboardPopup.h"
#include "screens/events/EventParts.h"
#include "screens/events/EventSelectScreen.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "ui/UIManager.h"
#include "ui/popups/OpenPopup.h"
#include "ui/popups/Popups.h"
#include "utils/apps/AppVersion.h"

using LocaliseTextExtensions::SetText;

// Gives the card's parts and its two button handlers their names as strings. What Init or
// SetInteractable sets at run time is not listed.
void EventSelectEventItemUI::Describe(engine::TypeBuilder<EventSelectEventItemUI>& type)
{
    type.Field("m_timeText", &EventSelectEventItemUI::m_timeText)
        .Field("m_upNextText", &EventSelectEventItemUI::m_upNextText)
        .Field("m_outdatedVersionText", &EventSelectEventItemUI::m_outdatedVersionText)
        .Field("m_eventTypeTitleText", &EventSelectEventItemUI::m_eventTypeTitleText)
        .Field("m_eventRulesText", &EventSelectEventItemUI::m_eventRulesText)
        .Field("m_eventDifficultyText", &EventSelectEventItemUI::m_eventDifficultyText)
        .Field("m_newNotification", &EventSelectEventItemUI::m_newNotification)
        .Field("m_enterEventButton", &EventSelectEventItemUI::m_enterEventButton)
        .Field("m_eventDifficultyIcon", &EventSelectEventItemUI::m_eventDifficultyIcon)
        .Method("EnterOnClick", &EventSelectEventItemUI::EnterOnClick)
        .Method("LaunchEventInfoTypePopup", &EventSelectEventItemUI::LaunchEventInfoTypePopup);
}

void EventSelectEventItemUI::Init(std::shared_ptr<const ::EventDefinition> eventDef,
                                  EventSelectScreen& eventSelectScreen, base::DateTime targetTime, bool currentEvent,
                                  bool isUpNext, std::string minimumAppVersion)
{
    m_eventDef = std::move(eventDef);
    m_eventSelectScreen = &eventSelectScreen;
    m_targetTime = targetTime;
    m_isCurrentEvent = currentEvent;
    m_minimumAppVersion = std::move(minimumAppVersion);
    // Comes after the assignments, because ShowVersion reads the event, the screen and the version
    // from the members.
    ShowVersion(Utils::IsAppVersionHigherOrEqual(m_minimumAppVersion));
    SetText(m_upNextText, isUpNext ? "UP_NEXT" : "COMING_SOON");
    // UpdateTimer writes to this text without asking, so a card without it gets no timer.
    if (m_timeText)
        StartTimer();
    ButtonAudioTrigger::AddButtonSoundsToHierarchy(*GetObject());
    ShowDifficulty();
    RefreshEnterButtonState();
}

void EventSelectEventItemUI::ShowVersion(bool isRecentEnough) const
{
    // May be null. Then the title keeps the text it has, and the rules are hidden.
    const EventTypeDefinition* kind = m_eventSelectScreen->CurrentEventTypeDefinition();
    if (m_eventTypeTitleText)
    {
        m_eventTypeTitleText->GetObject()->SetActive(isRecentEnough);
        if (kind)
            SetText(m_eventTypeTitleText, kind->m_nameString);
    }
    if (m_eventRulesText)
    {
        m_eventRulesText->GetObject()->SetActive(kind && isRecentEnough && m_eventDef->m_fullscreenEventSelect);
        if (kind)
            SetText(m_eventRulesText, kind->m_descriptionString);
    }
    if (!m_outdatedVersionText)
        return;
    m_outdatedVersionText->GetObject()->SetActive(!isRecentEnough);
    // Set even while hidden, so the text always fits the version last checked.
    SetText(m_outdatedVersionText, isRecentEnough ? Localisation::Translate("GENERAL_PLEASE_TRY_LATER")
                                                  : EventParts::WrongVersion(m_minimumAppVersion));
}

void EventSelectEventItemUI::ShowDifficulty() const
{
    if (!m_eventDifficultyText)
        return;
    SetText(m_eventDifficultyText, Game::Events().GetDifficultyString(*m_eventDef));
    // The icon is looked up only if the card has a place for it. Without a sprite for the
    // difficulty the image keeps the one it has.
    if (engine::Sprite* icon = m_eventDifficultyIcon ? Game::Events().GetDifficultyIcon(*m_eventDef) : nullptr)
        m_eventDifficultyIcon->SetSprite(icon);
}

void EventSelectEventItemUI::RefreshEnterButtonState() const
{
    if (m_enterEventButton)
    {
        m_enterEventButton->GetObject()->SetActive(true);
        m_enterEventButton->SetInteractable(true);
    }
    // The mark depends on the event's track: it shows as long as the profile has nothing set under
    // that track's key.
    const std::string seen = ExtensionMethods::EventHasSeenCurrentKey(m_eventDef->TrackType);
    if (m_newNotification)
        m_newNotification->SetActive(!GameContext::Instance()->PlayerProfile->GetValue(seen));
}

void EventSelectEventItemUI::SetInteractable(bool enabledByNUF)
{
    m_enabledByNUF = enabledByNUF;
    RefreshEnterButtonState();
}

void EventSelectEventItemUI::StartTimer()
{
    // Cancels the calls of an earlier start, so that starting twice does not leave two timers
    // running.
    StopTimer();
    // The repeated calls begin only after a second; without this one the card would show an old
    // time until then.
    UpdateTimer();
    CallEvery(&EventSelectEventItemUI::UpdateTimer, 1.0f, 1.0f);
}

void EventSelectEventItemUI::UpdateTimer()
{
    SetText(m_timeText, EventParts::TimeLeft(m_targetTime - TimeService::Current().ComputedCurrentServerTime()));
}

void EventSelectEventItemUI::EnterOnClick()
{
    // Hides the mark on this card only. The profile is not written here, so the next
    // RefreshEnterButtonState decides anew.
    if (m_newNotification)
        m_newNotification->SetActive(false);
    if (Utils::IsAppVersionHigherOrEqual(m_minimumAppVersion))
        m_eventSelectScreen->OnSelectCurrentEvent();
    else
        Utils::LaunchGeneralMessagePopup(EventParts::WrongVersion(m_minimumAppVersion), true);
}

void EventSelectEventItemUI::LaunchEventInfoTypePopup()
{
    // Without a connection no popup is opened, and EventSelectScreen is told to exit instead.
    if (!Game::Events().CheckConnectivity(false, true))
        return EventSelectScreen::ExitToStoryOnFocusRegained();
    Popups::Open<EventLeaderboardPopup>(m_eventDef, m_isCurrentEvent);
}
