/*
 * Lets the player browse the side stories and enter one. Entering the screen builds a panel for
 * each known story, hands the panels to the list and listens for the one in the middle, whose
 * story then sets the button, texts and prize. Two stories matter throughout: the one selected in
 * the list and the one the manager has loaded, and entering the first while the second has
 * progress needs the player's consent. Panels are destroyed and made again whenever the setup
 * runs, so names are the lasting link between panels and events.
 */
#include "screens/events/sidestories/SideStoriesSelectScreen.h"

#include "base/Sort.h"
#include "base/Text.h"
#include "core/device/Parameters.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/EventTracks.h"
#include "liveops/events/SurvivalEventManager.h"
#include "presentation/sound/ButtonAudioTrigger.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/armory/companions/CompanionNameHelper.h"
#include "screens/events/EventMapUI.h"
#include "screens/events/EventPrizeItem.h"
#include "screens/events/sidestories/SideStoriesItemUI.h"
#include "screens/events/sidestories/SideStoriesScrollSnap.h"
#include "screens/events/sidestories/SideStoryPrizes.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "text/TextKeys.h"
#include "ui/UIManager.h"
#include "ui/loading/PicturesAhead.h"
#include "ui/popups/PopupGeneralMessage.h"
#include "ui/popups/Popups.h"
#include "ui/shield/InputShield.h"
#include "ui/tabbar/FrameScreen.h"
#include "ui/tabbar/FrameScreenNotifications.h"
#include "utils/apps/AppVersion.h"

#include <algorithm>
#include <utility>

namespace
{

// The event ID of the template for stories this app is too old for. Such a panel keeps this ID
// instead of the story's name, so searches by that name do not find it.
constexpr std::string_view TemplateForNewerApps = "UPGRADE";

} // namespace

void SideStoriesSelectScreen::Describe(engine::TypeBuilder<SideStoriesSelectScreen>& type)
{
    type.Field("m_companionNameHelper", &SideStoriesSelectScreen::m_companionNameHelper)
        .Field("m_enableItemClickToEnterStory", &SideStoriesSelectScreen::m_enableItemClickToEnterStory)
        .Field("m_sideStoryElementPrefabs", &SideStoriesSelectScreen::m_sideStoryElementPrefabs)
        .Field("m_scrollSnap", &SideStoriesSelectScreen::m_scrollSnap)
        .Field("m_scrollRoot", &SideStoriesSelectScreen::m_scrollRoot)
        .Field("m_enterButton", &SideStoriesSelectScreen::m_enterButton)
        .Field("m_timerEndsStartsInText", &SideStoriesSelectScreen::m_timerEndsStartsInText)
        .Field("m_sideStoryDescription", &SideStoriesSelectScreen::m_sideStoryDescription)
        .Field("m_shortStoryText", &SideStoriesSelectScreen::m_shortStoryText)
        .Field("m_updateVersionTitleText", &SideStoriesSelectScreen::m_updateVersionTitleText)
        .Field("m_tapToEnter", &SideStoriesSelectScreen::m_tapToEnter)
        .Field("m_eventPrize", &SideStoriesSelectScreen::m_eventPrize)
        .Method("EnterOnClick", &SideStoriesSelectScreen::EnterOnClick)
        .Method("OnBackButtonHit", &SideStoriesSelectScreen::OnBackButtonHit)
        .Method("LoadTestEvent", &SideStoriesSelectScreen::LoadTestEvent);
}

std::string SideStoriesSelectScreen::CurrentEventName() const
{
    return m_currentEventDef ? m_currentEventDef->m_eventName : "";
}

// Coming and going

void SideStoriesSelectScreen::OnCreate()
{
    UIScreen::OnCreate();
    // The event is static and shared by all panels, so one subscription also covers panels made
    // later.
    SideStoriesItemUI::OnSideStoryButtonClicked.Add(this, &SideStoriesSelectScreen::OnSideStoryItemClicked);
}

