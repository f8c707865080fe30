#include "screens/hub/PlayerHubScreen.h"

#include "engine/controls/Images.h"
#include "engine/picture/Camera.h"
#include "game/GameContext.h"
#include "liveops/events/EventTrackUnlock.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/GameClock.h"
#include "online/OnlineServiceManager.h"
#include "screens/daily/DailyModeScreen.h"
#include "screens/events/EventMapUI.h"
#include "screens/hub/BadgeNotificationController.h"
#include "screens/hub/HubModeButton.h"
#include "screens/hub/HubQueries.h"
#include "screens/hub/HubSpotlightDefinitions.h"
#include "screens/hub/HubSpotlightUI.h"
#include "screens/hub/ImageIdDatabase.h"
#include "screens/hub/SpotlightManager.h"
#include "ui/UIManager.h"
#include "ui/tabbar/FrameScreenNotifications.h"
#include "ui/widgets/states/UIStateRules.h"

#include <algorithm>

void PlayerHubScreen::Describe(engine::TypeBuilder<PlayerHubScreen>& type)
{
    type.Field("m_modeButtons", &PlayerHubScreen::m_modeButtons)
        .Field("m_spotlightParent", &PlayerHubScreen::m_spotlightParent)
        .Field("m_titleText", &PlayerHubScreen::m_titleText)
        .Field("m_titleImage", &PlayerHubScreen::m_titleImage)
        .Field("m_titleTextObject", &PlayerHubScreen::m_titleTextObject)
        .Field("m_titleImageObject", &PlayerHubScreen::m_titleImageObject)
        .Field("m_subtitleText", &PlayerHubScreen::m_subtitleText)
        .Field("m_spotlightManager", &PlayerHubScreen::m_spotlightManager)
        .Field("m_definitions", &PlayerHubScreen::m_definitions)
        .Field("m_buttonDefinitions", &PlayerHubScreen::m_buttonDefinitions)
        .Field("m_sidestoryTitles", &PlayerHubScreen::m_sidestoryTitles)
        .Field("m_hubCamera", &PlayerHubScreen::m_hubCamera)
        .Field("m_timeText", &PlayerHubScreen::m_timeText)
        .Field("m_timerObject", &PlayerHubScreen::m_timerObject)
        .Field("m_stateRules", &PlayerHubScreen::m_stateRules)
        .Method("OnSpotlightClicked", &PlayerHubScreen::OnSpotlightClicked);
}

void PlayerHubScreen::OnCreate()
{
    UIScreen::OnCreate();
    if (const auto game = GameContext::Instance(); game && game->SurvivalEventManager)
        game->SurvivalEventManager->OnEventLoaded.Add(this, &PlayerHubScreen::OnEventsLoaded);
}

void PlayerHubScreen::OnScreenEnter()
{
    UIScreen::OnScreenEnter();
    RefreshHub();
    GetObject()->SetActive(true);
    const auto leadsToMap = [](const auto& button) {
        return button->ButtonType() == FrameButton::Event && button->IsInteractable();
    };
    if (std::ranges::any_of(m_modeButtons, leadsToMap))
        StartRoutine(EventMapUI::ReadLandsAhead());
}

void PlayerHubScreen::OnPopupLaunchedOver(UIPopup& popup)
{
    UIScreen::OnPopupLaunchedOver(popup);
    m_stateRules->ApplyRulesWithTag("HideHub");
    FrameScreenNotifications::TryRefreshNotifications();
}

void PlayerHubScreen::OnFocusRegained()
{
    UIScreen::OnFocusRegained();
    GetObject()->SetActive(true); // what covered it may have gone without a word
    RefreshHub();
    m_stateRules->ApplyRulesWithTag("ShowHub");
}

void PlayerHubScreen::OnUpdate()
{
    constexpr double SecondsOver = 3.0; // in which the countdown says so
    UpdateTimer();
    if (m_nextDay && Utils::GetServerTime() >= m_nextDay->AddSeconds(SecondsOver))
        BeginNewDay();
}

void PlayerHubScreen::BeginNewDay()
{
    m_nextDay.reset();
    const auto game = GameContext::Instance();
    game->OnlineServiceManager->RefreshMessagesAndEvents(); // some events may be over, and others begin
    if (!game->UIManager->IsCurrentStatePopup())            // else it refreshes once that is closed
        RefreshHub();
}