void SideStoriesSelectScreen::OnScreenEnter()
{
    UIScreen::OnScreenEnter();
    m_eventManager = GameContext::Instance()->SurvivalEventManager;
    m_eventManager->SwitchEventTrack(EventTrackType::SideStory); // a link leads here past the tabs
    // With no stories the setup is skipped altogether. The message is shown first, and the screen
    // leaves once it has the focus again.
    if (!m_eventManager->GetAllEventsOnTrack(EventTrackType::SideStory).empty())
        return Init();
    Utils::LaunchGeneralMessagePopup("OBX_ERROR_TRY_AGAIN");
    m_exitToHubOnFocusRegained = true;
}

void SideStoriesSelectScreen::Init()
{
    // The order matters: the panels must exist before the list can move to one, and RefreshScreen
    // must set the loaded story before CheckSideStoryComplete looks at it.
    LoadEventPanels();
    PicturesAhead::ReadShown(*GetObject());
    StartRoutine(EventMapUI::ReadLandsAhead());
    m_playerProfile->SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Event));
    m_playerProfile->SetValue(ProfileKeys::ZQ1EDaily, false);
    m_playerProfile->Flush();
    ListenToList(true);
    MoveToInProgressSideStory();
    RefreshScreen();
    LoadLastStory();
    CheckSideStoryComplete();
    // LoadLastStory only sets the selection without moving the list, so the texts and the prize
    // are filled in here. The list's own event replaces the selection once it finds its middle
    // page.
    if (m_currentSideStory)
        OnSelectedSideStoryChange(*m_currentSideStory);
}

void SideStoriesSelectScreen::ListenToList(bool listen)
{
    if (!m_scrollSnap)
        return;
    // Removing first keeps a second Init on the same visit from subscribing twice, which would
    // handle each change twice.
    m_scrollSnap->OnCurrentSideStoryChange.Remove(this, &SideStoriesSelectScreen::OnSelectedSideStoryChange);
    m_scrollSnap->OnPagesInitialized.Remove(this, &SideStoriesSelectScreen::MoveToInProgressSideStory);
    if (!listen)
        return;
    m_scrollSnap->OnCurrentSideStoryChange.Add(this, &SideStoriesSelectScreen::OnSelectedSideStoryChange);
    m_scrollSnap->OnPagesInitialized.Add(this, &SideStoriesSelectScreen::MoveToInProgressSideStory);
}

void SideStoriesSelectScreen::OnFocusRegained()
{
    // Clears the flag as it reads it, so the screen leaves only once.
    if (std::exchange(m_exitToHubOnFocusRegained, false))
        return OnBackButtonHit();
    if (m_currentSideStory)
        OnSelectedSideStoryChange(*m_currentSideStory);
    RefreshScreen();
}

void SideStoriesSelectScreen::OnBackButtonHit()
{
    UIScreen::OnBackButtonHit();
    Trigger(std::string(FrameScreen::GetTabLink(FrameButton::PlayerHub))); // also when a link led here past the tabs
}

void SideStoriesSelectScreen::OnScreenExit()
{
    UIScreen::OnScreenExit();
    // Ends the reading ahead that Init started. The prize sequence runs on the game context
    // instead and is not stopped here.
    StopAllRoutines();
    ListenToList(false);
}

// The stories

void SideStoriesSelectScreen::LoadEventPanels()
{
    m_allEvents = m_eventManager->GetAllEventsOnTrack(EventTrackType::SideStory);
    // Stories that unlock earliest come first. The sort is stable, so those with equal targets
    // keep the manager's order.
    base::StableSort(m_allEvents, [](const auto& a, const auto& b) {
        return a->SideStoryUnlockCriteria().Target < b->SideStoryUnlockCriteria().Target;
    });
    // The member is already empty while the old panels are destroyed, so nothing can reach a dead
    // panel through it, and the pages below count from 0 again.
    for (const auto& panel : std::exchange(m_sideStoryElements, {}))
        if (panel)
            engine::DestroyNow(panel->GetObject());
    std::vector<std::string_view> titles(SurvivalEventManager::StoryEventNames.begin(),
                                         SurvivalEventManager::StoryEventNames.end());
    for (const auto& story : m_allEvents)
    {
        // A name is struck off once used, so a second event of the same name gets no panel, and
        // neither does an event that is not among the known names.
        const SideStoriesItemUI* look = std::erase(titles, story->m_eventName) > 0 ? TemplateFor(*story) : nullptr;
        if (!look)
            continue;
        auto& panel = *engine::Instantiate(*look->GetObject(), m_scrollRoot.get())->GetComponent<SideStoriesItemUI>();
        panel.SetApplicationVersionRequired(story->m_minimumAppVersion);
        // The number of panels so far is the page. Stories skipped above leave no gap, so pages
        // and panels stay in step.
        panel.SetPlace(*m_scrollSnap, static_cast<int>(m_sideStoryElements.size()));
        ButtonAudioTrigger::AddButtonSoundsToHierarchy(*panel.GetObject());
        m_sideStoryElements.emplace_back(&panel);
    }
    // Comes after all panels are made, since the list pairs them with its pictures and signs by
    // index.
    m_scrollSnap->RefreshChildren(m_sideStoryElements);
}

const SideStoriesItemUI* SideStoriesSelectScreen::TemplateFor(const EventDefinition& story) const
{
    // Versions are compared before looking for a template, so a story that needs a newer app gets
    // the common one even if its own exists.
    const std::string_view wanted = Utils::IsAppVersionHigherOrEqual(story.m_minimumAppVersion)
                                        ? std::string_view(story.m_eventName)
                                        : TemplateForNewerApps;
    // Empty entries among the templates are passed over; without a match the story is left out of
    // the list.
    const auto found = std::ranges::find_if(m_sideStoryElementPrefabs,
                                            [&](const auto& look) { return look && look->EventID() == wanted; });
    return found != m_sideStoryElementPrefabs.end() ? found->get() : nullptr;
}

SideStoriesItemUI* SideStoriesSelectScreen::PanelFor(const std::string& eventName) const
{
    const auto found =
        std::ranges::find(m_sideStoryElements, eventName, [](const auto& panel) { return panel->EventID(); });
    return found != m_sideStoryElements.end() ? found->get() : nullptr;
}

const EventDefinition* SideStoriesSelectScreen::StoryOf(const SideStoriesItemUI& panel) const
{
    // Gives null for a panel made from the common upgrade template, whose ID is not a story's
    // name. Callers have to allow for that.
    const auto found = std::ranges::find(m_allEvents, panel.EventID(), &EventDefinition::m_eventName);
    return found != m_allEvents.end() ? found->get() : nullptr;
}

void SideStoriesSelectScreen::MoveToInProgressSideStory()
{
    // During Init the pages may not be laid out yet. The call then does nothing, and
    // OnPagesInitialized brings it back here when they are.
    if (m_sideStoryElements.empty() || !m_scrollSnap || !m_scrollSnap->PagesInitialized())
        return;
    const SideStoriesItemUI* panel =
        m_eventManager->EventLoaded() ? PanelFor(m_eventManager->CurrentEvent()->m_eventName) : nullptr;
    // Starts at the first story when none is loaded or the loaded one has no panel.
    m_scrollSnap->ChangePage(panel ? panel->StoryIndex() : 0);
}

void SideStoriesSelectScreen::RefreshScreen()
{
    // Until an event is loaded the previous definition is kept and the panels are not refreshed.
    if (!m_eventManager->EventLoaded())
        return;
    m_currentEventDef = m_eventManager->GetEvent(EventTrackType::SideStory).EventDefinition;
    for (const auto& panel : m_sideStoryElements)
        panel->RefreshUI();
}

void SideStoriesSelectScreen::EventLoaded()
{
    RefreshScreen();
    // Fills in the details of the first story without moving the list.
    if (!m_sideStoryElements.empty())
        OnSelectedSideStoryChange(*m_sideStoryElements.front());
}