void PlayerHubScreen::OnEventsLoaded()
{
    const auto game = GameContext::Instance();
    if (game->UIManager->CurrentScreen() != this ||
        game->UIManager->IsCurrentStatePopup()) // it refreshes on the way back
        return;
    game->SurvivalEventManager->ChooseEventOverride();
    if (m_spotlightManager->GetPriorityMode() == SpotlightModes::Event || SpotlightType == FrameButton::Event)
        RefreshSpotlight("");
    RefreshBadgeNotifications();
}

void PlayerHubScreen::RefreshHub()
{
    if (!m_nextDay || *m_nextDay > Utils::GetServerTime()) // else that day still has to begin
        m_nextDay = SetupTimer(FrameButton::Daily, EventTrackType::Common);
    FrameScreenNotifications::TryRefreshNotifications();
    AssignEventTracks();
    GameContext::Instance()->SurvivalEventManager->ChooseEventOverride();
    for (const auto& button : m_modeButtons)
    {
        button->OnClick.Remove(this, &PlayerHubScreen::OnHubButtonClick);
        button->OnClick.Add(this, &PlayerHubScreen::OnHubButtonClick);
        button->RefreshUI();
    }
    RefreshSpotlight("");
    RefreshBadgeNotifications();
}

void PlayerHubScreen::AssignEventTracks() const
{
    auto buttons = m_modeButtons;
    std::erase_if(buttons, [](const auto& button) { return button->ButtonType() != FrameButton::Event; });
    const EventTrackUnlock& unlocks = *GameContext::Instance()->SurvivalEventManager->m_eventTrackUnlock;
    for (size_t place = 0; const auto& track : unlocks.GetUnlockEvents(static_cast<int>(buttons.size())))
        buttons[place++]->SetEventTrackType(track.m_eventTrackType);
}

void PlayerHubScreen::OnHubButtonClick(const std::string& data)
{
    OnHubButtonClickedAnx.Raise(m_spotlightData, data);
}

HubModeButton* PlayerHubScreen::GetPlayButtonByType(FrameButton type) const
{
    for (const auto& button : m_modeButtons)
        if (button->ButtonType() == type)
            return button.get();
    return nullptr;
}

engine::Animator* PlayerHubScreen::GetNufButtonAnimator(int step, int index)
{
    if (static_cast<NUFStep>(step) != NUFStep::FirstPreRunEquip || index != 0)
        return nullptr;
    const HubModeButton* story = GetPlayButtonByType(FrameButton::Story);
    return story ? story->Animator() : nullptr;
}

void PlayerHubScreen::RefreshBadgeNotifications()
{
    for (const auto& button : m_modeButtons)
    {
        button->InitBadgeController();
        if (BadgeNotificationController* badges = button->BadgeController())
            badges->Refresh();
    }
}

void PlayerHubScreen::EnablePlayButtonNotification(FrameButton type, bool allow)
{
    const HubModeButton* button = GetPlayButtonByType(type);
    if (BadgeNotificationController* badges = button ? button->BadgeController() : nullptr)
    {
        badges->SetIsDisabled(!allow);
        badges->Refresh();
    }
}

bool PlayerHubScreen::HasNewBadgeNotification()
{
    for (const auto& button : m_modeButtons)
        if (BadgeNotificationController* badges = button->BadgeController())
        {
            badges->Refresh();
            if (badges->HasNew() && button->IsOpen())
                return true;
        }
    return false;
}

bool PlayerHubScreen::HasExclamationBadgeNotification() const
{
    return std::ranges::any_of(m_modeButtons, [](const auto& button) {
        return button->BadgeController() && button->BadgeController()->HasExclamation();
    });
}

std::optional<base::DateTime> PlayerHubScreen::SetupTimer(FrameButton mode, EventTrackType track)
{
    if (mode == FrameButton::Daily)
        return Utils::GetServerTime().AddSeconds(DailyModeScreen::GetTimeTillNextDay());
    const EventDefinition* event =
        mode == FrameButton::Event && DoesLTEExist(mode) ? HubQueries::EventOn(track) : nullptr;
    return event ? std::optional(event->EndTime()) : std::nullopt;
}

bool PlayerHubScreen::DoesLTEExist(FrameButton mode)
{
    if (mode != FrameButton::Event && mode != FrameButton::SideStories)
        return false;
    const EventDefinition* event = HubQueries::EventOn(mode == FrameButton::Event ? SurvivalEventManager::EventOverride
                                                                                  : EventTrackType::SideStory);
    return event && event->EndTime() > Utils::GetServerTime();
}