void SideStoriesSelectScreen::LoadLastStory()
{
    const std::string last = m_playerProfile->GetValue(ProfileKeys::LastSideStory);
    if (last.empty())
        return;
    // Becomes null when the last story has no panel, which is why Init tests the selection
    // afterwards.
    m_currentSideStory = PanelFor(last);
    m_eventManager->CheckForEventEnded();
}

void SideStoriesSelectScreen::CheckSideStoryComplete()
{
    if (m_currentEventDef && m_eventManager->SideStoryEventProgress().JourneyComplete())
        GameContext::Instance()->StartRoutine(
            SideStoryPrizes::JourneyCompleteUnlockSequence(m_currentEventDef, m_companionNameHelper));
}

void SideStoriesSelectScreen::LoadTestEvent()
{
    using namespace ExtensionMethods;
    // Each key is a function that makes the profile key for one track, so only the side stories'
    // progress is reset.
    for (const EventTrackKey& key : {EventCurrentIDKey, EventLastGoodSubmittedIDKey, EventMilestoneCratesOpenedKey,
                                     EventBestJourneyPointsKey, EventCompletedJourneyPointsKey, EventTotalPointsKey})
        m_playerProfile->ResetValueToDefault(key(EventTrackType::SideStory));
    m_playerProfile->Flush();
    m_eventManager->ResetTestEvents();
}

// The one in the middle

void SideStoriesSelectScreen::OnSideStoryItemClicked(SideStoriesItemUI& panel)
{
    // A click enters only the story already selected. For another one it merely scrolls there,
    // which the panel asks of the list itself.
    if (&panel == m_currentSideStory.get() && !panel.IsLocked() && m_enableItemClickToEnterStory)
        EnterOnClick();
}

void SideStoriesSelectScreen::OnSelectedSideStoryChange(SideStoriesItemUI& panel)
{
    // Has to be set before the description is updated, because the upgrade text reads the required
    // version from the selection.
    m_currentSideStory = &panel;
    const EventDefinition* story = StoryOf(panel);
    m_enterButton->SetActive(!panel.IsLocked());
    UpdateNewNotification(panel, story);
    if (m_timerEndsStartsInText)
    {
        // The label says "ends in" only for the loaded story and "starts in" for the rest,
        // including a panel without a story.
        const bool isCurrent = story && CurrentEventName() == story->m_eventName;
        LocaliseTextExtensions::SetText(m_timerEndsStartsInText,
                                        isCurrent ? Constants::GeneralUIEndsIn : Constants::GeneralUIStartsIn);
    }
    UpdateSideStoryDescription(panel);
    if (!m_eventPrize)
        return;
    if (story)
        m_eventPrize->UpdatePrize(*story);
    else
        m_eventPrize->GetObject()->SetActive(false);
}

void SideStoriesSelectScreen::UpdateNewNotification(const SideStoriesItemUI& panel, const EventDefinition* story) const
{
    if (!m_tapToEnter)
        return;
    // Three things must hold: the story is open, it exists, and its ID is the one the profile
    // holds as the next to point out.
    const bool isNew = !panel.IsLocked() && story &&
                       m_playerProfile->GetValue(ProfileKeys::UINextSideStoryCTA).ToInt32() == story->ID();
    m_tapToEnter->SetActive(isNew);
    if (!isNew)
        return;
    // Showing the mark uses it up. The reset comes before the refresh so that the notifications no
    // longer find the old ID in the profile.
    m_playerProfile->ResetValueToDefault(ProfileKeys::UINextSideStoryCTA);
    FrameScreenNotifications::TryRefreshNotifications();
}

void SideStoriesSelectScreen::UpdateSideStoryDescription(const SideStoriesItemUI& panel) const
{
    const bool isTooOld = !Utils::IsAppVersionHigherOrEqual(panel.ApplicationVersionRequired());
    // The upgrade text is already translated and filled in, so it is set as a value, whereas a
    // description is set by its key.
    if (m_sideStoryDescription && isTooOld)
        m_sideStoryDescription->SetValue(GetAppUpdateText());
    else if (m_sideStoryDescription)
        m_sideStoryDescription->SetKey(DescriptionKey(panel.EventID()));
    if (m_updateVersionTitleText)
        m_updateVersionTitleText->SetActive(isTooOld);
    if (m_shortStoryText)
        m_shortStoryText->SetActive(panel.IsShortStory());
}

std::string SideStoriesSelectScreen::DescriptionKey(std::string_view eventName)
{
    // "EVENTS_MAJOR_TITLE_TIGER" becomes "TIGER" and then "SIDE_STORY_DESC_UNTAMED". Other titles
    // keep their own ending.
    const std::string title = base::Replace(std::string(eventName), "EVENTS_MAJOR_TITLE_", "");
    return "SIDE_STORY_DESC_" + (title == "TIGER" ? "UNTAMED" : title);
}

std::string SideStoriesSelectScreen::GetAppUpdateText() const
{
    if (!m_currentSideStory)
        return "";
    std::string text = Localisation::Translate("SIDE_STORY_WRONG_VERSION");
    // The translated sentence carries both placeholders in square brackets, so a translation may
    // put them in either order or leave one out.
    text = base::Replace(text, "[CURRENT_VERSION]", Brenzo::Core::Parameters::AppVersion());
    return base::Replace(text, "[REQUIRED_VERSION]", m_currentSideStory->ApplicationVersionRequired());
}

// Into a story

void SideStoriesSelectScreen::EnterOnClick()
{
    if (!m_currentSideStory)
        return;
    if (!Utils::IsAppVersionHigherOrEqual(m_currentSideStory->ApplicationVersionRequired()))
    {
        // The text is made before Init destroys the panel that holds the required version.
        Utils::LaunchGeneralMessagePopup(GetAppUpdateText(), true);
        Init();
    }
    else if (CheckForProgressionLoss())
        AskWhetherToLoseProgress();
    else
        EnterEvent(m_currentSideStory->EventID());
}

bool SideStoriesSelectScreen::CheckForProgressionLoss() const
{
    // Relies on the caller having checked the selection. Entering the loaded story again costs
    // nothing, and neither does leaving one at stage 0; from stage 1 on the player is asked.
    return m_currentEventDef && CurrentEventName() != m_currentSideStory->EventID() &&
           m_eventManager->SideStoryEventProgress().CurrentStage() > 0;
}

void SideStoriesSelectScreen::AskWhetherToLoseProgress()
{
    const auto warning = [](std::string_view key, const std::string& story) {
        // An event's name is also the text key of its title, so it can be translated directly.
        return Localisation::TranslateWithParameter(key, Localisation::Translate(story));
    };
    // Copied, because by the time the player answers the selection may have changed or its panel
    // may be gone.
    const std::string next = m_currentSideStory->EventID();
    PopupGeneralMessage::LaunchAsUserConfirmationMessage(
        "",
        warning("SIDE_STORIES_PROGRESS_WARNING_1", CurrentEventName()) + "\n\n" +
            warning("SIDE_STORIES_PROGRESS_WARNING_2", next),
        Localisation::Translate("SAVE_CONFLICT_BACK"),
        Localisation::GetCurrentCulture().ToUpper(Localisation::Translate("GENERAL_ENTER")),
        [screen = engine::Ref(this), next] {
            // The popup can outlast the screen, so the reference is tested before use.
            if (screen)
                screen->EnterEvent(next);
        });
}

void SideStoriesSelectScreen::EnterEvent(const std::string& eventName)
{
    if (m_tapToEnter)
        m_tapToEnter->SetActive(false);
    // Stored before loading and kept even if loading fails, so the next visit selects this story
    // again.
    m_playerProfile->SetValue(ProfileKeys::LastSideStory, eventName);
    Utils::EnableInputShield(true, false);
    const bool isLoaded = m_eventManager->LoadCurrentEvent(EventTrackType::SideStory, false);
    // Lowered before the result is looked at, so a failed load does not leave the input blocked.
    // The screen is then simply left as it is.
    Utils::EnableInputShield(false, false);
    if (isLoaded)
        Trigger("SelectEvent");
}
